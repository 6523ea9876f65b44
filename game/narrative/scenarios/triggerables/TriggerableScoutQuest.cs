namespace WrackleGame;

/// <summary>Starts its quest only next to a region that is worth scouting.</summary>
public sealed class TriggerableScoutQuest : TriggerableQuest
{
    [Authored] WorldRegionType[] _regionTypes = [];
    [Authored] WorldRegionFlags _regionExcludeFlags;

    protected override bool Trigger(AgentDescriptor? actor) =>
        RegionNeighborCondition.HasNeighbor(_regionTypes, _regionExcludeFlags) && base.Trigger(actor);
}
