using System.Diagnostics.CodeAnalysis;

namespace Keel;

/// <summary>Ways in which the mouse moves and its buttons, in the order of <see cref="MouseButton"/>.</summary>
public enum MouseElement : byte { X, Y, Wheel, Left, Right, Middle, Back, Forward }

/// <summary>
/// A pad's sticks and triggers, in the order of <see cref="PadAxis"/>, then its buttons as in <see cref="PadButton"/>.
/// </summary>
public enum PadElement : byte
{
    LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger,
    South, East, West, North, Back, Guide, Start, LeftStick, RightStick, LeftShoulder, RightShoulder, Up, Down, Left, Right,
}

/// <summary>Something on a device that can be pressed, pushed or turned: "W", "MouseWheel", "PadSouth".</summary>
public readonly record struct InputElement(DeviceKind Device, byte Id)
{
    public InputElement(Key key) : this(DeviceKind.Keyboard, (byte)key) { }

    public InputElement(MouseElement element) : this(DeviceKind.Mouse, (byte)element) { }

    public InputElement(PadElement element) : this(DeviceKind.Gamepad, (byte)element) { }

    /// <summary>It moves by steps instead of being held somewhere: what counts is how far since the last frame.</summary>
    public bool IsRelative => Device == DeviceKind.Mouse && Id <= (byte)MouseElement.Wheel;

    public bool IsAxis => IsRelative || Device == DeviceKind.Gamepad && Id <= (byte)PadElement.RightTrigger;

    public Key Key => Device == DeviceKind.Keyboard ? (Key)Id : Key.None;

    public static bool TryParse(string text, out InputElement element)
    {
        if (TryCut(text, "Mouse", out var mouse) && Enum.TryParse<MouseElement>(mouse, out var ofMouse)) element = new(ofMouse);
        else if (TryCut(text, "Pad", out var pad) && Enum.TryParse<PadElement>(pad, out var ofPad)) element = new(ofPad);
        else if (Enum.TryParse<Key>(text, out var key) && key != Key.None) element = new(key);
        else element = default;
        return element != default;
    }

    static bool TryCut(string text, string prefix, [NotNullWhen(true)] out string? rest) =>
        (rest = text.StartsWith(prefix, StringComparison.Ordinal) ? text[prefix.Length..] : null) is not null;

    public override string ToString() => Device switch
    {
        DeviceKind.Mouse => "Mouse" + (MouseElement)Id,
        DeviceKind.Gamepad => "Pad" + (PadElement)Id,
        _ => ((Key)Id).ToString(),
    };
}
