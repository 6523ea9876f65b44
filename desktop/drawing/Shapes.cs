namespace WrackleDesktop;

/// <summary>Small meshes for things that have none of their own.</summary>
static class Shapes
{
    /// <summary>One by one, about its middle, facing +z.</summary>
    public static readonly Mesh Square = new(
        [Vertex(-0.5f, -0.5f), Vertex(-0.5f, 0.5f), Vertex(0.5f, 0.5f), Vertex(0.5f, -0.5f)], [0, 1, 2, 0, 2, 3]);

    /// <summary>A rough ball, one across: smoke and spray as the town's carvers would make them.</summary>
    public static readonly Mesh Puff = MakePuff();

    static MeshVertex Vertex(float x, float y) => MeshShapes.Vertex(new(x, y, 0), Vector3.UnitZ);

    static Mesh MakePuff()
    {
        // An icosahedron whose vertices don't all lie equally far out.
        const float golden = 1.618034f;
        var dice = new Dice(4);
        var points = new List<Vector3>();
        foreach (var (a, b) in new[] { (-1f, -golden), (1f, -golden), (-1f, golden), (1f, golden) })
            points.AddRange([new(a, b, 0), new(0, a, b), new(b, 0, a)]);
        points = [.. points.Select(point => point.Direction() * dice.Range(0.44f, 0.52f))];

        var vertices = new List<MeshVertex>();
        for (var i = 0; i < points.Count; i++)
            for (var j = i + 1; j < points.Count; j++)
                for (var k = j + 1; k < points.Count; k++)
                {
                    var (a, b, c) = (points[i], points[j], points[k]);
                    if (Vector3.Distance(a, b) > 0.65f || Vector3.Distance(b, c) > 0.65f || Vector3.Distance(a, c) > 0.65f)
                        continue;
                    var normal = Vector3.Cross(b - a, c - a).Direction();
                    if (Vector3.Dot(normal, a) < 0) (b, c, normal) = (c, b, -normal);
                    vertices.AddRange([MeshShapes.Vertex(a, normal), MeshShapes.Vertex(b, normal), MeshShapes.Vertex(c, normal)]);
                }
        return new([.. vertices], [.. Enumerable.Range(0, vertices.Count).Select(i => (uint)i)]);
    }
}
