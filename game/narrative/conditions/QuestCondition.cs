namespace WrackleGame;

/// <summary>A question about how far one quest has come.</summary>
public abstract class QuestCondition : IScenarioTriggerableCondition
{
    [Authored("quest")] protected QuestProperties _questProperties = null!;

    public abstract bool IsMet();
}

/// <summary>It has been explained, and watches what the player does.</summary>
public sealed class QuestActiveCondition : QuestCondition
{
    public override bool IsMet() =>
        StoryManager.TryGetQuest(_questProperties, out var quest) && quest.Objectives is { IsStarted: true };
}

public sealed class QuestActiveOrCompletedCondition : QuestCondition
{
    public override bool IsMet() => StoryManager.IsQuestActiveOrCompleted(_questProperties);
}

public sealed class QuestCompletedCondition : QuestCondition
{
    public override bool IsMet() => StoryManager.IsQuestCompleted(_questProperties);
}

/// <summary>A quest that has failed counts as not started.</summary>
public sealed class QuestNotStartedCondition : QuestCondition
{
    public override bool IsMet() => !StoryManager.IsQuestActiveOrCompleted(_questProperties);
}
