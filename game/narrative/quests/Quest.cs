using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A running task of the story, with its own copies of the definition's variables and objectives. Its talks move it on: the
/// objectives start when the acceptance talk ends, and the completion is announced when the closing talk ends. A lesson has
/// neither: its tasks speak for themselves.
/// </summary>
public sealed partial class Quest(QuestProperties properties, AgentDescriptor? questGiver = null)
    : IPersistentReference, IPanelContext, IPage
{
    /// <summary>Saves store the numbers.</summary>
    public enum State { NotStarted = 0, Started = 1, Completed = 2, Failed = 3, Abandoned = 4 }

    List<IQuestObjective.IPersistentData>? _objectivesDataToRestore;

    // What is said about them may outlast the quest.
    QuestObjectives? _spokenOfObjectives;
    InterruptedTalk? _interruptedTalk;

    // Another of its talks may end after the completion, and must not announce it again.
    bool _awaitsClosingTalk;

    public int PersistentIndex { get; set; } = -1;
    public QuestProperties Properties => properties;
    public AgentDescriptor? QuestGiver { get; private set; } = questGiver;
    public IReadOnlyList<QuestVariableBase> Variables { get; } = [.. properties.Variables.Select(variable => variable.Clone())];

    /// <summary>None before the start and after the end.</summary>
    public QuestObjectives? Objectives { get; private set; }

    public State QuestState { get; private set; }
    public bool IsWaitingForDelayedStart { get; private set; }
    public bool Tracked { get; private set; }

    public bool IsCompleted => QuestState == State.Completed;

    /// <summary>Neither a lesson nor a distress signal.</summary>
    public bool IsQuest => properties.QuestType is QuestType.Quest or QuestType.Main;

    public bool IsLesson => properties.QuestType == QuestType.Tutorial;

    public PanelID PanelID => PanelID.Achievement;

    string? IPage.ID => null;
    string IPage.Name => properties.QuestTitle.Text;
    Sprite? IPage.Icon => null;
    string? IPage.CompareString => null;

    bool IsDistressSignal => properties.QuestType == QuestType.DistressSignal;

    public bool CanBeStarted() => QuestState == State.NotStarted || (IsCompleted && properties.IsRestartable);

    /// <summary>Plays the offer, whose answer may start the quest.</summary>
    public bool TryStart()
    {
        if (QuestState != State.NotStarted)
        {
            Log.Error($"Unable to try and start quest '{properties}'. It was already started");
            return false;
        }
        StartDialogue(this, IsDistressSignal);
        return true;
    }

    /// <param name="giver">None keeps the one that it has.</param>
    public void Start(AgentDescriptor? giver)
    {
        if (IsWaitingForDelayedStart) return;
        if (!CanBeStarted()) Log.Error($"Quest '{properties}' is being started, but it has already been {QuestState}.");
        QuestGiver = giver ?? QuestGiver;
        QuestState = State.Started;
        PopulateObjectives().InitializeDialogueTriggers();
        GameEventDispatcher.AddListener(GameEventType.WorldTileRemoved, OnWorldTileRemoved);
        GameEventDispatcher.AddListener(GameEventType.MapActivated, RenewVariables);
        GameEventDispatcher.AddListener(GameEventType.WorldMapStoppedMoving, RenewVariables);
        GameEventDispatcher.AddListener(GameEventType.DialogueBranchConditionsTriggered, OnBranchConditionsTriggered);
        GameEventDispatcher.AddListener(GameEventType.DialogueStartRequest, OnDialogueStartRequest);

        if ((_objectivesDataToRestore is null || _interruptedTalk is not null) && TryGetEntryPoint(out _))
            StartDialogue(this, isRadioMessage: false);
        else StartObjectives();
    }

    public IEnumerator DelayedStart(AgentDescriptor? giver, float delay)
    {
        // Taken now, so that a save made during the delay has the giver.
        QuestGiver = giver ?? QuestGiver;
        IsWaitingForDelayedStart = true;
        yield return Wait.Seconds(delay);
        IsWaitingForDelayedStart = false;
        if (QuestState == State.NotStarted) Start(giver);
    }

    public void SetCompleted()
    {
        if (IsCompleted) return;
        Uninitialize();
        QuestState = State.Completed;
        _awaitsClosingTalk =
            IsQuest && properties.DialogueProperties?.HasDialogueBranchType(DialogueBranchType.QuestCompleted) == true;
        if (_awaitsClosingTalk) StartDialogue(this, isRadioMessage: false);
        else OnQuestCompleted();
    }

    public void SetFailed()
    {
        if (QuestState == State.Failed) return;
        Uninitialize();
        foreach (var variable in Variables) variable.Dispose();
        QuestState = State.Failed;
        QuestEvent.DispatchQuestUpdated(this);
        QuestEvent.DispatchQuestFailed(this);
    }

    /// <summary>Stops watching the game, whatever its state.</summary>
    public void Uninitialize()
    {
        GameEventDispatcher.RemoveListener(GameEventType.WorldTileRemoved, OnWorldTileRemoved);
        GameEventDispatcher.RemoveListener(GameEventType.MapActivated, RenewVariables);
        GameEventDispatcher.RemoveListener(GameEventType.WorldMapStoppedMoving, RenewVariables);
        GameEventDispatcher.RemoveListener(GameEventType.DialogueBranchConditionsTriggered, OnBranchConditionsTriggered);
        GameEventDispatcher.RemoveListener(GameEventType.DialogueStartRequest, OnDialogueStartRequest);
        DropDialogueBranches();
        if (Objectives is { } objectives)
        {
            objectives.OnCompleted = null;
            objectives.Uninitialize();
        }
        Objectives = null;
        foreach (var variable in Variables) variable.ClearReferencingObjectives();
    }

    public void StartTracking()
    {
        if (Tracked) return;
        if (StoryManager.TrackedQuest is { } previous) previous.Tracked = false;
        Tracked = true;
        StoryManager.TrackedQuest = this;
        QuestEvent.Dispatch(GameEventType.QuestTracked, this);
    }

    public void StopTracking()
    {
        if (!Tracked) return;
        if (StoryManager.TrackedQuest == this) StoryManager.TrackedQuest = null;
        Tracked = false;
        QuestEvent.Dispatch(GameEventType.QuestTracked, this);
    }

    public bool HasActiveVisibleObjectives() =>
        !IsCompleted && !properties.IsHidden && Objectives?.HasVisibleObjectives() == true;

    public void PopulateVisibleObjectives(List<IQuestObjective> objectives) => Objectives?.PopulateVisibleObjective(objectives);

    /// <summary>What the town must still research for the objectives that the player reads, in their order.</summary>
    public IEnumerable<TechTreeNode> ReturnIdeas()
    {
        if (!HasActiveVisibleObjectives()) yield break;
        foreach (var objective in Objectives!.CurrentObjectivesGroup)
            if (!objective.IsHidden)
                foreach (var idea in objective.ReturnIdeas()) yield return idea;
    }

    /// <summary>Whether all that its variables stand for is still in the world.</summary>
    public bool Validate() => Variables.All(variable => variable.Validate());

    public T? GetVariableValue<T>(int id) where T : class => GetVariableValue<T>(null, id);

    /// <param name="objective">While it is open, the quest fails when the value leaves the world.</param>
    public T? GetVariableValue<T>(QuestObjectiveBase? objective, int id) where T : class => FindVariable(id)?.Get<T>(objective);

    public bool TryGetVariableValue<T>(int id, [NotNullWhen(true)] out T? value) where T : class =>
        TryGetVariableValue(null, id, out value);

    public bool TryGetVariableValue<T>(QuestObjectiveBase? objective, int id, [NotNullWhen(true)] out T? value) where T : class =>
        (value = GetVariableValue<T>(objective, id)) is not null;

    public void SetVariableValue<T>(int id, T value) where T : class => FindVariable(id)?.Set(value);

    public override string ToString() => properties.ToString();

    QuestVariableBase? FindVariable(int id) => Variables.FirstOrDefault(variable => variable.Id == id);

    QuestObjectives PopulateObjectives()
    {
        if (Objectives is not null) return Objectives;
        foreach (var variable in Variables) variable.SetOwningQuest(this);
        return Objectives = _spokenOfObjectives = CloneObjectives();
    }

    QuestObjectives CloneObjectives()
    {
        var objectives = properties.Objectives.Clone();
        objectives.SetOwningQuest(this);
        return objectives;
    }

    void StartObjectives()
    {
        var objectives = PopulateObjectives();
        objectives.OnCompleted = SetCompleted;
        var records = _objectivesDataToRestore;
        _objectivesDataToRestore = null;
        if (records is null) objectives.Start();
        else objectives.Restore(records);

        // The objectives may have ended the quest already.
        if (QuestState == State.Started) InitializeDialogueBranches();
        if (QuestState != State.Failed) QuestEvent.DispatchQuestStarted(this);
        QuestEvent.DispatchQuestUpdated(this);
    }

    void OnQuestCompleted()
    {
        if (properties.ShowQuestCompletePanel) GameManager.UIManager?.DisplayPanel(this);
        QuestEvent.DispatchQuestUpdated(this);
        QuestEvent.DispatchQuestCompleted(this);
    }

    void RenewVariables(GameEvent? gameEvent)
    {
        foreach (var variable in Variables) variable.Renew();
    }

    void OnWorldTileRemoved(GameEvent? gameEvent)
    {
        if (!Validate()) SetFailed();
    }
}
