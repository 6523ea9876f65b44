namespace WrackleGame;

/// <summary>Where items of one partition are put down.</summary>
public struct DropOffPoint
{
    [Authored] public SubInventoryType Type;
    [Authored] public Transform Target;
}

/// <summary>
/// The items of a drifter, bird, boat, building or decoration, in partitions that the owner adds. However much changes in a
/// frame, it is announced once, after the frame and before the game manager lets the town's stock settle.
/// </summary>
[Order(-1001)]
public sealed partial class Inventory : InventoryBase, ICommunalInventory, IPathfindingNodeProvider
{
    static readonly PerScene<InventoryAuditor> Counter = new(() => new());

    [Authored] public InventoryType InventoryType;
    [Authored] public int StorageCapacity;
    [Authored] public int LiquidCapacity;
    [Authored] public int ExportCapacity;
    [Authored] List<DropOffPoint> _dropOffPoints = [];
    [Authored] public int TransferAnimationCycles = 1;
    [Authored] public Activity Pickup = Activity.ItemTaking;
    [Authored] public Activity Dropoff = Activity.ItemDropping;

    readonly List<SubInventory> _subInventories = [];
    CompositionInventory? _composition;
    Target? _target;
    bool _initialized, _invokeInventoryUpdatedEvent, _invokeCompositionUpdatedEvent;

    /// <summary>Shared by all who count: read it at once.</summary>
    public static InventoryAuditor Auditor => Counter.Value;

    /// <summary>Of a finished store; its filter decides what the inventory accepts.</summary>
    public Storage? Storage { get; private set; }

    /// <summary>As of the last announced update.</summary>
    public float Weight { get; private set; }

    public Signal InventoryUpdatedEvent { get; } = new();

    public Signal<Item> ItemTakenEvent { get; } = new();

    /// <summary>With the composition's progress, 0 to 1.</summary>
    public Signal<float> CompositionUpdatedEvent { get; } = new();

    /// <summary>In the order of adding.</summary>
    public IReadOnlyList<SubInventory> SubInventories => _subInventories;

    public IEnumerable<SubInventoryType> SubInventoryTypes => _subInventories.Select(partition => partition.Type);

    public override InventoryType Type => InventoryType;

    [OnlyAlive] public override Target? Target => _target = _target.OrNull() ?? GetInChildren<Target>(includeInactive: true);

    public override int AnimationCycles => TransferAnimationCycles;

    public override Activity PickupActivity => Pickup;

    public override Activity DropoffActivity => Dropoff;

    protected override void OnLateFrame() => LateUpdate();

    protected override void OnDestroyed() => Clear();

    /// <summary>Only the first call acts.</summary>
    public void Initialize(InventoryType inventoryType)
    {
        if (!_initialized) InventoryType = inventoryType;
        _initialized = true;
    }

    public void Initialize(Storage storage) => (_initialized, InventoryType, Storage) = (true, InventoryType.Storage, storage);

    /// <summary>A partition that exists keeps its own capacity.</summary>
    public SubInventory GetOrAddSubInventory(SubInventoryType subInventoryType, int capacity = int.MaxValue)
    {
        if (Find(subInventoryType) is { } known) return known;
        var added = new SubInventory(subInventoryType, capacity);
        AddSubInventory(added);
        return added;
    }

    public void AddSubInventory(SubInventory subInventory)
    {
        if (HasSubInventory(subInventory.Type))
        {
            Log.Error($"trying to add subInventory of type '{subInventory.Type}' to '{Name}' its inventory, " +
                "but it already has a subInventory of this type", this);
            return;
        }
        _subInventories.Add(subInventory);
        // Of every partition: the town counts a tank's water again only when it hears that a reservation ended.
        subInventory.OnSlotReservationUpdated.Add(_ => OnInventoryUpdated());
    }

    public void InitializeComposition(IEnumerable<CountedItemProperty> countedItems) =>
        InitializeComposition(new CompositionInventory(countedItems));

    public void InitializeComposition(List<Item> items) => InitializeComposition(new CompositionInventory(items));

    /// <summary>Only the first call acts.</summary>
    public void InitializeComposition(CompositionInventory compositionInventory)
    {
        if (_composition is not null) return;
        _composition = compositionInventory;
        AdoptRestoredComposition(compositionInventory);
        compositionInventory.UpdatedEvent.Add(OnCompositionUpdated);
        foreach (var item in compositionInventory.ReturnAllItems()) item.SetInventory(this, SubInventoryType.Composition);
        _subInventories.Add(compositionInventory);
    }

    /// <summary>With new items: the counted ones, or else all that are missing.</summary>
    public void FillComposition(IEnumerable<CountedItemProperty>? countedItems = null)
    {
        if (countedItems is null) _composition?.Fill(this);
        else _composition?.Fill(this, countedItems);
        CallCompositionUpdatedEvent();
    }

    /// <summary>Forgets all items and partitions.</summary>
    public void Clear()
    {
        foreach (var partition in _subInventories) partition.Clear();
        _subInventories.Clear();
    }

    public void Clear(SubInventoryType subInventory)
    {
        ReturnInventory(subInventory)?.Clear();
        OnInventoryUpdated();
    }

    /// <summary>Marks a change, to be announced after the frame.</summary>
    public void OnInventoryUpdated() => _invokeInventoryUpdatedEvent = true;

    public void CallCompositionUpdatedEvent() => CompositionUpdatedEvent.Raise(ReturnCompositionProgress());

    /// <summary>Announces now what changed. What a listener changes in turn is announced the next time.</summary>
    public void LateUpdate()
    {
        var (contentsChanged, compositionChanged) = (_invokeInventoryUpdatedEvent, _invokeCompositionUpdatedEvent);
        _invokeInventoryUpdatedEvent = _invokeCompositionUpdatedEvent = false;
        if (contentsChanged)
        {
            Weight = ReturnWeight();
            InventoryUpdatedEvent.Raise();
        }
        if (compositionChanged) CallCompositionUpdatedEvent();
    }

    public PathfindingNode? ReturnPathfindingNode(Navigator? navigator)
    {
        if (Type == InventoryType.Boat) return Get<Buildable>()?.ReturnPathfindingNode(navigator);
        if (Type is not (InventoryType.Construction or InventoryType.Storage or InventoryType.Decoration))
        {
            Log.Error($"Inventory.ReturnPathfindingNode not implemented for InventoryType: {Type}", this);
            return null;
        }
        if (Target is not { } target) return null;
        return target.PrimaryMarker.Exists() ? target.PrimaryMarker.Node : target.ReturnNode(Graph.Type.Constructions);
    }

    public Transform ReturnDropOffTarget(SubInventoryType subInventoryType)
    {
        foreach (var point in _dropOffPoints)
            if (point.Type == subInventoryType) return point.Target;
        return Transform;
    }

    void OnCompositionUpdated(float progress) => _invokeCompositionUpdatedEvent = true;

    // A save that is restored before the owner has laid out its composition leaves a plain partition in its place.
    void AdoptRestoredComposition(CompositionInventory composition)
    {
        if (Find(SubInventoryType.Composition) is not { } plain) return;
        _subInventories.Remove(plain);
        foreach (var item in plain.ReturnAllItems())
            if (plain.TakeItem(item) is not null) composition.AddItem(item, ignoreCapacity: true);
    }

    SubInventory? Find(SubInventoryType type)
    {
        foreach (var partition in _subInventories)
            if (partition.Type == type) return partition;
        return null;
    }
}
