using System.Collections;

namespace WrackleGame;

/// <summary>
/// Runs one search a node at a time and draws it: open nodes green, closed ones red, the way to the latest yellow. Meanwhile
/// the pathfinder starts no navigator's path.
/// </summary>
public sealed class DebugPathfinder : Component
{
    const float NodeRadius = 0.3f;

    static readonly Vector3 NodeVisualOffset = new(0, 0.5f, 0);

    readonly HashSet<PathfindingNodeData> _closed = [];
    DebugShapes _shapes = null!;
    Routine? _debugRoutine;
    PathfindingQueryBase? _debugQuery;
    PathfinderPath? _ownPath;
    bool _moveNextNode;

    public bool IsDebugging => _debugQuery is not null;

    /// <summary>The record that was closed last.</summary>
    public PathfindingNodeData? SelectedNode { get; private set; }

    public PathfindingNode? TargetNode { get; private set; }

    protected override void OnCreated() => _shapes = Add<DebugShapes>();

    protected override void OnDisabled() => StopDebugRoutine();

    /// <summary>Searches a way that nobody will follow.</summary>
    public void DebugPath(Navigator navigator, ITarget target)
    {
        StopDebugRoutine();
        var path = new PathfinderPath(navigator, target.ReturnTarget());
        path.SetState(NavigatorPathState.Queued);
        DebugQuery(PathfinderQuery.Get(path));
        if (IsDebugging) _ownPath = path;
        else path.Drop();
    }

    public void DebugQuery(PathfindingQueryBase query)
    {
        StopDebugRoutine();
        _debugRoutine = StartRoutine(DebugQueryRoutine(query));
    }

    public void MoveNextNode() => _moveNextNode = true;

    public void StopDebugRoutine()
    {
        _debugRoutine?.Stop();
        // Its working memory is one of eight that all searches share.
        _debugQuery?.Return();
        Forget();
    }

    IEnumerator DebugQueryRoutine(PathfindingQueryBase query)
    {
        // A straight swim is settled without a search.
        if (!query.Execute(-1, async: false) || !query.IsExecuting) yield break;
        (_debugQuery, TargetNode) = (query, (query as PathfinderQuery)?.TargetNode);
        while (IsWanted(query) && query.ProcessNextNode())
        {
            Draw(query);
            _moveNextNode = false;
            yield return Wait.For(() => _moveNextNode || !IsWanted(query));
        }
        query.VessaCompletedCallback();
        Forget();
    }

    static bool IsWanted(PathfindingQueryBase query) => query is not PathfinderQuery search || search.Navigator.Exists();

    void Forget()
    {
        _ownPath?.Drop();
        (_debugQuery, _ownPath, SelectedNode, TargetNode) = (null, null, null, null);
        _closed.Clear();
        if (_shapes.Exists()) _shapes.Clear();
    }

    void Draw(PathfindingQueryBase query)
    {
        _shapes.Clear();
        foreach (var record in query.Records)
        {
            var isClosed = (record.Node.Flags & query.ClosedFlag) != 0;
            if (isClosed && _closed.Add(record)) SelectedNode = record;
            _shapes.Circle(isClosed ? DebugShapes.Red : DebugShapes.Green, record.RootPosition + NodeVisualOffset, NodeRadius);
        }
        for (var record = SelectedNode; record?.Parent is { } parent; record = parent)
            _shapes.Line(DebugShapes.Yellow, record.RootPosition + NodeVisualOffset, parent.RootPosition + NodeVisualOffset);
        if (TargetNode is not null) _shapes.Sphere(Color.White, TargetNode.RootPosition + NodeVisualOffset, 2 * NodeRadius);
    }
}
