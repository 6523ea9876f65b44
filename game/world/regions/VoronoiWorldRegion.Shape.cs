/*
 * Answers questions of shape in the tile's frame and links the region to those around it. The
 * constructor passes its border segments to AddTileBorderEdge, which notes the tile sides they run
 * along and the stretch covered. PopulateNeighbors then links regions that share an edge of the
 * diagram, and SetWorldTile links across the seam by comparing those stretches. PopulateNeighbors
 * has to come first, because it empties the list that both of them fill.
 */
namespace WrackleGame;

// Its area, its border, and who lies beyond that.
public sealed partial class VoronoiWorldRegion
{
    readonly WorldRegionBorderSegment[] _border;

    /// <summary>The stretch that the region covers of each tile side that it touches.</summary>
    readonly Dictionary<CardinalDirectionFlags, RangedFloat> _tileBorderEdges = [];

    public override IReadOnlyList<WorldRegionBorderSegment> Border => _border;

    public CardinalDirectionFlags TileBorders { get; private set; }

    public void PopulateNeighbors(IEnumerable<VoronoiWorldRegion> regions)
    {
        _neighbors.Clear();
        foreach (var other in regions)
        {
            // The bounds are a cheap test before edges are compared; growing them by 1 keeps
            // regions that merely touch.
            if (other == this || !other.TileBounds.Grow(1).Overlaps(TileBounds)) continue;
            // Only this region's segments and list are filled, so the other side learns of the
            // link when the method is called on it.
            foreach (var segment in _border)
                if (segment.SetNeighbor(other)) _neighbors.AddUnique(other);
        }
    }

    /// <summary>Also finds its neighbours across the seam to the tile before.</summary>
    public override void SetWorldTile(WorldTile tile)
    {
        base.SetWorldTile(tile);
        if (tile.Antecede is null || !_tileBorderEdges.TryGetValue(CardinalDirectionFlags.West, out var west)) return;
        foreach (var other in tile.Antecede.Regions.OfType<VoronoiWorldRegion>())
        {
            if (!other._tileBorderEdges.TryGetValue(CardinalDirectionFlags.East, out var east)) continue;
            // Both stretches run along y, and a shared end point is enough: 100 to 300 meets 300
            // to 500, but not 301 to 500.
            if (east.Maximum < west.Minimum || east.Minimum > west.Maximum) continue;
            _neighbors.AddUnique(other);
            other._neighbors.AddUnique(this);
        }
    }

    public void RemoveNeighborsIn(WorldTile? tile) => _neighbors.RemoveAll(other => other.WorldTile == tile);

    public override float ReturnSurface() => _data.ReturnSurface();

    public override float ReturnOverlap(Polygon2DBase polygon) => _data.ReturnOverlap(polygon);

    public override bool ReturnContainsTilePosition(Vector2 position) => _data.ReturnContainsPosition(position);

    public override bool TryReturnDistanceToBorder(out float distance, Vector2 position, float margin)
    {
        var toBorder = ReturnDistanceToBorder(position, out _);
        // Positive inside and negative outside before the margin is added: with a margin of 50, a
        // place 30 outside gives 20 and true, one 60 outside gives -10 and false.
        distance = margin + (ReturnContainsTilePosition(position) ? toBorder : -toBorder);
        return distance >= 0;
    }

    /// <summary>Only within the fog's margin of a segment; elsewhere the answer is vast.</summary>
    public float ReturnDistanceToBorder(Vector2 position, out Vector2 projection)
    {
        projection = Vector2.Zero;
        var shortest = _border.Length == 0 ? 0 : float.MaxValue;
        foreach (var segment in _border)
        {
            if (!segment.MarginRect.Contains(position)) continue;
            var foot = segment.Line.ReturnProjection(position);
            var distance = foot.DistanceToSquared(position);
            if (distance < shortest) (shortest, projection) = (distance, foot);
        }
        // Squares are compared in the loop and the root is taken once. When no segment is near, it
        // is the root of float.MaxValue, about 1.8e19, and the projection stays zero.
        return MathF.Sqrt(shortest);
    }

    void AddTileBorderEdge(Vector2 start, Vector2 end, Rect tileBounds)
    {
        var side = ReturnTileBorder(start, end, tileBounds);
        if (side == CardinalDirectionFlags.None) return;
        TileBorders |= side;
        var (from, to) = side is CardinalDirectionFlags.North or CardinalDirectionFlags.South
            ? (start.X, end.X)
            : (start.Y, end.Y);
        // A new side starts from the segment's own end, as a start at 0 would stretch the range to
        // the corner. Segments 40 to 10 and 40 to 70 merge into 10 to 70.
        var known = _tileBorderEdges.GetValueOrDefault(side, new(from, from));
        _tileBorderEdges[side] = new(Math.Min(known.Minimum, Math.Min(from, to)), Math.Max(known.Maximum, Math.Max(from, to)));
    }

    /// <summary>
    /// Both ends have to lie on the same side, so an edge that only runs into the tile's border
    /// counts as None.
    /// </summary>
    static CardinalDirectionFlags ReturnTileBorder(Vector2 start, Vector2 end, Rect tile) =>
        start.Y.Near(tile.Max.Y) && end.Y.Near(tile.Max.Y) ? CardinalDirectionFlags.North
        : start.X.Near(tile.Max.X) && end.X.Near(tile.Max.X) ? CardinalDirectionFlags.East
        : start.Y.Near(tile.Y) && end.Y.Near(tile.Y) ? CardinalDirectionFlags.South
        : start.X.Near(tile.X) && end.X.Near(tile.X) ? CardinalDirectionFlags.West
        : CardinalDirectionFlags.None;
}
