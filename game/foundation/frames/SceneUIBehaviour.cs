namespace WrackleGame;

/// <summary>Like <see cref="SceneBehaviour"/> for parts of the UI; one that was created disabled is woken too.</summary>
public abstract class SceneUIBehaviour : UiElement
{
    protected override void OnCreated()
    {
        if (!GameManager.MustAwaitGameStart) return;
        Enabled = false;
        GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStart);
    }

    void OnGameStart(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, OnGameStart);
        Enabled = true;
    }
}
