namespace WrackleGame;

public abstract partial class QuestObjectiveBase
{
    /// <summary>A kind with more to save derives its own record, and calls this one's restore first.</summary>
    [Serializable]
    public class PersistentData(QuestObjectiveBase objective) : IQuestObjective.IPersistentData
    {
        // What is said at its activation hasn't been heard out: after the load it is activated anew.
        readonly bool _wasActivated = objective._wasActivated
            && !objective._dialogueTriggers.HasActiveDialogue(DialogueTriggerType.OnObjectiveActivated);
        // One that hasn't started isn't asked: looking for its target might place it, in a world that is saved already.
        readonly bool _isCompleted = objective.Quest?.Objectives?.IsStarted != false && objective.IsCompleted();
        readonly bool _hasTriggeredGroupCompletedEvent = objective._hasTriggeredGroupCompletedEvent;
        readonly int _daysPassed = objective._daysPassed;

        public int ObjectiveHashCode { get; } = objective._uniqueID;

        public virtual bool TryRestore(IQuestObjective objective)
        {
            if (objective is not QuestObjectiveBase restored || ObjectiveHashCode != restored._uniqueID) return false;
            restored._wasActivated = _wasActivated;
            restored._hasTriggeredGroupCompletedEvent = _hasTriggeredGroupCompletedEvent;
            restored._daysPassed = _daysPassed;
            if (_isCompleted) restored.SetCompleted(sendEvent: false);
            return true;
        }
    }

    public virtual IQuestObjective.IPersistentData GetPersistentData() => new PersistentData(this);
}
