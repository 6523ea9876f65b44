using WrackleGame;

namespace Wrackle.Tests;

public sealed class FogTests : HeadlessTest
{
    readonly SceneObject _camera = new("Camera");
    readonly FogController _controller;

    public FogTests()
    {
        _camera.Add<Camera>();
        _camera.Add<LumagillGlobalFog>();
        _controller = _camera.Add<FogController>();
        Game.Step(0);
    }

    float Intensity => _camera.Get<LumagillGlobalFog>()!.CurrentFogDefinition.DistanceFog.Intensity;

    static FogTargetBasic Target(float intensity)
    {
        var target = new SceneObject("Fog").Add<FogTargetBasic>();
        target.TargetFogDefinition.DistanceFog = new() { Intensity = intensity };
        return target;
    }

    [Theory]
    [InlineData(4, 1, 8, 1, 0.25f, 4, 0.5f)]
    [InlineData(4, 1, 8, 1, 0.5f, 8, 0)]
    [InlineData(4, 1, 8, 1, 0.75f, 8, 0.5f)]
    [InlineData(4, 1, 8, 0, 0.75f, 4, 0.25f)]
    [InlineData(4, 0, 8, 1, 0.25f, 8, 0.25f)]
    [InlineData(4, 1, 4, 3, 0.5f, 4, 2)]
    public void Noise_of_another_scale_fades_out_and_in_instead_of_sliding(float fromScale, float fromInfluence, float toScale,
        float toInfluence, float t, float scale, float influence)
    {
        var fog = new GlobalFogDefinition { HeightFog = Layer(fromScale, fromInfluence) };
        fog.BlendTo(new() { HeightFog = Layer(toScale, toInfluence) }, t, setFlagsAndFogModes: false);
        Assert.Equal((scale, influence), (fog.HeightFog.Noise.Scale, fog.HeightFog.Noise.Influence));

        static FogLayer Layer(float scale, float influence) =>
            new() { Intensity = 1, Noise = new() { Scale = scale, Influence = influence } };
    }

    [Fact]
    public void A_layer_that_one_side_lacks_holds_still_and_fades_and_switches_change_only_when_asked()
    {
        var banks = new GlobalFogDefinition { HeightFog = new() { Intensity = 2, Top = 7 } };
        var clear = new GlobalFogDefinition { HeightFog = new() { IsOn = false, Intensity = 9, Top = 1 } };
        var fog = new GlobalFogDefinition();

        fog.BlendTo(banks, 0.25f, false, clear);
        Assert.Equal((0.5f, 7), (fog.HeightFog.Intensity, fog.HeightFog.Top));
        fog.BlendTo(clear, 5, false, banks);
        Assert.Equal((0, 7, true), (fog.HeightFog.Intensity, fog.HeightFog.Top, fog.HeightFog.IsOn));
        fog.CopyFrom(clear, true);
        Assert.Equal((0, 1, false), (fog.HeightFog.Intensity, fog.HeightFog.Top, fog.HeightFog.IsOn));
    }

    [Theory]
    [InlineData(EFogTargetTransitionMode.Linear, 0.5f)]
    [InlineData(EFogTargetTransitionMode.EaseIn, 0.25f)]
    [InlineData(EFogTargetTransitionMode.EaseOut, 0.707f)]
    public void A_transition_eases_and_stands_while_time_does(EFogTargetTransitionMode mode, float halfWay)
    {
        _controller.SetFogTarget(Target(1), new(4, mode), forced: false);
        Game.Run(2, 0.1f);
        Clock.TimeScale = 0;
        Game.Run(5, 0.1f);
        Assert.Equal(halfWay, Intensity, 0.02f);
        Assert.NotNull(_camera.Get<Camera>()!.Fog);

        _controller.SetFogTarget(null, null, forced: true);
        Game.Step();
        Assert.Null(_camera.Get<Camera>()!.Fog);
    }

    [Fact]
    public void Priorities_decide_and_pending_requests_snap_only_behind_a_wild_card()
    {
        foreach (var (intensity, priority, shown) in new[] { (1, 5, 1), (2, 3, 1), (3, 5, 3), (4, -1, 4) })
        {
            _controller.SetFogTarget(Target(intensity), null, forced: true, priority);
            Assert.Equal(shown, Intensity);
        }

        _controller.ActivatePendingFogTargetWildCard();
        foreach (var (intensity, priority) in new[] { (5, 2), (6, 2), (7, 1) })
            _controller.SetFogTargetPending(new(Target(intensity), new(10), priority));
        Game.Run(1, 0.1f);
        Assert.Equal(6, Intensity);

        var followed = Target(8);
        _controller.SetFogTargetPending(new(followed, new(2), KeepFogUpdateActiveAfterBlend: true));
        Game.Run(1, 0.1f);
        Assert.Equal(7, Intensity, 0.15f);
        Game.Run(2, 0.1f);
        followed.TargetFogDefinition.DistanceFog = new() { Intensity = 3 };
        Game.Step();
        Assert.Equal(3, Intensity);
    }
}
