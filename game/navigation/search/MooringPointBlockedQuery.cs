namespace WrackleGame;

/// <summary>Whether a mooring point's boat can get out of the town: a flood over the water that strives outwards.</summary>
public sealed class MooringPointBlockedQuery : PathfindingQueryBase, INavigator
{
    const int MostAtOnce = 4;
    const int TransitionCostWithoutBoat = 1000;
    const float OffWaterPenalty = 10000;

    static readonly PerProcess<ObjectPool<MooringPointBlockedQuery>> InstancePool = new(() => new(() => new()));
    static readonly PerProcess<ObjectPool<Data>> OwnData = new(() => new(() => new(1024, 1024), MostAtOnce));

    readonly List<PathfindingNode> _way = [];
    float _constructionRadiusSquared;
    Polygon[] _planned = [];

    public MooringPoint MooringPoint { get; private set; } = null!;

    /// <summary>Where the search begins in place of the point's own target, for a berth that is still to be built.</summary>
    public Vector3? Entrance { get; set; }

    /// <summary>The answer, once it is no longer executing.</summary>
    public bool IsBlocked => !PathFound;

    /// <summary>The cells of the way out that it found, from the berth on.</summary>
    public IReadOnlyList<PathfindingNode> Way => _way;

    public byte RequiredClearance { get; private set; }

    public byte PreferredClearance { get; private set; }

    public int TransitionCost { get; private set; }

    protected override ObjectPool<Data> DataPool => OwnData.Value;

    /// <summary>For the point's own boat; without one, for any of the given clearance.</summary>
    /// <param name="planned">Outlines that don't stand in the water yet, but are to count as if they did.</param>
    public static MooringPointBlockedQuery Get(
        MooringPoint mooringPoint, byte minimumRequiredClearance, params Polygon[] planned)
    {
        var query = InstancePool.Value.Get()!;
        var boat = mooringPoint.LinkedBoat.OrNull()?.Navigator.OrNull();
        (query.MooringPoint, query.IsExecuting, query.PathFound) = (mooringPoint, true, false);
        query.RequiredClearance = boat.OrNull()?.RequiredClearance ?? minimumRequiredClearance;
        query.PreferredClearance = boat.OrNull()?.PreferredClearance ?? minimumRequiredClearance;
        query.TransitionCost = boat.OrNull()?.TransitionCost ?? TransitionCostWithoutBoat;
        query._planned = planned;
        query._constructionRadiusSquared = MathF.Pow(GameplaySettings.ReturnConstructionRadius(), 2);
        return query;
    }

    /// <summary>Whether a boat that needs the clearance would still get through the cell between the outlines.</summary>
    public static bool LeavesRoom(PathfindingNode cell, byte clearance, Polygon[] planned)
    {
        foreach (var outline in planned)
            if (((GridNode)cell).ReturnIsPolygonOverlapping(outline, clearance - 1)) return false;
        return true;
    }

    public float ReturnTerrainPenalty(Navigator.TerrainType terrain) =>
        terrain == Navigator.TerrainType.WaterSurface ? 1 : OffWaterPenalty;

    public override bool Execute(int index, bool async)
    {
        var cell = Entrance is { } entrance
            ? GameManager.GraphManager?.ReturnNode(entrance, Graph.Type.WaterSurface)
            : MooringPoint.OrNull()?.MooringTarget.OrNull()?.ReturnNode(Graph.Type.WaterSurface);
        if (cell is not { } berth)
        {
            Complete();
            return true;
        }
        if (!TryBegin(index, berth, out _)) return false;
        Run(async);
        return true;
    }

    public override bool ProcessNextNode()
    {
        if (!TryCloseBest(out var current)) return false;
        if (CanPass(current.Node) && ReturnRoomToBorder(current) < 0)
        {
            PathFound = true;
            TryRetracePath(current, _way);
            return false;
        }
        foreach (var neighbor in NeighborsOf(current))
        {
            if (!neighbor.IsGridNode || neighbor.IsBlocked || IsClosed(neighbor) || !CanPass(neighbor)) continue;
            if (TryReturnNodeData(neighbor, out var record))
            {
                Improve(record, current, record.ReturnGCost(current, this));
                continue;
            }
            record = AddRecord(neighbor);
            Open(record, current, record.ReturnGCost(current, this), ReturnRoomToBorder(record));
        }
        return true;
    }

    protected override void ReturnToPool()
    {
        (MooringPoint, Entrance, _planned) = (null!, null, []);
        _way.Clear();
        InstancePool.Value.Return(this);
    }

    bool CanPass(PathfindingNode cell) => cell.CanFitNavigator(this) && LeavesRoom(cell, RequiredClearance, _planned);

    /// <summary>Smaller further out, and negative beyond the town.</summary>
    float ReturnRoomToBorder(PathfindingNodeData cell) => _constructionRadiusSquared - cell.RootPosition.LengthSquared();
}
