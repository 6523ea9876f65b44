namespace WrackleGame;

/// <summary>Keeps a line on the chart as wide on the screen from near as from far.</summary>
public sealed class WorldMapPen : Component
{
    [Authored] LineRenderer _lineRenderer = null!;
    [Authored] float _pixels = 3;

    protected override void OnLateFrame() =>
        _lineRenderer.Width = _pixels * WorldMapManager.WorldMap!.WorldCameraController.UnitsPerPixel;
}
