namespace WrackleGame;

/// <summary>Tries all its triggerables when the tugs' load passes into another tier; their conditions say which is due.</summary>
public sealed class TownWeightTrigger : IScenarioTrigger
{
    [Authored] ScenarioTriggerableBase[] _triggerables = [];

    public IEnumerable<ScenarioTriggerableBase> Triggerables => _triggerables;

    bool AreAllTriggered => _triggerables.All(triggerable => triggerable.WasTriggered);

    public void Initialize()
    {
        if (!AreAllTriggered) GameEventDispatcher.AddListener(GameEventType.WeightTierUpdated, OnWeightTierUpdated);
    }

    public void Uninitialize() => GameEventDispatcher.RemoveListener(GameEventType.WeightTierUpdated, OnWeightTierUpdated);

    void OnWeightTierUpdated(GameEvent? gameEvent)
    {
        if (gameEvent is not WeightEvent) return;
        foreach (var triggerable in _triggerables) triggerable.TryTrigger(null);
        if (AreAllTriggered) Uninitialize();
    }
}
