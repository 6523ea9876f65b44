/*
 * Holds a walkway between two anchors, one under the floating body of each hookable, and lays its
 * own body between them every late frame. After Initialize, InitializeSegment must supply the
 * positions, hookables and length; UpdateScale then stretches the look, and
 * AddHierarchicalMarkersToConstructionGraph opens the walkway to the node graph. When a hookable
 * is upgraded its anchor moves to the successor, and when the walkway itself is upgraded
 * OnUpgraded passes its whole setup to the new one.
 */
namespace WrackleGame;

/// <summary>One straight stretch of walkway. It hangs between two hookables and rides the waves with them.</summary>
public sealed partial class WalkwaySegment : BuildableExtendableBase, IPersistentReference
{
    /// <summary>
    /// OnLateFrame removes anything shorter. ScaledLength is 0 until InitializeSegment, so that
    /// call has to come before the segment's first late frame.
    /// </summary>
    const float ShortestLength = 1;
    const float LaneOffset = 0.5f;

    /// <summary>Of the model at scale 1.</summary>
    [Authored] public int Length;
    [Authored] public int Width = 1;
    [Authored] public Construction Construction = null!;
    /// <summary>The rows of node markers lie at most this far apart.</summary>
    [Authored] public float HierarchicalMarkerSpread = 1.5f;
    [Authored] public Obstacle Obstacle = null!;
    [Authored] BoxCollider _collider = null!;

    List<WalkwayScalable> _scalables = [];
    /// <summary>
    /// Owned by this segment although they hang under other buildings, hence destroyed by hand in
    /// Remove.
    /// </summary>
    Transform? _startTransform, _endTransform;
    /// <summary>
    /// Null until the markers are made, which Finish takes as a sign that the segment hasn't been
    /// set up.
    /// </summary>
    HierarchicalNodeMarker[]? _futureHierarchicalNodeMarkers;

    public int PersistentIndex { get; set; } = -1;
    public float ScaledLength { get; private set; }
    public Hookable? StartHookable { get; private set; }
    public Hookable? EndHookable { get; private set; }

    /// <summary>As given at placement; moving an end to another hookable leaves it.</summary>
    public Vector3 StartPosition { get; private set; }

    /// <inheritdoc cref="StartPosition"/>
    public Vector3 EndPosition { get; private set; }

    protected override void OnLateFrame()
    {
        if (!Buildable.Exists()) return;
        if (ScaledLength < ShortestLength) Buildable.Remove();
        else if (_startTransform.Exists() && _endTransform.Exists())
        {
            var (start, end) = (_startTransform.Position, _endTransform.Position);
            // The resting transform stays where it is and the floating body alone moves. With
            // anchors at heights 0 and 1 its middle lies at 0.5, tilted along the line between
            // them.
            Buildable.BuoyantTransform.Position = (start + end) / 2;
            Buildable.BuoyantTransform.Rotation = WrackleGame.PointsToRotation(start, end);
        }
    }

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        buildable.Community.AddWalkwaySegment(this);
        buildable.SetStatus(BuildableSettings.Current.StatusBuildingProperties);
        buildable.OnBuildableUpgradedEvent.Add(OnUpgraded);
        // UpdateScale stretches what is collected here, so it has no effect on the look before
        // Initialize. Inactive pieces are included to have the right length if they are shown
        // later.
        _scalables = GetAllInChildren<WalkwayScalable>(includeInactive: true);
    }

    /// <summary>After the building's own Initialize. The markers are made now and join the graph when it is finished.</summary>
    public void InitializeSegment(
        Vector3 startLocation, Vector3 endLocation, Hookable startHookable, Hookable endHookable, float scaledLength)
    {
        (StartPosition, EndPosition, ScaledLength) = (startLocation, endLocation, scaledLength);
        _collider.Size = _collider.Size.SetZ(scaledLength);
        // Both anchors must exist before the hookables are set, because MoveAnchor starts from
        // their positions.
        _startTransform = CreateAnchor("LineStart", startLocation);
        _endTransform = CreateAnchor("LineEnd", endLocation);
        SetStartHookable(startHookable);
        SetEndHookable(endHookable);
        // Comes after ScaledLength is set, which decides how many rows are made. Markers that
        // exist already are kept.
        _futureHierarchicalNodeMarkers ??= InstantiateFutureHierarchicalMarkers();
    }

    public override void Finish(bool restored = false)
    {
        // A walkway that stands needs both its ends.
        StartHookable.OrNull()?.Buildable.CancelDeconstruction();
        EndHookable.OrNull()?.Buildable.CancelDeconstruction();
        // An upgrade is finished before it learns where it hangs, and so is a loaded walkway.
        if (_futureHierarchicalNodeMarkers is not null) AddHierarchicalMarkersToConstructionGraph();
    }

    public override void Shutdown() => Active = false;

    public override void Remove()
    {
        Buildable.Community.RemoveWalkwaySegment(this);
        StopListeningTo(StartHookable);
        StopListeningTo(EndHookable);
        _startTransform.OrNull()?.SceneObject.Destroy();
        _endTransform.OrNull()?.SceneObject.Destroy();
    }

    public override bool IsEnabled() => true;

    public override bool CanBeUpgraded() => true;

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new SegmentPersistentData(this);

    /// <summary>Stretches the look and the boundary to the real length.</summary>
    public void UpdateScale()
    {
        Buildable.Boundary.OrNull()?.SetSize(Buildable.Properties.Width, ScaledLength / 2);
        // A 6 m walkway with a model of Length 4 gets the factor 1.5. Calling this again doesn't
        // add up, since the factor applies to the authored scale.
        WalkwayScalable.SetZScale(_scalables, ScaledLength / Length);
    }

    /// <summary>The caller links the constructions as neighbours.</summary>
    public void SetStartHookable(Hookable hookable, Vector3 segmentStartPositionAdjustment = default) =>
        StartHookable = MoveAnchor(_startTransform!, StartHookable, hookable, segmentStartPositionAdjustment);

    /// <inheritdoc cref="SetStartHookable"/>
    public void SetEndHookable(Hookable hookable, Vector3 segmentEndPositionAdjustment = default) =>
        EndHookable = MoveAnchor(_endTransform!, EndHookable, hookable, segmentEndPositionAdjustment);

    /// <summary>
    /// The end is compared first, so a hookable that holds both ends is reported as the end. The
    /// out value is false too when neither matches.
    /// </summary>
    public bool IsHookedTo(Hookable hookable, out bool isHookedToEnd) =>
        (isHookedToEnd = hookable == EndHookable) || hookable == StartHookable;

    public bool IsStartOrEndHookable(Buildable buildable) =>
        buildable == StartHookable.OrNull()?.Buildable || buildable == EndHookable.OrNull()?.Buildable;

    /// <summary>
    /// Null while no markers have been made.
    /// </summary>
    [OnlyAlive]
    public HierarchicalNodeMarker? ReturnClosestHierarchicalNodeMarker(Vector3 position) =>
        _futureHierarchicalNodeMarkers?.MinBy(marker => marker.Transform.Position.DistanceToLeveledSquared(position));

    /// <summary>Also before it is built, so that a building can be planned along it.</summary>
    public bool IsMarkerInRange(Vector3 position, float range) =>
        Array.Exists(_futureHierarchicalNodeMarkers ?? [], marker => marker.IsInRange(position, Math.Min(marker.Range, range)));

    /// <summary>
    /// Finish calls this for a walkway that has its markers. After an upgrade or a load Finish came
    /// too early, so OnUpgraded and SegmentPersistentData call it themselves.
    /// </summary>
    public void AddHierarchicalMarkersToConstructionGraph()
    {
        Buildable.SpawnedVisual.HierarhicalNodeParent.OrNull()?.SetActive(true);
        // They are there already after a cancelled salvage.
        foreach (var marker in _futureHierarchicalNodeMarkers ??= InstantiateFutureHierarchicalMarkers())
            marker.AddToConstructionGraph(logWarning: false);
    }

    HierarchicalNodeMarker[] InstantiateFutureHierarchicalMarkers()
    {
        // Authored markers replace the computed rows. Their parent may be inactive until the
        // markers join the graph, so inactive ones are collected as well.
        if (Buildable.SpawnedVisual.HierarhicalNodeParent.OrNull() is { } authored)
            return [.. authored.GetAllInChildren<HierarchicalNodeMarker>(includeInactive: true)];
        // Rounded up so that the spacing never exceeds the spread. For 4 m and a spread of 1.5,
        // 2.67 becomes 3 rows, 1.33 m apart.
        var rows = (int)MathF.Ceiling(ScaledLength / HierarchicalMarkerSpread);
        var parent = Obstacle.PrimaryMarker!.Transform;
        var markers = new HierarchicalNodeMarker[2 * rows];
        for (var row = 0; row < rows; row++)
        {
            // Measured from the middle, with half a spacing left free at either end: the three
            // rows on 4 m lie at -1.33, 0 and 1.33.
            var z = ScaledLength * ((row + 0.5f) / rows - 0.5f);
            markers[2 * row] = HierarchicalNodeMarker.Instantiate(new(-LaneOffset, 0, z), parent);
            markers[2 * row + 1] = HierarchicalNodeMarker.Instantiate(new(LaneOffset, 0, z), parent);
        }
        return markers;
    }

    static Transform CreateAnchor(string name, Vector3 position)
    {
        var anchor = new SceneObject(name).Transform;
        anchor.Position = position;
        return anchor;
    }

    Hookable MoveAnchor(Transform anchor, Hookable? from, Hookable to, Vector3 adjustment)
    {
        // Removing before adding leaves a single handler when an end is set again to the hookable
        // it already has.
        StopListeningTo(from);
        to.Buildable.OnBuildableUpgradedEvent.Add(OnNeighbourConstructionUpgrade);
        // Measured against the body at rest, so that the wave of the moment doesn't shift the walkway for good.
        var place = to.Transform.ToLocal(anchor.Position + adjustment);
        // The parent changes without keeping the world position, so place had to be worked out
        // before this. The height comes from the hookable and not from the anchor.
        anchor.SetParent(to.Buildable.BuoyantTransform, keepWorld: false);
        anchor.LocalPosition = place.SetY(to.HookHeightOffset);
        return to;
    }

    void StopListeningTo(Hookable? hookable) =>
        hookable.OrNull()?.Buildable.OnBuildableUpgradedEvent.Remove(OnNeighbourConstructionUpgrade);

    void OnNeighbourConstructionUpgrade(Buildable buildable, Buildable instantiatedBuildable)
    {
        if (!instantiatedBuildable.TryReturnBuildableExtendable<Hookable>(out var successor)) return;
        // Two separate checks and no else, as one building may hold both ends. An upgrade without
        // a Hookable leaves the ends as they are.
        if (buildable == StartHookable.OrNull()?.Buildable) SetStartHookable(successor);
        if (buildable == EndHookable.OrNull()?.Buildable) SetEndHookable(successor);
    }

    void OnUpgraded(Buildable buildable, Buildable instantiatedBuildable)
    {
        if (!instantiatedBuildable.TryReturnBuildableExtendable<WalkwaySegment>(out var successor)) return;
        // The successor gets the positions given at placement and starts listening to the same
        // hookables. Its length is set here, before UpdateScale needs it.
        successor.InitializeSegment(StartPosition, EndPosition, StartHookable!, EndHookable!, ScaledLength);
        successor.UpdateScale();
        successor.AddHierarchicalMarkersToConstructionGraph();
    }
}
