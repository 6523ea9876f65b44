/*
 * Shows one partition of an inventory in reused slots and lets the goods of the selected slot be
 * thrown away. Activate picks the partition from the buildable's storage and goes on to
 * Initialize, where Bind moves the subscription to the new inventory. Updates only set
 * _shouldUpdateItemCount, and OnLateFrame then rebuilds the slots once, however many came before
 * it. Bind hides the bars and resets the slots, so bars are chosen after it.
 */
namespace WrackleGame;

/// <summary>One partition of an inventory as a grid of slots, with bars that tell how full it is.</summary>
public sealed class InventoryView : UiElement, IBuildablePanelElement, IInventoryView
{
    const Item.Tags Liquids = Item.Tags.Drink | Item.Tags.Liquid;

    /// <summary>Kinds that ran out keep their slot.</summary>
    [Authored] bool _displayKnownItems;
    [Authored] ChildBehaviourCache<InventoryPanelItemSlot> _slots = null!;
    /// <summary>Each shows if its tags suit the inventory, until one has exactly the inventory's tags.</summary>
    [Authored] InventoryPanelCapacityBar[] _capacityBars = [];
    /// <summary>Shown instead of the slots.</summary>
    [Authored] SceneObject? _emptyNotice;
    [Authored] public bool AllowEject;
    [Authored] SubInventoryType _subInventoryType;
    [Authored("id")] BuildablePanelElementId _buildablePanelElementId;
    /// <summary>For a view whose slots no group of its window looks after.</summary>
    [Authored] SelectableGroup? _selectableGroup;
    [Authored] CtlmapAction _throw = new();

    readonly List<InventoryAuditor.CountedItem> _countedItems = [];
    Inventory? _inventory;
    bool _shouldUpdateItemCount;

    public BuildablePanelElementId Id => _buildablePanelElementId;

    bool IInventoryView.AllowEject => AllowEject;

    protected override void OnEnabled()
    {
        QueueUpdateItemCount();
        // Its button folds the town's stores elsewhere.
        _throw.Enable();
    }

    protected override void OnDisabled()
    {
        _throw.Disable();
        _throw.Offer(false);
    }

    protected override void OnLateFrame()
    {
        // Looked up before the redraw but tested after it, so the offer goes by the state the slot
        // has by then.
        _slots.TryFind(IsSelected, out var chosen);
        if (_shouldUpdateItemCount && _inventory.Exists()) UpdateVisuals(_inventory);
        _throw.Offer(chosen is { IsAlive: true, CanThrow: true });
        if (_throw.GetButtonUp()) ThrowItem(chosen!.ItemProperties!);

        static bool IsSelected(InventoryPanelItemSlot slot) => slot.Get<InventoryViewSelectable>() is { IsSelected: true };
    }

    public void Initialize(Inventory inventory, Item.Tags filter = Item.Tags.None)
    {
        // The same inventory leaves bars and slots as they are; a caller that wants them set up
        // anew unbinds first, as Activate does.
        if (inventory == _inventory) return;
        Bind(inventory);
        foreach (var bar in _capacityBars)
            if (bar.Initialize(inventory, filter)) break;
        QueueUpdateItemCount();
        SceneObject.SetActive(true);
    }

    public void Initialize(Inventory inventory, SubInventoryType subInventoryToView)
    {
        _subInventoryType = subInventoryToView;
        Initialize(inventory);
        // Needed because the call above returns early for the same inventory, though the partition
        // may have changed.
        QueueUpdateItemCount();
    }

    public bool Activate(Buildable buildable, bool finished)
    {
        var storage = buildable.ReturnExtendable<Storage>();
        var isWanted = storage is { ShowInventoryView: true } || buildable.Properties.ReturnShowElement(this, true);
        if (!finished || !isWanted) return false;

        var filter = storage.Exists() ? storage.FilterTags : Item.Tags.None;
        // Masking out the liquid tags leaves 0 for Drink alone, which selects the Liquid
        // partition; Drink with a tag outside Liquids leaves a rest and selects Storage, as does
        // an empty filter.
        var keepsOnlyLiquids = filter != Item.Tags.None && (filter & ~Liquids) == 0;
        if (storage.Exists()) _subInventoryType = keepsOnlyLiquids ? SubInventoryType.Liquid : SubInventoryType.Storage;
        // Makes the inventory differ from the bound one, so that Initialize applies the filter
        // even when the same inventory is shown again.
        Bind(null);
        Initialize(buildable.Inventory, filter);
        // Setting this after Initialize is in time, since the redraw that reads it waits for
        // OnLateFrame.
        AllowEject = buildable.Properties.CanEjectFromStorage;
        return true;
    }

    public void Deactivate()
    {
        Bind(null);
        SceneObject.SetActive(false);
    }

    public void QueueUpdateItemCount() => _shouldUpdateItemCount = true;

    public void ThrowItem(ItemProperties itemProperties)
    {
        if (AllowEject) IInventoryView.ThrowAway(_inventory.OrNull()?.ReturnItem(itemProperties, _subInventoryType));
    }

    void Bind(Inventory? inventory)
    {
        _inventory.OrNull()?.InventoryUpdatedEvent.Remove(QueueUpdateItemCount);
        _inventory = inventory;
        _inventory.OrNull()?.InventoryUpdatedEvent.Add(QueueUpdateItemCount);
        foreach (var bar in _capacityBars) bar.SceneObject.SetActive(false);
        _slots.Reset();
    }

    void UpdateVisuals(Inventory inventory)
    {
        _shouldUpdateItemCount = false;
        // Where goods are thrown overboard, each kind keeps its slot for as long as the store is shown.
        ItemProperties?[] kept = AllowEject ? [.. _slots.Instances.Take(_slots.Count).Select(slot => slot.ItemProperties)] : [];
        _countedItems.Clear();
        _countedItems.AddRange(inventory.ReturnInventoryCount(_subInventoryType).CountedItems);
        Sorting.SlowSort(_countedItems);
        _slots.Reset();
        // OrderBy is stable: kinds with a kept place come first in their old order, and the rest
        // share the key kept.Length and stay sorted. With wood and stone kept, a sorted list of
        // iron, stone, wood becomes wood, stone, iron.
        foreach (var counted in _countedItems.OrderBy(counted => PlaceOf(counted.ItemProperties) ?? kept.Length))
        {
            var total = counted.ReturnCount(InventoryAuditor.CountType.All);
            if (total > 0 || _displayKnownItems || PlaceOf(counted.ItemProperties) is not null)
                _slots.Get().Initialize(counted.ItemProperties, total, showCounter: true);
        }
        _slots.Trim();
        _emptyNotice.OrNull()?.SetActive(_slots.Count == 0);
        _selectableGroup.OrNull()?.Initialize(clearSelected: false);

        // IndexOf gives -1 for a kind without a slot, which becomes null, while place 0 counts as
        // kept. When nothing is kept, every kind gets null and the sorted order stands.
        int? PlaceOf(ItemProperties kind) => Array.IndexOf(kept, kind) is >= 0 and var place ? place : null;
    }
}
