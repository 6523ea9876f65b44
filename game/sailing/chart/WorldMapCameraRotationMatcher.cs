namespace WrackleGame;

/// <summary>A sign on the chart: it faces the camera, and is as large on the screen from near as from far.</summary>
[Order(100)]
public sealed class WorldMapCameraRotationMatcher : Component
{
    /// <summary>Pixels beyond the screen's edge from which it may still reach in.</summary>
    const float Reach = 120;

    [Authored] Canvas _canvas = null!;

    protected override void OnLateFrame()
    {
        var view = WorldMapManager.WorldMap!.WorldCameraController;
        var (size, inherited) = (view.UnitsPerPixelAt(Transform.Position), Transform.Parent!.Scale.X);
        _canvas.Enabled = size > 0 && inherited > 0 && view.Camera.Frustum.Touches(Transform.Position, Reach * size);
        if (!_canvas.Enabled) return;
        Transform.Rotation = view.Camera.Transform.Rotation;
        Transform.LocalScale = new(size / inherited);
    }
}
