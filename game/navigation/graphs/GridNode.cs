/*
 * Gives one water cell an identity for path searches, while its obstacle count and clearance stay
 * in the grid's flat arrays and are read there through the id. The grid tests the cell against an
 * obstacle's polygon, raises its count and lists it for a later release. Clearance decides whether
 * a navigator fits and what the cell costs it.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One cell of the water. Its blocking and clearance are kept by the grid, under the node's id.</summary>
public sealed class GridNode : PathfindingNode
{
    const int CLEARANCE_PENALTY = 30;
    /// <summary>
    /// One missing cell of required clearance weighs as much as a hundred of preferred clearance.
    /// </summary>
    const int TooNarrowPenalty = 3000;

    readonly Grid _grid;

    internal GridNode(Grid grid, int cell, Vector2 center) : base(cell) => (_grid, Center) = (grid, center);

    public Vector2 Center { get; }

    public byte Clearance => _grid.ClearanceOf(Id);

    public override Grid Graph => _grid;

    public override bool IsGridNode => true;

    public override bool IsBlocked => _grid.IsBlocked(Id);

    public override float Diameter => 1;

    public override Vector3 RootPosition => Center.Vector3TopDown(_grid.Height);

    public override Vector2 RootPosition2D => Center;

    public void IncreaseObstacleCount()
    {
        // Obstacles may overlap on a cell, so only the step from 0 to 1 blocks it and is reported.
        if (++_grid.ObstacleCountOf(Id) == 1) PathfindingEvent.AddUpdatedPathfindingNode(this);
    }

    public void DecreaseObstacleCount()
    {
        // Needs an earlier increase to undo; the cell stays blocked until the last obstacle lets
        // go.
        if (--_grid.ObstacleCountOf(Id) == 0) PathfindingEvent.AddUpdatedPathfindingNode(this);
    }

    public override void PopulateNeighbors(List<PathfindingNode> list)
    {
        base.PopulateNeighbors(list);
        // Surrounding cells are worked out from the position, not stored as links.
        _grid.PopulateNeighbors(this, list);
    }

    public override bool CanFitNavigator(INavigator navigator) => Clearance >= navigator.RequiredClearance;

    /// <summary>What it costs the navigator to squeeze in; 0 where it fits.</summary>
    public int ReturnClearancePenalty(INavigator navigator) =>
        Math.Max(navigator.RequiredClearance - Clearance, 0) * TooNarrowPenalty;

    /// <summary>
    /// With 3 required and 5 preferred, clearance 5 costs nothing, 4 costs 30 and 2 costs 3000.
    /// </summary>
    public override int ReturnPenalty(INavigator navigator)
    {
        if (Clearance == Grid.OpenWater || Clearance >= navigator.PreferredClearance) return 0;
        return CanFitNavigator(navigator)
            ? (navigator.PreferredClearance - Clearance) * CLEARANCE_PENALTY
            : ReturnClearancePenalty(navigator);
    }

    /// <summary>Touching counts.</summary>
    public bool ReturnIsPolygonOverlapping(Polygon polygon)
    {
        var (min, max) = (Center - GraphBase.NodeSize / 2, Center + GraphBase.NodeSize / 2);
        var bounds = polygon.Bounds;
        return bounds.Min.X <= max.X && bounds.Max.X >= min.X && bounds.Min.Y <= max.Y && bounds.Max.Y >= min.Y
            && polygon.ReturnIsAxisAllignedRectangleOverlapping(min, max);
    }

    /// <summary>The nearest cell with so much room, at most so many cells away.</summary>
    public bool TryReturnClosedNodeWithClearance([NotNullWhen(true)] out GridNode? node, byte clearance, int range)
    {
        using var around = ListPool<GridNode>.Get();
        _grid.PopulateNeighborhood(Center.X, Center.Y, range, around);
        // The node's own cell is a candidate too and wins at distance 0 if it has the room; MinBy
        // gives null when no cell has.
        node = around.Where(cell => cell.Clearance >= clearance).MinBy(cell => cell.Center.DistanceToSquared(Center));
        return node is not null;
    }

    public override string ToString() => $"Cell {Center}";
}
