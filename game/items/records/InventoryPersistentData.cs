namespace WrackleGame;

/// <summary>
/// An inventory in a save. Items are written where they lie; room that waits for an item names it by its number, which is known
/// only when all inventories are captured, and resolved only when all are restored.
/// </summary>
[Serializable]
public sealed class InventoryPersistentData
{
    sealed class Operation
    {
        public readonly List<InventoryPersistentData> RestoredInventories = [];
        public readonly Signal PopulateReferences = new(), RestoreReferences = new();
    }

    static readonly PerProcess<Operation> Current = new(() => new());

    readonly SubInventoryPersistentData[]? _subInventories;

    // The older layout, with two fields for each partition: read when there are no partition records, never written.
    public ItemPersistentData[]? Storage;
    public int[]? IncomingStorage;
    public ItemPersistentData[]? Composition;
    public int[]? IncomingComposition;
    public ItemPersistentData[]? Resources;
    public int[]? IncomingResources;
    public ItemPersistentData[]? Import;
    public int[]? IncomingImport;
    public ItemPersistentData[]? Export;
    public int[]? IncomingExport;
    public ItemPersistentData[]? Liquid;
    public int[]? IncomingLiquid;

    [NonSerialized] Inventory? _instance;

    public InventoryPersistentData(Inventory? inventory)
    {
        if (inventory.Exists())
            _subInventories = [.. inventory.SubInventories.Select(one => new SubInventoryPersistentData(one))];
    }

    internal static Signal PopulateReferencesEvent => Current.Value.PopulateReferences;

    internal static Signal RestoreReferencesEvent => Current.Value.RestoreReferences;

    (SubInventoryType Type, ItemPersistentData[]? Items, int[]? Incoming)[] OlderLayout =>
    [
        (SubInventoryType.Storage, Storage, IncomingStorage),
        (SubInventoryType.Composition, Composition, IncomingComposition),
        (SubInventoryType.Resources, Resources, IncomingResources),
        (SubInventoryType.Import, Import, IncomingImport),
        (SubInventoryType.Export, Export, IncomingExport),
        (SubInventoryType.Liquid, Liquid, IncomingLiquid),
    ];

    public static void InitialzeSavedInventories() => PopulateReferencesEvent.Clear();

    public static void InitializeRestoredInventories()
    {
        Current.Value.RestoredInventories.Clear();
        RestoreReferencesEvent.Clear();
    }

    public static void PopulateAllReferences() => PopulateReferencesEvent.RaiseAndClear();

    public static void RestoreAllReferences()
    {
        foreach (var record in Current.Value.RestoredInventories)
        {
            record.RestoreReferences();
            record._instance = null;
        }
        Current.Value.RestoredInventories.Clear();
        RestoreReferencesEvent.RaiseAndClear();
    }

    /// <summary>
    /// After the owner has added its own partitions, which keep their capacities; the others come back unbounded.
    /// </summary>
    public void Restore(Inventory inventory)
    {
        if (_subInventories is null)
            foreach (var (type, items, _) in OlderLayout) RestoreList(inventory, type, items ?? []);
        else
            foreach (var partition in _subInventories) partition.Restore(inventory);
        // A landmark that the town sails back to is restored too, and no end of a load would take it off the list.
        if (PersistenceLifeCycle.State != PersistenceState.Loading) return;
        _instance = inventory;
        Current.Value.RestoredInventories.Add(this);
    }

    /// <summary>What a saved partition holds, without making its items.</summary>
    public CountedItemProperty[]? ReturnCountedItems(SubInventoryType subInventoryType)
    {
        if (_subInventories?.Find(partition => partition.SubInventoryType == subInventoryType) is { } saved)
            return ReturnCountedItems(saved.Items);
        if (_subInventories is null && subInventoryType == SubInventoryType.Composition) return ReturnCountedItems(Composition);
        Log.Exception(new NotSupportedException($"The saved inventory has no '{subInventoryType}' to count."));
        return null;
    }

    /// <summary>
    /// In the order in which the kinds first appear. Kinds that the game no longer has are logged and left out.
    /// </summary>
    public static CountedItemProperty[] ReturnCountedItems(ItemPersistentData[]? items)
    {
        var counted = new List<CountedItemProperty>();
        foreach (var (index, amount) in (items ?? []).CountBy(item => item.PropertiesIndex))
        {
            if (PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind))
                counted.Add(new(kind, amount));
            else Log.Error("Unable to count ItemPersistentData, because ItemProperties could not be restored!");
        }
        return [.. counted];
    }

    void RestoreReferences()
    {
        if (_subInventories is not null || !_instance.Exists()) return;
        foreach (var (type, _, incoming) in OlderLayout)
        {
            using var items = ItemPersistentData.ToItems(incoming);
            foreach (var item in items ?? Enumerable.Empty<Item>()) _instance.RestoreIncomingItem(item, type);
        }
    }

    static void RestoreList(Inventory inventory, SubInventoryType type, ItemPersistentData[] records)
    {
        inventory.GetOrAddSubInventory(type);
        var restored = records.Count(record =>
            record.TryRestore(type != SubInventoryType.Composition, inventory, type, out var item)
                && inventory.AddItem(item, type));
        if (restored < records.Length) Log.Warning("Not all items could be restored to inventory: " + inventory.Name, inventory);
    }
}
