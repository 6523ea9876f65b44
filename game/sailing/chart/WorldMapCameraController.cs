namespace WrackleGame;

/// <summary>
/// The view of the chart. It trails the town at an offset that the player pans, and stays within the world. While it has taken
/// over from the town's view, it knows how the player left that.
/// </summary>
[Order(-790)]
public sealed class WorldMapCameraController : Component
{
    /// <summary>Signs and lines on the chart are measured in the units of the UI's canvas, which is this high.</summary>
    public const float CanvasHeight = 850;

    [Authored] public Camera Camera = null!;
    [Authored] public CameraZoomController ZoomController = null!;
    [Authored] float _followSmoothness = 2.5f;
    /// <summary>The speed of panning, from the nearest view to the farthest.</summary>
    [Authored] RangedInt _movementSpeedRange;
    /// <summary>How far the view stays from the world's edges, as a share of the camera's distance.</summary>
    [Authored] float _padding = 0.75f;

    Transform _followTransform = null!;
    CameraControllerGrab _grabber = null!;
    /// <summary>The point from which the player has panned the view. It follows the town, and the view goes along.</summary>
    Vector3 _anchor;

    /// <summary>Where the town's view was left, from the heart, as directions on the chart.</summary>
    Vector3 _townOffset;
    /// <summary>How the town's view was left, turned as on the chart. None before the chart is first opened.</summary>
    Quaternion? _townRotation;
    /// <summary>How the chart's view was left. At first it is seen from the south, as charts are read.</summary>
    Quaternion _chartRotation = Quaternion.Identity;

    public Vector3 RelativePosition => Transform.Position - _anchor;

    /// <summary>How much of the world one pixel shows, in the middle of the view.</summary>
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

    /// <summary>
    /// Takes over from the town's view. When the player has turned that since, the chart is seen from that side, too.
    /// </summary>
    public void TakeOver(CameraController town)
    {
        var turn = _followTransform.Rotation;
        var rotation = turn * town.Transform.Rotation;
        if (_townRotation is { } before && !rotation.Near(before)) _chartRotation = rotation;
        (_townOffset, _townRotation) = (Vector3.Transform(town.Transform.Position.Leveled(), turn), rotation);
        (town.Camera!.Enabled, Enabled) = (false, true);
        Transform.SetLocalPose(_followTransform.Position + _townOffset, _chartRotation);
        SetRelativePosition(_townOffset);
    }

    /// <summary>
    /// Gives the view back to the town. The player sees what he has chosen; else the town's heart after a voyage, and without one
    /// what he left.
    /// </summary>
    /// <param name="chosen">A place in the world.</param>
    public void HandBack(CameraController town, bool hasSailed, Vector3? chosen)
    {
        _chartRotation = Transform.Rotation;
        // What lay ahead on the chart lies ahead in the town.
        if (hasSailed) (_townOffset, _townRotation) = (Vector3.Zero, _chartRotation);
        if (chosen is { } place) _townOffset = (place - _followTransform.Position).Leveled();
        if (hasSailed || chosen is not null) town.Unlock();
        var back = Quaternion.Inverse(_followTransform.Rotation);
        (town.Transform.Position, town.Transform.Rotation) = (Vector3.Transform(_townOffset, back), back * _townRotation!.Value);
        town.Camera!.Enabled = true;
        AudioManager.SetZoomLevelParameter(town.CurrentZoomLevel);
    }

    /// <summary>Lets the view glide to a place, seen from the town.</summary>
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
