using System.Numerics;

namespace Keel;

/// <summary>What one binding does in this frame.</summary>
struct Push
{
    /// <summary>A stick counts as pressed beyond the first and as let go below the second.</summary>
    const float PressedAt = 0.5f, ReleasedAt = 0.4f;

    /// <summary>
    /// Steps are told as if a key had been held for so long: once the whole height of the window, and one notch of the wheel.
    /// Whoever multiplies by the frame's time goes equally far at every frame rate.
    /// </summary>
    const float SecondsAcrossWindow = 4, SecondsOfNotch = 1 / 15f;

    public bool IsHeld, WentDown, WentUp;

    /// <summary>Below zero when it pushes the action's axis back.</summary>
    public float Value;

    public void Read(in InputBinding binding)
    {
        var element = binding.Element;
        if (element.IsAxis) ReadAxis(element, binding.Range);
        else ReadButton(element);
        if (binding.IsNegative) Value = -Value;
    }

    public void LetGo() => (IsHeld, WentDown, WentUp, Value) = (false, false, IsHeld, 0);

    void ReadButton(InputElement element)
    {
        bool isHeld = false, isDown = false, isUp = false;
        switch (element.Device)
        {
            // What is typed into a field does nothing else. F1 to F12 write nothing.
            case DeviceKind.Keyboard when TextEntry.Area is null || element.Key is >= Key.F1 and <= Key.F12:
                (isHeld, isDown, isUp) =
                    (Keyboard.IsHeld(element.Key), Keyboard.WentDown(element.Key), Keyboard.WentUp(element.Key));
                break;
            case DeviceKind.Mouse:
                var button = (MouseButton)(element.Id - (int)MouseElement.Left);
                (isHeld, isDown, isUp) = (Mouse.IsHeld(button), Mouse.WentDown(button), Mouse.WentUp(button));
                break;
            case DeviceKind.Gamepad:
                var push = (PadButton)(element.Id - (int)PadElement.South);
                foreach (var pad in Devices.Pads)
                    (isHeld, isDown, isUp) = (isHeld | pad.IsHeld(push), isDown | pad.WentDown(push), isUp | pad.WentUp(push));
                break;
        }
        // A key that was held before anybody listened has not been pressed.
        isHeld &= IsHeld || isDown;
        WentDown = isDown;
        WentUp = (IsHeld || isDown) && (isUp || !isHeld);
        IsHeld = isHeld;
        Value = isHeld || isDown ? 1 : 0;
    }

    void ReadAxis(InputElement element, AxisRange range)
    {
        var value = element.IsRelative ? Steps(element) : StickValue((PadAxis)element.Id);
        Value = range switch
        {
            AxisRange.Positive => MathF.Max(0, value),
            AxisRange.Negative => MathF.Max(0, -value),
            _ => value,
        };
        var isPushed = MathF.Abs(Value) > (IsHeld ? ReleasedAt : PressedAt);
        if (element.IsRelative)
        {
            (IsHeld, WentDown, WentUp) = (false, isPushed, isPushed);
            return;
        }
        (WentDown, WentUp) = (isPushed && !IsHeld, !isPushed && IsHeld);
        IsHeld = isPushed;
    }

    static float Steps(InputElement element)
    {
        if (Clock.UnscaledDelta <= 0) return 0;
        var seconds = (MouseElement)element.Id switch
        {
            MouseElement.X => Mouse.Delta.X / Screen.Size.Y * SecondsAcrossWindow,
            MouseElement.Y => Mouse.Delta.Y / Screen.Size.Y * SecondsAcrossWindow,
            _ => Mouse.Wheel.Y * SecondsOfNotch,
        };
        return seconds / Clock.UnscaledDelta;
    }

    /// <summary>Of the pad that is pushed furthest.</summary>
    static float StickValue(PadAxis axis)
    {
        var value = 0f;
        foreach (var pad in Devices.Pads)
            if (MathF.Abs(pad.Axis(axis)) > MathF.Abs(value)) value = pad.Axis(axis);
        return value;
    }
}
