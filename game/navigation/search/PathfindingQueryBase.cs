using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A best-first search that starts and completes on the main thread and runs on a worker between. Its slot owns one open and
/// one closed bit of every node, so eight searches share the graphs without a lock or a copy.
/// </summary>
public abstract partial class PathfindingQueryBase : ThreadPoolManager.ITask
{
    static readonly PerProcess<ObjectPool<Data>> SharedData = new(() => new(CreateSharedData, Pathfinder.QUERY_SLOTS));

    Data? _data;
    Exception? _exception;
    volatile bool _taskCompleted;

    /// <summary>Its slot; negative for a query that is stepped by hand.</summary>
    public int Index { get; private set; }

    public bool IsExecuting { get; protected set; }

    /// <summary>Set on the main thread; it frees the slot.</summary>
    public bool Completed { get; private set; }

    public bool PathFound { get; protected set; }

    public PathfindingFlags OpenFlag { get; private set; }

    public PathfindingFlags ClosedFlag { get; private set; }

    /// <summary>What it has opened and closed so far; only for a query that is stepped by hand.</summary>
    public IEnumerable<PathfindingNodeData> Records => _data?.Records ?? [];

    bool ThreadPoolManager.ITask.Completed => _taskCompleted;

    protected virtual ObjectPool<Data> DataPool => SharedData.Value;

    protected int NodeCount => _data!.Count;

    protected int OpenNodeCount => _data!.OpenNodes.Count;

    /// <summary>
    /// Starts in the slot: on a worker, or else inside this call. With a negative index it only prepares, and the caller steps
    /// it with <see cref="ProcessNextNode"/>. False when it has to wait for working memory.
    /// </summary>
    public abstract bool Execute(int index, bool async);

    /// <summary>One step; false when the search is over.</summary>
    public abstract bool ProcessNextNode();

    public void ThreadPoolWaitCallback(object? state)
    {
        try
        {
            while (ProcessNextNode()) { }
        }
        catch (Exception error) { _exception = error; }
        finally { _taskCompleted = true; }
    }

    public virtual void VessaCompletedCallback()
    {
        Complete();
        if (_exception is not null) Log.Exception(_exception, this);
        _exception = null;
        Clear();
    }

    /// <summary>Hands it back to its pool; the caller keeps no reference.</summary>
    public void Return()
    {
        Clear();
        ReturnToPool();
    }

    protected abstract void ReturnToPool();

    /// <summary>Ends it, with or without a search.</summary>
    protected void Complete() => (IsExecuting, Completed) = (false, true);

    /// <summary>Takes the slot's bits and working memory, and opens the first node.</summary>
    protected bool TryBegin(int index, PathfindingNode startNode, [NotNullWhen(true)] out PathfindingNodeData? start)
    {
        if (index >= Pathfinder.QUERY_SLOTS)
            throw new NotSupportedException("Currently only 8 concurrent pathfinding queries are supported.");
        Clear();
        start = null;
        if (!DataPool.TryGet(out _data)) return false;

        Index = index;
        OpenFlag = index < 0
            ? PathfindingFlags.DebugQuery_Open
            : (PathfindingFlags)((int)PathfindingFlags.Query0_Open << 2 * index);
        ClosedFlag = (PathfindingFlags)((int)OpenFlag << 1);
        (PathFound, IsExecuting, Completed) = (false, true, false);
        start = AddRecord(startNode);
        Open(start, parent: null, gCost: 0, hCost: 0);
        return true;
    }

    protected void Run(bool async)
    {
        _taskCompleted = false;
        if (async) ThreadPoolManager.QueueTask(this);
        else if (Index >= 0)
        {
            ThreadPoolWaitCallback(null);
            VessaCompletedCallback();
        }
    }

    /// <summary>Closes the most promising open record.</summary>
    protected bool TryCloseBest([NotNullWhen(true)] out PathfindingNodeData? current)
    {
        current = OpenNodeCount > 0 ? _data!.OpenNodes.RemoveFirst() : null;
        if (current is null) return false;
        current.Node.ClearFlags(OpenFlag);
        current.Node.SetFlags(ClosedFlag);
        return true;
    }

    /// <summary>The list is filled anew by the next call.</summary>
    protected List<PathfindingNode> NeighborsOf(PathfindingNodeData current)
    {
        var neighbors = _data!.Neighbors;
        neighbors.Clear();
        current.Node.PopulateNeighbors(neighbors);
        return neighbors;
    }

    protected bool IsClosed(PathfindingNode node) => (node.Flags & ClosedFlag) != 0;

    /// <summary>The record of a node that this search has opened or closed.</summary>
    protected bool TryReturnNodeData(PathfindingNode node, [NotNullWhen(true)] out PathfindingNodeData? nodeData)
    {
        nodeData = (node.Flags & (OpenFlag | ClosedFlag)) != 0 ? _data![node] : null;
        return nodeData is not null;
    }

    /// <summary>A record for a node that is new to this search; open it next.</summary>
    protected PathfindingNodeData AddRecord(PathfindingNode node) => _data!.Add(node);

    protected void Open(PathfindingNodeData record, PathfindingNodeData? parent, float gCost, float hCost)
    {
        record.Parent = parent;
        record.SetFCost(gCost, hCost);
        _data!.OpenNodes.Add(record);
        record.Node.SetFlags(OpenFlag);
    }

    /// <summary>A cheaper way replaces the record's own. A closed record takes it too, but isn't opened again.</summary>
    protected void Improve(PathfindingNodeData record, PathfindingNodeData parent, float gCost)
    {
        if (gCost >= record.GCost) return;
        record.Parent = parent;
        record.SetGCost(gCost);
        if (!IsClosed(record.Node)) _data!.OpenNodes.UpdateItem(record);
    }

    /// <summary>Fills the list with the nodes from the start to the record; false when the parents run in a circle.</summary>
    protected bool TryRetracePath(PathfindingNodeData end, List<PathfindingNode> path)
    {
        path.Clear();
        for (var record = end; record is not null; record = record.Parent)
        {
            if (path.Count == NodeCount) return false;
            path.Add(record.Node);
        }
        path.Reverse();
        return true;
    }

    /// <summary>Takes its bits off the nodes and hands the working memory back.</summary>
    void Clear()
    {
        if (_data is null) return;
        _data.Clear(OpenFlag | ClosedFlag);
        DataPool.Return(_data);
        _data = null;
    }

    static Data CreateSharedData()
    {
        var graphs = GameManager.GraphManager!;
        return new(graphs.ClosedNodeListSize, graphs.OpenNodeHeapSize);
    }
}
