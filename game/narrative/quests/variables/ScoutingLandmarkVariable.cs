namespace WrackleGame;

/// <summary>A landmark with a lookout. It is only ever found, never placed.</summary>
public sealed class ScoutingLandmarkVariable : QuestLandmarkVariableBase
{
    public enum Mode { SpecificLandmark = 0, RegionType = 1, CurrentRegion = 2, LandmarkVariableRegion = 3 }

    [Authored] Mode _mode;
    [Authored] LandmarkBehaviourProviderReference _specificLandmark;
    [Authored] WorldRegionType _regionType;
    [Authored] int _landmarkVariable;

    /// <summary>There is such a lookout, and the town has yet to see it.</summary>
    public override bool ConditionsAreMet(QuestProperties questProperties) =>
        _mode == Mode.LandmarkVariableRegion || GetLandmarkSpawner() is { ScoutingState: < ScoutingState.Scouted };

    protected override LandmarkSpawner? FindAnother() => _mode == Mode.SpecificLandmark ? GetLandmarkSpawner() : null;

    /// <summary>Once somebody has looked round from its top, it has nothing more to give.</summary>
    protected override bool IsWorthTheWay(LandmarkSpawner place) =>
        base.IsWorthTheWay(place) && place.LandmarkBehaviour is ActionsBehaviour landmark
        && landmark.TryReturnAction<LandmarkActionRevealMap>(out _, includeCompleted: false);

    protected override LandmarkSpawner? GetLandmarkSpawner()
    {
        WorldManager.TryReturnCurrentRegion(out var current);
        return _mode switch
        {
            Mode.SpecificLandmark => NearestAhead(current, lookout =>
                _specificLandmark.ReturnIsLandmarkBehaviour(lookout.LandmarkBehaviour) && IsWorthTheWay(lookout)),
            Mode.RegionType => NearestAhead(current, lookout => lookout.RegionType == _regionType),
            Mode.CurrentRegion => LookoutOf(current),
            _ => LookoutOf(OwningQuest?.GetVariableValue<LandmarkSpawner>(_landmarkVariable)?.Region),
        };
    }

    static LandmarkSpawner? LookoutOf(IWorldRegion? region) =>
        region is not null && region.TryReturnScoutingLandmark(out var lookout) ? lookout : null;

    /// <summary>One behind the town counts only in the town's own region.</summary>
    static LandmarkSpawner? NearestAhead(IWorldRegion? currentRegion, Func<LandmarkSpawner, bool> fits) =>
        WorldManager.TryReturnWorld(out var world)
            ? Nearest(world.GetAllScoutingLandmarks().Where(fits)
                .Where(lookout => lookout.WorldPosition.X >= Town.X || lookout.Region == currentRegion))
            : null;
}
