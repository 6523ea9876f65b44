namespace WrackleGame;

/// <summary>What a store holds and has room for. Asked about a partition that isn't its own, it answers nothing.</summary>
public partial class Storage
{
    public virtual bool AcceptsItem(ItemProperties itemProperties) => Filter.AcceptsItem(itemProperties);

    public bool AcceptsTags(Item.Tags tags) => Filter.AcceptsTags(tags);

    /// <summary>For what the story needs there is always room.</summary>
    public bool FitsItem(Item? item) => item is not null && (item.MoveToInventory == Inventory
        || ReturnAvailableCapacity(item.Properties) > 0 || (item.IsQuestItem && AcceptsItem(item.Properties)));

    public bool HasItemIncoming(Item item) => PartitionFor(item.Properties.Tags).HasIncomingItem(item);

    public void Count(InventoryAuditor auditor, SubInventoryType type)
    {
        if (Find(type) is { } partition) auditor.CountInventory(partition);
    }

    public void PopulateAllItems(List<Item> items, SubInventoryType type) => Find(type)?.ReturnAllItems(items);

    public Item? ReturnItem(ItemProperties itemProperties, SubInventoryType type) =>
        Find(type)?.ReturnItemFromProperties(itemProperties);

    public int ReturnCount(SubInventoryType type, bool includeReserved = false) =>
        Find(type)?.ReturnItemCount(includeReserved) ?? 0;

    /// <summary>Everything that shares the room with such items, not only they.</summary>
    public int ReturnCount(Item.Tags tags, bool includeReserved = false) =>
        PartitionAccepting(tags)?.ReturnItemCount(includeReserved) ?? 0;

    public int ReturnCapacity(SubInventoryType type) => Find(type)?.Capacity ?? 0;

    public int ReturnCapacity(Item.Tags tags) => PartitionAccepting(tags)?.Capacity ?? 0;

    public int ReturnAvailableCapacity(ItemProperties itemProperties) =>
        AcceptsItem(itemProperties) ? PartitionFor(itemProperties.Tags).ReturnFreeCapacity() : 0;

    public int ReturnIncomingItemCount(SubInventoryType type) => Find(type)?.IncomingItems.Count ?? 0;

    /// <summary>Also for a category that is switched off: what is on its way still arrives.</summary>
    public int ReturnIncomingItemCount(Item.Tags tags) =>
        (SidePartition(tags) ?? (Item.ContainsTagSet(tags, Filter.Tags) ? Main : null))?.IncomingItems.Count ?? 0;

    /// <summary>Reserved items and those on their way included.</summary>
    public int ReturnStoredItemCount(ItemProperties itemProperties)
    {
        var partition = PartitionFor(itemProperties.Tags);
        return partition.ReturnItemCount(itemProperties, includeReserved: true)
            + partition.IncomingItems.FindCount(item => item.Properties == itemProperties);
    }

    /// <summary>A partition beside the main one that keeps the items of these tags.</summary>
    protected virtual SubInventory? SidePartition(Item.Tags tags) => null;

    SubInventory PartitionFor(Item.Tags tags) => SidePartition(tags) ?? Main;

    SubInventory? PartitionAccepting(Item.Tags tags) => SidePartition(tags) ?? (AcceptsTags(tags) ? Main : null);

    SubInventory? Find(SubInventoryType type)
    {
        foreach (var compartment in _compartments)
            if (compartment.Partition.Type == type) return compartment.Partition;
        return null;
    }
}
