/*
 * Holds the objectives that a dialogue node waits for, and raises OnConditionsMet when an update
 * finds them all completed. A copy from Clone is meant to be entered and left: OnNodeEnter starts
 * the listening and the objectives, OnNodeExit ends both, so the two must be called in pairs. The
 * extension methods below do the same start and stop for the trigger conditions of a
 * DialogueBranch.
 */
namespace WrackleGame;

/// <summary>What a node waits for. Each node that is entered watches a copy.</summary>
public sealed class DialogueProgressConditions
{
    [Authored] List<IQuestObjective> _conditions = [];
    [Authored] bool _manualInputIgnoresConditions = true;
    [Authored] bool _autoProgressOnConditionsMet = true;
    [Authored] bool _skipNodeIfConditionsAlreadyMet;

    public Signal OnConditionsMet { get; } = new();

    public bool HasConditions => _conditions.Count > 0;
    public bool ManualInputIgnoresConditions => _manualInputIgnoresConditions;
    /// <summary>
    /// The authored auto-progress flag counts only when manual input respects the conditions: with
    /// ignoring true and auto false, this is still true.
    /// </summary>
    public bool AutoProgressOnConditionsMet => _manualInputIgnoresConditions || _autoProgressOnConditionsMet;
    public bool SkipNodeIfConditionsAlreadyMet => _skipNodeIfConditionsAlreadyMet;

    /// <summary>
    /// The copy has its own objectives and its own signal, so listeners of the source hear nothing
    /// from it.
    /// </summary>
    public DialogueProgressConditions Clone() => new()
    {
        _conditions = _conditions.CloneAll(),
        _manualInputIgnoresConditions = _manualInputIgnoresConditions,
        _autoProgressOnConditionsMet = _autoProgressOnConditionsMet,
        _skipNodeIfConditionsAlreadyMet = _skipNodeIfConditionsAlreadyMet,
    };

    public void OnNodeEnter()
    {
        // Listening comes first, so that an update sent while the objectives start is heard too.
        GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, OnConditionUpdated);
        _conditions.StartWatching();
    }

    public void OnNodeExit()
    {
        GameEventDispatcher.RemoveListener(GameEventType.QuestObjectiveUpdated, OnConditionUpdated);
        _conditions.StopWatching();
    }

    /// <summary>
    /// True for an empty list. Optional objectives must be completed as well, unlike in
    /// DialogueBranch.
    /// </summary>
    public bool AreConditionsMet() => _conditions.TrueForAll(objective => objective.IsCompleted());

    void OnConditionUpdated(GameEvent? gameEvent)
    {
        // Updates about objectives outside this list are passed over, so an empty list never
        // raises the signal. Each further update while all are completed raises it again.
        if (gameEvent is QuestEvent { Objective: { } objective } && _conditions.Contains(objective) && AreConditionsMet())
            OnConditionsMet.Raise();
    }
}

/// <summary>Objectives that belong to a talk instead of a quest.</summary>
static class DialogueObjectives
{
    /// <summary>
    /// The list is filled at once, so going through it twice meets the same clones.
    /// </summary>
    public static List<IQuestObjective> CloneAll(this IEnumerable<IQuestObjective> objectives) =>
        [.. objectives.Select(objective => (IQuestObjective)objective.Clone())];

    public static void StartWatching(this IEnumerable<IQuestObjective> objectives)
    {
        foreach (var objective in objectives)
        {
            objective.InitializeDialogueTriggers();
            objective.Initialize();
        }
    }

    public static void StopWatching(this IEnumerable<IQuestObjective> objectives)
    {
        // Undoes StartWatching in reverse: the objective first, then its dialogue triggers.
        foreach (var objective in objectives)
        {
            objective.Uninitialize();
            objective.UninitializeDialogueTriggers();
        }
    }
}
