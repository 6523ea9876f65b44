namespace WrackleGame;

/// <summary>Changes the pointer's picture while it rests on a part of the screen, such as a text field.</summary>
public sealed class ChangeCursorState : UiElement, IPointerEnterHandler, IPointerExitHandler
{
    [Authored] CursorState _cursorState = CursorState.TextInput;

    bool _isInside;

    public void OnPointerEnter(PointerEvent e)
    {
        _isInside = true;
        CursorManager.SetCursorState(_cursorState);
        CursorManager.LockCursorState();
    }

    public void OnPointerExit(PointerEvent e) => Leave();

    protected override void OnDisabled() => Leave();

    void Leave()
    {
        // One that was never pointed at must not free the pointer of a tool.
        if (!_isInside) return;
        _isInside = false;
        CursorManager.UnlockCursorState();
        CursorManager.SetCursorState(CursorState.Normal);
    }
}
