namespace WrackleGame;

/// <summary>Fills the sea ahead with quests and castaways whenever the town enters a region or scouts one.</summary>
public sealed class RegionTriggers : IScenarioTrigger
{
    static readonly PerScene<List<IWorldRegion>> ActedFor = new(() => []);

    [Authored] SerializeReferencePickingList<ScenarioTriggerableBase> _firstEnteredRegionTriggerables = new();

    /// <summary>The first that fires ends the handling of an entered region.</summary>
    [Authored] TriggerableQuest[] _regionEnteredTriggerableQuests = [];

    [Authored] SerializeReferencePickingList<ScenarioTriggerableBase> _firstScoutedRegionTriggerables = new();
    [Authored] int _firstScoutedRegionMaxTriggerCount = 2;

    /// <summary>When entering a region may do what scouting one does.</summary>
    [Authored] IScenarioTriggerableCondition[] _regionEnteredFallbackTriggerConditions = [];

    /// <summary>At most one of the quests starts; every one of the spawning triggerables is tried.</summary>
    [Authored] TriggerableQuest[] _triggerableQuests = [];

    [Authored] ScenarioTriggerableBase[] _spawningTriggerables = [];

    /// <summary>Those for which such a trigger acted last: the entered region, or the neighbours of a scouted one.</summary>
    public static List<IWorldRegion> Regions => ActedFor.Value;

    public IEnumerable<ScenarioTriggerableBase> Triggerables =>
    [
        .. _firstEnteredRegionTriggerables.Items, .. _regionEnteredTriggerableQuests, .. _firstScoutedRegionTriggerables.Items,
        .. _triggerableQuests, .. _spawningTriggerables,
    ];

    public void Initialize()
    {
        foreach (var quest in _triggerableQuests) quest.Initialize();
        GameEventDispatcher.AddListener(GameEventType.RegionEntered, OnRegionEntered);
        GameEventDispatcher.AddListener(GameEventType.ScoutRegion, OnScoutRegion);
    }

    public void Uninitialize()
    {
        GameEventDispatcher.RemoveListener(GameEventType.RegionEntered, OnRegionEntered);
        GameEventDispatcher.RemoveListener(GameEventType.ScoutRegion, OnScoutRegion);
    }

    void OnRegionEntered(GameEvent? gameEvent)
    {
        if (gameEvent is not MapEvent { Region: { } entered }) return;
        if (entered.IsFirstWithFlags(WorldRegionFlags.Visited))
        {
            PickAndTrigger(_firstEnteredRegionTriggerables, 1);
            return;
        }
        if (!WorldManager.TryReturnCurrentRegion(out var current)) return;
        ActFor([current]);
        if (_regionEnteredTriggerableQuests.TryTriggerFirst(null)) return;
        if (_regionEnteredFallbackTriggerConditions.AreMet()) TriggerDefault(null);
    }

    void OnScoutRegion(GameEvent? gameEvent)
    {
        if (gameEvent is not ScoutingEvent scouting) return;
        if (scouting.Region.IsFirstWithFlags(WorldRegionFlags.Scouted) && !_firstScoutedRegionTriggerables.IsEmpty())
        {
            PickAndTrigger(_firstScoutedRegionTriggerables, _firstScoutedRegionMaxTriggerCount);
            return;
        }
        if (!WorldManager.TryReturnCurrentRegion(out var current)) return;
        ActFor(current.Neighbors);
        TriggerDefault(scouting.Agent.OrNull()?.Descriptor);
    }

    void TriggerDefault(AgentDescriptor? actor)
    {
        _triggerableQuests.TryTriggerFirst(actor);
        foreach (var triggerable in _spawningTriggerables) triggerable.TryTrigger(actor);
    }

    static void ActFor(IEnumerable<IWorldRegion> regions)
    {
        Regions.Clear();
        Regions.AddRange(regions);
    }

    static void PickAndTrigger(SerializeReferencePickingList<ScenarioTriggerableBase> pickingList, int max)
    {
        var wanted = Math.Max(1, max);
        for (var attempts = pickingList.Count; attempts > 0 && wanted > 0; attempts--)
            if (pickingList.TryPickItem(out var picked) && picked.TryTrigger(null)) wanted--;
    }
}
