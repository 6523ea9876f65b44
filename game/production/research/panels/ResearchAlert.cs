namespace WrackleGame;

/// <summary>The dot on the research button: a research has ended, and the player hasn't opened the tech tree since.</summary>
public sealed class ResearchAlert : SceneBehaviour
{
    [Authored] SceneObject _dot = null!;

    public bool IsOn
    {
        get => _dot.ActiveSelf;
        set => _dot.SetActive(value);
    }

    public static ResearchAlert? FindIn(UIManager ui) => ui.GetInChildren<ResearchAlert>(includeInactive: true);

    // Not only while it is enabled: on the chart its bar is hidden.
    protected override void OnCreated() => GameEventDispatcher.AddListener(GameEventType.ResearchFinished, OnFinished);

    protected override void OnDestroyed() => GameEventDispatcher.RemoveListener(GameEventType.ResearchFinished, OnFinished);

    void OnFinished(GameEvent? gameEvent) => IsOn = GameManager.UIManager?.IsPanelOpen(PanelID.TechTreePanel) == false;
}
