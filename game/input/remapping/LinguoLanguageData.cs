namespace WrackleGame;

/// <summary>The words of the page on which players choose their keys.</summary>
public sealed class LinguoLanguageData : Asset
{
    [Authored] TermRef _replace, _cancel, _none, _default;
    [Authored] TermRef _keyboardColumnLabel, _mouseColumnLabel, _controllerColumnLabel, _actionColumnLabel;
    [Authored] TermRef _keyboardElementAssignmentPollingWindowMessage, _mouseElementAssignmentPollingWindowMessage;
    [Authored] TermRef _joystickElementAssignmentPollingWindowMessage;
    [Authored] TermRef _elementAssignmentConflictWindowMessage, _elementAlreadyInUseCanReplace;
    [Authored] TermRef _restoreDefaultsButtonLabel, _restoreDefaultsWindowTitle, _restoreDefaultsWindowMessage_onePlayer;

    public string Replace => _replace.Text;
    public string Cancel => _cancel.Text;

    /// <summary>For an action without a key.</summary>
    public string None => _none.Text;
    public string Default => _default.Text;
    public string ActionColumnLabel => _actionColumnLabel.Text;
    public string ElementAssignmentConflictWindowMessage => _elementAssignmentConflictWindowMessage.Text;
    public string RestoreDefaultsButtonLabel => _restoreDefaultsButtonLabel.Text;
    public string RestoreDefaultsWindowTitle => _restoreDefaultsWindowTitle.Text;
    public string RestoreDefaultsWindowMessage => _restoreDefaultsWindowMessage_onePlayer.Text;

    public string GetColumnLabel(DeviceKind device) => Choose(device, _keyboardColumnLabel, _mouseColumnLabel, _controllerColumnLabel).Text;

    /// <summary>Asks for a key for that action.</summary>
    public string GetPollingWindowMessage(InputSlot slot) => string.Format(
        Choose(slot.Device, _keyboardElementAssignmentPollingWindowMessage, _mouseElementAssignmentPollingWindowMessage,
            _joystickElementAssignmentPollingWindowMessage).Text, slot.Title);

    /// <summary>Says that others have the key already.</summary>
    public string GetElementAlreadyInUseCanReplace(InputBinding binding, IEnumerable<InputSlot> owners) =>
        string.Format(_elementAlreadyInUseCanReplace.Text, GetBindingName(binding), string.Join(", ", owners.Select(owner => owner.Title)));

    public string GetElementName(InputBinding? binding) => binding is { } known ? GetBindingName(known) : None;

    /// <summary>What is printed on the key, or what the button is called.</summary>
    public static string GetBindingName(InputBinding binding) => binding.Element.Device == DeviceKind.Keyboard
        ? Keyboard.NameOf(binding.Element.Key)
        : Texts.Get($"Input_{binding with { IsNegative = false }}");

    static TermRef Choose(DeviceKind device, TermRef keyboard, TermRef mouse, TermRef gamepad) => device switch
    {
        DeviceKind.Keyboard => keyboard,
        DeviceKind.Mouse => mouse,
        _ => gamepad,
    };
}
