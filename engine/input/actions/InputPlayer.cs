using System.Numerics;

namespace Keel;

/// <summary>
/// What the player does, told by actions instead of keys. Actions are asked by their number; a number that no action has does
/// nothing.
/// </summary>
public sealed class InputPlayer
{
    static readonly PerProcess<InputPlayer> One = new(() => new());

    ActionState?[] _states = [];
    readonly List<InputAction> _actions = [];

    /// <summary>The only one there is.</summary>
    public static InputPlayer First => One.Value;

    /// <summary>In the order of the content.</summary>
    public IReadOnlyList<InputAction> Actions => _actions;

    /// <summary>What was used last; a drifting stick and a trembling mouse don't count.</summary>
    public InputController LastController { get; private set; } = InputController.Mouse;

    /// <summary>Whose buttons are shown where none is in hand.</summary>
    public InputController LastGamepad { get; private set; } = new(DeviceKind.Gamepad);

    /// <summary>In each frame in which the player used something.</summary>
    public Signal<InputController> Used { get; } = new();

    public float Axis(int action) => Math.Clamp(AxisRaw(action), -1, 1);

    /// <summary>Sticks and keys reach from -1 to 1; a mouse that moves fast goes beyond.</summary>
    public float AxisRaw(int action) => Find(action)?.Value ?? 0;

    public Vector2 Axis(int x, int y) => new(Axis(x), Axis(y));

    public bool IsHeld(int action) => Find(action) is { IsHeld: true };
    public bool WentDown(int action) => Find(action) is { WentDown: true };
    public bool WentUp(int action) => Find(action) is { WentUp: true };

    /// <summary>Pressed, and again and again while it is held.</summary>
    public bool IsRepeating(int action) => Find(action) is { IsRepeating: true };

    /// <summary>Still held when the time of a tap has passed; true once for each press.</summary>
    public bool IsShortPress(int action) => Find(action) is { IsShortPress: true };

    public bool IsLongPress(int action) => Find(action) is { IsLongPress: true };

    public bool IsDoublePressUp(int action) => Find(action) is { IsDoublePressUp: true };

    /// <summary>Held for at least so long.</summary>
    public bool IsTimedPress(int action, float seconds) => Find(action) is { IsHeld: true } state && state.HeldFor >= seconds;

    /// <summary>Let go now, after so many seconds.</summary>
    public bool IsTimedPressUp(int action, float from, float to) =>
        Find(action) is { WentUp: true } state && state.HeldFor >= from && state.HeldFor <= to;

    /// <summary>The frame in which it last went down, or -1.</summary>
    public int PressedIn(int action) => Find(action)?.PressedIn ?? -1;

    public InputAction? ActionOf(int action) => Find(action)?.Action;

    public IReadOnlyList<InputBinding> BindingsOf(int action) => Find(action)?.Bindings ?? [];

    /// <summary>The first on that kind of device.</summary>
    public InputBinding? FirstBinding(int action, DeviceKind device)
    {
        foreach (var binding in Find(action)?.Bindings ?? [])
            if (binding.Element.Device == device) return binding;
        return null;
    }

    public void SetBindings(int action, IEnumerable<InputBinding> bindings)
    {
        if (Find(action) is not { } state) return;
        InputBinding[] chosen = [.. bindings.Distinct()];
        state.Bindings.Clear();
        state.Bindings.AddRange(chosen);
    }

    internal void Add(InputAction action)
    {
        if (action.Id >= _states.Length) Array.Resize(ref _states, action.Id + 1);
        if (_states[action.Id] is { } other)
            Log.Error($"The actions {other.Action} and {action} have the same number {action.Id}", action);
        _states[action.Id] = new(action);
        _actions.Add(action);
    }

    internal void Remove(InputAction action)
    {
        _states[action.Id] = null;
        _actions.Remove(action);
    }

    internal void BeginFrame()
    {
        var isTaken = InputRemapper.Current.TakeFrame();
        foreach (var state in _states) state?.Update(isTaken);
        InputController? used = null;
        foreach (var happened in Devices.Events) used = UsedBy(happened) ?? used;
        if (used is null) return;
        LastController = used;
        if (used.Kind == DeviceKind.Gamepad) LastGamepad = used;
        Used.Raise(used);
    }

    InputController? UsedBy(DeviceEvent happened) => happened switch
    {
        // Who plugs a gamepad in wants to play with it, and goes on without it when it is gone.
        PadConnected pad => LastController.Kind == DeviceKind.Gamepad ? null : ControllerOf(pad.Pad),
        PadDisconnected pad when pad.Pad != LastController.Pad => null,
        PadDisconnected => Devices.Pads.Count > 0 ? InputController.Of(Devices.Pads.First()) : InputController.Keyboard,
        PadButtonEvent button => ControllerOf(button.Pad),
        PadAxisEvent axis => MathF.Abs(axis.Value) > Devices.StickDrift ? ControllerOf(axis.Pad) : null,
        TouchEvent => InputController.Touch,
        MouseLeft => null,
        MouseMoved moved when Devices.IsTremor(moved) => null,
        MouseMoved or MouseButtonEvent or MouseWheel => InputController.Mouse,
        _ => InputController.Keyboard,
    };

    static InputController? ControllerOf(int pad)
    {
        foreach (var known in Devices.Pads)
            if (known.Id == pad) return InputController.Of(known);
        return null;
    }

    ActionState? Find(int action) => (uint)action < (uint)_states.Length ? _states[action] : null;
}
