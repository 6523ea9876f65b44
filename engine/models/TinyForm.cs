using System.Numerics;

namespace Keel;

/// <summary>
/// Makes the smallest form from the far one. The boards of a deck, wall or roof become one slab of their mean colour, since
/// dropping them one by one would leave holes; of what is left, the faces that show most are kept.
/// </summary>
static class TinyForm
{
    const int LeastTriangles = 40, TrianglesOfAVariant = 14, FacesOfAPart = 4, TrianglesOfAPart = 2 * FacesOfAPart;

    /// <summary>How far boards may lie before or behind one another and still be one slab, in metres.</summary>
    const float SlabDepth = 0.09f;

    /// <summary>The share of a slab that its boards must have covered: a fence is no wall.</summary>
    const float LeastCover = 0.6f;

    public static List<LitPiece> Of(List<LitPiece> far)
    {
        List<LitPiece> tiny = [.. far.Select(piece => piece with { Faces = [.. Slabs(piece.Faces)] })];
        foreach (var worn in tiny.GroupBy(piece => piece.Variant))
            KeepWhatShowsMost([.. worn], worn.Key == ModelPiece.Bare
                ? Budget([.. worn])
                : Math.Max(TrianglesOfAVariant, TrianglesOfAPart * worn.Count()));
        return tiny;
    }

    /// <summary>About 300 triangles for a building, 150 for a figure, 60 for a walkway and 40 for a crate.</summary>
    static int Budget(LitPiece[] pieces)
    {
        var area = pieces.Sum(piece => piece.Faces.Sum(lit => Area(lit) * Openness(lit)));
        var bySize = Math.Clamp(MathF.Min(area * 3, 18 * MathF.Sqrt(area)), LeastTriangles, 600);
        return (int)bySize + TrianglesOfAPart * (pieces.Length - 1);
    }

    static void KeepWhatShowsMost(LitPiece[] pieces, int triangles)
    {
        // Every part has its share: a sleeve that gave all its faces to the coat would leave a hand without an arm.
        var ranked = pieces.SelectMany(piece => piece.Faces.OrderByDescending(lit => Weight(lit, piece.Signs))
                .Select((lit, rank) => (piece, lit, isShare: rank < FacesOfAPart)))
            .OrderByDescending(each => each.isShare).ThenByDescending(each => Weight(each.lit, each.piece.Signs)).ToArray();
        foreach (var piece in pieces) piece.Faces.Clear();
        foreach (var (piece, lit, _) in ranked)
            if ((triangles -= lit.Face.VertexCount - 2) >= 0) piece.Faces.Add(lit);
    }

    // The camera looks from above, and lit windows make the night.
    static float Weight(LitFace lit, HashSet<int> signs)
    {
        var importance = signs.Contains(lit.Face.Shape) ? 4 : lit.Face.Pigment.Finish > 0 ? 8 : 1;
        var facing = Math.Clamp(1 + lit.Face.Span.Direction().Y, 0.05f, 1.6f);
        return Area(lit) * (0.1f + Openness(lit)) * facing * importance / (lit.Face.VertexCount - 2);
    }

    static IEnumerable<LitFace> Slabs(List<LitFace> faces)
    {
        foreach (var shape in faces.GroupBy(lit => (lit.Face.Shape, lit.Face.Pigment.Finish)))
        {
            List<List<LitFace>> planes = [];
            foreach (var lit in shape.OrderByDescending(Area))
            {
                if (planes.Find(plane => LieInOnePlane(plane[0].Face, lit.Face)) is { } known) known.Add(lit);
                else planes.Add([lit]);
            }
            foreach (var lit in planes.SelectMany(Merge)) yield return lit;
        }
    }

    static bool LieInOnePlane(Face a, Face b)
    {
        var (normal, other) = (a.Span.Direction(), b.Span.Direction());
        var way = b.Center - a.Center;
        return Vector3.Dot(normal, other) > 0.985f && MathF.Abs(Vector3.Dot(normal, way)) < SlabDepth + way.Length() * 0.03f;
    }

    static List<LitFace> Merge(List<LitFace> boards)
    {
        if (boards.Count == 1) return boards;
        var area = boards.Sum(Area);
        var normal = Mean(lit => lit.Face.Span.Direction()).Direction();
        var outline = Outline([.. boards.SelectMany(lit => new[] { lit.Face.A, lit.Face.B, lit.Face.C, lit.Face.D })], normal);
        var pigment = boards[0].Face.Pigment with { Rgb = Mean(lit => lit.Face.Pigment.Rgb) };
        // Stripes and patches mix to mud: a cloth keeps the colour that most of it has.
        if (pigment.Finish == Finish.Cloth) pigment = boards.MinBy(Oddness).Face.Pigment;
        var light = new Vector4(Mean(lit => new(Openness(lit))).X);

        List<LitFace> slab = [];
        for (var i = 1; i + 1 < outline.Count; i += 2)
        {
            var (isQuad, last) = (i + 2 < outline.Count, Math.Min(i + 2, outline.Count - 1));
            slab.Add(
                new(new(outline[0], outline[i], outline[i + 1], outline[last], isQuad, pigment, boards[0].Face.Shape), light));
        }
        return slab.Count > 0 && area >= LeastCover * slab.Sum(Area) ? slab : boards;

        Vector3 Mean(Func<LitFace, Vector3> value) =>
            boards.Aggregate(Vector3.Zero, (sum, lit) => sum + value(lit) * Share(lit)) / boards.Sum(Share);

        float Oddness(LitFace lit) =>
            boards.Sum(other => MathF.Sqrt(Vector3.Distance(lit.Face.Pigment.Rgb, other.Face.Pigment.Rgb)) * Area(other));

        // The boards under a roof's shingles lie in its plane too, but in the dark.
        static float Share(LitFace lit) => Area(lit) * (0.001f + MathF.Pow(Openness(lit), 4));
    }

    /// <summary>The convex hull, clockwise seen from outside, with no more vertices than its form needs.</summary>
    static List<Vector3> Outline(Vector3[] points, Vector3 normal)
    {
        var along = Vector3.Cross(normal, MathF.Abs(normal.Y) > 0.9f ? new(0.8f, 0, 0.6f) : new(0.1f, 1, 0.2f));
        var sorted = points.OrderBy(point => Vector3.Dot(point, along)).ToArray();
        List<Vector3> hull = [.. HalfHull(sorted), .. HalfHull(Enumerable.Reverse(sorted))];
        var whole = Enumerable.Range(2, Math.Max(0, hull.Count - 2)).Sum(i => Turn(hull[0], hull[i - 1], hull[i]));
        while (hull.Count > 4)
        {
            var flattest = Enumerable.Range(0, hull.Count).MinBy(LostWithout);
            if (hull.Count <= 6 && LostWithout(flattest) > whole * 0.04f) break;
            hull.RemoveAt(flattest);
        }
        return hull;

        float Turn(Vector3 a, Vector3 b, Vector3 c) => Vector3.Dot(Vector3.Cross(b - a, c - a), normal);

        float LostWithout(int i) => Turn(hull[(i + hull.Count - 1) % hull.Count], hull[i], hull[(i + 1) % hull.Count]);

        IEnumerable<Vector3> HalfHull(IEnumerable<Vector3> inOrder)
        {
            List<Vector3> half = [];
            foreach (var point in inOrder)
            {
                while (half.Count > 1 && Turn(half[^2], half[^1], point) <= 1e-6f) half.RemoveAt(half.Count - 1);
                half.Add(point);
            }
            return half.SkipLast(1);
        }
    }

    static float Area(LitFace lit) => lit.Face.Span.Length() / 2;

    static float Openness(LitFace lit) =>
        (lit.Light.X + lit.Light.Y + lit.Light.Z + (lit.Face.IsQuad ? lit.Light.W : 0)) / lit.Face.VertexCount;
}
