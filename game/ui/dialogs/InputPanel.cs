namespace WrackleGame;

/// <summary>A prompt for a text. What it doesn't take can't be confirmed, by the button or by Enter.</summary>
public class InputPanel : DialogPanel
{
    [Authored] InputField _inputField = null!;
    [Authored] Label _regularExpressionError = null!;

    // With a gamepad one press takes the text that stands there already, unless the system's dialog asks for it.
    protected override Selectable FirstSelected =>
        WrackleInputManager.WritesByPad && _inputField.Text.Length > 0 && Fault.IsEmpty
            && WrackleNativeTextInput.OpenDialog.Value is null ? OkButton : _inputField;

    // A name is soon typed again, a long text isn't.
    protected override bool ClosesOnEscape => Properties is { EnableCancelButton: true, BigPanel: false };

    TermRef Fault => Properties.FindFault(_inputField.Text);

    protected override void OnCreated()
    {
        base.OnCreated();
        _inputField.KeepsTyping = true;
        _inputField.ValueChanged.Add(text =>
        {
            _inputField.SetTextWithoutNotify(Properties.DropUnusable(text));
            ShowFault();
        });
        _inputField.Submitted.Add(_ =>
        {
            // A gamepad's press goes on to the letters.
            if (!WrackleInputManager.WritesByPad) Ok();
        });
        _inputField.Escaped.Add(() =>
        {
            if (ClosesOnEscape) Cancel();
        });
    }

    /// <summary>The text stands in the field already.</summary>
    public override void Initialize(DialogProperties properties, string? prefilledText)
    {
        _inputField.CharacterLimit = properties.CharacterLimit;
        _inputField.SetTextWithoutNotify(prefilledText ?? "");
        var native = WrackleNativeTextInput.Bind(_inputField);
        base.Initialize(properties, null);
        ShowFault();
        native.OrNull()?.Open();
    }

    public void SetText(string text) => _inputField.Text = text;

    public void Edit() => _inputField.ActivateEditing();

    public bool IsBeingEdited() => _inputField.IsEditing || _inputField.Get<WrackleNativeTextInput>() is { IsEditing: true };

    public override void Ok()
    {
        if (Fault.IsEmpty) PopUpDialog.Instance?.AnswerInput(_inputField.Text, true);
        // Enter ended the typing, but the text isn't right yet.
        else FinalUpdate.RegisterOneShot(Edit);
    }

    public override void Cancel() => PopUpDialog.Instance?.AnswerInput("", false);

    void ShowFault()
    {
        var fault = Fault;
        _regularExpressionError.Text = fault.Text;
        _regularExpressionError.SceneObject.SetActive(!fault.IsEmpty);
        OkButton.SceneObject.SetActive(fault.IsEmpty && Properties.EnableConfirmButton);
    }
}
