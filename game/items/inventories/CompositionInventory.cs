namespace WrackleGame;

/// <summary>What a building or a piece of debris is made of. How full it is, is the progress of building or salvaging.</summary>
public sealed class CompositionInventory : SubInventory
{
    readonly List<Item> _items = [];
    readonly bool _blocksClearingSlots;

    /// <summary>Empty, with a slot for each counted kind.</summary>
    public CompositionInventory(IEnumerable<CountedItemProperty> countedItems)
        : base(SubInventoryType.Composition, CountedItemProperty.ReturnTotalAmount(countedItems))
    {
        // A kind that is listed twice shares one slot: taking and reserving look only in a kind's first.
        foreach (var (kind, amount) in countedItems.AggregateBy(one => one.ItemProperties, 0, (sum, one) => sum + one.Amount))
        {
            var slot = new InventorySlot(kind, amount);
            slot.OnReservationUpdated.Add(_ => OnUpdate());
            Slots.Add(slot);
        }
    }

    /// <param name="items">It starts full of these.</param>
    /// <param name="blocksClearingSlots">The items outlive the inventory that shows them, as those of far debris do.</param>
    public CompositionInventory(List<Item> items, bool blocksClearingSlots = false)
        : base(SubInventoryType.Composition, items.Count)
    {
        if (!items.TrueForAll(item => AddItem(item)))
            throw new NotSupportedException("Unable to add all composition items to CompositionInventory!");
        _blocksClearingSlots = blocksClearingSlots;
    }

    /// <summary>With the progress, after every change.</summary>
    public Signal<float> UpdatedEvent { get; } = new();

    public override bool AddItem(Item item, bool ignoreCapacity = false)
    {
        var isKindComplete = TryReturnSlot(item.Properties, out var slot) && slot.IsFull;
        if (isKindComplete || !base.AddItem(item, ignoreCapacity)) return false;
        _items.Add(item);
        OnUpdate();
        return true;
    }

    public override Item? TakeItem(Item item)
    {
        if (base.TakeItem(item) != item) return null;
        if (!_items.Remove(item))
        {
            AddItem(item);
            return null;
        }
        OnUpdate();
        return item;
    }

    /// <summary>The one that was added last.</summary>
    public override Item? PeekAtFirstItem() => _items.Count > 0 ? _items[^1] : null;

    /// <summary>The live list, in the order of adding.</summary>
    public List<Item> ReturnAllItems() => _items;

    /// <summary>Makes all the items that are missing.</summary>
    public void Fill(InventoryBase? inventory)
    {
        foreach (var slot in Slots.ToArray())
            AddNew(inventory, slot.ItemProperties, Math.Min(slot.Capacity - slot.Count, AvailableCapacity));
        OnUpdate();
    }

    /// <summary>Makes the counted items, as far as their slots take them.</summary>
    public void Fill(InventoryBase? inventory, IEnumerable<CountedItemProperty> countedItems)
    {
        foreach (var counted in countedItems)
            if (TryReturnSlot(counted.ItemProperties, out var slot))
                AddNew(inventory, counted.ItemProperties, Math.Min(counted.Amount, slot.Capacity));
    }

    public float ReturnProgress() => Capacity == 0 ? 1 : (float)Count / Capacity;

    public void OnUpdate() => UpdatedEvent.Raise(ReturnProgress());

    public override void Clear()
    {
        UpdatedEvent.Clear();
        if (!_blocksClearingSlots) base.Clear();
    }

    void AddNew(InventoryBase? inventory, ItemProperties kind, int amount)
    {
        for (var i = 0; i < amount; i++) AddItem(new(kind, inventory, SubInventoryType.Composition));
    }
}
