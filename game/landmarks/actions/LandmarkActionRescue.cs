/*
 * Keeps the castaways of a landmark from their first appearance until all are fetched or their
 * quest is lost. The descriptors last as long as the action, while PopulateRescueables builds the
 * Rescueables from them at each spawn, matching descriptor to spot by index. Ticks and rescues end
 * in UpdateState, which completes, activates or deactivates the action. Selecting the landmark
 * lets one castaway speak, and the camera stays with him until the dialogue ends. A lost quest
 * kills those still waiting and removes the action.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Fetches those who wait on a landmark. One trip is for all of them.</summary>
public sealed partial class LandmarkActionRescue : LandmarkAction
{
    /// <summary>Everybody who ever waited here, in the order of the spots.</summary>
    readonly List<ActorDescriptor> _rescuableDescriptors = [];
    /// <summary>
    /// Both hold the unique IDs of descriptors, which outlive the Rescueables: the first those
    /// whose price is paid, the second those already fetched.
    /// </summary>
    readonly List<ushort> _unlockedRescuables = [], _rescuedActors = [];

    /// <summary>
    /// Null when no quest is tied to the castaways. It also decides which bearing icon is shown.
    /// </summary>
    QuestProperties? _associatedQuest;

    public ActorType ActorType { get; private set; }

    /// <summary>Made anew whenever the landmark appears.</summary>
    public List<Rescueable> Rescueables { get; } = [];

    public override GameEventType InteractableEventType => GameEventType.LandmarkActionRescueInteractable;

    /// <summary>
    /// Once anybody has been placed here he must be remembered, or the next visit would put a
    /// stranger on his spot.
    /// </summary>
    public override bool RequiresPersistence => _rescuableDescriptors.Count > 0;

    /// <summary>Somebody of the story; strangers have no name until they are met.</summary>
    public ActorDescriptor? KnownCastaway => _rescuableDescriptors.Find(static one => one.ActorProfile is not null);

    /// <summary>Known from the moment in which the last of them leaves.</summary>
    public bool IsEverybodyFetched => IsCompleted
        || (Rescueables.Count > 0 && Rescueables.TrueForAll(static one => one.Spot.Exists() && one.Spot.IsRescued));

    public override bool HasWorkLeft => !AreAllRescued;

    /// <summary>
    /// Also true for an empty list, so callers that may run before the spots are filled have to
    /// check the count themselves.
    /// </summary>
    bool AreAllRescued => Rescueables.TrueForAll(rescueable => rescueable.IsCompleted);

    public bool HasDescriptor(ActorDescriptor descriptor) => _rescuableDescriptors.Contains(descriptor);

    /// <summary>Only while the landmark is out of the scene; a stranger will take the spot.</summary>
    public void RemoveDescriptor(ActorDescriptor descriptor)
    {
        if (!_rescuableDescriptors.Remove(descriptor)) return;
        // The & binds before the |. With flags 0110 and a descriptor of 0010, 0100 is kept, and
        // then the Drifter flag is added for the stranger to come.
        _landmarkBehaviour.ScoutingId = _landmarkBehaviour.ScoutingId & ~descriptor.ScoutingId | WorldMapScoutingId.Drifter;
        _associatedQuest = null;
    }

    public override void Initialize(LandmarkBehaviour landmarkBehaviour)
    {
        base.Initialize(landmarkBehaviour);
        // Known from the start, or the statistics would count a new gull rock as a castaway.
        if (landmarkBehaviour.ScoutingId.HasFlag(WorldMapScoutingId.Seagull)) ActorType = ActorType.Seagull;
    }

    /// <summary>Lets a certain somebody wait here, ahead of the strangers who fill the other spots.</summary>
    public void AddDescriptor(ActorDescriptor? descriptor)
    {
        if (descriptor is null) return;
        ActorType = descriptor.ActorType;
        // The place in this list is the index of the spot, so the order of the calls decides who
        // waits where.
        _rescuableDescriptors.Add(descriptor);
        _landmarkBehaviour.ScoutingId |= descriptor.ScoutingId;
    }

    /// <summary>Those who wait here die when the quest is lost.</summary>
    public void AssignDrifterQuest(QuestProperties quest)
    {
        // Replacing one quest by another adds no second pair of listeners; OnQuestFailed compares
        // with the field and so follows the new quest.
        if (_associatedQuest is null)
        {
            GameEventDispatcher.AddListener(GameEventType.QuestAbandoned, OnQuestFailed);
            GameEventDispatcher.AddListener(GameEventType.QuestFailed, OnQuestFailed);
        }
        _associatedQuest = quest;
    }

    public void SetLandmarkRescueableActorType(ActorType actorType) => ActorType = actorType;

    public bool TryGetFirstRescuableAgent([NotNullWhen(true)] out Agent? agent) =>
        (agent = Rescueables.Find(rescueable => !rescueable.IsCompleted && rescueable.Agent.Exists())?.Agent).Exists();

    public override void OnLandmarkSpawned(LandmarkActionPersistentData? record)
    {
        base.OnLandmarkSpawned(record);
        PopulateRescueables();
        // Somebody may have been added after the action was completed. UpdateState returns at once
        // for a completed action, so the state is set back here by hand.
        if (IsCompleted && !AreAllRescued) State = ILandmarkActionStates.Inactive;
        if (!IsCompleted) Landmark.StartRoutine(CallForAttention());
    }

    public override void OnLandmarkSelected()
    {
        // Find is used for its side effect: it stops at the first castaway whose TriggerDialogue
        // succeeds, so no more than one starts to talk per selection.
        var speaker = Rescueables.Find(one => one.TriggerDialogue() || (CameraDevTools.DebugCinematicLock && one.Agent.Exists()));
        if (speaker is not null && CameraDevTools.DebugCinematicLock) Watch(speaker);
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        // The rescued are read from the spots, so they are noted now, before the next
        // PopulateRescueables clears the list.
        NoteRescued();
        UnregisterQuestEvents();
    }

    public override void UpdateState()
    {
        // Hidden and completed actions are left as they are; a tick or a rescue can't bring them
        // back.
        if (State is ILandmarkActionStates.Hidden or ILandmarkActionStates.Completed) return;
        if (AreAllRescued) SetState(ILandmarkActionStates.Completed);
        else if (ReturnIsInteractable() && Rescueables.Exists(one => one is { IsToggled: true, IsCompleted: false })) Activate();
        else Deactivate();
    }

    public override Sprite? ReturnBearingIcon() => _associatedQuest is null
        ? _rescuableDescriptors.FirstOrDefault()?.GetBearingIcon()
        : LandmarkSettings.Instance.DistressSignalBearingIcon;

    public override void InitializeUI(LandmarkPanel panel) =>
        panel.ReturnLandmarkActionUI<LandmarkActionRescueUI>().Initialize(this);

    protected override Project? ReturnProject() =>
        ReturnProject(UseBoat ? ProjectSettings.Instance.RescueLandmark : ProjectSettings.Instance.RescueLandmarkSwiming);

    /// <summary>
    /// The reported success is ignored: a trip that leaves somebody behind doesn't count as one.
    /// </summary>
    protected override void OnProjectFinished(Project? project, bool success) => base.OnProjectFinished(project, AreAllRescued);

    protected override void OnActivated()
    {
        foreach (var rescueable in Rescueables) rescueable.IsToggled = true;
        GameEventDispatcher.AddListener(GameEventType.AgentRescue, OnAgentRescued);
    }

    protected override void OnDeactivated()
    {
        // The ticks go first, so that the UpdateState below can't activate the action again.
        foreach (var rescueable in Rescueables) rescueable.IsToggled = false;
        GameEventDispatcher.RemoveListener(GameEventType.AgentRescue, OnAgentRescued);
        // Completes the action if the last castaway has just left. An empty list is kept out,
        // because AreAllRescued is true for it and would complete the action with nobody fetched.
        if (Rescueables.Count > 0) UpdateState();
    }

    void PopulateRescueables()
    {
        Rescueables.Clear();
        foreach (var (index, spot) in Landmark.GetAllInChildren<LandmarkRescueable>().Index())
        {
            // With one known descriptor and three spots, spot 0 gets him and the other two ask for
            // strangers. Those are appended, so that they are known at the next spawn. A spot that
            // yields nobody gets no Rescueable.
            if (_rescuableDescriptors.TryGetValueAtIndex(index, out var known))
                spot.Spawn(known, wasRescued: _rescuedActors.Contains(known.UniqueID));
            else if (spot.Spawn() is { } stranger) _rescuableDescriptors.Add(stranger);
            else continue;
            Rescueables.Add(new(this, spot, _unlockedRescuables.Contains(spot.Descriptor!.UniqueID)));
        }
    }

    // One who was fetched and has died since must not be found waiting here again.
    void NoteRescued()
    {
        // AddUnique allows this to run at each capture and again on leaving without doubling an
        // ID.
        foreach (var rescueable in Rescueables)
            if (rescueable.Spot.IsRescued) _rescuedActors.AddUnique(rescueable.Descriptor.UniqueID);
    }

    /// <summary>Whoever has turned to something else while another talked keeps his view.</summary>
    void Watch(Rescueable speaker)
    {
        // The camera moves only if the landmark is still selected and the speaker still has a
        // body.
        if (!_landmarkBehaviour.IsSelected() || speaker.Agent.OrNull() is not { } drifter) return;
        CameraController.Instance?.CinematicLock(drifter.Transform, 0, CameraController.TargetFocusOrientationType.FaceTarget);
        GameEventDispatcher.AddListener(GameEventType.DialogueEnded, OnDialogueEnded);
    }

    IEnumerator CallForAttention()
    {
        while (!IsCompleted)
        {
            yield return Wait.Seconds(GameSettings.Instance!.AudioSettings.AttentionVoiceInterval.ReturnRandom());
            // When nobody seeks attention any more the routine ends for good, even if the action
            // isn't completed; the next spawn starts a new one.
            if (Rescueables.FindAll(rescueable => rescueable.IsSeekingAttention) is not { Count: > 0 } waiting) yield break;
            waiting.GetRandom().SeekAttention();
        }
    }

    void OnDialogueEnded(GameEvent? gameEvent)
    {
        // A dialogue that is to be continued leaves the listener in place, so the panel returns
        // only after its last part.
        if (gameEvent is not DialogueGameEvent { IsToBeContinued: false }) return;
        GameEventDispatcher.RemoveListener(GameEventType.DialogueEnded, OnDialogueEnded);
        if (_landmarkBehaviour is ActionsBehaviour behaviour && behaviour.IsSelected())
            GameManager.UIManager?.DisplayPanel(behaviour);
    }

    void OnQuestFailed(GameEvent? gameEvent)
    {
        if (gameEvent is not QuestEvent lost || lost.Quest?.Properties != _associatedQuest) return;
        // The listeners and the quest go first, so a further quest event finds nothing to do here.
        // Deactivate follows while the list is still filled, since it has to untick its entries.
        UnregisterQuestEvents();
        _associatedQuest = null;
        Deactivate();
        foreach (var rescueable in Rescueables)
        {
            // Those already rescued are spared, as are entries without an agent.
            if (rescueable.IsCompleted || rescueable.Agent.OrNull() is not { } drifter) continue;
            drifter.KillAgent();
            drifter.SceneObject.Destroy();
        }
        Rescueables.Clear();
        (_landmarkBehaviour as ActionsBehaviour)?.Actions.Remove(this);
    }

    void OnAgentRescued(GameEvent? gameEvent)
    {
        // The first castaway to be fetched frees the others too: with the quest listeners gone,
        // losing the quest no longer kills anybody.
        if (gameEvent is AgentEvent rescue && Rescueables.Exists(rescueable => rescueable.IsAgent(rescue.Agent)))
            UnregisterQuestEvents();
    }

    /// <summary>
    /// Used on leaving, on a lost quest and on the first rescue, so it names every listener that
    /// this class may have added, whatever the state.
    /// </summary>
    void UnregisterQuestEvents()
    {
        GameEventDispatcher.RemoveListener(GameEventType.AgentRescue, OnAgentRescued);
        GameEventDispatcher.RemoveListener(GameEventType.DialogueEnded, OnDialogueEnded);
        GameEventDispatcher.RemoveListener(GameEventType.QuestAbandoned, OnQuestFailed);
        GameEventDispatcher.RemoveListener(GameEventType.QuestFailed, OnQuestFailed);
    }
}
