namespace WrackleGame;

/// <summary>One control of the recording camera: two keys, and a gamepad's stick or two of its buttons.</summary>
public sealed class CinematicAxis
{
    const float DeadZone = 0.2f;

    [Authored] Key _positive, _negative;
    [Authored] PadAxis? _stick;
    [Authored] PadButton? _padPositive, _padNegative;
    [Authored] bool _isStickInverted;

    /// <summary>From -1 to 1.</summary>
    public float Value => Math.Clamp(ReadButtons(Keyboard.IsHeld, (pad, button) => pad.IsHeld(button)) + Stick, -1, 1);

    /// <summary>1 or -1 in the frame in which a key or button goes down, else 0.</summary>
    public int Press => Math.Sign(ReadButtons(Keyboard.WentDown, (pad, button) => pad.WentDown(button)));

    float Stick => _stick is { } stick
        ? Devices.Gamepads.Sum(pad => WrackleInputManager.ApplyDeadzone(pad.Axis(stick), DeadZone)) * (_isStickInverted ? -1 : 1)
        : 0;

    int ReadButtons(Func<Key, bool> readKey, Func<Gamepad, PadButton, bool> readButton)
    {
        return Read(_positive, _padPositive) - Read(_negative, _padNegative);

        int Read(Key key, PadButton? button) =>
            readKey(key) || (button is { } bound && Devices.Gamepads.Any(pad => readButton(pad, bound))) ? 1 : 0;
    }
}
