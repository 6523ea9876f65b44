/*
 * Runs a quest objective on its own and reports its completion through OnConditionMet. Initialize
 * starts the objective and puts off the first check to the end of the frame; from then on each
 * QuestObjectiveUpdated event checks again. Without an authored condition it never calls back.
 */
namespace WrackleGame;

/// <summary>Watches one objective outside any quest, and calls back once when it is done.</summary>
public sealed class ObjectiveTrigger
{
    [Authored] IQuestObjective? _triggerCondition;

    bool _isWatching;

    public IQuestObjective? TriggerCondition => _triggerCondition;
    public Action? OnConditionMet { get; set; }

    public ObjectiveTrigger Clone() => Copying.CopyAuthored(this);

    public void Initialize()
    {
        _isWatching = true;
        _triggerCondition?.Initialize();
        FinalUpdate.RegisterEndOfFrameOneShot(Watch);
    }

    public void Uninitialize()
    {
        _isWatching = false;
        GameEventDispatcher.RemoveListener(GameEventType.QuestObjectiveUpdated, Check);
        _triggerCondition?.Uninitialize();
    }

    void Watch()
    {
        // Uninitialize may have run since the frame's one-shot was registered, which would
        // otherwise add a listener nobody removes.
        if (!_isWatching) return;
        GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, Check);
        // Catches a condition that was met before the listener existed.
        Check(null);
    }

    void Check(GameEvent? gameEvent)
    {
        if (!_isWatching || _triggerCondition?.IsCompleted() != true) return;
        // Stopping comes before the callback, so the callback cannot be reached twice and may
        // itself call Initialize again.
        Uninitialize();
        OnConditionMet?.Invoke();
    }
}
