namespace WrackleGame;

/// <summary>The shape that a thing in the scene has on the water: it follows the markers at its corners.</summary>
public partial class Polygon : Polygon2DBase
{
    /// <summary>The markers, in the order of the outline.</summary>
    [Authored] public List<Transform> Vertices = [];

    Transform? _parent;
    int _seenPose;

    public Polygon() { }

    /// <summary>A shape of given points that follows nothing.</summary>
    public Polygon(params ReadOnlySpan<Vector2> vertices) => Update(vertices);

    /// <summary>A square along the axes.</summary>
    public Polygon(Vector2 center, float halfSize) => Update(
        center + new Vector2(-halfSize, halfSize), center + new Vector2(halfSize),
        center + new Vector2(halfSize, -halfSize), center - new Vector2(halfSize));

    /// <summary>Another polygon's markers, moved and turned.</summary>
    public Polygon(Polygon other, Vector3 position, Quaternion rotation)
    {
        List<Vector2> points = [];
        other.PopulateTransformedVertices(points, position, rotation);
        SetVertices(points);
    }

    /// <summary>Where the parent stood, seen from above, when the shape was last worked out.</summary>
    public Vector2 Position2D { get; private set; }

    /// <summary>A line with the width on each side of it.</summary>
    public static Polygon ReturnFromLine(Vector2 from, Vector2 to, float width)
    {
        var offset = (to - from).ReturnPerpendicularVector().Direction() * width;
        return new(from + offset, to + offset, to - offset, from - offset);
    }

    /// <summary>
    /// Follows the parent from now on, with the markers of the template polygon, else of the provider at or below the parent,
    /// else its own.
    /// </summary>
    public void Initialize(Transform parent, Polygon? prefabPolygon = null)
    {
        var source = prefabPolygon ?? parent.SceneObject.GetInChildren<IPolygonProvider>().OrNull()?.Polygon ?? this;
        Initialize(parent, source.Vertices);
    }

    public void Initialize(Transform parent, List<Transform> vertices)
    {
        (_parent, Vertices) = (parent, vertices);
        Update(false);
    }

    public void SetVertices(List<Transform> vertices)
    {
        Vertices = vertices;
        FastUpdate();
    }

    public void AddVertices(params IEnumerable<Transform> vertices) => SetVertices([.. Vertices, .. vertices]);

    public void SetVertices(List<Vector2> vertices) => Update(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(vertices));

    /// <summary>Takes the points as the outline.</summary>
    public void Update(params ReadOnlySpan<Vector2> vertices) => SetPoints(vertices);

    /// <summary>Works the shape out anew; with the check only when the parent moved or turned since.</summary>
    public void Update(bool checkPosition)
    {
        if (!_parent.Exists() || checkPosition && _parent.Version == _seenPose) return;
        Position2D = _parent.Position.Vector2TopDown();
        _seenPose = _parent.Version;
        FastUpdate();
    }

    /// <summary>Reads the markers again, whether the parent moved or not.</summary>
    public void FastUpdate()
    {
        if (Vertices.Count == 0) return;
        var points = Resize(Vertices.Count);
        for (var i = 0; i < points.Length; i++) points[i] = Vertices[i].Position.Vector2TopDown();
        UpdateShape();
    }

    public override void PopulateVertices(List<Vector2> list)
    {
        if (VertexCount > 0) base.PopulateVertices(list);
        else foreach (var vertex in Vertices) list.Add(vertex.Position.Vector2TopDown());
    }

    /// <summary>Appends where the corners would be after the markers were turned about the origin and moved.</summary>
    public void PopulateTransformedVertices(List<Vector2> list, Vector3 position, Quaternion rotation)
    {
        foreach (var vertex in Vertices)
            list.Add((Vector3.Transform(vertex.Position, rotation) + position).Vector2TopDown());
    }

    /// <summary>How far the outermost marker is from the object that holds the markers.</summary>
    public float ReturnBoundingRadius() => Vertices.Select(vertex => vertex.LocalPosition.Length()).DefaultIfEmpty().Max();

    /// <summary>The distance to the nearest marker.</summary>
    public float ReturnClosestDistance(Vector3 point) =>
        Vertices.Select(vertex => Vector3.Distance(vertex.Position, point)).DefaultIfEmpty(float.MaxValue).Min();
}
