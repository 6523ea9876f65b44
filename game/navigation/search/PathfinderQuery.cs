namespace WrackleGame;

/// <summary>The A* search for one navigator's way to one target, over water and decks at once.</summary>
public sealed class PathfinderQuery : PathfindingQueryBase
{
    /// <summary>Steps without getting closer, after which a boat asks whether its target is shut in.</summary>
    const int Patience = 500;

    /// <summary>In cells. More water than this round a target is taken for the open sea.</summary>
    const int LargestPool = 4000;

    static readonly PerProcess<ObjectPool<PathfinderQuery>> InstancePool = new(() => new(() => new()));

    /// <summary>Closing any of them ends the search: the target's node, and the cells in the target's range.</summary>
    readonly HashSet<int> _endNodes = [];
    readonly List<PathfindingNode> _way = [];

    /// <summary>The water that is known to join the end nodes; at first only they.</summary>
    readonly List<PathfindingNode> _poolCells = [];
    readonly List<PathfindingNode> _poolNeighbors = [];
    readonly HashSet<int> _poolIds = [];
    PathfindingNodeData? _startNodeData, _targetNodeData, _closestNodeData;
    int _closestNodeItterations, _closestNodeItterationMax;
    bool _mayBeShutIn;

    public PathfinderPath PathfinderPath { get; private set; } = null!;

    public Navigator Navigator => PathfinderPath.Navigator;

    public ITarget Target => PathfinderPath.Target;

    public PathfindingNode? StartNode { get; private set; }

    public PathfindingNode? TargetNode { get; private set; }

    public static PathfinderQuery Get(PathfinderPath path)
    {
        var query = InstancePool.Value.Get()!;
        query.PathfinderPath = path;
        return query;
    }

    public override bool Execute(int index, bool async)
    {
        StartNode = Navigator.ReturnPathfindingNode(Navigator);
        TargetNode = Target.ReturnPathfindingNode(Navigator);
        if (StartNode is null || TargetNode is null)
        {
            if (StartNode is null) Log.Info($"[Pathfinder] No valid starting node found for {Navigator}.", Navigator);
            if (TargetNode is null) Log.Info($"[Pathfinder] No valid target node found for {Target}.", Target.SceneObject);
            PathfinderPath.NoPathFound = true;
            return SettleWithoutSearch();
        }
        if (CanNavigateByLineOfSight(StartNode, TargetNode)) return SettleWithoutSearch();
        if (!TryBegin(index, StartNode, out _startNodeData)) return false;

        FindEndNodes(TargetNode);
        (_closestNodeData, _targetNodeData, _closestNodeItterations) = (_startNodeData, null, 0);
        var townWidth = 2 * GameSettings.Instance!.GameplaySettings.ConstructionRadius;
        _closestNodeItterationMax = townWidth * townWidth;
        // Who may stop short wants the closest place, and who can climb out of the water isn't held up by decks.
        _mayBeShutIn = !Navigator.AllowIncompletePath && Navigator.TargetGraphType == Graph.Type.WaterSurface;
        PathfinderPath.SetState(NavigatorPathState.Processing);
        Run(async);
        return true;
    }

    public override bool ProcessNextNode()
    {
        if (_mayBeShutIn && _closestNodeItterations >= Patience)
        {
            _mayBeShutIn = false;
            if (IsTargetShutIn()) return false;
        }
        // So long without getting closer: the target can't be reached.
        if (_closestNodeItterations >= _closestNodeItterationMax || !TryCloseBest(out var current)) return false;
        if (_endNodes.Contains(current.Node.Id))
        {
            (_targetNodeData, PathFound) = (current, true);
            return false;
        }
        var navigator = Navigator;
        foreach (var neighbor in NeighborsOf(current)) Visit(neighbor, current, navigator);

        var isCloser = current.HCost < _closestNodeData!.HCost || _closestNodeData == _startNodeData;
        if (isCloser) (_closestNodeData, _closestNodeItterations) = (current, 0);
        else _closestNodeItterations++;
        return true;
    }

    public override void VessaCompletedCallback()
    {
        // The navigator may have stopped, or gone with its scene, while the worker searched.
        if (PathfinderPath.State == NavigatorPathState.Processing && Navigator.Exists()) WritePath();
        base.VessaCompletedCallback();
        Return();
    }

    protected override void ReturnToPool()
    {
        _way.Clear();
        _poolCells.Clear();
        _poolNeighbors.Clear();
        (PathfinderPath, StartNode, TargetNode) = (null!, null, null);
        InstancePool.Value.Return(this);
    }

    bool SettleWithoutSearch()
    {
        PathfinderPath.SetState(NavigatorPathState.Processed);
        Complete();
        Return();
        return true;
    }

    /// <summary>On open water a straight line does, and no worker is needed.</summary>
    bool CanNavigateByLineOfSight(PathfindingNode startNode, PathfindingNode targetNode)
    {
        if (!startNode.IsGridNode || targetNode.Graph != startNode.Graph || !Navigator.IsOnGraph(startNode.Graph)) return false;
        var (origin, way) = (startNode.RootPosition, targetNode.RootPosition - startNode.RootPosition);
        foreach (var obstacle in Obstacle.AllObstacles)
        {
            if (obstacle == Target || !Graph.TypesMatch(obstacle.ObstacleGraphType, Target.GraphType)) continue;
            if (obstacle.ReturnIsLineIntersecting(origin, way, Navigator.Width)) return false;
        }
        return true;
    }

    void FindEndNodes(PathfindingNode targetNode)
    {
        _endNodes.Clear();
        _poolCells.Clear();
        AddEndNode(targetNode);
        if (targetNode is not GridNode { Graph: var grid }) return;
        var center = Target.ReturnPosition();
        using var cells = ListPool<GridNode>.Get();
        grid.PopulateNeighborhood(center.X, center.Z, (int)MathF.Ceiling(Target.Range), cells);
        foreach (var cell in cells) AddEndNode(cell);
    }

    void AddEndNode(PathfindingNode node)
    {
        if (node.CanFitNavigator(Navigator) && _endNodes.Add(node.Id)) _poolCells.Add(node);
    }

    /// <summary>
    /// Floods the water from the target's side. Debris between the town's decks lies in a small pool, or where no boat fits at
    /// all, and the search from outside would comb the whole sea to learn that.
    /// </summary>
    bool IsTargetShutIn()
    {
        var navigator = Navigator;
        _poolIds.Clear();
        _poolIds.UnionWith(_endNodes);
        for (var i = 0; i < _poolCells.Count; i++)
        {
            if (_poolCells.Count > LargestPool || TryReturnNodeData(_poolCells[i], out _)) return false;
            _poolNeighbors.Clear();
            _poolCells[i].PopulateNeighbors(_poolNeighbors);
            foreach (var neighbor in _poolNeighbors)
                if (CanEnter(neighbor, navigator) && _poolIds.Add(neighbor.Id)) _poolCells.Add(neighbor);
        }
        return true;
    }

    static bool CanEnter(PathfindingNode node, Navigator navigator) =>
        !node.IsBlocked && node.Graph.TypesMatch(navigator.TargetGraphType) && node.CanFitNavigator(navigator);

    void Visit(PathfindingNode neighbor, PathfindingNodeData current, Navigator navigator)
    {
        if (TryReturnNodeData(neighbor, out var record))
        {
            // No step is free, so most known neighbours need no new sum.
            if (record.GCost > current.GCost) Improve(record, current, record.ReturnGCost(current, navigator));
            return;
        }
        if (!CanEnter(neighbor, navigator)) return;
        record = AddRecord(neighbor);
        Open(record, current, record.ReturnGCost(current, navigator), record.ReturnHCost(TargetNode!, navigator));
    }

    void WritePath()
    {
        if (!PathFound)
            Log.Info($"Incomplete path found... Navigator: {Navigator} -> Target: {Target}. "
                + $"Closed node count: {NodeCount}. Open node count: {OpenNodeCount}", Navigator);
        var end = _targetNodeData ?? (Navigator.AllowIncompletePath ? _closestNodeData : null);
        if (end is null) PathfinderPath.NoPathFound = true;
        else if (TryRetracePath(end, _way)) PathfinderPath.SetNodes(_way, incompletePath: !PathFound);
        else
        {
            Log.Error($"Looping path found... Navigator: {Navigator} -> Target: {Target}", Navigator);
            PathfinderPath.NoPathFound = true;
        }
        PathfinderPath.SetState(NavigatorPathState.Processed);
    }
}
