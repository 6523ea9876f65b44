namespace WrackleGame;

/// <summary>The story has come so far.</summary>
public sealed class QuestCompletedRequirement : TechTreeRequirement
{
    [Authored] QuestProperties _questProperties = null!;

    public override GameEventType? UpdateGUIEvent => GameEventType.QuestCompleted;

    protected override bool NeedsStory => true;

    public override bool IsMet() => StoryManager.IsQuestCompleted(_questProperties);

    protected override string Describe() => Provider?.Describe() ?? "";
}
