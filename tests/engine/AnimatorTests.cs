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
    public void While_a_talk_holds_time_a_flag_goes_on_waving_but_nothing_that_rules_wait_for_passes()
    {
        var turns = new Dictionary<string, Dictionary<float, Vector3>>
            { ["part"] = new() { [0] = default, [1] = new(0, 0, 40), [2] = default } };
        PoseClip[] clips = [new("wave", 2, true, turns: turns), new("hammer", 2, true, [new(0.5f, "blow")], turns)];
        var parts = new List<Transform>();
        var animators = clips.Select(clip =>
        {
            var animator = Start(new(clip.Name, [], [new("Play", clip)]));
            parts.Add(new SceneObject("part", animator.Transform).Transform);
            return animator;
        }).ToList();
        _game.Step(0.2f);
        var before = parts.ConvertAll(part => part.LocalRotation);
        Take();

        (Clock.TimeScale, Clock.PicturesGoOn) = (0, true);
        _game.Run(0.8f);
        Assert.NotEqual(before[0], parts[0].LocalRotation);
        Assert.Equal(before[1], parts[1].LocalRotation);
        Assert.All(animators, animator => Assert.Equal(0.1f, animator.NormalizedTime, 3));
        Assert.Empty(Take());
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
    public void A_part_that_the_next_clip_does_not_move_fades_back_to_its_rest()
    {
        var sit = new PoseClip("sit", 1, true, turns: new() { ["thigh"] = new() { [0] = new(0, 0, 84) } });
        var animator = Start(new("sitter", [new("Up", ParameterKind.Bool)], [new("Sit", sit), new("Saw", Saw)],
            new AnimatorChange("Sit", "Saw", blend: 0.4f, when: new AnimatorCondition("Up"))));
        var thigh = new SceneObject("thigh", animator.Transform).Transform;
        _game.Step();

        animator.SetBool("Up", true);
        _game.Step(0.2f);
        Assert.Equal(42, thigh.LocalRotation.Euler().Z, 1f);
        _game.Step(0.25f);
        Assert.Equal(Quaternion.Identity, thigh.LocalRotation);
    }

    enum Chore { Rest, Saw, Plane = 7 }

    [Fact]
    public void The_first_choice_that_fits_is_entered_once_and_changes_lead_on_from_it()
    {
        Content.LoadText("""
            PoseClip short: { length: 0.1, loops: false }
            AnimatorTable worker:
              parameters: [{ name: Chore, kind: Int, values: AnimatorTests.Chore }, Wet Bool]
              states: [Idle, Swim, Begin short, Work]
              choices:
                - { state: Swim, when: [Wet] }
                - { state: Begin, when: [Chore Is Saw|Plane] }
                - Idle
              changes: [{ from: Begin, to: Work, atEnd: true }]
            """);
        var animator = Start(Assets.Get<AnimatorTable>("worker"));

        foreach (var (parameter, value) in (ValueTuple<string, int>[])
        [
            ("Chore", 7), ("Chore", 1), ("Wet", 1), ("Chore", 0), ("Wet", 0),
        ])
        {
            animator.SetInt(parameter, value);
            _game.Run(0.5f);
        }

        Assert.Equal(["+Idle", "+Begin", "+Work", "+Swim", "+Idle"], _heard.Where(line => line[0] == '+'));
    }

    [Fact]
    public void A_clip_mirrors_its_left_side_and_takes_from_its_base_what_it_does_not_name()
    {
        Content.LoadText("""
            kind: PoseClip
            walk: { length: 2, mirror: 0.5, turns: { leg_left: { 0: 30 0 10, 1: 0 0 0 }, arm: { 0: 5 0 0 } }, markers: [1 Step] }
            carry: { base: walk, turns: { arm: { 0: 80 0 0 } } }
            """);
        var carry = Assets.Get<PoseClip>("carry");

        var pose = carry.Tracks.ToDictionary(track => track.Part, track => track.At(1, carry.Length, true).Turn.Euler());

        Assert.True(Vector3.Distance(new(30, 0, 350), pose["leg_right"]) < 0.01f);
        Assert.Equal(80, pose["arm"].X, 0.01f);
        Assert.Equal("Step", Assert.Single(carry.Markers).Name);
    }

    sealed class Counting(List<string> heard) : StateBehaviour
    {
        int _frames;

        public override void OnStateUpdate(Animator animator, ClipState state) => _frames++;

        public override void OnStateExit(Animator animator, ClipState state) => heard.Add($"{_frames} frames");
    }

    [Fact]
    public void Each_animator_has_its_own_speed_and_its_own_state_behaviours()
    {
        var table = new AnimatorTable("bower", [], [new("Bow", Bow, behaviours: new Counting(_heard)), new("Idle", null)],
            new AnimatorChange("Bow", "Idle", atEnd: true));
        Start(table).Speed = 0.5f;
        Start(table);

        _game.Run(1.2f, frame: 0.12f);

        Assert.Equal(["4 frames", "8 frames"], _heard.Where(line => line.EndsWith("frames", StringComparison.Ordinal)));
    }

    [Fact]
    public void Playing_and_changing_states_leaves_no_garbage()
    {
        var swing = new PoseClip("swing", 0.3f, true, [new(0.1f, "hit")], new() { ["arm"] = new() { [0] = new(0, 0, 84) } });
        var animator = new SceneObject("drifter").Add<Animator>();
        _ = new SceneObject("arm", animator.Transform);
        animator.Table = new("swinger", [new("Greet", ParameterKind.Trigger)], [new("Swing", swing), new("Bow", Bow)],
            new("Swing", "Bow", when: new AnimatorCondition("Greet")), new("Bow", "Swing", atEnd: true));
        GreetAndGoOn();

        var before = GC.GetAllocatedBytesForCurrentThread();
        GreetAndGoOn();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void GreetAndGoOn()
        {
            _game.Run(1);
            animator.SetTrigger("Greet");
            _game.Run(1);
        }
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
