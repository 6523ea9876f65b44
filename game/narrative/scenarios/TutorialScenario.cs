namespace WrackleGame;

/// <summary>A new run with lessons. It hands over when they are learnt, or when too many days have passed.</summary>
public sealed class TutorialScenario : ScenarioBase
{
    [Serializable]
    public sealed class PersistentData(TutorialScenario scenario) : PersistentDataBase(scenario);

    [Authored] QuestProperties[] _tutorialsToComplete = [];
    [Authored] ScenarioBase? _nextScenario;
    [Authored] AgentProfile[] _firstDriftersPool = [];

    /// <summary>In days.</summary>
    [Authored] int _maxDuration = 25;

    bool AreTutorialQuestsCompleted => _tutorialsToComplete.All(StoryManager.IsQuestCompleted);

    public override IScenarioPersistentData GetPersistentData() => new PersistentData(this);

    public override void Destroy()
    {
        GameEventDispatcher.RemoveListener(GameEventType.CompletedQuestsUpdated, OnCompletedQuestsUpdated);
        GameEventDispatcher.RemoveListener(GameEventType.DayEnded, OnDayEnded);
        base.Destroy();
    }

    protected override void OnFirstStart()
    {
        SpawnTownheartAndStartingResources();
        WorldTilesProvider.QueueStartTiles();
        SpawnStartingDrifters(Townheart.Scenario.Inhabitants);
        BringCrewAboard();
    }

    protected override void OnStart()
    {
        if (AreTutorialQuestsCompleted)
        {
            StartNextScenario();
            return;
        }
        GameEventDispatcher.AddListener(GameEventType.CompletedQuestsUpdated, OnCompletedQuestsUpdated);
        GameEventDispatcher.AddListener(GameEventType.DayEnded, OnDayEnded);
        InitializeTriggers();
        if (!Restored) GameEventDispatcher.Dispatch(GameEventType.NarrativeStart);
    }

    /// <summary>
    /// The whole pool in its order where there is room for it, else some of it by lot; strangers fill the rest.
    /// </summary>
    void SpawnStartingDrifters(int count)
    {
        foreach (var profile in count < _firstDriftersPool.Length ? DrawFromPool(count) : _firstDriftersPool)
            GameManager.AgentManager?.SpawnStartingAgent(profile.GetDescriptor());
        GameManager.AgentManager?.SpawnStrangers(count - _firstDriftersPool.Length);
    }

    IEnumerable<AgentProfile> DrawFromPool(int count)
    {
        List<AgentProfile> left = [.. _firstDriftersPool];
        for (var i = 0; i < count; i++)
        {
            var drawn = Dice.Shared.Range(0, left.Count);
            yield return left[drawn];
            left[drawn] = left[^1];
            left.RemoveAt(left.Count - 1);
        }
    }

    void OnCompletedQuestsUpdated(GameEvent? gameEvent)
    {
        if (AreTutorialQuestsCompleted) StartNextScenario();
    }

    void OnDayEnded(GameEvent? gameEvent)
    {
        var isOverdue = gameEvent is DayEvent day && day.Days.Count > _maxDuration;
        if (isOverdue) Log.Info($"The tutorial surpassed its maximum duarion of {_maxDuration} days.");
        if (isOverdue || AreTutorialQuestsCompleted) StartNextScenario();
    }

    void StartNextScenario()
    {
        Destroy();
        HandOverTo(_nextScenario);
    }
}
