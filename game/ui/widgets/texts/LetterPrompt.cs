namespace WrackleGame;

/// <summary>On a text field without letters beside it: a prompt with letters asks whoever has no keys to write with.</summary>
public sealed class LetterPrompt : UiElement, ISubmitHandler, IPointerClickHandler
{
    [Authored] DialogProperties _question = null!;
    /// <summary>Nobody adds digits to a number: it is given anew, or stays.</summary>
    [Authored] bool _startsEmpty;

    public void OnSubmit(UiEvent e) => AskIfNeeded();

    public void OnPointerClick(PointerEvent e) => AskIfNeeded();

    void AskIfNeeded()
    {
        if (!WrackleInputManager.NeedsLetters) return;
        var field = Get<InputField>()!;
        field.DeactivateEditing();
        PopUpDialog.Instance?.TryPopUpInput(_question, _startsEmpty ? "" : field.Text, (text, isConfirmed) =>
        {
            if (!isConfirmed) return;
            field.Text = text;
            field.EditEnded.Raise(text);
        });
    }
}
