using System.Collections;

namespace WrackleGame;

/// <summary>Picks up every item that the drifter has taken on; a later task delivers them.</summary>
public sealed class PickupItems : ItemHandlingTask
{
    public override TaskType Type => TaskType.PickupItem;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project) =>
        RunHaulStateCoroutine(ItemToHaul.HaulState.Pickup, AnimationEventType);
}
