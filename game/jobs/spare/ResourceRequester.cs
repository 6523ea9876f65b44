/*
 * Adds up what an inventory wants of each kind of item, and lists the items that drifters have
 * taken on for it. Repeated requests for a kind share one entry. Callers register and remove the
 * assignments, whose loads are read afresh whenever the assigned items are asked for.
 */
namespace WrackleGame;

/// <summary>What an inventory asks for, and the drifters that are bringing it.</summary>
public sealed class ResourceRequester(Inventory inventory, AssignmentType assignmentType)
{
    readonly List<ProjectAssignment> _assignments = [];
    readonly List<Item> _assignedItems = [];

    public Inventory Inventory => inventory;
    public AssignmentType AssignmentType => assignmentType;
    public int Priority { get; set; }
    public List<CountedItemProperty> RequestedItems { get; } = [];

    /// <summary>The kinds stay listed, each with none wanted.</summary>
    public void Clear()
    {
        foreach (var request in RequestedItems) request.Amount = 0;
    }

    public void RequestItems(ItemProperties itemProperties, int amount)
    {
        // Asking for 3 and then 2 of a kind leaves one entry of 5. After Clear that entry stands
        // at 0, and a request for 4 makes it 4.
        if (RequestedItems.Find(request => request.ItemProperties == itemProperties) is { } known) known.Amount += amount;
        else RequestedItems.Add(new(itemProperties, amount));
    }

    public void RequestItems(IEnumerable<CountedItemProperty> countedItems)
    {
        foreach (var counted in countedItems) RequestItems(counted.ItemProperties, counted.Amount);
    }

    public void AddAssignment(ProjectAssignment assignment) => _assignments.Add(assignment);

    public void RemoveAssignment(ProjectAssignment assignment) => _assignments.Remove(assignment);

    /// <summary>The list is filled anew by each call: don't keep it.</summary>
    public List<Item> ReturnAssignedItems()
    {
        _assignedItems.Clear();
        // A load counts from the moment it is taken on, even before it is picked up, until it is
        // finished.
        _assignedItems.AddRange(_assignments
            .SelectMany(assignment => assignment.ItemsToHaul)
            .Where(load => load.State != ItemToHaul.HaulState.Finished)
            .Select(load => load.Item));
        return _assignedItems;
    }
}
