namespace WrackleGame;

/// <summary>
/// On a text field of a form: keys and pads pass over it, and submit opens it. While it is typed into no key works the game.
/// </summary>
public sealed class Txt_InputFieldNavigationWrapper : UiElement
{
    InputField _inputField = null!;
    UIState _uiState;

    public bool IsBeingEdited { get; private set; }

    /// <summary>What is being typed is submitted first.</summary>
    public void SetText(string text)
    {
        if (_inputField.IsEditing) _inputField.OnSubmit(new());
        _inputField.Text = text;
    }

    protected override void OnCreated()
    {
        _inputField = Get<InputField>()!;
        _inputField.EditsWhenSelected = false;
        WrackleNativeTextInput.Bind(_inputField, _inputField.Placeholder.OrNull()?.Text);
    }

    protected override void OnDisabled() => ResetUIState();

    protected override void OnLateFrame()
    {
        if (IsBeingEdited == _inputField.IsEditing) return;
        if (IsBeingEdited) FinalUpdate.RegisterEndOfFrameOneShot(ResetUIState);
        else if (UIManager.State != UIState.Typing)
        {
            IsBeingEdited = true;
            _uiState = UIManager.State;
            UIManager.SetState(UIState.Typing);
        }
    }

    void ResetUIState()
    {
        if (!IsBeingEdited) return;
        IsBeingEdited = false;
        UIManager.EndState(UIState.Typing, _uiState);
    }
}
