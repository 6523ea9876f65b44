using static WrackleGame.CtlmapConsts.Action;

namespace WrackleGame;

/// <summary>Moves through windows and menus with the game's own actions, so that players can change their keys.</summary>
public sealed class CtlmapInputModule : InputModule
{
    [Authored] ActionRef _submitAction = UISubmit;
    [Authored] ActionRef _cancelAction = UICancel;

    MoveDirection _heldAtSea = MoveDirection.None;

    public int SubmitAction => _submitAction;

    public int CancelAction => _cancelAction;

    public int HorizontalAction { get; set; } = UIHorizontal;

    public int VerticalAction { get; set; } = UIVertical;

    // Out at sea, with no window open, a gamepad's stick moves the camera and not the buttons at the screen's edge.
    protected override Vector2 ReadDirection()
    {
        var isAtSea = !WrackleInputManager.IsAtButtons && EventSystem.Current?.Selected.Exists() == false;
        var axis = InputPlayer.First.Axis(HorizontalAction, VerticalAction);
        if (axis.Length() < 0.5f || IsMovingView()) axis = default;
        var direction = MoveEvent.DirectionOf(axis);
        // What opens a menu while it is held doesn't go on to move in it.
        if (WrackleInputManager.IsJoystickMouse || WrackleInputManager.IsJoystick && isAtSea)
            _heldAtSea = direction;
        else if (direction != _heldAtSea) _heldAtSea = MoveDirection.None;
        return direction == _heldAtSea ? default : axis;
    }

    /// <summary>
    /// The player moves the view by keys. Those may be the arrows, which don't also walk through the notices at the edge then.
    /// </summary>
    static bool IsMovingView()
    {
        if (WrackleInputManager.IsJoystick || WrackleInputManager.Front >= Front.Window
            || GameManager.UIManager?.IsPanelOpen(PanelID.DialoguePanel) == true) return false;
        foreach (var action in InputPlayer.First.Actions)
            if (action.Categories.Contains("Camera") && InputPlayer.First.AxisRaw(action.Id) != 0) return true;
        return false;
    }

    protected override bool ReadSubmit() => !WrackleInputManager.IsJoystickMouse && InputPlayer.First.WentDown(_submitAction)
        && DialoguePanel.Instance?.TryTakeSubmit() != true;

    protected override bool ReadCancel() => InputPlayer.First.WentDown(_cancelAction);
}
