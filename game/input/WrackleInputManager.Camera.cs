namespace WrackleGame;

/// <summary>How the player moves the camera, and on the sea chart the town.</summary>
public sealed partial class WrackleInputManager
{
    const float TurnDeadzone = 0.3f, ZoomDeadzone = 0.5f;

    /// <summary>A stick that is out by less was let go.</summary>
    const float RestingStick = 0.3f;

    [Authored] float _horizontalRotationSpeed = 400;
    [Authored] float _horizontalRotationSpeedMouse = 60;
    [Authored] bool _mapCameraToTownheartMovementInput;

    bool _isStickSpent;

    public static bool MapCameraToTownheartMovementInput => Instance is { _mapCameraToTownheartMovementInput: true };

    public static void ToggleCameraTownheartMovementInputToggle(bool active)
    {
        if (Instance is { } facade) facade._mapCameraToTownheartMovementInput = active;
    }

    public static void ResetCameraTownheartMovementInputToggle() => ToggleCameraTownheartMovementInputToggle(false);

    /// <summary>Movement to the right and ahead, turn and tilt.</summary>
    public static Vector4 GetCameraInput(Layouts layout)
    {
        if (Instance is not { } facade) return default;
        var isBlocked = UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput);
        var move = layout switch
        {
            Layouts.World => CtlmapActions.ReturnWorldCameraMovementInput(),
            Layouts.Map =>
                isBlocked || facade._mapCameraToTownheartMovementInput ? default : CtlmapActions.ReturnMapCameraMovementInput(),
            _ => throw new NotImplementedException($"There is no camera input for the layout {layout}"),
        };
        if (facade._isStickSpent) move = default;
        var turn = GetCameraRotation();
        if (!isBlocked) turn = Math.Clamp(turn + WrackleTouchInput.CameraRotation, -1, 1);
        turn *= facade._horizontalRotationSpeed;
        if (!GetButton(CtlmapConsts.Action.Rotate_Horizontal)) return new(move, turn, 0);
        // Not cut off at 1: however fast the mouse moves, the camera follows.
        turn += GetAxisRaw(CtlmapConsts.Action.MouseHorizontal) * facade._horizontalRotationSpeedMouse;
        return new(move, turn, GetAxisRaw(CtlmapConsts.Action.MouseVertical));
    }

    /// <summary>A stick that has just chosen something, in a ring or a window, moves nothing before it was let go.</summary>
    void WatchStick() => _isStickSpent = GetLeftStick().Length() > RestingStick
        && (_isStickSpent || UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput));

    /// <summary>Positive zooms out.</summary>
    public static float GetCameraZoom()
    {
        if (!Initialized) return 0;
        var zoom = GetAxisRaw(CtlmapConsts.Action.Zoom);
        return WrackleTouchInput.Zoom + (IsJoystick ? ApplyDeadzone(zoom, ZoomDeadzone) : zoom);
    }

    public static float GetCameraRotation()
    {
        if (!Initialized) return 0;
        var turn = GetAxisRaw(CtlmapConsts.Action.Rotate_Left) - GetAxisRaw(CtlmapConsts.Action.Rotate_Right);
        return IsJoystick ? ApplyDeadzone(turn, TurnDeadzone) : turn;
    }

    /// <summary>How the player steers the town on the sea chart: turn, and ahead.</summary>
    public static Vector2 GetMovementInput(CtlmapAction rotateLeft, CtlmapAction rotateRight,
        CtlmapAction backward, CtlmapAction forward)
    {
        if (!Initialized) return default;
        var input = new Vector2(rotateRight.GetAxisRaw() - rotateLeft.GetAxisRaw(), forward.GetAxisRaw() - backward.GetAxisRaw());
        return Instance is { _mapCameraToTownheartMovementInput: true, _isStickSpent: false }
            ? input + CtlmapActions.ReturnMapCameraMovementInput()
            : input;
    }

    /// <summary>Nothing below the dead zone; from its edge on it grows from 0 to 1.</summary>
    public static float ApplyDeadzone(float value, float deadzone)
    {
        deadzone = MathF.Max(0, deadzone);
        if (deadzone >= 1 || MathF.Abs(value) <= deadzone) return 0;
        return MathF.Sign(value) * MathF.Min(MathF.Abs(value) - deadzone, 1) / (1 - deadzone);
    }
}
