using System.Collections;

namespace WrackleGame;

/// <summary>Eats or drinks the items that the drifter has taken on, each where it lies.</summary>
public sealed class ConsumeItem : TaskBase
{
    /// <summary>Seconds an item.</summary>
    [Authored] public float Duration = 3;

    public override TaskType Type => TaskType.ConsumeItem;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        while (_assignment.TryReturnItemToHaul(ItemToHaul.HaulState.Pickup, out var meal))
        {
            if (meal.TryDropLostItem()) continue;
            yield return MoveAgentCoroutine(meal.MoveToTarget);
            agent.UpdateActivity(ItemSettings.Current.GetConsumeActivity(meal.Item));
            for (var time = 0f; time < Duration; time += Clock.Delta) yield return null;
            if (meal.TryDropLostItem()) continue;
            agent.Vitals.ConsumeItem(meal.Item);
            meal.Remove();
        }
    }
}
