using System.Collections;

namespace WrackleGame;

/// <summary>Takes one armful from a landmark and steps back into the water with it.</summary>
public sealed class SalvageLandmarkSwim : SalvageTaskBase
{
    public override TaskType Type => TaskType.SalvageLandmarkSwim;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        while (_assignment.TryReturnItemToHaul(ItemToHaul.HaulState.Pickup, out var itemToHaul))
            yield return SalvageItem(itemToHaul);
        if (ReturnTargetMooringPoint().OrNull() is { } landing) yield return MoveToWater(landing);
    }

    protected override void OnItemSalvaged(Item salvagedItem) =>
        ReportWork(GameEventType.AgentActionSalvagedLandmarkItem, salvagedItem, Attribute);
}
