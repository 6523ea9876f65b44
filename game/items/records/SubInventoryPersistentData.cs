/*
 * Saves one partition of an inventory and rebuilds it, both in two steps. The constructor records
 * the partition's own items at once, but queues the numbers of incoming items on
 * PopulateReferencesEvent, since those are valid only after all items were captured. Restore
 * likewise makes its own items first and queues the incoming ones on RestoreReferencesEvent,
 * because an item can be found by its number only after its record has made it again.
 */
namespace WrackleGame;

[Serializable]
public sealed class SubInventoryPersistentData
{
    public SubInventoryType SubInventoryType;
    public ItemPersistentData[]? Items;

    /// <summary>-1 for an item that no record of the save holds, such as one that still floats in the sea.</summary>
    public int[]? IncomingItems;

    public SubInventoryPersistentData(SubInventory subInventory)
    {
        SubInventoryType = subInventory.Type;
        using var items = ListPool<Item>.Get();
        Items = ItemPersistentData.FromItems(subInventory.ReturnAllItems(items));
        // The closure reads the incoming list when the event is raised, not here. With nothing
        // incoming, IncomingItems stays null and Restore queues nothing.
        if (subInventory.IncomingItems.Count > 0)
            InventoryPersistentData.PopulateReferencesEvent.Add(
                () => IncomingItems = ItemPersistentData.ToIndices(subInventory.IncomingItems));
    }

    public static SubInventoryPersistentData? Get(Inventory inventory, SubInventoryType subInventoryType) =>
        inventory.ReturnInventory(subInventoryType) is { } partition ? new(partition) : null;

    public void Restore(Inventory inventory)
    {
        var partition = inventory.GetOrAddSubInventory(SubInventoryType);
        using var items = ItemPersistentData.ToItems(Items) ?? ListPool<Item>.Get();
        // A workshop puts out its products and a cancelled batch's ingredients whether they fit or not.
        if (SubInventoryType != SubInventoryType.Export && items.FindCount(item => !item.IsQuestItem) > partition.Capacity)
            Log.Error($"Inventory '{inventory}' is being restored with an amount of items ({items.Count}) " +
                $"exceeding its capacity ({partition.Capacity}).", inventory);
        // Too many items are only logged above; each one is still handed on.
        foreach (var item in items) inventory.RestoreItem(item, partition);
        if (!IncomingItems.IsNullOrEmpty())
            InventoryPersistentData.RestoreReferencesEvent.Add(() => RestoreReferences(inventory));
    }

    void RestoreReferences(Inventory inventory)
    {
        // The inventory can be gone by the time the event is raised.
        if (!inventory.Exists()) return;
        // Not null, as Restore queues this only for a filled array. Numbers that lead to no item
        // are left out.
        using var incoming = ItemPersistentData.ToItems(IncomingItems)!;
        foreach (var item in incoming) inventory.RestoreIncomingItem(item, SubInventoryType);
    }
}
