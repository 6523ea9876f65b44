namespace WrackleGame;

/// <summary>
/// A quest's objectives, shown group by group. All of them watch the game from the start, so a group that is done before its
/// turn is skipped. The set is done when every objective that isn't optional is.
/// </summary>
public sealed class QuestObjectives
{
    public sealed class ObjectivesGroup
    {
        /// <summary>The group's positions in the list of objectives.</summary>
        [Authored] public List<int> Group = [];
    }

    [Authored("groups")] List<ObjectivesGroup> _objectiveGroups = [];
    [Authored("list")] List<IQuestObjective> _objectives = [];

    Quest? _owningQuest;
    int _currentObjectivesGroupIndex = -1;
    List<IQuestObjective> _currentObjectivesGroup = [];

    // Checks that wait for the end of the frame may come after the set's end.
    bool _isRunning;

    /// <summary>The task of a lesson that needed the player when they were last looked at.</summary>
    IQuestObjective? _explained;

    public Action? OnCompleted { get; set; }

    public IReadOnlyList<IQuestObjective> Objectives => _objectives;
    public IReadOnlyList<ObjectivesGroup> ObjectiveGroups => _objectiveGroups;
    public IReadOnlyList<IQuestObjective> CurrentObjectivesGroup => _currentObjectivesGroup;
    public bool IsStarted => _currentObjectivesGroupIndex != -1;

    /// <summary>What a lesson speaks of next: the first task that needs the player, required ones before optional.</summary>
    IQuestObjective? NextToExplain => _currentObjectivesGroup
        .Where(task => task.Talk is not null && task.NeedsPlayer).MinBy(task => task.IsOptional);

    public QuestObjectives Clone() => Copying.CopyAuthored(this);

    public void SetOwningQuest(Quest quest)
    {
        _owningQuest = quest;
        foreach (var objective in _objectives) objective.SetOwningQuest(quest);
    }

    public void InitializeDialogueTriggers()
    {
        foreach (var objective in _objectives) objective.InitializeDialogueTriggers();
    }

    public void Start() => Restore([]);

    /// <summary>Starts with the progress that the records hold, in the first group that is still open.</summary>
    public void Restore(List<IQuestObjective.IPersistentData> records)
    {
        _isRunning = true;
        foreach (var objective in _objectives)
        {
            if (records.FindLast(each => each.ObjectiveHashCode == objective.UniqueID) is { } record)
            {
                if (!record.TryRestore(objective)) Log.Error($"Could not restore objective {objective}!");
            }
            objective.Initialize();
            // One that finds its target gone fails the quest.
            if (!_isRunning) return;
        }

        if (IsCompleted())
        {
            SetCompleted();
            return;
        }
        GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, OnObjectiveUpdated);
        GameEventDispatcher.AddListener(GameEventType.DayEnded, OnDayEnded);
        SetCurrentObjectivesGroupID(FindOpenGroup(0) ?? Math.Max(_objectiveGroups.Count - 1, 0));
        FinalUpdate.RegisterEndOfFrameOneShot(CheckCompletion);
    }

    public void Uninitialize()
    {
        _isRunning = false;
        GameEventDispatcher.RemoveListener(GameEventType.QuestObjectiveUpdated, OnObjectiveUpdated);
        GameEventDispatcher.RemoveListener(GameEventType.DayEnded, OnDayEnded);
        foreach (var objective in _objectives)
        {
            objective.Uninitialize();
            objective.UninitializeDialogueTriggers();
        }
    }

    public IQuestObjective? Find(int id) => _objectives.Find(objective => objective.UniqueID == id);

    public bool IsCompleted() => !_objectives.Exists(IsOpen);

    /// <summary>Says again what the player should do next in a lesson. False when there is nothing.</summary>
    public bool TryExplainAgain()
    {
        var next = NextToExplain;
        next?.RepeatTalk();
        return next is not null;
    }

    /// <summary>Ends the set, or shows its next group, if the player has done enough for it.</summary>
    void CheckCompletion()
    {
        if (!_isRunning) return;
        if (_currentObjectivesGroup.Exists(IsOpen)) Explain();
        else if (IsCompleted()) SetCompleted();
        else FinalUpdate.RegisterEndOfFrameOneShot(ShowNextObjectivesGroup);
    }

    public bool HasVisibleObjectives() => _currentObjectivesGroup.Exists(objective => !objective.IsHidden);

    public void PopulateVisibleObjective(List<IQuestObjective> objectives) =>
        objectives.AddRange(_currentObjectivesGroup.Where(objective => !objective.IsHidden));

    public IEnumerable<string> FindFaults()
    {
        var grouped = _objectiveGroups.SelectMany(group => group.Group).ToHashSet();
        foreach (var position in grouped.Where(position => !IsPosition(position)))
            yield return $"a group names objective {position}, but they go from 0 to {_objectives.Count - 1}";
        for (var i = 0; i < _objectives.Count; i++)
            if (!grouped.Contains(i) && !(_objectives[i].IsOptional && _objectives[i].IsHidden))
                yield return $"objective {i} ({_objectives[i].GetType().Name}) is in no group";
        foreach (var namesakes in _objectives.GroupBy(objective => objective.UniqueID).Where(group => group.Count() > 1))
            yield return $"several objectives have the id {namesakes.Key}";
    }

    static bool IsOpen(IQuestObjective objective) => !objective.IsOptional && !objective.IsCompleted();

    bool IsPosition(int position) => _objectives.IsValidIndex(position);

    List<IQuestObjective> ObjectivesOf(int group) => group < _objectiveGroups.Count
        ? [.. _objectiveGroups[group].Group.Where(IsPosition).Select(position => _objectives[position])]
        : [];

    int? FindOpenGroup(int first)
    {
        for (var group = first; group < _objectiveGroups.Count; group++)
            if (ObjectivesOf(group).Exists(IsOpen)) return group;
        return null;
    }

    void SetCurrentObjectivesGroupID(int id)
    {
        var previous = _currentObjectivesGroup;
        (_currentObjectivesGroupIndex, _currentObjectivesGroup) = (id, ObjectivesOf(id));
        foreach (var objective in _currentObjectivesGroup)
        {
            if (previous.Remove(objective)) objective.TriggerObjectivesGroupCompleted();
            else objective.SetActive(true);
            if (!_isRunning) return;
        }
        foreach (var objective in previous)
        {
            objective.SetActive(false);
            objective.TriggerObjectivesGroupCompleted();
        }
        CheckCompletion();
    }

    void Explain()
    {
        if (_owningQuest is not { IsLesson: true }) return;
        var next = NextToExplain;
        if (next == _explained) return;
        _explained = next;
        next?.TriggerShownToPlayer();
    }

    void OnObjectiveUpdated(GameEvent? gameEvent) => CheckCompletion();

    void OnDayEnded(GameEvent? gameEvent)
    {
        foreach (var objective in _currentObjectivesGroup)
        {
            objective.PassDay();
            // It may have failed the quest.
            if (!_isRunning) return;
        }
    }

    void ShowNextObjectivesGroup()
    {
        if (!_isRunning || _owningQuest is not { IsLesson: false } quest) return;
        var next = FindOpenGroup(_currentObjectivesGroupIndex);
        if (next is null || next == _currentObjectivesGroupIndex) return;
        SetCurrentObjectivesGroupID(next.Value);
        if (!_isRunning) return;
        foreach (var objective in _currentObjectivesGroup) objective.TriggerShownToPlayer();
        QuestEvent.DispatchQuestUpdated(quest);
    }

    void SetCompleted()
    {
        Uninitialize();
        OnCompleted?.Invoke();
    }
}
