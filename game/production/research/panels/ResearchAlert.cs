namespace WrackleGame;

/// <summary>The dot on the research button: a research has ended since the tech tree was last open.</summary>
public sealed class ResearchAlert : SceneBehaviour
{
    [Authored] SceneObject _dot = null!;

    // Not only while it is enabled: on the chart its bar is hidden.
    protected override void OnCreated()
    {
        GameEventDispatcher.AddListener(GameEventType.ResearchFinished, OnFinished);
        GameEventDispatcher.AddListener(GameEventType.PanelOpened, OnPanelOpened);
    }

    void OnFinished(GameEvent? gameEvent) =>
        _dot.SetActive(GameManager.UIManager?.IsPanelOpen(PanelID.TechTreePanel) == false);

    void OnPanelOpened(GameEvent? gameEvent)
    {
        if (gameEvent is PanelEvent { ID: PanelID.TechTreePanel }) _dot.SetActive(false);
    }
}
