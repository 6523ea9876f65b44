namespace WrackleGame;

/// <summary>Hides its object, the log's button, while the log has nothing to show.</summary>
public sealed class QuestLogCondition : SceneBehaviour
{
    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.QuestUpdated, Refresh);
        Refresh(null);
    }

    void Refresh(GameEvent? gameEvent) =>
        SceneObject.SetActive(GameManager.UIManager?.CanDisplayPanel(PanelID.QuestLogPanel) == true);
}
