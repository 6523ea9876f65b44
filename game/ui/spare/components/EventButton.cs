namespace WrackleGame;

/// <summary>A button that one kind of game event locks and unlocks.</summary>
public abstract class EventButton : CustomButton
{
    [Authored] GameEventType _gameEventType;

    protected abstract bool ReturnCanInteract(GameEvent? gameEvent);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        GameEventDispatcher.AddListener(_gameEventType, OnEvent);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(_gameEventType, OnEvent);
        base.OnDisabled();
    }

    void OnEvent(GameEvent? gameEvent) => Interactable = ReturnCanInteract(gameEvent);
}
