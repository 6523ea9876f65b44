using System.Collections;

namespace WrackleGame;

/// <summary>Goes from fish to fish and catches each that the drifter has taken on. It trains nothing.</summary>
public sealed class Fishing : ItemHandlingTask
{
    public override TaskType Type => TaskType.Fishing;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        while (_assignment.TryReturnItemToHaul(ItemToHaul.HaulState.Pickup, out var fish))
        {
            if (fish.TryDropLostItem()) continue;
            yield return MoveAgentCoroutine(fish.MoveToTarget);
            yield return fish.IncrementStateCoroutine(AnimationEventType, DrifterAttributes.AttributeType.None);
            // The work has lost its target and is about to be stopped; until then this loop must not spin.
            if (fish.State == ItemToHaul.HaulState.Pickup) yield return null;
        }
    }
}
