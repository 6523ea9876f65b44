namespace WrackleGame;

/// <summary>
/// A flat shape on the water, seen from above. Its overlap tests look for an axis along which two shapes are apart, so they
/// are exact for convex shapes only; others are taken for the space between their sides' lines.
/// </summary>
public abstract partial class Polygon2DBase
{
    /// <summary>A segment's crossing may lie this far outside: the crossing itself is rounded.</summary>
    const float CrossingMargin = 0.01f;

    Vector2[] _points = [];
    Polygon2DLine[] _sides = [];
    Polygon2DProjection[] _projections = [];
    int _axisCount;

    /// <summary>The corners, in order.</summary>
    public ReadOnlySpan<Vector2> Points => _points;

    /// <summary>Side i ends at corner i.</summary>
    public ReadOnlySpan<Polygon2DLine> Sides => _sides;

    /// <summary>
    /// The shape's reach along the normal of each side; parallel sides share one where they are sure to come in pairs.
    /// </summary>
    public ReadOnlySpan<Polygon2DProjection> Projections => _projections.AsSpan(0, _axisCount);

    public Rect Bounds { get; private set; }

    /// <summary>Half the diagonal of the bounds.</summary>
    public float Radius => Bounds.Size.Length() / 2;

    public int VertexCount => _points.Length;

    /// <summary>Whether the outline turns by the same angle at every corner, whatever the lengths of the sides.</summary>
    public bool IsRegular()
    {
        if (_sides.Length < 3) return false;
        var turn = Angles.Between(_sides[^1].Vector, _sides[0].Vector);
        for (var i = 1; i < _sides.Length; i++)
            if (!Angles.Between(_sides[i - 1].Vector, _sides[i].Vector).Near(turn)) return false;
        return true;
    }

    /// <summary>Bounds first, then both shapes' axes. Shapes whose bounds only touch don't overlap.</summary>
    public bool IsOverlapping(Polygon2DBase other, bool includeTolerance = false) =>
        Bounds.Overlaps(other.Bounds)
        && ReturnIsPolygonOverlapping(other._points, includeTolerance)
        && other.ReturnIsPolygonOverlapping(_points, includeTolerance);

    /// <summary>
    /// Only this shape's axes are tried, so points that only another shape's axes keep apart count as overlapping.
    /// </summary>
    public bool ReturnIsPolygonOverlapping(ReadOnlySpan<Vector2> points, bool includeTolerance = false)
    {
        foreach (var projection in Projections)
            if (!projection.ReturnOverlap(points, includeTolerance)) return false;
        return true;
    }

    /// <summary>Tries only this shape's axes on a box along the axes, which tries its own two first.</summary>
    public bool ReturnIsAxisAllignedRectangleOverlapping(Vector2 min, Vector2 max)
    {
        foreach (var projection in Projections)
            if (!projection.ReturnOverlap(min, max)) return false;
        return true;
    }

    /// <summary>
    /// Whether the point lies inside, on a side, or at most the margin away. A shape without sides holds every point.
    /// </summary>
    public bool ReturnPointIsOverlapping(Vector2 point, float marginOffError = 0)
    {
        foreach (var projection in Projections)
            if (!projection.ReturnOverlap(Vector2.Dot(point, projection.Axis), marginOffError)) return false;
        return true;
    }

    /// <summary>
    /// Whether the way from the origin along the direction crosses a side. A way on the same line as a side counts as
    /// crossing it, wherever it lies: paths must not squeeze along a wall.
    /// </summary>
    public bool ReturnIsIntersecting(Vector2 origin, Vector2 direction)
    {
        foreach (var side in _sides)
        {
            var across = direction.Cross(side.Vector);
            var distance = (side.Point - origin).Cross(side.Vector);
            if (across == 0)
            {
                if (distance == 0) return true;
                continue;
            }
            var t = distance / across;
            if (t >= 0 && t <= 1 && ReturnPointIsOverlapping(origin + direction * t, CrossingMargin)) return true;
        }
        return false;
    }

    public Polygon2DProjection GetProjectionOnAxis(Vector2 axis) => Polygon2DProjection.Of(_points, axis);

    /// <summary>Appends the corners to the list.</summary>
    public virtual void PopulateVertices(List<Vector2> list) => list.AddRange(_points);

    protected void SetPoints(ReadOnlySpan<Vector2> points)
    {
        points.CopyTo(Resize(points.Length));
        UpdateShape();
    }

    /// <summary>The corners, to be filled in; then call <see cref="UpdateShape"/>.</summary>
    protected Span<Vector2> Resize(int count)
    {
        if (_points.Length != count)
            (_points, _sides, _projections) = (new Vector2[count], new Polygon2DLine[count], new Polygon2DProjection[count]);
        return _points;
    }

    /// <summary>Works out from the corners what the tests need.</summary>
    protected void UpdateShape()
    {
        Bounds = _points.Length == 0 ? default : Rect.Around(_points);
        for (var i = 0; i < _sides.Length; i++) _sides[i] = new(_points[i == 0 ? ^1 : i - 1], _points[i]);

        // Equal turns and an even number of corners: the second half of the sides runs along the first.
        _axisCount = IsRegular() && _points.Length % 2 == 0 ? _points.Length / 2 : _points.Length;
        for (var i = 0; i < _axisCount; i++) _projections[i] = GetProjectionOnAxis(_sides[i].Normal);
    }
}
