namespace WrackleGame;

/// <summary>A set of linked nodes that searches run over.</summary>
public abstract class GraphBase(Graph.Type graphType)
{
    public static readonly Vector2 NodeSize = Vector2.One;

    /// <summary>The graphs whose nodes this one's may be linked with.</summary>
    [Authored] public Graph.Type ValidNeighborTypes = Graph.Type.WaterSurface | Graph.Type.Constructions;
    [Authored] public int MaximumDepth = 6;
    /// <summary>The world height at which grid nodes stand.</summary>
    [Authored] public float Height;

    public Graph.Type GraphType { get; } = graphType;

    public Navigator.TerrainType TerrainType { get; } = Navigator.ReturnTerrainTypeFromGraphType(graphType);

    /// <summary>How many nodes a search expects to visit here.</summary>
    public int MaximumSize { get; protected set; }

    public static bool TypesMatchCompletely(Graph.Type first, Graph.Type second) => first != 0 && first == second;

    public bool TypesMatch(Graph.Type graphType) => Graph.TypesMatch(GraphType, graphType);

    public abstract void Initialize();

    /// <summary>The node of this graph that stands for the target.</summary>
    public abstract PathfindingNode? ReturnNode(
        Target target, Navigator? navigator, int deepestLevel, bool onlyUnblocked, bool hasLineOfSight);

    public abstract PathfindingNode? ReturnNode(Vector3 position);
}
