namespace WrackleGame;

/// <summary>Something in the water that swimmers and boats go around, and can head for: a building, a landmark.</summary>
public class Obstacle : Target
{
    const int OBSTABLE_RANGE = 8;

    static readonly PerScene<List<Obstacle>> All = new(() => []);
    static readonly PerScene<List<Obstacle>> NearTown = new(() => []);

    /// <summary>The graphs it blocks.</summary>
    [Authored] public Graph.Type ObstacleGraphType = Graph.Type.WaterSurface;
    [Authored] public Polygon Polygon = new();
    /// <summary>It blocks anew by itself when it has drifted by the threshold.</summary>
    [Authored] bool _autoUpdateGraphs;
    [Authored] float _refreshThreshold = 1;
    /// <summary>Nothing can be built within its outline.</summary>
    [Authored] bool _buildBlockingObstacle;

    readonly List<PathfindingPolygon> _pathfindingPolygons = [];
    Vector2 _lastPosition = Vector2.One;
    bool _initialized, _updateGraphs;

    public static List<Obstacle> AllObstacles => All.Value;

    /// <summary>Those near enough to the town to stand in the way of a straight swim.</summary>
    public static List<Obstacle> LineOfSightObstables => NearTown.Value;

    /// <summary>How many cells around it know their distance to it.</summary>
    public int ClearanceRange => OBSTABLE_RANGE;

    protected override void OnCreated()
    {
        base.OnCreated();
        Polygon.Initialize(Transform);
        SetRadius();
        AllObstacles.Add(this);
        OnTownheartMoved(null);
        if (_buildBlockingObstacle)
        {
            Buildable.BlockingPolygons.Add(Polygon);
            Buildable.FreeformBlockerPolygons.Add(Polygon);
        }
        GameEventDispatcher.AddListener(GameEventType.UpdateAllObstacles, OnUpdateAllObstacles);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
    }

    protected override void OnLateFrame()
    {
        Polygon.Update(checkPosition: true);
        var hasDrifted = _autoUpdateGraphs && !Polygon.Position2D.IsInRange(_lastPosition, _refreshThreshold);
        if (!_updateGraphs && !hasDrifted) return;
        _lastPosition = Polygon.Position2D;
        foreach (var polygon in _pathfindingPolygons) polygon.UpdateGraphs();
        _updateGraphs = false;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        AllObstacles.Remove(this);
        LineOfSightObstables.Remove(this);
        Release();
        Buildable.BlockingPolygons.Remove(Polygon);
        Buildable.FreeformBlockerPolygons.Remove(Polygon);
    }

    /// <summary>Starts blocking, after this frame, with the shapes of a provider below it or else with its outline.</summary>
    public void Initialize()
    {
        InitializePathfindinPolygons();
        StartBlocking();
    }

    /// <summary>
    /// Takes a new outline and blocks with the given shapes, which lie in its own space; without any, as above.
    /// </summary>
    public void Initialize(List<Transform> vertices, IReadOnlyList<Vector2Polygon> pathfindingPolygons)
    {
        foreach (var shape in pathfindingPolygons) _pathfindingPolygons.Add(new(this, shape));
        Polygon.Initialize(Transform, vertices);
        SetRadius();
        if (pathfindingPolygons.Count == 0) InitializePathfindinPolygons();
        StartBlocking();
    }

    /// <summary>Frees the water under it. It can be initialised again, as a building that was moved is.</summary>
    public void Release()
    {
        foreach (var polygon in _pathfindingPolygons) polygon.OnDestroy();
        _pathfindingPolygons.Clear();
        _initialized = false;
    }

    public void SetRadius() =>
        Radius = Polygon.Vertices.Select(vertex => Vector3.Distance(vertex.Position, Position)).DefaultIfEmpty().Max();

    /// <summary>Whether a corner of it, or the way into one of its mooring points, is within the boats' reach.</summary>
    public bool IsInBoatRadius() =>
        Polygon.Vertices.Exists(vertex => WorldManager.IsInBoatRadius(vertex.Position))
        || MooringPoints.Exists(point => WorldManager.IsInBoatRadius(point.EntranceTransform.Position));

    /// <summary>
    /// Whether the way from the origin along the direction, with the width on each side, touches what it blocks.
    /// </summary>
    public bool ReturnIsLineIntersecting(Vector3 origin, Vector3 direction, float width)
    {
        var reach = Rect.Between(origin.Vector2TopDown(), (origin + direction).Vector2TopDown()).Grow(width + 1);
        foreach (var polygon in _pathfindingPolygons)
        {
            if (polygon.VertexCount == 0 || !polygon.Bounds.Overlaps(reach)) continue;
            if (polygon.ReturnIsLineIntersecting(origin, direction, width)) return true;
        }
        return false;
    }

    void InitializePathfindinPolygons()
    {
        if (_pathfindingPolygons.Count > 0)
        {
            Log.Error($"Pathfinding polygons for Obstacle '{this}' have already been initialized.", this);
            return;
        }
        if (GetInChildren<IPolygonProvider>() is not { } provider || !provider.TryGetPathfindingPolygons(out var shapes))
            shapes = [Polygon];
        foreach (var shape in shapes) _pathfindingPolygons.Add(new(this, shape));
    }

    void StartBlocking()
    {
        // Obstacles that drift together then don't all block anew in the same frame.
        _refreshThreshold += Dice.Shared.Range(-_refreshThreshold / 2, _refreshThreshold / 2);
        _updateGraphs = true;
        OnTownheartMoved(null);
        _initialized = true;
    }

    void OnTownheartMoved(GameEvent? gameEvent)
    {
        if (IsVessel) return;
        if (IsInBoatRadius()) LineOfSightObstables.AddUnique(this);
        else LineOfSightObstables.Remove(this);
    }

    /// <summary>The world was shifted under the town.</summary>
    void OnUpdateAllObstacles(GameEvent? gameEvent)
    {
        if (!_initialized) return;
        foreach (var polygon in _pathfindingPolygons) polygon.Clear();
        _updateGraphs = true;
    }
}
