/*
 * Records which quests have started, wait or are completed, and opens the panels that begin and
 * end a game. The static methods reach the current manager through GameManager; without one,
 * queries answer false or empty and changes are dropped. A pending quest moves to the started ones
 * when its giver is selected.
 */
namespace WrackleGame;

/// <summary>Quests and the story they tell.</summary>
public sealed class StoryManager : SceneBehaviour
{
    /// <summary>
    /// Its keys are the started quests, and completing one doesn't remove it, so HasQuest stays
    /// true afterwards.
    /// </summary>
    readonly Dictionary<QuestProperties, ActorDescriptor?> _questGivers = [];
    readonly HashSet<QuestProperties> _completedQuests = [];
    readonly List<(QuestProperties Quest, ActorDescriptor Giver)> _pendingQuests = [];
    readonly List<IWorldRegion> _regionTriggers = [];

    /// <summary>The regions in which something of the story waits.</summary>
    public static List<IWorldRegion> RegionTriggers => GameManager.StoryManager?._regionTriggers ?? [];

    /// <summary>The town is lost.</summary>
    public static void EndGame() => GameManager.UIManager?.DisplayPanel(PanelID.GameOver);

    public static bool HasQuest(QuestProperties quest) => GameManager.StoryManager?._questGivers.ContainsKey(quest) ?? false;

    public static bool IsQuestCompleted(QuestProperties quest) =>
        GameManager.StoryManager?._completedQuests.Contains(quest) ?? false;

    public static void CompleteQuest(QuestProperties quest)
    {
        // Add is true only the first time, so completing a quest again sends no second event.
        if (GameManager.StoryManager?._completedQuests.Add(quest) == true) GameEvent.Dispatch(GameEventType.QuestCompleted);
    }

    /// <summary>
    /// A quest that has already started keeps its first giver.
    /// </summary>
    public static void StartQuest(QuestProperties quest, ActorDescriptor? questGiver) =>
        GameManager.StoryManager?._questGivers.TryAdd(quest, questGiver);

    /// <summary>It starts when the player selects its giver.</summary>
    public static void AddPendingQuest(QuestProperties quest, ActorDescriptor questGiver) =>
        GameManager.StoryManager?._pendingQuests.Add((quest, questGiver));

    public static bool TryStartPendingQuest(Agent agent)
    {
        var pending = GameManager.StoryManager?._pendingQuests;
        // Takes the earliest match only: a giver with two pending quests needs two calls.
        if (pending is null || !pending.TryFind(out var first, entry => entry.Giver == agent.Descriptor)) return false;
        pending.Remove(first);
        StartQuest(first.Quest, first.Giver);
        return true;
    }

    /// <summary>Of a new game: the story begins with the town's name.</summary>
    public void Initialize()
    {
        GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStarted);
        GameEventDispatcher.AddListener(GameEventType.NewGamePanelClosed, OnGameStarted);
    }

    /// <summary>
    /// Serves both events. Without a townheart, GameStart opens the start panel; when the new game
    /// panel closes, this runs again and opens the naming panel if a townheart exists by then.
    /// </summary>
    static void OnGameStarted(GameEvent? gameEvent)
    {
        // Only the first listener is removed, so the closing of the new game panel is still heard.
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, OnGameStarted);
        GameManager.UIManager?.DisplayPanel(Construction.Townheart.Exists() ? PanelID.TownNamingPanel : PanelID.GameStart);
    }
}
