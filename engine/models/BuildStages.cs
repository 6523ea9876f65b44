using System.Numerics;

namespace Keel;

/// <summary>A building site's looks, cut from the finished model by height.</summary>
static class BuildStages
{
    public const int Finished = 4;

    /// <summary>The share of the surface that stands at each stage: the deck, low walls, high walls, half the roof.</summary>
    static readonly float[] Shares = [0.2f, 0.4f, 0.53f, 0.8f];

    // A cut right through a deck would follow the bend of its boards and leave a round hole.
    const float Clearance = 0.06f;

    // What lay in the dark of the finished house is now under the open sky.
    const byte Daylight = 150;

    /// <summary>By surface and not by height alone, or a flagpole would decide how fast the house below it grows.</summary>
    public static float[] Heights(Model model)
    {
        List<(float Height, float Area)> samples = [];
        for (var part = ModelLayout.Body; part < model.Layout.Parts.Length; part++)
        {
            var (mesh, above) = (model.FormsOf(part).Low, model.Layout.PositionOf(part).Y);
            for (var i = 0; i < mesh.Indices.Length; i += 3)
            {
                var (a, b, c) = (At(mesh, i).Position, At(mesh, i + 1).Position, At(mesh, i + 2).Position);
                var area = Vector3.Cross(b - a, c - a).Length();
                // Several samples, since one triangle may reach from a wall's foot to its top.
                foreach (var point in (Vector3[])[a * 4 + b + c, a + b * 4 + c, a + b + c * 4])
                    samples.Add((above + point.Y / 6, area));
            }
        }
        samples.Sort();
        var whole = samples.Sum(sample => sample.Area);
        return [.. Shares.Select(share =>
        {
            var left = whole * share;
            return samples.Find(sample => (left -= sample.Area) <= 0).Height + Clearance;
        })];
    }

    /// <summary>What lies below the height. Walls get a back, since one now looks into them from above.</summary>
    public static Mesh Cut(Mesh mesh, float height)
    {
        List<MeshVertex> vertices = [];
        List<uint> indices = [];
        List<MeshVertex> kept = [];
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            kept.Clear();
            for (var k = 0; k < 3; k++)
            {
                var (start, end) = (At(mesh, i + k), At(mesh, i + (k + 1) % 3));
                if (start.Position.Y <= height) kept.Add(start);
                if (start.Position.Y <= height == end.Position.Y <= height) continue;
                var share = (height - start.Position.Y) / (end.Position.Y - start.Position.Y);
                kept.Add(start with { Position = Vector3.Lerp(start.Position, end.Position, share) });
            }
            if (kept.Count < 3) continue;
            AddPolygon(facing: 1);
            if (MathF.Abs(kept[0].Normal.Y) > 0.5f || kept[0].Finish == Finish.Cloth) continue;
            kept.Reverse();
            AddPolygon(facing: -1);
        }
        return vertices.Count == 0 ? Mesh.Empty : new([.. vertices], [.. indices]);

        void AddPolygon(int facing)
        {
            var first = (uint)vertices.Count;
            foreach (var vertex in kept)
                vertices.Add(vertex with
                {
                    Normal = vertex.Normal * facing,
                    Openness = Math.Max(vertex.Openness, Daylight),
                    // No window glows before somebody has moved in.
                    Finish = Math.Min(vertex.Finish, Finish.Plain),
                });
            for (var k = 2u; k < kept.Count; k++) indices.AddRange([first, first + k - 1, first + k]);
        }
    }

    static MeshVertex At(Mesh mesh, int index) => mesh.Vertices[mesh.Indices[index]];
}
