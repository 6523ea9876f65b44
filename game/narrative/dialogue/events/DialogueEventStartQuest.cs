namespace WrackleGame;

public sealed class DialogueEventStartQuest : IDialogueEvent
{
    [Authored] QuestProperties _questProperties = null!;

    public void TriggerEvent(Dialogue? dialogue) => StoryManager.StartQuest(_questProperties, null);
}
