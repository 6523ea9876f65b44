namespace WrackleGame;

/// <summary>Raise or lower any duty of any drifter.</summary>
public sealed class ChangeDrifterAssignmentPriorityObjective : QuestObjectiveBase
{
    public override void Initialize() => CompleteOn(GameEventType.AgentAssignmentUpdated);

    public override string GetNonLocalizedDescription() => "Change drifter assignment priority";
}
