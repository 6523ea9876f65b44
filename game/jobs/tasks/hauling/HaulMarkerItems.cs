/*
 * Works through the assignment's pickups one at a time, between a started and a stopped working
 * event, and books the outcome of each salvaged item in OnItemSalvaged.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Fishes the debris round a marker out of the water, which is dirty work.</summary>
public sealed class HaulMarkerItems : SalvageTaskBase
{
    public override TaskType Type => TaskType.SalvageMarker;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        AgentActionEvent.Dispatch(GameEventType.AgentActionStartedWorking, agent, Attribute);
        // Ends only when no item is left to pick up, so SalvageItem has to move each one out of
        // that state.
        while (_assignment.TryReturnItemToHaul(ItemToHaul.HaulState.Pickup, out var itemToHaul))
            yield return SalvageItem(itemToHaul);
        AgentActionEvent.Dispatch(GameEventType.AgentActionStoppedWorking, agent, Attribute);
    }

    protected override void OnItemSalvaged(Item salvagedItem)
    {
        ItemEvent.Dispatch(GameEventType.ItemSalvaged, salvagedItem);
        ReportWork(GameEventType.AgentActionSalvagedMarkerItem, salvagedItem, Attribute);
        _agent.Vitals.Pollution.Increase(salvagedItem.Properties.SalvagePollution);
    }
}
