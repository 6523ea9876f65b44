namespace WrackleGame;

[Flags]
public enum InputFlags
{
    None = 0,
    MouseAndKeyboard = 1,
    Joystick = 2,
    All = 3,
}

/// <summary>Something that a press of "cancel" closes.</summary>
public interface ICancelable : IAlive
{
    /// <summary>True when it took the press.</summary>
    bool TryCancel();
}

/// <summary>The one place through which the game reads keyboard, mouse, gamepad and touch.</summary>
public static class WrackleInputManager
{
    static readonly PerScene<List<ICancelable>> CancelStack = new(() => []);

    public static InputFlags ActiveInput => Devices.LastUsed == DeviceKind.Gamepad ? InputFlags.Joystick : InputFlags.MouseAndKeyboard;

    public static bool IsJoystick => (ActiveInput & InputFlags.Joystick) != 0;

    public static Vector2 MousePosition => IsJoystick ? Screen.Size / 2 : Mouse.Position;

    /// <summary>Puts it on top, unless it is on the stack already.</summary>
    public static void PushCancelable(ICancelable cancelable)
    {
        if (!CancelStack.Value.Contains(cancelable)) CancelStack.Value.Add(cancelable);
    }

    public static void RemoveCancelable(ICancelable cancelable) => CancelStack.Value.Remove(cancelable);

    public static bool GetButtonUp(int actionId) => false;

    public static bool GetUICancel(bool ignoreAllowCancel) => (ignoreAllowCancel || UIManager.AllowCancel) && Keyboard.WentDown(Key.Escape);
}
