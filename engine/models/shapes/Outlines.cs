/*
 * Gives flat outlines thickness and places them in space. Shape and Board both lead to Prism,
 * which first brings the outline into a known direction, then lays the sides, the bevel and two
 * caps. Cap uses a single face for a convex outline of four vertices and otherwise the triangles
 * from Triangles. Each later step relies on that direction: it decides which way faces look and
 * which side of an edge is inside.
 */
using System.Numerics;

namespace Keel;

/// <summary>Three directions at a place: where a flat outline lies before it is given thickness.</summary>
readonly record struct FlatPlace(Vector3 Origin, Vector3 X, Vector3 Y, Vector3 Z)
{
    public Vector3 At(Vector2 point, float height) => Origin + X * point.X + Y * point.Y + Z * height;
    /// <summary>
    /// True if X, Y and Z form a left-handed set, as with x, z and y; an outline then appears
    /// reversed when seen from the front.
    /// </summary>
    public bool IsMirrored => Vector3.Dot(Vector3.Cross(X, Y), Z) < 0;
}

static class Outlines
{
    /// <summary>shape: vertices [[x, y], ...] of a flat form with the given depth, lying in the x-y plane.</summary>
    public static void Shape(ModelItem item, Sketch sketch)
    {
        var outline = item.Rows("shape", 2).Select(row => new Vector2(row[0], row[1])).ToArray();
        if (outline.Length < 3) throw item.Fault("an outline has three vertices or more", "shape");
        var depth = item.Number("depth", 0.05f);
        var place = new FlatPlace(Vector3.Zero, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
        Prism(sketch, place, outline, 0, depth, item.Number("bevel", 0), sketch.Paint.Next());
    }

    /// <summary>A rectangular board.</summary>
    public static void Board(Sketch sketch, FlatPlace place, Vector2 low, Vector2 high, float back,
        float front, float bevel, Pigment tone) =>
        Prism(sketch, place, [low, new(high.X, low.Y), high, new(low.X, high.Y)], back, front, bevel, tone);

    /// <summary>Gives an outline thickness along the place's Z. The bevel runs round the front only.</summary>
    public static void Prism(Sketch sketch, FlatPlace place, Vector2[] outline, float back, float front,
        float bevel, Pigment tone)
    {
        // Afterwards the outline runs anticlockwise as seen from the front: its area is positive
        // in a plain place and negative in a mirrored one. Reversing makes a new array, so the
        // caller's stays as it was.
        if (Area(outline) < 0 != place.IsMirrored) outline = [.. outline.Reverse()];
        var flip = place.IsMirrored;
        var cut = sketch.Detail == Detail.Full ? bevel : 0;
        var shoulder = front - cut;
        // Inset moves to the left of each edge, which is outside when the area is negative, hence
        // the changed sign. It keeps number and order of vertices, so face[i] belongs to
        // outline[i].
        var face = cut > 0 ? Inset(outline, flip ? -cut : cut) : outline;

        // From afar a thin form is flat.
        var hasSides = sketch.Detail != Detail.Far || front - back > 0.07f;
        for (var i = 0; i < outline.Length && hasSides; i++)
        {
            var next = (i + 1) % outline.Length;
            var (left, right) = (place.At(outline[i], shoulder), place.At(outline[next], shoulder));
            sketch.Face(tone, place.At(outline[i], back), place.At(outline[next], back), right, left);
            if (cut > 0) sketch.Face(tone.Lit(1.14f), left, right, place.At(face[next], front), place.At(face[i], front));
        }
        Cap(sketch, place, face, front, false, tone);
        Cap(sketch, place, outline, back, true, tone);
    }

    static void Cap(Sketch sketch, FlatPlace place, Vector2[] outline, float height, bool looksBack, Pigment tone)
    {
        // A four-cornered outline with a dent goes on to the triangles, since one flat face could
        // cover the dent.
        if (outline.Length == 4 && IsConvex(outline))
        {
            var (a, b) = (place.At(outline[0], height), place.At(outline[1], height));
            var (c, d) = (place.At(outline[2], height), place.At(outline[3], height));
            if (looksBack) sketch.Face(tone, a, d, c, b);
            else sketch.Face(tone, a, b, c, d);
            return;
        }
        foreach (var (i, j, k) in Triangles(outline))
        {
            var (a, b, c) = (place.At(outline[i], height), place.At(outline[j], height), place.At(outline[k], height));
            if (looksBack) sketch.Face(tone, a, c, b);
            else sketch.Face(tone, a, b, c);
        }
    }

    /// <summary>Cuts off one free vertex after the other.</summary>
    public static IEnumerable<(int, int, int)> Triangles(Vector2[] outline)
    {
        // Works for either direction and yields indices in the outline's own order, so the
        // triangles keep its winding. An outline of n vertices, at least three, gives n - 2
        // triangles: the L (0,0), (2,0), (2,1), (1,1), (1,2), (0,2) gives (0,1,2), (0,2,3),
        // (5,0,3) and (3,4,5).
        var way = MathF.Sign(Area(outline));
        var left = Enumerable.Range(0, outline.Length).ToList();
        while (left.Count > 3)
        {
            // If no earlier vertex is free, the last one is cut off unchecked, so the loop ends
            // even when the rest lies on one line.
            var at = 0;
            while (at < left.Count - 1 && !IsFree(outline, left, at, way)) at++;
            yield return (left[(at + left.Count - 1) % left.Count], left[at], left[(at + 1) % left.Count]);
            left.RemoveAt(at);
        }
        yield return (left[0], left[1], left[2]);
    }

    static bool IsFree(Vector2[] outline, List<int> left, int at, int way)
    {
        var (before, after) = (left[(at + left.Count - 1) % left.Count], left[(at + 1) % left.Count]);
        var (a, b, c) = (outline[before], outline[left[at]], outline[after]);
        // A corner that is straight or turns inwards can't be cut off.
        if (Cross(b - a, c - b) * way <= 0) return false;
        // Vertices on the triangle's border count as inside. In the L above, (1,1) lies on the
        // line from (2,0) to (0,2) and so keeps vertex 0 from going first.
        return !left.Any(other => other != before && other != left[at] && other != after
            && Cross(b - a, outline[other] - a) * way >= 0
            && Cross(c - b, outline[other] - b) * way >= 0
            && Cross(a - c, outline[other] - c) * way >= 0);
    }

    static Vector2[] Inset(Vector2[] outline, float by) => [.. outline.Select((vertex, i) =>
    {
        var before = (vertex - outline[(i + outline.Length - 1) % outline.Length]).Direction();
        var after = (outline[(i + 1) % outline.Length] - vertex).Direction();
        var inward = new Vector2(-before.Y - after.Y, before.X + after.X);
        // Moves both edges in by the same distance: a square corner shifts by that much along x
        // and y. The lower limit of 0.3 keeps very sharp corners from shooting far across the
        // outline.
        return vertex + inward * by / MathF.Max(0.3f, 1 + Vector2.Dot(before, after));
    })];

    static bool IsConvex(Vector2[] outline)
    {
        var way = MathF.Sign(Area(outline));
        return Enumerable.Range(0, outline.Length).All(i =>
        {
            var (vertex, next) = (outline[(i + 1) % outline.Length], outline[(i + 2) % outline.Length]);
            // Straight corners pass, and so does an outline without area, whose sign is 0.
            return Cross(vertex - outline[i], next - vertex) * way >= 0;
        });
    }

    /// <summary>
    /// Positive if the outline runs anticlockwise, negative if clockwise.
    /// </summary>
    static float Area(Vector2[] outline) =>
        Enumerable.Range(0, outline.Length).Sum(i => Cross(outline[i], outline[(i + 1) % outline.Length])) / 2;

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
