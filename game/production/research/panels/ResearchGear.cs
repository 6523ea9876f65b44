namespace WrackleGame;

/// <summary>A gear that turns while research is done, twice as fast for each further drifter at it.</summary>
public sealed class ResearchGear : UiElement
{
    /// <summary>Turns in a second, with one drifter.</summary>
    [Authored] float _researchSpeedMultiplier = 0.25f;

    public float ResearchSpeed => Community.PlayerCommunity?.Research.GetActiveResearchStationCount() is > 0 and var stations
        ? _researchSpeedMultiplier * MathF.Pow(2, stations - 1)
        : 0;

    protected override void OnFrame()
    {
        if (ResearchSpeed is > 0 and var speed) Transform.LocalRotation *= Angles.FromEuler(0, 0, -360 * speed * Clock.Delta);
    }
}
