using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Keel;

/// <summary>
/// How much of the sky each place of a model sees. Rays run through a tree of boxes around its triangles, eight abreast.
/// </summary>
sealed class Occlusion
{
    const int Rays = 32;
    const int Abreast = 8;
    const uint AllStopped = 255;
    const float Reach = 1.6f;
    const int LeafSize = 4;

    // Even over the half sphere, denser around its middle; short and long rays mixed, so that what is near counts more.
    static readonly Bundle[] Fan = [.. Enumerable.Range(0, Rays / Abreast).Select(bundle => new Bundle(
        Eight(bundle, (spread, turn, _) => MathF.Cos(turn) * spread),
        Eight(bundle, (spread, turn, _) => MathF.Sin(turn) * spread),
        Eight(bundle, (spread, _, _) => MathF.Sqrt(1 - spread * spread)),
        Eight(bundle, (_, _, i) => Reach * MathF.Sqrt((i * 0.6180340f + 0.3f) % 1))))];

    static readonly Bundle[] LongFan = [.. Fan.Select(rays => rays with { Reach = Vector256.Create(20f) })];

    readonly Triangle[] _triangles;
    readonly List<Node> _nodes = [];
    readonly float _floor;

    /// <param name="floor">The height of the ground the model stands on; it takes light too.</param>
    public Occlusion(IReadOnlyList<Face> faces, float floor)
    {
        _floor = floor;
        var triangles = new List<Triangle>(faces.Count * 2);
        foreach (var face in faces)
        {
            triangles.Add(new(face.A, face.B - face.A, face.C - face.A));
            if (face.IsQuad) triangles.Add(new(face.A, face.C - face.A, face.D - face.A));
        }
        _triangles = [.. triangles];
        if (_triangles.Length > 0) Split(0, _triangles.Length);
    }

    /// <summary>1 under the open sky, 0 where every ray is stopped.</summary>
    public float Openness(Vector3 point, Vector3 normal)
    {
        var turn = new Facing(point, normal);
        var stopped = 0;
        foreach (var rays in Fan) stopped += BitOperations.PopCount(Stopped(turn.Start, turn.Turn(rays)));
        return 1 - stopped / (float)Rays;
    }

    /// <summary>Within a closed hollow, however wide: between a wall and its lining, or in a house that is shut.</summary>
    public bool IsShutIn(Vector3 point, Vector3 normal)
    {
        var turn = new Facing(point, normal);
        foreach (var rays in LongFan)
            if (Stopped(turn.Start, turn.Turn(rays)) != AllStopped) return false;
        return true;
    }

    /// <summary>A bit for each of the eight rays that meets something within its reach.</summary>
    uint Stopped(Vector3 start, in Bundle rays)
    {
        var stopped = start.Y >= _floor
            ? Vector256.LessThan(rays.Y * rays.Reach, Vector256.Create(_floor - start.Y)).ExtractMostSignificantBits()
            : 0;
        var nodes = CollectionsMarshal.AsSpan(_nodes);
        if (nodes.Length == 0) return stopped;

        var (overX, overY, overZ) = (Vector256<float>.One / rays.X, Vector256<float>.One / rays.Y, Vector256<float>.One / rays.Z);
        Span<int> open = stackalloc int[128];
        var count = 1;
        open[0] = 0;
        while (count > 0 && stopped != AllStopped)
        {
            ref readonly var node = ref nodes[open[--count]];
            var (low, high) = (node.Min - start, node.Max - start);
            var (x1, x2) = (overX * low.X, overX * high.X);
            var (y1, y2) = (overY * low.Y, overY * high.Y);
            var (z1, z2) = (overZ * low.Z, overZ * high.Z);
            var enter = Vector256.Max(Vector256.Min(x1, x2), Vector256.Min(y1, y2));
            enter = Vector256.Max(enter, Vector256.Max(Vector256.Min(z1, z2), Vector256<float>.Zero));
            var leave = Vector256.Min(Vector256.Max(x1, x2), Vector256.Max(y1, y2));
            leave = Vector256.Min(leave, Vector256.Min(Vector256.Max(z1, z2), rays.Reach));
            if ((Vector256.LessThanOrEqual(enter, leave).ExtractMostSignificantBits() & ~stopped) == 0) continue;
            if (node.Count == 0)
            {
                open[count++] = node.First;
                open[count++] = node.Second;
                continue;
            }
            for (var i = node.First; i < node.First + node.Count; i++) stopped |= _triangles[i].Hits(start, rays);
        }
        return stopped;
    }

    int Split(int first, int count)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var i = first; i < first + count; i++)
        {
            min = Vector3.Min(min, _triangles[i].Min);
            max = Vector3.Max(max, _triangles[i].Max);
        }
        var index = _nodes.Count;
        _nodes.Add(new(min, max, first, 0, count));
        if (count <= LeafSize) return index;

        var size = max - min;
        var axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        var middles = new float[count];
        for (var i = 0; i < count; i++) middles[i] = _triangles[first + i].Middle[axis];
        middles.AsSpan().Sort(_triangles.AsSpan(first, count));
        var cut = CheapestCut(first, count);
        var left = Split(first, cut);
        var right = Split(first + cut, count - cut);
        _nodes[index] = new(min, max, left, right, 0);
        return index;
    }

    /// <summary>
    /// Where the two boxes together are smallest for what they hold: long boards then don't widen the boxes of small things.
    /// </summary>
    int CheapestCut(int first, int count)
    {
        Span<float> after = count <= 4096 ? stackalloc float[count] : new float[count];
        var bounds = Bounds.Empty;
        for (var i = count - 1; i > 0; i--)
        {
            bounds = bounds.Include(_triangles[first + i].Min).Include(_triangles[first + i].Max);
            after[i] = Surface(bounds) * (count - i);
        }
        bounds = Bounds.Empty;
        var (best, least) = (count / 2, float.MaxValue);
        for (var i = 1; i < count; i++)
        {
            bounds = bounds.Include(_triangles[first + i - 1].Min).Include(_triangles[first + i - 1].Max);
            var cost = Surface(bounds) * i + after[i];
            // Neither side gets less than an eighth, which keeps the tree flat enough for the list of open nodes.
            if (cost < least && i >= count / 8 && i <= count - count / 8) (best, least) = (i, cost);
        }
        return best;

        static float Surface(Bounds box) => box.Size.X * box.Size.Y + box.Size.Y * box.Size.Z + box.Size.Z * box.Size.X;
    }

    static Vector256<float> Eight(int bundle, Func<float, float, int, float> part)
    {
        Span<float> values = stackalloc float[Abreast];
        for (var k = 0; k < Abreast; k++)
        {
            var i = bundle * Abreast + k;
            values[k] = part(MathF.Sqrt((i + 0.5f) / Rays), i * 2.3999632f, i);
        }
        return Vector256.Create<float>(values);
    }

    /// <summary>Turns the fans, which open towards +z, to a surface.</summary>
    readonly struct Facing
    {
        readonly Vector3 _side, _up, _normal;

        public Facing(Vector3 point, Vector3 normal)
        {
            _normal = normal;
            _side = Vector3.Cross(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY).Direction();
            _up = Vector3.Cross(_side, normal);
            Start = point + normal * 0.004f;
        }

        public Vector3 Start { get; }

        public Bundle Turn(in Bundle rays) => rays.Turn(_side, _up, _normal);
    }

    readonly record struct Bundle(Vector256<float> X, Vector256<float> Y, Vector256<float> Z, Vector256<float> Reach)
    {
        public Bundle Turn(Vector3 right, Vector3 up, Vector3 ahead) => new(
            X * right.X + Y * up.X + Z * ahead.X,
            X * right.Y + Y * up.Y + Z * ahead.Y,
            X * right.Z + Y * up.Z + Z * ahead.Z,
            Reach);

        public Vector256<float> Dot(Vector3 other) => X * other.X + Y * other.Y + Z * other.Z;
    }

    /// <summary>With a count: triangles from <paramref name="First"/> on. Without: two further nodes.</summary>
    readonly record struct Node(Vector3 Min, Vector3 Max, int First, int Second, int Count);

    readonly record struct Triangle(Vector3 Vertex, Vector3 EdgeA, Vector3 EdgeB)
    {
        public Vector3 Min => Vector3.Min(Vertex, Vector3.Min(Vertex + EdgeA, Vertex + EdgeB));
        public Vector3 Max => Vector3.Max(Vertex, Vector3.Max(Vertex + EdgeA, Vertex + EdgeB));
        public Vector3 Middle => Vertex + (EdgeA + EdgeB) / 3;

        /// <summary>Where a ray crosses the plane, as parts u and v of the two edges; all rays start at one point.</summary>
        public uint Hits(Vector3 start, in Bundle rays)
        {
            var toStart = start - Vertex;
            var across = Vector3.Cross(toStart, EdgeA);
            var one = Vector256<float>.One / rays.Dot(Vector3.Cross(EdgeB, EdgeA));
            var u = rays.Dot(Vector3.Cross(EdgeB, toStart)) * one;
            var v = rays.Dot(across) * one;
            var distance = Vector256.Create(Vector3.Dot(EdgeB, across)) * one;
            var zero = Vector256<float>.Zero;
            var hit = Vector256.GreaterThanOrEqual(u, zero) & Vector256.GreaterThanOrEqual(v, zero)
                & Vector256.LessThanOrEqual(u + v, Vector256<float>.One)
                & Vector256.GreaterThan(distance, zero) & Vector256.LessThan(distance, rays.Reach);
            return hit.ExtractMostSignificantBits();
        }
    }
}
