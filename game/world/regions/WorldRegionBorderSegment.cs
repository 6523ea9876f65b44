namespace WrackleGame;

/// <summary>One straight piece of a region's border, in the tile's frame.</summary>
public sealed class WorldRegionBorderSegment
{
    public WorldRegionBorderSegment(DiagramEdge edge, IWorldRegion region, IReadOnlyList<VoronoiSite> sites, float margin)
    {
        (Edge, Region, Flags) = (edge, region, region.TypeFlags);
        Site = sites.Find(site => site.Cell.Contains(edge));
        End = edge.End.ToVector2();
        Line = new(edge.Start.ToVector2(), End);
        MarginRect = Line.ReturnMarginRect(margin);
    }

    public IWorldRegion Region { get; }

    /// <summary>On the other side; none along the tile's edge.</summary>
    public IWorldRegion? Neighbor { get; private set; }
    public DiagramEdge Edge { get; }
    public VoronoiSite? Site { get; }
    public Polygon2DLine Line { get; }
    public Vector2 Start => Line.Point;
    public Vector2 End { get; }

    /// <summary>The types on both sides.</summary>
    public WorldRegionTypeFlags Flags { get; private set; }
    public Rect MarginRect { get; }

    /// <summary>False when that region doesn't lie on the other side.</summary>
    public bool SetNeighbor(IWorldRegion worldRegion)
    {
        if (!worldRegion.Border.Any(segment => segment.Edge == Edge)) return false;
        Neighbor = worldRegion;
        Flags |= worldRegion.TypeFlags;
        return true;
    }
}
