/*
 * Runs the architect's tool through UpdateCursor, which is in one of three modes: drawing a cable,
 * carrying a thing, or pointing with empty hands. A click while pointing starts a cable at a hot
 * spot or lifts what is under the pointer; the kind of thing picks the strategy, which previews
 * it, puts it down and stores it. _buildablePreviewStrategy is null while nothing is carried, and
 * RemoveSelectedBuildable is what empties it. After a good drop, the next stored thing of that
 * kind comes into the hand.
 */
namespace WrackleGame;

// Pointing, lifting, putting down and storing.
public sealed partial class MoveBuildableCursorProperties
{
    public enum Interaction { None = 0, Pickup = 1, Store = 2 }

    [Authored] CursorState _selectCursor = CursorState.ArchitectSelect;
    [Authored] CursorState _blockedCursor = CursorState.ArchitectBlocked;
    [Authored] CursorState _linkCursor = CursorState.ArchitectLink;
    [Authored] SingleConstructionPreviewStrategy _singleConstructionPreviewStrategy = null!;
    [Authored] EnergyPolePreviewStrategy _energyPolePreviewStrategy = null!;
    [Authored] LineConstructionPreviewStrategy _lineConstructionPreviewStrategy = null!;
    [Authored] MoveBuildableEnergyConnectionCursorProperties _energyGridLinkCursorProperties = null!;
    [Authored] TermRef _liftHint;
    [Authored] SoundEvent? _liftSound, _dropSound, _refusedSound;

    IMoveBuildablePreviewStrategy? _buildablePreviewStrategy;
    bool _connectingEnegryGridInProgress;
    OutlineRendererComponent? _outlined;

    static Community Town => Community.PlayerCommunity!;

    public override void UpdateCursor(CursorManager cursor)
    {
        // The last update may have left another mode's cursor, texts or idle flags, so they are
        // reset before a mode sets its own.
        Cursor = DefaultCursor;
        (Interact.Description, Cancel.Description) = (_liftHint, _store.Description);
        Interact.IsIdle = _store.IsIdle = false;
        if (_connectingEnegryGridInProgress) UpdateEnergyConnection(cursor);
        else if (_buildablePreviewStrategy is { } strategy) UpdateCarrying(strategy);
        else
        {
            // Over the UI there is no link, so the outline goes and a click lifts nothing behind a
            // panel.
            var link = WrackleInputManager.IsPointerOverUI ? null : cursor.FindBuiltSelectionLink().OrNull();
            if (link.Exists()) UpdatePointing(link);
            else
            {
                Outline(null);
                Interact.IsIdle = _store.IsIdle = true;
            }
        }
    }

    /// <summary>Takes the last stored thing of a kind into the hand; what was carried goes to the store.</summary>
    /// <param name="continuous">One of that kind was just put down.</param>
    public void SetSelectedPlaceableProperties(IPlaceable placeable, bool continuous = false)
    {
        if (_connectingEnegryGridInProgress) DeactivateEnergyConnection();
        // What is carried goes back before the lookup, so that choosing the kind in hand can find
        // it in the store again. After a drop the hand is already empty and this does nothing.
        // When the lookup finds nothing, the hand stays empty.
        RemoveSelectedBuildable(store: true, toggleCategory: false);
        if (placeable is DecorationProperties kind && Town.GetStoredDecoration(kind, out _))
            Carry(_energyPolePreviewStrategy.Activate(kind));
        else if (StoredBuildableToggle.ReturnBuildableKind(placeable) is { } building
            && Town.GetStoredBuildable(building, out var stored))
            SetSelectedBuildable(stored);
        if (continuous && CtlmapActions.IsContinuousBuilding()) _buildablePreviewStrategy?.ContinuousBuilding();
    }

    public void StoreWhatIsCarried() => RemoveSelectedBuildable(store: true, toggleCategory: true);

    public void DeactivateEnergyConnection()
    {
        _energyGridLinkCursorProperties.DeactivateImmediately();
        _connectingEnegryGridInProgress = false;
    }

    void UpdateEnergyConnection(CursorManager cursor)
    {
        Cursor = _linkCursor;
        var cable = _energyGridLinkCursorProperties;
        (Interact.Description, Cancel.Description) = (cable.Interact.Description, cable.Cancel.Description);
        if (GetCancel()) DeactivateEnergyConnection();
        else _energyGridLinkCursorProperties.UpdateCursor(cursor);
    }

    void UpdateCarrying(IMoveBuildablePreviewStrategy strategy)
    {
        strategy.UpdateConstructionPreview();
        // Storing is tested first, so it wins when both buttons come in one update.
        if (GetCancel() || _store.GetButtonUp()) StoreWhatIsCarried();
        else if (GetInteract()) MoveSelectedBuildable(strategy);
    }

    void UpdatePointing(SelectionLink link)
    {
        var hotSpot = link.Get<QuickConnecting>() is { } spot && spot.Component.CanConnect() ? spot : null;
        var pole = link.GetInParents<EnergyPoleDecorationBehaviour>()?.Deco;
        // Any other decoration is lifted with the deck that it stands on.
        var building = link.Type is ObjectType.Buildable or ObjectType.Decoration ? link.GetInParents<Buildable>() : null;
        // A pole is judged by itself even when it stands on a building, as the link may have both
        // as parents.
        var isDraggable = pole.Exists() ? pole.IsDraggable() : building.Exists() && building.IsDraggable();
        Cursor = hotSpot.Exists() ? _linkCursor : isDraggable ? _selectCursor : _blockedCursor;

        var interaction = ReturnInteraction();
        var liftable = pole.Exists() ? pole.OutlineRenderer : building.OrNull()?.OutlineRenderer;
        // Null in the update of a click, so the outline is reset before the thing is lifted.
        Outline(isDraggable && !hotSpot.Exists() && interaction == Interaction.None ? liftable : null);
        if (hotSpot.Exists())
        {
            Interact.Description = Cancel.Description = _energyGridLinkCursorProperties.Interact.Description;
            _store.IsIdle = true;
        }
        if (interaction == Interaction.None) return;
        // Ends an earlier refusal before ExplainRefusal can start another: its routine would
        // otherwise run on beside the new one, with the field no longer pointing to it.
        StopFlashRed();
        if (hotSpot.Exists()) StartEnergyConnection(hotSpot.Component);
        else if (isDraggable)
        {
            AudioManager.Play(_liftSound);
            if (pole.Exists()) Carry(_energyPolePreviewStrategy.Activate(pole));
            else SetSelectedBuildable(building!);
            // A store click lifts first, since it is the strategy that knows how to store the
            // thing.
            if (interaction == Interaction.Store) StoreWhatIsCarried();
        }
        else if (!pole.Exists() && building.Exists())
        {
            AudioManager.Play(_refusedSound);
            ExplainRefusal(building, link);
        }
    }

    /// <summary>Shows what a click would lift.</summary>
    void Outline(OutlineRendererComponent? liftable)
    {
        // Runs at each update while pointing, so the renderers are touched only on a change.
        if (liftable == _outlined) return;
        _outlined.OrNull()?.ResetOutline();
        _outlined = liftable;
        liftable.OrNull()?.UpdateHoverObject();
    }

    // Escape stores what is carried. Neither it nor a gamepad's menu button may store whatever is merely pointed at.
    Interaction ReturnInteraction()
    {
        if (GetInteract()) return Interaction.Pickup;
        var isCancelClick = GetCancelClick() && !WrackleInputManager.GetButtonUp(CtlmapConsts.Action.Architect_Cancel);
        return isCancelClick || _store.GetButtonUp() ? Interaction.Store : Interaction.None;
    }

    void StartEnergyConnection(EnergyGridConnector connector)
    {
        _energyGridLinkCursorProperties.Initialize(connector);
        _energyGridLinkCursorProperties.Activate(this);
        _connectingEnegryGridInProgress = true;
    }

    void SetSelectedBuildable(Buildable selected)
    {
        // Poles come as buildings or as decorations, and one strategy takes both.
        if (selected.Get<EnergyGridPole>().Exists()) Carry(_energyPolePreviewStrategy.Activate(selected));
        else if (selected.Get<WalkwaySegment>().Exists() || selected.Get<WalkwayPonton>().Exists())
            Carry(_lineConstructionPreviewStrategy.Activate(selected));
        else
        {
            Carry(_singleConstructionPreviewStrategy.Activate(selected));
            // Only this branch clears the flag: a pole or a walkway leaves it as it is.
            // MoveSelectedBuildable sets it again from the count of stored buildings.
            CanBeDeactivated = false;
        }
    }

    void Carry(IMoveBuildablePreviewStrategy strategy)
    {
        _buildablePreviewStrategy = strategy;
        // Updated at once, so that CanPlace answers for this thing and not for one carried before.
        strategy.UpdateConstructionPreview();
    }

    void MoveSelectedBuildable(IMoveBuildablePreviewStrategy strategy)
    {
        if (!strategy.CanPlace) AudioManager.Play(_refusedSound);
        // A walkway's first click only begins its line: MoveBuildable returns false, and the
        // strategy stays in hand for the second.
        if (!strategy.CanPlace || !strategy.MoveBuildable()) return;
        AudioManager.Play(_dropSound);
        RemoveSelectedBuildable(store: false, toggleCategory: true);
        CanBeDeactivated = Town.ReturnStoredBuildablesCount(onlyBuildings: true) == 0;
        SetSelectedPlaceableProperties(strategy.Placeable, continuous: true);
    }

    /// <summary>
    /// Does nothing with empty hands, so callers needn't ask first. The preview is removed in
    /// either case, and toggleCategory counts only when store is true.
    /// </summary>
    void RemoveSelectedBuildable(bool store, bool toggleCategory)
    {
        if (_buildablePreviewStrategy is not { } strategy) return;
        _buildablePreviewStrategy = null;
        BuildingGrid.Disable();
        strategy.Remove();
        if (store) strategy.StoreBuildable(toggleCategory);
    }
}
