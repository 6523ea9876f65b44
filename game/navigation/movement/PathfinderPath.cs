using System.Diagnostics.CodeAnalysis;
using static WrackleGame.NavigatorPathState;

namespace WrackleGame;

/// <summary>A way over water and decks. While it is followed, a change to any of its nodes has it searched again.</summary>
public sealed class PathfinderPath(Navigator navigator, ITarget target) : NavigatorPathBase(navigator, target)
{
    readonly List<PathfindingNode> _nodes = [];

    /// <summary>What is left of the way, the next node first. Empty where a straight line leads to the target.</summary>
    public IReadOnlyList<PathfindingNode> Nodes => _nodes;

    public override int Length => _nodes.Count;

    public void SetNodes(List<PathfindingNode> nodes, bool incompletePath)
    {
        ClearNodes();
        _nodes.AddRange(nodes);
        IncompletePath = incompletePath;
        foreach (var node in _nodes) node.SubscribeDisposedListener(Navigator);
    }

    public void RemoveNode(PathfindingNode node)
    {
        if (_nodes.Remove(node)) node.UnsubscribeDisposedListener(Navigator);
    }

    public override void ClearNodes()
    {
        foreach (var node in _nodes) node.UnsubscribeDisposedListener(Navigator);
        _nodes.Clear();
    }

    /// <summary>Whether the graphs changed under the way while it was being searched, when nobody listened for that.</summary>
    public bool IsOutdated()
    {
        for (var i = 0; i < _nodes.Count; i++)
        {
            var isClosed = _nodes[i].IsBlocked || !_nodes[i].CanFitNavigator(Navigator);
            if (_nodes[i].IsRemoved) return true;
            // The first node is where the navigator is already.
            if (isClosed && i > 0) return true;
        }
        return false;
    }

    public override void PopulateLineRenderer(List<Vector3> linePath, Vector3 offset)
    {
        foreach (var node in _nodes) linePath.Add(node.RootPosition + offset);
    }

    public override bool TryGetNextNode<T>([NotNullWhen(true)] out T? nextNode) where T : class
    {
        nextNode = State == Navigating && _nodes.Count > 0 ? _nodes[0] as T : null;
        return nextNode is not null;
    }

    protected override bool IsExpected(NavigatorPathState from, NavigatorPathState to) => (from, to) is
        (None or NavigatorPathState.Recalculate, Queued)
        or (Queued, Processing or NavigatorPathState.Processed)
        or (Processing, NavigatorPathState.Processed)
        or (NavigatorPathState.Processed, Navigating or Canceled)
        or (Navigating, Navigated or Canceled)
        or (Dequeued or Navigated or Canceled or Interupted, None);

    protected override void OnStateChanged(NavigatorPathState from)
    {
        if (from == Queued) Pathfinder.DequeuePath(this);
        if (from == Navigating)
            GameEventDispatcher.RemoveListener(GameEventType.PathfindingNodeUpdated, OnPathfindingNodeUpdated);
        if (State == Navigating) GameEventDispatcher.AddListener(GameEventType.PathfindingNodeUpdated, OnPathfindingNodeUpdated);
    }

    void OnPathfindingNodeUpdated(GameEvent? gameEvent)
    {
        if (State == Navigating && gameEvent is PathfindingEvent changes && changes.HasNodeUpdatedOnPath(_nodes)) Recalculate();
    }
}
