namespace WrackleGame;

/// <summary>One convex piece of an obstacle: it blocks the cells under it and keeps the clearance of those around it.</summary>
public sealed class PathfindingPolygon : Polygon
{
    static readonly PerScene<List<PathfindingPolygon>> AllPathfindingPolygons = new(() => []);

    readonly Obstacle _obstacle;
    /// <summary>Only for a shape that has no corner markers to follow.</summary>
    readonly Vector2[]? _localPoints;
    List<GridNode> _blockedNodes = [], _releasedNodes = [];
    GridNode? _clearanceCenter;
    int _clearanceDistance;
    Rect _clearanceRect, _lastBounds;

    public PathfindingPolygon(Obstacle obstacle, Polygon template) : this(obstacle) => Initialize(obstacle.Transform, template);

    /// <summary>The shape's points lie in the obstacle's own space.</summary>
    public PathfindingPolygon(Obstacle obstacle, Vector2Polygon shape) : this(obstacle)
    {
        _localPoints = shape.Vertices;
        FollowObstacle();
    }

    PathfindingPolygon(Obstacle obstacle)
    {
        _obstacle = obstacle;
        AllPathfindingPolygons.Value.Add(this);
    }

    static Grid? Water => GameManager.GraphManager?.WaterSurfaceGraph is { WasDisposed: false } grid ? grid : null;

    /// <summary>Blocks the water where the obstacle is now.</summary>
    public void UpdateGraphs()
    {
        FollowObstacle();
        if (Water is not { } grid) return;

        // The new cells are blocked before the old ones are freed, or a running search could slip through in between.
        (_blockedNodes, _releasedNodes) = (_releasedNodes, _blockedNodes);
        if (grid.TypesMatch(_obstacle.ObstacleGraphType)) grid.UpdateBlockedNodes(this, Bounds, _blockedNodes);
        Release(_releasedNodes);

        ClearClearance();
        SetClearance(Bounds);
    }

    /// <summary>Frees its cells and their clearance until the next update.</summary>
    public void Clear()
    {
        Release(_blockedNodes);
        ClearClearance();
    }

    /// <summary>Leaves for good. The clearance that it shared with its neighbours is worked out again from theirs.</summary>
    public void OnDestroy()
    {
        var others = AllPathfindingPolygons.Value;
        others.Remove(this);
        if (Water is null) return;
        Clear();
        foreach (var other in others)
            if (other._clearanceCenter is not null && other._clearanceRect.Overlaps(_clearanceRect)) other.ResetClearance();
    }

    static void Release(List<GridNode> cells)
    {
        foreach (var cell in cells) cell.DecreaseObstacleCount();
        cells.Clear();
    }

    void FollowObstacle()
    {
        if (_localPoints is null)
        {
            Update(checkPosition: true);
            return;
        }
        var points = Resize(_localPoints.Length);
        for (var i = 0; i < points.Length; i++)
            points[i] = _obstacle.Transform.ToWorld(_localPoints[i].Vector3TopDown(0)).Vector2TopDown();
        UpdateShape();
    }

    void ResetClearance() => SetClearance(_lastBounds);

    void SetClearance(Rect bounds)
    {
        if (Water is not { } grid) return;
        var distance = (int)MathF.Ceiling(MathF.Max(bounds.Width, bounds.Height) / 2) + _obstacle.ClearanceRange;
        var center = bounds.Center;
        (_clearanceCenter, _clearanceDistance, _lastBounds) = (grid.ReturnNode(center), distance, bounds);
        _clearanceRect = new(Vector2.Round(center) - new Vector2(distance), new Vector2(2 * distance + 1));
        grid.SetClearance(_clearanceCenter, distance);
    }

    void ClearClearance()
    {
        _clearanceCenter?.Graph.ResetClearance(_clearanceCenter, _clearanceDistance);
        _clearanceCenter = null;
    }
}
