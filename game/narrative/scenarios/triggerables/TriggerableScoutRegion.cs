/*
 * Scouts a set of regions around the town's current one, chosen by mode, and fails only when there
 * is no current region. The two modes by type look no further than the current world tile.
 */
namespace WrackleGame;

/// <summary>Draws regions on the chart without anybody climbing a lookout.</summary>
public sealed class TriggerableScoutRegion : ScenarioTriggerableBase
{
    public enum Mode { Current = 0, CurrentAndNeighbors = 1, CurrentTypeInTile = 2, CurrentAndTypeInTile = 3 }

    [Authored] Mode _mode;
    [Authored] WorldRegionType _region;

    protected override object Subject => _mode;

    protected override bool Trigger(AgentDescriptor? actor)
    {
        if (!WorldManager.TryReturnCurrentRegion(out var current)) return false;
        // Current and CurrentAndNeighbors share the last arm and differ only in the flag passed to
        // Scout. CurrentTypeInTile ignores the authored region type.
        var regions = _mode switch
        {
            Mode.CurrentTypeInTile => current.WorldTile.Regions.Where(region => region.Type == current.Type),
            Mode.CurrentAndTypeInTile => current.WorldTile.Regions.Where(region => region == current || region.Type == _region),
            _ => [current],
        };
        foreach (var region in regions) region.Scout(null, scoutNeighbors: _mode == Mode.CurrentAndNeighbors);
        return true;
    }
}
