namespace WrackleGame;

/// <summary>The town's region borders on one of some type.</summary>
public sealed class RegionNeighborCondition : IScenarioTriggerableCondition
{
    [Authored] WorldRegionType[] _regionTypes = [];
    [Authored] WorldRegionFlags _excludeFlags;

    public bool IsMet() => HasNeighbor(_regionTypes, _excludeFlags);

    public static bool HasNeighbor(WorldRegionType[] types, WorldRegionFlags excludeFlags) =>
        WorldManager.TryReturnCurrentRegion(out var current)
            && current.Neighbors.Any(other => other.IsOneOf(types, excludeFlags));
}
