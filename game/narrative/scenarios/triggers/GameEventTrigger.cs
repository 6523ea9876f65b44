namespace WrackleGame;

/// <summary>Tries its triggerable at each event of a type: until it has taken place, or always if it may do so again.</summary>
public sealed class GameEventTrigger : IScenarioTrigger
{
    [Authored] GameEventType _gameEvent;
    [Authored] ScenarioTriggerableBase _triggerable = null!;

    public IEnumerable<ScenarioTriggerableBase> Triggerables => [_triggerable];

    public void Initialize()
    {
        if (!_triggerable.WasTriggered) GameEventDispatcher.AddListener(_gameEvent, OnGameEvent);
    }

    public void Uninitialize() => GameEventDispatcher.RemoveListener(_gameEvent, OnGameEvent);

    void OnGameEvent(GameEvent? gameEvent)
    {
        if (_triggerable.TryTrigger(null) && !_triggerable.IsRetriggerable) Uninitialize();
    }
}
