namespace WrackleGame;

/// <summary>
/// A piece of the drowned world that still stands above the water. It is in the scene only while the town is near; what must
/// last is kept by its <see cref="Behaviour"/>.
/// </summary>
public class Landmark : Component, IPersistentReference
{
    const int ScoutTargetCount = 3;

    [Authored] PhysicsProperties? _physicsProperties;
    [Authored] Target _projectTarget = null!;
    [Authored] float _cameraZoomLevel;
    /// <summary>Scouts circle it at this distance.</summary>
    [Authored] float _scoutRadius;
    [Authored] Sprite? _notificationIcon;
    [Authored] LandmarkActionSalvageableUnlockable[] _unlockables = [];
    [Authored] LandmarkSelectionCircle _selectionCircle = null!;
    [Authored] float _circleRadius;
    /// <summary>How many of a kind all its heaps hold together, whatever each of them says.</summary>
    [Authored] CountedItemProperty[] _itemOverrides = [];

    readonly List<ITarget> _scoutTargets = [];

    public int PersistentIndex { get; set; } = -1;

    public LandmarkBehaviour Behaviour { get; private set; } = null!;

    /// <summary>Blocks the water under it.</summary>
    public Obstacle Obstacle => Get<Obstacle>()!;

    public LandmarkMooringPoint[] MooringPoints { get; private set; } = [];

    /// <summary>Added to every position that it is put at: mere scenery lies deeper.</summary>
    public Vector3 PositionOffset { get; private set; }

    public bool IsInteractable => MooringPoints.Length > 0;
    public bool BeingInteractedWith => Behaviour.IsInteracting;
    public Target ProjectTarget => _projectTarget;
    public float CameraZoomLevel => _cameraZoomLevel;
    public float ScoutRadius => _scoutRadius;
    public Sprite? NotificationIcon => _notificationIcon;
    public IReadOnlyList<LandmarkActionSalvageableUnlockable> Unlockables => _unlockables;

    /// <summary>Its outline, which a template has too.</summary>
    public Polygon Footprint => GetInChildren<LandmarkBase>()?.Polygon ?? Obstacle.Polygon;

    [OnlyAlive] public SelectionLink? SelectionLink => GetInChildren<SelectionLink>(includeInactive: true);

    protected override void OnDestroyed()
    {
        // Its behaviour may have made the next one in the same frame.
        if (ReferenceEquals(Behaviour?.Landmark, this)) Behaviour.OnLandmarkLost();
    }

    public virtual void Initialize(LandmarkBehaviour behaviour)
    {
        Behaviour = behaviour;
        Get<PhysicsController>()?.Initialize(_physicsProperties);
        Obstacle.Initialize();
        Buildable.BlockingPolygons.Add(Obstacle.Polygon);
        MooringPoints = [.. GetAllInChildren<LandmarkMooringPoint>()];
        (Obstacle.ReturnTarget() as Target).OrNull()?.PrimaryMarker.OrNull()?.AddToConstructionGraph();
        SelectionLink?.OnSelected.Add(OnSelected);
        SelectionLink?.OnDeselected.Add(OnDeselected);
        _selectionCircle.Initialize(_circleRadius, _selectionCircle.Transform.Position, Color.White);
        HideSelectionCircle();
        foreach (var wanted in _itemOverrides) ApplyOverride(wanted.ItemProperties, wanted.Amount);
        if (!IsInteractable && GetInChildren<LandmarkBase>() is { } ground)
            PositionOffset = new(0, ground.InactiveYOffsetRange.Minimum, 0);
    }

    /// <summary>A place in the graph is tied to the water cells beside it, so after a move every one joins anew.</summary>
    public void Place(Vector3 position, Quaternion rotation)
    {
        var joined = GetAllInChildren<HierarchicalNodeMarker>().FindAll(marker => marker.Node is not null && IsOwn(marker));
        foreach (var marker in joined) marker.RemoveFromConstructionGraph();
        (Transform.Position, Transform.Rotation) = (position + PositionOffset, rotation);
        Obstacle.Polygon.Update(checkPosition: true);
        foreach (var marker in joined) marker.AddToConstructionGraph(logWarning: false);

        static bool IsOwn(HierarchicalNodeMarker marker) => !marker.GetInParents<Buildable>().Exists();
    }

    public bool Interact(Agent agent)
    {
        agent.UpdateActivity(Activity.Idling);
        return Behaviour.Interact(agent);
    }

    public void EndInteraction() => Behaviour.EndInteraction();

    public void ShowSelectionCircle() => _selectionCircle.SceneObject.SetActive(true);

    public void HideSelectionCircle() => _selectionCircle.SceneObject.SetActive(false);

    public bool IsInSwimmingRadius(bool useWorldMapPosition = false) => useWorldMapPosition
        ? IsInRadius(static position => WorldManager.IsInSwimmingRadiusOnWorldMap(position))
        : IsInRadius(static position => WorldManager.IsInSwimmingRadius(position));

    public bool IsInBoatRadius() => IsInRadius(static position => WorldManager.IsInBoatRadius(position));

    /// <summary>Whether the way into one of its mooring points, or a corner of it, passes the test.</summary>
    public bool IsInRadius(Predicate<Vector3> test)
    {
        if (!IsInteractable) return false;
        foreach (var point in MooringPoints)
            if (test(point.EntranceTransform.Position)) return true;
        foreach (var vertex in Obstacle.Polygon.Vertices)
            if (test(vertex.Position)) return true;
        return false;
    }

    public LandmarkMooringPoint? ReturnMooringPoint(bool empty) => Array.Find(MooringPoints, point => point.IsEmpty == empty);

    /// <summary>A loop round it, to the left or the right by chance. The next call overwrites the list.</summary>
    public List<ITarget> ReturnScoutTargets(Vector3 agentPosition)
    {
        _scoutTargets.Clear();
        var turn = Dice.Shared.Range(0, 100) < 50 ? 1 : -1;
        var centre = Transform.Position.Vector2TopDown();
        var offset = (agentPosition.Vector2TopDown() - centre).Direction() * _scoutRadius;
        for (var i = 0; i < ScoutTargetCount; i++)
        {
            offset = new Vector2(-offset.Y, offset.X) * turn;
            if (GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(centre + offset) is { } node)
                _scoutTargets.Add(new PathfindingNodeTarget(node));
        }
        return _scoutTargets;
    }

    public float ReturnClearanceRadius() => Footprint.ReturnBoundingRadius();

    /// <summary>For a template, whose size is known only from its model.</summary>
    internal void SetRadii(float circle, float scout) => (_circleRadius, _scoutRadius) = (circle, scout);

    void OnSelected(bool playSound)
    {
        ShowSelectionCircle();
        LandmarkNotificationEvent.Selected(this);
    }

    void OnDeselected()
    {
        HideSelectionCircle();
        LandmarkNotificationEvent.Deselected(this);
    }

    // One unit at a time, in turn, so that the heaps keep their proportions.
    void ApplyOverride(ItemProperties item, int amount)
    {
        var all = GetAllInChildren<LandmarkSalvageable>();
        if (all.Count == 0) return;
        var holders = all.FindAll(heap => heap.TryReturnItemCount(item, out _));
        var delta = amount - holders.Sum(heap => heap.TryReturnItemCount(item, out var count) ? count : 0);
        if (holders.Count == 0) holders = all;
        for (var step = 0; step < Math.Abs(delta); step++)
            holders[step % holders.Count].UpdateComposition(item, Math.Sign(delta));
    }
}
