namespace WrackleGame;

/// <summary>
/// The picture of a pointer that a gamepad's stick moves. No gamepad does so now: it keeps in step and stays hidden.
/// </summary>
public sealed class JoystickCursor : UiElement
{
    static readonly PerScene<JoystickCursor?> Current = new(() => null);

    [Authored] Image _cursorImage = null!;

    public static void SetCursor(Sprite? picture)
    {
        if (Current.Value.OrNull() is { } cursor) cursor._cursorImage.Sprite = picture;
    }

    protected override void OnCreated()
    {
        if (Current.Value.Exists()) SceneObject.Destroy();
        else
        {
            Current.Value = this;
            _cursorImage.SceneObject.SetActive(WrackleInputManager.IsJoystickMouse);
        }
    }

    protected override void OnLateFrame()
    {
        _cursorImage.SceneObject.SetActive(WrackleInputManager.IsJoystickMouse);
        if (WrackleInputManager.IsJoystickMouse) Transform.Position = new(WrackleInputManager.MousePosition, 0);
    }
}
