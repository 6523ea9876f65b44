namespace WrackleGame;

/// <summary>What the town knows of one kind: which stores accept it, and who has some to give.</summary>
public sealed class ItemData(ItemProperties itemProperties)
{
    int _storageCapacity;
    bool _updateStorageCapacty;

    public ItemProperties ItemProperties => itemProperties;

    public List<Storage> Storages { get; } = [];

    /// <summary>Those that held an unreserved item of the kind when their inventory last announced a change.</summary>
    public List<ItemDataItemProvider> ItemProviders { get; } = [];

    public void AddStorage(Storage storage)
    {
        storage.FilterUpdated.AddOnce(OnStorageFilterUpdate);
        OnStorageFilterUpdate(storage);
    }

    public void RemoveStorage(Storage storage)
    {
        storage.FilterUpdated.Remove(OnStorageFilterUpdate);
        Unlist(storage);
    }

    public void AddItemProvider(ItemDataItemProvider provider)
    {
        provider.InventoryLateUpdated.AddOnce(OnItemProviderUpdated);
        OnItemProviderUpdated(provider);
    }

    public void RemoveItemProvider(ItemDataItemProvider provider)
    {
        ItemProviders.Remove(provider);
        provider.InventoryLateUpdated.Remove(OnItemProviderUpdated);
    }

    /// <summary>The free room in all stores that accept the kind.</summary>
    public int ReturnStorageCapacity()
    {
        if (_updateStorageCapacty)
            _storageCapacity = itemProperties.IsQuestItem ? int.MaxValue : ReturnUnlimitedStorageCapacity();
        _updateStorageCapacty = false;
        return _storageCapacity;
    }

    public bool ReturnFitsItem() => itemProperties.IsQuestItem || ReturnStorageCapacity() > 0;

    public int ReturnItemCount(bool includeReserved = false)
    {
        var count = 0;
        foreach (var provider in ItemProviders) count += provider.ReturnItemCount(itemProperties, includeReserved);
        return count;
    }

    public float ReturnCalorieCount(bool includeReserved = false) => itemProperties.Calories * ReturnItemCount(includeReserved);

    /// <summary>Adds those that have a free item of the kind, each with its way to the destination.</summary>
    public void PopulateItemProviders(IPathfindingNodeProvider destination, List<ItemDataItemProvider> providers)
    {
        foreach (var provider in ItemProviders)
            if (provider.ContainsUnreservedItem(itemProperties) && providers.AddUnique(provider))
                provider.PopulatePath(destination);
    }

    int ReturnUnlimitedStorageCapacity()
    {
        var room = 0;
        // A store that quest items have overfilled takes no room from the others.
        foreach (var storage in Storages) room += Math.Max(0, storage.ReturnAvailableCapacity(itemProperties));
        return room;
    }

    void OnStorageFilterUpdate(Storage storage)
    {
        if (!storage.AcceptsItem(itemProperties))
        {
            if (Storages.Contains(storage)) Unlist(storage);
        }
        else if (Storages.AddUnique(storage))
        {
            storage.Updated.Add(OnStorageUpdated);
            OnStorageUpdated();
        }
    }

    void Unlist(Storage storage)
    {
        Storages.Remove(storage);
        storage.Updated.Remove(OnStorageUpdated);
        OnStorageUpdated();
    }

    void OnStorageUpdated() => _updateStorageCapacty = true;

    void OnItemProviderUpdated(ItemDataItemProvider provider)
    {
        if (provider.ContainsUnreservedItem(itemProperties)) ItemProviders.AddUnique(provider);
        else ItemProviders.Remove(provider);
    }
}
