namespace WrackleGame;

/// <summary>
/// The picture of the pointer that a gamepad's stick moves. While it is out, the button that called it or "cancel" puts it away,
/// and the gamepad's other buttons rest.
/// </summary>
public sealed class JoystickCursor : UiElement, ICancelable
{
    static readonly PerScene<JoystickCursor?> Current = new(() => null);

    [Authored] Image _cursorImage = null!;
    [Authored] CtlmapAction _press = new(CtlmapConsts.Action.Joystick_Mouse_Button_Left, new("Hint_Press"));
    [Authored] CtlmapAction _putAway = new(CtlmapConsts.Action.UICancel, new("Hint_Back"));

    public static void SetCursor(Sprite? picture)
    {
        if (Current.Value.OrNull() is { } cursor) cursor._cursorImage.Sprite = picture;
    }

    public Front Front => Front.Tool;

    public bool TryCancel()
    {
        WrackleInputManager.PutJoystickMouseAway();
        return true;
    }

    protected override void OnCreated()
    {
        if (Current.Value.Exists())
        {
            SceneObject.Destroy();
            return;
        }
        Current.Value = this;
        _cursorImage.SceneObject.SetActive(false);
    }

    protected override void OnLateFrame()
    {
        var isOut = WrackleInputManager.IsJoystickMouse;
        if (isOut) Transform.Position = new(WrackleInputManager.MousePosition, 0);
        if (isOut == _cursorImage.SceneObject.ActiveSelf) return;
        _cursorImage.SceneObject.SetActive(isOut);
        if (isOut)
        {
            WrackleInputManager.PushCancelable(this);
            // What it passes over has hints for a crosshair.
            CtlmapActionInfoBar.Instance?.AddContextActions(this, priority: 1, _press, _putAway);
        }
        else
        {
            WrackleInputManager.RemoveCancelable(this);
            UIManager.DisableCtlmapActionInfoContext(this);
        }
    }
}
