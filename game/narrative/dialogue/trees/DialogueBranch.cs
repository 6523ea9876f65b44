namespace WrackleGame;

public enum DialogueBranchType
{
    None = 0,
    /// <summary>A passage with a name of its own, which content asks for.</summary>
    Reference = 1,
    DistressSignal = 2,
    Rescue = 3,
    QuestGiver = 4,
    QuestCompleted = 5,
    QuestAccepted = 6,
}

/// <summary>A way into a talk. One with trigger conditions starts by itself when a running quest's copy sees them met.</summary>
public sealed class DialogueBranch(string name, DialogueNodeProperties entryNode, bool isDefaultBranch,
    IReadOnlyList<IQuestObjective> triggerConditions)
{
    bool _isInitialized;

    public string Name => name;
    public DialogueBranchType Type { get; } = TypeNamed(name);
    public DialogueNodeProperties EntryNode => entryNode;
    public bool IsDefaultBranch => isDefaultBranch;
    public IReadOnlyList<IQuestObjective> TriggerConditions => triggerConditions;
    public bool HasTriggerConditions => triggerConditions.Count > 0;

    /// <summary>How saves know it: made from the name, so that passages can be added and moved. Never 0.</summary>
    public ushort UniqueID { get; } = (ushort)(name.Aggregate(0, (hash, letter) => (hash * 31 + letter) % 65521) + 1);

    public static DialogueBranchType TypeNamed(string name) =>
        Enum.GetNames<DialogueBranchType>().Contains(name) ? Enum.Parse<DialogueBranchType>(name) : DialogueBranchType.Reference;

    public DialogueBranch Clone() => new(name, entryNode, isDefaultBranch, triggerConditions.CloneAll());

    public void Initialize()
    {
        _isInitialized = true;
        triggerConditions.StartWatching();
        FinalUpdate.RegisterEndOfFrameOneShot(RegisterObjectivesUpdated);
    }

    public void Uninitialize()
    {
        _isInitialized = false;
        GameEventDispatcher.RemoveListener(GameEventType.QuestObjectiveUpdated, CheckObjectivesCompletion);
        triggerConditions.StopWatching();
    }

    public bool AreConditionsCompleted() => triggerConditions.All(objective => objective.IsOptional || objective.IsCompleted());

    public void TriggerBranch()
    {
        Uninitialize();
        DialogueGameEvent.DispatchBranchConditionsTriggered(entryNode);
    }

    void RegisterObjectivesUpdated()
    {
        if (!_isInitialized) return;
        GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, CheckObjectivesCompletion);
        CheckObjectivesCompletion(null);
    }

    void CheckObjectivesCompletion(GameEvent? gameEvent)
    {
        if (_isInitialized && AreConditionsCompleted()) TriggerBranch();
    }
}
