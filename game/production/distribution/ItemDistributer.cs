using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A crop or a fish: it takes a little from a distributer in every frame.</summary>
public interface IItemConsumer
{
    ItemProperties ItemToConsumeProperties { get; }

    /// <summary>Units a day, before the weather has its say.</summary>
    float BaseConsumptionPerDay { get; }
    float ConsumptionPerDay { get; }
    float Progress { get; }

    /// <summary>Gives the units that it took. It may detach itself or attach others meanwhile.</summary>
    float Consume(float available);
}

/// <summary>
/// A building's stock of millilitres or grams. It pays them out to its consumers, and has whole items brought to fill up.
/// </summary>
public sealed partial class ItemDistributer : BuildableExtendableBase
{
    /// <summary>The alert for one kind of item that can't be had.</summary>
    public readonly record struct ItemMalfunctions(
        [field: Authored] ItemProperties ItemProperties, [field: Authored] PlaceableAlertProperties Missing);

    static readonly PerScene<List<ItemDistributer>> Instances = new(() => []);

    [Authored, Limit(1)] int _defaultItemCapacity = 1;
    [Authored, Limit(1)] int _defaultUnitsPerItem = 1000;
    [Authored] ProjectProperties _importProjectProperties = null!;
    [Authored] AssignmentType _importAssignmentType = AssignmentType.AnimalHandling;
    [Authored] PlaceableAlertProperties? _itemImportError;
    [Authored] ItemMalfunctions[] _itemMallfunctions = [];
    /// <summary>Until the player has put something here that eats or drinks.</summary>
    [Authored] PlaceableAlertProperties _nothingToFeed = null!;

    Project? _importProject;
    bool _dayEnded, _weatherUpdated;

    public override AssignmentType Duties => _importAssignmentType;
    public int ItemCapacity => _defaultItemCapacity;
    public int UnitsPerItem => _defaultUnitsPerItem;

    /// <summary>One for each kind of item that a consumer has ever asked for.</summary>
    public List<ItemToDistribute> ItemsToDistribute { get; } = [];

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.DayEnded, OnDayEnded);
        GameEventDispatcher.AddListener(GameEventType.WeatherSampleUpdate, OnWeatherUpdated);
        Instances.Value.Add(this);
    }

    protected override void OnFrame()
    {
        if (!IsEnabled()) return;
        for (var i = 0; i < ItemsToDistribute.Count; i++) ItemsToDistribute[i].Distribute();
    }

    protected override void OnLateFrame()
    {
        if (!IsEnabled()) return;
        foreach (var entry in ItemsToDistribute)
        {
            if (_dayEnded) entry.ConsumedToday = 0;
            Refill(entry);
            if (_weatherUpdated) entry.UpdateConsumption();
        }
        _dayEnded = _weatherUpdated = false;
        // What the stores lack has an alert of its own.
        ShowWorkStatus(ItemsToDistribute.Exists(
            static entry => entry.HasConsumers && (entry.Available > 0 || entry.IsUnableToImport)));
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.DayEnded, OnDayEnded);
        GameEventDispatcher.RemoveListener(GameEventType.WeatherSampleUpdate, OnWeatherUpdated);
        Instances.Value.Remove(this);
    }

    /// <summary>Of the first distributer that hands this out; not a sum.</summary>
    public static float ReturnConsumedToday(ItemProperties item)
    {
        foreach (var distributer in Instances.Value)
            if (distributer.TryReturnItemToDistribute(item, out var entry)) return entry.ConsumedToday;
        return 0;
    }

    public static int ReturnConsumedTodayItemCount(ItemProperties item) => Numbers.FloorToInt(ReturnConsumedToday(item));

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Import);
        buildable.Inventory.InventoryUpdatedEvent.Add(PourDeliveries);
    }

    public override void Activate()
    {
        base.Activate();
        if (_importProject is null) Buildable.Community.QueueProject(_importProject = new(_importProjectProperties, SceneObject));
        _importProject.AddAssignmentType(_importAssignmentType);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        StopImportProject();
        foreach (var entry in ItemsToDistribute) entry.IsUnableToImport = false;
        UpdateUnableToImport();
    }

    public override void Shutdown() => Deactivate();

    // Not before: the player may yet keep the building, with its stock and whoever feeds on it.
    public override void Remove()
    {
        StopImportProject();
        foreach (var entry in ItemsToDistribute) entry.DetachAllConsumers();
        ItemsToDistribute.Clear();
    }

    public void AttachConsumer(IItemConsumer consumer) =>
        GetOrAddEntry(consumer.ItemToConsumeProperties).AttachConsumer(consumer);

    /// <summary>The stock stays when its last consumer has gone.</summary>
    public void DetachConsumer(IItemConsumer consumer)
    {
        if (TryReturnItemToDistribute(consumer.ItemToConsumeProperties, out var entry)) entry.DetachConsumer(consumer);
    }

    public bool TryReturnItemToDistribute(ItemProperties item, [NotNullWhen(true)] out ItemToDistribute? entry)
    {
        entry = null;
        foreach (var candidate in ItemsToDistribute)
            if (candidate.ItemProperties == item) entry = candidate;
        return entry is not null;
    }

    public void ReturnDailyConsumption(ItemProperties item, out float dailyConsumption, out int itemCount) =>
        (dailyConsumption, itemCount) =
            TryReturnItemToDistribute(item, out var entry) ? (entry.Consumption, entry.ConsumptionItemCount) : (0, 0);

    /// <summary>Has reserved items brought here. Only while it is switched on.</summary>
    public void ImportItems(List<Item> items) => _importProject?.AddItems(items);

    /// <summary>Those that have arrived and those on their way.</summary>
    public int ReturnItemImportCount(ItemProperties item) =>
        Buildable.Inventory.ReturnCount(item, SubInventoryType.Import) + (_importProject?.ReturnItemCount(item) ?? 0);

    public void UpdateUnableToImport()
    {
        RemoveAllMalfunctions();
        foreach (var entry in ItemsToDistribute)
            if (entry.IsUnableToImport) SetMalfunction(ReturnItemMissingMalfunction(entry), entry.ItemProperties);
    }

    public PlaceableAlertProperties ReturnItemMissingMalfunction(ItemToDistribute entry) =>
        Array.Find(_itemMallfunctions, special => special.ItemProperties == entry.ItemProperties).Missing
        ?? _itemImportError
        ?? BuildableSettings.Current.ErrorItemsMissingProperties;

    protected override PlaceableAlertProperties ReturnIdleStatus()
    {
        var shared = BuildableSettings.Current;
        // Ripe crops drink nothing until their harvest has been fetched.
        var isRipe = Buildable.ReturnExtendable<DecorationSlots>() is { Decorations.Count: > 0 }
            && !ItemsToDistribute.Exists(static entry => entry.HasConsumers);
        return isRipe ? shared.StatusProducerHaulingItemstoStorageProperties
            : _importProject is { GeneralItems.Count: > 0 } or { Assignments.Count: > 0 }
                ? shared.StatusWaitingForResourcesProperties
            : _nothingToFeed;
    }

    ItemToDistribute GetOrAddEntry(ItemProperties item)
    {
        if (!TryReturnItemToDistribute(item, out var entry)) ItemsToDistribute.Add(entry = new(this, item));
        return entry;
    }

    void Refill(ItemToDistribute entry)
    {
        var isUnable = entry.IsRunningLow && ReturnItemImportCount(entry.ItemProperties) == 0 && !TryImport(entry);
        if (isUnable == entry.IsUnableToImport) return;
        entry.IsUnableToImport = isUnable;
        UpdateUnableToImport();
    }

    bool TryImport(ItemToDistribute entry)
    {
        var free = ResourceManager.CountAvailableItems(entry.ItemProperties);
        if (entry.ItemProperties.HasAnyTag(Item.Tags.Drink)) free = Math.Min(free, Provisions.CountSpare(Item.Tags.Drink));
        var count = Math.Min(entry.RefillItemCount, free);
        if (count < 1 || !ResourceManager.TryReserveItems(entry.ItemProperties, count, out var items)) return false;
        ImportItems(items);
        return true;
    }

    void PourDeliveries()
    {
        foreach (var entry in ItemsToDistribute)
            while (Buildable.Inventory.ReturnItem(entry.ItemProperties, SubInventoryType.Import)?.GiveUp() == true)
                entry.IncreaseAvailabe(UnitsPerItem);
    }

    void StopImportProject()
    {
        _importProject?.Stop(ProjectFlags.Cancelled);
        _importProject = null;
    }

    void OnDayEnded(GameEvent? gameEvent) => _dayEnded = true;

    void OnWeatherUpdated(GameEvent? gameEvent) => _weatherUpdated = true;
}
