namespace WrackleGame;

/// <summary>A heap of items without a capacity, which follows no reservations. Its first item gives it its kind.</summary>
public sealed class InfiniteInventorySlot(SubInventory inventory)
{
    readonly List<Item> _items = [];

    public SubInventory Inventory => inventory;

    public ItemProperties? ItemProperties { get; private set; }

    public int Count => _items.Count;

    public bool IsEmpty => Count == 0;

    public bool AddItem(Item item)
    {
        if (IsEmpty) ItemProperties = item.Properties;
        _items.Add(item);
        return true;
    }

    public bool AddItems(List<Item> items) => items.TrueForAll(AddItem);

    public bool RemoveItem(Item item) => _items.Remove(item);

    public Item? TakeItem()
    {
        if (IsEmpty) return null;
        var last = _items[^1];
        _items.RemoveAt(Count - 1);
        return last;
    }
}
