namespace WrackleGame;

/// <summary>Adding and taking items, and keeping room for those on their way.</summary>
public sealed partial class Inventory
{
    public override bool AddItem(Item item, SubInventoryType subInventory = SubInventoryType.Storage) =>
        AddItem(item, PartitionFor(item.Properties, subInventory));

    /// <summary>A refused item lies in no inventory if the caller has taken it out of its last.</summary>
    public bool AddItem(Item item, SubInventory? subInventory)
    {
        if (subInventory?.Type == SubInventoryType.Storage) subInventory = PartitionFor(item.Properties, subInventory.Type);
        if (subInventory is null) return false;

        // An expected item passed the filter when its room was reserved, and it is in a drifter's hands by now.
        var isExpected = subInventory.HasIncomingItem(item);
        if (!isExpected && !PassesFilter(item.Properties, subInventory.Type))
        {
            if (subInventory.ReturnFreeCapacity() == 0) LogNoCapacity(item, subInventory);
            return false;
        }
        if (!subInventory.AddItem(item, ignoreCapacity: isExpected))
        {
            LogNoCapacity(item, subInventory);
            return false;
        }
        OnItemAdded(item, subInventory);
        return true;
    }

    public void AddItems(List<Item> items, SubInventoryType subInventoryType)
    {
        if (subInventoryType == SubInventoryType.Composition)
            throw new NotSupportedException("A composition is filled item by item, or with FillComposition.");
        foreach (var item in items) AddItem(item, subInventoryType);
    }

    /// <summary>Whatever the capacity and the filter say.</summary>
    public void RestoreItem(Item item, SubInventory subInventory)
    {
        if (subInventory.AddItem(item, ignoreCapacity: true)) OnItemAdded(item, subInventory);
    }

    public override Item? TakeItem(Item item)
    {
        if (ReturnInventory(item.SubInventory)?.TakeItem(item) is not { } taken) return null;
        OnInventoryUpdated();
        ItemTakenEvent.Raise(taken);
        return taken;
    }

    /// <summary>An item that the partition refuses is gone: building relies on a site's materials running out.</summary>
    public void MoveToSubInventory(Item item, SubInventoryType subInventory)
    {
        if (TakeItem(item) is { } taken) AddItem(taken, subInventory);
    }

    /// <summary>Puts a new item, or one that waits in Import, out to be fetched, whatever the capacity.</summary>
    public bool ExportItem(Item item)
    {
        if (Find(SubInventoryType.Export) is not { } export) return false;
        if (item.Inventory.Exists())
        {
            if (item.Inventory != this) return false;
            if (item.SubInventory == SubInventoryType.Export) return true;
            if (item.SubInventory != SubInventoryType.Import)
            {
                Log.Error("There is currently no behaviour implemented to export items stored in the " +
                    $"'{item.SubInventory}' subinventory", this);
                return false;
            }
            if (TakeItem(item) is null)
            {
                Log.Error($"Unable to take item '{item}' form '{Name}' its '{item.SubInventory}' subinventory", this);
                return false;
            }
        }
        RestoreItem(item, export);
        return true;
    }

    public void ExportItems(IEnumerable<Item> items)
    {
        foreach (var item in items) ExportItem(item);
    }

    /// <summary>Takes a free item of the kind without raising <see cref="ItemTakenEvent"/>.</summary>
    public Item? RemoveItem(ItemProperties itemProperties, SubInventoryType subInventory = SubInventoryType.Storage)
    {
        OnInventoryUpdated();
        return PartitionFor(itemProperties, subInventory)?.TakeItem(itemProperties);
    }

    /// <summary>A free item of the kind; nothing is taken.</summary>
    public Item? ReturnItem(ItemProperties itemProperties, SubInventoryType subInventory = SubInventoryType.Storage) =>
        PartitionFor(itemProperties, subInventory)?.ReturnItemFromProperties(itemProperties);

    /// <summary>Pass the partition that <see cref="ReturnCorrectItemSubInventory"/> chose.</summary>
    public bool ReserveIncomingItem(Item item, SubInventoryType type = SubInventoryType.Storage) =>
        ReserveIncomingItem(item, restore: false, type);

    /// <summary>Whatever the capacity and the filter say.</summary>
    public bool RestoreIncomingItem(Item item, SubInventoryType type) => ReserveIncomingItem(item, restore: true, type);

    public bool ReserveIncomingItem(Item item, bool restore, SubInventoryType subInventoryType)
    {
        if (item.MoveToInventory.Exists())
        {
            Log.Warning($"Trying to reserve inventory space for '{item}' which already has MoveToInventory assigned " +
                $"with '{item.MoveToInventory.Name}'", this);
            return true;
        }
        if (item.Inventory == this && item.SubInventory == subInventoryType) return false;
        if (subInventoryType is not (SubInventoryType.Storage or SubInventoryType.Composition or SubInventoryType.Liquid))
        {
            Log.Error($"Reserving incomings for subinventory '{subInventoryType}' is currently not supported!", this);
            return false;
        }
        if (Find(subInventoryType) is not { } partition)
        {
            Log.Error($"Unable to reserve incomings for '{Name}->{subInventoryType}', it has not been added", this);
            return false;
        }
        var alwaysFits = restore || item.IsQuestItem;
        if (!alwaysFits && !(partition.ReturnHasCapacity() && PassesFilter(item.Properties, subInventoryType))) return false;
        if (!partition.AddIncomingItem(item)) return false;
        item.MoveToInventory = this;
        OnInventoryUpdated();
        return true;
    }

    public bool UnreserveIncomingItem(Item item)
    {
        if (!TryGetIncomingItemReservedSubInventoryType(out var type, item)) return false;
        item.MoveToInventory = null;
        Find(type)!.RemoveIncomingItem(item);
        OnInventoryUpdated();
        return true;
    }

    public bool TryGetIncomingItemReservedSubInventoryType(out SubInventoryType subInventoryType, Item item)
    {
        foreach (var partition in _subInventories)
        {
            subInventoryType = partition.Type;
            if (partition.HasIncomingItem(item)) return true;
        }
        subInventoryType = SubInventoryType.Storage;
        return false;
    }

    public bool ReturnAcceptsItem(ItemProperties item) => !Storage.Exists() || Storage.AcceptsItem(item);

    public bool ReturnAcceptsTag(Item.Tags tag) => !Storage.Exists() || Storage.AcceptsTags(tag);

    /// <summary>A store keeps liquids apart; a drifter or a boat doesn't.</summary>
    public SubInventoryType ReturnCorrectItemSubInventory(Item item, SubInventoryType subInventory) =>
        Redirect(item.Properties, subInventory);

    public bool FitsInInventory(Item item, SubInventoryType subInventory = SubInventoryType.Storage)
    {
        if (item.MoveToInventory == this) return true;
        return PassesFilter(item.Properties, subInventory)
            && PartitionFor(item.Properties, subInventory)?.ReturnHasCapacity() == true;
    }

    /// <summary>Each entry alone, not their sum: a recipe may make more in all than its producer can hold.</summary>
    public bool FitsInInventory(
        IReadOnlyList<CountedItemProperty> countedItemProperties, SubInventoryType subInventoryType = SubInventoryType.Storage)
    {
        for (var i = 0; i < countedItemProperties.Count; i++)
        {
            var counted = countedItemProperties[i];
            if (subInventoryType == SubInventoryType.Storage && !ReturnAcceptsItem(counted.ItemProperties)) return false;
            if (PartitionFor(counted.ItemProperties, subInventoryType)?.CanAddCountedItemProperties(counted) != true)
                return false;
        }
        return true;
    }

    void OnItemAdded(Item item, SubInventory subInventory)
    {
        item.SetInventory(this, subInventory.Type);
        if (subInventory.RemoveIncomingItem(item)) item.MoveToInventory = null;
        // The town counts what is in the hands of a drifter who brings it there.
        else if (Type == InventoryType.Agent) item.MoveToInventory.OrNull()?.OnInventoryUpdated();
        if (IsStock(subInventory.Type)) Community.PlayerCommunity?.AddFoundItem(item.Properties);
        OnInventoryUpdated();
    }

    static bool IsStock(SubInventoryType type) => type is SubInventoryType.Storage or SubInventoryType.Liquid;

    // The filter is about stock: a tank still takes the materials of its own upgrade.
    bool PassesFilter(ItemProperties kind, SubInventoryType type) => !IsStock(type) || ReturnAcceptsItem(kind);

    SubInventoryType Redirect(ItemProperties kind, SubInventoryType type) =>
        type == SubInventoryType.Storage && Type == InventoryType.Storage && kind.IsLiquid ? SubInventoryType.Liquid : type;

    // Asking a dry store about water is no fault of the caller's, so that lack isn't logged.
    SubInventory? PartitionFor(ItemProperties kind, SubInventoryType type) =>
        Redirect(kind, type) == type ? ReturnInventory(type) : Find(SubInventoryType.Liquid);

    void LogNoCapacity(Item item, SubInventory partition) =>
        Log.Error($"Unable to add item {item} to {partition.Type}. No capacity available and no capacity was reserved!", this);
}
