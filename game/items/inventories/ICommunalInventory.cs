namespace WrackleGame;

/// <summary>How full something is: one store, or all of the town's together.</summary>
public interface ICommunalInventory
{
    Signal InventoryUpdatedEvent { get; }

    int ReturnCapacity(SubInventoryType subInventoryType);
    int ReturnCapacity(Item.Tags tags);
    int ReturnCount(SubInventoryType subInventoryType, bool includeReserved = false);
    int ReturnCount(Item.Tags tags, bool includeReserved = false);
    int ReturnIncomingItemsAmount(SubInventoryType subInventoryType);
    int ReturnIncomingItemsAmount(Item.Tags tags);
}
