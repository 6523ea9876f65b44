namespace WrackleGame;

/// <summary>Lays a course around the obstacles in its way.</summary>
public abstract class MapPathCalculator : Asset
{
    public abstract void CalculatePath(MapPath path, Vector3 from, Vector3 to);

    /// <summary>The start, one point on the circle of each obstacle that has to be passed, and the end.</summary>
    protected static List<Vector2> CalculatePointsOnPath(IReadOnlyList<MapObstacle> obstacles, Vector3 from, Vector3 to)
    {
        var (current, end) = (from.Vector2TopDown(), to.Vector2TopDown());
        List<Vector2> points = [current];
        // Each is passed once, so that rounding can't send the course round one for ever.
        var ahead = obstacles.ToList();
        while (ReturnClosestIntersectingObstacle(ahead, current, end) is { } obstacle)
        {
            ahead.Remove(obstacle);
            var side = (obstacle.ReturnProjectedPoint(current, end, out _) - obstacle.Position).Direction();
            // Straight through the middle either side will do.
            if (side.LengthSquared() == 0) side = new Vector2(current.Y - end.Y, end.X - current.X).Direction();
            points.Add(current = obstacle.Position + side * obstacle.Radius);
        }
        points.Add(end);
        return points;
    }

    static MapObstacle? ReturnClosestIntersectingObstacle(List<MapObstacle> obstacles, Vector2 start, Vector2 end) => obstacles
        .Where(other => !other.HasPointInRadius(start) && !other.HasPointInRadius(end) && other.IsIntersecting(start, end, out _))
        .MinBy(other => other.Position.DistanceToSquared(start));
}

public sealed class SimpleMapPathCalculator : MapPathCalculator
{
    public override void CalculatePath(MapPath path, Vector3 from, Vector3 to) =>
        CalculatePointsOnPath(path.Obstacles, from, to).ForEach(path.AddPathPoint);
}

/// <summary>Rounds the corners.</summary>
public sealed class BezierPathCalculator : MapPathCalculator
{
    [Authored] float _bezierSmoothness = 0.25f;
    [Authored, Limit(1)] int _bezierResolution = 10;

    public override void CalculatePath(MapPath path, Vector3 from, Vector3 to)
    {
        var points = CalculatePointsOnPath(path.Obstacles, from, to);
        for (var i = 1; i < points.Count; i++)
        {
            var (start, end) = (points[i - 1], points[i]);
            var half = (end - start) / 2;
            var handle = (points[^1] - points[Math.Max(0, i - 2)]).Direction() * (_bezierSmoothness * half.Length());
            var first = start + (i == 1 ? half : handle);
            var second = i > 1 && i == points.Count - 1 ? start + half : end - handle;
            for (var j = 0; j <= _bezierResolution; j++)
                path.AddPathPoint(Bezier.CalculateBezierPoint((float)j / _bezierResolution, start, first, second, end));
        }
    }
}
