using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A talk that is going on: where it stands, who speaks and who asked for it.</summary>
public sealed class Dialogue(DialogueTreeProperties properties) : ITextParameters
{
    /// <summary>Nothing would be left of what is heard again, so all of it is said.</summary>
    bool _leavesNothingOut;
    AgentDescriptor? _speakerOverride;
    DialogueContext.ActorType _currentSpeakerOverrideType;

    /// <summary>What the current node waited for has happened.</summary>
    public Signal OnCanProgressDialogue { get; } = new();

    public DialogueTreeProperties DialogueProperties => properties;
    public IDialogueInteractable? Interactable { get; private set; }
    public IDialogueNode? CurrentNode { get; private set; }
    public AgentDescriptor? MainSpeaker { get; private set; }
    public bool IsInRepeat { get; private set; }

    public AgentDescriptor? CurrentSpeaker => _speakerOverride ?? MainSpeaker;
    public DialoguePanelOptions? CurrentDialoguePanelOptions => CurrentNode?.DialoguePanelOptions;

    Quest? ExplainedQuest => Interactable?.ExplainedQuest;

    public string? GetParameterValue(string name) => name switch
    {
        "NAME" or "CURRENT_SPEAKER" => CurrentSpeaker?.Name,
        "MAIN_SPEAKER" => MainSpeaker?.Name,
        _ => null,
    };

    public void SetIsRepeat(bool isRepeat) => IsInRepeat = isRepeat;

    /// <summary>The current line asks for something, and the player has done all of it.</summary>
    public bool IsDone => CurrentNode is { } node && !_leavesNothingOut && AsksForWhatIsDone(ExplainedQuest, node.Properties);

    public bool IsDialogueOver() => CurrentNode is null;

    /// <summary>Also when what it waits for was done before a load, which only the quest remembers.</summary>
    public bool CanProgressDialogue() =>
        CurrentNode is not { } node || node.CanExitNode(IsInRepeat) || IsDone;

    public bool IsNextNodePlayerChoices() =>
        TryGetNextBranches(out var next) && next.Any(node => node is DialogueNodePlayerChoicesProperties);

    public bool TryGetNextBranches([NotNullWhen(true)] out IReadOnlyList<DialogueNodeProperties?>? branches)
    {
        branches = CurrentNode is null ? properties.Branches : CurrentNode.Branches;
        if (branches?.OfType<DialogueNodePlayerChoicesProperties>().FirstOrDefault() is { } question
            && question.FindReply(Interactable?.AnswerGiven ?? DialogueResponseType.None) is { } reply) branches = [reply];
        return branches is not null;
    }

    public bool PlayDialogueInteractable(IDialogueInteractable interactable, DialoguePanel panel,
        DialogueNodeProperties? entryNode)
    {
        Interactable = interactable;
        if (entryNode is null && !interactable.TryGetEntryPoint(out entryNode)) return false;
        _leavesNothingOut = IsInRepeat && !HasWordsFor(interactable.ExplainedQuest, entryNode);
        return PlaySpecificDialogueBranch(entryNode, panel);
    }

    /// <summary>Whether from that line on something is said that still makes sense to the quest's player.</summary>
    public static bool HasWordsFor(Quest? quest, DialogueNodeProperties? line)
    {
        for (; line is not null; line = LastFitting(line.Branches))
            if (line is DialogueNodeSentenceProperties && !IsPointless(quest, line)) return true;
        return false;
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
        while (!_leavesNothingOut && IsPointless(ExplainedQuest, branch))
        {
            if (LastFitting(branch.Branches) is not { } next) return false;
            branch = next;
        }
        var node = CurrentNode = DialogueNodeFactory.GetNode(branch);
        AcquireSpeakerOverride();
        node.EnterNode(panel, this);
        // A node may move on while it is entered.
        if (CurrentNode != node) return !IsDialogueOver();
        if (!IsInRepeat && branch.ProgressDialogueConditions.SkipNodeIfConditionsAlreadyMet && node.AreProgressConditionsMet())
            return ProgressDialogue(panel);
        node.OnProgressConditionsMet += OnCanProgressDialogue.Raise;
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
        node.OnProgressConditionsMet -= OnCanProgressDialogue.Raise;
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

    static bool IsPointless(Quest? quest, DialogueNodeProperties node) =>
        AsksForWhatIsDone(quest, node) || (node.Needs.Count > 0 && quest?.AreDone(node.Needs) == false);

    static bool AsksForWhatIsDone(Quest? quest, DialogueNodeProperties node) =>
        node.Asks.Count > 0 && quest?.AreDone(node.Asks) == true;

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
