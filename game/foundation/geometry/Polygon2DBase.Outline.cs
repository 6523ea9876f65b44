namespace WrackleGame;

// The outline itself: the nearest point on it, and a wider one around it.
public abstract partial class Polygon2DBase
{
    /// <summary>
    /// The point of the outline nearest to the position; zero, with an empty side, when none is nearer than the range.
    /// </summary>
    public Vector2 GetClosestPointOnPolygon(out Polygon2DLine closestSide, out float distance, Vector2 position, float range)
    {
        var closest = Vector2.Zero;
        (closestSide, distance) = (default, range);
        foreach (var side in _sides)
        {
            var point = side.ReturnClosesPointOnLineSegment(position);
            var away = Vector2.Distance(point, position);
            if (away >= distance) continue;
            (closestSide, distance, closest) = (side, away, point);
        }
        return closest;
    }

    /// <summary>
    /// The distance to the nearest side, taking each side as an endless line, and the foot of the point there; 0 without sides.
    /// </summary>
    public float ReturnPointDistanceToBorder(Vector2 point, out Vector2 projection)
    {
        projection = Vector2.Zero;
        if (_sides.Length == 0) return 0;
        var nearest = float.MaxValue;
        foreach (var side in _sides)
        {
            var foot = side.ReturnProjection(point);
            var distance = Vector2.DistanceSquared(foot, point);
            if (distance < nearest) (nearest, projection) = (distance, foot);
        }
        return MathF.Sqrt(nearest);
    }

    /// <summary>
    /// Appends the corners after every side moved outwards, for corners that run clockwise; not for parallel neighbours.
    /// </summary>
    public bool TryPopulateExpandedVertices(List<Vector2> list, float amount)
    {
        for (var i = 0; i < _sides.Length; i++)
        {
            var next = _sides[(i + 1) % _sides.Length];
            if (!MoveSideOutwards(_sides[i], amount).TryReturnIntersection(MoveSideOutwards(next, amount), out var corner))
                return false;
            list.Add(corner);
        }
        return true;
    }

    static Polygon2DLine MoveSideOutwards(Polygon2DLine side, float amount)
    {
        var offset = side.Normal * amount;
        return new(side.Point + offset, side.End + offset);
    }
}
