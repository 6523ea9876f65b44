namespace WrackleGame;

/// <summary>A quest is open, and the player has pinned none.</summary>
public sealed class DialogueConditionQuestToPin : IDialogueCondition
{
    public bool IsMet() => StoryManager.TrackedQuest is not { QuestState: Quest.State.Started }
        && StoryManager.TryGetInstance(out var story) && story.ActiveQuests.Any(quest => quest.HasActiveVisibleObjectives());
}
