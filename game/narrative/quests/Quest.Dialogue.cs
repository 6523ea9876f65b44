/*
 * Moves a quest through its states by way of its talks. StartDialogue hands a talk to Replayable,
 * TryGetEntryPoint picks the opening node from the quest's state, and OnDialogueResponse takes the
 * next step: it starts the quest, starts the objectives or announces the completion. Branches with
 * trigger conditions are set up once the objectives run and dropped when the quest ends. After a
 * load, the two Resume methods take up talks that the save cut short.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// The quest's talks: the offer, the acceptance, the closing talk, and branches that wait for conditions of their own.
public sealed partial class Quest : IDialogueInteractable
{
    ReplayableDialogue? _replayableDialogue;
    /// <summary>
    /// Filled from a save, and emptied as soon as the talks have been resumed.
    /// </summary>
    List<ObjectiveTalk> _objectiveTalks = [];
    readonly List<DialogueBranch> _dialogueBranches = [];

    /// <summary>What the quest says: its own tree, or else its giver's.</summary>
    public DialogueTreeProperties? DialogueProperties =>
        Properties.DialogueProperties ?? QuestGiver?.AgentProfile?.DialogueProperties;

    /// <summary>
    /// Only a fresh closing talk waits; one that was interrupted by a save goes on without the
    /// pause.
    /// </summary>
    float IDialogueInteractable.Delay => _awaitsClosingTalk && _interruptedTalk is null ? Properties.ClosingTalkDelay : 0;

    ReplayableDialogue Replayable => _replayableDialogue ??= new(this);

    public void StartDialogue(IDialogueInteractable dialogueInteractable, bool isRadioMessage)
    {
        Replayable.Start(dialogueInteractable, isRadioMessage);
        // Cleared only after the start, because Delay reads it to tell a resumed talk from a fresh
        // one.
        _interruptedTalk = null;
    }

    public bool CanRepeatLastDialogue => IsLesson || Replayable.IsReplayable;

    public void RepeatLastDialogue()
    {
        // A lesson first lets its objectives explain themselves again; the last talk is replayed
        // only if there are none or they decline.
        if (!IsLesson || Objectives?.TryExplainAgain() != true) Replayable.Replay();
    }

    /// <summary>After a load, plays a closing talk again that the save cut short, since rewards hang on its end.</summary>
    public void ResumeClosingTalk()
    {
        if (_awaitsClosingTalk) StartDialogue(this, isRadioMessage: false);
    }

    /// <summary>
    /// After a load, goes on with what was being said about the objectives, also when the quest has ended by it.
    /// </summary>
    public void ResumeObjectiveTalks()
    {
        // A quest that ended before the save comes back without objectives, so a copy is made for
        // the first talk and shared by the others.
        foreach (var talk in _objectiveTalks) talk.Resume(_spokenOfObjectives ??= CloneObjectives());
        _objectiveTalks = [];
    }

    public bool TryGetEntryPoint([NotNullWhen(true)] out DialogueNodeProperties? entryPoint)
    {
        if (DialogueProperties is null) Log.Error($"Quest '{Properties}' has now dialogue properties set.");
        // The state decides the branch: a started quest opens with QuestAccepted, for example,
        // while a completed distress signal has no closing branch and asks for None.
        entryPoint = DialogueProperties?.ReturnBranchEntryNode(QuestState switch
        {
            State.NotStarted => IsDistressSignal ? DialogueBranchType.DistressSignal : DialogueBranchType.QuestGiver,
            State.Started => DialogueBranchType.QuestAccepted,
            State.Completed when !IsDistressSignal => DialogueBranchType.QuestCompleted,
            _ => DialogueBranchType.None,
        });
        return entryPoint is not null;
    }

    public bool TryGetMainSpeaker([NotNullWhen(true)] out AgentDescriptor? speaker) => (speaker = QuestGiver) is not null;

    /// <summary>
    /// The quest's own giver comes first, then the first actor variable that knows the role, and
    /// last the story's shared context.
    /// </summary>
    public bool TryGetActorDescriptor(DialogueContext.ActorType actorType, [NotNullWhen(true)] out AgentDescriptor? descriptor)
    {
        if (actorType == DialogueContext.ActorType.QuestGiver && TryGetMainSpeaker(out descriptor)) return true;
        foreach (var actor in Variables.OfType<ActorVariable>())
            if (actor.TryGetActorDescriptor(actorType, out descriptor)) return true;
        return StoryManager.DialogueContext.TryGetActor(actorType, out descriptor);
    }

    public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue)
    {
        var hasEnded = response == DialogueResponseType.EndOfDialogue;
        switch (QuestState)
        {
            // A distress signal starts on any response, since it isn't an offer to be accepted;
            // other quests need a Yes.
            case State.NotStarted when response == DialogueResponseType.Yes || IsDistressSignal:
                StoryManager.StartQuest(this);
                break;
            // Other talks may end while the quest runs, so objectives that have started are left
            // alone.
            case State.Started when hasEnded && Objectives?.IsStarted != true:
                StartObjectives();
                break;
            case State.Completed when hasEnded && _awaitsClosingTalk:
                // Cleared before the announcement, so that a talk which ends later, or because of
                // it, can't announce the completion twice.
                _awaitsClosingTalk = false;
                OnQuestCompleted();
                break;
        }
    }

    void InitializeDialogueBranches()
    {
        // Branches from an earlier start must stop listening before new ones replace them.
        DropDialogueBranches();
        // Only branches with conditions have something to wait for. They are cloned so that the
        // shared definition isn't changed by one quest's progress.
        foreach (var branch in DialogueProperties?.EntryBranches ?? [])
            if (branch.TriggerConditions.Count > 0) _dialogueBranches.Add(branch.Clone());
        foreach (var branch in _dialogueBranches) branch.Initialize();
    }

    void DropDialogueBranches()
    {
        foreach (var branch in _dialogueBranches) branch.Uninitialize();
        _dialogueBranches.Clear();
    }

    void OnBranchConditionsTriggered(GameEvent? gameEvent)
    {
        if (gameEvent is not DialogueGameEvent { SpecificBranchEntryNode: { } node }) return;
        // Each running quest hears this event, so a node that isn't in this quest's tree is
        // ignored.
        if (DialogueProperties is { } tree && tree.ReturnBranch(node) is not null) Replayable.Start(tree, node);
    }

    void OnDialogueStartRequest(GameEvent? gameEvent)
    {
        if (gameEvent is not DialogueGameEvent request) return;
        // The talk is already being started elsewhere; here it is only noted for a later replay,
        // if it is this quest's own branch or a trigger that explains this quest.
        if (request.DialogueInteractable == this && request.SpecificBranchEntryNode is { } node)
            Replayable.RememberBranchForReplay(node, this, false);
        else if (request.DialogueInteractable is DialogueTrigger talk && talk.ExplainedQuest == this) Replayable.Remember(talk);
    }
}
