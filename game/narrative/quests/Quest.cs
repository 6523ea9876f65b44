using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A running task of the story, with its own copies of the definition's variables and objectives. Its talks move it on: the
/// objectives start when the acceptance talk ends, and the completion is announced when the closing talk ends. A lesson's
/// objectives start with its talk, and it is over when both are.
/// </summary>
public sealed partial class Quest(QuestProperties properties, AgentDescriptor? questGiver = null)
    : IPersistentReference, IPanelContext, IPage
{
    /// <summary>Saves store the numbers.</summary>
    public enum State { NotStarted = 0, Started = 1, Completed = 2, Failed = 3, Abandoned = 4 }

    /// <summary>So many times, or the player is let sail on to the place that he was shown.</summary>
    const float MuchNearer = 2;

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

    /// <summary>A lesson's list stays while its talk speaks of it, however quickly the player has done it all.</summary>
    public bool IsBeingExplained { get; private set; }

    /// <summary>Neither a lesson nor a distress signal.</summary>
    public bool IsQuest => properties.QuestType is QuestType.Quest or QuestType.Main;

    public PanelID PanelID => PanelID.Achievement;

    string? IPage.ID => null;
    string IPage.Name => properties.QuestTitle.Text;
    Sprite? IPage.Icon => null;
    string? IPage.CompareString => null;

    bool IsDistressSignal => properties.QuestType == QuestType.DistressSignal;

    public bool CanBeStarted() => QuestState == State.NotStarted || (IsCompleted && properties.IsRestartable);

    /// <summary>Asked of one that is never started: whether the town has all that it wants.</summary>
    public bool IsFulfilledAhead()
    {
        var isFulfilled = PopulateObjectives().AreMetAhead();
        Uninitialize();
        return isFulfilled;
    }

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
        GameEventDispatcher.AddListener(GameEventType.DialogueBranchConditionsTriggered, OnBranchConditionsTriggered);
        GameEventDispatcher.AddListener(GameEventType.DialogueStartRequest, OnDialogueStartRequest);

        var isTalkedOver = (_objectivesDataToRestore is null || _interruptedTalk is not null) && TryGetEntryPoint(out _);
        IsBeingExplained = isTalkedOver && properties.QuestType == QuestType.Tutorial;
        if (isTalkedOver) StartDialogue(this, isRadioMessage: false);
        if (!isTalkedOver || IsBeingExplained) StartObjectives();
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

    /// <param name="objectives">Their ids. A list that hasn't begun has nothing ticked.</param>
    public bool AreDone(IEnumerable<int> objectives) =>
        IsCompleted || Objectives is { IsStarted: true } list && objectives.All(id => list.Find(id)?.IsCompleted() == true);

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

    /// <summary>Whether any place of that kind serves as well as the variable's own.</summary>
    public bool IsServedBy(int landmarkVariable, LandmarkBehaviour? kind) =>
        (FindVariable(landmarkVariable) as QuestLandmarkVariableBase)?.IsServedBy(kind) == true;

    /// <summary>Whether the town has come to a place that serves as well as the variable's own.</summary>
    /// <param name="landmarkVariable">Its id.</param>
    /// <param name="isReached">For a town at that place of the world.</param>
    public bool IsAtAnother(int landmarkVariable, Func<LandmarkSpawner, Vector3, bool> isReached) =>
        WorldManager.TryReturnWorld(out var world) && world.AllLandmarks.Any(place =>
            IsServedBy(landmarkVariable, place.LandmarkBehaviour) && isReached(place, world.ShownTownheartPosition));

    /// <summary>The nearest place at which all that is still open can be done. None when the known ones are emptied.</summary>
    public LandmarkSpawner? FindPlace(int landmarkVariable, ISpawner? shown)
    {
        var open = (Objectives?.Objectives ?? []).OfType<QuestObjectiveBase>()
            .Where(objective => !objective.IsCompleted()).ToList();
        var own = GetVariableValue<LandmarkSpawner>(landmarkVariable);
        return FindNearest(
                landmarkVariable, place => place.LandmarkBehaviour?.ReturnIsCompleted() == false && IsOpen(place), shown)
            ?? (own is not null && IsOpen(own) ? own : null);

        bool IsOpen(LandmarkSpawner place) => open.TrueForAll(objective => objective.CanBeDoneAt(place, landmarkVariable));
    }

    /// <summary>
    /// Of the places that serve as well as the variable's own, that one among them, the nearest that isn't done. One behind the
    /// town counts only in the town's own region, while it is in sight, or on the way back to the variable's own.
    /// </summary>
    /// <param name="landmarkVariable">Its id.</param>
    /// <param name="isOpen">There is still something to do there.</param>
    /// <param name="shown">The player may be on his way there already: he is sent elsewhere only if that is much nearer.</param>
    public LandmarkSpawner? FindNearest(int landmarkVariable, Func<LandmarkSpawner, bool> isOpen, ISpawner? shown = null)
    {
        if (!WorldManager.TryReturnWorld(out var world)) return null;
        WorldManager.TryReturnCurrentRegion(out var region);
        var (town, own) = (world.ShownTownheartPosition, GetVariableValue<LandmarkSpawner>(landmarkVariable));
        var farthestBack = own is not null && isOpen(own) ? MathF.Min(own.WorldPosition.X, town.X) : town.X;
        return world.AllLandmarks
            .Where(place => place.WorldPosition.X >= farthestBack || place.Region == region
                || place.LandmarkBehaviour?.Landmark.Exists() == true)
            .Where(place => IsServedBy(landmarkVariable, place.LandmarkBehaviour) && isOpen(place))
            .MinBy(place => Vector3.Distance(place.WorldPosition, town) / (place == shown ? MuchNearer : 1));
    }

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

    void OnWorldTileRemoved(GameEvent? gameEvent)
    {
        if (!Validate()) SetFailed();
    }
}
