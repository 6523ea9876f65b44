using System.Numerics;

namespace Keel;

/// <summary>
/// What a device reported. Screen points are pixels of the window, (0, 0) lower left, +y up. The window posts these as they
/// arrive, and so do tests.
/// </summary>
public abstract record DeviceEvent
{
    /// <summary>The window lost the focus: the button counts as let go, but that is no click.</summary>
    public bool IsInterrupted { get; internal init; }
}

public sealed record KeyEvent(Key Key, bool IsDown, bool IsRepeat = false) : DeviceEvent
{
    /// <summary>Held with it at that moment: by the end of a slow frame they may be up again.</summary>
    public bool WithShift { get; internal init; }

    /// <summary>Control, or the command key of a Mac.</summary>
    public bool WithControl { get; internal init; }
}

public sealed record MouseMoved(Vector2 Position, Vector2 Delta) : DeviceEvent;

/// <summary>The mouse went out of the window; its next move brings it back.</summary>
public sealed record MouseLeft : DeviceEvent;

public sealed record MouseButtonEvent(MouseButton Button, bool IsDown, Vector2 Position) : DeviceEvent;

/// <summary>In notches: +y away from the player, +x right.</summary>
public sealed record MouseWheel(Vector2 Notches, Vector2 Position) : DeviceEvent;

public sealed record TouchEvent(long Finger, TouchPhase Phase, Vector2 Position) : DeviceEvent;

public sealed record TextTyped(string Text) : DeviceEvent;

/// <summary>What an input method shows before the text is chosen.</summary>
public sealed record TextComposing(string Text, int Cursor) : DeviceEvent;

/// <param name="Guid">Tells one model from another, whatever it is called.</param>
public sealed record PadConnected(int Pad, string PadName, GamepadModel Model = GamepadModel.Standard, string Guid = "")
    : DeviceEvent;

public sealed record PadDisconnected(int Pad) : DeviceEvent;

public sealed record PadButtonEvent(int Pad, PadButton Button, bool IsDown) : DeviceEvent;

public sealed record PadAxisEvent(int Pad, PadAxis Axis, float Value) : DeviceEvent;
