namespace WrackleGame;

/// <summary>Pin the quest that asks for it, and leave it pinned.</summary>
public sealed class PinQuestObjective : QuestObjectiveBase
{
    public override bool IsCompleted() => Quest is { Tracked: true };

    public override void Initialize() => Listen(GameEventType.QuestTracked, _ => ReportProgress());

    /// <summary>Another pin may still take its place, so it is never done for good.</summary>
    public override void SetCompleted(bool sendEvent)
    {
        if (sendEvent) ReportProgress();
    }

    public override string GetNonLocalizedDescription() => "Pin Quest";
}
