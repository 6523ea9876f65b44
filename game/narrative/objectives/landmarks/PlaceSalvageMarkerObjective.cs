/*
 * Completes when a marker is placed with the wanted item in its range. If earlier markers are
 * accepted, the statistics can satisfy it before any event arrives. Until then Way points to the
 * first patch found for the item.
 */
namespace WrackleGame;

/// <summary>Put a buoy where debris of a kind floats.</summary>
public sealed class PlaceSalvageMarkerObjective : QuestObjectiveBase
{
    [Authored] ItemProperties _itemProperties = null!;

    /// <summary>Any earlier buoy of a kind that can take the item counts.</summary>
    [Authored] bool _includePreexistingMarkers = true;

    public override object? Way => IsCompleted() ? null : SalvageMarkerObjective.FindPatches(_itemProperties).FirstOrDefault();

    public override bool IsCompleted() => base.IsCompleted()
        || (_includePreexistingMarkers && GameManager.GameStatsManager.GetMarkersPlacedCount(_itemProperties) > 0);

    public override void Initialize()
    {
        if (!InitializeIsCompleted()) Listen(GameEventType.MarkerPlaced, OnMarkerPlaced);
    }

    public override string GetNonLocalizedDescription() => $"Place Salvage Marker: {_itemProperties.LocalizedName}";

    public override string? GetParameterValue(string name) =>
        name == "ITEM" ? _itemProperties.LocalizedName : base.GetParameterValue(name);

    void OnMarkerPlaced(GameEvent? gameEvent)
    {
        var isAtItem = gameEvent is MarkerEvent placed && placed.Marker.ItemTypesInRange.Contains(_itemProperties);
        // A marker without the item in range can still finish this, when earlier ones count and
        // the statistics now hold one for the item.
        if (isAtItem || IsCompleted()) SetCompleted(true, true);
    }
}
