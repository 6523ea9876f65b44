namespace WrackleGame;

/// <summary>The arrow at the end of a line whose points are places in the world.</summary>
public sealed class LineRendererFollower : Component
{
    [Authored] LineRenderer _lineRenderer = null!;

    /// <summary>What shows the arrow: a sprite or a mesh.</summary>
    [Authored] Renderer _spriteRenderer = null!;

    protected override void OnFrame()
    {
        if (_lineRenderer.PointCount < 2) return;
        var points = _lineRenderer.Points;
        Transform.Position = points[^1];
        Transform.Rotation = Angles.LookRotation(points[^1] - points[^2]);
    }

    public void SetColor(Color color) => _spriteRenderer.Tint = color;
}
