namespace WrackleGame;

/// <summary>A box along the axes, such as a cell of a grid. Whatever touches it overlaps it.</summary>
public class AxisAllignedRectangle
{
    protected readonly Vector2 _boundsMin, _boundsMax;

    public AxisAllignedRectangle(Vector2 center, Vector2 size)
    {
        Position = center;
        _boundsMin = center - size / 2;
        _boundsMax = center + size / 2;
    }

    public Vector2 Position { get; }

    public bool ReturnIsPolygonOverlapping(Polygon2DBase polygon) =>
        polygon.GetProjectionOnAxis(Vector2.UnitY).ReturnOverlap(_boundsMin, _boundsMax)
        && polygon.GetProjectionOnAxis(Vector2.UnitX).ReturnOverlap(_boundsMin, _boundsMax)
        && polygon.ReturnIsAxisAllignedRectangleOverlapping(_boundsMin, _boundsMax);

    public bool ReturnIsSphereOverlapping(Vector2 center, float radius) =>
        Vector2.DistanceSquared(Vector2.Clamp(center, _boundsMin, _boundsMax), center) <= radius * radius;

    /// <summary>Whether every corner lies inside the circle, not on it.</summary>
    public bool ReturnIsContainedBySphere(Vector2 center, float radius)
    {
        var farthest = Vector2.Max(Vector2.Abs(_boundsMin - center), Vector2.Abs(_boundsMax - center));
        return farthest.LengthSquared() < radius * radius;
    }
}
