namespace WrackleGame;

/// <summary>
/// A pointer that a gamepad's stick moves, with two of its buttons as the mouse's. The game aims with the crosshair instead, so
/// whoever installs this also adds its five actions to the content.
/// </summary>
public sealed class JoystickMouseInputSource(JoystickMouseInputSource.Mode mode, float speed) : IMouseSource
{
    public enum Mode
    {
        /// <summary>The stick's place is the pointer's place.</summary>
        Mapped = 0,

        /// <summary>The stick pushes the pointer.</summary>
        Cumulative = 1,
    }

    const int JOYSTICK_MOUSE_X = 85, JOYSTICK_MOUSE_Y = 86, JOYSTICK_MOUSE_TOGGLE = 91;
    const int JOYSTICK_MOUSE_BUTTON_LEFT = 87, JOYSTICK_MOUSE_BUTTON_RIGHT = 88;

    Vector2 _position = Screen.Size / 2, _previous = Screen.Size / 2;
    int _updatedIn = -1;
    bool _isEnabled;

    public bool Enabled { get { Update(); return _isEnabled; } }
    public Vector2 ScreenPosition { get { Update(); return _position; } }
    public Vector2 ScreenPositionDelta { get { Update(); return _position - _previous; } }

    public bool GetButton(MouseButton button) => Enabled && InputPlayer.First.IsHeld(ActionOf(button));
    public bool GetButtonDown(MouseButton button) => Enabled && InputPlayer.First.WentDown(ActionOf(button));
    public bool GetButtonUp(MouseButton button) => Enabled && InputPlayer.First.WentUp(ActionOf(button));

    static int ActionOf(MouseButton button) => button switch
    {
        MouseButton.Left => JOYSTICK_MOUSE_BUTTON_LEFT,
        MouseButton.Right => JOYSTICK_MOUSE_BUTTON_RIGHT,
        _ => -1,
    };

    void Update()
    {
        if (_updatedIn == Frame.Number) return;
        _updatedIn = Frame.Number;
        if (InputPlayer.First.WentUp(JOYSTICK_MOUSE_TOGGLE)) _isEnabled = !_isEnabled;
        if (!_isEnabled) return;
        _previous = _position;
        var stick = InputPlayer.First.Axis(JOYSTICK_MOUSE_X, JOYSTICK_MOUSE_Y);
        _position = mode == Mode.Mapped
            ? (ToSquare(stick) + Vector2.One) / 2 * Screen.Size
            : _position + stick * (Clock.UnscaledDelta * speed);
        _position = Vector2.Clamp(_position, Vector2.Zero, Screen.Size);
    }

    /// <summary>A stick moves in a circle, but the screen has corners.</summary>
    static Vector2 ToSquare(Vector2 stick)
    {
        var longest = MathF.Max(MathF.Abs(stick.X), MathF.Abs(stick.Y));
        return longest.Near(0) ? Vector2.Zero : stick * (MathF.Min(stick.Length(), 1) / longest);
    }
}
