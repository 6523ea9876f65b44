namespace WrackleGame;

/// <summary>Fills a polygon of the map with a flat mesh.</summary>
public sealed class PolygonMeshRenderer : Component
{
    const float Height = 0.01f;

    /// <summary>By itself the one on this object.</summary>
    [Authored] MeshRenderer? _meshRenderer;

    /// <summary>The vertices are places in the world.</summary>
    [Authored] bool _applyInverseTransformPoint = true;

    public void Initialize(IReadOnlyList<Vector2> vertices, Material? material = null)
    {
        if (!_meshRenderer.Exists()) _meshRenderer = this.GetOrAddComponent<MeshRenderer>();
        _meshRenderer.Mesh = GenerateMesh(vertices);
        if (material is not null) _meshRenderer.Material = material;
    }

    /// <summary>A fan around the polygon's middle, which is the last vertex.</summary>
    public Mesh GenerateMesh(IReadOnlyList<Vector2> polygonVertices)
    {
        var count = (uint)polygonVertices.Count;
        var indices = new List<uint>();
        for (uint i = 0; i < count; i++) indices.AddRange([i, (i + 1) % count, count]);
        return new([.. polygonVertices.Append(polygonVertices.Average()).Select(ToVertex)], [.. indices]);
    }

    MeshVertex ToVertex(Vector2 point)
    {
        var place = point.Vector3TopDown(Height);
        return MeshShapes.Vertex(_applyInverseTransformPoint ? Transform.ToLocal(place) : place, Vector3.UnitY);
    }
}
