/*
 * Picks up what the drifter has already taken on, then claims and fetches one more of the
 * project's general items at a time until no claim succeeds, and last carries all that is in
 * transit to its goal.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Takes on the project's items one by one while it goes, so that those added meanwhile come along too.</summary>
public sealed class VariableHaulGeneralItems : ItemHandlingTask
{
    [Authored] public SubInventoryType InventoryList;

    /// <summary>The items go to the stores, and only those for which there is room.</summary>
    [Authored] public bool ReserveIncoming;

    public override TaskType Type => TaskType.VariableMoveItems;

    /// <summary>
    /// Uses only the project and the player's town, because the authored task that is asked has no
    /// _agent.
    /// </summary>
    public override ProjectBlocker ReturnBlockers(Project project) =>
        ReserveIncoming && !Community.PlayerCommunity!.Inventory.ReturnFitsAnyItem(project.GeneralItems)
            ? ProjectBlocker.SharableEmptyItemList
            : ProjectBlocker.None;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        yield return RunHaulStateCoroutine(ItemToHaul.HaulState.Pickup, AnimationEventType);
        while (TryReturnGeneralItemToHaul(out var itemToHaul))
        {
            if (itemToHaul.State == ItemToHaul.HaulState.Pickup)
                yield return IncrementItemToHaulState(itemToHaul, AnimationEventType);
            else
                Log.Error(
                    $"'{agent.Name}' added variable general item to haul '{itemToHaul.Item.Properties.LocalizedName}' for " +
                    $"project '{project.Properties.Name}' which should be in 'Pickup' state " +
                    $"but is in '{itemToHaul.State}' state");
        }
        yield return RunHaulStateCoroutine(ItemToHaul.HaulState.Transit, AnimationEventType);
    }

    bool TryReturnGeneralItemToHaul([NotNullWhen(true)] out ItemToHaul? itemToHaul)
    {
        itemToHaul = null;
        // With ReserveIncoming the search itself reserves room: it tries item after item and stops
        // at the first that gets a place. Without it, the first item is taken.
        var item = _project.GeneralItems.Find(
            next => !ReserveIncoming || _agent.Community!.ReserveIncomingItems(next, InventoryList));
        if (item is null) return false;
        if (_assignment.AddGeneralItemToHaul(out itemToHaul, item, InventoryList)) return true;
        // The search has already reserved room, which must be given back when the assignment
        // doesn't take the item.
        if (ReserveIncoming) item.UnreserveMoveToInventory();
        return false;
    }
}
