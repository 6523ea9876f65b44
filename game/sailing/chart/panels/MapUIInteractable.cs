namespace WrackleGame;

/// <summary>Opens the chart, or closes it. Grey while that can't be done.</summary>
public sealed class MapUIInteractable : UIInteractable
{
    [Authored] bool _enableMap = true;
    [Authored] TermRef _underWay, _onLastTile, _handsFull;

    /// <summary>Of the world, that the chart opens to show.</summary>
    public Vector3? Place { get; set; }

    /// <summary>For the tooltip to name: the key itself is the <see cref="WorldMapManager"/>'s.</summary>
    public override int CtlmapAction => CtlmapConsts.Action.Open_Map;

    protected override void OnFrame()
    {
        if (!IsInteractable && !UIManager.IsPaused) AnswerShortcut();
    }

    protected override void OnLateFrame()
    {
        var canInteract = WorldMapManager.WorldMap is { Townheart.IsMoving: false } map
            && (_enableMap ? WorldMapManager.CanOpenMap : map.CanBeClosed());
        if (canInteract != IsInteractable) IsInteractable = canInteract;
        if (canInteract) return;
        NonInteractableTooltipMessage = !WorldMapManager.CanOpenMap ? _handsFull
            : WorldMap.IsOnEndTile ? _onLastTile
            : WorldMapManager.WorldMap is not { } chart ? default
            : chart.Townheart.IsMoving ? _underWay
            : chart.IsRevealing ? chart.HoldReason
            : default;
    }

    /// <summary>The button that leads back to the town says why the chart stays open.</summary>
    public static void SayWhyMapStays() => GameManager.UIManager.OrNull()?.GetAllInChildren<MapUIInteractable>()
        .Find(button => !button._enableMap).OrNull()?.SayWhyNot();

    public override void Interact()
    {
        base.Interact();
        if (Place is { } place) WorldMapManager.WorldMap?.OpenToShow(place);
        else if (_enableMap) GameManager.WorldMapManager?.OpenMap();
        else GameManager.WorldMapManager?.TryCloseMap();
    }
}
