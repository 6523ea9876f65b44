namespace WrackleGame;

/// <summary>Plays a talk whose answers count: some of them mean "ask me again".</summary>
public sealed class TriggerableDialogueTrigger : ScenarioTriggerableBase, IDialogueContextProvider
{
    public sealed class ResponsePath
    {
        [Authored] public DialogueResponseType[] Responses = [];

        public bool IsMatch(List<DialogueResponseType> responses) => responses.SequenceEqual(Responses);
    }

    [Authored] DialogueTrigger _dialogueTrigger = null!;
    [Authored] AgentProfile? _mainSpeaker;

    /// <summary>After exactly these answers it may fire again.</summary>
    [Authored] ResponsePath[] _resetResponsePaths = [];

    readonly List<DialogueResponseType> _responsePath = [];

    public DialogueTreeProperties? DialogueProperties => _dialogueTrigger.DialogueProperties;

    public IReadOnlyList<DialogueTriggerType> SupportedTriggers => [DialogueTriggerType.None];

    protected override object? Subject => DialogueProperties;

    public bool IsObjectInContext(object? target, DialogueTriggerType type) => false;

    public bool TryGetMainSpeaker(out AgentDescriptor? speaker) =>
        (speaker = _mainSpeaker?.GetDescriptor()) is not null;

    public override InterruptedTalk? GetInterruptedTalk() => InterruptedTalk.Of(_dialogueTrigger);

    public override void Resume(InterruptedTalk talk) => _dialogueTrigger.Trigger(this, OnDialogueResponse);

    protected override bool Trigger(AgentDescriptor? actor)
    {
        _dialogueTrigger.Trigger(this, OnDialogueResponse);
        return true;
    }

    void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue)
    {
        if (response == DialogueResponseType.None) return;
        if (response == DialogueResponseType.EndOfDialogue)
        {
            _responsePath.Clear();
            return;
        }
        _responsePath.Add(response);
        if (_resetResponsePaths.Any(path => path.IsMatch(_responsePath))) Reset();
    }
}
