using System.Numerics;

namespace Keel;

public enum DeviceKind { Keyboard, Mouse, Touch, Gamepad }

/// <summary>
/// Takes the devices' events in and shows, frame by frame, what is held and what went down and up. A press and its release
/// within one frame show both; a second press of the same button waits, with all behind it, for the next frame: ten clicks in
/// a slow frame are ten clicks.
/// </summary>
public static class Devices
{
    internal sealed class State
    {
        public readonly Queue<DeviceEvent> Waiting = new();
        public readonly List<DeviceEvent> Events = [];
        public readonly Dictionary<ButtonId, ButtonState> Buttons = [];
        public readonly Dictionary<int, Gamepad> Pads = [];
        public readonly Dictionary<long, Touch> Touches = [];
        public Vector2 MousePosition, MouseDelta, Wheel;
        public bool IsMouseInside, IsMouseFinger, IsMouseFingerDown, IgnoresGamepads;
        public DeviceKind LastUsed = DeviceKind.Mouse;
        public float LastPress;
        public Func<DeviceEvent, bool>? Filter;
    }

    /// <summary>A key, a mouse button or a pad's button; the pad is 0 for the first two.</summary>
    internal readonly record struct ButtonId(DeviceKind Device, int Pad, byte Button);

    internal readonly record struct ButtonState(bool IsHeld, int DownIn, int UpIn);

    internal static readonly PerProcess<State> Current = new(() => new());

    /// <summary>This frame's events in the order in which they happened.</summary>
    public static IReadOnlyList<DeviceEvent> Events => Current.Value.Events;

    /// <summary>The kind of device that the player touched last; small drifts of a stick don't count.</summary>
    public static DeviceKind LastUsed => Current.Value.LastUsed;

    public static IEnumerable<Gamepad> Gamepads => Current.Value.Pads.Values;

    /// <summary>The gamepads again, for those who look every frame.</summary>
    internal static Dictionary<int, Gamepad>.ValueCollection Pads => Current.Value.Pads.Values;

    public static IEnumerable<Touch> Touches => Current.Value.Touches.Values;

    /// <summary>Sticks that nobody touches report up to this much.</summary>
    internal const float StickDrift = 0.3f;

    /// <summary>Nobody only looks on for longer.</summary>
    const float SecondsOfWatching = 600;

    /// <summary>The game is in front, and somebody plays it.</summary>
    public static bool AreInUse => App.IsFocused && Clock.RealNow - Current.Value.LastPress < SecondsOfWatching;

    /// <summary>A knock on the table doesn't take the game away from somebody who plays with a pad or fingers.</summary>
    internal static bool IsTremor(MouseMoved move) =>
        LastUsed is DeviceKind.Gamepad or DeviceKind.Touch && move.Delta.LengthSquared() <= 4;

    /// <summary>Is asked about each event before anybody hears of it; those for which it says true never happened.</summary>
    internal static Func<DeviceEvent, bool>? Filter { set => Current.Value.Filter = value; }

    /// <summary>The mouse's left button or a finger is down.</summary>
    public static bool IsPointerHeld => Mouse.IsHeld(MouseButton.Left) || Current.Value.Touches.Count > 0;

    /// <summary>
    /// For trying touch without a touch screen: the left button is a finger, and the rest of the mouse is silent.
    /// </summary>
    public static bool IsMouseFinger { get => Current.Value.IsMouseFinger; set => Current.Value.IsMouseFinger = value; }

    /// <summary>Gamepads do nothing, except to be chosen a button from.</summary>
    public static bool IgnoresGamepads { get => Current.Value.IgnoresGamepads; set => Current.Value.IgnoresGamepads = value; }

    /// <summary>The window lost the focus with something held: what went up in this frame was let go by nobody.</summary>
    public static bool WereInterrupted => Current.Value.Events.Exists(happened => happened.IsInterrupted);

    public static void Post(DeviceEvent happened)
    {
        var state = Current.Value;
        if (state.IgnoresGamepads && InputRemapper.Current.Listening is null)
        {
            // What is held or pushed is still let go.
            if (happened is PadAxisEvent axis) happened = axis with { Value = 0 };
            if (happened is PadButtonEvent button && (button.IsDown || !IsHeld(Id(button.Pad, button.Button)))) return;
        }
        if ((state.IsMouseFinger ? AsFinger(state, happened) : happened) is { } taken) state.Waiting.Enqueue(taken);
    }

    static DeviceEvent? AsFinger(State state, DeviceEvent happened)
    {
        switch (happened)
        {
            case MouseButtonEvent { Button: MouseButton.Left } click:
                state.IsMouseFingerDown = click.IsDown;
                return new TouchEvent(0, click.IsDown ? TouchPhase.Began : TouchPhase.Ended, click.Position);
            case MouseMoved move when state.IsMouseFingerDown:
                return new TouchEvent(0, TouchPhase.Moved, move.Position);
            default:
                return happened is MouseMoved or MouseButtonEvent or MouseWheel ? null : happened;
        }
    }

    /// <summary>When the window loses the focus, whatever is held counts as let go.</summary>
    public static void ReleaseAll()
    {
        var state = Current.Value;
        var held = state.Buttons.Where(known => known.Value.IsHeld).Select(known => known.Key);
        // Pressed too late for the last frame, it would stay down.
        var waiting = state.Waiting.Where(IsDown).Select(ButtonOf).OfType<ButtonId>();
        foreach (var button in held.Union(waiting).ToArray())
        {
            DeviceEvent release = button.Device switch
            {
                DeviceKind.Keyboard => new KeyEvent((Key)button.Button, false),
                DeviceKind.Mouse => new MouseButtonEvent((MouseButton)button.Button, false, Mouse.Position),
                _ => new PadButtonEvent(button.Pad, (PadButton)button.Button, false),
            };
            Post(release with { IsInterrupted = true });
        }
        foreach (var touch in Touches) Post(new TouchEvent(touch.Finger, TouchPhase.Cancelled, touch.Position));
    }

    internal static void BeginFrame()
    {
        var state = Current.Value;
        state.Events.Clear();
        state.MouseDelta = state.Wheel = default;
        foreach (var touch in state.Touches.Values.ToArray())
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled) state.Touches.Remove(touch.Finger);
        while (state.Waiting.TryPeek(out var next) && !IsSecondPress(state, next))
        {
            state.Waiting.Dequeue();
            if (state.Filter?.Invoke(next) == true) continue;
            Apply(state, next);
            state.Events.Add(next is KeyEvent key ? WithModifiers(key) : next);
        }
    }

    internal static ButtonId Id(Key key) => new(DeviceKind.Keyboard, 0, (byte)key);

    internal static ButtonId Id(MouseButton button) => new(DeviceKind.Mouse, 0, (byte)button);

    internal static ButtonId Id(int pad, PadButton button) => new(DeviceKind.Gamepad, pad, (byte)button);

    static KeyEvent WithModifiers(KeyEvent key) => key with
    {
        WithShift = Keyboard.IsHeld(Key.LeftShift) || Keyboard.IsHeld(Key.RightShift),
        WithControl = Keyboard.IsHeld(Key.LeftControl) || Keyboard.IsHeld(Key.RightControl)
            || Keyboard.IsHeld(Key.LeftCommand) || Keyboard.IsHeld(Key.RightCommand),
    };

    static ButtonId? ButtonOf(DeviceEvent happened) => happened switch
    {
        KeyEvent { IsRepeat: false } key => Id(key.Key),
        MouseButtonEvent mouse => Id(mouse.Button),
        PadButtonEvent pad => Id(pad.Pad, pad.Button),
        _ => null,
    };

    static bool IsDown(DeviceEvent happened) =>
        happened is KeyEvent { IsDown: true } or MouseButtonEvent { IsDown: true } or PadButtonEvent { IsDown: true };

    static bool IsSecondPress(State state, DeviceEvent happened) =>
        IsDown(happened) && ButtonOf(happened) is { } button
        && state.Buttons.TryGetValue(button, out var known) && known.DownIn == Frame.Number;

    static void Apply(State state, DeviceEvent happened)
    {
        if (ButtonOf(happened) is { } button)
        {
            var known = state.Buttons.GetValueOrDefault(button, new(false, -1, -1));
            state.Buttons[button] = IsDown(happened)
                ? known with { IsHeld = true, DownIn = Frame.Number }
                : new(false, known.DownIn, known.IsHeld ? Frame.Number : known.UpIn);
        }
        if (IsDown(happened) || happened is TouchEvent) state.LastPress = Clock.RealNow;
        switch (happened)
        {
            case KeyEvent:
                state.LastUsed = DeviceKind.Keyboard;
                break;
            case MouseMoved move:
                state.MousePosition = move.Position;
                state.IsMouseInside = true;
                state.MouseDelta += move.Delta;
                if (!IsTremor(move)) state.LastUsed = DeviceKind.Mouse;
                break;
            case MouseLeft:
                state.IsMouseInside = false;
                break;
            case MouseButtonEvent click:
                state.MousePosition = click.Position;
                state.LastUsed = DeviceKind.Mouse;
                break;
            case MouseWheel wheel:
                state.Wheel += wheel.Notches;
                state.LastUsed = DeviceKind.Mouse;
                break;
            case TouchEvent touch:
                state.Touches[touch.Finger] = new(touch.Finger, touch.Phase, touch.Position);
                state.LastUsed = DeviceKind.Touch;
                break;
            case PadConnected pad:
                state.Pads[pad.Pad] = new(pad.Pad, pad.PadName, pad.Model, pad.Guid);
                break;
            case PadDisconnected gone:
                Disconnect(state, gone.Pad);
                break;
            case PadButtonEvent:
                state.LastUsed = DeviceKind.Gamepad;
                break;
            case PadAxisEvent axis:
                if (state.Pads.TryGetValue(axis.Pad, out var moved)) moved.Axes[(int)axis.Axis] = axis.Value;
                if (Math.Abs(axis.Value) > StickDrift) state.LastUsed = DeviceKind.Gamepad;
                break;
        }
    }

    static void Disconnect(State state, int pad)
    {
        state.Pads.Remove(pad);
        foreach (var (button, known) in state.Buttons.ToArray())
            if (button.Device == DeviceKind.Gamepad && button.Pad == pad && known.IsHeld)
                state.Buttons[button] = new(false, known.DownIn, Frame.Number);
    }

    internal static bool IsHeld(ButtonId button) => Current.Value.Buttons.TryGetValue(button, out var known) && known.IsHeld;

    internal static bool WentDown(ButtonId button) =>
        Current.Value.Buttons.TryGetValue(button, out var known) && known.DownIn == Frame.Number;

    internal static bool WentUp(ButtonId button) =>
        Current.Value.Buttons.TryGetValue(button, out var known) && known.UpIn == Frame.Number;
}

public readonly record struct Touch(long Finger, TouchPhase Phase, Vector2 Position);

public static class Keyboard
{
    /// <summary>The window knows the player's layout; without one the US names serve.</summary>
    public static readonly PerProcess<Func<Key, string>> LayoutNames = new(() => key => key.ToString());

    public static bool IsHeld(Key key) => Devices.IsHeld(Devices.Id(key));
    public static bool WentDown(Key key) => Devices.WentDown(Devices.Id(key));
    public static bool WentUp(Key key) => Devices.WentUp(Devices.Id(key));

    /// <summary>What is printed on the key in the player's layout.</summary>
    public static string NameOf(Key key) => LayoutNames.Value(key);
}

public static class Mouse
{
    /// <summary>Pixels from the window's lower left corner.</summary>
    public static Vector2 Position => Devices.Current.Value.MousePosition;

    /// <summary>Over the window, as far as anybody knows.</summary>
    public static bool IsInside => Devices.Current.Value.IsMouseInside;

    public static Vector2 Delta => Devices.Current.Value.MouseDelta;
    public static Vector2 Wheel => Devices.Current.Value.Wheel;

    public static bool IsHeld(MouseButton button) => Devices.IsHeld(Devices.Id(button));
    public static bool WentDown(MouseButton button) => Devices.WentDown(Devices.Id(button));
    public static bool WentUp(MouseButton button) => Devices.WentUp(Devices.Id(button));
}

/// <summary>What is printed on a gamepad's buttons. Standard ones have numbers.</summary>
public enum GamepadModel { Standard, Xbox360, XboxOne, DualShock4, DualSense, SwitchPro, Steam }

public sealed class Gamepad(int id, string name, GamepadModel model, string guid)
{
    internal readonly float[] Axes = new float[6];

    public int Id => id;
    public string Name => name;

    public GamepadModel Model => model;
    public string Guid => guid;

    public float Axis(PadAxis axis) => Axes[(int)axis];
    public bool IsHeld(PadButton button) => Devices.IsHeld(Devices.Id(id, button));
    public bool WentDown(PadButton button) => Devices.WentDown(Devices.Id(id, button));
    public bool WentUp(PadButton button) => Devices.WentUp(Devices.Id(id, button));
}
