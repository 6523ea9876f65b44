namespace WrackleGame;

/// <summary>One of the town's buoys has some of a material in its circle that isn't aboard yet.</summary>
public sealed class DialogueConditionWaitingAtBuoy : IDialogueCondition
{
    [Authored] ItemProperties _itemProperties = null!;

    public bool IsMet() => Community.PlayerCommunity?.Markers.Exists(
        buoy => !IsLeftBehind(buoy) && buoy.SalvageableItemsInRadius.Exists(item => item.Properties == _itemProperties)) == true;

    // While the town is under way on the chart, its buoys still float where they were.
    static bool IsLeftBehind(IWorldMapMarkerTarget buoy) =>
        WorldMapManager.WorldMap is { } map && !buoy.IsInReachFrom(map.Townheart.Position);
}
