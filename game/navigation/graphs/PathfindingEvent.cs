namespace WrackleGame;

/// <summary>All nodes whose blocking, clearance or penalty changed, or that were removed, told once after the frame.</summary>
public sealed class PathfindingEvent() : GameEvent(GameEventType.PathfindingNodeUpdated)
{
    static readonly PerScene<PathfindingEvent> Pending = new(() => new());

    readonly HashSet<PathfindingNode> _updatedPathfindinNodes = [];

    public static void AddUpdatedPathfindingNode(PathfindingNode node) => Pending.Value._updatedPathfindinNodes.Add(node);

    public static void TryDispatch()
    {
        var pending = Pending.Value;
        if (pending._updatedPathfindinNodes.Count == 0) return;
        pending.Dispatch();
        pending._updatedPathfindinNodes.Clear();
    }

    public bool HasNodeUpdatedOnPath(IEnumerable<PathfindingNode>? path) =>
        path is not null && _updatedPathfindinNodes.Overlaps(path);
}
