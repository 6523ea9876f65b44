namespace WrackleGame;

/// <summary>Put a buoy where debris of a kind floats. One that lasts asks for a buoy that is still there.</summary>
public sealed class PlaceSalvageMarkerObjective : QuestObjectiveBase
{
    [Authored] ItemProperties _itemProperties = null!;

    /// <summary>Any earlier buoy of a kind that can take the item counts.</summary>
    [Authored] bool _includePreexistingMarkers = true;

    public override bool IsCompleted() => base.IsCompleted()
        || (IsLasting ? Community.PlayerCommunity?.Markers.Exists(IsAtItem) == true
            : _includePreexistingMarkers && GameManager.GameStatsManager.GetMarkersPlacedCount(_itemProperties) > 0);

    public override void Initialize()
    {
        if (InitializeIsCompleted()) return;
        Listen(GameEventType.MarkerPlaced, OnMarkerPlaced);
        if (!IsLasting) return;
        Listen(GameEventType.MarkerDestroyed, _ => ReportProgress());
        // The last of the kind may have been fetched; and after a load a buoy doesn't know at once what floats round it.
        Listen(GameEventType.CommunityInventoryUpdated, _ => ReportProgress());
    }

    public override string GetNonLocalizedDescription() => $"Place Salvage Marker: {_itemProperties.LocalizedName}";

    public override string? GetParameterValue(string name) =>
        name == "ITEM" ? _itemProperties.LocalizedName : base.GetParameterValue(name);

    bool IsAtItem(Marker buoy) => buoy.ItemTypesInRange.Contains(_itemProperties);

    void OnMarkerPlaced(GameEvent? gameEvent)
    {
        if ((gameEvent is MarkerEvent placed && IsAtItem(placed.Marker)) || IsCompleted()) SetCompleted(true, true);
    }
}
