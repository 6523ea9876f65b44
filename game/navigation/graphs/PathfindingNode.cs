namespace WrackleGame;

/// <summary>
/// A place in a graph. Searches read nodes on worker threads while the main thread changes them, so the array of links is
/// replaced whole, never edited, and a removed node stays readable.
/// </summary>
public abstract class PathfindingNode(int id)
{
    volatile PathfindingNode[] _neighbors = [];
    int _flags;

    /// <summary>Unique over both graphs of a scene.</summary>
    public int Id => id;

    /// <summary>The explicit links; a cell's eight surrounding cells are not among them.</summary>
    public IReadOnlyList<PathfindingNode> Neighbors => _neighbors;

    /// <summary>Which of the running searches have opened or closed this node.</summary>
    public PathfindingFlags Flags => (PathfindingFlags)Volatile.Read(ref _flags);

    public abstract GraphBase Graph { get; }

    public abstract bool IsGridNode { get; }

    public abstract bool IsBlocked { get; }

    /// <summary>It has left its graph; only searches and paths that were under way still hold it.</summary>
    public virtual bool IsRemoved => false;

    public virtual bool IsOutOfBounds => false;

    /// <summary>The depth in the construction tree.</summary>
    public virtual byte Level => 0;

    /// <summary>The extra cost of entering it.</summary>
    public virtual int Penalty => 0;

    public abstract float Diameter { get; }

    public abstract Vector3 RootPosition { get; }

    public Vector3 LeveledRootPosition => RootPosition.Leveled();

    public virtual Vector2 RootPosition2D => RootPosition.Vector2TopDown();

    public void SetFlags(PathfindingFlags flags) => Interlocked.Or(ref _flags, (int)flags);

    public void ClearFlags(PathfindingFlags flags) => Interlocked.And(ref _flags, ~(int)flags);

    public void AddNeighbor(PathfindingNode node) => _neighbors = [.. _neighbors, node];

    public bool RemoveNeighbor(PathfindingNode node)
    {
        var neighbors = _neighbors;
        var index = Array.IndexOf(neighbors, node);
        if (index < 0) return false;
        _neighbors = [.. neighbors.AsSpan(0, index), .. neighbors.AsSpan(index + 1)];
        return true;
    }

    /// <summary>Appends every node that can be entered from here, blocked ones too.</summary>
    public virtual void PopulateNeighbors(List<PathfindingNode> list)
    {
        foreach (var neighbor in _neighbors) list.Add(neighbor);
    }

    /// <summary>Appends the explicit links into the given graphs.</summary>
    public void PopulateNeighbors(List<PathfindingNode> list, Graph.Type acceptedGraphs)
    {
        foreach (var neighbor in _neighbors)
            if (neighbor.Graph.TypesMatch(acceptedGraphs)) list.Add(neighbor);
    }

    public virtual void UpdateRootPosition() { }

    public abstract bool CanFitNavigator(INavigator navigator);

    public virtual int ReturnPenalty(INavigator navigator) => Penalty;

    /// <summary>What carries somebody who stands here.</summary>
    public virtual Transform? GetAgentParent() => GameManager.AgentManager?.AgentParent;

    public virtual void SubscribeDisposedListener(IPathfindingNodeDisposedListener listener) { }

    public virtual void UnsubscribeDisposedListener(IPathfindingNodeDisposedListener listener) { }

    protected void SetNeighbors(PathfindingNode[] neighbors) => _neighbors = neighbors;
}

public interface IPathfindingNodeDisposedListener
{
    void OnPathfindingNodeDisposed(PathfindingNode node);
}

/// <summary>An open and a closed bit for each query slot: those of slot i are slot 0's, shifted left by 2i.</summary>
[Flags]
public enum PathfindingFlags
{
    None = 0,
    Query0_Open = 1,
    Query0_Closed = 2,
    DebugQuery_Open = 1 << 30,
    DebugQuery_Closed = 1 << 31,
}
