using System.Numerics;

namespace Keel;

static class Balls
{
    static readonly Vector3[] Vertices = Icosahedron();

    /// <summary>
    /// ball: radius or [width, height, depth] about its middle; n: how often its 20 faces are divided; jit: how rough, for
    /// rocks and bushes.
    /// </summary>
    public static void Build(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("ball", 1, 3);
        var half = size.Length == 3 ? new Vector3(size[0], size[1], size[2]) / 2 : new Vector3(size[0]);
        var rough = item.Number("jit", 0);
        var divisions = item.Whole("n", 1);
        if (sketch.Detail == Detail.Low) divisions = Math.Min(divisions, half.X < 0.25f ? 0 : 1);
        if (sketch.Detail == Detail.Far) divisions = 0;
        var dents = new Dictionary<Vector3, float>();
        var tone = sketch.Paint.Next();

        for (var i = 0; i < Vertices.Length; i += 3) Divide(Vertices[i], Vertices[i + 1], Vertices[i + 2], divisions);

        void Divide(Vector3 a, Vector3 b, Vector3 c, int times)
        {
            if (times == 0)
            {
                sketch.FaceAwayFrom(Vector3.Zero, sketch.Paint.Vary(tone), Place(a), Place(b), Place(c));
                return;
            }
            var (ab, bc, ca) = ((a + b).Direction(), (b + c).Direction(), (c + a).Direction());
            Divide(a, ab, ca, times - 1);
            Divide(ab, b, bc, times - 1);
            Divide(ca, bc, c, times - 1);
            Divide(ab, bc, ca, times - 1);
        }

        Vector3 Place(Vector3 direction)
        {
            // The same vertex gets the same dent in each of its faces.
            if (!dents.TryGetValue(direction, out var dent)) dents[direction] = dent = 1 + rough * 1.6f * sketch.Paint.Sway();
            return direction * half * dent;
        }
    }

    static Vector3[] Icosahedron()
    {
        var golden = (1 + MathF.Sqrt(5)) / 2;
        var vertices = new List<Vector3>();
        foreach (var a in new[] { -1f, 1f })
            foreach (var b in new[] { -golden, golden })
                vertices.AddRange(
                    [new Vector3(0, a, b).Direction(), new Vector3(a, b, 0).Direction(), new Vector3(b, 0, a).Direction()]);

        // Neighbours are the vertices nearest to each other; three that are all neighbours make a face.
        var faces = new List<Vector3>();
        for (var i = 0; i < 12; i++)
            for (var j = i + 1; j < 12; j++)
                for (var k = j + 1; k < 12; k++)
                    if (Near(i, j) && Near(j, k) && Near(k, i)) faces.AddRange([vertices[i], vertices[j], vertices[k]]);
        return [.. faces];

        bool Near(int a, int b) => Vector3.Distance(vertices[a], vertices[b]) < 1.1f;
    }
}
