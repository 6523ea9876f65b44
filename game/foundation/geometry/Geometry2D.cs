namespace WrackleGame;

/// <summary>New outlines from given ones. Corners run clockwise, seen from above with x to the right.</summary>
public static class Geometry2D
{
    /// <summary>Farther than any corner is padded: sides are lengthened by this to find where they meet.</summary>
    const float Far = 1000;

    /// <summary>The outline scaled about the mean of its corners.</summary>
    public static Vector2[] ScalePolygon(Vector2[] vertices, float scale)
    {
        RefuseLines(vertices);
        var center = vertices.Average();
        return [.. vertices.Select(vertex => center + (vertex - center) * scale)];
    }

    /// <summary>
    /// The outline with its sides moved outwards, beginning with the last corner. Corners that point inwards are left out.
    /// </summary>
    public static Vector2[] AddPaddingToPolygon(Vector2[] vertices, float padding)
    {
        RefuseLines(vertices);
        var padded = new List<Vector2>(vertices.Length);
        for (var i = 0; i < vertices.Length; i++)
        {
            var (left, vertex, right) = (At(i - 2), At(i - 1), At(i));
            if (TryReturnPaddedPolygonVertex(left, vertex, right, padding, out var corner)) padded.Add(corner);
        }
        return [.. padded];

        Vector2 At(int index) => vertices[Math.WrapIndex(index, vertices.Length)];
    }

    /// <summary>Moves both sides at a corner outwards and lengthens them until they meet; at inward corners they don't.</summary>
    public static bool TryReturnPaddedPolygonVertex(
        Vector2 vertexLeft, Vector2 vertex, Vector2 vertexRight, float padding, out Vector2 paddedVertex)
    {
        var (fromLeft, fromRight) = ((vertex - vertexLeft).Direction(), (vertex - vertexRight).Direction());
        var startLeft = vertex + fromLeft.ReturnPerpendicularVector() * padding;
        var startRight = vertex - fromRight.ReturnPerpendicularVector() * padding;
        return Math.LineLineIntersection(out paddedVertex, startLeft, startLeft + fromLeft * Far,
            startRight, startRight + fromRight * Far);
    }

    /// <summary>
    /// The corners of the tightest convex outline, clockwise from the leftmost point, the lowest of several. Points on its sides
    /// are skipped.
    /// </summary>
    public static List<int> ComputeConvexHullIndices(IReadOnlyList<Vector2> vertices)
    {
        List<int> hull = [];
        if (vertices.Count == 0) return hull;
        var start = Enumerable.Range(0, vertices.Count).MinBy(i => (vertices[i].X, vertices[i].Y));
        var current = start;
        do
        {
            hull.Add(current);
            current = NextOnHull(vertices, current);
        }
        while (current != start && hull.Count < vertices.Count);
        return hull;
    }

    /// <summary>The vertex that has no other on its left, seen from the current one.</summary>
    static int NextOnHull(IReadOnlyList<Vector2> vertices, int current)
    {
        var (next, way) = (current, Vector2.Zero);
        for (var i = 0; i < vertices.Count; i++)
        {
            var other = vertices[i] - vertices[current];
            var side = way.Cross(other);
            if (side > 0 || side == 0 && other.LengthSquared() > way.LengthSquared()) (next, way) = (i, other);
        }
        return next;
    }

    static void RefuseLines(Vector2[] vertices)
    {
        if (vertices.Length < 3) throw new NotSupportedException("An outline has at least three corners");
    }
}
