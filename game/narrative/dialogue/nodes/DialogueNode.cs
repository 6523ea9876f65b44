/*
 * Runs the nodes of a talk. `DialogueNodeFactory` wraps authored properties in the node type that
 * fits them; the node is then entered with a panel, asked whether it may be left, and exited.
 * `DialogueNode<T>` holds what they share: the progress conditions, the start and end events, and
 * the panel through which a node moves the talk on by itself.
 */
namespace WrackleGame;

/// <summary>A node while the talk stands on it.</summary>
public interface IDialogueNode
{
    DialogueNodeProperties Properties { get; }
    IReadOnlyList<DialogueNodeProperties?> Branches { get; }
    DialoguePanelOptions DialoguePanelOptions { get; }

    void EnterNode(DialoguePanel panel, Dialogue dialogue);
    void ExitNode(DialoguePanel panel, Dialogue dialogue);
    bool CanExitNode(bool isInRepeat);
    bool AreProgressConditionsMet();
}

public abstract class DialogueNode<T>(T properties) : IDialogueNode where T : DialogueNodeProperties
{
    /// <summary>
    /// A clone, because listeners are added to it and it is told of entering and leaving; the
    /// authored conditions stay free of that.
    /// </summary>
    readonly DialogueProgressConditions _progressDialogueConditions = properties.ProgressDialogueConditions.Clone();
    DialoguePanel? _dialoguePanel;

    public T Properties => properties;
    public virtual IReadOnlyList<DialogueNodeProperties?> Branches => properties.Branches;
    public DialoguePanelOptions DialoguePanelOptions => properties.DialoguePanelOptions;

    DialogueNodeProperties IDialogueNode.Properties => properties;

    public virtual void EnterNode(DialoguePanel panel, Dialogue dialogue)
    {
        _dialoguePanel = panel;
        _progressDialogueConditions.OnNodeEnter();
        if (_progressDialogueConditions.AutoProgressOnConditionsMet)
            _progressDialogueConditions.OnConditionsMet.Add(ProgressDialogue);
        // Start events come last, so an event that fulfils the conditions finds `ProgressDialogue`
        // already listening.
        properties.TriggerStartDialogueEvents(dialogue);
    }

    public virtual void ExitNode(DialoguePanel panel, Dialogue dialogue)
    {
        // The panel goes first: whatever the steps below set off, `ProgressDialogue` can't move
        // the talk on a second time from this node. Clearing the listeners keeps a node that is
        // entered again from progressing twice.
        _dialoguePanel = null;
        _progressDialogueConditions.OnNodeExit();
        _progressDialogueConditions.OnConditionsMet.Clear();
        properties.TriggerEndDialogueEvents(dialogue);
    }

    /// <summary>
    /// Whether the talk may go on from here; a repeat doesn't ask for the deed again.
    /// </summary>
    public virtual bool CanExitNode(bool isInRepeat) =>
        isInRepeat || _progressDialogueConditions.ManualInputIgnoresConditions || AreProgressConditionsMet();

    public bool AreProgressConditionsMet() => _progressDialogueConditions.AreConditionsMet();

    /// <summary>Does nothing once the node has been left.</summary>
    protected void ProgressDialogue() => _dialoguePanel.OrNull()?.ProgressDialogue();
}

public static class DialogueNodeFactory
{
    /// <summary>
    /// A new kind of properties needs its own arm here. Null has none either and throws like an
    /// unknown type.
    /// </summary>
    public static IDialogueNode GetNode(DialogueNodeProperties? properties) => properties switch
    {
        DialogueNodeSentenceProperties sentence => new DialogueNodeSentence(sentence),
        DialogueNodePanelProperties panel => new DialogueNodePanel(panel),
        DialogueNodeDialogPopUpProperties popUp => new DialogueNodeDialogPopUp(popUp),
        DialogueNodePlayerChoicesProperties choices => new DialogueNodePlayerChoices(choices),
        DialogueNodeEmptyProperties empty => new DialogueNodeEmpty(empty),
        _ => throw new NotImplementedException($"Node properties of type {properties?.GetType().Name} not supported!"),
    };
}
