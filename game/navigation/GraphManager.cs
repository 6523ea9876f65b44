using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Owns the ways over water and decks. It runs late, so that nodes follow what floated and obstacles' changes are told in
/// their own frame.
/// </summary>
[Order(100)]
public sealed class GraphManager : SceneBehaviour
{
    [Authored] public Grid WaterSurfaceGraph = new();
    [Authored] public NavMesh ConstructionGraph = new();
    [Authored] int _openNodeHeapSize = 4096;

    public int OpenNodeHeapSize => _openNodeHeapSize;

    public int ClosedNodeListSize => WaterSurfaceGraph.MaximumSize + ConstructionGraph.MaximumSize;

    public void Initialize()
    {
        LoadingScreen.AddTask(WaterSurfaceGraph.Initialize);
        LoadingScreen.AddTask(ConstructionGraph.Initialize);
    }

    protected override void OnFrame()
    {
        if (GameManager.Instance is { InitializeEnvironment: true } && GameSpeedManager.GameSpeed != GameSpeed.Zero)
            Pathfinder.ProcessQueue();
    }

    protected override void OnLateFrame()
    {
        if (GameManager.Instance is not { IntroScene: true }) ConstructionGraph.UpdateRootPosition();
        PathfindingEvent.TryDispatch();
    }

    protected override void OnDestroyed()
    {
        WaterSurfaceGraph.Dispose();
        ConstructionGraph.Dispose();
    }

    /// <summary>
    /// The node nearest to the target on the graphs that the navigator may use; water wins a tie. Without a navigator the
    /// question is about the town, so a deck always comes first.
    /// </summary>
    public PathfindingNode? ReturnNode(
        Target target, Navigator? navigator, int deepestLevel, bool onlyUnblocked, bool hasLineOfSight = false)
    {
        if (!navigator.Exists()) return On(ConstructionGraph) ?? On(WaterSurfaceGraph);
        var water = WaterSurfaceGraph.TypesMatch(navigator.TargetGraphType) ? On(WaterSurfaceGraph) : null;
        var deck = ConstructionGraph.TypesMatch(navigator.TargetGraphType) ? On(ConstructionGraph) : null;
        return ReturnClosestNode([water, deck], target.Position);

        PathfindingNode? On(GraphBase graph) => graph.ReturnNode(target, navigator, deepestLevel, onlyUnblocked, hasLineOfSight);
    }

    public PathfindingNode? ReturnNode(Vector3 position, Graph.Type graphType) =>
        TryReturnGraph(graphType, out var graph) ? graph.ReturnNode(position) : null;

    /// <summary>Seen from above; of equally near ones the first.</summary>
    public static PathfindingNode? ReturnClosestNode(ReadOnlySpan<PathfindingNode?> nodes, Vector3 position)
    {
        PathfindingNode? closest = null;
        var nearest = float.MaxValue;
        foreach (var node in nodes)
        {
            var distance = node?.RootPosition.DistanceToLeveledSquared(position) ?? float.MaxValue;
            if (distance < nearest) (closest, nearest) = (node, distance);
        }
        return closest;
    }

    public bool TryReturnGraph(Graph.Type graphType, [NotNullWhen(true)] out GraphBase? graph)
    {
        graph = graphType switch
        {
            Graph.Type.WaterSurface => WaterSurfaceGraph,
            Graph.Type.Constructions => ConstructionGraph,
            _ => null,
        };
        if (graph is null) Log.Error($"Returning a graph of Graph.type '{graphType}' is currently not implemented.", this);
        return graph is not null;
    }
}
