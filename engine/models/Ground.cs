using System.Numerics;

namespace Keel;

/// <summary>What one can walk on in a model: outlines cut into triangles. Outlines that share an edge are joined there.</summary>
sealed class Ground
{
    const float SamePoint = 0.01f;

    public List<Vector3> Points { get; } = [];

    public List<int> Triangles { get; } = [];

    /// <summary>ground: [[x, y, z], ...], an outline as seen from above.</summary>
    public void Add(ModelItem item, Matrix4x4 place)
    {
        var outline = item.Vectors("ground").Select(point => Vector3.Transform(point, place)).ToArray();
        if (outline.Length < 3) throw item.Fault("an outline has three vertices or more", "ground");
        foreach (var (i, j, k) in Outlines.Triangles([.. outline.Select(point => new Vector2(point.X, point.Z))]))
        {
            var (a, b, c) = (outline[i], outline[j], outline[k]);
            if (Vector3.Cross(b - a, c - a).Y < 0) (b, c) = (c, b);
            Triangles.AddRange([IndexOf(a), IndexOf(b), IndexOf(c)]);
        }
    }

    int IndexOf(Vector3 point)
    {
        var known = Points.FindIndex(other => Vector3.Distance(point, other) < SamePoint);
        if (known >= 0) return known;
        Points.Add(point);
        return Points.Count - 1;
    }
}
