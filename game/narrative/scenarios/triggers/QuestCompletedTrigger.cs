namespace WrackleGame;

public sealed class QuestCompletedTrigger : IScenarioTrigger
{
    [Authored("after")] QuestProperties _questProperties = null!;
    [Authored] ScenarioTriggerableBase _triggerable = null!;

    /// <summary>Catches up on a quest that was completed before the scenario started.</summary>
    [Authored] bool _tryTriggerOnInitialize = true;

    public IEnumerable<ScenarioTriggerableBase> Triggerables => [_triggerable];

    public void Initialize()
    {
        if (_triggerable.WasTriggered) return;
        if (_tryTriggerOnInitialize && StoryManager.IsQuestCompleted(_questProperties) && _triggerable.TryTrigger(null)) return;
        GameEventDispatcher.AddListener(GameEventType.QuestCompleted, OnQuestCompleted);
    }

    public void Uninitialize() => GameEventDispatcher.RemoveListener(GameEventType.QuestCompleted, OnQuestCompleted);

    void OnQuestCompleted(GameEvent? gameEvent)
    {
        if (gameEvent is not QuestEvent { Quest: { } quest } || quest.Properties != _questProperties) return;
        // Another trigger may have started the next quest while the closing talk of this one was still being read.
        _triggerable.Initialize();
        if (_triggerable.WasTriggered || _triggerable.TryTrigger(quest.QuestGiver)) Uninitialize();
        else Log.Error($"QuestCompletedTrigger '{_questProperties}' its triggerable did not trigger. This is a bug.");
    }
}
