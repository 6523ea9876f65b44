/*
 * Starts one authored quest when triggered, and names it beforehand through `IQuestStarter`
 * without starting it.
 */
namespace WrackleGame;

public sealed class DialogueEventStartQuest : IDialogueEvent, IQuestStarter
{
    [Authored] QuestProperties _questProperties = null!;

    public QuestProperties QuestToStart => _questProperties;

    public void TriggerEvent(Dialogue? dialogue) => StoryManager.StartQuest(_questProperties, null);
}
