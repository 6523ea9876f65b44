namespace WrackleGame;

public sealed class DialoguePlayerChoiceButton : UiElement
{
    [Authored] Button _button = null!;
    [Authored] Label _text = null!;

    DialogueNodePlayerChoices? _relatedDialogueNode;
    int _choiceIndex = -1;

    public string Text => _text.Text;

    protected override void OnCreated() => _button.Clicked.Add(ChoiceClicked);

    public void Initialize(string text, int index, DialogueNodePlayerChoices node) =>
        (_text.Text, _choiceIndex, _relatedDialogueNode) = (text, index, node);

    public void ChoiceClicked()
    {
        WrackleInputManager.SkipSecondPress(isOpposite: true);
        _relatedDialogueNode?.Choose(_choiceIndex);
    }
}
