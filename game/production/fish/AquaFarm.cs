namespace WrackleGame;

/// <summary>
/// Pens that turn feed into fish: each broodfish spawns again and again, and the young are harvested when grown.
/// </summary>
public sealed partial class AquaFarm : BuildableExtendableBase, IPersistentReference, IItemProducer
{
    [Authored] FishProperties[] _availableFishes = [];
    [Authored] ItemDistributer _itemDistributer = null!;
    [Authored, Limit(1)] int _broodstockCapacity = 10;
    [Authored, Limit(1)] int _exportCapacity = 100;
    [Authored] PlaceableAlertProperties? _broodstockItemMissing;

    /// <summary>Its variant "fish" is "stocked" while anything lives in the pens.</summary>
    [Authored] ModelView? _pens;
    [Authored] SoundEvent? _stockedSound;

    readonly List<ItemProperties> _producedItems = [];
    bool _updated = true;

    public int PersistentIndex { get; set; } = -1;
    public IReadOnlyList<FishProperties> AvailableFishProperties => _availableFishes;
    public ItemDistributer ItemDistributer => _itemDistributer;
    public int FishCountMaximum => _broodstockCapacity;

    /// <summary>New broodfish are of this kind.</summary>
    public FishProperties ActiveFishProperties { get; private set; } = null!;
    public List<Fish> Broodstock { get; } = [];

    /// <summary>The young: growing, or grown and waiting to be fetched.</summary>
    public List<Fish> Fishes { get; } = [];
    public IReadOnlyList<ItemProperties> ProducedItems => _producedItems;
    public ResourceProvider? ExportResourceProvider { get; private set; }

    /// <summary>Raised after a frame in which fish came or went.</summary>
    public Signal UpdatedEvent { get; } = new();

    Inventory Inventory => Buildable.Inventory;

    protected override void OnLateFrame()
    {
        ItemProperties? missing = null, plentiful = null;
        if (_itemDistributer.IsEnabled())
            foreach (var broodfish in Broodstock)
            {
                if (!broodfish.TryReserveBroodItem()) missing = broodfish.FishProperties.BroodItemProperties;
                if (broodfish.IsHeldByLimit) plentiful = broodfish.FishProperties.HarvestProperties;
            }
        SetMalfunction(_broodstockItemMissing ?? BuildableSettings.Current.ErrorItemsMissingProperties, missing);
        SetMalfunction(BuildableSettings.Current.ErrorProductionLimitReachedProperties, plentiful);

        if (!_updated) return;
        _updated = false;
        var isStocked = Fishes.Count > 0 || Broodstock.Exists(static fish => !fish.IsWatingForBroodItem());
        _pens.OrNull()?.SetVariant("fish", isStocked ? "stocked" : "empty");
        var emitter = Buildable.TonalEventEmitter;
        if (!isStocked) emitter.Stop(_stockedSound);
        else if (!emitter.ReturnIsPlaying(_stockedSound)) emitter.Emit(_stockedSound);
        UpdatedEvent.Raise();
    }

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        ActiveFishProperties = _availableFishes[0];
        Inventory.GetOrAddSubInventory(SubInventoryType.Storage);
        Inventory.GetOrAddSubInventory(SubInventoryType.Export, _exportCapacity);
        ExportResourceProvider =
            ResourceProvider.Get(buildable, SubInventoryType.Export, GameManager.ResourceManager, AssignmentType.AnimalHandling);
        ExportResourceProvider.Register();
        Inventory.InventoryUpdatedEvent.Add(OnInventoryUpdated);
        GameEventDispatcher.AddListener(GameEventType.ItemResourceLimitUpdated, OnItemResourceLimitUpdated);
    }

    public override void Remove()
    {
        ExportResourceProvider?.Unregister();
        Inventory.InventoryUpdatedEvent.Remove(OnInventoryUpdated);
        GameEventDispatcher.RemoveListener(GameEventType.ItemResourceLimitUpdated, OnItemResourceLimitUpdated);
    }

    /// <summary>Once the grown fish have been fetched.</summary>
    public override bool CanBeSalvaged() => !Inventory.HasItems(SubInventoryType.Export, includeReserved: true);

    public void SetActiveFishProperties(FishProperties kind) => (ActiveFishProperties, _updated) = (kind, true);

    /// <summary>It begins to eat when its brood item has been brought.</summary>
    public bool AddBroodFish()
    {
        if (Broodstock.Count >= _broodstockCapacity)
        {
            Log.Info($"Unable to add broodfish '{ActiveFishProperties.BroodItemProperties}'!");
            return false;
        }
        AddToBroodstock(new(this, ActiveFishProperties, isBroodfish: true));
        return true;
    }

    /// <summary>The newest of the active kind. Its brood item is spent.</summary>
    public void RemoveBroodFish()
    {
        if (Broodstock.FindLast(fish => fish.FishProperties == ActiveFishProperties) is not { } newest) return;
        Broodstock.Remove(newest);
        _itemDistributer.DetachConsumer(newest);
        _updated = true;
    }

    public bool Breeds(ItemProperties kind) => Array.Exists(_availableFishes, fish => fish.HarvestProperties == kind);

    public int ReturnBroodstockCount(FishProperties kind) => Broodstock.Count(fish => fish.FishProperties == kind);

    public int ReturnFishCount(FishProperties kind) => Fishes.Count(fish => fish.FishProperties == kind);

    public int ReturnConsumingFishCount(FishProperties kind) =>
        Fishes.Count(fish => fish.FishProperties == kind && !fish.IsGrown);

    public int GetItemsInProductionCount(ItemProperties itemProperties) =>
        Fishes.Count(fish => fish.FishProperties.HarvestProperties == itemProperties);

    public void ReturnDailyConsumption(out float dailyConsumption, out int itemCount) =>
        _itemDistributer.ReturnDailyConsumption(ActiveFishProperties.FeedItemProperties, out dailyConsumption, out itemCount);

    void AddToBroodstock(Fish broodfish)
    {
        Broodstock.Add(broodfish);
        if (_producedItems.AddUnique(broodfish.FishProperties.HarvestProperties))
            GameManager.ResourceManager!.AddProductionLimits(this);
        _updated = true;
    }

    void AddYoungFish(Fish fish)
    {
        Fishes.Add(fish);
        if (!fish.IsGrown) _itemDistributer.AttachConsumer(fish);
        _updated = true;
    }

    void OnBroodCycleCompleted(Fish broodfish)
    {
        for (var i = 0; i < broodfish.FishProperties.OffspringMaximum; i++)
            AddYoungFish(new(this, broodfish.FishProperties, isBroodfish: false));
    }

    void OnFishCompleted(Fish fish)
    {
        _itemDistributer.DetachConsumer(fish);
        _updated = true;
        var harvest = fish.FishProperties.HarvestProperties;
        if (Inventory.ReturnIsFull(SubInventoryType.Export)) Fishes.Remove(fish);
        else if (Inventory.AddItem(new(harvest), SubInventoryType.Export)) ItemEvent.Dispatch(GameEventType.ItemFarmed, harvest);
    }

    void OnInventoryUpdated()
    {
        foreach (var broodfish in Broodstock)
        {
            if (broodfish.IsWatingForBroodItem() || broodfish.BroodItem!.SubInventory != SubInventoryType.Import) continue;
            Inventory.MoveToSubInventory(broodfish.BroodItem, SubInventoryType.Storage);
            TryStartBreeding(broodfish);
            _updated = true;
        }
        foreach (var kind in _availableFishes) RemoveFetchedFish(kind.HarvestProperties);
    }

    // A grown fish stays in the nursery for as long as its item lies in the export.
    void RemoveFetchedFish(ItemProperties harvest)
    {
        var grown = Fishes.FindAll(fish => fish.IsGrown && fish.FishProperties.HarvestProperties == harvest);
        var fetched = grown.Count - Inventory.ReturnCount(harvest, SubInventoryType.Export, includeReserved: true);
        foreach (var fish in grown.Take(fetched)) _updated |= Fishes.Remove(fish);
    }

    // A limit holds a broodfish back when it arrives; it never stops one that is eating.
    void TryStartBreeding(Fish broodfish)
    {
        broodfish.IsHeldByLimit =
            GameManager.ResourceManager!.IsProductionLimitReached(broodfish.FishProperties.HarvestProperties);
        if (!broodfish.IsHeldByLimit) _itemDistributer.AttachConsumer(broodfish);
    }

    void OnItemResourceLimitUpdated(GameEvent? gameEvent)
    {
        if (gameEvent is not ItemEvent { ItemProperties: { } item } || !_producedItems.Contains(item)) return;
        foreach (var broodfish in Broodstock)
            if (broodfish.IsHeldByLimit) TryStartBreeding(broodfish);
    }
}
