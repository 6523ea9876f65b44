/*
 * Keeps one day's tallies of items, nutrition, energy, distance, experience, research, landmarks
 * and actors. Start subscribes to the game events and Finish removes the listeners, so events
 * change the figures only between those two calls. The handlers add to the dictionaries and to the
 * three accounts; most figures have a signal that is raised after the change, so that a view can
 * refresh. A report is made empty or rebuilt from saved data, and in the second case Start works
 * out its baselines from the figures already there.
 */
namespace WrackleGame;

/// <summary>What happened in the town on one day. It listens while its day lasts and never changes afterwards.</summary>
public sealed class DailyReport
{
    readonly GameEventListeners _listeners = new();
    readonly HashSet<SalvagePlace> _emptiedLandmarks = [];
    /// <summary>
    /// Readings of the running totals as they stood when the day began. The day's gain is the
    /// present total less these.
    /// </summary>
    float _startCommunityExperience;
    int _startResearchPoints;

    public DailyReport() => StartAgentCount = Community.PlayerCommunity?.Agents.Count ?? 0;

    public DailyReport(DailyReportPersistentData data)
    {
        (FoodData, WaterData, EnergyData) = (new(data.FoodData), new(data.WaterData), new(data.EnergyData));
        GatheredResources = DailyReportPersistentData.ReturnResourceDictionary(data.GatheredResources);
        CraftedResources = DailyReportPersistentData.ReturnResourceDictionary(data.CraftedResources);
        FarmedResources = DailyReportPersistentData.ReturnResourceDictionary(data.GrownResources);
        Consumed = CountedItemPersistentData.ToDictionary(data.Consumed);
        Processed = CountedItemPersistentData.ToDictionary(data.Processed);
        TravelledDistance = data.TravelledDistance;
        ExperienceGained = data.ExperienceGained;
        ResearchPointsGained = data.ResearchPointsGained;
        LandmarksSalvaged = data.LandmarksSalvaged;
        // The places come back with the save, or a landmark emptied before it would count again at
        // its next event.
        _emptiedLandmarks = [.. data.EmptiedLandmarks ?? []];
        // The lists are copied, so later additions don't reach the saved data. Null stays null and
        // means that there was none.
        ActorRescues = data.ActorRescues?.ToList();
        ActorDeaths = data.ActorDeaths?.ToList();
        StartAgentCount = data.StartAgentCount;
    }

    public Signal OnGatheredResourceUpdate { get; } = new();
    public Signal OnCraftedResourceUpdate { get; } = new();
    public Signal OnFarmedResourcesUpdate { get; } = new();
    public Signal OnDistanceTravelledUpdate { get; } = new();
    public Signal OnCommunityExperienceUpdate { get; } = new();
    public Signal OnResearchPointUpdate { get; } = new();

    /// <summary>
    /// In nutritional value. Only what recipes make counts as gained: harvest and salvage are found. What goes without being
    /// eaten or drunk is an ingredient, whatever for.
    /// </summary>
    public DailyReportTableData FoodData { get; } = new();
    public DailyReportTableData WaterData { get; } = new();
    public DailyReportTableData EnergyData { get; } = new();

    /// <summary>Taken from floating debris and from landmarks.</summary>
    public Dictionary<ItemProperties, int> GatheredResources { get; } = [];
    public Dictionary<ItemProperties, int> CraftedResources { get; } = [];
    public Dictionary<ItemProperties, int> FarmedResources { get; } = [];

    /// <summary>Eaten and drunk.</summary>
    public Dictionary<ItemProperties, int> Consumed { get; } = [];

    /// <summary>Used up by recipes.</summary>
    public Dictionary<ItemProperties, int> Processed { get; } = [];

    public float TravelledDistance { get; private set; }
    public float ExperienceGained { get; private set; }
    public int ResearchPointsGained { get; private set; }
    public int LandmarksSalvaged { get; private set; }

    /// <summary>Those that are counted already; kept only while the day lasts.</summary>
    public IReadOnlyCollection<SalvagePlace> EmptiedLandmarks => _emptiedLandmarks;

    /// <summary>
    /// Null until the first rescue of the day; the readers below treat that as an empty list.
    /// </summary>
    public List<ushort>? ActorRescues { get; private set; }
    public List<ushort>? ActorDeaths { get; private set; }
    public int StartAgentCount { get; }

    public void Start()
    {
        _listeners.Add<ItemEvent>(GameEventType.ProducerItemConsumed, OnItemProcessed);
        _listeners.Add<ItemEvent>(GameEventType.ProducerItemProduced, OnItemProcuded);
        _listeners.Add<ItemEvent>(GameEventType.ItemFarmed, OnItemFarmed);
        _listeners.Add<AgentItemPropertiesEvent>(GameEventType.AgentAteFood, OnItemConsume);
        _listeners.Add<AgentItemPropertiesEvent>(GameEventType.AgentDrankDrink, OnItemConsume);
        _listeners.Add<EnergyEvent>(GameEventType.EnergyProduced, made => EnergyData.AddGained(made.Amount));
        _listeners.Add<EnergyEvent>(GameEventType.EnergyConsumed, used => EnergyData.AddLost(used.Amount));
        _listeners.Add<ItemEvent>(GameEventType.WrackleItemSalvage, OnItemSalvaged);
        _listeners.Add<AgentActionItemPropertiesEvent>(GameEventType.AgentActionSalvagedLandmarkItem,
            salvage => AddGatheredResource(salvage.ItemProperties, 1));
        // Something given up outside a recipe goes to the ingredients of its account, but not to
        // Processed.
        _listeners.Add<ItemEvent>(GameEventType.ItemGivenUp, OnItemGivenUp);
        // These three events lead to the same check, and more than one may come for the same
        // landmark; the set of emptied places keeps the count right.
        _listeners.Add<LandmarkNotificationEvent>(GameEventType.LandmarkNotificationUpdate, OnLandmarkActionEvent);
        _listeners.Add<LandmarkNotificationEvent>(GameEventType.LandmarkNotificationIdle, OnLandmarkActionEvent);
        _listeners.Add<LandmarkNotificationEvent>(GameEventType.LandmarkActionCompleted, OnLandmarkActionEvent);
        _listeners.Add<MovementEvent>(GameEventType.WorldMapMoved, OnTownSailed);
        _listeners.Add(GameEventType.CommunityExperienceUpdated, OnCommunityExperienceUpdated);
        _listeners.Add(GameEventType.ResearchPointsUpdated, OnResearchPointsUpdated);
        // The list is made at the first event, and an actor's id goes in once however often the
        // news comes.
        _listeners.Add<ActorEvent>(GameEventType.ActorRescue, news => (ActorRescues ??= []).AddUnique(IdOf(news)));
        _listeners.Add<ActorEvent>(GameEventType.ActorDeath, news => (ActorDeaths ??= []).AddUnique(IdOf(news)));

        // A report from a save goes on from what was gained earlier that day.
        _startCommunityExperience = ExpertiseManager.Experience - ExperienceGained;
        // With 340 points now and 40 gained before the save, the start is 300, so a later total of
        // 350 shows as 50. A new report has gained 0 and starts from the present total.
        _startResearchPoints = ExpertiseManager.ResearchPoints - ResearchPointsGained;
    }

    public void Finish()
    {
        // The listeners go first, so that no event can add to the report once the places are
        // forgotten. The count of landmarks stays.
        _listeners.RemoveAll();
        _emptiedLandmarks.Clear();
    }

    public void AddGatheredResource(ItemProperties item, int amount) =>
        CountFoundItem(GatheredResources, item, amount, OnGatheredResourceUpdate);

    /// <summary>
    /// This touches no account, unlike its two neighbours: OnItemProcuded books the nutritional
    /// gain itself before it calls here.
    /// </summary>
    public void AddCraftedResources(ItemProperties item, int amount) =>
        CountItem(CraftedResources, item, amount, OnCraftedResourceUpdate);

    public void AddFarmedResources(ItemProperties item, int amount) =>
        CountFoundItem(FarmedResources, item, amount, OnFarmedResourcesUpdate);

    public bool WasActorRescued(ActorDescriptor actor) => ActorRescues?.Contains(actor.UniqueID) ?? false;

    public bool HasActorFied(ActorDescriptor actor) => ActorDeaths?.Contains(actor.UniqueID) ?? false;

    public bool HasActorRescue(ActorType type) => HasActor(ActorRescues, type);

    public bool HasActorDeath(ActorType type) => HasActor(ActorDeaths, type);

    /// <summary>
    /// An id whose descriptor can't be found is passed over, and a null list gives false.
    /// </summary>
    static bool HasActor(List<ushort>? ids, ActorType type) =>
        ids?.Exists(id => ActorDescriptor.TryGet(out ActorDescriptor? actor, id) && actor.ActorType == type) ?? false;

    static ushort IdOf(ActorEvent news) => news.ActorDescriptor.UniqueID;

    static void CountItem(Dictionary<ItemProperties, int> tally, ItemProperties item, int amount, Signal updated)
    {
        // The tally changes before the signal is raised, because listeners read the dictionary as
        // soon as they are told.
        tally.IncrementCount(item, amount);
        updated.Raise();
    }

    void CountFoundItem(Dictionary<ItemProperties, int> tally, ItemProperties item, int amount, Signal updated)
    {
        CountItem(tally, item, amount, updated);
        // The value counts for each piece: 3 pieces worth 20 add 60 to an account.
        foreach (var account in AccountsOf(item)) account.AddFound(amount * item.NutritionalValue);
    }

    /// <summary>
    /// An item with both tags is booked at full value in both accounts; one with neither is in none
    /// and shows up only in the item tallies.
    /// </summary>
    IEnumerable<DailyReportTableData> AccountsOf(ItemProperties kind)
    {
        if (kind.HasAnyTag(Item.Tags.Food)) yield return FoodData;
        if (kind.HasAnyTag(Item.Tags.Drink)) yield return WaterData;
    }

    void OnItemProcessed(ItemEvent used)
    {
        if (used.ItemProperties is not { } kind) return;
        // A recipe's input is booked twice over: by nutritional value as an ingredient, and here
        // as one piece in Processed.
        OnItemGivenUp(used);
        Processed.IncrementCount(kind);
    }

    void OnItemGivenUp(ItemEvent lost)
    {
        if (lost.ItemProperties is not { } kind) return;
        foreach (var account in AccountsOf(kind)) account.AddIngredient(kind.NutritionalValue);
    }

    void OnItemProcuded(ItemEvent made)
    {
        if (made.ItemProperties is not { } kind) return;
        // What recipes make goes to Gained, while CountFoundItem books harvest and salvage under
        // Found, so no piece is in both columns.
        foreach (var account in AccountsOf(kind)) account.AddGained(kind.NutritionalValue);
        AddCraftedResources(kind, 1);
    }

    void OnItemFarmed(ItemEvent harvest)
    {
        // A harvest brings its own amount; the other item events count as one piece each.
        if (harvest.ItemProperties is { } kind) AddFarmedResources(kind, harvest.Amount);
    }

    void OnItemConsume(AgentItemPropertiesEvent meal)
    {
        if (meal.ItemProperties is not { } kind) return;
        Consumed.IncrementCount(kind);
        // A meal is a loss in the account and never an ingredient, so the two columns can be
        // subtracted side by side without counting anything twice.
        foreach (var account in AccountsOf(kind)) account.AddLost(kind.NutritionalValue);
    }

    void OnItemSalvaged(ItemEvent salvaged)
    {
        if (salvaged.ItemProperties is { } kind) AddGatheredResource(kind, 1);
    }

    // A landmark is emptied when nothing is left but what the town lacks a duty or a building for.
    void OnLandmarkActionEvent(LandmarkNotificationEvent news)
    {
        if (news.LandmarkAction is not LandmarkActionSalvage salvage) return;
        // One category that is unfinished and within means is enough to stop here. If one is
        // completed and the other out of reach, the landmark counts as emptied.
        if (salvage.Categories.Exists(category => !category.IsCompleted && category.IsWithinMeans)) return;
        // Add gives false for a place that is in the set already, so each place raises the count
        // once.
        if (_emptiedLandmarks.Add(SalvagePlace.Of(news.LandmarkBehaviour, salvage))) LandmarksSalvaged++;
    }

    void OnTownSailed(MovementEvent move)
    {
        TravelledDistance += move.Distance;
        OnDistanceTravelledUpdate.Raise();
    }

    void OnCommunityExperienceUpdated()
    {
        // The gain is worked out from the total each time, not summed up, so a repeated event does
        // no harm. A total that falls below the start gives 0: 90 after a start of 100 isn't shown
        // as -10.
        ExperienceGained = MathF.Max(ExpertiseManager.Experience - _startCommunityExperience, 0);
        OnCommunityExperienceUpdate.Raise();
    }

    void OnResearchPointsUpdated()
    {
        ResearchPointsGained = Math.Max(ExpertiseManager.ResearchPoints - _startResearchPoints, 0);
        OnResearchPointUpdate.Raise();
    }
}
