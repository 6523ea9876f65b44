/*
 * Lets a partition count, add, take and reserve its items kind by kind. CompositionInventory
 * refuses an item whose slot is full and reports progress again whenever OnReservationUpdated is
 * raised.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The items of one kind in a partition.</summary>
public interface IInventorySlot
{
    ItemProperties ItemProperties { get; }
    bool IsEmpty { get; }
    bool IsFull { get; }
    /// <summary>
    /// CompositionInventory.Fill makes up the difference to Count: 5 with 2 present asks for 3.
    /// </summary>
    int Capacity { get; }
    int Count { get; }
    int UnreservedCount { get; }
    int ReservedCount { get; }
    Signal<IInventorySlot> OnReservationUpdated { get; }

    void Clear();
    bool AddItem(Item item);
    bool SimulateAddItem(Item item);
    bool CanAddItem(Item item);
    Item? PeekItem();
    Item? TakeItem(Item item);
    /// <summary>
    /// Check the result first: the item may be null on false.
    /// </summary>
    bool TryTakeItem([NotNullWhen(true)] out Item? item, bool allowReserved);
    bool TryReturnFirstAvailableItem([NotNullWhen(true)] out Item? item, IInventorySpaceLimiter? limiter = null);
    bool ReserveItem(ItemProperties itemProperties, List<Item> reservedItems);
    bool ReturnHasUnreservedItem();
    void PopulateItemList(List<Item> itemList, bool includeReserved);
    void Trim();
    void StartSimulation();
}
