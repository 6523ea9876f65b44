using System.Collections;

namespace WrackleGame;

/// <summary>
/// Takes on and reserves a load of the project's items; for those bound for the stores it keeps room there first.
/// </summary>
public sealed class ReserveGeneralItemsToHaul : TaskBase
{
    [Authored] SubInventoryType _targetSubInventory = SubInventoryType.Storage;
    [Authored] ReserveFillInventory.SortingMethod _sortingMethod;

    public override TaskType Type => TaskType.ReserveGeneralItemsToHaul;

    public override void Initialize(ProjectAssignment assignment)
    {
        base.Initialize(assignment);
        if (!_agent.Inventory.ReturnIsEmpty(SubInventoryType.Storage))
            Log.Info($"Initializing items to transfer for agent '{_agent.Name}' assigned to project " +
                $"'{_project.Properties.Name}' that still has items in it's inventory!", _agent);
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        var needsRoom = _assignment.RequiresStorageSpace;
        foreach (var item in ReserveFillInventory.ReturnSortedGeneralItems(agent, project, _sortingMethod))
        {
            if (item.Project is { } owner && owner != project) continue;
            item.Reserve();
            var partition = _targetSubInventory;
            if (needsRoom && !TryReserveRoom(item, ref partition)) continue;
            if (_assignment.AddGeneralItemToHaul(item, partition)) continue;
            if (needsRoom) item.UnreserveMoveToInventory();
            yield break;
        }
    }

    /// <summary>An item that the drifter already carries may keep the room that it has.</summary>
    bool TryReserveRoom(Item item, ref SubInventoryType partition)
    {
        if (item.MoveToInventory.Exists())
        {
            if (item.Inventory != _assignment.ReturnTransitInventory())
                Log.Error("Cannot reserve storage space for an item that already has storage space reserved!", _agent);
            else if (item.TryGetMoveToSubInventoryType(out var kept))
            {
                partition = kept;
                return true;
            }
            item.UnreserveMoveToInventory();
        }
        return _agent.Community!.ReserveIncomingItems(item, partition);
    }
}
