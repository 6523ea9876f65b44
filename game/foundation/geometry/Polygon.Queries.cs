namespace WrackleGame;

// What points, shapes and lines meet the polygon. 3D points are seen from above.
public partial class Polygon
{
    public bool ReturnPointIsOverlapping(Vector3 point) => ReturnPointIsOverlapping(point.Vector2TopDown());

    /// <summary>Both shapes' axes, without the bounds: shapes that only touch overlap, unless with tolerance.</summary>
    public bool ReturnArePolygonsOverlapping(Polygon other, bool includeTolerance = false) =>
        ReturnIsPolygonOverlapping(other.Points, includeTolerance) && other.ReturnIsPolygonOverlapping(Points, includeTolerance);

    public bool ReturnIsLineIntersecting(Vector3 origin, Vector3 direction, float width) =>
        ReturnIsLineIntersecting(origin.Vector2TopDown(), direction.Vector2TopDown(), width);

    /// <summary>A way from the origin along the direction, with the width on each side of it.</summary>
    public bool ReturnIsLineIntersecting(Vector2 origin, Vector2 direction, float width)
    {
        if (width == 0) return ReturnIsIntersecting(origin, direction);
        var across = direction.ReturnPerpendicularVector().Direction();
        var side = across * width;
        ReadOnlySpan<Vector2> band = [origin + side, origin + side + direction, origin - side + direction, origin - side];
        return ReturnIsPolygonOverlapping(band)
            && GetProjectionOnAxis(across).ReturnOverlap(band, false)
            && GetProjectionOnAxis(direction.Direction()).ReturnOverlap(band, false);
    }

    public bool ReturnIsLineIntersecting(Vector2 origin, Vector2 end) => ReturnIsLineIntersecting(origin, end, out _);

    /// <summary>
    /// Whether the way to the end crosses a side, and where it does so first. A way inside the polygon crosses none.
    /// </summary>
    public bool ReturnIsLineIntersecting(Vector2 origin, Vector2 end, out Vector2 closestIntersection)
    {
        closestIntersection = Vector2.Zero;
        var nearest = float.MaxValue;
        foreach (var side in Sides)
        {
            if (!Math.LineLineIntersection(out var crossing, origin, end, side.Point, side.End)) continue;
            var distance = Vector2.DistanceSquared(crossing, origin);
            if (distance < nearest) (nearest, closestIntersection) = (distance, crossing);
        }
        return nearest < float.MaxValue;
    }
}
