namespace WrackleGame;

/// <summary>On a text field without letters beside it: a prompt with letters asks whoever has no keys to write with.</summary>
public sealed class LetterPrompt : UiElement, ISubmitHandler, IPointerClickHandler
{
    [Authored] DialogProperties _question = null!;

    public void OnSubmit(UiEvent e) => AskIfNeeded();

    public void OnPointerClick(PointerEvent e) => AskIfNeeded();

    void AskIfNeeded()
    {
        if (!WrackleInputManager.NeedsLetters) return;
        var field = Get<InputField>()!;
        field.DeactivateEditing();
        PopUpDialog.Instance?.TryPopUpInput(_question, field.Text, (text, isConfirmed) =>
        {
            if (isConfirmed) field.Text = text;
        });
    }
}
