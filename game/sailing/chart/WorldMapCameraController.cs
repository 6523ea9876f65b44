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

    Transform _followTransform = null!;
    CameraControllerGrab _grabber = null!;
    /// <summary>Follows the town, and the view goes along.</summary>
    Vector3 _anchor;

    public Vector3 RelativePosition => Transform.Position - _anchor;

    /// <summary>In the middle of the view.</summary>
    public float UnitsPerPixel => UnitsPerPixelAt(Transform.Position);

    public void Initialize(Transform transformToFollow)
    {
        _followTransform = transformToFollow;
        _grabber = new(Camera, CtlmapConsts.Action.Grab, CtlmapConsts.Action.Grab_Cancel) { Reach = Camera.Far };
        // The chart is read at night too.
        Camera.OwnLight = LightPreset.Noon;
    }

    protected override void OnFrame()
    {
        var seconds = GameSpeedManager.PausableUnscaledDeltaTime;
        if (_grabber.TryGetFocusPosition(out var focus)) SetRelativePosition(focus - _followTransform.Position);
        var step = (_followTransform.Position - _anchor) * (seconds * _followSmoothness).Clamp01();
        _anchor += step;
        var input = WrackleInputManager.GetCameraInput(WrackleInputManager.Layouts.Map);
        var speed = _movementSpeedRange.EvaluateRounded(ZoomController.DesiredZoomLevel);
        var pan = _grabber.GetMovement() + (Transform.Right * input.X + Transform.Forward * input.Y) * (seconds * speed);
        Transform.Position = KeepWithinWorld(Transform.Position + step + pan);
        // Here the button that turns the town's view tries out courses.
        if (!WrackleInputManager.GetButton(CtlmapConsts.Action.Rotate_Horizontal)) RotateCamera(input.Z * seconds);
    }

    /// <summary>The view glides there.</summary>
    public void SetRelativePosition(Vector3 position) => _anchor = Transform.Position - position;

    public float UnitsPerPixelAt(Vector3 position) =>
        Vector3.Dot(position - Camera.Transform.Position, Camera.Transform.Forward)
        * 2 * MathF.Tan(Camera.FieldOfView * Angles.ToRadians / 2) / CanvasHeight;

    public bool TryReturnPointerPosition(out Vector3 position, out Ray ray)
    {
        ray = Camera.ScreenToRay(WrackleInputManager.MousePosition);
        return ray.HitsHeight(0, out position);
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
