namespace WrackleGame;

/// <summary>Whoever has nothing to do walks about now and then, so that a town at rest is alive.</summary>
public sealed partial class Agent
{
    const float ShortestRest = 15, LongestRest = 40;
    const int MostLegs = 4;

    // Their own, so that a stroll changes no roll of the town's dice.
    static readonly PerScene<Dice> StrollDice = new(() => new(1));

    float _rest = ShortestRest;

    public bool IsStrolling => Assignment is { } errand && errand.Project.Properties == ProjectSettings.StrollProperties;

    /// <summary>Work is done at a run; who strolls walks.</summary>
    public float Haste => IsStrolling ? 0.4f : 1;

    void RestOrStroll()
    {
        _rest -= Clock.Delta;
        if (_rest > 0 || _navigator.IdleNode?.Marker.OrNull() is not { } here) return;
        _rest = StrollDice.Value.Range(ShortestRest, LongestRest);
        var there = here.ReturnSpotNearby(StrollDice.Value, StrollDice.Value.Range(1, MostLegs + 1));
        if (there == here) return;
        new Project(ProjectSettings.StrollProperties, there.SceneObject).AssignAgent(this, isIdleProject: true);
    }
}
