using System.Numerics;

namespace Keel;

/// <summary>
/// Turns keys and pads into navigation: directions, submit and cancel. Beside the event system a derived one can ask the game's
/// own input actions instead.
/// </summary>
public class InputModule : Component
{
    [Authored] float _repeatDelay = 0.4f, _actionsPerSecond = 8;

    MoveDirection _held = MoveDirection.None;
    float _nextRepeat;

    /// <summary>How long a direction is held before it repeats.</summary>
    public float RepeatDelay { get => _repeatDelay; set => _repeatDelay = value; }

    public float ActionsPerSecond { get => _actionsPerSecond; set => _actionsPerSecond = value; }

    /// <summary>Points beside the real mouse.</summary>
    public IMouseSource? MouseSource { get; set; }

    /// <summary>Where keys, sticks and crosses point now, also those that were only tapped within this frame.</summary>
    protected internal virtual Vector2 ReadDirection()
    {
        var direction = new Vector2(
            Pushed(Key.Right) - Pushed(Key.Left),
            Pushed(Key.Up) - Pushed(Key.Down));
        foreach (var pad in Devices.Pads)
        {
            direction += new Vector2(
                Pushed(pad, PadButton.Right) - Pushed(pad, PadButton.Left),
                Pushed(pad, PadButton.Up) - Pushed(pad, PadButton.Down));
            var stick = new Vector2(pad.Axis(PadAxis.LeftX), pad.Axis(PadAxis.LeftY));
            if (stick.Length() > 0.5f) direction += stick;
        }
        return direction;
    }

    /// <summary>A direction was pressed anew, maybe while the frame before still saw it held.</summary>
    protected internal virtual bool ReadNewPress()
    {
        for (var key = Key.Right; key <= Key.Up; key++)
            if (Keyboard.WentDown(key)) return true;
        foreach (var pad in Devices.Pads)
            for (var button = PadButton.Up; button <= PadButton.Right; button++)
                if (pad.WentDown(button)) return true;
        return false;
    }

    protected internal virtual bool ReadSubmit() =>
        Keyboard.WentDown(Key.Enter) || Keyboard.WentDown(Key.KeypadEnter) || Keyboard.WentDown(Key.Space)
            || AnyPad(PadButton.South);

    protected internal virtual bool ReadCancel() => Keyboard.WentDown(Key.Escape) || AnyPad(PadButton.East);

    /// <summary>A new direction counts at once, a held one again and again.</summary>
    internal MoveEvent? NextMove()
    {
        var vector = ReadDirection();
        var direction = MoveEvent.DirectionOf(vector);
        var now = Clock.UnscaledNow;
        var isHeld = direction == _held && !ReadNewPress();
        if (direction == MoveDirection.None || isHeld && now < _nextRepeat)
        {
            _held = direction;
            return null;
        }
        _nextRepeat = now + (isHeld ? 1 / _actionsPerSecond : _repeatDelay);
        _held = direction;
        return new(vector);
    }

    static int Pushed(Key key) => Keyboard.IsHeld(key) || Keyboard.WentDown(key) ? 1 : 0;

    static int Pushed(Gamepad pad, PadButton button) => pad.IsHeld(button) || pad.WentDown(button) ? 1 : 0;

    static bool AnyPad(PadButton button)
    {
        foreach (var pad in Devices.Pads)
            if (pad.WentDown(button)) return true;
        return false;
    }
}
