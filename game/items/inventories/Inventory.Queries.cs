/*
 * Answers questions about an inventory by finding the partition of the wanted type and passing the
 * question on to it. Find misses silently while ReturnInventory logs an error, so the one a method
 * goes through decides whether a missing partition is reported or just answered with 0, false or
 * null. Some overloads that take tags ask Storage instead of a partition, and those that take a
 * kind let PartitionFor choose. ReturnInventoryCount differs from the plain queries: it overwrites
 * the tally in the shared Auditor.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Finding and counting. Asking about a partition that the owner never added is logged and answered with nothing.
/// </summary>
public sealed partial class Inventory
{
    /// <summary>
    /// A const, because default values of optional parameters must be known at compile time.
    /// </summary>
    const SubInventoryType Stored = SubInventoryType.Storage;

    /// <summary>
    /// Goes through Find, since AddSubInventory asks this before adding, when a miss is the normal
    /// case and must not be logged as an error.
    /// </summary>
    public bool HasSubInventory(SubInventoryType subInventoryType) => Find(subInventoryType) is not null;

    public SubInventory? ReturnInventory(SubInventoryType subInventoryType)
    {
        var partition = Find(subInventoryType);
        if (partition is null) Log.Error($"'{Name}' does not have an inventory of type: {subInventoryType}", this);
        return partition;
    }

    public int ReturnCapacity(SubInventoryType subInventoryType = Stored) => ReturnInventory(subInventoryType)?.Capacity ?? 0;

    /// <summary>
    /// Asks Storage, not the partition: while none is set the answer is 0 without an error, even if
    /// a storage partition exists.
    /// </summary>
    public int ReturnCapacity(Item.Tags tags) => Storage.OrNull()?.ReturnCapacity(tags) ?? 0;

    public int ReturnStorageCapacity() => ReturnCapacity(Stored);

    public int ReturnAvailableSubInventoryCapacity(SubInventory subInventory) => subInventory.ReturnFreeCapacity();

    public int ReturnAvailableStorageCapacity() => ReturnInventory(Stored)?.ReturnFreeCapacity() ?? 0;

    public int ReturnCount(SubInventoryType subInventoryType = Stored, bool includeReserved = false)
    {
        // Find rather than ReturnInventory, so that a miss logs one error that names the failed
        // count, not two.
        if (Find(subInventoryType) is { } partition) return partition.ReturnItemCount(includeReserved);
        Log.Error($"Unable to return count of subInventory '{subInventoryType}' of inventory '{Name}'", this);
        return 0;
    }

    public int ReturnCount(Item.Tags tags, bool includeReserved = false) =>
        Storage.OrNull()?.ReturnCount(tags, includeReserved) ?? 0;

    public int ReturnCount(ItemProperties itemProperties, SubInventoryType subInventoryType = Stored,
        bool includeReserved = false) =>
        PartitionFor(itemProperties, subInventoryType)?.ReturnItemCount(itemProperties, includeReserved) ?? 0;

    /// <summary>
    /// Reserved items are left out by default: a partition whose three items are all reserved
    /// answers false.
    /// </summary>
    public bool HasItems(SubInventoryType subInventoryType = Stored, bool includeReserved = false) =>
        ReturnCount(subInventoryType, includeReserved) > 0;

    public bool ReturnIsEmpty(SubInventoryType subInventoryType = Stored) => ReturnInventory(subInventoryType)?.IsEmpty ?? true;

    /// <summary>
    /// A missing partition gives null, and null == false is false, so it counts as not full;
    /// ReturnIsEmpty calls the same partition empty. Not full is therefore no proof that there is
    /// room.
    /// </summary>
    public bool ReturnIsFull(SubInventoryType subInventoryType = Stored) =>
        ReturnInventory(subInventoryType)?.HasCapacity == false;

    /// <summary>
    /// Comparing null with 0 gives false, so a missing partition is answered quietly here, unlike
    /// in ReturnIncomingItems.
    /// </summary>
    public bool HasIncomingItems(SubInventoryType subInventoryType = Stored) => Find(subInventoryType)?.IncomingItems.Count > 0;

    /// <summary>The live list.</summary>
    public List<Item>? ReturnIncomingItems(SubInventoryType subInventoryType = Stored)
    {
        var incoming = Find(subInventoryType)?.IncomingItems;
        if (incoming is null) Log.Error($"Unable to return incoming items for SubInventoryType.{subInventoryType}", this);
        return incoming;
    }

    public int ReturnIncomingItemsAmount(SubInventoryType subInventoryType)
    {
        if (Find(subInventoryType) is { } partition) return partition.IncomingItems.Count;
        Log.Error($"Unable to return incoming item amount for '{this}->{subInventoryType}'.", this);
        return 0;
    }

    public int ReturnIncomingItemsAmount(Item.Tags tags) => Storage.OrNull()?.ReturnIncomingItemCount(tags) ?? 0;

    /// <summary>
    /// Reserved items are included by default, while ReturnCount leaves them out: with two free
    /// items and one reserved, the list gets three and the count is 2.
    /// </summary>
    public List<Item> ReturnAllItems(
        SubInventoryType subInventoryType = Stored, List<Item>? listToPopulate = null, bool includeReserved = true)
    {
        if (Find(subInventoryType) is { } partition) return partition.ReturnAllItems(listToPopulate, includeReserved);
        Log.Error($"Unable to ReturnAllItems for '{Name}->{subInventoryType}'", this);
        // The caller's own list comes back unchanged, or a new empty one, so the result can be
        // looped over without a null check.
        return listToPopulate ?? [];
    }

    public Item? PeekAtFirstItem(SubInventoryType subInventory = Stored) => ReturnInventory(subInventory)?.PeekAtFirstItem();

    public bool ReturnContainsItems(IEnumerable<CountedItemProperty> countedItems, SubInventoryType subInventoryType = Stored) =>
        ReturnInventory(subInventoryType)?.ReturnContainsItems(countedItems) == true;

    public bool ReturnContainsItem(ItemProperties itemProperties, int amount = 1, SubInventoryType subInventoryType = Stored) =>
        PartitionFor(itemProperties, subInventoryType)?.ReturnContainsItems(itemProperties, amount) == true;

    public int ReturnItemContainingTagCount(Item.Tags tags, SubInventoryType subInventoryType = Stored) =>
        ReturnInventory(subInventoryType)?.ReturnItemContainingTagCount(tags) ?? 0;

    public int ReturnItemMatchingTagsCount(Item.Tags tags, SubInventoryType subInventoryType = Stored) =>
        ReturnInventory(subInventoryType)?.ReturnItemMatchingTagsCount(tags) ?? 0;

    public float ReturnWeight(SubInventoryType subInventoryType) => Find(subInventoryType)?.Weight ?? 0;

    /// <summary>
    /// Adds up the partitions anew at each call, the composition among them, since
    /// InitializeComposition puts it in the same list. LateUpdate stores the result in Weight,
    /// which can lag behind this until then.
    /// </summary>
    public float ReturnWeight()
    {
        var weight = 0f;
        foreach (var partition in _subInventories) weight += partition.ReturnWeight();
        return weight;
    }

    /// <summary>
    /// Liquids are sought in the liquid partition, whoever the owner is. The item is none when all are reserved.
    /// </summary>
    public bool TryReturnItem(ItemProperties itemProperties, out Item? item)
    {
        // Set first because the call after ?. is skipped when there is no partition, and item
        // would then have no value.
        item = null;
        return StockOf(itemProperties.Tags)?.TryReturnItem(itemProperties, out item) == true;
    }

    /// <inheritdoc cref="TryReturnItem"/>
    public bool TryReturnItemContainingTag(Item.Tags tag, out Item? item)
    {
        item = null;
        // Only the tag decides where to look: one without the Liquid flag is sought in storage
        // alone, even if something in the liquid partition carries it.
        return StockOf(tag)?.TryReturnItemContainingTag(tag, out item) == true;
    }

    public bool TryReturnFirstAvailableItem(
        SubInventoryType subInventory, [NotNullWhen(true)] out Item? item, IInventorySpaceLimiter? limiter = null)
    {
        item = null;
        return ReturnInventory(subInventory) is { } partition && partition.ReturnFirstAvailableItem(out item, limiter);
    }

    public float ReturnCompositionProgress() => _composition?.ReturnProgress() ?? 0;

    public bool ReturnCompositionHasItemMatchingTags(Item.Tags tags) => _composition?.ReturnItemMatchingTagsCount(tags) > 0;

    public void Count(InventoryAuditor counter, SubInventoryType subInventoryType = Stored)
    {
        // Adds to whatever the counter already holds, so several inventories can be summed up in
        // one tally. A missing partition adds nothing.
        if (Find(subInventoryType) is { } partition) counter.CountInventory(partition);
    }

    /// <summary>The shared <see cref="Auditor"/>, with only that partition in it.</summary>
    public InventoryAuditor ReturnInventoryCount(SubInventoryType subInventoryToAudit = Stored)
    {
        // Without this, counts from the previous user would be mixed in. It also changes results
        // handed out earlier: after asking inventory A and then B, both variables show B's counts.
        Auditor.Reset();
        Count(Auditor, subInventoryToAudit);
        return Auditor;
    }

    SubInventory? StockOf(Item.Tags tags) => ReturnInventory(tags.HasFlag(Item.Tags.Liquid) ? SubInventoryType.Liquid : Stored);
}
