namespace WrackleGame;

/// <summary>One plant on a field: it drinks until it is ripe, waits for its harvest to be fetched, and begins again.</summary>
public sealed class CropDecorationBehaviour : SceneBehaviour, IDecorationBehaviour, IItemConsumer, IItemProducer
{
    [Serializable]
    public sealed class PersistentData(CropDecorationBehaviour crop) : IDecoBehaviourPersistentData
    {
        readonly float _waterConsumed = crop.WaterAbsorbed;

        [NonSerialized] CropDecorationBehaviour? _instance;

        public void Restore(IDecorationBehaviour behaviour, DecorationProperties decorationProperties)
        {
            _instance = behaviour as CropDecorationBehaviour;
            // The harvest comes back with the decoration's inventory, next.
            _instance.OrNull()?.Get<Decoration>()!.AddSubInventory(SubInventoryType.Export);
        }

        public void RestoreReferences() => _instance.OrNull()?.RestoreCrop(_waterConsumed);
    }

    [Authored] ItemProperties _itemToConsume = null!;

    Decoration _decoration = null!;
    CropDecorationProperties _properties = null!;
    ItemDistributer? _itemDistributer;
    CropWeatherModifier? _weatherModfier;
    bool _hasBeenInitialized, _isRipe;

    public ItemProperties ItemToConsumeProperties => _itemToConsume;
    public float BaseConsumptionPerDay => _properties.WaterConsumption;
    public float ConsumptionPerDay => BaseConsumptionPerDay * Efficiency;
    public float WaterConsumptionPerSecond => ConsumptionPerDay / TimeManager.CycleDuration;
    public float WaterRequirement => _properties.WaterRequirement;

    /// <summary>Since the last harvest.</summary>
    public float WaterAbsorbed { get; private set; }
    public float Progress => MathF.Min(1, WaterAbsorbed / WaterRequirement);
    public float Efficiency => _weatherModfier?.Efficiency ?? 1;
    public Buildable Buildable => _decoration.Parent.Buildable;
    public IReadOnlyList<ItemProperties> ProducedItems { get; private set; } = [];
    public ResourceProvider? ExportResourceProvider { get; private set; }

    bool HasHarvest => _decoration.Inventory.HasItems(SubInventoryType.Export, includeReserved: true);

    protected override void OnStarted() => Initialize();

    protected override void OnDestroyed()
    {
        if (!_hasBeenInitialized) return;
        _itemDistributer.OrNull()?.DetachConsumer(this);
        if (SceneObject.Scene is { IsLoaded: true }) ExportResourceProvider?.Unregister();
    }

    /// <summary>When it is placed, and again when its seed is in the ground.</summary>
    public void Initialize()
    {
        if (!_hasBeenInitialized) SetUp();
        ShowGrowth();
    }

    public float Consume(float available)
    {
        if (_decoration.IsInConstruction()) return 0;
        var amount = MathF.Min(WaterConsumptionPerSecond * TimeManager.GetDeltaTime(), available);
        WaterAbsorbed += amount;
        ShowGrowth();
        if (WaterAbsorbed >= WaterRequirement) OnCropFinished();
        return amount;
    }

    /// <summary>0 when it will be ripe today; the largest number when it doesn't grow.</summary>
    public int GetRemainingDayCount()
    {
        if (ConsumptionPerDay <= 0 || !TimeManager.TryReturnCurrentDay(out var today)) return int.MaxValue;
        var days = (WaterRequirement - WaterAbsorbed) / ConsumptionPerDay;
        return Math.Max(0, Numbers.CeilToInt(days - (1 - today.NormalizedDayProgress)));
    }

    public int GetItemsInProductionCount(ItemProperties itemProperties) => 0;

    public IDecoBehaviourPersistentData GetPersistentData() => new PersistentData(this);

    public void RestoreCrop(float waterConsumed)
    {
        WaterAbsorbed = waterConsumed;
        Initialize();
        if (HasHarvest) AwaitHarvesters();
        // Saved in the very frame in which the last of the harvest was taken.
        else if (Progress >= 1) StartGrowing();
    }

    void SetUp()
    {
        _hasBeenInitialized = true;
        _decoration = Get<Decoration>()!;
        _decoration.AddSubInventory(SubInventoryType.Export);
        _decoration.Inventory.InventoryUpdatedEvent.Add(OnInventoryUpdated);
        _properties = (CropDecorationProperties)_decoration.Properties;
        _weatherModfier = WeatherManager.GetCropModifier(_properties);
        _itemDistributer = Buildable.ReturnExtendable<ItemDistributer>();
        _itemDistributer.OrNull()?.AttachConsumer(this);
        ProducedItems = [_properties.Yield.ItemProperties];
        GameManager.ResourceManager.OrNull()?.AddProductionLimits(this);
    }

    // Until it is planted, the decoration's progress is that of the planting.
    void ShowGrowth()
    {
        if (!_decoration.IsInConstruction()) _decoration.ConstructionHandler.SetProgress(Progress);
    }

    void OnCropFinished()
    {
        for (var i = 0; i < _properties.Yield.Amount; i++)
            _decoration.Inventory.AddItem(new(_properties.Yield.ItemProperties), SubInventoryType.Export);
        ItemEvent.Dispatch(GameEventType.ItemFarmed, _properties.Yield);
        AwaitHarvesters();
    }

    void AwaitHarvesters()
    {
        _isRipe = true;
        _itemDistributer.OrNull()?.DetachConsumer(this);
        ExportResourceProvider ??=
            ResourceProvider.Get(_decoration, SubInventoryType.Export, GameManager.ResourceManager, AssignmentType.Farming);
        ExportResourceProvider.Register();
    }

    void OnInventoryUpdated()
    {
        if (!_isRipe || HasHarvest) return;
        _isRipe = false;
        ExportResourceProvider!.Unregister();
        StartGrowing();
        if (Buildable.BuildPhase == BuildPhase.SalvageShutdown) _decoration.Parent.RemoveDecoration(_decoration);
    }

    void StartGrowing()
    {
        WaterAbsorbed = 0;
        ShowGrowth();
        _itemDistributer.OrNull()?.AttachConsumer(this);
    }
}
