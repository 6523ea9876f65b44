namespace WrackleGame;

/// <summary>
/// The materials of a building or decoration: loose ones lie in Resources, those that are built in in the Composition.
/// </summary>
public static class ConstructionInventory
{
    /// <summary>What is neither built in nor lying ready.</summary>
    public static List<CountedItemProperty> ReturnMissingMaterials(this Inventory inventory, CountedItemProperty[] required)
    {
        List<CountedItemProperty> missing = [];
        foreach (var entry in required)
        {
            var present = inventory.ReturnCount(entry.ItemProperties, SubInventoryType.Resources, includeReserved: false) +
                inventory.ReturnCount(entry.ItemProperties, SubInventoryType.Composition, includeReserved: true);
            if (present < entry.Amount) missing.Add(new(entry.ItemProperties, entry.Amount - present));
        }
        return missing;
    }

    /// <summary>A copy of the list, so that the items can be moved while it is walked.</summary>
    public static List<Item> ListItems(this Inventory inventory, SubInventoryType type, bool includeReserved = true)
    {
        List<Item> items = [];
        inventory.ReturnAllItems(type, items, includeReserved);
        return items;
    }

    public static void MoveAllItems(this Inventory inventory, SubInventoryType from, SubInventoryType to,
        bool includeReserved = true)
    {
        foreach (var item in inventory.ListItems(from, includeReserved)) Move(item, inventory, inventory, to);
    }

    /// <summary>Completes the moves that builders had begun.</summary>
    public static void MoveReservedResources(this Inventory inventory, SubInventoryType from, SubInventoryType to)
    {
        foreach (var item in inventory.ListItems(from))
            if (item.IsReserved) Move(item, inventory, inventory, to);
    }

    /// <summary>Haulers who have not yet picked up the loose materials that they came for leave them.</summary>
    public static void KeepLooseMaterials(this Inventory inventory)
    {
        foreach (var item in inventory.ListItems(SubInventoryType.Resources)) item.Project?.RemoveItem(item);
    }

    /// <summary>Everything of that part goes into the same part of the other inventory.</summary>
    public static void HandOverItems(this Inventory inventory, SubInventoryType type, Inventory receiver)
    {
        foreach (var item in inventory.ListItems(type)) Move(item, inventory, receiver, type);
    }

    static void Move(Item item, Inventory source, Inventory receiver, SubInventoryType type)
    {
        if (item.IsReserved) item.CancelReservation();
        if (source.TakeItem(item) is not { } taken) return;
        // What the composition has no place for stays loose rather than getting lost.
        if (!receiver.AddItem(taken, type)) receiver.AddItem(taken, SubInventoryType.Resources);
    }
}
