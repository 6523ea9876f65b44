namespace WrackleGame;

/// <summary>The words of the page on which players choose their keys.</summary>
public sealed class LinguoLanguageData : Asset
{
    [Authored] CtlmapGlyphProvider _glyphs = null!;
    [Authored] TermRef _none;
    [Authored] TermRef _keyboardElementAssignmentPollingWindowMessage, _mouseElementAssignmentPollingWindowMessage;
    [Authored] TermRef _joystickElementAssignmentPollingWindowMessage;
    [Authored] TermRef _elementAlreadyInUseBlocked, _elementAlreadyInUseCanReplace;
    [Authored] ModifierKeys _modifierKeys = new();

    /// <summary>Asks for a key for that action.</summary>
    public string GetPollingWindowMessage(InputSlot slot) => string.Format(
        Choose(slot.Device, _keyboardElementAssignmentPollingWindowMessage, _mouseElementAssignmentPollingWindowMessage,
            _joystickElementAssignmentPollingWindowMessage).Text, slot.Title);

    /// <summary>Says what the key does for good.</summary>
    public string GetElementAlreadyInUseBlocked(InputBinding binding, IEnumerable<TermRef> tasks) =>
        string.Format(_elementAlreadyInUseBlocked.Text, GetElementName(binding), string.Join(", ", tasks));

    /// <summary>Says that others have the key already.</summary>
    public string GetElementAlreadyInUseCanReplace(InputBinding binding, IEnumerable<InputSlot> owners) =>
        string.Format(_elementAlreadyInUseCanReplace.Text, GetElementName(binding),
            string.Join(", ", owners.Select(owner => owner.Title)));

    /// <summary>A sign of its own for an action without a key, and a picture for a gamepad's button.</summary>
    public string GetElementName(InputBinding? binding) => binding switch
    {
        null => _none.Text,
        { Element.Device: DeviceKind.Gamepad } button => $"<size=170%>{_glyphs.GetGamepadButton(button)}</size>",
        { } known => GetBindingName(known),
    };

    public string GetElementName(Key key, ModifierKeyFlags modifiers) => _modifierKeys.Describe(modifiers, GetKeyName(key));

    /// <summary>What is printed on the key, or what the mouse's button is called.</summary>
    public static string GetBindingName(InputBinding binding) => binding.Element.Device == DeviceKind.Keyboard
        ? GetKeyName(binding.Element.Key)
        : Texts.Get($"Input_{binding with { IsNegative = false }}");

    /// <summary>What is printed on the key. The smallest marks would be a speck each, so they are enlarged.</summary>
    public static string GetKeyName(Key key)
    {
        var name = Keyboard.NameOf(key);
        var isSpeck = name is [',' or '.' or '\'' or '`' or '´' or '^' or '~' or '-'];
        return isSpeck ? $"<size=170%><line-height=60%>{name}</line-height></size>" : name;
    }

    /// <summary>A name drawn as a key, to stand in a text. It never breaks over two lines.</summary>
    public static string OnCap(string name) => $"<style=key_name>{$" {name} ".Replace(' ', '\u00a0')}</style>";

    static TermRef Choose(DeviceKind device, TermRef keyboard, TermRef mouse, TermRef gamepad) => device switch
    {
        DeviceKind.Keyboard => keyboard,
        DeviceKind.Mouse => mouse,
        _ => gamepad,
    };
}
