/*
 * Records a drifter's assignment as references and plain values, and rebuilds it on a project that
 * has just been restored. Restore checks the record, makes a new assignment, gives it back its
 * flags, boat, landing and items, and registers it with the project before the drifter gets it.
 * Resume then starts the work in a coroutine once loading is over. An unusable item is left out
 * while the rest goes on, but a task index out of range throws.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>A drifter's part in a project, in a save. After loading it goes on with the task that it was in.</summary>
[Serializable]
public sealed class ProjectAssignmentPersistentData
{
    /// <summary>How far the item has come isn't saved: that shows from where it lies.</summary>
    [Serializable]
    public struct ItemToHaulData(ItemToHaul itemToHaul)
    {
        public PersistentReference<Item>.Reference? Item = itemToHaul.Item;
        public SubInventoryType TargetSubInventory = itemToHaul.TargetSubInventory;
        public bool IsGeneralItem = itemToHaul.IsGeneralListItem;
    }

    public PersistentReference<Agent>.Reference? Agent;
    public int TaskIndex;
    public ProjectAssignmentFlags Flags;
    public bool IsIdleProject;
    public ItemToHaulData[]? ItemsToHaul;
    readonly PersistentReference<Item>.Reference? _reservedItem;
    public PersistentReference<Boat>.Reference? Boat;
    public PersistentReference<MooringPoint>.Reference? ReservedDisembarkMooringPoint;
    public PersistentReference<LandmarkMooringPoint>.Reference? ReservedDisembarkLandmarkMooringPoint;

    public ProjectAssignmentPersistentData(ProjectAssignment assignment)
    {
        Agent = assignment.Agent;
        TaskIndex = assignment.ActiveTaskIndex;
        Flags = assignment.Flags;
        IsIdleProject = assignment.IsIdleProject;
        if (assignment.ItemsToHaul.Count > 0) ItemsToHaul = [.. assignment.ItemsToHaul.Select(load => new ItemToHaulData(load))];
        _reservedItem = assignment.ReservedItem;
        Boat = assignment.Boat;
        // The single reservation is tried as both types, and a cast that doesn't fit gives null.
        ReservedDisembarkMooringPoint = assignment.ReservedDisembarkMooringPoint as MooringPoint;
        ReservedDisembarkLandmarkMooringPoint = assignment.ReservedDisembarkMooringPoint as LandmarkMooringPoint;
    }

    public void Restore(Project project)
    {
        if (!Agent.TryReturn(out var agent))
        {
            Log.Error($"Unable to restore agent reference for a ProjectAssignement for project '{project.Properties}'");
            return;
        }
        // An index equal to the length is accepted: with five tasks 0 to 5 pass, and 6 throws.
        if (TaskIndex < 0 || TaskIndex > project.Properties.TaskQueue.Length)
            throw new PersistenceException($"'{project}' has no task {TaskIndex}");
        // Leaving before an assignment exists keeps project and drifter untouched. Only the items'
        // reservations are cancelled, so that they aren't held for work that won't go on.
        if (ItemsToHaul is { Length: > 0 } && !project.Properties.HandlesItems(TaskIndex))
        {
            Log.Error($"'{agent.Name}' has taken on items that '{project}' has no use for, and leaves that work");
            foreach (var load in ItemsToHaul)
                if (load.Item.TryReturn(out var item)) item.CancelReservation();
            return;
        }
        var assignment = new ProjectAssignment(project, agent, TaskIndex, IsIdleProject);
        assignment.SetFlags(Flags);
        if (Boat.TryReturn(out var boat))
        {
            assignment.RestoreBoat(boat);
            // A landing is reserved only along with a boat; without one the saved landing is
            // ignored.
            if (ReservedDisembarkLandmarkMooringPoint.TryReturn(out var landing))
                assignment.ReserveDisembarkMooringPoint(landing);
        }
        foreach (var load in ItemsToHaul ?? []) RestoreItemToHaul(assignment, load);
        if (_reservedItem.TryReturn(out var reserved)) assignment.RestoreReservedItem(reserved);
        // The project may refuse the assignment; the drifter then keeps what he had.
        if (!project.RestoreAssignment(assignment)) return;

        // A drifter holds one assignment. If two records name the same drifter, the one restored
        // later wins, and the former is stopped before its place is taken.
        if (agent.Assignment is { } former)
        {
            Log.Error($"'{agent.Name}' its assignment to project '{former.Project.Properties}' is stopped in favor of its " +
                $"assignment to project '{project.Properties}'", agent);
            former.Stop(ProjectFlags.BugFix | ProjectFlags.DoNotTryGoToTown);
        }
        agent.Assignment = assignment;
        agent.StartRoutine(Resume(assignment));
    }

    /// <summary>
    /// The order of the tests matters, as each relies on what those before it have established: a
    /// reference, then an item with an owner, then a place and a use for it. A load that fails one
    /// is skipped.
    /// </summary>
    static void RestoreItemToHaul(ProjectAssignment assignment, ItemToHaulData load)
    {
        var failure = $"Unable to restore ItemToHaul for '{assignment.Agent.Name}' working on project " +
            $"'{assignment.Project.Properties}' because the";
        if (load.Item is null) Log.Error($"{failure} items persistent reference is 'null'!");
        else if (!load.Item.TryReturn(out var item) || !item.Owner.Exists()) Log.Error($"{failure} item could not be restored!");
        else if (item.Owner.Get<WalkwayPonton>().Exists()) Log.Warning($"{failure} item was being hauled from WalkwayPonton!");
        else if (!assignment.Project.Properties.CanUse(item)) Log.Error($"{failure} item can't be consumed!");
        else if (HasLostItsStore(assignment, item, load.IsGeneralItem)) item.CancelReservation();
        else assignment.RestoreItemToHaul(item, load.TargetSubInventory, load.IsGeneralItem);
    }

    // The work's own target never asked for such an item; a hauler will look for another store.
    static bool HasLostItsStore(ProjectAssignment assignment, Item item, bool isGeneralItem)
    {
        var job = assignment.Project.Properties;
        // A general item needs a store if the job asks for general storage space, another item
        // unless the job only picks up. A boat or a reserved inventory meets that need. So an
        // ordinary item of a delivering job, with neither of them, has lost its store.
        var needsStore = isGeneralItem ? job.RequiresGeneralStorageSpace : !job.PickupOnly;
        return needsStore && !assignment.Boat.Exists() && !item.MoveToInventory.Exists();
    }

    // Drifters board their boats again at the end of the first frame; only then may their work go on.
    static IEnumerator Resume(ProjectAssignment assignment)
    {
        while (LoadingScreen.IsLoading) yield return null;
        assignment.Agent.UpdateActivity(Activity.Working);
        yield return null;
        yield return Wait.EndOfFrame;
        // The drifter may have been given other work during the waits, so an assignment that is no
        // longer his isn't started. One that can't start is stopped, so that he doesn't keep it
        // idly.
        if (assignment.Agent.Assignment == assignment && !assignment.Start()) assignment.Stop(ProjectFlags.BugFix);
    }
}
