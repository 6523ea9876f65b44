namespace WrackleGame;

/// <summary>One step of a talk, shared by all who play it.</summary>
public abstract class DialogueNodeProperties
{
    /// <summary>Those that may follow.</summary>
    public IReadOnlyList<DialogueNodeProperties> Branches { get; internal set; } = [];

    /// <summary>Talk, passage and number.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>Only of a node that code must recognise.</summary>
    public string Guid { get; internal set; } = "";

    public DialogueResponseType StartDialogueResponse { get; internal set; }
    public DialogueResponseType EndDialogueResponse { get; internal set; }
    public IReadOnlyList<IDialogueCondition> Conditions { get; internal set; } = [];
    public IReadOnlyList<IDialogueEvent> StartDialogueEvents { get; internal set; } = [];
    public IReadOnlyList<IDialogueEvent> EndDialogueEvents { get; internal set; } = [];
    public DialogueProgressConditions ProgressDialogueConditions { get; internal set; } = new();

    public DialoguePanelOptions DialoguePanelOptions { get; internal set; } = new();

    public bool AreConditionsMet() => Conditions.All(condition => condition.IsMet());

    public void TriggerStartDialogueEvents(Dialogue dialogue) => Trigger(StartDialogueResponse, StartDialogueEvents, dialogue);

    public void TriggerEndDialogueEvents(Dialogue dialogue) => Trigger(EndDialogueResponse, EndDialogueEvents, dialogue);

    public static void TriggerDialogueEvents(IEnumerable<IDialogueEvent> events, Dialogue dialogue)
    {
        foreach (var dialogueEvent in events)
            if (!dialogue.IsInRepeat || dialogueEvent.ShouldTriggerOnDialogueRepeat) dialogueEvent.TriggerEvent(dialogue);
    }

    public override string ToString() => Name;

    static void Trigger(DialogueResponseType response, IEnumerable<IDialogueEvent> events, Dialogue dialogue)
    {
        if (response != DialogueResponseType.None) dialogue.Interactable?.OnDialogueResponse(response, dialogue);
        TriggerDialogueEvents(events, dialogue);
    }
}

/// <summary>Something said. An instruction may have other words for those who play with a gamepad or by touch.</summary>
public sealed class DialogueNodeSentenceProperties(Wording words, Wording? gamepad, Wording? touch) : DialogueNodeProperties
{
    public string Text => Chosen.Text;

    public bool HasText => Text.Length > 0;

    public IEnumerable<Wording> Wordings => new[] { words, gamepad, touch }.OfType<Wording>();

    Wording Chosen => (WrackleInputManager.IsTouch ? touch : WrackleInputManager.IsJoystick ? gamepad : null) ?? words;
}

/// <summary>Opens or closes another panel; an opened one is waited for.</summary>
public sealed class DialogueNodePanelProperties : DialogueNodeProperties
{
    public enum PanelAction { Open = 0, Close = 1 }

    [Authored] public PanelID PanelID = PanelID.None;
    [Authored] public PanelAction Action;
    [Authored] public bool HideDialoguePanel = true;
    [Authored] public bool ProgressDialogueImmediately;
}

public sealed class DialogueNodeDialogPopUpProperties : DialogueNodeProperties
{
    [Authored] public DialogProperties PopUpProperties = null!;
    [Authored] public bool IsInputDialog;
    [Authored] public bool HideDialoguePanel = true;
}

public sealed class DialogueNodePlayerChoicesProperties(IReadOnlyList<DialogueNodePlayerChoicesProperties.PlayerChoice> choices)
    : DialogueNodeProperties
{
    /// <param name="Branch">None ends the talk.</param>
    public sealed record PlayerChoice(Wording Wording, DialogueNodeProperties? Branch)
    {
        public string Text => Wording.Text;
    }

    public IReadOnlyList<PlayerChoice> Choices => choices;
}

/// <summary>Says nothing: it only answers, does something or waits.</summary>
public sealed class DialogueNodeEmptyProperties : DialogueNodeProperties
{
    public bool HideDialoguePanel { get; init; }
    public bool ProgressDialogue { get; init; }

    /// <summary>It only leads to the first line that fits.</summary>
    public bool IsFork => ProgressDialogue && StartDialogueEvents.Count + EndDialogueEvents.Count == 0
        && (StartDialogueResponse, EndDialogueResponse) == (DialogueResponseType.None, DialogueResponseType.None);
}

/// <summary>Words as the script has them, and the term under which another language says them.</summary>
public sealed record Wording(string Term, string FallbackText)
{
    public string Text => Texts.Has(Term) ? Texts.Get(Term) : Texts.Fill(FallbackText);
}
