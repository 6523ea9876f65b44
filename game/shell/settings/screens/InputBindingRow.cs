/*
 * Shows one input slot as three buttons, for keyboard, mouse and gamepad, and reports a click with
 * the slot set to that button's device. While enabled, the row redraws itself whenever the
 * bindings or the language change.
 */
namespace WrackleGame;

/// <summary>One thing that the player can do, with a button for each kind of device.</summary>
public sealed class InputBindingRow : UiElement
{
    [Authored] Label _name = null!;
    [Authored] Button _keyboard = null!;
    [Authored] Button _mouse = null!;
    [Authored] Button _gamepad = null!;

    InputSlot _slot = null!;
    LinguoLanguageData _texts = null!;

    /// <summary>
    /// Call it once for a row: another call would add a second set of click handlers.
    /// </summary>
    public void Initialize(InputSlot slot, LinguoLanguageData texts, Action<InputSlot> chosen)
    {
        (_slot, _texts, _name.Term) = (slot, texts, slot.Title);
        foreach (var (device, button) in Buttons) button.Clicked.Add(() => chosen(slot with { Device = device }));
        ShowBindings();
    }

    public Button Gamepad => _gamepad;

    (DeviceKind, Button)[] Buttons =>
        [(DeviceKind.Keyboard, _keyboard), (DeviceKind.Mouse, _mouse), (DeviceKind.Gamepad, _gamepad)];

    protected override void OnEnabled()
    {
        InputRemapper.Current.Changed.Add(ShowBindings);
        Texts.LanguageChanged.Value.Add(ShowBindings);
        // A row can be enabled before Initialize has given it a slot; Initialize then draws it.
        if (_slot is not null) ShowBindings();
    }

    protected override void OnDisabled()
    {
        InputRemapper.Current.Changed.Remove(ShowBindings);
        Texts.LanguageChanged.Value.Remove(ShowBindings);
    }

    void ShowBindings()
    {
        foreach (var (device, button) in Buttons)
        {
            var binding = InputRemapper.Current.BindingOf(_slot with { Device = device });
            var shown = binding ?? FixedBindingOn(device);
            button.GetInChildren<Label>(includeInactive: true)!.Text = _texts.GetElementName(shown);
            // The button is locked just when a fixed binding fills in for a missing one. With
            // neither, both are null and equal, so an empty slot can still be given a key.
            button.Interactable = shown == binding;
        }
    }

    InputBinding? FixedBindingOn(DeviceKind device)
    {
        // A whole stick or wheel works both directions and can't be given away by one.
        if (InputPlayer.First.FirstBinding(_slot.Action.Id, device) is { Range: AxisRange.Full, Element.IsAxis: true } whole)
            return whole;
        // On a gamepad another action may do the same job, so its binding is shown in place of an
        // empty label.
        return device == DeviceKind.Gamepad && _slot.Action.OnGamepad is { } other
            ? InputPlayer.First.FirstBinding(other.Id, device)
            : null;
    }
}
