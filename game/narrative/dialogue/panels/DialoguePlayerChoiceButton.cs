/*
 * One answer the player can pick: Initialize binds it to a node and an index, and a click hands
 * that index to the node's Choose.
 */
namespace WrackleGame;

public sealed class DialoguePlayerChoiceButton : UiElement
{
    [Authored] Button _button = null!;
    [Authored] Label _text = null!;
    [Authored] float _heightForFinger = 56;

    DialogueNodePlayerChoices? _relatedDialogueNode;
    int _choiceIndex = -1;
    float _height;

    public string Text => _text.Text;

    protected override void OnCreated()
    {
        _button.Clicked.Add(ChoiceClicked);
        // Remembered because Initialize overwrites the height, and needs this one again once the
        // input is no longer touch.
        _height = RectTransform.Height;
    }

    public void Initialize(string text, int index, DialogueNodePlayerChoices node)
    {
        (_text.Text, _choiceIndex, _relatedDialogueNode) = (text, index, node);
        RectTransform.SizeDelta = RectTransform.SizeDelta with { Y = WrackleInputManager.IsTouch ? _heightForFinger : _height };
    }

    public void ChoiceClicked()
    {
        EventSystem.SpendPress(hasTurned: true);
        _relatedDialogueNode?.Choose(_choiceIndex);
    }
}
