namespace WrackleGame;

/// <summary>Asks for a dialogue, or tells of its end. Each is an object of its own, since requests wait in a queue.</summary>
public sealed class DialogueGameEvent(GameEventType eventType) : GameEvent(eventType), IPanelContext
{
    public DialogueTreeProperties? DialogueProperties { get; init; }
    public IDialogueInteractable? DialogueInteractable { get; init; }
    public DialogueNodeProperties? SpecificBranchEntryNode { get; init; }
    public float Delay { get; init; }

    /// <summary>A new dialogue is asked for, and not that the running one be shown again.</summary>
    public bool IsNewDialogue { get; init; } = true;
    public bool IsRepeat { get; init; }
    public bool IsRadioMessage { get; init; }

    /// <summary>The player wants to hear it.</summary>
    public bool IsAskedFor { get; set; }

    /// <summary>The next dialogue in the queue is of the same tree.</summary>
    public bool IsToBeContinued { get; init; }

    public bool Queue => DialogueInteractable?.Queue ?? true;
    public PanelID PanelID => PanelID.DialoguePanel;

    DialogueNodeProperties? EntryNode => SpecificBranchEntryNode
        ?? (DialogueInteractable is { } asker && asker.TryGetEntryPoint(out var entry) ? entry : null);

    /// <summary>A waiting request is for the same passage, which would still be said.</summary>
    public bool IsSamePassage(DialogueGameEvent waiting) => waiting.DialogueInteractable is not { IsOver: true }
        && waiting.DialogueProperties == DialogueProperties && waiting.EntryNode == EntryNode;

    public static void DispatchDialogueStartRequest(IDialogueInteractable interactable, DialogueNodeProperties? entryNode = null,
        bool isRepeat = false, bool isRadioMessage = false, bool isAskedFor = false)
    {
        var request = GetInstance(GameEventType.DialogueStartRequest, interactable.DialogueProperties, interactable, entryNode,
            interactable.Delay, isRepeat, isNewDialogue: true, isRadioMessage);
        request.IsAskedFor |= isAskedFor;
        request.Dispatch();
    }

    public static void DispatchDialogueStartRequest(DialogueTreeProperties tree, DialogueNodeProperties? entryNode = null,
        float delay = 0, bool isRepeat = false, bool isRadioMessage = false) =>
        GetInstance(GameEventType.DialogueStartRequest, tree, null, entryNode, delay, isRepeat, isNewDialogue: true,
            isRadioMessage).Dispatch();

    public static void DispatchDialogueResumeRequest(Dialogue dialogue, float delay = 0) =>
        new DialogueGameEvent(GameEventType.DialogueStartRequest)
        {
            DialogueProperties = dialogue.DialogueProperties, Delay = delay, IsNewDialogue = false,
        }.Dispatch();

    public static void DispatchDialogueEnded(DialogueTreeProperties? tree, bool isToBeContinued) =>
        new DialogueGameEvent(GameEventType.DialogueEnded) { DialogueProperties = tree, IsToBeContinued = isToBeContinued }
            .Dispatch();

    public static void DispatchBranchConditionsTriggered(DialogueNodeProperties? entryNode) =>
        new DialogueGameEvent(GameEventType.DialogueBranchConditionsTriggered) { SpecificBranchEntryNode = entryNode }.Dispatch();

    public static DialogueGameEvent GetInstance(GameEventType type, DialogueTreeProperties? tree,
        IDialogueInteractable? interactable, DialogueNodeProperties? entryNode, float delay, bool isRepeat, bool isNewDialogue,
        bool isRadioMessage) => new(type)
    {
        DialogueProperties = tree, DialogueInteractable = interactable, SpecificBranchEntryNode = entryNode, Delay = delay,
        IsRepeat = isRepeat, IsAskedFor = isRepeat, IsNewDialogue = isNewDialogue, IsRadioMessage = isRadioMessage,
    };
}
