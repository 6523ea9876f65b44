using static WrackleGame.CtlmapConsts.Action;

namespace WrackleGame;

/// <summary>Panning, dragging, turning and tilting by hand.</summary>
public sealed partial class CameraController
{
    /// <summary>How near to the window's edge the pointer scrolls, as a share of its height.</summary>
    const float EdgeBand = 0.012f;

    /// <summary>How quickly the view takes up a speed and loses it: enough to feel its weight, too little to wait for.</summary>
    const float MovingEase = 14, TurningEase = 20;

    [Authored] float _moveSpeed = 200;
    [Authored] float _verticalRotationInterval = 8.75f;
    [Authored] float _verticalRotationIntervalSmoothness = 0.75f;
    [Authored] RangedFloat _intervalVerticalAngleLimits = new(27.5f, 61.25f);

    /// <summary>Pixels that the mouse moves before a press of its button is a turn and not a click.</summary>
    const float TurnSlop = 5;

    Vector2 _coasting;
    float _turning, _mouseTurned;
    float _desiredVerticalAngle, _verticalRotationTimer;

    static GameplayPlayerData? Options => Settings.Instance?.GameplayPlayerData;

    /// <summary>The way for a frame's input.</summary>
    public Vector2 ReturnMovement(Vector2 movementInput, float multiplier) =>
        movementInput * (Clock.UnscaledDelta * _moveSpeed * multiplier);

    /// <summary>Tilts within so many seconds, and beyond the player's limits if need be.</summary>
    public void SetCameraVerticalRotation(float desiredAngle, float smoothness) =>
        (_desiredVerticalAngle, _verticalRotationTimer) = (desiredAngle, smoothness);

    void HandleInput()
    {
        var grabbed = _grabber.GetMovement();
        if (!grabbed.Near(Vector3.Zero))
        {
            Transform.Position += grabbed;
            CameraGameEvent.DispatchManualMovement(grabbed);
        }
        var input = WrackleInputManager.GetCameraInput(WrackleInputManager.Layouts.World);
        var move = EdgeScrollingInput(new(input.X, input.Y));
        MovementControls(move);
        HorizontalRotationControls(input.Z);
        SmoothedVerticalRotationControls(Pressed(Rotate_Vertical_Forward) - Pressed(Rotate_Vertical_Backward));
        LockControls(move + grabbed.Vector2TopDown());
    }

    /// <summary>A mouse that turns the view never comes to the window's edge, and stands where it was afterwards.</summary>
    void HoldPointer(bool isSteered)
    {
        var isTurning = isSteered && !WrackleInputManager.IsJoystick && InputPlayer.First.IsHeld(Rotate_Horizontal);
        _mouseTurned = isTurning ? _mouseTurned + Mouse.Delta.Length() : 0;
        MouseCursor.IsLocked = _mouseTurned > TurnSlop;
    }

    static int Pressed(int action) => WrackleInputManager.GetButtonDown(action) ? 1 : 0;

    /// <summary>A key against the edge wins, and a hand that drags the sea goes wherever it must.</summary>
    static Vector2 EdgeScrollingInput(Vector2 move)
    {
        if (Options is not { EdgeScrolling: true } || !App.IsFocused || !Mouse.IsInside || WrackleInputManager.IsJoystick
            || WrackleInputManager.IsTouch || WrackleInputManager.GetButton(Grab)
            || WrackleInputManager.GetButton(Rotate_Horizontal)) return move;
        var pointer = WrackleInputManager.MousePosition;
        return new(Edge(move.X, pointer.X, Screen.Size.X), Edge(move.Y, pointer.Y, Screen.Size.Y));

        static float Edge(float move, float at, float size)
        {
            // In a window nobody can rest on the last pixel. The band stays clear of the boards along the edges.
            var band = Screen.Size.Y * EdgeBand;
            return !move.Near(0) ? move : at <= band ? -1 : at >= size - 1 - band ? 1 : 0;
        }
    }

    void MovementControls(Vector2 move)
    {
        _coasting = Ease(_coasting, move, MovingEase);
        if (_coasting.Near(Vector2.Zero)) return;
        var way = ReturnMovement(_coasting,
            _zoomController.ReturnMovementSpeedMultiplier() * (Options?.MovementSensitivity ?? 0.5f));
        Transform.Position += Transform.DirectionToWorld(way.Vector3TopDown(0));
        CameraGameEvent.DispatchManualMovement(way.Vector3TopDown(0));
    }

    void HorizontalRotationControls(float yaw)
    {
        _turning = Ease(new(_turning, 0), new(yaw, 0), TurningEase).X;
        if (!TryReturnRotation(_turning, out var angle)) return;
        Transform.Rotation = Angles.FromEuler(0, angle, 0) * Transform.Rotation;
        CameraGameEvent.DispatchManualRotation(angle);
    }

    /// <summary>The angle in degrees for a frame's input; false when there is none.</summary>
    public static bool TryReturnRotation(float yaw, out float angle)
    {
        angle = Clock.UnscaledDelta * yaw * (Options?.RotationSensitivity ?? 0.5f)
            * (Options is { InvertHorizontalRotation: true } ? -1 : 1);
        return !yaw.Near(0);
    }

    void SmoothedVerticalRotationControls(float pitch)
    {
        if (pitch.Near(0)) return;
        if (Options is { InvertVerticalRotation: true }) pitch = -pitch;
        var (lowest, highest) = _intervalVerticalAngleLimits;
        var target = Math.Clamp(_desiredVerticalAngle + pitch * _verticalRotationInterval, lowest, highest);
        SetCameraVerticalRotation(target, _verticalRotationIntervalSmoothness);
    }

    void InterpolateVerticalAngle()
    {
        if (_verticalRotationTimer <= 0) return;
        _verticalRotationTimer -= Clock.UnscaledDelta;
        var arrival = (1 - _verticalRotationTimer / _verticalRotationIntervalSmoothness).Clamp01();
        // The angle closes in from where it is, at the same pace at every frame rate.
        var step = _verticalRotationTimer <= 0 ? 1 : 1 - MathF.Pow(1 - arrival, Clock.UnscaledDelta * 60);
        var angles = _swivel.LocalRotation.Euler();
        _swivel.LocalRotation = Angles.FromEuler(Numbers.Lerp(angles.X, _desiredVerticalAngle, step), angles.Y, angles.Z);
    }

    void StopCoasting() => (_coasting, _turning) = (default, 0);

    static Vector2 Ease(Vector2 from, Vector2 to, float quickness)
    {
        var eased = Vector2.Lerp(from, to, 1 - MathF.Exp(-quickness * Clock.UnscaledDelta));
        // It comes to rest at last.
        return Vector2.Distance(eased, to) < 0.01f ? to : eased;
    }
}
