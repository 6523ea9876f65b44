namespace WrackleGame;

/// <summary>
/// The preview of a building that docks to the town: it knows what it is hooked to, and whether it may stand there.
/// </summary>
public class ConstructionPreview : BuildablePreview
{
    /// <summary>
    /// Footprints are tested this much smaller, so that rounding never makes an overlap of two that only touch.
    /// </summary>
    const float TouchMargin = 0.02f;

    readonly MarkerProxy? _primaryMarker;
    readonly Polygon _innerFootprint = new();

    /// <param name="createMarkerProxy">It may stand only where drifters could walk onto it.</param>
    public ConstructionPreview(
        Buildable buildable, VisualPrefabPreviewSettings previewSettings, int visualIndex, bool createMarkerProxy)
        : base(buildable, previewSettings, visualIndex)
    {
        BlockingPolygon = Buildable.CreateBlockingPolygon(Properties, BuildableSettings.Current.GridSize, Transform, Transform);
        var boundary = Properties.ReturnBoundary()
            ?? throw new NotSupportedException($"'{Properties.AssetName}' has no boundary to be previewed with.");
        Boundary = boundary.Instantiate(Transform);
        if (!Properties.UseCustomSize) Boundary.SetSize(Properties.Width, Properties.Depth);
        VisualBoundary.Display(true);
        if (createMarkerProxy && buildable.Get<Target>()?.PrimaryMarker.OrNull() is { } marker)
            _primaryMarker = new(marker, Transform);
    }

    public Hookable? Hookable { get; private set; }

    public Hookable.Hook? Hook { get; private set; }

    public bool IsHooked => Hook is not null && Hookable.Exists();

    public VisualBoundary Boundary { get; }

    public Polygon BlockingPolygon { get; }

    /// <summary>The result of the last test.</summary>
    public PlacementFault Fault { get; private set; } = PlacementFault.NotDocked;

    public bool CanPlace => Fault == PlacementFault.None;

    /// <summary>What the last test found in its way.</summary>
    public Polygon? Obstruction { get; private set; }

    public bool IsShown => Transform.SceneObject.ActiveSelf;

    public void Enable() => Transform.SceneObject.SetActive(true);

    public void Disable() => Transform.SceneObject.SetActive(false);

    public void SetHook(Hookable? hookable, Hookable.Hook? hook) => (Hookable, Hook) = (hookable, hook);

    public void SetFault(PlacementFault fault, Polygon? obstruction = null)
    {
        (Fault, Obstruction) = (fault, obstruction);
        SetValid(CanPlace);
    }

    public void UpdateCanBePlaced(bool needsHook, bool checkFreeformBlockers) =>
        SetFault(FindFault(needsHook, checkFreeformBlockers, out var obstruction), obstruction);

    /// <summary>What speaks against its present place.</summary>
    public PlacementFault FindFault(bool needsHook, bool checkFreeformBlockers, out Polygon? obstruction)
    {
        obstruction = null;
        if (!WorldManager.IsInConstructionRadius(Transform.Position)) return PlacementFault.TooFar;
        obstruction = FindOverlap(Buildable.BlockingPolygons)
            ?? (checkFreeformBlockers ? FindOverlap(Buildable.FreeformBlockerPolygons) : null);
        if (obstruction is not null) return PlacementFault.Obstructed;
        if (needsHook && !IsHooked) return PlacementFault.NotDocked;
        return ConnectsToNavMesh() ? PlacementFault.None : PlacementFault.NoWayOn;
    }

    public bool IsOverlapping(HashSet<Polygon> blockingPolygons) => FindOverlap(blockingPolygons) is not null;

    public bool IsOverlapping(Polygon polygon)
    {
        UpdateFootprint();
        return FootprintOverlaps(polygon);
    }

    public bool ConnectsToNavMesh()
    {
        if (_primaryMarker is null) return true;
        WalkwaySegment? walkway = null;
        if (IsHooked) Hookable!.TryReturnWalkwaySegment(out walkway);
        return _primaryMarker.ReturnConnectsToNavMesh(walkway);
    }

    Polygon? FindOverlap(HashSet<Polygon> polygons)
    {
        UpdateFootprint();
        foreach (var polygon in polygons)
            if (FootprintOverlaps(polygon)) return polygon;
        return null;
    }

    bool FootprintOverlaps(Polygon polygon)
    {
        polygon.Update(checkPosition: true);
        return _innerFootprint.IsOverlapping(polygon);
    }

    void UpdateFootprint()
    {
        Polygon.FastUpdate();
        var center = Polygon.Bounds.Center;
        Span<Vector2> corners = stackalloc Vector2[Polygon.VertexCount];
        for (var i = 0; i < corners.Length; i++) corners[i] = Numbers.MoveTowards(Polygon.Points[i], center, TouchMargin);
        _innerFootprint.Update(corners);
    }
}
