/*
 * Ties a passage to the moment at which it plays, and runs events according to the answers given
 * in it. Trigger stores the context and callback, resets the state of the last run and requests
 * the dialogue; the answers then come back through OnDialogueResponse until EndOfDialogue closes
 * the run. DialogueTriggers and TriggerRoutine read EndOfDialogueReceived to learn that it is
 * over. Questions about speakers, actors and landmarks are passed on to the context.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A passage that is played at some moment, and what its answers bring about.</summary>
public sealed class DialogueTrigger : IDialogueInteractable
{
    public sealed class ResponseHandler
    {
        [Authored] public DialogueResponseType Response;

        /// <summary>The responses that count in place of a single one: exactly these, from the dialogue's start.</summary>
        [Authored] public DialogueResponseType[]? ResponsePath;
        [Authored] public IDialogueEvent Event = null!;

        public bool UseResponsePath => ResponsePath is not null;

        /// <summary>
        /// The whole path must match: a ResponsePath of two answers fits right after the second,
        /// and no longer after a third. EndOfDialogue is part of the path too, so one meant for the
        /// end must finish with it.
        /// </summary>
        public bool HandlesResponse(DialogueResponseType response, IEnumerable<DialogueResponseType> path) =>
            UseResponsePath ? path.SequenceEqual(ResponsePath!) : response == Response;
    }

    [Authored] DialogueTriggerType _trigger;
    [Authored] DialogueBranchReference _dialogue;
    [Authored] bool _triggerOnlyOnce = true;
    [Authored] bool _enqueue = true;
    [Authored] List<ResponseHandler> _responseHandlers = [];
    [Authored] float _delay;
    [Authored] ushort _uniqueID;

    readonly List<DialogueResponseType> _responsePath = [];
    IDialogueContextProvider? _context;
    Action<DialogueResponseType, Dialogue?>? _responseCallback;
    /// <summary>
    /// Set only when Trigger is given a context; used where the reference names no talk of its own.
    /// </summary>
    DialogueTreeProperties? _ownersTree;

    public DialogueTriggerType TriggerType => _trigger;
    public bool TriggerOnlyOnce => _triggerOnlyOnce;
    public ushort UniqueID => _uniqueID;
    public DialogueTreeProperties? DialogueProperties => _dialogue.Dialogue ?? _ownersTree;
    public bool Queue => _enqueue;
    public float Delay => _delay;
    /// <summary>
    /// The "or" joins the two patterns for the context, so both apply to OnObjectiveShown alone:
    /// the objective no longer needs the player, or its quest has no objectives list.
    /// </summary>
    public bool IsOver => _trigger == DialogueTriggerType.OnObjectiveShown
        && _context is IQuestObjective { NeedsPlayer: false } or IQuestObjective { Quest.Objectives: null };
    public bool EndOfDialogueReceived { get; private set; }

    /// <summary>
    /// The quest to whose next task the talk leads; none for a talk about a mishap, or about something clicked.
    /// </summary>
    public Quest? ExplainedQuest => _trigger is DialogueTriggerType.OnObjectiveActivated or DialogueTriggerType.OnObjectiveShown
        or DialogueTriggerType.OnObjectiveCompleted ? (_context as QuestObjectiveBase)?.Quest : null;

    /// <summary>
    /// A talk in the reference wins over the given tree. Without one, the reference must name its
    /// passage, as the default passage is looked up only in its own talk.
    /// </summary>
    public bool ValidateDialogue(DialogueTreeProperties? tree = null) => _dialogue.ValidateReference(_dialogue.Dialogue ?? tree);

    public void Trigger(IDialogueContextProvider? context, Action<DialogueResponseType, Dialogue?>? callback)
    {
        // Context and tree must be in place before the request, as DialogueProperties and the
        // speaker lookups read them.
        _context = context;
        _ownersTree = context?.DialogueProperties;
        Trigger(callback);
    }

    public void Trigger(Action<DialogueResponseType, Dialogue?>? callback = null)
    {
        (_responseCallback, EndOfDialogueReceived) = (callback, false);
        _responsePath.Clear();
        // With nothing to play the end is reported at once, so that the callback runs and nobody
        // waits for a dialogue that never comes.
        if (_dialogue.Branch != DialogueBranchType.None && DialogueProperties is not null)
            DialogueGameEvent.DispatchDialogueStartRequest(this);
        else OnDialogueResponse(DialogueResponseType.EndOfDialogue, null);
    }

    /// <summary>Plays the talk again. What is over by now is heard all the same, until somebody clicks it away.</summary>
    public void Repeat(IDialogueContextProvider context)
    {
        // Set before IsOver is read, which looks at the context. The callback, the path and the
        // end flag stay as the last run left them.
        _context = context;
        DialogueGameEvent.DispatchDialogueStartRequest(this, isRepeat: IsOver, isAskedFor: true);
    }

    /// <summary>Plays the talk, and lasts as long as it does, or without one for the given seconds.</summary>
    public IEnumerator TriggerRoutine(float fallbackWaitTime = 0)
    {
        // No tree is passed, so only a talk named in the reference itself counts; otherwise the
        // fallback time is waited, or nothing if it is zero or less.
        if (ValidateDialogue())
        {
            Trigger();
            while (!EndOfDialogueReceived) yield return null;
        }
        else if (fallbackWaitTime > 0) yield return Wait.RealSeconds(fallbackWaitTime);
    }

    public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue)
    {
        // Answers in a repeat have no effect here. A null dialogue passes, which is how Trigger
        // reports an end without a talk.
        if (dialogue is { IsInRepeat: true }) return;
        _responseCallback?.Invoke(response, dialogue);
        // None reaches the callback but neither the path nor the handlers.
        if (response == DialogueResponseType.None) return;
        // Added before the handlers are asked, so that a path includes the current answer.
        _responsePath.Add(response);
        foreach (var handler in _responseHandlers)
            if (handler.HandlesResponse(response, _responsePath)) handler.Event.TriggerEvent(dialogue);
        // The end flag is set only after the callback and handlers have run. The callback is then
        // dropped, so it hears nothing more until a new Trigger hands one over.
        if (response != DialogueResponseType.EndOfDialogue) return;
        (_responseCallback, EndOfDialogueReceived) = (null, true);
        _responsePath.Clear();
    }

    /// <summary>
    /// May return true with a null entry point, when a passage is meant that the talk lacks.
    /// </summary>
    public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint) =>
        _dialogue.TryGetReference(out entryPoint, DialogueProperties);

    public bool TryGetMainSpeaker(out AgentDescriptor? speaker)
    {
        speaker = null;
        return _context is not null && _context.TryGetMainSpeaker(out speaker);
    }

    /// <summary>
    /// Without a context the story's own actors are asked, whereas the main speaker and the
    /// landmark are then simply not found.
    /// </summary>
    public bool TryGetActorDescriptor(DialogueContext.ActorType actorType, [NotNullWhen(true)] out AgentDescriptor? descriptor) =>
        _context is not null
            ? _context.TryGetActorDescriptor(actorType, out descriptor)
            : StoryManager.DialogueContext.TryGetActor(actorType, out descriptor);

    public bool TryGetLandmark([NotNullWhen(true)] out LandmarkSpawner? landmark)
    {
        landmark = null;
        return _context is not null && _context.TryGetLandmark(out landmark);
    }
}
