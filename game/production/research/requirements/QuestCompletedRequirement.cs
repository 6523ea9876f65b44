namespace WrackleGame;

/// <summary>The story has come so far.</summary>
public sealed class QuestCompletedRequirement : TechTreeRequirement
{
    [Authored] QuestProperties _questProperties = null!;

    public override GameEventType? UpdateGUIEvent => GameEventType.QuestCompleted;

    public override bool IsMet() => StoryManager.IsQuestCompleted(_questProperties);

    public override string GetText() => OnlyInStory ?? Provider?.Describe() ?? "";
}
