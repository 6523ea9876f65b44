using static WrackleGame.Graph.Type;

namespace WrackleGame;

/// <summary>
/// A place to stand on a deck. Its parent and children mirror the markers' hierarchy; its neighbours are the nodes within
/// reach and the water cells under it, so that one search leads from the town into the sea and back.
/// </summary>
public sealed partial class HierarchicalNode : PathfindingNode
{
    readonly NavMesh _navMesh;
    readonly Transform _markerTransform;
    readonly List<HierarchicalNode> _children = [];
    readonly List<IPathfindingNodeDisposedListener> _subscribedDisposedListeners = [];
    Vector3 _rootPosition;
    int _penalty;
    bool _isBlocked, _isRemoved;

    /// <summary>Joins the graph, and so do the markers directly below this one, depth first.</summary>
    internal HierarchicalNode(HierarchicalNodeMarker marker, NavMesh navMesh, HierarchicalNode? parent) : base(navMesh.NextId())
    {
        (Marker, _navMesh, ParentNode) = (marker, navMesh, parent);
        Level = (byte)(parent is null ? 0 : parent.Level + 1);
        (Diameter, Range) = (marker.Diameter, marker.Range);
        _markerTransform = marker.Transform;
        _rootPosition = _markerTransform.Position;
        marker.SetNode(this);

        // The root only holds the tree together: nobody walks over it.
        if (parent is not null)
        {
            AddNavMeshNeighbors();
            AddGridNeighbors();
        }
        navMesh.AddChild(this);
        AddChildrenFromMarker();
    }

    /// <summary>None once the node is removed.</summary>
    public HierarchicalNodeMarker? Marker { get; private set; }

    public HierarchicalNode? ParentNode { get; private set; }

    public IReadOnlyList<HierarchicalNode> Children => _children;

    public bool Leaf => _children.Count == 0;

    /// <summary>Its reach for neighbours, water cells and targets.</summary>
    public float Range { get; }

    public override NavMesh Graph => _navMesh;

    public override bool IsGridNode => false;

    public override bool IsBlocked => _isBlocked;

    public override bool IsRemoved => _isRemoved;

    public override bool IsOutOfBounds => Marker.Exists() && Marker.IsOutOfBounds;

    public override byte Level { get; }

    public override int Penalty => _penalty;

    public override float Diameter { get; }

    public override Vector3 RootPosition => _rootPosition;

    public void AddChild(HierarchicalNodeMarker marker)
    {
        var child = new HierarchicalNode(marker, _navMesh, this);
        child.UpdateNode();
        _children.Add(child);
        ForgetDescendants();
    }

    /// <summary>Removes a node anywhere below this one; false when it isn't there.</summary>
    public bool RemoveChild(HierarchicalNode node)
    {
        for (var above = node.ParentNode; above is not null; above = above.ParentNode)
        {
            if (above != this) continue;
            node.Dispose();
            return true;
        }
        return false;
    }

    /// <summary>Leaves the graph, the children first. The position stays, for searches that still hold the node.</summary>
    public void Dispose()
    {
        if (_isRemoved) return;
        _isRemoved = true;
        while (_children.Count > 0) _children[^1].Dispose();

        PathfindingEvent.AddUpdatedPathfindingNode(this);
        TellDisposedListeners();
        ClearNeighbors();
        _navMesh.RemoveChild(this);
        ParentNode?._children.Remove(this);
        ForgetDescendants();
        // Who stands on one small place hangs under the building, and stays aboard when only the place goes.
        if (ParentNode is { Level: > 0 } deck)
            foreach (var navigator in Navigator.Navigators) navigator.LeavePlace(this, deck);
        ParentNode = null;

        if (Marker.Exists())
            foreach (var navigator in Marker.GetAllInChildren<Navigator>())
                if (navigator.Enabled || !Marker.KeepsNavigators) navigator.OnParentNodeDisposed();
        // A destroyed marker must not try to leave the graph a second time.
        Marker!.SetNode(null);
        Marker = null;
    }

    /// <summary>Only obstacles that block nothing but decks block a node.</summary>
    public void UpdateNode()
    {
        _isBlocked = false;
        foreach (var obstacle in Obstacle.AllObstacles)
        {
            if (obstacle.ObstacleGraphType != Constructions) continue;
            _isBlocked |= obstacle.Position.IsInRange(_rootPosition, Diameter + obstacle.Radius);
        }
    }

    public override void UpdateRootPosition()
    {
        if (_isRemoved) return;
        _rootPosition = _markerTransform.Position;
        foreach (var child in _children) child.UpdateRootPosition();
    }

    public void SetPenalty(int penalty)
    {
        _penalty = penalty;
        PathfindingEvent.AddUpdatedPathfindingNode(this);
    }

    public void ClearPenalty() => SetPenalty(0);

    public override bool CanFitNavigator(INavigator navigator) => true;

    /// <summary>Drifters on the small places of one building all hang under the building's own marker.</summary>
    public override Transform? GetAgentParent()
    {
        var above = ParentNode?.Marker;
        if (Leaf && above.Exists() && above.Transform.Parent.Exists()) return above.Transform;
        return Marker.Exists() ? Marker.Transform : base.GetAgentParent();
    }

    public override void SubscribeDisposedListener(IPathfindingNodeDisposedListener listener) =>
        _subscribedDisposedListeners.AddUnique(listener);

    public override void UnsubscribeDisposedListener(IPathfindingNodeDisposedListener listener) =>
        _subscribedDisposedListeners.Remove(listener);

    public bool HasLineOfSightAt(Vector3 position, float width)
    {
        foreach (var obstacle in Obstacle.AllObstacles)
        {
            if (obstacle.ObstacleGraphType != Constructions) continue;
            if (obstacle.ReturnIsLineIntersecting(_rootPosition, position - _rootPosition, width)) return false;
        }
        return true;
    }

    public override string ToString() => $"Node {_markerTransform.HierarchyPathToString()}";

    void AddNavMeshNeighbors()
    {
        foreach (var node in _navMesh.ReturnAllNodes())
            if (CanBeNavMeshNeighbor(node)) Link(node);
    }

    bool CanBeNavMeshNeighbor(HierarchicalNode node) =>
        node.Level > 0
        && node._rootPosition.IsInRangeXZ(_rootPosition, MathF.Max(Range, node.Range))
        && HasLineOfSightAt(node._rootPosition, Diameter);

    void AddGridNeighbors()
    {
        if (!_navMesh.ValidNeighborTypes.HasFlag(WaterSurface | Constructions)) return;
        using var cells = ListPool<GridNode>.Get();
        GameManager.GraphManager?.WaterSurfaceGraph.PopulateNeighborhood(_rootPosition.X, _rootPosition.Z, (int)Range, cells);
        foreach (var cell in cells) cell.AddNeighbor(this);
        SetNeighbors([.. Neighbors, .. cells]);
    }

    void AddChildrenFromMarker()
    {
        foreach (var child in _markerTransform.Children)
        {
            // A marker that joined before its parent keeps the node it has.
            if (child.SceneObject.ActiveSelf && child.SceneObject.Get<HierarchicalNodeMarker>() is { Node: null } marker)
                AddChild(marker);
        }
    }

    void Link(HierarchicalNode node)
    {
        AddNeighbor(node);
        node.AddNeighbor(this);
    }

    void ClearNeighbors()
    {
        foreach (var neighbor in Neighbors) neighbor.RemoveNeighbor(this);
        SetNeighbors([]);
    }

    // Listeners unsubscribe while they are told, so each is taken off the list first.
    void TellDisposedListeners()
    {
        while (_subscribedDisposedListeners is [.., var listener])
        {
            _subscribedDisposedListeners.RemoveAt(_subscribedDisposedListeners.Count - 1);
            listener.OnPathfindingNodeDisposed(this);
        }
    }
}
