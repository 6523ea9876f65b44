using System.Numerics;

namespace WrackleGame;

/// <summary>
/// Salvage floating debris, at a buoy or from a salvager. Until the quest's own patch is picked clean, only what comes from there
/// counts, and the bearing on the chart points to it; else to the nearest, also after each leg.
/// </summary>
public sealed class SalvageMarkerObjective()
    : SalvageObjectiveBase(GameEventType.AgentActionSalvagedMarkerItem, GameEventType.AgentActionSalvagedSalvagerItem)
{
    public enum Mode { ItemProperties = 0, PointOfInterestVariable = 1 }

    const float UsualReachBehind = 150;

    [Authored] ObjectiveAmountInitialization _amountInitialization = ObjectiveAmountInitialization.StatsManager;
    [Authored] bool _includePreSalvaged = true;
    [Authored] Mode _mode;
    [Authored] int _pointOfInterestVariable;

    /// <summary>Debris farther behind the town than this isn't worth turning round for.</summary>
    [Authored] float _reachBehind = UsualReachBehind;

    /// <summary>What the quest's own patch holds of the kind, without those that were counted.</summary>
    int _left;

    /// <summary>The patch that the player is led to. Even a few pieces within reach are better than many elsewhere.</summary>
    public override object? Way => IsCompleted() ? null
        : FindOwnPatch() is { } own && own.Holds(_itemProperties) ? own
        : FindPatches(_itemProperties, _reachBehind).Find(patch => patch.State == ISpawnerState.Interactable)
            ?? FindNearestPatch();

    public override bool NeedsPlayer => !IsCompleted() && !HasBuoyAt(_itemProperties);

    protected override ObjectiveAmountInitialization AmountInitialization =>
        _includePreSalvaged ? _amountInitialization : ObjectiveAmountInitialization.Zero;

    protected override int SalvagedSoFar => GameManager.GameStatsManager.GetSalvagedMarkerItemsCount(_itemProperties);

    public override void Initialize()
    {
        base.Initialize();
        if (IsCompleted()) return;
        _left = CountOwn();
        // Whether it needs the player goes by them.
        Listen(GameEventType.MarkerPlaced, _ => ReportProgress());
        Listen(GameEventType.MarkerDestroyed, _ => ReportProgress());
        if (!_bearing.Enabled) return;
        Listen(GameEventType.MapActivated, _ => PickTarget());
        Listen(GameEventType.WorldMapStoppedMoving, _ => PickTarget());
        if (UIManager.State == UIState.Map) PickTarget();
    }

    public override string GetNonLocalizedDescription() => $"Salvage: {ItemName}";

    protected override bool CountsNext()
    {
        var left = CountOwn();
        if (left == 0) return true;
        if (left >= _left) return false;
        _left--;
        return true;
    }

    PointOfInterestSpawner? FindOwnPatch() => _mode == Mode.PointOfInterestVariable
        ? Quest?.GetVariableValue<PointOfInterestSpawner>(this, _pointOfInterestVariable)
        : null;

    int CountOwn() => FindOwnPatch() is { } own ? CountIn(own) : 0;

    int CountIn(PointOfInterestSpawner patch)
    {
        var auditor = Inventory.Auditor;
        auditor.Reset();
        patch.CountItems(auditor);
        return auditor.TryReturnCountedItem(_itemProperties, out var counted)
            ? counted.ReturnCount(InventoryAuditor.CountType.All)
            : 0;
    }

    void PickTarget()
    {
        var own = FindOwnPatch();
        var patch = own?.Holds(_itemProperties) == true ? own : FindNearestPatch();
        if (patch is null)
        {
            Log.Info("No valid wrackle found anywhere for SalvageMarkerObjective!");
            _bearing.Uninitialize();
            return;
        }
        if (patch == own) AddBlockingSpawner(patch);
        _bearing.Initialize(this, patch, _itemProperties);
        _bearing.SetActive(true);
    }

    /// <summary>Finds a patch that holds as much as is asked for, rather than a few pieces among other debris.</summary>
    PointOfInterestSpawner? FindNearestPatch()
    {
        var patches = FindPatches(_itemProperties, _reachBehind);
        return patches.Find(patch => CountIn(patch) >= _amount) ?? patches.FirstOrDefault();
    }

    /// <summary>All patches with something of the kind, the nearest first.</summary>
    public static List<PointOfInterestSpawner> FindPatches(ItemProperties item, float reachBehind = UsualReachBehind)
    {
        if (!WorldManager.TryReturnWorld(out var world)) return [];
        var town = world.ShownTownheartPosition;
        return
        [
            .. world.AllPointsOfInterest
                .Where(patch => patch.WorldPosition.X >= town.X - reachBehind && patch.Holds(item))
                .OrderBy(patch => Vector3.DistanceSquared(patch.WorldPosition, town)),
        ];
    }
}
