using System.Collections;

namespace WrackleGame;

/// <summary>Picks up every item that the drifter has taken on, then delivers them all.</summary>
public sealed class HaulItems : ItemHandlingTask
{
    public override TaskType Type => TaskType.HaulItems;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        yield return RunHaulStateCoroutine(ItemToHaul.HaulState.Pickup, AnimationEventType);
        yield return RunHaulStateCoroutine(ItemToHaul.HaulState.Transit, AnimationEventType);
    }
}
