namespace WrackleGame;

/// <summary>The room that the building takes on the water.</summary>
public sealed partial class Buildable
{
    static readonly PerScene<HashSet<Polygon>> Blocking = new(() => []);
    static readonly PerScene<HashSet<Polygon>> FreeformBlockers = new(() => []);

    BuildingLines? _buildingLines;

    /// <summary>Where nothing can be built: buildings' outlines drawn in by one grid cell, and obstacles.</summary>
    public static HashSet<Polygon> BlockingPolygons => Blocking.Value;

    /// <summary>The same with whole outlines, for building without the grid.</summary>
    public static HashSet<Polygon> FreeformBlockerPolygons => FreeformBlockers.Value;

    public List<Transform> OutlineCorners { get; } = [];

    /// <summary>The outline given at placement; none where the definition's holds.</summary>
    public Vector2[]? OutlinePositions { get; private set; }
    public Polygon OutlinePolygon { get; private set; } = null!;
    public Polygon BlockingPolygon { get; private set; } = null!;
    public VisualBoundary? Boundary { get; private set; }

    public static bool IsPointOverlapping(Vector3 point) =>
        BlockingPolygons.Any(polygon => polygon.ReturnPointIsOverlapping(point));

    /// <summary>The definition's outline with every corner drawn in by the inset, so that neighbours may touch.</summary>
    public static Polygon CreateBlockingPolygon(
        BuildableProperties properties, float inset, Transform buildableTransform, Transform parent)
    {
        var holder = new SceneObject("Blocker_Outline", parent).Transform;
        var outline = properties.Outline;
        var corners = new List<Transform>(outline.Length);
        for (var i = 0; i < outline.Length; i++)
        {
            var (previous, point, next) = (outline.GetValueWrapped(i - 1), outline[i], outline.GetValueWrapped(i + 1));
            var outward = ((point - previous).Direction() + (point - next).Direction()).Direction();
            corners.Add(CreateCorner($"BlockerOutlineCorner{i}", holder, point - outward * inset));
        }
        return CreatePolygon(buildableTransform, corners);
    }

    /// <summary>With its outlines, which not every reader brings up to date.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation)
    {
        (Transform.Position, Transform.Rotation) = (position, rotation);
        OutlinePolygon.Update(checkPosition: true);
        BlockingPolygon.Update(checkPosition: true);
    }

    /// <summary>Ropes and buoys mark the place while it is a building site.</summary>
    public void PlaceBuildingLines()
    {
        if (!_buildingLines.Exists()) _buildingLines = BuildingLines.Place(this);
    }

    public void RemoveBuildingSet() => _buildingLines.OrNull()?.SceneObject.Destroy();

    /// <summary>Where drifters go to reach it; while it is unfinished, a place on the deck beside it.</summary>
    public PathfindingNode? ReturnPathfindingNode(Navigator? navigator)
    {
        if (ReturnExtendable<Boat>()?.CurrentMooringPoint.OrNull() is MooringPoint berth)
            return berth.Buildable.ReturnPathfindingNode(navigator);
        if (!TryReturnBuildableExtendable<Construction>(out var construction)) return null;
        if (construction.TryReturnBuildablePhaseTargetNode(out var node)) return node;
        return construction.Target.PrimaryMarker.OrNull()?.Node ?? construction.Target.ReturnPathfindingNode(navigator);
    }

    public List<Agent> ReturnAgentsOnBuildable(List<Agent>? agents = null)
    {
        SceneObject.GetAllInChildren(agents ??= []);
        return agents;
    }

    /// <summary>Whether the architect may lift it.</summary>
    public bool IsDraggable()
    {
        if (BuildPhase != BuildPhase.Finished) return false;
        return _buildableExtendables.TrueForAll(extension => extension switch
        {
            Construction construction => construction != Construction.Townheart,
            Boat or WalkwayPonton => false,
            WalkwaySegment or Hookable => extension.CanBeDeconstructed(),
            DecorationSlots slots => slots.IsDraggable(),
            _ => true,
        });
    }

    void InitializeOutline(Vector2[]? outlinePositions)
    {
        OutlinePositions = outlinePositions;
        foreach (var point in outlinePositions ?? _properties.Outline)
            OutlineCorners.Add(CreateCorner($"OutlineCorner{OutlineCorners.Count}", StaticTransform, point));
        OutlinePolygon = CreatePolygon(Transform, OutlineCorners);
        BlockingPolygon = CreateBlockingPolygon(_properties, Shared.GridSize, Transform, StaticTransform);
        BlockingPolygons.Add(BlockingPolygon);
        FreeformBlockerPolygons.Add(OutlinePolygon);
    }

    void InitializeBoundary()
    {
        Boundary = _properties.ReturnBoundary()?.Instantiate(StaticTransform);
        if (!_properties.UseCustomSize) Boundary.OrNull()?.SetSize(_properties.Width, _properties.Depth);
    }

    static Transform CreateCorner(string name, Transform parent, Vector2 point)
    {
        var corner = new SceneObject(name, parent).Transform;
        corner.Position = parent.ToWorld(point.Vector3TopDown(0)).Leveled();
        return corner;
    }

    static Polygon CreatePolygon(Transform parent, List<Transform> corners)
    {
        var polygon = new Polygon();
        polygon.Initialize(parent, corners);
        return polygon;
    }
}
