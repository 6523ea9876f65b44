namespace WrackleGame;

/// <summary>
/// Tries its triggerable at each event of a type, until it has taken place. One that may do so again is tried on after a pause.
/// </summary>
public sealed class GameEventTrigger : IScenarioTrigger
{
    [Authored] GameEventType _gameEvent;
    [Authored] ScenarioTriggerableBase _triggerable = null!;
    /// <summary>In days. A load ends it.</summary>
    [Authored] int _pause;

    int _nextDay;

    public IEnumerable<ScenarioTriggerableBase> Triggerables => [_triggerable];

    public void Initialize()
    {
        if (!_triggerable.WasTriggered) GameEventDispatcher.AddListener(_gameEvent, OnGameEvent);
    }

    public void Uninitialize() => GameEventDispatcher.RemoveListener(_gameEvent, OnGameEvent);

    void OnGameEvent(GameEvent? gameEvent)
    {
        var today = GameManager.TimeManager?.Days.Count ?? 0;
        var isResting = today < _nextDay && !_triggerable.WasInVain;
        if (isResting || !_triggerable.TryTrigger(null)) return;
        _nextDay = today + _pause;
        if (!_triggerable.IsRetriggerable) Uninitialize();
    }
}
