namespace WrackleGame;

/// <summary>The items that belong to a project.</summary>
public sealed partial class Project
{
    /// <summary>Those that no drifter has taken on yet.</summary>
    public List<Item> GeneralItems { get; } = [];

    IEnumerable<ItemToHaul> ItemsToHaul => Assignments.SelectMany(assignment => assignment.ItemsToHaul);

    /// <summary>An item that belongs to queued work stays there.</summary>
    public void AddItem(Item item)
    {
        if (item.Project is { IsCommunityProject: true }) return;
        item.Project = this;
        GeneralItems.AddUnique(item);
    }

    public void AddItems(IEnumerable<Item> items)
    {
        foreach (var item in items) AddItem(item);
    }

    public void RemoveItem(Item item)
    {
        if (item.Project != this) return;
        foreach (var assignment in Assignments)
            if (assignment.RemoveItem(item)) break;
        item.Project = null;
        if (GeneralItems.Remove(item)) item.CancelReservation();
    }

    public void RemoveAllGeneralItems()
    {
        for (var i = GeneralItems.Count - 1; i >= 0; i--) RemoveItem(GeneralItems[i]);
    }

    public bool ContainsItem(Item item) =>
        GeneralItems.Contains(item)
        || Assignments.Exists(assignment => assignment.ReservedItem == item || assignment.ReturnIsItemToHaul(item));

    /// <summary>Those that have yet to arrive.</summary>
    public int ReturnItemCount(ItemProperties kind) =>
        GeneralItems.Count(item => item.Properties == kind)
        + ItemsToHaul.Count(load => load.Item.Properties == kind && load.State != ItemToHaul.HaulState.Finished);

    public Item.Tags ReturnAllItemTags() => GeneralItems
        .Concat(ItemsToHaul.Select(load => load.Item))
        .Aggregate(Item.Tags.Resource, (tags, item) => tags | item.Properties.Tags);

    /// <summary>Also gives up the room that is kept for them.</summary>
    void ReleaseGeneralItems()
    {
        foreach (var item in GeneralItems)
        {
            item.CancelReservation();
            item.UnreserveMoveToInventory();
            item.Project = null;
        }
        GeneralItems.Clear();
    }
}
