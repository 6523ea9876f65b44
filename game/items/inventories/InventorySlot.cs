/*
 * Holds items of one kind in two lists, and lets the items' own signals move them between the two.
 * AddItem listens for a reservation; FileAsReserved then swaps that listener for one that waits
 * for the cancellation, and FileAsUnreserved swaps it back. A held item thus carries one listener
 * of the slot, the one that fits its list. Whatever takes an item out must remove that listener as
 * well, or a later reservation would reach a slot that no longer holds the item, and throw.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Keeps free and reserved items of one kind apart. It listens to each item, so a reservation made anywhere in the game moves
/// the item between the two lists at once. The item that came last leaves first.
/// </summary>
public sealed class InventorySlot : IInventorySlot
{
    readonly List<Item> _unreservedItems = [], _reservedItems = [];
    /// <summary>
    /// Kept in fields so that the same delegates are passed to Add and Remove, without creating new
    /// ones for each item.
    /// </summary>
    readonly Action<Item> _reserveListener, _cancelListener;
    int _simulationCount;

    public InventorySlot(ItemProperties itemProperties, int capacity)
    {
        (ItemProperties, Capacity) = (itemProperties, capacity);
        (_reserveListener, _cancelListener) = (FileAsReserved, FileAsUnreserved);
    }

    public ItemProperties ItemProperties { get; }

    public int Capacity { get; private set; }

    public Signal<IInventorySlot> OnReservationUpdated { get; } = new();

    public int UnreservedCount => _unreservedItems.Count;

    public int ReservedCount => _reservedItems.Count;

    public int Count => UnreservedCount + ReservedCount;

    public bool IsEmpty => Count == 0;

    public bool IsFull => Count == Capacity;

    public bool HasCapacity => Count < Capacity;

    public bool CanAddItem(Item item) => HasCapacity && item.Properties == ItemProperties;

    /// <summary>
    /// All or nothing, with reserved items taking up room too: at capacity 10 with 7 held, an
    /// amount of 3 fits and 4 does not.
    /// </summary>
    public bool CanAddCountedItemProperty(CountedItemProperty counted) =>
        counted.Amount <= Capacity - Count && counted.ItemProperties == ItemProperties;

    public bool AddItem(Item item)
    {
        if (!CanAddItem(item)) return false;
        // Filed as free even if reserved, because FileAsReserved moves the item out of this list
        // and throws when it is not there. A reservation made earlier raises no signal now, hence
        // the direct call below.
        _unreservedItems.Add(item);
        item.OnReserved.Add(_reserveListener);
        if (item.IsReserved) FileAsReserved(item);
        return true;
    }

    /// <summary>A reserved item leaves without its reservation.</summary>
    public Item? TakeItem(Item item)
    {
        if (item.IsReserved)
        {
            // Cancelling triggers FileAsUnreserved, which puts the item at the end of the free
            // list, where the removal below finds it at once.
            if (_reservedItems.Contains(item)) item.CancelReservation();
            else Log.Error("Trying to take reserved item that is not in the _reservedItems list.");
        }
        if (!RemoveFromEnd(_unreservedItems, item))
        {
            Log.Error("Unable to take item!");
            return null;
        }
        item.OnReserved.Remove(_reserveListener);
        return item;
    }

    public bool TryTakeItem([NotNullWhen(true)] out Item? item, bool allowReserved)
    {
        // Free items go first, even when reserved ones are allowed.
        item = PeekItem() is { } free ? TakeItem(free) : null;
        if (item is not null) return true;
        if (!allowReserved || ReservedCount == 0) return false;
        item = _reservedItems[^1];
        _reservedItems.RemoveAt(ReservedCount - 1);
        Release(item);
        return true;
    }

    public bool ReserveItem(ItemProperties itemProperties, List<Item> reservedItems)
    {
        if (itemProperties != ItemProperties || PeekItem() is not { } item) return false;
        // The slot hears this through its own listener and moves the item itself. One item is
        // reserved per call, so three items need three calls.
        item.Reserve();
        reservedItems.Add(item);
        return true;
    }

    /// <summary>The free item that would leave next.</summary>
    public Item? PeekItem() => UnreservedCount > 0 ? _unreservedItems[^1] : null;

    public Item? ReturnFirstItem() => UnreservedCount > 0 ? _unreservedItems[0] : null;

    /// <summary>Only the first item without a project is put to the limiter; it is handed out even when that refuses.</summary>
    public bool TryReturnFirstAvailableItem([NotNullWhen(true)] out Item? item, IInventorySpaceLimiter? limiter = null)
    {
        item = _unreservedItems.Find(static candidate => candidate.Project is null);
        return item is not null && (limiter is null || limiter.FitsItem(item));
    }

    /// <summary>
    /// Stricter than UnreservedCount &gt; 0: a free item that has a project or is bound for another
    /// inventory does not count.
    /// </summary>
    public bool ReturnHasUnreservedItem() =>
        _unreservedItems.Exists(static item => item.Project is null && !item.MoveToInventory.Exists());

    public void PopulateItemList(List<Item> itemList, bool includeReserved)
    {
        // Appends without clearing, so a caller can gather several slots in one list.
        itemList.AddRange(_unreservedItems);
        if (includeReserved) itemList.AddRange(_reservedItems);
    }

    public void StartSimulation() => _simulationCount = 0;

    /// <summary>Whether the item would fit beside those tried since <see cref="StartSimulation"/>.</summary>
    public bool SimulateAddItem(Item item)
    {
        // With capacity 5 and 3 held, two tries succeed and the third fails. Items really added in
        // between raise Count as well and would be counted twice.
        if (item.Properties != ItemProperties || Count + _simulationCount >= Capacity) return false;
        _simulationCount++;
        return true;
    }

    /// <summary>
    /// Leaves no room until an item is taken; an empty slot gets capacity 0 and is then both empty
    /// and full.
    /// </summary>
    public void Trim() => Capacity = Count;

    public void Clear()
    {
        foreach (var item in _unreservedItems) item.OnReserved.Remove(_reserveListener);
        _unreservedItems.Clear();
        // Copied so that the list can be emptied first: whoever reacts to a cancelled reservation
        // finds the slot already empty.
        Item[] reserved = [.. _reservedItems];
        _reservedItems.Clear();
        foreach (var item in reserved) Release(item);
    }

    public bool ContainsTag(Item.Tags tag) => ItemProperties.HasAllTags(tag);

    /// <summary>
    /// Measured against the stack limit, not Capacity: 5 items at a limit of 20 give 0.25. The cast
    /// prevents integer division, and the check a division by 0.
    /// </summary>
    public float ReturnFilling() => ItemProperties.StackLimit == 0 ? 0 : (float)Count / ItemProperties.StackLimit;

    void FileAsReserved(Item item)
    {
        if (!RemoveFromEnd(_unreservedItems, item))
            throw new NotSupportedException("Trying to reserve an item that is not held by this slot!");
        _reservedItems.Add(item);
        item.OnReserved.Remove(_reserveListener);
        item.OnReservationCanceled.Add(_cancelListener);
        // Raised last, so that listeners read counts that already include the move.
        OnReservationUpdated.Raise(this);
    }

    void FileAsUnreserved(Item item)
    {
        if (!RemoveFromEnd(_reservedItems, item))
            throw new NotSupportedException("Canceling reservation of item that is not reserved!");
        // Goes to the end, so an item whose reservation was cancelled is the next to leave,
        // however long it has been here.
        _unreservedItems.Add(item);
        item.OnReservationCanceled.Remove(_cancelListener);
        item.OnReserved.Add(_reserveListener);
        OnReservationUpdated.Raise(this);
    }

    // The listener goes first, or the slot would file the item as free again.
    void Release(Item reserved)
    {
        reserved.OnReservationCanceled.Remove(_cancelListener);
        reserved.CancelReservation();
    }

    // Items mostly leave from the end, so the search starts there.
    static bool RemoveFromEnd(List<Item> items, Item item)
    {
        var index = items.LastIndexOf(item);
        if (index >= 0) items.RemoveAt(index);
        return index >= 0;
    }
}
