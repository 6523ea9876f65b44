namespace WrackleGame;

/// <summary>Cuts an outline without crossings into triangles, one ear after the other.</summary>
public static class Triangulator2D
{
    /// <summary>A corner with its neighbours before (B) and after (C).</summary>
    public readonly record struct Triangle(Vector2 VertexA, Vector2 VertexB, Vector2 VertexC)
    {
        public Vector2 Center => (VertexA + VertexB + VertexC) / 3;

        /// <summary>Positive at corners that turn right, and at straight ones.</summary>
        public float Angle => Angles.Signed(VertexB - VertexA, VertexC - VertexA);
    }

    /// <summary>The triangles, all but one less than there are corners; fewer where the outline crosses itself.</summary>
    public static IEnumerable<Triangle> GetTriangulateEnumerator(IEnumerable<Vector2> vertices)
    {
        using var left = ListPool<Vector2>.Get(vertices);
        var isClockwise = IsClockwise(left);
        for (var start = 0; TryFindEar(left, start, isClockwise, out var ear); start = ear)
        {
            yield return Corner(left, ear);
            left.RemoveAt(ear);
        }
    }

    /// <summary>Convex pieces that fill the outline and run the way it does. They are few, but not always the fewest.</summary>
    public static IEnumerable<Vector2[]> GetDecomposeEnumerator(IEnumerable<Vector2> vertices)
    {
        var pieces = GetTriangulateEnumerator(vertices).Select(ear => new[] { ear.VertexB, ear.VertexA, ear.VertexC }).ToList();
        // Each ear but the last was cut along a side of a later piece, which takes it back if it stays convex.
        for (var i = 0; i < pieces.Count; i++)
        {
            var isJoined = false;
            for (var later = i + 1; later < pieces.Count && !isJoined; later++)
            {
                if (Join(pieces[i], pieces[later]) is not { } joined || !TurnsOneWay(joined)) continue;
                (pieces[later], isJoined) = (joined, true);
            }
            if (!isJoined) yield return pieces[i];
        }
    }

    /// <summary>The mean of the triangles' centres, large or small; none when there is no triangle.</summary>
    public static Vector2? TriangulateCentroid(IEnumerable<Vector2> vertices)
    {
        var (sum, count) = (Vector2.Zero, 0);
        foreach (var triangle in GetTriangulateEnumerator(vertices)) (sum, count) = (sum + triangle.Center, count + 1);
        return count > 0 ? sum / count : null;
    }

    /// <summary>Whether all corners turn the same way. A straight corner counts as turning right.</summary>
    public static bool IsConvex(IReadOnlyList<Vector2> vertices)
    {
        if (vertices.Count < 3) return true;
        var turns = Enumerable.Range(0, vertices.Count).Select(i => Math.Sign(Corner(vertices, i).Angle))
            .Where(turn => turn != 0);
        return turns.Distinct().Count() <= 1;
    }

    /// <summary>The outline around two pieces; none unless they share a side.</summary>
    static Vector2[]? Join(Vector2[] first, Vector2[] second)
    {
        for (var i = 0; i < first.Length; i++)
        {
            var j = Array.IndexOf(second, first[i]);
            if (j < 0 || !second[Math.WrapIndex(j - 1, second.Length)].Near(first[(i + 1) % first.Length])) continue;
            Vector2[] rest = [.. second[(j + 1)..], .. second[..j]];
            return [.. first[..(i + 1)], .. rest[..^1], .. first[(i + 1)..]];
        }
        return null;
    }

    /// <summary>Straight corners don't count, whichever way the outline runs.</summary>
    static bool TurnsOneWay(Vector2[] vertices) => Enumerable.Range(0, vertices.Length).Select(i => Corner(vertices, i))
        .Select(corner => Math.Sign((corner.VertexB - corner.VertexA).Cross(corner.VertexC - corner.VertexA)))
        .Where(turn => turn != 0).Distinct().Count() <= 1;

    /// <summary>An ear turns as the whole outline does and has no other corner in it.</summary>
    static bool TryFindEar(List<Vector2> vertices, int start, bool isClockwise, out int ear)
    {
        for (var step = 0; vertices.Count >= 3 && step < vertices.Count; step++)
        {
            ear = (start + step) % vertices.Count;
            var corner = Corner(vertices, ear);
            if (corner.Angle >= 0 == isClockwise && !HoldsAny(corner, vertices)) return true;
        }
        ear = -1;
        return false;
    }

    static bool HoldsAny(Triangle triangle, List<Vector2> points)
    {
        var (a, b, c) = triangle;
        foreach (var point in points)
        {
            if (point.Near(a) || point.Near(b) || point.Near(c)) continue;
            var (ab, bc, ca) = ((b - a).Cross(point - a), (c - b).Cross(point - b), (a - c).Cross(point - c));
            if (ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0) return true;
        }
        return false;
    }

    /// <summary>By the area within: stars turn left more often than right and run clockwise all the same.</summary>
    static bool IsClockwise(List<Vector2> vertices)
    {
        var area = 0f;
        for (var i = 2; i < vertices.Count; i++) area += (vertices[i - 1] - vertices[0]).Cross(vertices[i] - vertices[0]);
        return area <= 0;
    }

    static Triangle Corner(IReadOnlyList<Vector2> vertices, int index) => new(
        vertices[index], vertices[Math.WrapIndex(index - 1, vertices.Count)],
        vertices[Math.WrapIndex(index + 1, vertices.Count)]);
}
