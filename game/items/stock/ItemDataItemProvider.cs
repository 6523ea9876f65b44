namespace WrackleGame;

/// <summary>An inventory as a place to fetch from, with the way to whoever asked last.</summary>
public abstract class ItemDataInventory(Inventory inventory) : IPathfindingNodeProvider
{
    public Inventory Inventory => inventory;

    public TownQueryCache.Path? Path { get; private set; }

    public Transform Transform => inventory.Transform;

    public PathfindingNode? ReturnPathfindingNode(Navigator? navigator) => inventory.ReturnPathfindingNode(navigator);

    public void PopulatePath(IPathfindingNodeProvider destination) => Path = TownQueryCache.ReturnPath(destination, inventory);
}

/// <summary>One partition whose items the town counts as its own and may reserve.</summary>
public class ItemDataItemProvider : ItemDataInventory
{
    public ItemDataItemProvider(Inventory inventory, SubInventoryType type) : base(inventory)
    {
        SubInventory = inventory.ReturnInventory(type) ?? throw new ArgumentException($"'{inventory}' can't offer '{type}'");
        inventory.InventoryUpdatedEvent.Add(() => InventoryLateUpdated.Raise(this));
    }

    public SubInventory SubInventory { get; }

    /// <summary>At once, on every change.</summary>
    public Signal<ItemDataItemProvider> InventoryUpdated { get; } = new();

    /// <summary>After a frame in which the inventory changed.</summary>
    public Signal<ItemDataItemProvider> InventoryLateUpdated { get; } = new();

    public virtual void OnInventoryUpdate() => InventoryUpdated.Raise(this);

    public bool ContainsUnreservedItem(ItemProperties kind) =>
        SubInventory.TryReturnSlot(kind, out var slot) && slot.UnreservedCount > 0;

    public int ReturnItemCount(ItemProperties kind, bool includeReserved = false) =>
        SubInventory.ReturnItemCount(kind, includeReserved);

    public float ReturnCalories(ItemProperties kind, bool includeReserved = false) =>
        SubInventory.ReturnCalories(kind, includeReserved);

    /// <summary>An incoming item is reserved where it lies, so nothing counts twice.</summary>
    public int ReturnStoredAndIncomingItemCount(ItemProperties kind)
    {
        var count = SubInventory.IsEmpty ? 0 : ReturnItemCount(kind);
        foreach (var item in SubInventory.IncomingItems)
            if (item.Properties == kind) count++;
        return count;
    }

    public void ReserveItems(ItemProperties kind, int amount, List<Item> reservedItems) =>
        SubInventory.ReserveItems(kind, amount, reservedItems);

    /// <summary>True when nothing is missing any more.</summary>
    public bool ReserveItems(IReadOnlyList<CountedItemProperty> countedItems, List<Item> reservedItems)
    {
        foreach (var counted in countedItems) SubInventory.ReserveItems(counted, reservedItems);
        return countedItems.All(counted => counted.ReservedAmount >= counted.Amount);
    }
}
