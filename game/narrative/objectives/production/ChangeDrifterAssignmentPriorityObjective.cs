namespace WrackleGame;

/// <summary>Raise or lower any duty of any drifter.</summary>
public sealed class ChangeDrifterAssignmentPriorityObjective : QuestObjectiveBase
{
    public override void Initialize() =>
        CompleteOn<AgentEvent>(GameEventType.AgentAssignmentUpdated, news => news.Agent is not { IsTakingUpDuties: true });

    public override string GetNonLocalizedDescription() => "Change drifter assignment priority";
}
