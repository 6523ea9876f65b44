namespace WrackleGame;

/// <summary>Quests and the story they tell.</summary>
public sealed class StoryManager : SceneBehaviour
{
    /// <summary>Of a new game: the story begins with the town's name.</summary>
    public void Initialize() => GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStarted);

    static void OnGameStarted(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, OnGameStarted);
        GameManager.UIManager?.DisplayPanel(PanelID.TownNamingPanel);
    }
}
