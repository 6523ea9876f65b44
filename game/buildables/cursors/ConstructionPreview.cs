/*
 * Answers whether a building may stand at a given Placement and shows the outcome on the preview.
 * The constructor turns the outline into slightly drawn-in corners; each overlap test carries them
 * to the asked place in one shared footprint polygon and compares that with the town's polygons.
 * FindFault leaves the preview and its stored Fault alone, so a caller can try many places, while
 * UpdateCanBePlaced tests the current Place and stores the result. MoveTo therefore has to come
 * before UpdateCanBePlaced, because Place is read back from the transform and the hook.
 */
namespace WrackleGame;

/// <summary>
/// The preview of a building that docks to the town. It says of any place whether the building may stand there.
/// </summary>
public class ConstructionPreview : BuildablePreview
{
    /// <summary>
    /// Footprints are tested this much smaller, so that rounding never makes an overlap of two that only touch.
    /// </summary>
    const float TouchMargin = 0.02f;

    readonly MarkerProxy? _primaryMarker;
    readonly Vector3[] _corners;
    /// <summary>At the place that was asked about last.</summary>
    readonly Polygon _footprint = new();

    /// <param name="createMarkerProxy">It may stand only where drifters could walk onto it.</param>
    public ConstructionPreview(
        Buildable buildable, VisualPrefabPreviewSettings previewSettings, int visualIndex, bool createMarkerProxy)
        : base(buildable, previewSettings, visualIndex)
    {
        var center = Rect.Around(Properties.Outline).Center;
        // Each corner moves towards the middle of the outline's bounding rectangle. With that
        // middle at (0, 0), a corner at (1, 1) ends near (0.986, 0.986), so a square's sides draw
        // in by about 0.014 and not by the full margin.
        _corners = [.. Properties.Outline.Select(corner => Numbers.MoveTowards(corner, center, TouchMargin).Vector3TopDown(0))];
        var boundary = Properties.ReturnBoundary()
            ?? throw new NotSupportedException($"'{Properties.AssetName}' has no boundary to be previewed with.");
        Boundary = boundary.Instantiate(Transform);
        if (!Properties.UseCustomSize) Boundary.SetSize(Properties.Width, Properties.Depth);
        VisualBoundary.Display(true);
        if (createMarkerProxy && buildable.Get<Target>()?.PrimaryMarker.OrNull() is { } marker) _primaryMarker = new(marker);
    }

    public Hookable? Hookable { get; private set; }

    public Hookable.Hook? Hook { get; private set; }

    public Placement Place => new(Transform.Position, Transform.Rotation, Hookable, Hook);

    public bool IsHooked => Place.IsHooked;

    public VisualBoundary Boundary { get; }

    /// <summary>The result of the last test.</summary>
    public PlacementFault Fault { get; private set; } = PlacementFault.NotDocked;

    /// <summary>
    /// Speaks of the place alone: for a refusal that holds wherever it stands, the tool calls
    /// SetValid(false) afterwards, and this stays true.
    /// </summary>
    public bool CanPlace => Fault == PlacementFault.None;

    /// <summary>What the last test found in its way.</summary>
    public Polygon? Obstruction { get; private set; }

    public bool IsShown => Transform.SceneObject.ActiveSelf;

    public void Enable() => Transform.SceneObject.SetActive(true);

    public void Disable() => Transform.SceneObject.SetActive(false);

    public void SetHook(Hookable? hookable, Hookable.Hook? hook) => (Hookable, Hook) = (hookable, hook);

    public void MoveTo(Placement place)
    {
        SetHook(place.Hookable, place.Hook);
        Transform.SetLocalPose(WorldManager.WaterAdjustedPosition(place.Position), place.Rotation);
    }

    public void SetFault(PlacementFault fault, Polygon? obstruction = null)
    {
        (Fault, Obstruction) = (fault, obstruction);
        SetValid(CanPlace);
    }

    public void UpdateCanBePlaced(bool needsHook, bool checkFreeformBlockers) =>
        SetFault(FindFault(Place, needsHook, checkFreeformBlockers, out var obstruction), obstruction);

    /// <summary>What speaks against that place.</summary>
    public PlacementFault FindFault(Placement place, bool needsHook, bool checkFreeformBlockers, out Polygon? obstruction)
    {
        // The first fault found wins, so the order of the tests decides what is reported: too far
        // hides an overlap, and an overlap hides a missing edge. An obstruction comes back only
        // together with Obstructed.
        obstruction = null;
        if (!WorldManager.IsInConstructionRadius(place.Position)) return PlacementFault.TooFar;
        // The sets have no order, so this is some polygon in the way, not the nearest. Freeform
        // blockers are searched only when no blocking polygon overlaps.
        obstruction = FindOverlap(place, Buildable.BlockingPolygons)
            ?? (checkFreeformBlockers ? FindOverlap(place, Buildable.FreeformBlockerPolygons) : null);
        if (obstruction is not null) return PlacementFault.Obstructed;
        if (needsHook && !place.IsHooked) return PlacementFault.NotDocked;
        return ConnectsToNavMesh(place) ? PlacementFault.None : PlacementFault.NoWayOn;
    }

    public bool IsOverlapping(Placement place, HashSet<Polygon> polygons) => FindOverlap(place, polygons) is not null;

    public bool IsOverlapping(Placement place, Polygon polygon)
    {
        UpdateFootprint(place);
        return FootprintOverlaps(polygon);
    }

    bool ConnectsToNavMesh(Placement place)
    {
        // No marker was asked for, or the building has none; NoWayOn can't come up then.
        if (_primaryMarker is null) return true;
        WalkwaySegment? walkway = null;
        if (place.IsHooked) place.Hookable!.TryReturnWalkwaySegment(out walkway);
        // FindFault also gets places that never went through MoveTo, so the height is adjusted to
        // the water here.
        return _primaryMarker.ReturnConnectsToNavMesh(
            place with { Position = WorldManager.WaterAdjustedPosition(place.Position) }, walkway);
    }

    Polygon? FindOverlap(Placement place, HashSet<Polygon> polygons)
    {
        UpdateFootprint(place);
        foreach (var polygon in polygons)
            if (FootprintOverlaps(polygon)) return polygon;
        return null;
    }

    bool FootprintOverlaps(Polygon polygon)
    {
        polygon.Update(checkPosition: true);
        return _footprint.IsOverlapping(polygon);
    }

    /// <summary>
    /// Overwrites the shared footprint, so it must run before FootprintOverlaps whenever the place
    /// changes; FindOverlap does it once for a whole set.
    /// </summary>
    void UpdateFootprint(Placement place)
    {
        Span<Vector2> corners = stackalloc Vector2[_corners.Length];
        for (var i = 0; i < corners.Length; i++) corners[i] = place.ToWorld(_corners[i]).Vector2TopDown();
        _footprint.Update(corners);
    }
}
