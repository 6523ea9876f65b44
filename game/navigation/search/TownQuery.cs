namespace WrackleGame;

/// <summary>The shortest way between two things of the town, over decks only and for nobody in particular.</summary>
public sealed class TownQuery : PathfindingQueryBase
{
    static readonly PerProcess<ObjectPool<TownQuery>> InstancePool = new(() => new(() => new()));

    readonly List<PathfindingNode> _path = [];
    PathfindingNode? _targetNode;

    public IPathfindingNodeProvider From { get; private set; } = null!;

    public IPathfindingNodeProvider To { get; private set; } = null!;

    /// <summary>Both ends included; empty without a way. Read it when the query completes, and keep a copy.</summary>
    public IReadOnlyList<PathfindingNode> Path => _path;

    /// <summary>Raised once, unless an end has no node: such a query ends without a search.</summary>
    public Signal<TownQuery> CompletedEvent { get; } = new();

    public static TownQuery Get(IPathfindingNodeProvider from, IPathfindingNodeProvider to)
    {
        var query = InstancePool.Value.Get()!;
        (query.From, query.To, query.IsExecuting) = (from, to, true);
        return query;
    }

    public override bool Execute(int index, bool async)
    {
        var startNode = NodeOf(From);
        _targetNode = NodeOf(To);
        if (startNode is null || _targetNode is null)
        {
            Complete();
            return true;
        }
        if (!TryBegin(index, startNode, out _)) return false;
        Run(async);
        return true;
    }

    public override bool ProcessNextNode()
    {
        if (!TryCloseBest(out var current)) return false;
        if (current.Node == _targetNode)
        {
            PathFound = TryRetracePath(current, _path);
            return false;
        }
        foreach (var neighbor in NeighborsOf(current))
        {
            if (neighbor.IsGridNode || neighbor.IsBlocked || IsClosed(neighbor)) continue;
            var gCost = current.GCost + Vector3.Distance(current.RootPosition, neighbor.RootPosition);
            if (TryReturnNodeData(neighbor, out var record)) Improve(record, current, gCost);
            else Open(AddRecord(neighbor), current, gCost, Vector3.Distance(neighbor.RootPosition, _targetNode!.RootPosition));
        }
        return true;
    }

    public override void VessaCompletedCallback()
    {
        base.VessaCompletedCallback();
        CompletedEvent.Raise(this);
        Return();
    }

    protected override void ReturnToPool()
    {
        CompletedEvent.Clear();
        _path.Clear();
        (From, To, _targetNode) = (null!, null!, null);
        InstancePool.Value.Return(this);
    }

    /// <summary>An end may have been destroyed while the query waited for a slot.</summary>
    static PathfindingNode? NodeOf(IPathfindingNodeProvider end) =>
        end is IAlive { IsAlive: false } ? null : end.ReturnPathfindingNode(null);
}
