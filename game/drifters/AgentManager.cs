namespace WrackleGame;

/// <summary>Brings the first drifters in, hands out food and drink, and finds the sick a bed.</summary>
public sealed class AgentManager : SceneBehaviour
{
    static readonly VitalType[] Food = [VitalType.Hunger], FoodAndDrink = [VitalType.Hunger, VitalType.Thirst];
    static readonly AssignmentPriority[] BestFirst =
    [
        AssignmentPriority.Highest, AssignmentPriority.Default, AssignmentPriority.Lowest,
    ];

    readonly List<Agent> _diseasedAgents = new(50);
    readonly List<ItemProperties?> _unavailableMedication = new(4);
    RunSettings? _runSettings;
    bool _sendVitalsUpdatedEvent, _sendDiseasesUpdatedEvent;

    public bool Initialized { get; private set; }

    /// <summary>Of every drifter that isn't seated somewhere.</summary>
    public Transform AgentParent { get; private set; } = null!;

    /// <summary>The priorities with which a newcomer's duties start.</summary>
    public Dictionary<AssignmentType, AssignmentPriority> AssignmentPriorityTemplates { get; } = [];

    public float AgentInventoryCapacity => AgentDescriptor.GetProperties().StorageCapacity;

    public void Initialize()
    {
        GameManager.TryGetRunSettings(out _runSettings);
        if (!AgentParent.Exists()) AgentParent = new SceneObject("AgentParent").Transform;
        foreach (var setting in GameSettings.Instance!.ProjectSettings.AssignmentSettings)
            AssignmentPriorityTemplates.TryAdd(setting.Type, AssignmentPriority.Lowest);
        GameEventDispatcher.AddListener(GameEventType.DaytimeStarted, OnDayStart);
        Initialized = true;
    }

    protected override void OnLateFrame()
    {
        if (_runSettings is null || LoadingScreen.IsLoading) return;
        Send(ref _sendVitalsUpdatedEvent, GameEventType.VitalsUpdated);
        Send(ref _sendDiseasesUpdatedEvent, GameEventType.DiseasesUpdated);
        FindMedPods();
        if (_runSettings.DietVitalMode == DietVitalMode.ConsumptionRate && IsAnybodyInWant())
            DistributeConsumables(isSimulation: false);
    }

    /// <summary>
    /// Of a new game, once its heart floats: drawn by lot, they swim up to it and begin with the town's standing work.
    /// </summary>
    public void SpawnStartingCrew()
    {
        var settings = GameSettings.Instance!;
        SpawnStrangers(settings.SessionSettings.StartingScenario.Inhabitants);
        Community.PlayerCommunity!.QueueGlobalProjects(settings.ProjectSettings);
    }

    /// <summary>Starting drifters who are drawn by lot.</summary>
    public void SpawnStrangers(int count)
    {
        for (var i = 0; i < count; i++) SpawnStartingAgent(AgentDescriptor.CreateInstance());
    }

    public Agent SpawnStartingAgent(AgentDescriptor agentDescriptor)
    {
        var scenario = GameSettings.Instance!.SessionSettings.StartingScenario;
        var position = scenario.PositionTownheart + SpawnPoint(scenario.InhabitantSpawnRadius);
        return agentDescriptor.Spawn<Agent>(Community.PlayerCommunity!, position);
    }

    public static Vector3 SpawnPoint(float radius) => (Dice.Shared.InSphere() * radius).Leveled();

    /// <summary>However many ask in a frame, the news goes out once.</summary>
    public void SendVitalsEvent() => _sendVitalsUpdatedEvent = true;

    public void SendDiseaseEvent() => _sendDiseasesUpdatedEvent = true;

    public void RegisterDiseasedAgent(Agent agent)
    {
        if (agent.Vitals.Pollution.CurrentDisease is not null) _diseasedAgents.AddUnique(agent);
        SendDiseaseEvent();
    }

    public void UnregisterDiseasedAgent(Agent agent)
    {
        _diseasedAgents.Remove(agent);
        SendDiseaseEvent();
    }

    /// <summary>A simulation only finds out who would get what.</summary>
    public void DistributeConsumables(bool isSimulation)
    {
        if (Community.PlayerCommunity is not { } town) return;
        foreach (var agent in town.Agents) agent.Vitals.ClearLastReservedItemToConsume(Food);
        DistributeFood(town);
        DistributeWater(town);
        foreach (var agent in town.Agents)
        {
            if (!isSimulation) agent.Vitals.TryInstantiateProjects(FoodAndDrink);
            agent.Vitals.UnreserveItemToConsume(FoodAndDrink);
        }
    }

    /// <summary>The hungriest first, and everybody's favourite kinds before anybody's last resort.</summary>
    static void DistributeFood(Community town)
    {
        var food = town.Inventory!.ReturnItemContainingTagCount(Item.Tags.Food, false);
        if (food == 0) return;
        using var waiting = ListPool<Agent>.Get(town.Agents);
        Sorting.SlowSort(waiting, Agent.SortByHungerInverse);
        foreach (var priority in BestFirst)
        {
            for (var i = waiting.Count - 1; i >= 0; i--)
            {
                if (!waiting[i].Vitals.TryReserveItemToConsume(VitalType.Hunger, priority)) continue;
                // One who needs nothing must not use up the count, or the last meals would never be handed out.
                if (waiting[i].Vitals.Hunger.Diet.HasItemToConsume && --food == 0) return;
                waiting.RemoveAt(i);
            }
        }
    }

    /// <summary>The least thirsty first: in a drought some live, where sharing would kill all.</summary>
    static void DistributeWater(Community town)
    {
        using var waiting = ListPool<Agent>.Get(town.Agents);
        Sorting.SlowSort(waiting, Agent.SortByThirst);
        foreach (var agent in waiting)
            if (!agent.Vitals.TryReserveItemToConsume(VitalType.Thirst, AssignmentPriority.Lowest)) return;
    }

    static bool IsAnybodyInWant() => Community.PlayerCommunity?.Agents.Exists(static agent =>
        agent.Vitals.RequiresRefill(VitalType.Hunger) || agent.Vitals.RequiresRefill(VitalType.Thirst)) ?? false;

    static void Send(ref bool isDue, GameEventType news)
    {
        if (!isDue) return;
        isDue = false;
        GameEvent.Dispatch(news);
    }

    void FindMedPods()
    {
        for (var i = _diseasedAgents.Count - 1; i >= 0; i--)
        {
            var agent = _diseasedAgents[i];
            if (agent.Vitals.Pollution.CurrentDisease is not { } disease) _diseasedAgents.RemoveAt(i);
            else if (!_unavailableMedication.Contains(disease.Medication) && !disease.TryReserveMedPod(agent))
                _unavailableMedication.Add(disease.Medication);
        }
        _unavailableMedication.Clear();
        foreach (var agent in _diseasedAgents) agent.Vitals.Pollution.TryBookClinicVisit();
    }

    void OnDayStart(GameEvent? gameEvent)
    {
        if (GameManager.TimeManager is not { Days.Count: > 0 } || Community.PlayerCommunity is not { } town) return;
        if (_runSettings?.DietVitalMode == DietVitalMode.OncePerDay) DistributeConsumables(isSimulation: false);
        foreach (var agent in town.Agents) agent.Vitals.OnDayStarted();
    }
}
