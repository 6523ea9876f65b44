namespace WrackleGame;

/// <summary>
/// Burns the fuel that haulers bring. Once started, it runs until the grid's storages are full or the fuel is gone.
/// </summary>
public sealed class EnergyItemProducer : OnDemandEnergyGenerator
{
    [Authored] public ItemProperties EnergyItemProperties = null!;
    [Authored] public float PowerRate = 0.5f;
    /// <summary>The seconds that one item of fuel lasts.</summary>
    [Authored] public float MaxBurnTime = 30;
    /// <summary>How many items of fuel the generator wants at hand, counting those on the way.</summary>
    [Authored] public int ImportCapacity = 10;

    ResourceProvider _leftoverFuel = null!;

    public Project? ImportProject { get; private set; }

    /// <summary>How long the present item of fuel has burnt. It is used up at the end of its time.</summary>
    public float BurnTimer { get; private set; }

    /// <summary>The generator orders more fuel when it has no more items than this.</summary>
    public int InventoryRefillAmountPoint { get; private set; }
    public int FuelCount => Inventory.ReturnCount(EnergyItemProperties, SubInventoryType.Export, includeReserved: true);

    /// <summary>
    /// The items of fuel on the way. Counted anew each time, so an order that fails or is dropped is simply made again.
    /// </summary>
    public int ProjectCount => (ImportProject?.ReturnItemCount(EnergyItemProperties) ?? 0)
        + Inventory.ReturnCount(EnergyItemProperties, SubInventoryType.Import, includeReserved: true);

    public override AssignmentType Duties => AssignmentType.EelectricityManagement;
    public override float BaseEnergyRate => PowerRate;
    public override float Production => IsGenerating ? PowerRate : 0;

    Inventory Inventory => Buildable.Inventory;

    protected override void OnFrame()
    {
        if (EnergyGrid is not { } grid) return;
        var isWanted = IsGenerating || (grid.IsHighestPriority(this) && grid.ReturnRequiresEnergyFromProducer(this));
        SetGenerating(isWanted && ReturnCanRun() && !grid.IsFull);
        if (IsGenerating) Burn(Clock.Delta);

        SetMalfunction(BuildableSettings.Current.ErrorNoFirewoodProperties, IsEnabled() && FuelCount + ProjectCount == 0,
            EnergyItemProperties);
    }

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        Inventory.GetOrAddSubInventory(SubInventoryType.Import);
        Inventory.GetOrAddSubInventory(SubInventoryType.Export);
        _leftoverFuel = ResourceProvider.Get(buildable, SubInventoryType.Export, AssignmentType.Constructing);
        InventoryRefillAmountPoint = ImportCapacity / 2;
        Inventory.InventoryUpdatedEvent.Add(OnInventoryUpdate);
    }

    public override void Activate()
    {
        base.Activate();
        _leftoverFuel.Unregister();
        Buildable.Community.Inventory.InventoryUpdatedEvent.AddOnce(TryReserveAdditionalItems);
        TryReserveAdditionalItems();
    }

    public override void Deactivate()
    {
        base.Deactivate();
        SetGenerating(false);
        ImportProject?.RemoveAllGeneralItems();
    }

    public override void Shutdown()
    {
        Deactivate();
        if (_leftoverFuel.RegisteredCommunity is null) _leftoverFuel.Register();
    }

    public override void Remove()
    {
        base.Remove();
        _leftoverFuel.Unregister();
        ImportProject?.Stop(ProjectFlags.BuildableRemoved);
        ImportProject = null;
        Buildable.Community.Inventory.InventoryUpdatedEvent.Remove(TryReserveAdditionalItems);
    }

    protected override PlaceableAlertProperties ReturnIdleStatus() => FuelCount == 0 && ProjectCount > 0
        ? BuildableSettings.Current.StatusWaitingForResourcesProperties
        : base.ReturnIdleStatus();

    // Its fuel is carried home first, also what was still on the way.
    public override bool CanBeSalvaged() => FuelCount + ProjectCount == 0;

    // Without a store to fill it never starts, and others must not wait for it.
    public override bool ReturnCanRun() => Active && FuelCount > 0 && EnergyGrid is { Storages.Count: > 0 };

    public void SetInventoryRefillAmountPoint(int amount)
    {
        InventoryRefillAmountPoint = amount;
        TryReserveAdditionalItems();
    }

    public void TryReserveAdditionalItems()
    {
        if (!IsEnabled() || LoadingScreen.IsLoading) return;
        var expected = FuelCount + ProjectCount;
        var amount = Math.Min(ImportCapacity - expected, ResourceManager.CountAvailableItems(EnergyItemProperties));
        if (expected > InventoryRefillAmountPoint || amount < 1) return;
        if (!ResourceManager.TryReserveClosestItems(Buildable, EnergyItemProperties, amount, out var fuel)) return;
        if (ImportProject is not { IsFinished: false })
        {
            ImportProject = new(ProjectSettings.Instance.ImportProperties, SceneObject);
            ImportProject.AddAssignmentType(Duties);
            Buildable.Community.QueueProject(ImportProject);
        }
        ImportProject.AddItems(fuel);
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new EnergyItemProducerPersistentData(this);

    public override void RestoreReferences(IBuildableExtendablePersistentData persistentData)
    {
        var record = (EnergyItemProducerPersistentData)persistentData;
        ImportProject = Buildable.ReturnOwnProject(record.ImportProject, ProjectSettings.Instance.ImportProperties);
        (BurnTimer, InventoryRefillAmountPoint) = (record.BurnTimer, record.RefillAmountPoint);
        SetEnergyFillPercentage(record.EnergyFillPercentage);
        SetGenerating(record.IsGenerating);
        FinalUpdate.RegisterGameStartOneShot(OnInventoryUpdate);
    }

    void Burn(float seconds)
    {
        BurnTimer += seconds;
        if (BurnTimer <= MaxBurnTime) return;
        BurnTimer = 0;
        Inventory.RemoveItem(EnergyItemProperties, SubInventoryType.Export);
        TryReserveAdditionalItems();
    }

    void OnInventoryUpdate()
    {
        foreach (var item in Inventory.ReturnAllItems(SubInventoryType.Import, includeReserved: false))
            Inventory.MoveToSubInventory(item, SubInventoryType.Export);
        TryReserveAdditionalItems();
    }
}

[Serializable]
public sealed class EnergyItemProducerPersistentData(EnergyItemProducer producer)
    : BuildableExtendablePersistentData<EnergyItemProducer>(producer)
{
    public PersistentReference<Project>.Reference? ImportProject = producer.ImportProject;
    public float BurnTimer = producer.BurnTimer;
    public int RefillAmountPoint = producer.InventoryRefillAmountPoint;
    public float EnergyFillPercentage = producer.EnergyFillPercentage;
    public bool IsGenerating = producer.IsGenerating;

    public override void RestoreReferences() => Instance.OrNull()?.RestoreReferences(this);
}
