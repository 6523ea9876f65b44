namespace WrackleGame;

// A pointer that a gamepad's stick moves, for the signs and buttons that the selection doesn't reach.
public sealed partial class WrackleInputManager
{
    [Authored] JoystickMouseInputSource.Mode _joystickMouseMode = JoystickMouseInputSource.Mode.Cumulative;
    /// <summary>Pixels a second with the stick pushed all the way, on a screen of 1080 lines.</summary>
    [Authored] float _joystickMouseCumulativeMultiplier = 1920;

    JoystickMouseInputSource? _joystickMouseInputSource;

    /// <summary>The stick's pointer is out; it takes the crosshair's place.</summary>
    public static bool IsJoystickMouse => Instance?._joystickMouseInputSource is { Enabled: true };

    /// <summary>A gamepad aims with the middle of the screen. Its pointer does what a mouse does.</summary>
    public static bool HasCrosshair => IsJoystick && !IsJoystickMouse;

    static Vector2? JoystickMousePosition => IsJoystickMouse ? Instance!._joystickMouseInputSource!.ScreenPosition : null;

    public static void PutJoystickMouseAway() => Instance?._joystickMouseInputSource?.PutAway();

    void AddJoystickMouseInputSource()
    {
        _joystickMouseInputSource = new(_joystickMouseMode, _joystickMouseCumulativeMultiplier);
        if (Module.Exists()) Module.MouseSource = _joystickMouseInputSource;
    }
}
