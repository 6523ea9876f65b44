using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A talk that is going on: where it stands, who speaks and who asked for it.</summary>
public sealed class Dialogue(DialogueTreeProperties properties) : ITextParameters
{
    AgentDescriptor? _speakerOverride;
    DialogueContext.ActorType _currentSpeakerOverrideType;

    public DialogueTreeProperties DialogueProperties => properties;
    public IDialogueInteractable? Interactable { get; private set; }
    public IDialogueNode? CurrentNode { get; private set; }
    public AgentDescriptor? MainSpeaker { get; private set; }
    public bool IsInRepeat { get; private set; }

    public AgentDescriptor? CurrentSpeaker => _speakerOverride ?? MainSpeaker;
    public DialoguePanelOptions? CurrentDialoguePanelOptions => CurrentNode?.DialoguePanelOptions;

    public string? GetParameterValue(string name) => name switch
    {
        "NAME" or "CURRENT_SPEAKER" => CurrentSpeaker?.Name,
        "MAIN_SPEAKER" => MainSpeaker?.Name,
        _ => null,
    };

    public void SetIsRepeat(bool isRepeat) => IsInRepeat = isRepeat;

    public bool IsDialogueOver() => CurrentNode is null;

    public bool CanProgressDialogue() => CurrentNode?.CanExitNode(IsInRepeat) ?? true;

    public bool IsNextNodePlayerChoices() =>
        TryGetNextBranches(out var next) && next.Any(node => node is DialogueNodePlayerChoicesProperties);

    public bool TryGetNextBranches([NotNullWhen(true)] out IReadOnlyList<DialogueNodeProperties?>? branches)
    {
        branches = CurrentNode is null ? properties.Branches : CurrentNode.Branches;
        return branches is not null;
    }

    public bool PlayDialogueInteractable(IDialogueInteractable interactable, DialoguePanel panel,
        DialogueNodeProperties? entryNode)
    {
        Interactable = interactable;
        if (entryNode is null && !interactable.TryGetEntryPoint(out entryNode)) return false;
        return PlaySpecificDialogueBranch(entryNode, panel);
    }

    public bool PlaySpecificDialogueBranch(DialogueNodeProperties? entryNode, DialoguePanel panel)
    {
        if (entryNode is null) Log.Error($"The dialogue '{properties}' lacks the passage that was asked for.", properties);
        else if (PlayBranch(entryNode, panel)) return true;
        LeaveCurrentNode(panel);
        return false;
    }

    public bool PlayBranch(DialogueNodeProperties branch, DialoguePanel panel)
    {
        LeaveCurrentNode(panel);
        var node = CurrentNode = DialogueNodeFactory.GetNode(branch);
        AcquireSpeakerOverride();
        node.EnterNode(panel, this);
        // A node may move on while it is entered.
        if (CurrentNode != node) return !IsDialogueOver();
        if (!IsInRepeat && branch.ProgressDialogueConditions.SkipNodeIfConditionsAlreadyMet && node.AreProgressConditionsMet())
            return ProgressDialogue(panel);
        return true;
    }

    /// <summary>False when the dialogue is over.</summary>
    public bool ProgressDialogue(DialoguePanel panel)
    {
        if (TryGetPlayableBranch<DialogueNodeProperties>(out var next)) return PlayBranch(next, panel);
        LeaveCurrentNode(panel);
        return false;
    }

    public bool TryProgressToPlayerChoices(DialoguePanel panel) =>
        TryGetPlayableBranch<DialogueNodePlayerChoicesProperties>(out var choices) && PlayBranch(choices, panel);

    public void LeaveCurrentNode(DialoguePanel panel)
    {
        if (CurrentNode is not { } node) return;
        node.ExitNode(panel, this);
        CurrentNode = null;
    }

    public void AcquireMainSpeaker(IDialogueInteractable? interactable)
    {
        Interactable = null;
        if (interactable is not null && interactable.TryGetMainSpeaker(out var speaker)) MainSpeaker = speaker;
        else MainSpeaker = StoryManager.DialogueContext.GetActor(
            properties.Speaker == DialogueContext.ActorType.None ? DialogueContext.ActorType.FirstMate : properties.Speaker);
    }

    public bool TryGetActorDescriptor(DialogueContext.ActorType role, [NotNullWhen(true)] out AgentDescriptor? actor) =>
        Interactable is not null
            ? Interactable.TryGetActorDescriptor(role, out actor)
            : StoryManager.DialogueContext.TryGetActor(role, out actor);

    bool TryGetPlayableBranch<T>([NotNullWhen(true)] out T? branch) where T : DialogueNodeProperties =>
        (branch = TryGetNextBranches(out var next) ? LastFitting(next.OfType<T>()) : null) is not null;

    /// <summary>Of several that may follow, the last; the first is the fallback.</summary>
    static T? LastFitting<T>(IEnumerable<T> next) where T : DialogueNodeProperties =>
        next.LastOrDefault(node => node.AreConditionsMet());

    void AcquireSpeakerOverride()
    {
        var role = CurrentDialoguePanelOptions?.SpeakerOverride ?? DialogueContext.ActorType.None;
        if (role == _currentSpeakerOverrideType) return;
        (_speakerOverride, _currentSpeakerOverrideType) = (null, role);
        if (role != DialogueContext.ActorType.None && !TryGetActorDescriptor(role, out _speakerOverride))
            Log.Error($"Could not find a speaker override of type {role} for current dialogue ({properties})!", properties);
        if ((MainSpeaker ??= _speakerOverride) is not null) return;
        Log.Error($"Could not find a speaker of type {properties.Speaker} for current dialogue ({properties})! "
            + $"Falling back to {DialogueContext.ActorType.FirstMate} instead.", properties);
        MainSpeaker = StoryManager.DialogueContext.GetActor(DialogueContext.ActorType.FirstMate);
    }
}
