using static WrackleGame.CtlmapConsts.Action;

namespace WrackleGame;

/// <summary>A pointer that a gamepad's stick moves, with two of its buttons as the mouse's; another one switches it.</summary>
public sealed class JoystickMouseInputSource(JoystickMouseInputSource.Mode mode, float speed) : IMouseSource
{
    public enum Mode
    {
        /// <summary>The stick's place is the pointer's place.</summary>
        Mapped = 0,

        /// <summary>The stick pushes the pointer.</summary>
        Cumulative = 1,
    }

    const float DesignHeight = 1080;

    Vector2 _position;
    int _updatedIn = -1;
    bool _isEnabled;

    public bool Enabled { get { Update(); return _isEnabled; } }
    public Vector2 ScreenPosition { get { Update(); return _position; } }

    public bool GetButton(MouseButton button) => Enabled && InputPlayer.First.IsHeld(ActionOf(button));
    public bool GetButtonDown(MouseButton button) => Enabled && InputPlayer.First.WentDown(ActionOf(button));
    public bool GetButtonUp(MouseButton button) => Enabled && InputPlayer.First.WentUp(ActionOf(button));

    public void PutAway() => _isEnabled = false;

    static int ActionOf(MouseButton button) => button switch
    {
        MouseButton.Left => Joystick_Mouse_Button_Left,
        MouseButton.Right => Joystick_Mouse_Button_Right,
        _ => -1,
    };

    void Update()
    {
        if (_updatedIn == Frame.Number) return;
        _updatedIn = Frame.Number;
        if (InputPlayer.First.WentUp(Joystick_Mouse_Toggle))
        {
            _isEnabled = !_isEnabled;
            _position = Screen.Size / 2;
        }
        _isEnabled &= WrackleInputManager.IsJoystick;
        if (!_isEnabled) return;
        var stick = InputPlayer.First.Axis(Joystick_Mouse_X, Joystick_Mouse_Y);
        // A light push goes slowly, or small signs would be hard to hit.
        _position = mode == Mode.Mapped
            ? (ToSquare(stick) + Vector2.One) / 2 * Screen.Size
            : _position + stick * stick.Length() * (Clock.UnscaledDelta * speed * Screen.Size.Y / DesignHeight);
        _position = Vector2.Clamp(_position, Vector2.Zero, Screen.Size);
    }

    /// <summary>A stick moves in a circle, but the screen has corners.</summary>
    static Vector2 ToSquare(Vector2 stick)
    {
        var longest = MathF.Max(MathF.Abs(stick.X), MathF.Abs(stick.Y));
        return longest.Near(0) ? Vector2.Zero : stick * (MathF.Min(stick.Length(), 1) / longest);
    }
}
