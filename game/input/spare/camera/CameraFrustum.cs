namespace WrackleGame;

/// <summary>Knows what one camera sees, worked out once a frame.</summary>
[Order(-700)]
public sealed class CameraFrustum : Component
{
    [Authored] Camera _camera = null!;

    Frustum _frustum;

    public bool IsCulled(Bounds bounds) => !_frustum.Touches(bounds);

    protected override void OnCreated() => _frustum = _camera.Frustum;

    protected override void OnFrame() => _frustum = _camera.Frustum;
}
