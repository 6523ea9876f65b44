using System.Numerics;

namespace Keel;

/// <summary>
/// A building site's looks, cut from the finished model. On what floats, the deck is laid first, from the front where the
/// builders stand; then all above it grows by height.
/// </summary>
sealed class BuildStages
{
    public const int Finished = 4;

    // A cut right through a deck would follow the bend of its boards and leave a round hole.
    const float Clearance = 0.06f;
    const float DeckThickness = 0.16f;

    const float TallestSample = 0.5f;

    // What lay in the dark of the finished house is now under the open sky.
    const byte Daylight = 150;

    /// <summary>The share of the surface above the deck that stands at each stage.</summary>
    static readonly float[] Raised = [0.02f, 0.22f, 0.39f, 0.75f];

    /// <summary>The share of the deck that is laid at each stage: under a house, and where the deck is all there is.</summary>
    static readonly float[] LaidFirst = [0.4f, 1, 1, 1], LaidAlone = [0.2f, 0.4f, 0.62f, 0.84f];

    readonly record struct Sample(float Height, float Area, bool LooksUp);

    readonly float _deck;
    readonly float[] _heights;
    readonly float[] _laidFrom;

    public BuildStages(Model model)
    {
        var (samples, bounds) = Measure(model);
        _deck = FindDeck(samples, bounds) ?? float.NegativeInfinity;
        var above = samples.FindAll(sample => sample.Height > _deck + Clearance);
        var isFlat = above.Sum(sample => sample.Area) < samples.Sum(sample => sample.Area) * 0.15f;
        _heights = [.. Raised.Select(share => (isFlat ? _deck : HeightOf(above, share)) + Clearance)];
        _laidFrom = [.. (isFlat ? LaidAlone : LaidFirst).Select(share =>
            share < 1 && float.IsFinite(_deck) ? bounds.Max.Z - bounds.Size.Z * share : float.NegativeInfinity)];
    }

    /// <summary>What stands of a part that rests at the origin. Walls get a back, since one now looks into them.</summary>
    public Mesh Cut(Mesh mesh, Vector3 origin, int stage)
    {
        List<MeshVertex> vertices = [];
        List<uint> indices = [];
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            List<MeshVertex> kept = [At(mesh, i), At(mesh, i + 1), At(mesh, i + 2)];
            var (bottom, top) = (kept.Min(vertex => vertex.Position.Y), kept.Max(vertex => vertex.Position.Y));
            var isBelowDeck = bottom + origin.Y < _deck - DeckThickness || top + origin.Y < _deck - Clearance;
            kept = Clip(kept, point => point.Y + origin.Y - _heights[stage]);
            if (!isBelowDeck) kept = Clip(kept, point => _laidFrom[stage] - point.Z - origin.Z);
            if (kept.Count < 3) continue;
            AddPolygon(kept, facing: 1);
            if (MathF.Abs(kept[0].Normal.Y) > 0.5f || kept[0].Finish == Finish.Cloth) continue;
            kept.Reverse();
            AddPolygon(kept, facing: -1);
        }
        return vertices.Count == 0 ? Mesh.Empty : new([.. vertices], [.. indices]);

        void AddPolygon(List<MeshVertex> polygon, int facing)
        {
            var first = (uint)vertices.Count;
            vertices.AddRange(polygon.Select(vertex => vertex with
            {
                Normal = vertex.Normal * facing,
                Openness = Math.Max(vertex.Openness, Daylight),
                // No window glows before somebody has moved in.
                Finish = Math.Min(vertex.Finish, Finish.Plain),
            }));
            for (var k = 2u; k < polygon.Count; k++) indices.AddRange([first, first + k - 1, first + k]);
        }
    }

    /// <param name="beyond">How far a point lies behind the cutting plane; what is above 0 goes.</param>
    static List<MeshVertex> Clip(List<MeshVertex> polygon, Func<Vector3, float> beyond)
    {
        List<MeshVertex> kept = [];
        foreach (var (i, start) in polygon.Index())
        {
            var end = polygon[(i + 1) % polygon.Count].Position;
            var (here, there) = (beyond(start.Position), beyond(end));
            if (here <= 0) kept.Add(start);
            if (here <= 0 != there <= 0)
                kept.Add(start with { Position = Vector3.Lerp(start.Position, end, here / (here - there)) });
        }
        return kept;
    }

    /// <summary>The model's surface from the bottom up.</summary>
    static (List<Sample>, Bounds) Measure(Model model)
    {
        List<Sample> samples = [];
        var bounds = Bounds.Empty;
        for (var part = ModelLayout.Body; part < model.Layout.Parts.Length; part++)
        {
            var (mesh, origin) = (model.FormsOf(part).Low, model.Layout.PositionOf(part));
            for (var i = 0; i < mesh.Indices.Length; i += 3)
            {
                var (a, b, c) = (At(mesh, i).Position, At(mesh, i + 1).Position, At(mesh, i + 2).Position);
                bounds = bounds.Include(origin + a).Include(origin + b).Include(origin + c);
                Add(origin + a, origin + b, origin + c, looksUp: At(mesh, i).Normal.Y > 0.95f);
            }
        }
        samples.Sort((a, b) => a.Height.CompareTo(b.Height));
        return (samples, bounds);

        // In pieces, since one triangle may reach from a wall's foot to its top.
        void Add(Vector3 a, Vector3 b, Vector3 c, bool looksUp)
        {
            var (ab, bc, ca) = (MathF.Abs(a.Y - b.Y), MathF.Abs(b.Y - c.Y), MathF.Abs(c.Y - a.Y));
            if (ab < bc || ab < ca) Add(b, c, a, looksUp);
            else if (ab < TallestSample)
                samples.Add(new((a.Y + b.Y + c.Y) / 3, Vector3.Cross(b - a, c - a).Length() / 2, looksUp));
            else
            {
                var middle = (a + b) / 2;
                Add(a, middle, c, looksUp);
                Add(middle, b, c, looksUp);
            }
        }
    }

    /// <summary>The level that most floor lies on, if it covers a good part of something that floats.</summary>
    static float? FindDeck(List<Sample> samples, Bounds bounds)
    {
        var level = samples.Where(sample => sample.LooksUp).GroupBy(sample => MathF.Round(sample.Height, 1))
            .MaxBy(level => level.Sum(sample => sample.Area));
        var covers = level?.Sum(sample => sample.Area) > bounds.Size.X * bounds.Size.Z * 0.3f;
        return covers && bounds.Min.Y < -0.1f ? level!.Key : null;
    }

    /// <summary>By surface and not by height alone, or a flagpole would decide how fast the house below it grows.</summary>
    static float HeightOf(List<Sample> samples, float share)
    {
        var left = samples.Sum(sample => sample.Area) * share;
        return samples.Find(sample => (left -= sample.Area) <= 0).Height;
    }

    static MeshVertex At(Mesh mesh, int index) => mesh.Vertices[mesh.Indices[index]];
}
