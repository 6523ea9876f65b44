namespace WrackleGame;

/// <summary>A site of a diagram, with its cell: all that is nearer to it than to any other.</summary>
public sealed class VoronoiSite(Vector2 position)
{
    public Vector2 Position => position;

    /// <summary>Once around it. An edge between two cells is in both, so it may point either way.</summary>
    public List<DiagramEdge> Cell { get; } = [];
    public List<VoronoiSite> Neighbors { get; } = [];

    /// <summary>Clockwise.</summary>
    public Vector2[] Vertices { get; private set; } = [];

    /// <summary>None for a site that gets nothing of the rectangle.</summary>
    public Polygon? Polygon { get; private set; }

    public bool HasEdgesOnBounds => Cell.Exists(edge => edge.Right is null);

    public bool Contains(Vector2 point) =>
        Polygon is { } polygon && polygon.Bounds.Contains(point) && polygon.ReturnPointIsOverlapping(point);

    /// <summary>The average of its vertices.</summary>
    public Vector2 GetCentroid() => Vertices.Length == 0 ? position : Vertices.Average();

    public float ComputeSurface()
    {
        var doubled = 0f;
        for (var i = 2; i < Vertices.Length; i++) doubled += (Vertices[i] - Vertices[0]).Cross(Vertices[i - 1] - Vertices[0]);
        return Math.Abs(doubled) / 2;
    }

    /// <summary>
    /// Appends a fan around its centroid that lies flat on the water, in the colour and with the normal of the look.
    /// </summary>
    public void GenerateMeshTriangles(List<MeshVertex> vertices, List<uint> triangles, MeshVertex look)
    {
        var (center, count) = ((uint)vertices.Count, (uint)Vertices.Length);
        if (count == 0) return;
        vertices.AddRange(Vertices.Prepend(GetCentroid()).Select(point => look with { Position = point.Vector3TopDown(0) }));
        for (var i = 0u; i < count; i++) triangles.AddRange([center, center + 1 + i, center + 1 + (i + 1) % count]);
    }

    internal void ConstructPolygon(List<DiagramPoint> outline)
    {
        Vertices = [.. outline.Select(point => point.ToVector2())];
        if (Vertices.Length > 0) Polygon = new(Vertices);
    }
}
