/*
 * Answers what can be hauled from the landmark's heaps, for whom and in which order. Nearly all of
 * it rests on two sources. ReturnSalvageableItems collects the actual items of heaps that are in
 * the scene, into a pooled list that the caller must dispose of. The auditors count by kind
 * instead, and fall back on the remembered contents of heaps that are out of the scene. Ticks
 * matter for the first only when asked for, and never for the counts.
 */
namespace WrackleGame;

// What the salvaging drifters ask.
public sealed partial class LandmarkActionSalvage
{
    public IEnumerable<ItemProperties> WaitingKinds
    {
        get
        {
            using var items = ReturnSalvageableItems(includeReserved: false, markedForSalvageOnly: true);
            // Copied out before the pooled list is disposed of on return. A kind appears once per
            // item, so two planks give it twice.
            return [.. items.Select(item => item.Properties)];
        }
    }

    /// <summary>The caller disposes of the list.</summary>
    public ListPool<Item>.List ReturnSalvageableItems(bool includeReserved, bool markedForSalvageOnly)
    {
        var items = ListPool<Item>.Get();
        foreach (var category in Categories)
        {
            if (markedForSalvageOnly && !category.MarkedForSalvage) continue;
            // A heap without an instance or inventory adds nothing, so on a distant landmark the
            // list is empty although the heaps may still hold something.
            foreach (var member in category.Members)
                member.Instance.OrNull()?.Inventory.OrNull()?.ReturnAllItems(SubInventoryType.Composition,
                    items, includeReserved);
        }
        return items;
    }

    /// <summary>Whether some is left. One that the town has never been near is taken to hold whatever its kind does.</summary>
    public bool MayHold(ItemProperties kind) => Categories.Count == 0
        || Categories.Exists(category => category.ReturnItemsLeft().Exists(goods => goods.Kind == kind && goods.Left > 0));

    /// <summary>Of which something is left that the town can't take yet.</summary>
    public IEnumerable<LandmarkSalvageableCategory> KindsBeyondMeans => Categories
        .Where(category => !category.IsWithinMeans && category.ReturnItemsLeft().Exists(static goods => goods.Left > 0))
        .Select(category => category.CategoryAsset!);

    /// <summary>Of every category that the town can take, ticked or not. The next call overwrites the list.</summary>
    public List<InventoryAuditor.CountedItem> ReturnCountedSalvageableItems()
    {
        // Without the reset the counts of the previous call would be added to these. The auditor
        // is the action's own, so counts made with the global one don't disturb it.
        _auditor.Reset();
        foreach (var category in Categories) category.CountSalvageableItems(_auditor);
        return _auditor.CountedItems;
    }

    public bool ReturnIsSalvageableItem(Item item) => ReturnCategoryOf(item) is { MarkedForSalvage: true };

    public bool ReturnIsSalvageableItem(ItemProperties kind)
    {
        // Reserved items count here: the question is whether the kind belongs to the salvage, not
        // whether one is free to take.
        using var items = ReturnSalvageableItems(includeReserved: true, markedForSalvageOnly: true);
        return items.Exists(item => item.Properties == kind);
    }

    public bool ReturnHasSalvageableItems(Project project, Agent agent)
    {
        // A full drifter is turned away before any list is gathered. After that, one item that
        // fits at home is enough, and a project that needs no general storage skips that test.
        if (agent.Inventory.ReturnIsFull(SubInventoryType.Storage)) return false;
        using var items = ReturnSalvageableItems(includeReserved: false, markedForSalvageOnly: true);
        if (items.Count == 0) return false;
        return !project.Properties.RequiresGeneralStorageSpace || agent.Community!.Inventory.ReturnFitsAnyItem(items);
    }

    /// <summary>
    /// Categories that aren't marked don't hold it up: with three of them and only one marked,
    /// emptying that one is enough. With none marked it is true as well.
    /// </summary>
    public bool ReturnIsSalvaged() => Categories.TrueForAll(category => !category.MarkedForSalvage || category.IsCompleted);

    public float ReturnSalvageItemExperience(Item item) => ReturnCategoryOf(item)?.CategoryAsset?.SalvageItemExperience ?? 0;

    /// <summary>The heap that is the shortest walk from the landing first.</summary>
    public void PopulateItemsToHaul(ProjectAssignment assignment)
    {
        using var items = ReturnSalvageableItems(includeReserved: false, markedForSalvageOnly: true);
        ReserveFillInventory.SortedItemsByDistanceFromMooringpoint(assignment.Agent, assignment.Project, items);
        foreach (var item in items)
        {
            // An item without room at home is passed over, as a later one of another kind may
            // still fit. A refusal by AddItemToHaul ends the search instead.
            if (assignment.RequiresStorageSpace && !assignment.HasRoomAtHome(item)) continue;
            if (!assignment.AddItemToHaul(item, SubInventoryType.Storage)) return;
        }
    }

    /// <summary>Of what is ticked: room for the rest helps nobody.</summary>
    public ProjectBlocker ReturnProjectBlockers(Project project)
    {
        using var items = ReturnSalvageableItems(includeReserved: false, markedForSalvageOnly: true);
        // Tested before the storage, so that an empty list is reported as such and not as a lack
        // of room.
        if (items.Count == 0) return ProjectBlocker.SharableEmptyItemList;
        var needsRoom = project.Properties.RequiresGeneralStorageSpace;
        return needsRoom && !Community.PlayerCommunity!.Inventory.ReturnFitsAnyItem(items)
            ? ProjectBlocker.StorageSpace
            : ProjectBlocker.None;
    }

    public int PopulateItemList(Itemlist itemList)
    {
        var slots = 0;
        // The slot number rises only when a kind is really added, which leaves no gaps. Unreserved
        // counts of 3, 0 and 5 fill slots 0 and 1 and return 2, if both are accepted.
        foreach (var kind in ReturnCountedSalvageableItems())
            if (kind.UnreservedCount > 0 && itemList.TryAddUniqueItemSlot(slots, kind.ItemProperties)) slots++;
        return slots;
    }

    public void ToggleItemFilter(ItemProperties itemProperties) => Flip(ItemFilter, itemProperties);

    public bool ReturnIsItemFilterToggled(ItemProperties itemProperties) => ItemFilter.GetValueOrDefault(itemProperties);

    static void Flip(Dictionary<ItemProperties, bool> filter, ItemProperties kind)
    {
        // Only kinds already in the filter are flipped. An unknown one is neither added nor
        // reported, and reads as false.
        if (filter.TryGetValue(kind, out var isAccepted)) filter[kind] = !isAccepted;
    }

    Category? ReturnCategoryOf(Item item)
    {
        // Found by the inventory in which the item lies now, so one that a drifter has already
        // picked up belongs to no category and gives null.
        foreach (var member in _salvageables)
            if (member.Instance.Exists() && item.Inventory == member.Instance.Inventory) return member.Category;
        return null;
    }
}
