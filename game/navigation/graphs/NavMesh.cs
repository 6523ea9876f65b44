namespace WrackleGame;

/// <summary>The construction graph: the places on decks where drifters can stand, as a tree that mirrors their markers.</summary>
public sealed class NavMesh() : GraphBase(Graph.Type.Constructions)
{
    readonly List<HierarchicalNode> _children = [];
    int _lastId;

    /// <summary>None in a scene without a base marker.</summary>
    public HierarchicalNode? Root { get; private set; }

    public override void Initialize()
    {
        if (Scenes.FindFirst<HierarchicalNodeBaseMarker>() is not { } baseMarker) return;
        _children.Clear();
        Root = new HierarchicalNode(baseMarker, this, parent: null);
        Root.UpdateNode();
    }

    /// <summary>Removes every node.</summary>
    public void Dispose()
    {
        Root?.Dispose();
        Root = null;
    }

    public void AddNode(HierarchicalNodeMarker marker) => Root?.AddChild(marker);

    /// <summary>Removes the node with all below it; false when it isn't below the root.</summary>
    public bool RemoveNode(HierarchicalNode node) => Root is not null && Root.RemoveChild(node);

    /// <summary>In the order of their making.</summary>
    public IReadOnlyList<HierarchicalNode> ReturnAllNodes() => _children;

    public override HierarchicalNode? ReturnNode(
        Target target, Navigator? navigator, int deepestLevel, bool onlyUnblocked, bool hasLineOfSight) =>
        target.PrimaryMarker.Exists()
            ? target.PrimaryMarker.Node
            : Root?.ReturnNode(target, navigator, onlyUnblocked, leaf: false, deepestLevel, onlyInRange: true);

    /// <summary>Decks aren't looked up by position.</summary>
    public override PathfindingNode? ReturnNode(Vector3 position) => null;

    public HierarchicalNode? ReturnClosestNode(Vector3 position) => Root?.ReturnClosestNode(position);

    public bool ReturnHasNodeInRange(Vector3 position, float range) =>
        Root is not null && Root.ReturnHasNodeInRange(position, range);

    /// <summary>Every node takes the place of its marker, which floats with the town.</summary>
    public void UpdateRootPosition() => Root?.UpdateRootPosition();

    /// <summary>Negative, so that no cell has the same.</summary>
    internal int NextId() => --_lastId;

    internal void AddChild(HierarchicalNode child) => _children.Add(child);

    internal void RemoveChild(HierarchicalNode child) => _children.Remove(child);
}
