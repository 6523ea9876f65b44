using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The town's one view of its goods. It holds no items: it knows the stores and everybody who offers something, and for each kind
/// which of them matter.
/// </summary>
public sealed partial class CommunityInventory : ICommunalInventory, IInventorySpaceLimiter
{
    readonly List<Storage> _storages = [];
    readonly List<ResourceProvider> _resourceProviders = [];
    readonly ItemData[] _itemData = new ItemData[ItemProperties.COUNT];
    readonly ItemData[] _knownKinds;
    // Every workshop asks for them in every frame; they hold until any provider changes.
    readonly Dictionary<ItemProperties, int> _storedCounts = [];
    bool _hasUpdates;
    int _updateIndex;

    public CommunityInventory()
    {
        foreach (var kind in Assets.All<ItemProperties>())
        {
            if (_itemData[kind.Id] is not { } taken) _itemData[kind.Id] = new(kind);
            else Log.Exception(new InvalidOperationException($"'{taken.ItemProperties}' and '{kind}' have the same ID! " +
                "PersistentProperties is up-to-date and the ItemProperties.Ids are validated."));
        }
        _knownKinds = [.. _itemData.Where(data => data is not null)];
    }

    /// <summary>At most once a frame, when the stock has settled.</summary>
    public Signal InventoryUpdatedEvent { get; } = new();

    public IReadOnlyList<ResourceProvider> ResourceProviders => _resourceProviders;

    public void LateUpdate()
    {
        if (_hasUpdates)
        {
            _hasUpdates = false;
            InventoryUpdatedEvent.Raise();
            GameEventDispatcher.Dispatch(GameEventType.CommunityInventoryUpdated);
        }
        if (_updateIndex < _resourceProviders.Count) _resourceProviders[_updateIndex++].Update();
        else _updateIndex = 0;
    }

    public void AddStorage(Storage storage)
    {
        if (!_storages.AddUnique(storage)) return;
        foreach (var data in _knownKinds) data.AddStorage(storage);
        storage.Updated.Add(OnStorageUpdated);
        storage.FilterUpdated.Add(OnUpdated);
        _hasUpdates = true;
    }

    public void RemoveStorage(Storage storage)
    {
        if (!_storages.Remove(storage)) return;
        foreach (var data in _knownKinds) data.RemoveStorage(storage);
        storage.Updated.Remove(OnStorageUpdated);
        storage.FilterUpdated.Remove(OnUpdated);
        _hasUpdates = true;
    }

    public void AddResourceProvider(ResourceProvider provider)
    {
        if (!_resourceProviders.AddUnique(provider)) return;
        AddItemProvider(provider);
        provider.InventoryUpdated.Add(OnUpdated);
        // A kind's first item is counted only from the inventory's own late update on.
        provider.InventoryLateUpdated.Add(OnUpdated);
        OnUpdated(provider);
    }

    public void RemoveResourceProvider(ResourceProvider provider)
    {
        if (!_resourceProviders.Remove(provider)) return;
        RemoveItemProvier(provider);
        provider.InventoryUpdated.Remove(OnUpdated);
        provider.InventoryLateUpdated.Remove(OnUpdated);
        OnUpdated(provider);
    }

    /// <summary>Its items are counted and may be reserved, but no hauler empties it.</summary>
    public void AddItemProvider(ItemDataItemProvider? provider)
    {
        if (provider is null) return;
        foreach (var data in _knownKinds) data.AddItemProvider(provider);
    }

    public void RemoveItemProvier(ItemDataItemProvider? provider)
    {
        if (provider is null) return;
        foreach (var data in _knownKinds) data.RemoveItemProvider(provider);
    }

    public void PopulateResourceProviders(List<ResourceProvider> providers) => providers.AddRange(_resourceProviders);

    public bool ReturnHasResourceProviderWithExportableItems() =>
        _resourceProviders.Exists(static provider => provider.HasExportableItems());

    public bool AreStoresFull() =>
        _storages.TrueForAll(static storage => !storage.Inventory.HasSubInventory(SubInventoryType.Storage)
            || storage.Inventory.ReturnAvailableStorageCapacity() == 0);

    /// <summary>Haulers may empty any provider; other duties only their own.</summary>
    public Item? ReturnAvailableResourceProviderItem(AssignmentType type)
    {
        foreach (var provider in _resourceProviders)
        {
            var serves = type == AssignmentType.Hauling || (provider.AssignmentType & type) != 0;
            if (serves && provider.TryReturnFirstExportableItem(out var item)) return item;
        }
        return null;
    }

    /// <summary>The duties for which there is something to carry.</summary>
    public AssignmentType ReturnResourceProvidersAssignmentTypes()
    {
        var types = AssignmentType.None;
        foreach (var provider in _resourceProviders)
            if (provider.CanEmpty) types |= provider.AssignmentType;
        return types;
    }

    /// <summary>By the priorities that the providers were last given, among those whose duty is switched on.</summary>
    public bool TryReturnPrioritizedResourceProvider([NotNullWhen(true)] out ResourceProvider? best,
        AssignmentType prioritizedAssignmentTypes, int prioritizedAssignmentTypesPriority, int haulingPriority)
    {
        best = null;
        foreach (var provider in _resourceProviders)
        {
            var isPrioritized = (provider.AssignmentType & prioritizedAssignmentTypes) != 0;
            var multiplier = isPrioritized ? prioritizedAssignmentTypesPriority : haulingPriority;
            if (multiplier >= 1 && provider.Priority > (best?.Priority ?? 0)) best = provider;
        }
        return best is not null;
    }

    void OnStorageUpdated() => _hasUpdates = true;

    void OnUpdated(object source)
    {
        _hasUpdates = true;
        _storedCounts.Clear();
    }
}
