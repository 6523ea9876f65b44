using System.Numerics;

namespace Keel;

/// <param name="Light">How open each vertex lies to the sky, 0 to 1.</param>
readonly record struct LitFace(Face Face, Vector4 Light);

/// <summary>
/// Gives every face its baked light. Long faces are cut where the light changes along them, such as deck boards that run
/// under a house; faces that nobody can see are left out.
/// </summary>
/// <param name="around">Further faces, which only take light away.</param>
sealed class Shading(IReadOnlyList<Face> faces, Face[] around, float floor, Detail detail)
{
    /// <summary>Metres from a corner to the middle.</summary>
    const float WideFace = 1.3f;

    /// <summary>Metres across.</summary>
    const float Strip = 0.03f;

    readonly Occlusion _occlusion = new([.. faces, .. around], floor);

    readonly (int Cuts, float Change, float Length) _cutting = detail switch
    {
        Detail.Full => (3, 0.08f, 0.5f),
        Detail.Low => (3, 0.1f, 0.9f),
        _ => (2, 0.2f, 1.6f),
    };

    /// <summary>Shapes whose upper sides are kept although they are covered: a building site lays them open.</summary>
    public HashSet<int> Decks { get; init; } = [];

    /// <summary>In the order of the faces.</summary>
    public List<LitFace>[] Run()
    {
        var lit = new List<LitFace>[faces.Count];
        Parallel.For(0, faces.Count, i =>
        {
            lit[i] = [];
            if (CanBeSeen(faces[i])) Light(faces[i], lit[i], _cutting.Cuts);
        });
        return lit;
    }

    /// <summary>Nobody looks at what is under the ground or the water, nor up at what lies below knee height.</summary>
    bool CanBeSeen(Face face)
    {
        if (face == default) return false;
        var (normal, centre) = (face.Span.Direction(), face.Center);
        var top = MathF.Max(MathF.Max(face.A.Y, face.B.Y), MathF.Max(face.C.Y, face.D.Y));
        if (top < floor - 0.3f || (normal.Y < -0.6f && top < floor + 1.2f)) return false;
        if (Decks.Contains(face.Shape) && normal.Y > 0.2f) return true;
        if (!_occlusion.IsShutIn(centre, normal)) return true;
        for (var k = 0; k < face.VertexCount; k++)
        {
            // A hillside may have a house on each of its corners and still be seen between them.
            var edge = (face[k] + face[(k + 1) % face.VertexCount]) / 2;
            if (IsOpenNear(face[k]) || IsOpenNear(edge)) return true;
        }
        return false;

        bool IsOpenNear(Vector3 point) => !_occlusion.IsShutIn(Vector3.Lerp(point, centre, 0.1f), normal);
    }

    void Light(Face face, List<LitFace> into, int cuts)
    {
        var (normal, centre) = (face.Span.Direction(), face.Center);
        // Most faces are bevels and other strips: what lies across them sees the same sky.
        var a = Open(face.A);
        var b = AreClose(face.A, face.B) ? a : Open(face.B);
        var c = AreClose(face.B, face.C) ? b : Open(face.C);
        var d = !face.IsQuad ? 0 : AreClose(face.A, face.D) ? a : AreClose(face.C, face.D) ? c : Open(face.D);
        var light = new Vector4(a, b, c, d);
        if (IsBroad(face)) light = WithoutCovered(light);
        if (cuts > 0 && face.IsQuad && TryCut(face, light, normal, out var first, out var second))
        {
            Light(first, into, cuts - 1);
            Light(second, into, cuts - 1);
            return;
        }
        into.Add(new(face, light));

        static bool AreClose(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < Strip * Strip;

        // What hides a vertex alone, a post or a tree, would blacken the whole face: look further in. A wide one takes the mean,
        // for the shade of a corner doesn't reach across it.
        float Open(Vector3 vertex)
        {
            var isWide = Vector3.Distance(vertex, centre) > WideFace;
            var (sum, count) = (0f, 0);
            for (var inward = 0.1f; inward < 0.8f && (isWide || count == 0); inward += 0.25f)
            {
                var open = _occlusion.Openness(Vector3.Lerp(vertex, centre, inward), normal);
                if (open > 0) (sum, count) = (sum + open, count + 1);
            }
            return count == 0 ? 0 : sum / count;
        }
    }

    /// <summary>As hillsides and squares are, not boards.</summary>
    static bool IsBroad(Face face) =>
        MathF.Min(Vector3.Distance(face.A, face.B), Vector3.Distance(face.B, face.C)) > WideFace;

    /// <summary>
    /// A house on a corner hides it whole, but the ground between the houses isn't black: it takes the other corners' light.
    /// </summary>
    static Vector4 WithoutCovered(Vector4 light)
    {
        var (sum, count) = (0f, 0);
        for (var k = 0; k < 4; k++)
            if (light[k] > 0) (sum, count) = (sum + light[k], count + 1);
        for (var k = 0; k < 4 && count > 0; k++)
            if (light[k] == 0) light[k] = sum / count;
        return light;
    }

    /// <summary>Halves a face across its longer way if its middle isn't lit as its ends let expect.</summary>
    bool TryCut(Face face, Vector4 light, Vector3 normal, out Face first, out Face second)
    {
        var isLongFromAToB = Vector3.DistanceSquared(face.A, face.B) > Vector3.DistanceSquared(face.B, face.C);
        if (!isLongFromAToB)
        {
            face = face with { A = face.B, B = face.C, C = face.D, D = face.A };
            light = new(light.Y, light.Z, light.W, light.X);
        }
        var (near, far) = ((face.A + face.B) / 2, (face.C + face.D) / 2);
        first = face with { B = near, C = far };
        second = face with { A = near, D = far };
        if (Vector3.Distance(face.A, face.B) < _cutting.Length * 2) return false;

        var nearChange = _occlusion.Openness(Vector3.Lerp(near, far, 0.1f), normal) - (light.X + light.Y) / 2;
        var farChange = _occlusion.Openness(Vector3.Lerp(far, near, 0.1f), normal) - (light.Z + light.W) / 2;
        return MathF.Max(MathF.Abs(nearChange), MathF.Abs(farChange)) > _cutting.Change;
    }
}
