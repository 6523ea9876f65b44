using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Offers one partition of a building to the town, to be counted, reserved and hauled to the stores. The building shows an alert
/// when something has waited too long for a store that takes it.
/// </summary>
public class ResourceProvider : ItemDataItemProvider, IComparable<ResourceProvider>
{
    readonly Community _community;
    readonly IConstructible _constructible;
    readonly IInventorySpaceLimiter _inventorySpaceLimiter;
    readonly Dictionary<ItemProperties, float> _blockedItemTimeStamps = [];
    bool _showsBlocked;
    int _inventoryCapcity;

    public ResourceProvider(IConstructible constructible, SubInventoryType type, AssignmentType assignmentType)
        : this(constructible, type, null, assignmentType) { }

    /// <summary>Without a limiter, items may leave while any store of the town has room for them.</summary>
    public ResourceProvider(
        IConstructible constructible, SubInventoryType type, IInventorySpaceLimiter? limiter, AssignmentType assignmentType)
        : base(constructible.Inventory, type)
    {
        // Only the player has stores. A boat that is loaded adrift is nobody's now, but will be fetched back.
        (_constructible, _community) = (constructible, Community.PlayerCommunity ?? constructible.Community!);
        _inventorySpaceLimiter = limiter ?? _community.Inventory;
        _inventoryCapcity = SubInventory.Capacity;
        AssignmentType = assignmentType;
        SubInventory.Updated.Add(OnInventoryUpdate);
    }

    static BuildableSettings Shared => BuildableSettings.Current;

    // The materials of a site go home whatever the production limits say.
    IInventorySpaceLimiter Stores =>
        _constructible.IsInConstruction() || IsWindingDown ? _community.Inventory : _inventorySpaceLimiter;

    public SubInventoryType SubInventoryType => SubInventory.Type;

    /// <summary>The duties that may empty it, beside hauling.</summary>
    public AssignmentType AssignmentType { get; private set; }

    public Community? RegisteredCommunity { get; private set; }

    /// <summary>It offers nothing to haulers.</summary>
    public bool Locked { get; set; }

    /// <summary>Of unreserved items.</summary>
    public bool IsEmpty => SubInventory.ReturnItemCount() == 0;

    /// <summary>As of its last turn to <see cref="Update"/>.</summary>
    public bool CanEmpty { get; private set; } = true;

    /// <summary>The building, or the garden round a crop, waits for this to be empty, to be salvaged or upgraded.</summary>
    public bool IsWindingDown => _constructible switch
    {
        Buildable building => building.BuildPhase.IsWindingDown(),
        Decoration crop => crop.Parent.Buildable.BuildPhase.IsWindingDown(),
        _ => false,
    };

    public bool IsStorage => Inventory.Type == InventoryType.Storage;

    /// <summary>For the drifter who asked last.</summary>
    public int Priority { get; set; }

    public int AssignmentPriority { get; set; }

    public int CapacityPriority { get; private set; }

    public static ResourceProvider Get(IConstructible constructible, SubInventoryType type, AssignmentType assignmentType) =>
        Get(constructible, type, null, assignmentType);

    public static ResourceProvider Get(
        IConstructible constructible, SubInventoryType type, IInventorySpaceLimiter? limiter, AssignmentType assignmentType) =>
        assignmentType switch
        {
            AssignmentType.Constructing => new ConstructingResourceProvider(constructible, type, limiter),
            AssignmentType.Crafting => new CraftingResourceProvider(constructible, type, limiter),
            AssignmentType.Cooking => new CookingResourceProvider(constructible, type, limiter),
            AssignmentType.Farming => new FarmingResourceProvider(constructible, type, limiter),
            _ => new ResourceProvider(constructible, type, limiter, assignmentType),
        };

    /// <summary>While a game loads it waits for the end, when every project has claimed its reserved items again.</summary>
    public virtual void Register()
    {
        if (RegisteredCommunity is not null)
        {
            Log.Warning($"Registering resource provider for '{Inventory.Name}', but it is already registered", Inventory);
            return;
        }
        GameEventDispatcher.RemoveListener(GameEventType.LoadingCompleted, OnLoadingCompleted);
        if (LoadingScreen.IsLoading)
        {
            GameEventDispatcher.AddListener(GameEventType.LoadingCompleted, OnLoadingCompleted);
            return;
        }
        RegisteredCommunity = _community;
        _community.UnreserveStuckItems(Inventory, SubInventoryType);
        SubInventory.ItemTakenEvent.Add(OnItemTaken);
        CapacityPriority = GetCapacityPriority();
        _community.Inventory.AddResourceProvider(this);
    }

    public virtual void Unregister()
    {
        GameEventDispatcher.RemoveListener(GameEventType.LoadingCompleted, OnLoadingCompleted);
        if (RegisteredCommunity is null) return;
        SubInventory.ItemTakenEvent.Remove(OnItemTaken);
        RegisteredCommunity.Inventory.RemoveResourceProvider(this);
        RegisteredCommunity = null;
        _blockedItemTimeStamps.Clear();
        ShowBlocked(null, null);
    }

    public override void OnInventoryUpdate()
    {
        CapacityPriority = GetCapacityPriority();
        base.OnInventoryUpdate();
    }

    /// <summary>The town gives one provider its turn in each frame.</summary>
    public void Update()
    {
        CanEmpty = HasExportableItems();
        UpdateBlocked();
    }

    public bool HasExportableItems() => TryReturnFirstExportableItem(out _);

    public bool TryReturnFirstExportableItem([NotNullWhen(true)] out Item? item) =>
        TryReturnFirstExportableItem(out item, Stores);

    public bool TryReturnFirstExportableItem([NotNullWhen(true)] out Item? item, IInventorySpaceLimiter? limiter)
    {
        if (MayOffer)
            foreach (var slot in SubInventory.Slots)
                if (Offers(slot) && slot.TryReturnFirstAvailableItem(out item, limiter)) return true;
        item = null;
        return false;
    }

    /// <summary>Adds the kinds it offers that the list lacks.</summary>
    public void PopulateUnreservedItems(List<ItemProperties> kinds)
    {
        if (!MayOffer) return;
        foreach (var slot in SubInventory.Slots)
            if (Offers(slot)) kinds.AddUnique(slot.ItemProperties);
    }

    public void AddAssignmentType(AssignmentType type) => AssignmentType |= type;

    /// <summary>For the priorities of a partition without bounds.</summary>
    public void OverrideCapacity(int capacity)
    {
        if (capacity < 1) Log.Exception(new ArgumentException("The capacity must be 1 or more", nameof(capacity)), Inventory);
        else _inventoryCapcity = capacity;
    }

    public void Count(InventoryAuditor auditor) => auditor.CountInventory(SubInventory);

    public int ReturnCount(bool includeReserved = false) => SubInventory.ReturnItemCount(includeReserved);

    public float ReturnNutritionalValue(Item.Tags tag, bool includeReserved = false) =>
        SubInventory.ReturnItemContainingTagNutritionalValue(tag, includeReserved);

    public Item? ReturnItem(ItemProperties kind) => SubInventory.ReturnItemFromProperties(kind);

    public virtual int GetAssignmentPriority(Agent agent, int haulingPriority)
    {
        if (SubInventory.IsEmpty || _inventoryCapcity == 0) return 0;
        if ((AssignmentType & ~AssignmentType.Hauling) == 0) return haulingPriority;
        var priority = haulingPriority;
        foreach (var duty in agent.Assignments)
            if ((duty.Type & AssignmentType) != 0) priority = Math.Max(priority, duty.ResourceProviderWeight);
        return priority;
    }

    /// <summary>0 to 100: how full it is of items that have somewhere to go.</summary>
    public virtual int GetCapacityPriority() => _inventoryCapcity == 0 || LoadingScreen.IsLoading
        ? 0
        : (int)Math.Clamp(CountExportable() * 100L / _inventoryCapcity, 0, 100);

    /// <summary>The same from 0 to 1.</summary>
    public virtual float ReturnPriority() =>
        _inventoryCapcity == 0 ? 0 : ((float)CountExportable() / _inventoryCapcity).Clamp01();

    public void UpdatePriority(Agent agent, int haulingPriority) => Priority = GetAssignmentPriority(agent, haulingPriority);

    public void UpdatePriorityWithCapacity(Agent agent, int haulingPriority) =>
        Priority = GetAssignmentPriority(agent, haulingPriority) + CapacityPriority;

    /// <summary>The higher priority sorts first.</summary>
    public int CompareTo(ResourceProvider? other) => (other?.Priority ?? 0) - Priority;

    public virtual void UpdateBlocked()
    {
        ItemProperties? excess = null, plentiful = null;
        foreach (var slot in SubInventory.Slots)
        {
            var kind = slot.ItemProperties;
            if (slot.UnreservedCount == 0 || Stores.FitsItem(kind))
            {
                _blockedItemTimeStamps.Remove(kind);
                continue;
            }
            _blockedItemTimeStamps.TryAdd(kind, Clock.Now);
            if (Clock.Now - _blockedItemTimeStamps[kind] <= Shared.ItemBlockedMalFunctionDelay) continue;
            if (_community.Inventory.FitsItem(kind)) plentiful = kind;
            else excess = kind;
        }
        ShowBlocked(excess, plentiful);
    }

    void ShowBlocked(ItemProperties? excess, ItemProperties? plentiful)
    {
        var isBlocked = excess is not null || plentiful is not null;
        // A building may offer several partitions, and one that moves freely doesn't end the alert of another.
        if (!Inventory.Exists() || !(isBlocked || _showsBlocked)) return;
        _showsBlocked = isBlocked;
        var status = _constructible.StatusHolder;
        status.SetMalfunction(Shared.ErrorResourceProviderBlocked, excess is not null, excess);
        status.SetMalfunction(Shared.ErrorProductionLimitReachedProperties, plentiful is not null, plentiful);
    }

    protected virtual bool MayOffer => !Locked && !SubInventory.IsEmpty;

    protected virtual bool Offers(IInventorySlot slot) => slot.UnreservedCount > 0;

    int CountExportable()
    {
        var count = 0;
        foreach (var slot in SubInventory.Slots)
            if (slot.UnreservedCount > 0)
                count += Math.Min(slot.UnreservedCount, _inventorySpaceLimiter.GetCapacity(slot.ItemProperties));
        return count;
    }

    void OnLoadingCompleted(GameEvent? gameEvent)
    {
        if (Inventory.Exists()) Register();
    }

    static void OnItemTaken(Item item) => ItemEvent.Dispatch(GameEventType.StoredItemTaken, item);
}
