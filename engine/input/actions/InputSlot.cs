namespace Keel;

/// <summary>
/// A field of the page on which players choose their keys: one action, or one half of its axis, on the keyboard,
/// the mouse or a gamepad.
/// </summary>
public sealed record InputSlot(InputAction Action, DeviceKind Device, bool IsNegative = false)
{
    public TermRef Title => IsNegative ? Action.NegativeTitle : Action.Title;

    /// <summary>A whole stick or wheel works both halves and stays as it is.</summary>
    internal bool Holds(InputBinding binding) =>
        binding.Element.Device == Device && binding.IsNegative == IsNegative
        && (!binding.Element.IsAxis || binding.Range != AxisRange.Full);

    /// <summary>Whether both listen at the same time, so that they can't have the same key.</summary>
    internal bool IsRivalOf(InputSlot other) =>
        Device == other.Device && this != other && !Action.IsShared && !other.Action.IsShared && Action.ListensWith(other.Action);
}
