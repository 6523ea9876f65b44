namespace WrackleGame;

/// <summary>An arrow near the edge of the screen, beside the boards there, that points to something out of view.</summary>
public class Tracker : SceneUIBehaviour
{
    /// <summary>On the way from the edge to the middle.</summary>
    const int Places = 10;

    [Authored] RectTransform _arrow = null!;
    [Authored] ResolutionEllipse _ellipse = new();

    Transform? _viewTransform, _trackingTransform;
    Camera? _camera;

    public void Initialize(Camera camera, Transform view, Transform? tracking) =>
        (_camera, _viewTransform, _trackingTransform) = (camera, view, tracking);

    public virtual Vector3 GetTrackingPosition() => _trackingTransform.OrNull()?.Position ?? Vector3.Zero;

    protected override void OnCreated()
    {
        base.OnCreated();
        _arrow.SceneObject.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (!_camera.Exists() || !_viewTransform.Exists()) return;
        var target = GetTrackingPosition();
        var seen = _camera.WorldToViewport(target);
        var isInView = seen.Z >= 0 && seen.X is >= 0 and <= 1 && seen.Y is >= 0 and <= 1;
        _arrow.SceneObject.SetActive(!isInView);
        if (isInView) return;
        var angle = Angles.Signed((target - _viewTransform.Position).Direction(), _viewTransform.Forward, Vector3.UnitY);
        _arrow.Rotation = Angles.FromEuler(0, 0, angle);
        PlaceBesideBoards(_ellipse.ReturnPoint(angle + 90));
    }

    void PlaceBesideBoards(Vector2 usual)
    {
        var way = (Screen.Size / 2 - usual) / Places;
        // A panel may reach to the middle.
        for (var i = 0; i < 2 * Places; i++)
        {
            _arrow.Position = new(usual + way * i, 0);
            if (!_arrow.IsOnBoard()) return;
        }
        // Under a window that covers all.
        _arrow.Position = new(usual, 0);
    }
}

/// <summary>The way home. It can be pressed, but whoever holds a tool means the water under it.</summary>
public sealed class TownheartTracker : Tracker
{
    [Authored] CanvasGroup _group = null!;

    public override Vector3 GetTrackingPosition() => Construction.TownheartPosition;

    protected override void OnStarted()
    {
        if (CameraController.Instance is { Camera: { } camera } controller) Initialize(camera, controller.Transform, null);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        var hasTool = GameManager.CursorManager is { Properties: not null };
        if (_group.CatchesPointer == hasTool) _group.CatchesPointer = !hasTool;
    }
}
