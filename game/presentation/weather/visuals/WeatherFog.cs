namespace WrackleGame;

/// <summary>The scene's fog while it is enabled. Weather changes behind the chart's fade, so it comes and goes at once.</summary>
public sealed class WeatherFog : FogTargetBasic
{
    protected override void OnEnabled() => Request(this, priority: 1);

    protected override void OnDisabled() => Request(null, priority: 0);

    static void Request(FogTarget? target, int priority) =>
        Scenes.FindFirst<FogController>()?.SetFogTargetPending(new(target, Priority: priority, SetFlags: true));
}
