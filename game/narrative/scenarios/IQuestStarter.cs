namespace WrackleGame;

/// <summary>Content that starts a quest. The content check finds the quests that nothing starts.</summary>
public interface IQuestStarter
{
    QuestProperties? QuestToStart { get; }
}
