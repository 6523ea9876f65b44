using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// What all kinds of objective share: text, talks, completion and saving. A kind calls <see cref="Listen"/> in
/// <see cref="Initialize"/>, and <see cref="SetCompleted(bool, bool)"/> when its condition holds.
/// </summary>
public abstract partial class QuestObjectiveBase : IQuestObjective, IDialogueContextProvider, ITextParameters
{
    /// <summary>The key of its save record, unique within its quest.</summary>
    [Authored("id")] ushort _uniqueID;
    [Authored] TermRef _description;
    [Authored] LocalizationParameters _localizationParameters = new();
    [Authored("optional")] bool _isObjectiveOptional;
    [Authored("hidden")] bool _isHidden;

    /// <summary>Unlocked when the objective becomes active.</summary>
    [Authored] Unlockable[] _requiredUnlockables = [];
    [Authored] DialogueTriggers _dialogueTriggers = new();

    /// <summary>If it has a talk for its completion, that answer completes it; with None it doesn't wait.</summary>
    [Authored] DialogueResponseType _completeOnDialogueResponse = DialogueResponseType.EndOfDialogue;

    /// <summary>From when its group becomes the current one. Then the quest fails, unless the objective is optional.</summary>
    [Authored] int _daysTimeLimit;
    [Authored] WorldTileSpawningBlocker _worldTileSpawningBlocker = new();

    /// <summary>A kind adds those for which it answers <see cref="IsObjectInContext"/>.</summary>
    protected readonly List<DialogueTriggerType> _supportedDialogueTriggers =
        [DialogueTriggerType.OnObjectiveShown, DialogueTriggerType.OnObjectiveCompleted, DialogueTriggerType.OnObjectiveTimedOut];

    readonly GameEventListeners _listeners = new();
    int _daysPassed;
    bool _wasActivated, _isCompleted, _hasTriggeredGroupCompletedEvent, _canTalk;

    public Quest? Quest { get; private set; }

    /// <summary>Its group is the current one.</summary>
    public bool IsActive { get; private set; }

    public virtual bool IsOptional => _isObjectiveOptional;
    public bool IsHidden => _isHidden;
    public int DaysLeft => Math.Max(_daysTimeLimit - _daysPassed, 0);
    public ushort UniqueID => _uniqueID;
    public virtual object? Way =>
        ReturnIdeas().LastOrDefault() ?? (object?)(Bearing?.IsBearingActive() == true ? Bearing.Spawner : null);
    public virtual bool NeedsPlayer => !IsCompleted();
    public DialogueTrigger? Talk => _dialogueTriggers.Find(DialogueTriggerType.OnObjectiveShown);

    /// <summary>Of an objective that speaks of a place.</summary>
    protected virtual SpawnerObjectiveBearing? Bearing => null;

    public DialogueTreeProperties? DialogueProperties => null;
    public IReadOnlyList<DialogueTriggerType> SupportedTriggers => _supportedDialogueTriggers;

    public virtual IQuestObjective Clone() => Copying.CopyAuthored(this);

    public virtual void SetOwningQuest(Quest? quest) => Quest = quest;

    public virtual bool IsCompleted() => _isCompleted;

    public virtual IEnumerable<ResearchUnlockable> ReturnWanted() => [];

    public IEnumerable<TechTreeNode> ReturnIdeas()
    {
        if (IsCompleted()) yield break;
        foreach (var wanted in ReturnWanted())
            if (GameSettings.Instance!.TechTree.TryGetUnlockableNode(wanted, out var node))
                foreach (var idea in node.ReturnWay()) yield return idea;
    }

    public virtual void Initialize() => InitializeIsCompleted();

    /// <summary>Ends all that <see cref="Listen"/> began.</summary>
    public virtual void Uninitialize() => _listeners.RemoveAll();

    public virtual void SetActive(bool active)
    {
        IsActive = active;
        if (!active)
        {
            _worldTileSpawningBlocker.Disable();
            return;
        }
        if (!_wasActivated) TriggerDialogue(DialogueTriggerType.OnObjectiveActivated);
        _wasActivated = true;
        foreach (var unlockable in _requiredUnlockables) unlockable.Unlock();
        _worldTileSpawningBlocker.QuestObjective = this;
    }

    /// <summary>A variable that it reads has another value: it begins anew with that, and keeps what it has counted.</summary>
    public void ReadVariablesAgain()
    {
        if (_isCompleted) return;
        Uninitialize();
        Initialize();
        if (IsActive) SetActive(true);
        ReportProgress();
    }

    public void SetCompleted(bool completed, bool sendEvent)
    {
        if (completed == _isCompleted) return;
        if (completed)
        {
            var talks = _canTalk
                && _dialogueTriggers.TriggerDialogue(DialogueTriggerType.OnObjectiveCompleted, OnCompletionResponse);
            if (!talks || _completeOnDialogueResponse == DialogueResponseType.None) SetCompleted(sendEvent);
            return;
        }
        _isCompleted = false;
        if (sendEvent) ReportProgress();
    }

    /// <summary>At once, without its talk.</summary>
    public virtual void SetCompleted(bool sendEvent)
    {
        _isCompleted = true;
        Uninitialize();
        if (sendEvent) ReportProgress();
    }

    public virtual void InitializeDialogueTriggers()
    {
        _canTalk = true;
        _dialogueTriggers.Initialize(this);
    }

    public virtual void UninitializeDialogueTriggers()
    {
        _canTalk = false;
        _dialogueTriggers.Uninitialize();
    }

    public virtual void TriggerDialogue(DialogueTriggerType type)
    {
        if (_canTalk) _dialogueTriggers.TriggerDialogue(type, null);
    }

    public void TriggerShownToPlayer() => TriggerDialogue(DialogueTriggerType.OnObjectiveShown);

    public void RepeatTalk() => Talk?.Repeat(this);

    public void PassDay()
    {
        if (DaysLeft == 0 || IsCompleted()) return;
        _daysPassed++;
        ReportProgress();
        if (DaysLeft > 0) return;
        TriggerDialogue(DialogueTriggerType.OnObjectiveTimedOut);
        if (!IsOptional) Quest?.SetFailed();
    }

    public void TriggerObjectivesGroupCompleted()
    {
        if (_hasTriggeredGroupCompletedEvent) return;
        _hasTriggeredGroupCompletedEvent = true;
        TriggerDialogue(DialogueTriggerType.OnObjectivesGroupCompleted);
    }

    public bool HasActiveDialogue() => _dialogueTriggers.HasActiveDialogue();

    /// <summary>Talks that nothing starts again after a load, unlike that of its activation, and what a lesson says.</summary>
    public IEnumerable<DialogueTrigger> PassingTalks => _dialogueTriggers.Triggers.Where(talk => talk.TriggerType switch
    {
        DialogueTriggerType.OnObjectiveActivated => false,
        DialogueTriggerType.OnObjectiveShown => Quest is not { IsLesson: true },
        DialogueTriggerType.OnObjectiveCompleted => _completeOnDialogueResponse == DialogueResponseType.None,
        _ => true,
    });

    public bool TryFindDialogueTrigger(ushort id, [NotNullWhen(true)] out DialogueTrigger? trigger) =>
        _dialogueTriggers.TryFindTrigger(id, out trigger);

    public virtual bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) => false;

    public bool TryGetActorDescriptor(DialogueContext.ActorType actorType, [NotNullWhen(true)] out AgentDescriptor? descriptor) =>
        Quest is { } quest
            ? quest.TryGetActorDescriptor(actorType, out descriptor)
            : StoryManager.DialogueContext.TryGetActor(actorType, out descriptor);

    public bool BlocksSpawning() => _worldTileSpawningBlocker.Enabled;

    public virtual string GetNonLocalizedDescription() => "Missing quest description";

    public virtual bool TryGetProgressValues(out int currentValue, out int goalValue)
    {
        currentValue = goalValue = 0;
        return false;
    }

    /// <summary>None for a name that it doesn't know, so that keys and the town's name are still filled in.</summary>
    public virtual string? GetParameterValue(string name) =>
        _localizationParameters.GetParameterValue(name) is var value && value != name ? value : null;

    public string GetObjectiveProgressString()
    {
        if (!TryGetProgressValues(out var current, out var goal)) return "";
        goal = Math.Max(goal, 1);
        return $"{Math.Clamp(current, 0, goal)}/{goal}";
    }

    public override string ToString()
    {
        Texts.AddProvider(this);
        var text = _description.HasText ? _description.Text : GetNonLocalizedDescription();
        Texts.RemoveProvider(this);
        return GetObjectiveProgressString() is { Length: > 0 } progress ? $"{text} ({progress})" : text;
    }

    /// <summary>
    /// Asks the kind, and keeps the answer. Nobody is told, but whoever was ahead of the quest still hears the talk that
    /// follows the deed. False when it has to be watched.
    /// </summary>
    protected bool InitializeIsCompleted()
    {
        var wasCompleted = _isCompleted;
        _isCompleted = IsCompleted();
        if (_isCompleted && !wasCompleted) TriggerDialogue(DialogueTriggerType.OnObjectiveCompleted);
        return _isCompleted;
    }

    /// <summary>Until <see cref="Uninitialize"/>. Listening twice is listening once.</summary>
    protected void Listen(GameEventType type, Action<GameEvent?> listener) => _listeners.AddOnce(type, listener);

    /// <summary>The next event of that type completes it, unless it is done already.</summary>
    protected void CompleteOn(GameEventType type)
    {
        if (!_isCompleted) Listen(type, _ => SetCompleted(true, true));
    }

    protected void CompleteOn<T>(GameEventType type, Func<T, bool> condition) where T : GameEvent
    {
        if (_isCompleted) return;
        Listen(type, gameEvent =>
        {
            if (gameEvent is T news && condition(news)) SetCompleted(true, true);
        });
    }

    /// <summary>For <see cref="IsObjectInContext"/>: that part of the selected building, or of a definition's template.</summary>
    protected static T? SelectedExtension<T>(object? target, DialogueTriggerType type) where T : Component
    {
        var building = target is BuildableProperties definition ? definition.Prefab : target as Buildable;
        return type == DialogueTriggerType.OnBuildableSelected && building.Exists() ? building.Get<T>() : null;
    }

    protected void ReportProgress() => QuestEvent.DispatchQuestObjectiveUpdatedEvent(this);

    protected void AddBlockingSpawner(ISpawner spawner) => _worldTileSpawningBlocker.AddBlockingSpawner(spawner);

    void OnCompletionResponse(DialogueResponseType response, Dialogue? dialogue)
    {
        if (_isCompleted || _completeOnDialogueResponse == DialogueResponseType.None) return;
        if (response != _completeOnDialogueResponse)
        {
            if (response != DialogueResponseType.EndOfDialogue) return;
            Log.Error($"QuestObjective '{this}' of Quest '{Quest}' should be completed on dialogue respone "
                + $"{_completeOnDialogueResponse}, but EndOfDialogue was received");
        }
        SetCompleted(sendEvent: true);
    }
}
