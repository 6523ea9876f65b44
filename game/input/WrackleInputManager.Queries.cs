namespace WrackleGame;

/// <summary>
/// What the player does now, by the numbers of <see cref="CtlmapConsts.Action"/>. Touch presses the same actions.
/// </summary>
public sealed partial class WrackleInputManager
{
    public static float RepeatDelay => Module?.RepeatDelay ?? 0;

    public static float InputActionsPerSecond => Module?.ActionsPerSecond ?? 0;

    [OnlyAlive] static CtlmapInputModule? Module => Instance?._inputModule.OrNull();

    public static bool GetButtonDown(int actionId) => WrackleTouchInput.Down(actionId) || CtlmapPlayer.WentDown(actionId);

    public static bool GetButton(int actionId) => WrackleTouchInput.Held(actionId) || CtlmapPlayer.IsHeld(actionId);

    public static bool GetButtonUp(int actionId) => WrackleTouchInput.Up(actionId) || CtlmapPlayer.WentUp(actionId);

    public static bool GetButtonRepeating(int actionId) => CtlmapPlayer.IsRepeating(actionId);

    public static bool GetButtonShortPress(int actionId) => CtlmapPlayer.IsShortPress(actionId);

    public static bool GetButtonLongPress(int actionId) => CtlmapPlayer.IsLongPress(actionId);

    public static bool GetButtonDoublePressUp(int actionId) => CtlmapPlayer.IsDoublePressUp(actionId);

    public static bool GetButtonTimedPress(int actionId, float time) => CtlmapPlayer.IsTimedPress(actionId, time);

    public static bool GetAnyButton(params ReadOnlySpan<int> actionIds)
    {
        foreach (var id in actionIds)
            if (CtlmapPlayer.IsHeld(id)) return true;
        return false;
    }

    /// <summary>Both are held, with the same button.</summary>
    public static bool IsOneButton(int actionId, int otherId) =>
        GetButton(actionId) && GetButton(otherId) && CtlmapPlayer.PressedIn(actionId) == CtlmapPlayer.PressedIn(otherId);

    public static float GetAxis(int actionId) => CtlmapPlayer.Axis(actionId);

    public static float GetAxisRaw(int actionId) => CtlmapPlayer.AxisRaw(actionId);

    public static Vector2 GetAxis(int xAxisActionId, int yAxisActionId) => CtlmapPlayer.Axis(xAxisActionId, yAxisActionId);

    public static Vector2 GetLeftStick() => GetAxis(CtlmapConsts.Action.LeftStick_X, CtlmapConsts.Action.LeftStick_Y);

    public static Vector2 GetRightStick() => GetAxis(CtlmapConsts.Action.RightStick_X, CtlmapConsts.Action.RightStick_Y);

    /// <summary>The shoulder buttons leaf through what is open: 1 onwards, -1 back, 0 not now.</summary>
    public static int GetShoulderStep() => !IsJoystick || Front == Front.Question ? 0
        : GetButtonDown(CtlmapConsts.Action.Right_Shoulder) ? 1
        : GetButtonDown(CtlmapConsts.Action.Left_Shoulder) ? -1 : 0;

    /// <summary>Any key or button of any device was pressed.</summary>
    public static bool GetAnyButtonDown()
    {
        foreach (var happened in Devices.Events)
            if (happened is KeyEvent { IsDown: true } or MouseButtonEvent { IsDown: true } or PadButtonEvent { IsDown: true })
                return true;
        return false;
    }

    /// <summary>Any key or button of any device was let go.</summary>
    public static bool GetAnyButtonUp()
    {
        foreach (var happened in Devices.Events)
            if (happened is KeyEvent { IsDown: false } or MouseButtonEvent { IsDown: false } or PadButtonEvent { IsDown: false })
                return true;
        return false;
    }

    /// <summary>Not while the same button clicks with the stick's pointer.</summary>
    public static bool GetUISubmit() => !IsJoystickMouse && Module is { } module && GetButtonDown(module.SubmitAction);

    /// <summary>
    /// The first key or button that works the action on what the player holds; on a keyboard the mouse comes second.
    /// </summary>
    public static InputBinding? GetFirstBinding(int actionId) => IsJoystick
        ? CtlmapPlayer.FirstBinding(actionId, DeviceKind.Gamepad)
        : CtlmapPlayer.FirstBinding(actionId, DeviceKind.Keyboard) ?? CtlmapPlayer.FirstBinding(actionId, DeviceKind.Mouse);

    /// <summary>The key of the action, while the player uses the keyboard.</summary>
    public static bool TryActiveControllerActionKeyCode(int actionId, out Key key)
    {
        var binding = IsJoystick || IsTouch ? null : CtlmapPlayer.FirstBinding(actionId, DeviceKind.Keyboard);
        key = binding?.Element.Key ?? Key.None;
        return key != Key.None;
    }

    /// <summary>What is printed on the key of the action with that name.</summary>
    public static string GetButtonKeyCodeString(string actionName, string fallback) =>
        CtlmapPlayer.Actions.FirstOrDefault(action => action.Name == actionName) is { } action
            && CtlmapPlayer.FirstBinding(action.Id, DeviceKind.Keyboard) is { } binding
                ? LinguoLanguageData.GetKeyName(binding.Element.Key)
                : fallback;
}
