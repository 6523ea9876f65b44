namespace WrackleGame;

/// <summary>The view of the chart. It trails the town at an offset that the player pans, and stays within the world.</summary>
[Order(-790)]
public sealed class WorldMapCameraController : Component
{
    /// <summary>Signs and lines on the chart are measured in the units of the UI's canvas, which is this high.</summary>
    public const float CanvasHeight = 850;

    [Authored] public Camera Camera = null!;
    [Authored] public CameraZoomController ZoomController = null!;
    [Authored] float _followSmoothness = 2.5f;
    /// <summary>Of panning, from the nearest view to the farthest.</summary>
    [Authored] RangedInt _movementSpeedRange;
    /// <summary>The share of the camera's distance that it keeps from the world's edges.</summary>
    [Authored] float _padding = 0.75f;
    /// <summary>Pixels at the window's edges that the bars and a sign take up.</summary>
    [Authored] float _bars = 150;
    /// <summary>How many more the row of hints takes at the foot.</summary>
    [Authored] float _hints = 100;

    Transform _followTransform = null!;
    CameraControllerGrab _grabber = null!;
    /// <summary>What the player points at, and where on the screen that was in the last frame.</summary>
    (Vector3 Place, Vector3 OnScreen)? _pointed;

    public Vector3 RelativePosition { get; private set; }

    /// <summary>In the middle of the view.</summary>
    public float UnitsPerPixel => UnitsPerPixelAt(Transform.Position);

    /// <summary>How many pixels of the screen a unit of the UI takes.</summary>
    public float PixelsPerUnitOfUi => Camera.PixelSize.Y / CanvasHeight;

    /// <summary>The part of the screen between the bars.</summary>
    public Rect Sight
    {
        get
        {
            var (sight, hints) = (Screen.SafeArea.Grow(-_bars * PixelsPerUnitOfUi), new Vector2(0, _hints * PixelsPerUnitOfUi));
            return new(sight.Min + hints, sight.Size - hints);
        }
    }

    public void Initialize(Transform transformToFollow)
    {
        _followTransform = transformToFollow;
        _grabber = new(Camera, CtlmapConsts.Action.Grab, CtlmapConsts.Action.Grab_Cancel) { Reach = Camera.Far };
        // The chart is read at night too.
        Camera.OwnLight = LightPreset.Noon;
    }

    protected override void OnFrame()
    {
        HoldPointedPlace();
        var seconds = GameSpeedManager.PausableUnscaledDeltaTime;
        if (_grabber.TryGetFocusPosition(out var focus)) RelativePosition = focus - _followTransform.Position;
        var anchor = Vector3.Lerp(
            Transform.Position - RelativePosition, _followTransform.Position, (seconds * _followSmoothness).Clamp01());
        var input = WrackleInputManager.GetCameraInput(WrackleInputManager.Layouts.Map);
        var speed = _movementSpeedRange.EvaluateRounded(ZoomController.DesiredZoomLevel);
        var pan = _grabber.GetMovement() + (Transform.Right * input.X + Transform.Forward * input.Y) * (seconds * speed);
        Transform.Position = KeepWithinWorld(anchor + RelativePosition + pan);
        RelativePosition = Transform.Position - anchor;
        // Here the button that turns the town's view tries out courses.
        if (!WrackleInputManager.GetButton(CtlmapConsts.Action.Rotate_Horizontal)) RotateCamera(input.Z * seconds);
        _pointed = WorldMapManager.WorldMap?.ReturnPointedPlace() is { } place ? (place, Camera.WorldToScreen(place)) : null;
    }

    protected override void OnDisabled() => _pointed = null;

    public void SetRelativePosition(Vector3 position) => RelativePosition = position;

    public float UnitsPerPixelAt(Vector3 position) =>
        Vector3.Dot(position - Camera.Transform.Position, Camera.Transform.Forward)
        * 2 * MathF.Tan(Camera.FieldOfView * Angles.ToRadians / 2) / CanvasHeight;

    public bool TryReturnPointerPosition(out Vector3 position, out Ray ray)
    {
        ray = Camera.ScreenToRay(WrackleInputManager.MousePosition);
        return ray.HitsHeight(0, out position);
    }

    /// <summary>The part of the screen that a sign covers, in pixels; it may stand on the chart or on the screen.</summary>
    public Rect ReturnScreenArea(RectTransform sign)
    {
        var (min, max) = (sign.ToWorld(new(sign.Rect.Min, 0)), sign.ToWorld(new(sign.Rect.Max, 0)));
        if (sign.FindRootCanvas() is { Space: CanvasSpace.World })
            (min, max) = (Camera.WorldToScreen(min), Camera.WorldToScreen(max));
        return Rect.Between(min.AsVector2(), max.AsVector2());
    }

    /// <summary>What the player zooms in on stays under his pointer.</summary>
    void HoldPointedPlace()
    {
        if (!ZoomController.IsInterpolating || _pointed is not var (place, onScreen)
            || !Camera.ScreenToRay(new(onScreen.X, onScreen.Y)).HitsHeight(0, out var now)) return;
        Transform.Position += place - now;
        RelativePosition += place - now;
    }

    void RotateCamera(float degrees)
    {
        var options = Settings.Instance?.GameplayPlayerData;
        degrees *= (options?.RotationSensitivity ?? 0.5f) * (options is { InvertHorizontalRotation: true } ? -1 : 1);
        Transform.Rotation = Angles.FromEuler(0, degrees, 0) * Transform.Rotation;
    }

    Vector3 KeepWithinWorld(Vector3 position)
    {
        var world = WorldManager.ReturnWorldBounds();
        // A gamepad points with the middle of the view, and must get to places at the very edge.
        var margin = WrackleInputManager.IsJoystick
            ? 0
            : ZoomController.ZoomRange.Evaluate(ZoomController.CurrentZoomLevel) * _padding;
        // A world too narrow for both margins is seen from its middle.
        var room = Vector2.Max(world.Size / 2 - new Vector2(margin), Vector2.Zero);
        return Vector2.Clamp(position.Vector2TopDown(), world.Center - room, world.Center + room).Vector3TopDown(0);
    }
}
