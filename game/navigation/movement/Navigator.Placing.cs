namespace WrackleGame;

// The node it stands on, and the parent that carries it there.
public sealed partial class Navigator
{
    bool _parentNodeDisposed;

    /// <summary>The node it reached last.</summary>
    public PathfindingNode? CurrentNode { get; private set; }

    public GraphBase? CurrentGraph => CurrentNode?.Graph;

    /// <summary>The place on a deck where it stands and waits.</summary>
    public HierarchicalNode? IdleNode { get; private set; }

    protected override void OnLateFrame()
    {
        if (!_parentNodeDisposed) return;
        _parentNodeDisposed = false;
        UpdateTerrain(TerrainType.OutOfBounds);
    }

    public bool IsOnGraph(Graph.Type graphType) => CurrentGraph?.TypesMatch(graphType) ?? false;

    public bool IsOnGraph(GraphBase graph) => CurrentGraph == graph;

    /// <summary>The node of its current graph that it stands on now, whoever asks.</summary>
    public override PathfindingNode? ReturnPathfindingNode(Navigator? navigator)
    {
        var node = CurrentGraph?.ReturnNode(this, this, AnyDepth, onlyUnblocked: true, hasLineOfSight: true);
        // Between two far places, or at a building's edge, none may be in range: the one it came from still leads on.
        if (node is null && CurrentNode is HierarchicalNode { IsRemoved: false }) node = CurrentNode;
        if (node is { IsOutOfBounds: true }) UpdateTerrain(TerrainType.OutOfBounds);
        return node;
    }

    /// <summary>Puts it on the node; on the water at the given position, unless that is zero.</summary>
    public void AttachToNode(PathfindingNode? node, Vector3 position = default)
    {
        if (node is null)
        {
            Log.Warning("No node given to attach to. Moved to out of bounds terrain.", this);
            UpdateTerrain(TerrainType.OutOfBounds);
            return;
        }
        _activeTransition = null;
        node.UpdateRootPosition();
        var keepsPosition = node.IsGridNode && !position.Near(Vector3.Zero);
        Transform.Position = keepsPosition ? position.SetY(node.Graph.Height) : node.RootPosition;
        BeginIdling(node);
        UpdateGraph(node, updateParent: true);
        // What is left of its way starts somewhere else.
        if (Path is { State: NavigatorPathState.Navigating }) Path.Recalculate();
    }

    /// <summary>Puts it on the nearest place of the target; false when that has none on the decks.</summary>
    public bool AttachToTarget(Target target)
    {
        if (target.PrimaryMarker.OrNull()?.Node is null)
        {
            Log.Warning("No node given to attach to.", target);
            return false;
        }
        AttachToNode(target.ReturnPlaceFor(this));
        return true;
    }

    /// <summary>Puts it on the nearest place of the decks; false when none is within a step.</summary>
    public bool TryAttachToDeckUnderfoot()
    {
        var decks = GameManager.GraphManager?.ConstructionGraph;
        if (decks?.ReturnNode(this, this, AnyDepth, onlyUnblocked: true, hasLineOfSight: true) is not { } place) return false;
        AttachToNode(place);
        return true;
    }

    /// <summary>Puts it at the position on the nearest free node, or on the obstacle that lies there.</summary>
    public void PlaceAt(Vector3 position, bool placeOnObstacle = false)
    {
        if (placeOnObstacle && FindObstacleAt(position) is { } obstacle)
        {
            if (!(TargetGraphType & obstacle.TargetGraphType).HasFlag(Graph.Type.Constructions))
                Log.Error($"Needs additional code to place navigator the position of {position} that's blocked by {obstacle}",
                    this);
            AttachToTarget(obstacle);
            return;
        }
        if (!position.Near(Vector3.Zero)) Transform.Position = position;
        AttachToNode(GameManager.GraphManager?.ReturnNode(this, this, AnyDepth, onlyUnblocked: true), position);
    }

    public void UpdateGraph(PathfindingNode? node, bool updateParent)
    {
        if (node is null) return;
        CurrentNode = node;
        _parentNodeDisposed = false;
        UpdateTerrain(node.Graph.TerrainType);
        if (updateParent) UpdateParent();
    }

    /// <summary>Hangs it under what it stands on, so that it rides the waves with that.</summary>
    public void UpdateParent()
    {
        if (CurrentNode is not null) Transform.SetParent(CurrentNode.GetAgentParent());
    }

    public void BeginIdling(PathfindingNode? node)
    {
        StopIdling();
        if (node is not HierarchicalNode place || !place.Marker.Exists()) return;
        IdleNode = place;
        if (_agent.Exists()) place.Marker.SetIdlingAgent(_agent);
    }

    public void StopIdling()
    {
        if (_agent.Exists()) IdleNode?.Marker.OrNull()?.RemoveIdlingAgent(_agent);
        IdleNode = null;
    }

    /// <summary>The place is gone, as that of a lamp which is taken down. Whoever stood there counts as next to it.</summary>
    public void LeavePlace(HierarchicalNode place, HierarchicalNode deck)
    {
        if (CurrentNode == place) CurrentNode = deck.ReturnClosestNode(Position);
    }

    /// <summary>The deck under it is being taken away; it must not go with it.</summary>
    public void OnParentNodeDisposed()
    {
        Transform.SetParent(null);
        _parentNodeDisposed = true;
    }

    [OnlyAlive]
    Obstacle? FindObstacleAt(Vector3 position) => Obstacle.AllObstacles.Find(obstacle =>
        obstacle.Exists()
        && Graph.TypesMatch(obstacle.ObstacleGraphType, TargetGraphType)
        && obstacle.Position.IsInRange(position, Radius + obstacle.Radius));
}
