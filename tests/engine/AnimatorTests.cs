namespace Wrackle.Tests;

public sealed class AnimatorTests : IDisposable
{
    readonly Headless _game = new();
    readonly List<string> _heard = [];

    public void Dispose() => _game.Dispose();

    Animator Start(AnimatorTable table)
    {
        var animator = new SceneObject("drifter").Add<Animator>();
        animator.MarkerPassed.Add(marker => _heard.Add(marker.Name));
        animator.StateLeft.Add(state => _heard.Add("-" + state.Name));
        animator.StateEntered.Add(state => _heard.Add("+" + state.Name));
        animator.Table = table;
        return animator;
    }

    string Take()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    static readonly PoseClip Saw = new("saw", 1, true, markers: [new(0.6f, "pull"), new(0.2f, "push")]);
    static readonly PoseClip Bow = new("bow", 0.5f, false, markers: [new(0.5f, "bowed")]);

    static AnimatorTable Worker => new("worker",
        [new("Activity", ParameterKind.Int), new("Greet", ParameterKind.Trigger), new("Pace", ParameterKind.Float, 1)],
        [new("Idle", null), new("Saw", Saw, speedParameter: "Pace"), new("Bow", Bow)],
        new("Idle", "Saw", when: new AnimatorCondition("Activity", Comparison.Is, 3)),
        new("", "Bow", when: new AnimatorCondition("Greet")),
        new("Bow", "Idle", atEnd: true));

    [Fact]
    public void Every_marker_passed_within_a_long_frame_fires_in_order()
    {
        var animator = Start(Worker);
        animator.SetInt("Activity", 3);
        Clock.TimeScale = 16;
        Take();
        _game.Step(0.15f);
        Assert.Equal("-Idle +Saw push pull push pull push", Take());
        Assert.Equal(2.4f, animator.NormalizedTime, 3);
    }

    [Fact]
    public void What_a_listener_changes_holds_for_the_rest_of_the_frame()
    {
        var animator = Start(Worker);
        animator.SetInt("Activity", 3);
        animator.MarkerPassed.Add(marker =>
        {
            if (marker.Name == "pull") animator.SetTrigger("Greet");
            if (marker.Name == "bowed") animator.SetInt("Activity", 0);
        });
        Take();
        Clock.TimeScale = 20;
        _game.Step(0.2f);
        Assert.Equal("-Idle +Saw push pull -Saw +Bow bowed -Bow +Idle", Take());
        Assert.False(animator.GetBool("Greet"));
    }

    [Fact]
    public void A_missing_parameter_never_throws_and_a_saved_state_comes_back()
    {
        var animator = Start(Worker);
        animator.SetBool("Nonsense", true);
        Assert.False(animator.Has("Nonsense") || animator.GetBool("Nonsense"));
        animator.Play("Saw", 1.5f);
        Take();
        _game.Step(0.2f);
        Assert.Equal("pull", Take());
        Assert.Equal(1.7f, animator.NormalizedTime, 3);
    }

    [Fact]
    public void Parts_move_from_how_they_rest_and_fade_from_pose_to_pose()
    {
        var raise = new PoseClip("raise", 1, false,
            turns: new() { ["arm"] = new() { [0] = default, [1] = new(0, 0, 90) } },
            moves: new() { ["arm"] = new() { [0] = default, [1] = new(0, 1, 0) } });
        var animator = Start(new("arm", [], [new("Raise", raise)]));
        var arm = new SceneObject("arm", animator.Transform).Transform;
        arm.LocalPosition = new(1, 0, 0);
        _game.Run(1.2f);
        Assert.True(Vector3.Distance(new(1, 1, 0), arm.LocalPosition) < 1e-3f);
        Assert.Equal(90, arm.LocalRotation.Euler().Z, 2);
    }

    [Fact]
    public void Many_short_passes_in_a_long_frame_lose_no_marker()
    {
        var animator = Start(new("saw", [], [new("Saw", Saw, speed: 40)]));
        Clock.TimeScale = 20;
        Take();
        _game.Step(0.25f);
        Assert.Equal(200f, animator.NormalizedTime, 1);
        Assert.InRange(_heard.Count, 399, 400);
    }

    [Theory]
    [InlineData(false, "push")]
    [InlineData(true, "push pull push pull")]
    public void A_marker_that_hides_the_animator_ends_its_frame_and_showing_it_again_gives_no_second_one(bool comesBack,
        string heard)
    {
        var animator = Start(new("saw", [], [new("Saw", Saw)]));
        animator.MarkerPassed.Add(_ =>
        {
            animator.SceneObject.SetActive(false);
            animator.SceneObject.SetActive(comesBack);
        });
        Clock.TimeScale = 10;
        Take();
        _game.Step(0.2f);
        Assert.Equal(heard, Take());
    }
}
