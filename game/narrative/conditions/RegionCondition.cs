namespace WrackleGame;

/// <summary>A region of some type lies at or around the town.</summary>
public sealed class RegionCondition : IScenarioTriggerableCondition
{
    public enum Mode { Current = 0, CurrentNeighors = 1, CurrentAndNeighbors = 2, RegionTriggers = 3 }

    [Authored] Mode _mode;
    [Authored] WorldRegionType[] _regions = [];
    [Authored] WorldRegionFlags _excludeFlags;

    /// <summary>The region must still have a free place that nobody has seen.</summary>
    [Authored] bool _isSpawnCondition = true;

    public bool IsMet()
    {
        if (_mode == Mode.RegionTriggers) return HasMatch(RegionTriggers.Regions);
        if (!WorldManager.TryReturnCurrentRegion(out var current)) return false;
        return _mode switch
        {
            Mode.Current => IsMatch(current),
            Mode.CurrentNeighors => HasMatch(current.Neighbors),
            _ => IsMatch(current) || HasMatch(current.Neighbors),
        };
    }

    public bool IsMatch(IWorldRegion region) =>
        region.IsOneOf(_regions, _excludeFlags) && (!_isSpawnCondition || region.HasUnscoutedDisabledLandmarks());

    public bool HasMatch(IEnumerable<IWorldRegion> regions) => regions.Any(IsMatch);
}
