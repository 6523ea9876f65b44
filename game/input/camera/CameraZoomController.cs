namespace WrackleGame;

/// <summary>
/// Backs the camera away from the point it looks at: level 0 is the nearest view, 1 the farthest. While the player zooms, the
/// point of the water under the pointer stays where it is.
/// </summary>
[Order(-810)]
public sealed class CameraZoomController : SceneBehaviour
{
    /// <summary>How one kind of input zooms. Curves run from the farthest view to the nearest.</summary>
    public sealed class ZoomSettings
    {
        [Authored] float _initial = 0.5f;
        [Authored] RangedFloat _range = new(5, 150);
        [Authored] float _speed = 1;
        [Authored] float _easing = 0.15f;
        [Authored] Curve? _movement;
        [Authored] Curve? _movementSpeedMultiplier;
        [Authored] bool _applyLookAt = true;

        public float Initial => _initial;

        /// <summary>The camera's distance at level 0 and at level 1.</summary>
        public RangedFloat Range => _range;

        /// <summary>How much nearer or farther a second of full input brings the camera: 1 is about three times as far.</summary>
        public float Speed => _speed;

        /// <summary>The part of the remaining way that a sixtieth of a second covers.</summary>
        public float Easing => _easing;

        /// <summary>How high above the line of sight the camera rides.</summary>
        public Curve? Movement => _movement;
        public Curve? MovementSpeedMultiplier => _movementSpeedMultiplier;
        public bool ApplyLookAt => _applyLookAt;
    }

    /// <summary>Closer than this the camera has arrived.</summary>
    const float Arrived = 0.0005f;

    /// <summary>In farthest views. Towards the horizon the point would run away.</summary>
    const float FarthestPoint = 3;

    [Authored] UIState[] _disabledStates = [];
    [Authored] Transform _zoomTransform = null!;
    [Authored] Transform _swivelTransform = null!;
    /// <summary>How far shadows are drawn, over the desired zoom; without it, as far as the scene says.</summary>
    [Authored] Curve? _shadowDistanceCurve;
    [Authored] ZoomSettings _mouseSettings = new();
    [Authored] ZoomSettings _joystickSettings = new();

    float _zoomTimer;
    bool _isCinematicLocked;

    public float DesiredZoomLevel
    {
        get;
        set
        {
            field = value;
            ApplyShadowDistanceOverride();
        }
    }

    public float CurrentZoomLevel { get; private set; }

    /// <summary>In this frame.</summary>
    public bool IsPlayerZooming { get; private set; }

    public bool IsInterpolating => _zoomTimer > 0 || !HasArrived;

    public RangedFloat ZoomRange => ReturnSettings().Range;

    bool HasArrived => MathF.Abs(DesiredZoomLevel - CurrentZoomLevel) < Arrived;

    public ZoomSettings ReturnSettings() => WrackleInputManager.IsJoystick ? _joystickSettings : _mouseSettings;

    /// <summary>At once.</summary>
    public void SetZoom(float zoom, bool overwriteDesiredZoom)
    {
        CurrentZoomLevel = zoom.Clamp01();
        if (overwriteDesiredZoom) DesiredZoomLevel = CurrentZoomLevel;
        _zoomTransform.LocalPosition = ReturnZoomPosition(CurrentZoomLevel);
        if (ReturnSettings().ApplyLookAt)
            _zoomTransform.Rotation = Angles.LookRotation(_swivelTransform.Position - _zoomTransform.Position,
                _swivelTransform.Up);
        AudioManager.SetZoomLevelParameter(CurrentZoomLevel);
    }

    /// <summary>Gently. Once the view rests at a limit, it tells the world map that the player pushes on.</summary>
    public void SetDesiredZoom(float desiredZoom, float smoothness)
    {
        desiredZoom = desiredZoom.Clamp01();
        if (!desiredZoom.Near(DesiredZoomLevel))
        {
            DesiredZoomLevel = desiredZoom;
            _zoomTimer = smoothness;
        }
        if (IsInterpolating) return;
        if (DesiredZoomLevel.Near(1)) CameraGameEvent.DispatchMaxZoom();
        else if (DesiredZoomLevel.Near(0)) CameraGameEvent.DispatchMinZoom();
    }

    public void SetIsCinematicLocked(bool locked) => _isCinematicLocked = locked;

    public Vector3 ReturnZoomPosition(float level)
    {
        var settings = ReturnSettings();
        return new(0, Evaluate(settings.Movement, level, 0), -DistanceAt(settings, level));
    }

    public float CalculateMovementSpeedMultiplier(float level) =>
        Evaluate(ReturnSettings().MovementSpeedMultiplier, level.Clamp01(), 1);

    public float ReturnMovementSpeedMultiplier() => CalculateMovementSpeedMultiplier(CurrentZoomLevel);

    protected override void OnCreated()
    {
        base.OnCreated();
        SetZoom(ReturnSettings().Initial, overwriteDesiredZoom: true);
    }

    protected override void OnEnabled()
    {
        ShadowManager.ResetShadowDistance();
        ApplyShadowDistanceOverride();
    }

    protected override void OnDisabled() => ShadowManager.ResetShadowDistance();

    protected override void OnFrame()
    {
        IsPlayerZooming = false;
        if (_isCinematicLocked || CameraDevTools.CinematicCameraIsActive
            || UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput)
            || _disabledStates.Contains(UIManager.State)) return;
        var previous = DesiredZoomLevel;
        IsPlayerZooming = ZoomControls(WrackleInputManager.GetCameraZoom());
        InterpolateZoom();
        // A notch of the wheel lasts a frame, and the camera follows long after.
        if (DesiredZoomLevel != previous) CameraGameEvent.DispatchManualZoom(DesiredZoomLevel - previous);
    }

    void ApplyShadowDistanceOverride()
    {
        if (_shadowDistanceCurve is not null) ShadowManager.SetShadowDistance(_shadowDistanceCurve.Evaluate(DesiredZoomLevel));
    }

    bool ZoomControls(float input)
    {
        if (input.Near(0) || !App.IsFocused || WrackleInputManager.IsPointerOverUI) return false;
        var options = Settings.Instance?.GameplayPlayerData;
        var settings = ReturnSettings();
        var step = settings.Speed * input * GameSpeedManager.PausableUnscaledDeltaTime
            * (options?.ScrollingSensitivity ?? 0.5f) * (options is { InvertScrolling: true } ? -1 : 1);
        // Each step changes the distance by the same share: near and far feel alike.
        var distance = DistanceAt(settings, DesiredZoomLevel) * MathF.Exp(step);
        SetDesiredZoom(settings.Range.EvaluatePercentage(distance), settings.Easing);
        return true;
    }

    void InterpolateZoom()
    {
        _zoomTimer = MathF.Max(0, _zoomTimer - GameSpeedManager.PausableUnscaledDeltaTime);
        if (CurrentZoomLevel == DesiredZoomLevel) return;
        var level = HasArrived ? DesiredZoomLevel
            : CurrentZoomLevel + (DesiredZoomLevel - CurrentZoomLevel)
                * (1 - MathF.Pow(1 - ReturnSettings().Easing.Clamp01(), Clock.UnscaledDelta * 60));
        var held = WaterUnderPointer();
        SetZoom(level, overwriteDesiredZoom: false);
        if (held is { } before && WaterUnderPointer() is { } after) Transform.Position += before - after;
    }

    /// <summary>A gamepad zooms in on the middle.</summary>
    Vector3? WaterUnderPointer()
    {
        if (WrackleInputManager.IsJoystick || Camera.Main is not { } camera) return null;
        return camera.ScreenToRay(WrackleInputManager.ZoomPosition).HitsHeight(0, out var point)
            && Vector3.Distance(point, camera.Transform.Position) < FarthestPoint * ZoomRange.Evaluate(1) ? point : null;
    }

    static float DistanceAt(ZoomSettings settings, float level) => settings.Range.Evaluate(level);

    static float Evaluate(Curve? curve, float level, float fallback) =>
        curve is { Keys.Count: > 0 } ? curve.Evaluate((1 - level) * curve.Last.Time) : fallback;
}
