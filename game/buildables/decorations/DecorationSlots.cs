/*
 * Manages the decorations on a building, from placing to removal. Initialize collects the cells,
 * and Finish and Activate register the grid with the community. New, restored and upgraded
 * decorations all pass through the AddDecoration overload that takes a Decoration;
 * RemoveDecorationImmediate is its counterpart. These two keep the cells, the Decorations list,
 * the inventory listener and the beauty score in step, so a change to one needs the matching
 * change in the other. Each frame the grid supplies its decorations and reports what blocks their
 * yield, and inventory changes are gathered into one signal per frame.
 */
namespace WrackleGame;

/// <summary>
/// A building's grid of cells and the decorations on them. A cell's index is its column plus its row times the width.
/// </summary>
public sealed partial class DecorationSlots : BuildableExtendableBase, IPersistentReference
{
    [Authored] DecorationType _acceptedDecorationTypes;
    [Authored, Limit(1)] int _width = 1;
    [Authored, Limit(1)] int _height = 1;
    [Authored] Transform? _decorationParent;
    /// <summary>Drifters can't walk to the cells, and work on them from the building's door.</summary>
    [Authored] bool _slotsAreOutOfBounds;

    /// <summary>
    /// One auditor is reused for each count, so a result from ReturnAuditorCount holds only until
    /// the next call.
    /// </summary>
    readonly InventoryAuditor _auditor = new();
    bool _decorationInventoryUpdated;
    bool _isPlacementAllowed = true;

    public int Width => _width;
    public int Height => _height;
    public bool SlotsAreOutOfBounds => _slotsAreOutOfBounds;
    public int PersistentIndex { get; set; } = -1;
    public DecorationSlot[] Slots { get; private set; } = [];
    public List<Decoration> Decorations { get; } = [];
    public int BeautyScore { get; private set; }
    public Decoration? SelectedDecoration { get; private set; }
    public Signal<Decoration> OnDecorationAdded { get; } = new();
    public Signal<Decoration> OnDecorationRemoved { get; } = new();

    /// <summary>Raised after a frame in which a decoration's inventory changed.</summary>
    public Signal DecorationInventoryUpdated { get; } = new();

    protected override void OnFrame()
    {
        // Counts down, so that a decoration may leave the list during the call without another
        // being skipped.
        for (var i = Decorations.Count - 1; i >= 0; i--) Decorations[i].ConstructionHandler.KeepSupplied();
        var (excess, plentiful) = FindWhatHoldsTheYield();
        // Both values are null when nothing is held up, and are passed on each frame, so that the
        // malfunctions follow the present state.
        SetMalfunction(BuildableSettings.Current.ErrorResourceProviderBlocked, excess);
        SetMalfunction(BuildableSettings.Current.ErrorProductionLimitReachedProperties, plentiful);
    }

    protected override void OnLateFrame()
    {
        if (!_decorationInventoryUpdated) return;
        // Reset before raising, so that a change made by a listener is kept for the next late
        // frame. Five changes within one frame still raise the signal once.
        _decorationInventoryUpdated = false;
        DecorationInventoryUpdated.Raise();
    }

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        // The order in which the child cells are returned becomes their index, so it must run row
        // by row. In a grid 4 wide, index 9 is column 1 of row 2, as 1 + 2 * 4 = 9. This has to
        // come before DisablePlacementMode, which loops over Slots.
        Slots = [.. GetAllInChildren<DecorationSlot>(includeInactive: true)];
        DisablePlacementMode();
        // The dispatcher holds on to these listeners until Remove takes them off again; Shutdown
        // leaves them in place.
        GameEventDispatcher.AddListener(GameEventType.RemoveDecorationToolEnabled, OnRemoveToolEnabled);
        GameEventDispatcher.AddListener(GameEventType.RemoveDecorationToolDisabled, OnRemoveToolDisabled);
    }

    // One that was saved switched off isn't activated, and still takes decorations as it did before.
    public override void Finish(bool restored = false) => Buildable.Community.AddDecorationSlots(this);

    /// <summary>
    /// Shutdown withdraws the grid from the community, so activating the building again has to
    /// register it anew.
    /// </summary>
    public override void Activate()
    {
        base.Activate();
        Buildable.Community.AddDecorationSlots(this);
    }

    public override void Shutdown()
    {
        Buildable.Community.RemoveDecorationSlots(this);
        DisablePlacementMode();
        // In any other phase the decorations stay as they are, since the building may be activated
        // again.
        if (Buildable.BuildPhase != BuildPhase.SalvageShutdown) return;
        // Counts down because removing a decoration can shorten the list.
        for (var i = Decorations.Count - 1; i >= 0; i--)
            if (Decorations[i].ConstructionHandler.Progress < 1) RemoveDecoration(Decorations[i]);
    }

    public override void Remove()
    {
        Buildable.Community.RemoveDecorationSlots(this);
        GameEventDispatcher.RemoveListener(GameEventType.RemoveDecorationToolEnabled, OnRemoveToolEnabled);
        GameEventDispatcher.RemoveListener(GameEventType.RemoveDecorationToolDisabled, OnRemoveToolDisabled);
        // A pontoon goes with its last walkway, whatever has been begun on it meanwhile.
        foreach (var decoration in Decorations.ToArray())
        {
            decoration.ConstructionHandler.Release();
            // The materials are handed to the community while the inventory still exists, before
            // the decoration itself goes.
            foreach (var item in decoration.Inventory.ListMaterials()) Buildable.Community.TakeIn(item);
            decoration.RemoveConstructible();
        }
    }

    /// <summary>
    /// Moves the decorations themselves to the new building's grid instead of building them again,
    /// so they keep their state and their cell indices. Without decorations, or when the new
    /// building has no grid, there is nothing to do.
    /// </summary>
    public override void Upgrade(Buildable buildable)
    {
        if (Decorations.Count == 0 || !buildable.TryReturnBuildableExtendable<DecorationSlots>(out var successor)) return;
        // The indices are reused unchanged, which works only for equal sizes: index 4 is column 1
        // of row 1 in a grid 3 wide, but column 0 of row 1 in one 4 wide. On a mismatch the
        // decorations stay on this grid.
        if (successor._width != _width || successor._height != _height)
        {
            Log.Error("Upgrading is not currently not supported for DecorationSlots that don't have the same width and height!",
                this);
            return;
        }
        foreach (var decoration in Decorations)
        {
            decoration.RemoveFromConstructionGraph();
            // This grid stops listening before the successor's AddDecoration attaches its own
            // listener; otherwise both would react to the same inventory.
            decoration.Inventory.InventoryUpdatedEvent.Remove(OnDecorationInventoryUpdated);
            decoration.Upgrade(successor);
            successor.AddDecoration(decoration, decoration.SlotIndices);
        }
        // Cleared only after the loop, as the list can't change while it is enumerated. No removal
        // is announced, because the decorations live on in the successor.
        Decorations.Clear();
    }

    /// <summary>
    /// The player has to clear the grid first. An upgrade has no such condition, because Upgrade
    /// takes the decorations along.
    /// </summary>
    public override bool CanBeSalvaged() => Decorations.Count == 0;

    public override bool CanBeDeconstructed() => Decorations.Count == 0;

    public override bool CanBeUpgraded() => true;

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new PersistentData(this);

    /// <summary>
    /// Adds up the weight of the kinds, so an unfinished decoration counts as much as a finished
    /// one.
    /// </summary>
    public override float ReturnWeight()
    {
        var weight = 0f;
        foreach (var decoration in Decorations) weight += decoration.Properties.Weight;
        return weight;
    }

    /// <summary>The player places one; none when the town lacks the materials.</summary>
    [OnlyAlive]
    public Decoration? AddDecoration(
        DecorationProperties properties, DecorationProperties.Turns turn, int visual, List<int> slotIndices,
        bool instantFreeBuild = false)
    {
        AudioManager.PlayOneShot(properties.TonalEventReference_Place, Transform);
        // ToArray makes a copy, so the caller can go on using its list for the next placement.
        return AddDecoration(properties, turn, visual, slotIndices.ToArray(), instantFreeBuild);
    }

    /// <summary>The same in silence.</summary>
    [OnlyAlive]
    public Decoration? AddDecoration(
        DecorationProperties properties, DecorationProperties.Turns turn, int visual, int[] slotIndices,
        bool instantFreeBuild = false)
    {
        // In its place from the start, since its materials are chosen by their distance.
        var decoration = properties.DecorationPrefab!.Instantiate(ReturnPositionFromBoundsIndices(slotIndices),
            Transform.Rotation);
        // Nothing has been entered in the grid yet, so after a refusal it is enough to destroy the
        // new object.
        if (!decoration.Initialize(this, properties, turn, visual, slotIndices, instantFreeBuild))
        {
            decoration.SceneObject.Destroy();
            return null;
        }
        AddDecoration(decoration, slotIndices);
        return decoration;
    }

    /// <summary>
    /// Enters a decoration that already has its properties, and whose cells have been checked
    /// beforehand, as no check is made here.
    /// </summary>
    public void AddDecoration(Decoration decoration, int[] slotIndices)
    {
        decoration.Transform.SetParent(ReturnDecorationParent(slotIndices));
        decoration.Transform.LocalRotation = Quaternion.Identity;
        // Set after the parent, in world space, so that the decoration ends up in the middle of
        // its cells whichever parent it got. The turn is applied separately by RotateVisualPrefab,
        // since the local rotation has just been reset.
        decoration.Transform.Position = ReturnPositionFromBoundsIndices(slotIndices);
        decoration.RotateVisualPrefab();
        decoration.AddToConstructionGraph();
        decoration.Inventory.InventoryUpdatedEvent.Add(OnDecorationInventoryUpdated);
        foreach (var index in slotIndices) Slots[index].Populate(decoration.Properties);
        Decorations.Add(decoration);
        ChangeBeauty(decoration.Properties.BeautyScore);
        // Raised last, so that listeners find the cells, the list and the beauty score already up
        // to date.
        OnDecorationAdded.Raise(decoration);
    }

    /// <summary>Only a finished one. It leaves its cells when it is gone.</summary>
    public void RemoveDecoration(Decoration decoration, bool immediately = false)
    {
        if (!decoration.IsInConstruction() && Decorations.Contains(decoration)) decoration.Remove(immediately);
    }

    public void CancelDecorationRemoval(Decoration decoration) => decoration.ConstructionHandler.CancelSalvaging();

    /// <summary>Frees its cells; the decoration itself is left as it is.</summary>
    public void RemoveDecorationImmediate(Decoration decoration)
    {
        // A repeated call stops here. Otherwise the score would be lowered twice, and cells that
        // have since been given to another decoration would be cleared.
        if (!Decorations.Remove(decoration)) return;
        foreach (var index in decoration.SlotIndices) Slots[index].Clear(decoration.Properties);
        decoration.Inventory.InventoryUpdatedEvent.Remove(OnDecorationInventoryUpdated);
        ChangeBeauty(-decoration.Properties.BeautyScore);
        // Listeners of this grid hear of it first, then the whole game; by then the cells are
        // free.
        OnDecorationRemoved.Raise(decoration);
        DecorationEvent.DispatchRemoved(decoration);
    }

    public void SetSelectedDecoration(Decoration? decoration)
    {
        SelectedDecoration = decoration;
        // The panel is opened for the building, not for the decoration, and one that is already
        // open is left alone. Passing null clears the selection but opens the panel all the same.
        if (GameManager.UIManager.OrNull() is { } ui && !ui.IsPanelOpen(PanelID.BuildablePanel)) ui.DisplayPanel(Buildable);
    }

    /// <summary>What the decorations have yielded and nobody has fetched yet.</summary>
    public InventoryAuditor ReturnAuditorCount()
    {
        _auditor.Reset();
        foreach (var decoration in Decorations) decoration.Inventory.Count(_auditor, SubInventoryType.Export);
        return _auditor;
    }

    /// <summary>
    /// True for an empty grid as well.
    /// </summary>
    public bool IsDraggable() => Decorations.TrueForAll(decoration => decoration.IsDraggable());

    public void GetBlockingNeighbours(List<VisualPrefab> visuals) =>
        visuals.AddRange(
            Decorations.Where(decoration => !decoration.IsDraggable()).Select(decoration => decoration.SpawnedVisual));

    public void RefreshDecorationGraphNodes()
    {
        foreach (var decoration in Decorations)
        {
            decoration.RemoveFromConstructionGraph();
            decoration.AddToConstructionGraph();
        }
    }

    /// <summary>Cuts the cables that lead away from this building; those between its own poles stay.</summary>
    public void DisconnectEnergyPoles()
    {
        // The building's own poles are collected first, so that both ends of a cable can be
        // compared with them. With poles A and B here and C elsewhere, the cable between A and B
        // stays and the one between A and C is cut. The inner loop counts down because
        // disconnecting may shorten the connections.
        var own = Decorations.Select(decoration => decoration.GetExtendable<EnergyGridPole>()?.Connector)
            .OfType<EnergyGridConnector>().ToList();
        foreach (var connector in own)
            for (var i = connector.Connections.Length - 1; i >= 0; i--)
                if (connector.Connections[i].OrNull() is { } other && !own.Contains(other))
                    EnergyGrid.Disconnect(connector, other);
    }

    /// <summary>A kind for which the stores have no room, and one of which the town has enough.</summary>
    (ItemProperties? Excess, ItemProperties? Plentiful) FindWhatHoldsTheYield()
    {
        ItemProperties? excess = null, plentiful = null;
        foreach (var decoration in Decorations)
        {
            var inventory = decoration.Inventory;
            // Decorations that yield nothing have no export inventory and are passed over.
            if (!inventory.HasSubInventory(SubInventoryType.Export)) continue;
            using var waiting = ListPool<Item>.Get();
            // Reserved items are left out, since somebody is already due to fetch them.
            inventory.ReturnAllItems(SubInventoryType.Export, waiting, includeReserved: false);
            foreach (var item in waiting)
            {
                // Lack of room is tested first, so an item that doesn't fit isn't also counted as
                // plentiful. When several kinds qualify, the last one found is reported.
                if (!Buildable.Community.Inventory.FitsItem(item.Properties)) excess = item.Properties;
                else if (GameManager.ResourceManager!.IsResourceCapacityReached(item.Properties)) plentiful = item.Properties;
            }
        }
        return (excess, plentiful);
    }

    /// <summary>
    /// Takes negative points for a removal. The grid's own score changes first, so that it is
    /// current when the community updates its total.
    /// </summary>
    void ChangeBeauty(int points)
    {
        BeautyScore += points;
        Buildable.Community.UpdateBeautyScore();
    }

    void OnDecorationInventoryUpdated() => _decorationInventoryUpdated = true;

    // Even those that can't be selected must be found by the tool that removes them.
    void OnRemoveToolEnabled(GameEvent? gameEvent) => Decorations.ForEach(decoration => decoration.SetColliderActive(true));

    /// <summary>
    /// Goes back to the normal state, in which only selectable kinds react to the pointer.
    /// </summary>
    void OnRemoveToolDisabled(GameEvent? gameEvent) =>
        Decorations.ForEach(decoration => decoration.SetColliderActive(decoration.Properties.IsSelectable));
}
