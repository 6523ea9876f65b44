/*
 * Draws a unit circle once and sizes it through the object's scale, so a new range needs no new
 * points.
 */
namespace WrackleGame;

/// <summary>A circle drawn on the chart.</summary>
public sealed class WorldMapRange : Component
{
    const int Corners = 96;

    [Authored] LineRenderer _lineRenderer = null!;

    public void Initialize(float range)
    {
        Transform.LocalScale = new(range, 1, range);
        // A later call changes the scale alone.
        if (_lineRenderer.PointCount > 0) return;
        var angles = Enumerable.Range(0, Corners).Select(i => MathF.Tau * i / Corners);
        _lineRenderer.SetPoints([.. angles.Select(angle => new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)))]);
    }
}
