/*
 * Floods the water grid from a mooring point's berth, taking the square of the construction radius
 * as the border to get past. Get fills a pooled query, which also serves as the navigator whose
 * clearance and costs the search uses. Execute starts at the berth, and ProcessNextNode closes one
 * cell per call until one lies beyond the border or none can be taken.
 */
namespace WrackleGame;

/// <summary>Whether a mooring point's boat can get out of the town: a flood over the water that strives outwards.</summary>
public sealed class MooringPointBlockedQuery : PathfindingQueryBase, INavigator
{
    const int MostAtOnce = 4;
    const int TransitionCostWithoutBoat = 1000;
    const float OffWaterPenalty = 10000;

    static readonly PerProcess<ObjectPool<MooringPointBlockedQuery>> InstancePool = new(() => new(() => new()));
    static readonly PerProcess<ObjectPool<Data>> OwnData = new(() => new(() => new(1024, 1024), MostAtOnce));

    float _constructionRadiusSquared;

    public MooringPoint MooringPoint { get; private set; } = null!;

    /// <summary>The answer, once it is no longer executing.</summary>
    public bool IsBlocked => !PathFound;

    public byte RequiredClearance { get; private set; }

    public byte PreferredClearance { get; private set; }

    public int TransitionCost { get; private set; }

    protected override ObjectPool<Data> DataPool => OwnData.Value;

    /// <summary>For the point's own boat; without one, for any of the given clearance.</summary>
    public static MooringPointBlockedQuery Get(MooringPoint mooringPoint, byte minimumRequiredClearance)
    {
        var query = InstancePool.Value.Get()!;
        var boat = mooringPoint.LinkedBoat.OrNull()?.Navigator.OrNull();
        (query.MooringPoint, query.IsExecuting, query.PathFound) = (mooringPoint, true, false);
        query.RequiredClearance = boat.OrNull()?.RequiredClearance ?? minimumRequiredClearance;
        query.PreferredClearance = boat.OrNull()?.PreferredClearance ?? minimumRequiredClearance;
        query.TransitionCost = boat.OrNull()?.TransitionCost ?? TransitionCostWithoutBoat;
        query._constructionRadiusSquared = MathF.Pow(GameplaySettings.ReturnConstructionRadius(), 2);
        return query;
    }

    public float ReturnTerrainPenalty(Navigator.TerrainType terrain) =>
        terrain == Navigator.TerrainType.WaterSurface ? 1 : OffWaterPenalty;

    public override bool Execute(int index, bool async)
    {
        // Without a berth on the water nothing is searched, and PathFound keeps the false that Get
        // gave it, so the point counts as blocked.
        if (MooringPoint.OrNull()?.MooringTarget.OrNull()?.ReturnNode(Graph.Type.WaterSurface) is not { } berth)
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
        // Neighbours had to fit before they were opened, but the berth never went through that
        // loop, so its fit is tested here.
        if (current.Node.CanFitNavigator(this) && ReturnRoomToBorder(current) < 0)
        {
            PathFound = true;
            return false;
        }
        foreach (var neighbor in NeighborsOf(current))
        {
            if (!neighbor.IsGridNode || neighbor.IsBlocked || IsClosed(neighbor) || !neighbor.CanFitNavigator(this)) continue;
            if (TryReturnNodeData(neighbor, out var record))
            {
                // Only the cost can improve for a known cell; its room to the border depends on
                // its position alone.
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
        // Get resets PathFound when the instance is reused, so the answer must be read before
        // then.
        MooringPoint = null!;
        InstancePool.Value.Return(this);
    }

    /// <summary>Smaller further out, and negative beyond the town.</summary>
    float ReturnRoomToBorder(PathfindingNodeData cell) => _constructionRadiusSquared - cell.RootPosition.LengthSquared();
}
