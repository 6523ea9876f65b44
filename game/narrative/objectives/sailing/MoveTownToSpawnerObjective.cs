using System.Numerics;

namespace WrackleGame;

/// <summary>
/// Sail the town to a place. It takes its target when its group is shown, or else whenever the chart is opened,
/// and shows the way.
/// </summary>
public abstract class MoveTownToSpawnerObjective<T> : MoveTownObjective where T : class, ISpawner
{
    [Authored] SpawnerObjectiveBearing _bearing = new();

    protected override SpawnerObjectiveBearing Bearing => _bearing;

    protected T? Target { get; private set; }

    protected abstract float Radius { get; }

    protected abstract string TargetName { get; }

    public override void Initialize()
    {
        Target = null;
        base.Initialize();
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (!active) _bearing.SetActive(false);
        else if (!IsCompleted() && !TryTakeTarget()) Listen(GameEventType.MapActivated, OnMapActivated);
    }

    public override void Uninitialize()
    {
        _bearing.Uninitialize();
        base.Uninitialize();
    }

    public override string GetNonLocalizedDescription() => $"Move To Landmark \"{TargetName}\"";

    protected override bool IsArrived() =>
        WorldManager.TryReturnWorld(out var world) && (Target ?? FindTarget(world)) is { } place
        && IsReached(place, world.ShownTownheartPosition);

    protected virtual bool IsReached(T place, Vector3 town) =>
        Vector3.DistanceSquared(town, place.WorldPosition) <= Radius * Radius;

    /// <summary>Among what is there.</summary>
    protected abstract T? FindTarget(World world);

    /// <summary>Nothing was found: the last chance to place a target.</summary>
    protected abstract T? OnTargetMissing();

    protected virtual void OnTargetTaken(T target) { }

    bool TryTakeTarget()
    {
        if (!WorldManager.TryReturnWorld(out var world)) return false;
        Target ??= FindTarget(world) ?? OnTargetMissing();
        if (Target is null) return false;
        OnTargetTaken(Target);
        _bearing.Initialize(this, Target);
        _bearing.SetActive(true);
        return true;
    }

    void OnMapActivated(GameEvent? gameEvent)
    {
        if (IsActive && Target is null) TryTakeTarget();
    }
}
