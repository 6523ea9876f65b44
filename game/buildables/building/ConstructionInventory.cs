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

    /// <summary>Loose or built in.</summary>
    public static List<Item> ListMaterials(this Inventory inventory) =>
        [.. inventory.ListItems(SubInventoryType.Resources), .. inventory.ListItems(SubInventoryType.Composition)];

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

    /// <summary>What lies in that part, if there is one, joins the loose materials and goes home with them.</summary>
    public static void Loosen(this Inventory inventory, SubInventoryType type)
    {
        if (!inventory.HasSubInventory(type)) return;
        foreach (var item in inventory.ListItems(type)) item.Project?.RemoveItem(item);
        inventory.MoveAllItems(type, SubInventoryType.Resources);
    }

    /// <summary>Undoes <see cref="Loosen"/>: builders could do nothing with more than is required.</summary>
    public static void PutBackSurplus(this Inventory inventory, CountedItemProperty[] required, SubInventoryType type)
    {
        if (!inventory.HasSubInventory(type)) return;
        foreach (var item in inventory.ListItems(SubInventoryType.Resources))
        {
            var present = inventory.ReturnCount(item.Properties, SubInventoryType.Resources, includeReserved: true) +
                inventory.ReturnCount(item.Properties, SubInventoryType.Composition, includeReserved: true);
            var needed = required.Where(entry => entry.ItemProperties == item.Properties).Sum(entry => entry.Amount);
            if (present > needed) Move(item, inventory, inventory, type);
        }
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
