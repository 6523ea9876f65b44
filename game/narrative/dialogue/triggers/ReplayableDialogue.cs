/*
 * Keeps a dialogue tree, entry node and main speaker, and sends the node off in a dialogue start
 * request for a first play or a replay. The private Remember sets tree, node, branch and replay
 * flag together, so they stay consistent. While an interactable is held, the request names it and
 * responses go to it; otherwise the request names this object and responses are dropped.
 * PersistentData carries the passage through a save as ids.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The passage that a quest played last, which the player can hear again.</summary>
public sealed class ReplayableDialogue : IDialogueInteractable
{
    [Serializable]
    public sealed class PersistentData
    {
        int _dialoguePropertiesId;
        ushort _entryNodeBranchId;
        ushort _mainSpeakerId;
        bool _isRadioMessage;

        public static PersistentData? Get(ReplayableDialogue? replayable)
        {
            // A passage whose tree has no persistent index can't be saved, and null says so.
            if (replayable is null || !replayable.DialogueProperties.TryGetPersistentIndex(out var index)) return null;
            return new()
            {
                _dialoguePropertiesId = index,
                _entryNodeBranchId = replayable._entryNodeBranch?.UniqueID ?? 0,
                _mainSpeakerId = replayable._mainSpeaker?.UniqueID ?? 0,
                _isRadioMessage = replayable.IsRadioMessage,
            };
        }

        public void Restore(ReplayableDialogue replayable)
        {
            // A tree that can't be found ends the restore before anything is written, so the
            // replayable keeps its present passage.
            if (_dialoguePropertiesId < 0
                || !PersistenceManager.TryReturnPropertiesReference<DialogueTreeProperties>(_dialoguePropertiesId, out var tree))
                return;
            if (ActorDescriptor.TryGet<AgentDescriptor>(out var speaker, _mainSpeakerId)) replayable._mainSpeaker = speaker;
            // The save holds a branch id and not the node, so the passage begins at that branch's
            // entry node; an unknown branch leaves the present node. Remember works out
            // IsReplayable anew, which is why it isn't saved.
            replayable.Remember(tree, tree.ReturnBranch(_entryNodeBranchId)?.EntryNode ?? replayable._entryNode, _isRadioMessage);
        }
    }

    readonly IDialogueInteractable? _owner;
    DialogueNodeProperties? _entryNode;
    DialogueBranch? _entryNodeBranch;
    AgentDescriptor? _mainSpeaker;
    IDialogueInteractable? _interactable;

    /// <param name="owner">Casts the roles of a replay, as it did those of the first play.</param>
    public ReplayableDialogue(IDialogueInteractable? owner = null) => _owner = owner;

    public DialogueTreeProperties? DialogueProperties { get; private set; }
    public bool IsRadioMessage { get; private set; }
    public bool IsReplayable { get; private set; }

    /// <summary>Only what is all sentences, since anything else asks or does something.</summary>
    public static bool IsNodeReplayable(DialogueNodeProperties? node) =>
        node is DialogueNodeSentenceProperties or DialogueNodeEmptyProperties { IsFork: true }
        && node.Branches.All(IsNodeReplayable);

    public void Start(IDialogueInteractable interactable, bool isRadioMessage)
    {
        // The null node means that only the interactable can supply an entry point; if it names
        // none, the request goes out with a null node.
        RememberBranchForReplay(null, interactable, isRadioMessage);
        Start();
    }

    public void Start(DialogueTreeProperties tree, DialogueNodeProperties entryPoint)
    {
        (_interactable, _mainSpeaker) = (null, null);
        Remember(tree, entryPoint, isRadioMessage: false);
        Start();
    }

    public void Start() => DialogueGameEvent.DispatchDialogueStartRequest(
        _interactable ?? this, _entryNode, isRepeat: false, IsRadioMessage);

    /// <param name="node">Counts only where the interactable names no entry point.</param>
    public void RememberBranchForReplay(DialogueNodeProperties? node, IDialogueInteractable interactable, bool isRadioMessage)
    {
        _interactable = interactable;
        // The out argument overwrites the former speaker whatever the call returns, so the result
        // can be ignored.
        interactable.TryGetMainSpeaker(out _mainSpeaker);
        Remember(interactable.DialogueProperties, interactable.TryGetEntryPoint(out var entry) ? entry : node, isRadioMessage);
    }

    /// <summary>A passage that is played without it. One that can't be heard again leaves it the one before.</summary>
    public void Remember(DialogueTrigger talk)
    {
        // Tested before any field changes, since a rejected passage must leave the remembered one
        // whole.
        if (!talk.TryGetEntryPoint(out var entry) || !IsNodeReplayable(entry)) return;
        _interactable = null;
        talk.TryGetMainSpeaker(out _mainSpeaker);
        Remember(talk.DialogueProperties, entry, isRadioMessage: false);
    }

    public void Replay()
    {
        if (!IsReplayable) return;
        // Without this, responses during the replay would still reach the interactable of the
        // first play.
        _interactable = null;
        DialogueGameEvent.DispatchDialogueStartRequest(this, _entryNode, isRepeat: true, IsRadioMessage);
    }

    public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue) =>
        _interactable?.OnDialogueResponse(response, dialogue);

    public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint) => (entryPoint = _entryNode) is not null;

    public bool TryGetMainSpeaker(out AgentDescriptor? speaker) => (speaker = _mainSpeaker) is not null;

    public bool TryGetActorDescriptor(DialogueContext.ActorType actorType, [NotNullWhen(true)] out AgentDescriptor? descriptor) =>
        _owner is not null
            ? _owner.TryGetActorDescriptor(actorType, out descriptor)
            : StoryManager.DialogueContext.TryGetActor(actorType, out descriptor);

    /// <summary>
    /// A null node matches neither pattern of IsNodeReplayable, so it makes IsReplayable false and
    /// Replay does nothing.
    /// </summary>
    void Remember(DialogueTreeProperties? tree, DialogueNodeProperties? entryNode, bool isRadioMessage)
    {
        (DialogueProperties, _entryNode, _entryNodeBranch) = (tree, entryNode, tree?.ReturnBranch(entryNode));
        (IsRadioMessage, IsReplayable) = (isRadioMessage, IsNodeReplayable(entryNode));
    }
}
