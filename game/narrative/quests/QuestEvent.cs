/*
 * Tells the rest of the game about changes to a quest or an objective. Each static method builds
 * one event and dispatches it at once, carrying either the quest or the objective.
 */
namespace WrackleGame;

/// <summary>About a quest, or about one objective.</summary>
public sealed class QuestEvent(GameEventType eventType, Quest? quest, IQuestObjective? objective = null) : GameEvent(eventType)
{
    /// <summary>
    /// Null for QuestObjectiveUpdated; listeners reach the quest through the objective there.
    /// </summary>
    public Quest? Quest => quest;
    /// <summary>
    /// Null in events sent through the static Dispatch, which passes only a quest.
    /// </summary>
    public IQuestObjective? Objective => objective;

    public static void Dispatch(GameEventType type, Quest quest) => new QuestEvent(type, quest).Dispatch();

    public static void DispatchQuestObjectiveUpdatedEvent(IQuestObjective objective) =>
        new QuestEvent(GameEventType.QuestObjectiveUpdated, null, objective).Dispatch();

    public static void DispatchQuestStarted(Quest quest) => Dispatch(GameEventType.QuestStarted, quest);

    public static void DispatchQuestUpdated(Quest quest) => Dispatch(GameEventType.QuestUpdated, quest);

    public static void DispatchQuestCompleted(Quest quest) => Dispatch(GameEventType.QuestCompleted, quest);

    public static void DispatchQuestFailed(Quest quest) => Dispatch(GameEventType.QuestFailed, quest);
}
