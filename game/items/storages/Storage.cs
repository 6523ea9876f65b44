using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Makes a building a store of the town: one partition of its inventory behind a filter. What the filter refuses is offered to
/// haulers; while the building is shut down, everything is.
/// </summary>
public partial class Storage : SceneBehaviour, IBuildableExtendable, IPersistentReference
{
    /// <summary>The categories it can keep. With Liquid among them it is a tank.</summary>
    [Authored] Item.Tags _filter;
    /// <summary>The player's settings decide whether it starts with every kind accepted.</summary>
    [Authored] bool _isGeneralStorage = true;
    [Authored] int _capacity;
    [Authored] int _priority;
    [Authored] bool _hideInventoryView;
    [Authored] bool _hideFilterPanel;
    [Authored] InventorySlots? _storageSlots;

    readonly List<Compartment> _compartments = [];
    Community? _community;

    public Buildable Buildable { get; private set; } = null!;

    public Inventory Inventory { get; private set; } = null!;

    public ItemFilter Filter { get; private set; } = null!;

    public bool Active { get; private set; }

    public int PersistentIndex { get; set; } = -1;

    public Signal<Storage> FilterUpdated { get; } = new();

    /// <summary>Its contents, their reservations or the items on their way changed.</summary>
    public Signal Updated { get; } = new();

    /// <summary>Haulers fill the nearest store first; each point makes this one a metre farther.</summary>
    public int Priority => _priority;

    public Item.Tags FilterTags => _filter;

    public BuildPhase BuildPhase => Buildable.BuildPhase;

    public bool ShowInventoryView => !_hideInventoryView;

    public bool ShowFilterPanel => !_hideFilterPanel && Filter.ShowFilterPanel;

    public int DryCapacity => _filter.HasFlag(Item.Tags.Liquid) ? 0 : _capacity;

    public virtual int LiquidCapacity => _filter.HasFlag(Item.Tags.Liquid) ? _capacity : 0;

    SubInventory Main => _compartments[0].Partition;

    protected override void OnDestroyed() => _storageSlots?.Remove();

    public virtual void Initialize(Buildable buildable, bool restored) => Initialize(buildable,
        _filter.HasFlag(Item.Tags.Liquid) ? SubInventoryType.Liquid : SubInventoryType.Storage,
        toggleItemFilters: !_isGeneralStorage || Settings.Instance!.GameplayPlayerData.ToggleGeneralStorageFilters);

    protected void Initialize(Buildable buildable, SubInventoryType type, bool toggleItemFilters)
    {
        (Buildable, Inventory) = (buildable, buildable.Inventory);
        GameEventDispatcher.AddListener(GameEventType.NewItemDiscovered, OnNewItemDiscovered);
        AddCompartment(type, _capacity).ItemTakenEvent.Add(OnItemTaken);
        _storageSlots?.Initialize(Inventory, type, buildable.OutlineRenderer);
        if (LoadingScreen.IsLoading) GameEventDispatcher.AddListener(GameEventType.GameStart, OnLoadedGameStart);
        Filter = ItemFilter.Get(_filter, toggleItemFilters);
    }

    /// <summary>Also after a cancelled salvage or upgrade.</summary>
    public void Finish(bool restored)
    {
        _community = Buildable.Community;
        _community?.AddStorage(this);
        Filter.OnUpdated.AddOnce(OnFilterUpdated);
        GetInChildren<LiquidShaderManager>(includeInactive: true)?.Initialize(Inventory);
        Inventory.Initialize(this);
        foreach (var compartment in _compartments) compartment.Open();
    }

    public void Activate() => Active = true;

    public void Deactivate() => Active = false;

    public void Shutdown()
    {
        Active = false;
        _community?.RemoveStorage(this);
        foreach (var compartment in _compartments) compartment.OfferEverything();
    }

    public void OnDeconstruct()
    {
        foreach (var compartment in _compartments) compartment.Withdraw();
    }

    public void Upgrade(Buildable buildable)
    {
        if (buildable.TryReturnBuildableExtendable<Storage>(out var successor)) successor.Filter.TakeOver(Filter);
    }

    public void Remove()
    {
        _community?.RemoveStorage(this);
        Filter.OnUpdated.Remove(OnFilterUpdated);
        GameEventDispatcher.RemoveListener(GameEventType.NewItemDiscovered, OnNewItemDiscovered);
        foreach (var compartment in _compartments) compartment.Withdraw();
    }

    public bool IsEnabled() => Active && BuildPhase == BuildPhase.Finished;

    public bool CanBeSalvaged() =>
        _compartments.TrueForAll(static compartment => compartment.Partition is { IsEmpty: true, IncomingItems.Count: 0 });

    public bool CanBeDeconstructed() => true;

    public IBuildableExtendablePersistentData? ReturnPersistentData() => new StoragePersistentData(this);

    // Asked of the template too, where nothing is initialised.
    public string ReturnDescription(string text) => text
        .Replace("%STORAGEAMOUNT%", $"<b>{_capacity}</b>", StringComparison.OrdinalIgnoreCase)
        .Replace("%WATERSTORAGEAMOUNT%", $"<b>{LiquidCapacity}</b>", StringComparison.OrdinalIgnoreCase);

    public bool TryReserveItem(ItemProperties itemProperties, [NotNullWhen(true)] out Item? item)
    {
        item = Main.ReturnItemFromProperties(itemProperties);
        return item is not null && item.Reserve();
    }

    public bool ReserveIncomingItem(Item item) => BuildPhase == BuildPhase.Finished && AcceptsItem(item.Properties)
        && Inventory.ReserveIncomingItem(item, PartitionFor(item.Properties.Tags).Type);

    /// <summary>Frees what is reserved although no project wants it.</summary>
    public void UnreserveStuckItems()
    {
        foreach (var compartment in _compartments)
            Buildable.Community?.UnreserveStuckItems(Inventory, compartment.Partition.Type);
    }

    protected SubInventory AddCompartment(SubInventoryType type, int capacity)
    {
        var partition = Inventory.GetOrAddSubInventory(type, capacity);
        partition.Updated.Add(Updated.Raise);
        _compartments.Add(new(this, partition));
        return partition;
    }

    void OnItemTaken(Item item) => ItemEvent.Dispatch(GameEventType.StoredItemTaken, item);

    void OnFilterUpdated() => FilterUpdated.Raise(this);

    void OnLoadedGameStart(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, OnLoadedGameStart);
        UnreserveStuckItems();
    }

    void OnNewItemDiscovered(GameEvent? gameEvent)
    {
        if (gameEvent is not FoundItemPropertiesEvent found || found.Community != Buildable.Community) return;
        if (Filter.TryAddDiscoveredItem(found.ItemProperties))
            Log.Info($"Discovered item '{found.ItemProperties}' was added to the filter of '{Name}'", this);
    }

    /// <summary>
    /// A partition of the store and the two ways in which it is offered to the town, of which one is registered.
    /// </summary>
    sealed class Compartment(Storage storage, SubInventory partition)
    {
        ResourceProvider? _resourceProvider, _shutDownResourceProvider;

        public SubInventory Partition => partition;

        public void Open()
        {
            _shutDownResourceProvider?.Unregister();
            _resourceProvider ??= new StorageResourceProvider(storage, partition.Type);
            if (_resourceProvider.RegisteredCommunity is null) _resourceProvider.Register();
        }

        public void OfferEverything()
        {
            _resourceProvider?.Unregister();
            _shutDownResourceProvider ??= ResourceProvider.Get(storage.Buildable, partition.Type, AssignmentType.Constructing);
            if (_shutDownResourceProvider.RegisteredCommunity is null) _shutDownResourceProvider.Register();
        }

        public void Withdraw()
        {
            _resourceProvider?.Unregister();
            _shutDownResourceProvider?.Unregister();
        }
    }
}
