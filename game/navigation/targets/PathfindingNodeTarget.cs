namespace WrackleGame;

/// <summary>A bare node as something to head for.</summary>
public sealed class PathfindingNodeTarget(PathfindingNode node) : ITarget
{
    public Graph.Type GraphType { get; set; } = node.Graph.GraphType;

    public float Range { get; set; } = 0.5f;

    public string Name { get; set; } = "Pathfinding node target";

    public string Tag => "None";

    public Vector3 Position => node.RootPosition;

    public SceneObject? SceneObject => null;

    public Transform? Transform => null;

    /// <summary>A place on a deck that was taken away is no longer worth walking to.</summary>
    public bool IsAlive => !node.IsRemoved;

    public PathfindingNode ReturnPathfindingNode(Navigator? navigator) => node;

    public ITarget ReturnTarget() => this;

    public Vector3 ReturnPosition() => Position;

    public bool IsInRange(ITarget? target)
    {
        if (target.Exists()) return Position.IsInRange(target.Position, Range + target.Range);
        Log.Warning("Target is null.");
        return true;
    }

    // A node is always its own node, so its paths never need to search again.
    public void AddQueuedPath(NavigatorPathBase queuedPath) { }

    public void RemoveQueuedPath(NavigatorPathBase queuedPath) { }

    public override string ToString() => $"{Name} ({node})";
}
