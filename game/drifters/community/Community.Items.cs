namespace WrackleGame;

/// <summary>Where a community keeps its items, and who has a claim on them.</summary>
public sealed partial class Community
{
    readonly List<IItemReserver> _itemReservers = [];

    public List<Storage> Storages { get; } = [];
    public HashSet<ItemProperties> FoundItems { get; } = [];

    public void AddStorage(Storage storage)
    {
        if (Storages.AddUnique(storage)) Inventory?.AddStorage(storage);
    }

    public void RemoveStorage(Storage storage)
    {
        if (Storages.Remove(storage)) Inventory?.RemoveStorage(storage);
    }

    public void AddItemReserver(IItemReserver reserver) => _itemReservers.Add(reserver);

    public void RemoveItemReserver(IItemReserver reserver) => _itemReservers.Remove(reserver);

    public void AddFoundItem(ItemProperties kind)
    {
        if (FoundItems.Add(kind)) new FoundItemPropertiesEvent(GameEventType.NewItemDiscovered, kind, this).Dispatch();
    }

    /// <summary>Without telling anybody of a discovery.</summary>
    public void AddFoundItems(IEnumerable<ItemProperties> kinds) => FoundItems.UnionWith(kinds);

    public List<Storage> ReturnAvailableStorages(Item item) =>
        Storages.FindAll(storage => IsFinished(storage.Buildable) && storage.FitsItem(item));

    /// <summary>Saves what would go with its place, without a hauler. Nothing happens when no store has room.</summary>
    public void TakeIn(Item item)
    {
        if (ReturnAvailableStorages(item) is [var store, ..] && item.TakeFromInventory()) store.Inventory.AddItem(item);
    }

    public bool SpawnItemToAvailableStorage(ItemProperties itemProperties)
    {
        var item = new Item(itemProperties);
        if (ReturnAvailableStorages(item) is not [var storage, ..])
        {
            Log.Error($"Could not spawn {itemProperties.Name} as there are no available storages.");
            return false;
        }
        ResourceManager.SpawnItemToInventory(storage.Buildable.Inventory, item);
        return true;
    }

    /// <summary>Keeps room in the nearest store that takes the item; a store's priority counts as so much distance.</summary>
    public bool ReserveIncomingItems(Item item, SubInventoryType subInventoryType = SubInventoryType.Storage)
    {
        var place = item.Owner!.Transform.Position;
        return Storages
            .OrderBy(storage => Vector3.Distance(storage.Transform.Position, place) + (int)storage.Priority)
            .Any(storage => storage.ReserveIncomingItem(item));
    }

    public void ReserveIncomingItems(IEnumerable<Item> items, List<Item> incoming, SubInventoryType subInventoryType) =>
        incoming.AddRange(items.Where(item => ReserveIncomingItems(item, subInventoryType)));

    public bool ReturnIsProjectItem(Item item) =>
        item.Project is not null
        || item.MoveToInventory.Exists() && item.MoveToInventory.Get<Decoration>().Exists()
        || Projects.Exists(project => project.ContainsItem(item))
        || Agents.Exists(agent => agent.Vitals.Exists() && agent.Vitals.IsProjectItem(item))
        || _itemReservers.Exists(reserver => reserver.HasItemReserved(item));

    public void UnreserveStuckItems(Inventory inventory, SubInventoryType subInventoryType)
    {
        using var items = ListPool<Item>.Get();
        inventory.ReturnAllItems(subInventoryType, items, true);
        UnreserveStuckItem(items);
    }

    public void UnreserveStuckItems(SubInventory subInventory)
    {
        using var items = ListPool<Item>.Get();
        subInventory.ReturnAllItems(items, true);
        UnreserveStuckItem(items);
    }

    /// <summary>Frees what is reserved for nobody, which would otherwise be out of the player's reach for good.</summary>
    public void UnreserveStuckItem(List<Item> items)
    {
        foreach (var item in items)
        {
            if (!item.IsReserved || ReturnIsProjectItem(item)) continue;
            Log.Error(
                $"Item '{item.Properties.LocalizedName}' stored in '{item.Inventory}' is reserved, but is not linked to any " +
                $"project in Community '{Name}' and appears to be stuck. Unreserving the item.");
            item.CancelReservation();
        }
    }

    /// <summary>The stores announce their changes now, and not after the frame.</summary>
    public void ForceStorageLateUpdate()
    {
        foreach (var storage in Storages.ToArray()) storage.Buildable.Inventory.LateUpdate();
    }
}
