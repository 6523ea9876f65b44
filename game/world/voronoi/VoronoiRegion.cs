namespace WrackleGame;

/// <summary>An authored region: some cells of a tile's diagram. It has a shape once the tile has given it its cells.</summary>
public sealed class VoronoiRegion : IRegion, IQuestStarter
{
    [Authored] WorldRegionType _region;
    [Authored] PollutionLevels _pollutionLevel;

    /// <summary>Sites come from a seed, so a region is drawn by points: each cell joins the region of the nearest.</summary>
    [Authored] Vector2[] _anchors = [];
    [Authored] QuestProperties? _questProperties;
    [Authored] QuestGiver? _questGiver;
    [Authored] ScenarioTriggerableBase[] _onEnterTriggerables = [];

    readonly List<VoronoiSite> _sites = [];

    public WorldRegionType Type => _region;
    public PollutionLevels PollutionLevel => _pollutionLevel;
    public IReadOnlyList<Vector2> Anchors => _anchors;
    public QuestProperties? QuestToStart => _questProperties;
    public QuestGiver? QuestGiver => _questGiver;
    public IReadOnlyList<ScenarioTriggerableBase> EnterTriggerables => _onEnterTriggerables;
    public IReadOnlyList<VoronoiSite> Sites => _sites;

    /// <summary>The edges that belong to only one of its cells.</summary>
    public List<DiagramEdge> BorderEdges { get; private set; } = [];

    public Rect Bounds { get; private set; }

    public void SetSites(IEnumerable<VoronoiSite> sites)
    {
        _sites.Clear();
        _sites.AddRange(sites.Where(site => site.Polygon is not null));
        Bounds = _sites.Count == 0 ? default : Rect.Around([.. _sites.SelectMany(site => site.Vertices)]);
    }

    /// <summary>Sorted, each edge starts where the one before ends, and only the loop of the first edge is kept.</summary>
    public void UpdateBorderEdges(bool sort)
    {
        BorderEdges.Clear();
        foreach (var edge in _sites.SelectMany(site => site.Cell))
            if (!BorderEdges.Remove(edge)) BorderEdges.Add(edge);
        if (sort) SortBorderEdges();
    }

    public float ReturnSurface() => _sites.Sum(site => site.ComputeSurface());

    public float ReturnOverlap(Polygon2DBase polygon)
    {
        var total = 0f;
        foreach (var site in _sites)
            if (site.Polygon!.Bounds.Overlaps(polygon.Bounds) && site.Polygon.TryGetOverlap(polygon, out var area)) total += area;
        return total;
    }

    public bool ReturnContainsPosition(Vector2 position)
    {
        foreach (var site in _sites)
            if (site.Contains(position)) return true;
        return false;
    }

    public Vector2 ReturnPositionInRegion() => _sites.GetRandom().Position;

    void SortBorderEdges()
    {
        var chain = new List<DiagramEdge>(BorderEdges.Count);
        var edge = BorderEdges.FirstOrDefault();
        while (edge is not null)
        {
            BorderEdges.Remove(edge);
            chain.Add(edge);
            var end = edge.End;
            edge = BorderEdges.Find(next => next.Start == end || next.End == end);
            if (edge?.End == end) edge.Flip();
        }
        BorderEdges = chain;
    }
}
