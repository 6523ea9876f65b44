using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Where gulls live. It keeps their food topped up from the town's stores, tells them which debris to fetch, and offers what
/// they bring to the haulers.
/// </summary>
public sealed class BirdHouse : BuildableExtendableBase, IPersistentReference
{
    /// <summary>Seconds between two looks at the sea.</summary>
    const float SurveyInterval = 1;

    [Authored] ItemProperties _foodSource = null!;
    /// <summary>Portions in one food item, and so in one ration.</summary>
    [Authored] int _conversionRate = 2;
    [Authored] ProjectProperties _fishImportProjectProperties = null!;
    /// <summary>What shows each bird's ration.</summary>
    [Authored] FoodRationVisual[] _foodRationVisuals = [];
    [Authored] ItemPropertiesGroup[] _itemGroups = [];
    [Authored] Transform _birdTarget = null!;
    [Authored] AttachableSlots _perchSpots = new();
    [Authored] int _birdCapacity = 5;
    [Authored] AssignmentType _haulingAssignmentType;
    [Authored] int _storageCapacity = 50;
    [Authored] InventorySlots _storageSlots = new();

    ResourceProvider _exportResourceProvider = null!;
    float _nextSurvey;
    /// <summary>Something that the gulls may fetch floats in reach, but the town has enough of it.</summary>
    ItemProperties? _plentiful;

    public List<Bird> Birds { get; } = [];

    /// <summary>The portions of food that lie in the house.</summary>
    public int FoodStore { get; private set; }
    public bool RefillFood { get; set; } = true;
    public bool ExportItems { get; private set; }
    public Project? ImportProject { get; private set; }
    public int PersistentIndex { get; set; } = -1;

    public override AssignmentType Duties => _haulingAssignmentType;
    public ItemProperties FoodSource => _foodSource;
    public int ConversionRate => _conversionRate;
    public int BirdCapacity => _birdCapacity;
    public IReadOnlyList<ItemPropertiesGroup> ItemGroups => _itemGroups;
    public AttachableSlots PerchSpots => _perchSpots;
    public Vector3 BirdTarget => _birdTarget.Position;
    public bool IsSleeping => !TimeManager.ReturnIsDayTime();

    static BuildableSettings Shared => BuildableSettings.Current;

    protected override void OnLateFrame()
    {
        if (!Buildable.Exists() || LoadingScreen.IsLoading) return;
        ProcessIngredients();
        if (!IsEnabled()) return;
        if (Clock.UnscaledNow >= _nextSurvey) UpdateItemsInRadius();
        TryToQueueFood();
        SetMalfunction(Shared.ErrorSeagullsHungryProperties, FoodStore < Birds.Count(bird => !bird.IsFed), _foodSource);
        var catches = Buildable.Inventory.ReturnInventory(SubInventoryType.Storage)!;
        SetMalfunction(Shared.ErrorExportStorageFullProperties,
            ReturnStorageIsFull() ? Buildable.Community.Inventory.FindStorable(catches) : null);
        var hasNoWork = Birds.Count > 0 && !Array.Exists(_itemGroups, group => group.Enabled && group.Items.Count > 0);
        SetMalfunction(Shared.ErrorNoItemsToSalvageProperties, hasNoWork && _plentiful is null);
        SetMalfunction(Shared.ErrorProductionLimitReachedProperties, hasNoWork ? _plentiful : null);
    }

    protected override void OnDestroyed() => _storageSlots.Remove();

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        buildable.Community.AddBirdhouse(this);
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Storage, _storageCapacity);
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Import);
        _exportResourceProvider = ResourceProvider.Get(buildable, SubInventoryType.Storage, _haulingAssignmentType);
        EnableItemExport(true);
        _perchSpots.PlaceAtAnchors("perch");
        _storageSlots.Initialize(buildable.Inventory, SubInventoryType.Storage, buildable.OutlineRenderer);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
        SetFoodStore(0);
    }

    public override void Finish(bool restored = false) => Buildable.Community.BirdhouseFinished();

    public override void Deactivate()
    {
        base.Deactivate();
        RemoveAllMalfunctions();
        ImportProject?.Stop(ProjectFlags.Cancelled);
        // At once: the architect is about to take the house away, with whoever sits on it.
        foreach (var bird in Birds.FindAll(bird => bird.IsPerched)) bird.LeaveBirdHouse();
    }

    // It can't be taken down before it is empty, whatever the player had set.
    public override void Shutdown()
    {
        _exportResourceProvider.AddAssignmentType(AssignmentType.Constructing);
        EnableItemExport(true);
        Deactivate();
    }

    public override void Remove()
    {
        Deactivate();
        foreach (var bird in Birds.ToArray()) bird.LeaveBirdHouse();
        EnableItemExport(false);
        Buildable.Community.RemoveBirdhouse(this);
    }

    public override bool CanBeSalvaged() => Birds.Count == 0 && !Buildable.Inventory.HasItems(includeReserved: true);

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new BirdHousePersistentData(this);

    public override void RestoreReferences(IBuildableExtendablePersistentData persistentData)
    {
        if (persistentData is not BirdHousePersistentData record) return;
        RefillFood = record.RefillFood;
        ImportProject = Buildable.ReturnOwnProject(record.ImportProject, _fishImportProjectProperties);
        EnableItemExport(record.ExportItems);
        SetFoodStore(record.FoodStore);
        foreach (var index in record.DisabledItemGroups)
            if (PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind))
                foreach (var group in _itemGroups) group.Enabled &= group.UIProperties != kind;
    }

    public bool HasVacancies() => IsEnabled() && Birds.Count < _birdCapacity;

    public bool AddBird(Bird bird) => Birds.Count < _birdCapacity && Birds.AddUnique(bird);

    public bool RemoveBird(Bird bird) => Birds.Remove(bird);

    public void ConsumeFood() => SetFoodStore(FoodStore - 1);

    /// <summary>The portions at one bird's place: the store fills the places in their order.</summary>
    public int ReturnRation(int place) => Math.Clamp(FoodStore - place * _conversionRate, 0, _conversionRate);

    public void EnableItemExport(bool exportItems)
    {
        if (exportItems == ExportItems) return;
        ExportItems = exportItems;
        if (exportItems) _exportResourceProvider.Register();
        else _exportResourceProvider.Unregister();
    }

    /// <summary>Reserves the free item that floats nearest to the town.</summary>
    public bool SalvageableItemAvailable([NotNullWhen(true)] out Item? item)
    {
        item = null;
        if (!Active || ReturnStorageIsFull()) return false;
        var least = float.MaxValue;
        foreach (var group in _itemGroups)
        {
            if (!group.Enabled) continue;
            foreach (var candidate in group.Items)
            {
                var isFree = candidate.IsAvailable() && candidate.InventoryType == InventoryType.Wrackle;
                if (!isFree || !candidate.Inventory.Exists()) continue;
                var distance = candidate.Inventory.Transform.Position.LengthSquared();
                if (distance < least) (item, least) = (candidate, distance);
            }
        }
        return item is not null && item.Reserve();
    }

    /// <summary>Whether the house has no room for another catch. What the gulls are out for counts as well.</summary>
    public bool ReturnStorageIsFull()
    {
        var count = Buildable.Inventory.ReturnCount(SubInventoryType.Storage, includeReserved: true);
        foreach (var bird in Birds)
            if (bird.State is Bird.BirdState.GettingItem or Bird.BirdState.ReturningItem) count++;
        return count >= _storageCapacity;
    }

    void SetFoodStore(int portions)
    {
        FoodStore = portions;
        for (var place = 0; place < _foodRationVisuals.Length; place++)
            _foodRationVisuals[place].UpdateVisual(ReturnRation(place));
    }

    void TryToQueueFood()
    {
        if (ImportProject is { IsFinished: true }) ImportProject = null;
        if (!RefillFood || Birds.Count == 0 || ImportProject is not null) return;
        if (Provisions.CountSpare(Item.Tags.Food) == 0) return;
        var needed = (_birdCapacity * _conversionRate - FoodStore) / _conversionRate;
        var amount = Math.Min(needed, ResourceManager.CountAvailableItems(_foodSource));
        if (amount <= 0 || !ResourceManager.TryReserveClosestItems(Buildable.Inventory, _foodSource, amount, out var food))
            return;
        Buildable.Community.QueueProject(ImportProject = new(_fishImportProjectProperties, SceneObject, food));
    }

    void ProcessIngredients()
    {
        while (Buildable.Inventory.PeekAtFirstItem(SubInventoryType.Import) is { } food && food.TakeFromInventory())
            SetFoodStore(FoodStore + _conversionRate);
    }

    void UpdateItemsInRadius()
    {
        _nextSurvey = Clock.UnscaledNow + SurveyInterval;
        _plentiful = null;
        foreach (var group in _itemGroups) group.ClearItems();
        foreach (var piece in GameManager.WorldManager!.WrackleInWorld)
        {
            if (!WorldManager.IsInBoatRadius(piece.Position) || piece.Inventory.Composition is not { } contents) continue;
            foreach (var item in contents.ReturnAllItems())
            {
                var isLeft = GameManager.ResourceManager!.IsLeftInTheSea(item.Properties);
                foreach (var group in _itemGroups)
                {
                    if (isLeft && group.Enabled && group.Contains(item.Properties)) _plentiful = item.Properties;
                    else if (!isLeft && group.TryAddItem(item)) break;
                }
            }
        }
    }

    void OnTownheartMoved(GameEvent? gameEvent) => UpdateItemsInRadius();
}

[Serializable]
public sealed class BirdHousePersistentData(BirdHouse house) : BuildableExtendablePersistentData<BirdHouse>(house)
{
    public PersistentReference<Project>.Reference? ImportProject = house.ImportProject is { IsFinished: false } job ? job : null;
    public bool RefillFood = house.RefillFood;
    public bool ExportItems = house.ExportItems;
    public int FoodStore = house.FoodStore;
    public int[] DisabledItemGroups =
        [.. house.ItemGroups.Where(group => !group.Enabled).Select(group => group.UIProperties!.GetPersistentIndex())];

    public override void RestoreReferences() => Instance.OrNull()?.RestoreReferences(this);
}
