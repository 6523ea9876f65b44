namespace WrackleGame;

/// <summary>
/// The Voronoi diagram of some sites within a rectangle. Cells that meet share their edge, and edges that meet share their point,
/// as objects. A diagram touches nothing outside itself, so any thread may make one.
/// </summary>
public sealed class Voronoi
{
    readonly Dictionary<ExactCell.Vertex, DiagramPoint> _points = [];
    readonly Dictionary<(int, int), DiagramEdge> _edges = [];

    Voronoi(IReadOnlyList<Vector2> positions, Rect bounds)
    {
        Sites = [.. positions.Select(position => new VoronoiSite(position))];
        var sites = positions.Select(ExactCell.Snap).ToArray();
        var (min, max) = (ExactCell.Snap(bounds.Min), ExactCell.Snap(bounds.Max));
        for (var i = 0; i < sites.Length; i++) Join(i, new ExactCell(sites, i, min, max));
    }

    /// <summary>In the order of their positions.</summary>
    public IReadOnlyList<VoronoiSite> Sites { get; }

    /// <summary>Those between two cells.</summary>
    public IReadOnlyCollection<DiagramEdge> Edges => _edges.Values;

    /// <summary>Each further iteration first moves every site to the middle of its cell, which evens the cells out.</summary>
    public static Voronoi Generate(IReadOnlyList<Vector2> sites, Rect bounds, int iterations = 1)
    {
        var diagram = new Voronoi(sites, bounds);
        for (var i = 1; i < iterations; i++) diagram = new([.. diagram.Sites.Select(site => site.GetCentroid())], bounds);
        return diagram;
    }

    void Join(int index, ExactCell cell)
    {
        var site = Sites[index];
        var points = cell.Sides.Select(side => PointAt(side.Start)).ToList();
        for (var i = 0; i < points.Count; i++)
        {
            var neighbor = cell.Sides[i].Neighbor;
            var edge = new DiagramEdge(points[i], points[(i + 1) % points.Count], site, Sites.GetValueOrNull(neighbor));
            if (edge.Right is not null)
            {
                site.Neighbors.Add(edge.Right);
                var pair = (Math.Min(index, neighbor), Math.Max(index, neighbor));
                if (!_edges.TryAdd(pair, edge)) edge = _edges[pair];
            }
            site.Cell.Add(edge);
        }
        site.ConstructPolygon(points);
    }

    DiagramPoint PointAt(ExactCell.Vertex vertex)
    {
        var key = vertex.Reduced();
        if (!_points.TryGetValue(key, out var point)) _points[key] = point = key.ToPoint();
        return point;
    }
}

public sealed class DiagramPoint(double x, double y)
{
    public double X => x;
    public double Y => y;

    public Vector2 ToVector2() => new((float)x, (float)y);
}

/// <summary>Between two cells; along the rectangle there is none on the right.</summary>
public sealed class DiagramEdge(DiagramPoint start, DiagramPoint end, VoronoiSite left, VoronoiSite? right)
{
    public DiagramPoint Start { get; private set; } = start;
    public DiagramPoint End { get; private set; } = end;
    public VoronoiSite Left => left;
    public VoronoiSite? Right => right;

    public void Flip() => (Start, End) = (End, Start);
}
