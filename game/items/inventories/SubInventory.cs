using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One partition of an inventory: a slot for each kind, a capacity in items, and the items on their way to it.</summary>
public partial class SubInventory(SubInventoryType type, int capacity)
{
    readonly List<IInventorySlot> _slots = [];

    public SubInventoryType Type => type;

    public int Capacity { get; } = capacity;

    /// <summary>In the order in which the kinds first arrived.</summary>
    public List<IInventorySlot> Slots => _slots;

    public List<Item> IncomingItems { get; } = new(Math.Min(capacity, 32));

    /// <summary>Reserved items included.</summary>
    public int Count { get; private set; }

    public float Weight { get; private set; }

    /// <summary>
    /// Whether an item in hand is accepted. Every take sets it, even in an overfull partition; room for an item that is yet to be
    /// fetched is tested with <see cref="ReturnHasCapacity"/>.
    /// </summary>
    public bool HasCapacity { get; private set; } = capacity > 0;

    public int AvailableCapacity => Capacity - Count;

    public bool IsEmpty => Count == 0;

    /// <summary>After every change of contents, incoming items or reservations.</summary>
    public Signal Updated { get; } = new();

    public Signal<SubInventory> OnSlotReservationUpdated { get; } = new();

    public Signal<Item> ItemTakenEvent { get; } = new();

    public virtual bool AddItem(Item item, bool ignoreCapacity = false)
    {
        if (!ignoreCapacity && !HasCapacity && !item.IsQuestItem) return false;
        AddItemIgnoreCapacity(item);
        return true;
    }

    public void AddItemIgnoreCapacity(Item item)
    {
        if (!AddToExistingSlot(item))
        {
            var slot = new InventorySlot(item.Properties, int.MaxValue);
            slot.AddItem(item);
            slot.OnReservationUpdated.Add(OnSlotReservationUpdate);
            _slots.Add(slot);
        }
        IncreaseItemCount(1);
        Weight += item.Properties.Weight;
        Updated.Raise();
    }

    public virtual Item? TakeItem(Item item)
    {
        if (!TryReturnSlot(item.Properties, out var slot) || slot.TakeItem(item) != item) return null;
        DecreaseItemCount(1);
        Weight -= item.Properties.Weight;
        // First, or whoever hears of the item would still find it in the town's count.
        Updated.Raise();
        ItemTakenEvent.Raise(item);
        return item;
    }

    /// <summary>The last free item of the kind.</summary>
    public Item? TakeItem(ItemProperties itemProperties) =>
        ReturnItemFromProperties(itemProperties) is { } item ? TakeItem(item) : null;

    /// <summary>Tells no listener.</summary>
    public bool TryTakeRandomItem([NotNullWhen(true)] out Item? item, bool allowReserved)
    {
        item = null;
        if (IsEmpty) return false;
        var start = Dice.Shared.Range(0, _slots.Count);
        for (var i = 0; i < _slots.Count; i++)
        {
            if (!_slots[(start + i) % _slots.Count].TryTakeItem(out item, allowReserved)) continue;
            DecreaseItemCount(1);
            Weight -= item.Properties.Weight;
            return true;
        }
        return false;
    }

    /// <summary>Forgets all items and cancels their reservations, silently. Incoming items stay.</summary>
    public virtual void Clear()
    {
        foreach (var slot in _slots) slot.Clear();
        _slots.Clear();
        (Count, Weight, HasCapacity) = (0, 0, true);
    }

    public bool AddIncomingItem(Item item)
    {
        if (!IncomingItems.AddUnique(item)) return false;
        Updated.Raise();
        return true;
    }

    public bool RemoveIncomingItem(Item item)
    {
        if (!IncomingItems.Remove(item)) return false;
        Updated.Raise();
        return true;
    }

    public bool HasIncomingItem(Item item) => IncomingItems.Contains(item);

    /// <summary>The room that neither an item nor one on its way takes.</summary>
    public int ReturnFreeCapacity() => AvailableCapacity - IncomingItems.Count;

    public bool ReturnHasCapacity() => ReturnFreeCapacity() > 0;

    public bool CanAddCountedItemProperties(CountedItemProperty countedItem) => countedItem.Amount <= AvailableCapacity;

    /// <summary>Until the list holds <paramref name="amount"/> items, those already in it included.</summary>
    public void ReserveItems(ItemProperties itemProperties, int amount, List<Item> reservedItems)
    {
        if (!TryReturnSlot(itemProperties, out var slot)) return;
        while (reservedItems.Count < amount && slot.ReserveItem(itemProperties, reservedItems)) { }
    }

    /// <summary>Until the counted kind's reserved amount reaches its amount.</summary>
    public void ReserveItems(CountedItemProperty countedItem, List<Item> reservedItems)
    {
        if (!TryReturnSlot(countedItem.ItemProperties, out var slot)) return;
        while (countedItem.ReservedAmount < countedItem.Amount && slot.ReserveItem(countedItem.ItemProperties, reservedItems))
            countedItem.ReservedAmount++;
    }

    public void StartSimulation()
    {
        foreach (var slot in _slots) slot.StartSimulation();
    }

    public void IncreaseItemCount(int amount)
    {
        Count += amount;
        HasCapacity = Count < Capacity;
    }

    public void DecreaseItemCount(int amount)
    {
        Count -= amount;
        HasCapacity = true;
    }

    void OnSlotReservationUpdate(IInventorySlot slot)
    {
        OnSlotReservationUpdated.Raise(this);
        Updated.Raise();
    }

    bool AddToExistingSlot(Item item)
    {
        foreach (var slot in _slots)
            if (slot.AddItem(item)) return true;
        return false;
    }
}
