namespace WrackleGame;

/// <summary>
/// In a new region with a free place: the region's own quest, or else, after a pause, the first of its triggerables that fires.
/// </summary>
public sealed class RegionEnteredTrigger : IScenarioTrigger
{
    /// <summary>Real seconds of play. The first pause counts from the start or the load of the game.</summary>
    [Authored] float _cooldown = 900;

    [Authored] IScenarioTriggerableCondition[] _conditions = [];
    [Authored] ScenarioTriggerableBase? _firstScoutableRegionTriggerable;
    [Authored] TriggerableQuest[] _triggerableQuests = [];
    [Authored] ScenarioTriggerableBase[] _triggerables = [];

    float _lastTriggerTimeStamp;

    public IEnumerable<ScenarioTriggerableBase> Triggerables => _firstScoutableRegionTriggerable is { } first
        ? [first, .. _triggerableQuests, .. _triggerables]
        : [.. _triggerableQuests, .. _triggerables];

    public void Initialize() => GameEventDispatcher.AddListener(GameEventType.RegionEntered, OnRegionEntered);

    public void Uninitialize() => GameEventDispatcher.RemoveListener(GameEventType.RegionEntered, OnRegionEntered);

    void OnRegionEntered(GameEvent? gameEvent)
    {
        if (gameEvent is not MapEvent { Region: { } region }) return;
        if (_firstScoutableRegionTriggerable is { } first && IsFirstScoutableRegion(region) && first.TryTrigger(null)) return;
        if (!region.HasUnscoutedDisabledLandmarks() || region.StartQuest(null)) return;
        var now = GameManager.TimeManager?.CurrentPlayTime ?? 0;
        if (now - _lastTriggerTimeStamp < _cooldown || !_conditions.AreMet()) return;
        if (_triggerableQuests.TryTriggerFirst(null) || _triggerables.TryTriggerFirst(null)) _lastTriggerTimeStamp = now;
    }

    static bool IsFirstScoutableRegion(IWorldRegion region) =>
        region.WorldTile.Index == 0 && region.TryReturnScoutingLandmark(out _)
        && !region.Neighbors.Any(neighbor => neighbor.Flags.HasFlag(WorldRegionFlags.Visited));
}
