namespace WrackleGame;

/// <summary>How much the town has, and how much more it has room for.</summary>
public sealed partial class CommunityInventory
{
    readonly InventoryAuditor _storageCount = new();

    /// <summary>All that was ever counted in the stores, also what ran out: the bar shows it.</summary>
    public IEnumerable<ItemProperties> StockedKinds => _storageCount.CountedItems.Select(counted => counted.ItemProperties);

    public bool ReturnContainsItem(ItemProperties kind, int amount = 1, bool includeReserved = false) =>
        ReturnCount(kind, includeReserved) >= amount;

    /// <summary>Whether the town has so many free items.</summary>
    public bool ReturnContainsItems(IEnumerable<CountedItemProperty> countedItems) =>
        countedItems.All(counted => ReturnContainsItem(counted.ItemProperties, counted.Amount));

    /// <summary>
    /// How many of a kind are in the stores and wherever else it is offered. Reserved ones count only beside free ones: all of
    /// them are in <see cref="ReturnReservedCount"/>.
    /// </summary>
    public int ReturnCount(ItemProperties kind, bool includeReserved = false) =>
        _itemData[kind.Id].ReturnItemCount(includeReserved);

    /// <summary>How many of a kind are promised to somebody who hasn't fetched them yet.</summary>
    public int ReturnReservedCount(ItemProperties kind)
    {
        var count = 0;
        foreach (var provider in _resourceProviders)
            count += provider.ReturnItemCount(kind, includeReserved: true) - provider.ReturnItemCount(kind);
        return count;
    }

    /// <summary>
    /// How many of a kind are on their way to a store: offered elsewhere and claimed by a hauler, or in his hands.
    /// </summary>
    public int CountOnTheWay(ItemProperties kind)
    {
        var count = 0;
        foreach (var store in _resourceProviders)
            foreach (var item in store.SubInventory.IncomingItems)
                if (item.Properties == kind && (item.InventoryType == InventoryType.Agent || IsOffered(item))) count++;
        return count;
    }

    bool IsOffered(Item item)
    {
        foreach (var provider in _resourceProviders)
            if (provider.Inventory == item.Inventory && provider.SubInventoryType == item.SubInventory) return true;
        return false;
    }

    public int ReturnCount(ItemType type, bool includeReserved = false) =>
        _knownKinds.Where(data => data.ItemProperties.ItemType == type).Sum(data => data.ReturnItemCount(includeReserved));

    /// <summary>How many items lie in a partition of every store, with all that waits elsewhere to be stored.</summary>
    public int ReturnCount(SubInventoryType subInventoryType, bool includeReserved = false) =>
        _storages.Sum(storage => storage.ReturnCount(subInventoryType, includeReserved))
        + _resourceProviders.Sum(provider => provider.IsStorage ? 0 : provider.ReturnCount(includeReserved));

    public int ReturnCount(Item.Tags tags, bool includeReserved = false) =>
        _storages.Sum(storage => storage.ReturnCount(tags, includeReserved));

    /// <summary>How many items there are of the kinds that carry all of the tags.</summary>
    public int ReturnItemContainingTagCount(Item.Tags tags, bool includeReserved = false)
    {
        var count = 0;
        foreach (var data in _knownKinds)
            if (data.ItemProperties.HasAllTags(tags)) count += data.ReturnItemCount(includeReserved);
        return count;
    }

    /// <inheritdoc cref="ReturnItemContainingTagCount"/>
    public float ReturnCalories(Item.Tags tags, bool includeReserved = false) =>
        _knownKinds.Where(data => data.ItemProperties.HasAllTags(tags)).Sum(data => data.ReturnCalorieCount(includeReserved));

    public float ReturnNutritionalValue(Item.Tags tag, bool includeReserved = false) =>
        _resourceProviders.Sum(provider => provider.ReturnNutritionalValue(tag, includeReserved));

    /// <summary>How many of a kind are free or on their way to a store, as of this very moment.</summary>
    public int ReturnStoredItemCount(ItemProperties kind)
    {
        if (_storedCounts.TryGetValue(kind, out var count)) return count;
        foreach (var provider in _resourceProviders) count += provider.ReturnStoredAndIncomingItemCount(kind);
        _storedCounts[kind] = count;
        return count;
    }

    /// <summary>
    /// Counts these partitions of every store, with what drifters carry there, and all that waits to be stored; what ran out
    /// since it was last counted is there with 0.
    /// </summary>
    public InventoryAuditor ReturnStorageCount(params ReadOnlySpan<SubInventoryType> types)
    {
        _storageCount.Reset();
        foreach (var storage in _storages)
            foreach (var type in types) storage.Count(_storageCount, type);
        foreach (var provider in _resourceProviders)
            if (provider is not StorageResourceProvider) provider.Count(_storageCount);
            else if (types.Contains(provider.SubInventoryType)) CountCarried(provider.SubInventory.IncomingItems);
        return _storageCount;

        // Or a load would be gone from the town between the boat and the store.
        void CountCarried(IReadOnlyList<Item> incoming)
        {
            foreach (var item in incoming)
                if (item.InventoryType == InventoryType.Agent) _storageCount.AddCountedItem(item.Properties, 0, 1);
        }
    }

    public void RestoreStockedKind(ItemProperties kind) => _storageCount.AddCountedItem(kind, 0, 0);

    public int ReturnCapacity(SubInventoryType subInventoryType) =>
        _storages.Sum(storage => storage.ReturnCapacity(subInventoryType));

    public int ReturnCapacity(Item.Tags tags) => _storages.Sum(storage => storage.ReturnCapacity(tags));

    public int ReturnIncomingItemsAmount(SubInventoryType subInventoryType) =>
        _storages.Sum(storage => storage.ReturnIncomingItemCount(subInventoryType));

    public int ReturnIncomingItemsAmount(Item.Tags tags) => _storages.Sum(storage => storage.ReturnIncomingItemCount(tags));

    public List<Item> GetAllItems(SubInventoryType type)
    {
        var items = new List<Item>();
        foreach (var storage in _storages) storage.PopulateAllItems(items, type);
        return items;
    }

    /// <summary>A free item of the kind, from a store if one has it.</summary>
    public Item? ReturnItem(ItemProperties kind, SubInventoryType type = SubInventoryType.Storage)
    {
        foreach (var storage in _storages)
            if (storage.ReturnItem(kind, type) is { } stored) return stored;
        foreach (var provider in _resourceProviders)
            if (provider.ReturnItem(kind) is { } offered) return offered;
        return null;
    }

    /// <summary>The kinds that carry any of the tags.</summary>
    public HashSet<ItemProperties> ReturnItemFilter(Item.Tags tags) =>
        [.. _knownKinds.Select(data => data.ItemProperties).Where(kind => kind.HasAnyTag(tags))];

    /// <summary>The kinds that carry all of the tags, in the order of their ids.</summary>
    public List<ItemProperties> ReturnItemPropertiesWithTags(Item.Tags tags) =>
        [.. _knownKinds.Select(data => data.ItemProperties).Where(kind => kind.HasAllTags(tags))];

    public bool FitsItem(ItemProperties itemProperties) => _itemData[itemProperties.Id].ReturnFitsItem();

    public bool FitsItem(Item item) => item.MoveToInventory.Exists() || FitsItem(item.Properties);

    public int GetCapacity(ItemProperties itemProperties) => _itemData[itemProperties.Id].ReturnStorageCapacity();

    /// <summary>
    /// How many of those that wait in a building no store takes. They leave their place there to other goods, or a boiler would
    /// make no salt while the tanks are full of water.
    /// </summary>
    public int CountWithoutRoom(IInventorySlot slot) => Math.Max(0, slot.UnreservedCount - GetCapacity(slot.ItemProperties));

    /// <summary>Something in there that a store has room for.</summary>
    public ItemProperties? FindStorable(SubInventory goods)
    {
        foreach (var slot in goods.Slots)
            if (FitsItem(slot.ItemProperties)) return slot.ItemProperties;
        return null;
    }

    /// <summary>Whether a store has room for any of the items; true for none.</summary>
    public bool ReturnFitsAnyItem(List<Item>? items)
    {
        if (items.IsNullOrEmpty()) return true;
        using var unique = ItemHelper.ReturnUniqueItems(items);
        foreach (var item in unique)
            if (FitsItem(item)) return true;
        return false;
    }
}
