/*
 * Builds the list of input slots and leads the player through changing a binding. A click on a row
 * comes to Listen, which opens a prompt and waits for the remapper to hear something; Assign then
 * checks it and stores it, asks first or refuses. The bindings live in the remapper, and the rows
 * follow its Changed signal, so nothing here redraws them.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>All that the player can do, with the keys and buttons for it. He clicks one and presses another.</summary>
public sealed class InputSettingsPanel : SettingsPanel, ISelectableGroupFirstSelectedProvider
{
    [Authored] ChildBehaviourCache<InputBindingRow> _rows = null!;
    [Authored] ChildBehaviourCache<Label> _headings = null!;
    [Authored(Default = "remapping_texts")] LinguoLanguageData _texts = null!;
    [Authored] DialogProperties _pressKeyDialogProperties = null!;
    [Authored] DialogProperties _conflictDialogProperties = null!;
    [Authored] DialogProperties _fixedDialogProperties = null!;
    [Authored] Button _touchLayoutButton = null!;

    static InputRemapper Remapper => InputRemapper.Current;

    // The rows read the bindings themselves.
    public override void Load(Settings settings) { }

    /// <summary>Who holds a gamepad wants to change a button of it.</summary>
    public bool TryGetFirstSelected([NotNullWhen(true)] out Selectable? control)
    {
        control = WrackleInputManager.IsJoystick
            ? _rows.Instances.Select(row => row.Gamepad).FirstOrDefault(button => button.IsInteractable()) : null;
        // False as well if there is a gamepad but no row has a gamepad button that can be pressed.
        return control.Exists();
    }

    protected override void Reset()
    {
        Remapper.RestoreDefaults();
        if (WrackleInputManager.IsTouch) WrackleMobileControls.EditDefaultLayout();
    }

    protected override void OnCreated()
    {
        _touchLayoutButton.Clicked.Add(WrackleMobileControls.EditLayout);
        // The keyboard's slots stand for all three devices, since a row swaps in the device of the
        // button that was clicked.
        foreach (var slot in Remapper.Slots(DeviceKind.Keyboard))
        {
            if (!slot.IsNegative && !slot.Action.Heading.IsEmpty) _headings.Get(active: true).Term = slot.Action.Heading;
            _rows.Get(active: true).Initialize(slot, _texts, Listen);
        }
    }

    void Listen(InputSlot slot)
    {
        // Without the prompt on screen the remapper isn't set listening, or the next press would
        // be taken without a word.
        if (PopUpDialog.Instance is not { } dialog
            || !dialog.TryOpenPopUpDialog(_pressKeyDialogProperties, _texts.GetPollingWindowMessage(slot))) return;
        Remapper.Listen(slot, heard =>
        {
            // The prompt closes first because Assign may open a dialog of its own. If nothing was
            // heard, the old binding stays.
            dialog.ClosePopUp();
            if (heard is { } binding) Assign(slot, binding);
        });
    }

    void Assign(InputSlot slot, InputBinding binding)
    {
        var fixedTasks = Remapper.FindFixedTasks(slot, binding);
        var owners = Remapper.FindConflicts(slot, binding);
        // Fixed tasks go before conflicts: they can't give up their binding, so there is nothing
        // to ask, even if other owners could.
        if (fixedTasks.Count > 0)
            PopUpDialog.Instance?.TryOpenPopUpDialog(_fixedDialogProperties,
                _texts.GetElementAlreadyInUseBlocked(binding, fixedTasks));
        else if (owners.Count == 0) Remapper.Assign(slot, binding);
        else PopUpDialog.Instance?.TryOpenPopUpDialog(_conflictDialogProperties,
            _texts.GetElementAlreadyInUseCanReplace(binding, owners), isSure =>
        {
            if (isSure) Remapper.Assign(slot, binding);
        });
    }
}
