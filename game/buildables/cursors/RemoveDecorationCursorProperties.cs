namespace WrackleGame;

/// <summary>The tool that takes finished decorations away, one a click.</summary>
public sealed class RemoveDecorationCursorProperties : CursorProperties
{
    const float Reach = 1000;

    [Authored] WorldLayers _layerMask = WorldLayers.Selection;

    Decoration? _mouseOverDecoration;

    public override void Activate()
    {
        GameEventDispatcher.Dispatch(GameEventType.RemoveDecorationToolEnabled);
        GameManager.UIManager?.ClosePanel(PanelID.DecorationCreation);
        UIManager.AddCtlmapActionInfoToContext(this, Interact, Cancel);
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        PointAt(Picking.Find(cursor.Ray, Reach, (int)_layerMask).OrNull()?.GetInParents<Decoration>());
        var isFinished = _mouseOverDecoration is { IsAlive: true } pointed && !pointed.IsInConstruction();
        var fault = isFinished ? PlacementFault.None : PlacementFault.NothingToRemove;
        BuildablePreviewTooltip.Instance?.Explain(CursorManager.BuildingPosition, fault);
        if (fault != PlacementFault.None || !GetInteract()) return;
        CursorManager.TellDone();
        var decoration = _mouseOverDecoration!;
        if (decoration.Parent.Exists())
        {
            decoration.Parent.RemoveDecoration(decoration, false);
            return;
        }
        Log.Error(
            $"Tryint to remove Decoration {decoration.Name} but it did not have a valid parent {nameof(DecorationSlots)} to "
            + "remove it through! Removing deco on its own, but the town's beauty score will not be affected (among potential "
            + "other things)!", decoration);
        decoration.Remove();
    }

    public override void DeactivateImmediately()
    {
        PointAt(null);
        UIManager.DisableCtlmapActionInfoContext(this);
        GameEventDispatcher.Dispatch(GameEventType.RemoveDecorationToolDisabled);
    }

    void PointAt(Decoration? decoration)
    {
        if (decoration == _mouseOverDecoration) return;
        _mouseOverDecoration.OrNull()?.OnRemoveCursorExit();
        _mouseOverDecoration = decoration;
        decoration.OrNull()?.OnRemoveCursorEnter();
    }
}
