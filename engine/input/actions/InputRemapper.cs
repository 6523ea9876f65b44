using System.Text;

namespace Keel;

/// <summary>Lets players choose their own keys and buttons, and keeps what they chose.</summary>
public sealed class InputRemapper
{
    static readonly PerProcess<InputRemapper> One = new(() => new(InputPlayer.First));

    readonly InputPlayer _player;
    InputSlot? _slot;
    Action<InputBinding?>? _heard;

    InputRemapper(InputPlayer player) => _player = player;

    public static InputRemapper Current => One.Value;

    /// <summary>A binding changed: pages and hints show it anew.</summary>
    public Signal Changed { get; } = new();

    /// <summary>The field that waits for a key; no action works meanwhile.</summary>
    public InputSlot? Listening => _slot;

    /// <summary>What can be changed, in the order of the content.</summary>
    public IEnumerable<InputSlot> Slots(DeviceKind device)
    {
        foreach (var action in _player.Actions)
        {
            if (action.Title.IsEmpty) continue;
            yield return new(action, device);
            if (!action.NegativeTitle.IsEmpty) yield return new(action, device, IsNegative: true);
        }
    }

    public InputBinding? BindingOf(InputSlot slot)
    {
        foreach (var binding in _player.BindingsOf(slot.Action.Id))
            if (slot.Holds(binding)) return binding;
        return null;
    }

    /// <summary>
    /// Waits for the next key or button on the slot's device. Escape, Start on a gamepad, or a touch answers with nothing.
    /// </summary>
    public void Listen(InputSlot slot, Action<InputBinding?> heard)
    {
        StopListening();
        (_slot, _heard) = (slot, heard);
    }

    public void StopListening() => Answer(null);

    /// <summary>The other fields that have this key already.</summary>
    public List<InputSlot> FindConflicts(InputSlot slot, InputBinding binding) =>
        [.. Slots(slot.Device).Where(other => slot.IsRivalOf(other) && BindingOf(other) is { } taken && Same(taken, binding))];

    /// <summary>What the key does for good at the same time: a button's fixed task, or both ways of a whole stick.</summary>
    public List<TermRef> FindFixedTasks(InputSlot slot, InputBinding binding)
    {
        if (slot.Action.IsShared) return [];
        return [.. _player.Actions.Where(IsRival).SelectMany(Tasks).Where(task => !task.IsEmpty)];

        bool IsRival(InputAction other) => other != slot.Action && !other.IsShared && slot.Action.ListensWith(other)
            && _player.BindingsOf(other.Id).Any(taken => taken.Element == binding.Element && IsFixed(other, taken));

        static bool IsFixed(InputAction action, InputBinding taken) =>
            action.Title.IsEmpty || taken is { Element.IsAxis: true, Range: AxisRange.Full };

        static TermRef[] Tasks(InputAction action) => [action.Task, action.Title, action.NegativeTitle];
    }

    /// <summary>Gives the field the key and takes it away from all others that can't share it.</summary>
    public void Assign(InputSlot slot, InputBinding binding)
    {
        foreach (var other in FindConflicts(slot, binding)) Replace(other, null);
        Replace(slot, binding with { IsNegative = slot.IsNegative });
        Changed.Raise();
    }

    public void Clear(InputSlot slot)
    {
        Replace(slot, null);
        Changed.Raise();
    }

    public void RestoreDefaults()
    {
        foreach (var action in _player.Actions) _player.SetBindings(action.Id, action.DefaultBindings);
        Changed.Raise();
    }

    /// <summary>What differs from the defaults, as a text to keep.</summary>
    public string Write()
    {
        var text = new StringBuilder();
        foreach (var action in _player.Actions)
        {
            var bindings = _player.BindingsOf(action.Id);
            if (!bindings.SequenceEqual(action.DefaultBindings)) text.Append($"{action.Id}={string.Join(',', bindings)};");
        }
        return text.ToString();
    }

    /// <summary>Actions and keys that no longer exist are passed over.</summary>
    public void Read(string text)
    {
        foreach (var action in _player.Actions) _player.SetBindings(action.Id, action.DefaultBindings);
        foreach (var entry in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split('=') is not [var id, var keys] || !int.TryParse(id, out var action)) continue;
            var bindings = new List<InputBinding>();
            foreach (var key in keys.Split(',', StringSplitOptions.RemoveEmptyEntries))
                if (InputBinding.TryParse(key, out var binding)) bindings.Add(binding);
            _player.SetBindings(action, bindings);
        }
        Changed.Raise();
    }

    /// <summary>Takes the frame's events away from all actions while somebody chooses a key.</summary>
    internal bool TakeFrame()
    {
        if (_slot is not { } slot) return false;
        foreach (var happened in Devices.Events)
        {
            if (happened is KeyEvent { Key: Key.Escape, IsDown: true }
                or PadButtonEvent { Button: PadButton.Start, IsDown: true } or TouchEvent { Phase: TouchPhase.Began })
                StopListening();
            else if (Heard(happened) is { } element && element.Element.Device == slot.Device) Answer(element);
            if (_slot is null) break;
        }
        return true;
    }

    void Answer(InputBinding? binding)
    {
        var heard = _heard;
        (_slot, _heard) = (null, null);
        try { heard?.Invoke(binding); }
        catch (Exception error) { Log.Exception(error, heard?.Target); }
    }

    void Replace(InputSlot slot, InputBinding? binding)
    {
        var bindings = _player.BindingsOf(slot.Action.Id).ToList();
        var at = bindings.FindIndex(slot.Holds);
        if (at >= 0) bindings.RemoveAt(at);
        if (binding is { } chosen) bindings.Insert(at < 0 ? bindings.Count : at, chosen);
        _player.SetBindings(slot.Action.Id, bindings);
    }

    static bool Same(InputBinding a, InputBinding b) => a.Element == b.Element && a.Range == b.Range;

    static InputBinding? Heard(DeviceEvent happened) => happened switch
    {
        KeyEvent { IsDown: true, IsRepeat: false } key => new(new(key.Key)),
        MouseButtonEvent { IsDown: true } mouse => new(new(MouseElement.Left + (byte)mouse.Button)),
        PadButtonEvent { IsDown: true } pad => new(new(PadElement.South + (byte)pad.Button)),
        PadAxisEvent axis when MathF.Abs(axis.Value) > 0.6f =>
            new(new((PadElement)axis.Axis), axis.Value > 0 ? AxisRange.Positive : AxisRange.Negative),
        _ => null,
    };
}
