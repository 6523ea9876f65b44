/*
 * Compares the number of rescued agents with an authored count, for equality unless another
 * comparison is chosen.
 */
namespace WrackleGame;

public sealed class DialogueConditionSavedDriftersCount : IDialogueCondition
{
    [Authored] int _count;
    [Authored] ComparisonType _comparisonType = ComparisonType.Equal;

    public bool IsMet() =>
        GameStatsManager.GetActorStat(ActorType.Agent, ActorStat.RescuedCount).Compare(_comparisonType, _count);
}
