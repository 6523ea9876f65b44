using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A part of a landmark that is made of items, which drifters take out one by one.</summary>
public abstract class LandmarkInteractableWithComposition : LandmarkInteractable
{
    /// <summary>What it holds when full.</summary>
    [Authored] List<CountedItemProperty> _composition = [];
    /// <summary>What a drifter does for each item, and how often.</summary>
    [Authored] Activity _activity = Activity.ItemTaking;
    [Authored] int _animationCycles = 1;

    CompositionInventory? _compositionInventory;
    List<CountedItemProperty>? _variedComposition;

    /// <summary>None until it is first filled or restored.</summary>
    public Inventory? Inventory { get; private set; }

    /// <summary>Its own, or that of the variation that it shows.</summary>
    public List<CountedItemProperty> Composition { get => _variedComposition ?? _composition; protected set =>
        _variedComposition = value; }

    /// <summary>With how full it is, after each change.</summary>
    public Signal<float> CompositionUpdatedEvent { get; } = new();

    public override bool Validate() => _composition.TrueForAll(entry => entry.ItemProperties is not null);

    /// <summary>False when it has one already.</summary>
    public bool InstantiateInventory()
    {
        if (Inventory.Exists()) return false;
        Inventory = Add<Inventory>();
        Inventory.InitializeComposition(Composition);
        Inventory.CompositionUpdatedEvent.Add(OnCompositionUpdated);
        Inventory.InventoryType = InventoryType.Wrackle;
        (Inventory.TransferAnimationCycles, Inventory.Pickup) = (_animationCycles, _activity);
        _compositionInventory = Inventory.ReturnInventory(SubInventoryType.Composition) as CompositionInventory;
        return true;
    }

    /// <param name="composition">None fills it completely.</param>
    public void InitializeInventory(CountedItemProperty[]? composition)
    {
        if (InstantiateInventory()) Inventory!.FillComposition(composition);
    }

    public void RestoreInventory(InventoryPersistentData record)
    {
        if (InstantiateInventory()) record.Restore(Inventory!);
    }

    public void UpdateComposition(ItemProperties kind, int change)
    {
        if (TryReturnCompositionItem(kind, out var entry)) entry.Amount += change;
    }

    public bool TryReturnCompositionItem(ItemProperties kind, [NotNullWhen(true)] out CountedItemProperty? entry) =>
        (entry = Composition.Find(counted => counted.ItemProperties == kind)) is not null;

    public bool TryReturnItemCount(ItemProperties kind, out int count)
    {
        count = TryReturnCompositionItem(kind, out var entry) ? entry.Amount : 0;
        return entry is not null;
    }

    /// <summary>Sets each entry to how many of its kind nobody has reserved.</summary>
    public void PopulateCompositionCount(CountedItemProperty[] counts)
    {
        foreach (var entry in counts) entry.Amount = _compositionInventory?.ReturnItemCount(entry.ItemProperties) ?? 0;
    }

    public IReadOnlyList<Item> ReturnCompositionItems() => _compositionInventory?.ReturnAllItems() ?? [];

    /// <summary>What is left in it, counted.</summary>
    public CountedItemProperty[] ReturnComposition() =>
        [.. ReturnCompositionItems().CountBy(item => item.Properties)
            .Select(kind => new CountedItemProperty(kind.Key, kind.Value))];

    public List<CountedItemProperty> ReturnAssetComposition() => _composition;

    public int ReturnCompositionCapacity() => CountedItemProperty.ReturnTotalAmount(_composition);

    public float ReturnProgress() => _compositionInventory?.ReturnProgress() ?? 1;

    public bool ReturnIsEmpty() => ReturnCompositionItems().Count == 0;

    public void CountComposition(InventoryAuditor auditor) => auditor.CountItemProperties(_composition);

    public void CountItemsInComposition(InventoryAuditor auditor)
    {
        if (_compositionInventory is null) auditor.CountItemProperties(Composition);
        else auditor.CountInventory(_compositionInventory);
    }

    protected virtual void OnCompositionUpdated(float progress) => CompositionUpdatedEvent.Raise(progress);
}
