namespace WrackleGame;

/// <summary>Plays a talk.</summary>
public sealed class TriggerableDialogue : ScenarioTriggerableBase, IDialogueInteractable
{
    [Authored("dialogue")] DialogueBranchReference _dialogueBranchReference;

    /// <summary>The main speaker, when the trigger brings none.</summary>
    [Authored] ActorProfile? _actorProfile;

    public AgentDescriptor? Actor { get; private set; }

    public Signal<TriggerableDialogue> EndOfDialogueEvent { get; } = new();

    public DialogueTreeProperties? DialogueProperties => _dialogueBranchReference.Dialogue;

    /// <summary>The player may have seen to it while the reminder waited. It comes again.</summary>
    public bool IsOutdated => IsRetriggerable && !ConditionsAreMet();

    protected override object? Subject => DialogueProperties;

    public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint) =>
        _dialogueBranchReference.TryGetReference(out entryPoint);

    public bool TryGetMainSpeaker(out AgentDescriptor? speaker) => (speaker = Actor) is not null;

    public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue)
    {
        if (response != DialogueResponseType.EndOfDialogue) return;
        WasInVain = dialogue is null;
        EndOfDialogueEvent.Raise(this);
    }

    public override InterruptedTalk? GetInterruptedTalk() => InterruptedTalk.Of(this);

    public override void Resume(InterruptedTalk talk) => Ask(talk.Speaker);

    /// <summary>Neighbouring regions have the same to say, and a load enters its region anew.</summary>
    bool IsBeingSaid => DialoguePanel.Instance?.Askers.OfType<TriggerableDialogue>()
        .Any(asker => asker._dialogueBranchReference.Equals(_dialogueBranchReference)) == true;

    protected override bool Trigger(AgentDescriptor? actor)
    {
        if (!IsBeingSaid) Ask(actor);
        return true;
    }

    void Ask(AgentDescriptor? actor)
    {
        Actor = actor ?? _actorProfile?.GetActorDiscriptor() as AgentDescriptor;
        DialogueGameEvent.DispatchDialogueStartRequest(this);
    }
}
