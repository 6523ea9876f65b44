namespace WrackleGame;

/// <summary>
/// Lets navigators head for a scene object, and makes their paths search again when it has moved to another node.
/// </summary>
public partial class Target : Component, ITarget, IUpdateManagerUpdateTarget
{
    /// <summary>Deeper than any tree of markers.</summary>
    protected const int AnyDepth = 16;
    const int TrackingDepth = 5;

    /// <summary>The graphs it lies on; for a navigator those it may move on.</summary>
    [Authored] public Graph.Type TargetGraphType;
    /// <summary>The place on the decks that stands for it.</summary>
    [Authored] public HierarchicalNodeMarker? PrimaryMarker;
    [Authored] public float Radius = 1;
    [Authored] bool _isVessel;

    readonly List<NavigatorPathBase> _trackedPaths = [];
    PathfindingNode? _occupiedNode;
    Construction? _construction;
    Target? _override;
    string? _toString;

    public Graph.Type GraphType => TargetGraphType;

    public Vector3 Position => Transform.Position;

    public float Range => Radius;

    public string Tag => SceneObject.Tag;

    public bool IsVessel => _isVessel;

    public IReadOnlyList<NavigatorPathBase> TrackedPaths => _trackedPaths;

    /// <summary>The end of the chain of overrides: it answers in this target's place.</summary>
    Target Resolved => _override.Exists() ? _override.Resolved : this;

    protected override void OnCreated()
    {
        if (TargetGraphType == Graph.Type.None && !LoadingScreen.IsLoading)
            Log.Error($"No graph type set for target '{this.HierarchyPathToString()}'.", this);
        SceneObject.GetAllInChildren(MooringPoints);
    }

    protected override void OnDestroyed()
    {
        if (_trackedPaths.Count == 0) return;
        _trackedPaths.Clear();
        StopTracking();
    }

    /// <summary>A moored boat is reached over its mooring point.</summary>
    public ITarget ReturnTarget() =>
        Resolved.Get<Boat>()?.CurrentMooringPoint.OrNull() is { } mooring ? mooring.EmbarkTarget : Resolved;

    public Vector3 ReturnPosition() => Resolved.PrimaryMarker.OrNull()?.Node?.RootPosition ?? Resolved.Position;

    public virtual PathfindingNode? ReturnPathfindingNode(Navigator? navigator)
    {
        if (_override.Exists()) return _override.ReturnPathfindingNode(navigator);
        // Builders of a site stand on the deck beside it.
        if (_construction.Exists() && _construction.TryReturnBuildablePhaseTargetNode(out var buildSpot)) return buildSpot;
        return GameManager.GraphManager?.ReturnNode(this, navigator, AnyDepth, onlyUnblocked: true);
    }

    /// <summary>The node of one graph right under it.</summary>
    public PathfindingNode? ReturnNode(Graph.Type graphType) =>
        GameManager.GraphManager?.ReturnNode(Resolved.Position, graphType);

    /// <summary>Puts the navigator on the nearest free place of this target.</summary>
    public virtual void AttachNavigator(Navigator navigator) => navigator.AttachToNode(ReturnPlaceFor(navigator));

    /// <summary>The leaf below the primary marker that is nearest to the navigator.</summary>
    public HierarchicalNode? ReturnPlaceFor(Navigator navigator) => PrimaryMarker.OrNull()?.Node?
        .ReturnNode(navigator, navigator, onlyUnblocked: true, leaf: true, AnyDepth, onlyInRange: false);

    public void SetOverride(Target? overrideToSet) => _override = overrideToSet;

    public void SetConstruction(Construction construction)
    {
        _construction = construction;
        if (!PrimaryMarker.Exists()) return;
        foreach (var marker in PrimaryMarker.GetAllInChildren<HierarchicalNodeMarker>()) marker.Construction = construction;
    }

    public void AddQueuedPath(NavigatorPathBase queuedPath)
    {
        if (!_trackedPaths.AddUnique(queuedPath) || _trackedPaths.Count > 1) return;
        _occupiedNode = FindOccupiedNode();
        GameManager.UpdateManager?.RegisterUpdateTarget(this);
    }

    public void RemoveQueuedPath(NavigatorPathBase queuedPath)
    {
        if (_trackedPaths.Remove(queuedPath) && _trackedPaths.Count == 0) StopTracking();
    }

    public void UpdateManager_Update(float deltaTime, int frame)
    {
        var node = FindOccupiedNode();
        if (node == _occupiedNode) return;
        _occupiedNode = node;
        foreach (var path in _trackedPaths) path.Recalculate();
    }

    public override string ToString() => _override.Exists() ? $"[OVERRIDE] {_override}" : _toString ??= FindDisplayName();

    PathfindingNode? FindOccupiedNode() =>
        GameManager.GraphManager?.ReturnNode(this, _trackedPaths[0].Navigator, TrackingDepth, onlyUnblocked: true);

    void StopTracking()
    {
        _occupiedNode = null;
        GameManager.UpdateManager?.UnregisterUpdateTarget(this);
    }

    string FindDisplayName()
    {
        if (GetInParents<Landmark>() is not { } landmark) return GetInParents<Buildable>()?.Name ?? base.ToString();
        if (GetInParents<LandmarkInteractable>() is { } interactable) return $"{landmark}->{interactable}";
        if (GetInParents<MooringPointBase>() is { } mooringPoint) return $"{landmark}->{mooringPoint}->{SceneObject}";
        return landmark.SceneObject == SceneObject ? landmark.ToString() : $"{landmark}->{SceneObject}";
    }
}
