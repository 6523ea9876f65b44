namespace WrackleGame;

// How much two shapes have in common.
public abstract partial class Polygon2DBase
{
    /// <summary>
    /// The area that both shapes cover. Corners that both shapes share count for each, so equal shapes overlap twice.
    /// </summary>
    public bool TryGetOverlap(Polygon2DBase polygon, out float overlap)
    {
        overlap = 0;
        if (!Bounds.Overlaps(polygon.Bounds)) return false;
        using var points = ListPool<Vector2>.Get();
        if (!PopulateOverlap(polygon, points) || !TrySortVertices(points)) return false;
        overlap = ComputeSurface(points);
        return true;
    }

    /// <summary>Appends the corners of the common area in no useful order; true when they can span one.</summary>
    public bool PopulateOverlap(Polygon2DBase polygon, List<Vector2> list)
    {
        foreach (var point in polygon._points)
            if (ReturnPointIsOverlapping(point)) list.Add(point);
        foreach (var point in _points)
            if (polygon.ReturnPointIsOverlapping(point)) list.Add(point);
        foreach (var side in _sides)
            foreach (var other in polygon._sides)
                if (side.TryReturnIntersectionOnLine(other, out var crossing)) list.Add(crossing);
        return list.Count > 2;
    }

    /// <summary>Puts the corners of a convex shape in the order of its outline; not when they all lie in one direction.</summary>
    public static bool TrySortVertices(List<Vector2> points)
    {
        using var left = ListPool<Vector2>.Get(points);
        points.Clear();
        var first = left[0];
        left.RemoveAt(0);
        if (!TryFindNeighbors(first, left, out var a, out var b)) return false;

        var turnsRight = Angles.Signed(left[a] - first, left[b] - first) < 0;
        points.AddRange(turnsRight ? [left[b], first, left[a]] : [left[a], first, left[b]]);
        left.RemoveAt(b);
        left.RemoveAt(a);
        while (left.Count > 0)
        {
            var next = FindNext(points[^1], points[^2] - points[^1], left);
            points.Add(left[next]);
            left.RemoveAt(next);
        }
        return true;
    }

    /// <summary>The area within an outline in order.</summary>
    public static float ComputeSurface(List<Vector2> points)
    {
        var surface = 0f;
        for (var i = 2; i < points.Count; i++)
            surface += MathF.Abs((points[i - 1] - points[0]).Cross(points[i] - points[0])) / 2;
        return surface;
    }

    /// <summary>Seen from its corner, the neighbours are the two points furthest apart.</summary>
    static bool TryFindNeighbors(Vector2 corner, List<Vector2> points, out int first, out int second)
    {
        (first, second) = (-1, -1);
        var widest = 0f;
        for (var a = 0; a < points.Count; a++)
        {
            for (var b = a + 1; b < points.Count; b++)
            {
                var angle = Angles.Between(points[a] - corner, points[b] - corner);
                if (angle > widest) (widest, first, second) = (angle, a, b);
            }
        }
        return widest > 0;
    }

    /// <summary>The point that turns least away from the way the outline came.</summary>
    static int FindNext(Vector2 last, Vector2 back, List<Vector2> points)
    {
        var (next, widest) = (0, -1f);
        for (var i = 0; i < points.Count; i++)
        {
            var angle = Angles.Between(back, points[i] - last);
            if (angle > widest) (widest, next) = (angle, i);
        }
        return next;
    }
}
