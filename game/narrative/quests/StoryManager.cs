using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The running story: its scenario, and every quest by where it is in its life.</summary>
public sealed partial class StoryManager : SceneBehaviour
{
    static readonly PerScene<DialogueContext> Roles = new(() => new());

    [Authored] ScenarioBase? _tutorialScenario;
    [Authored] ScenarioBase? _storyModeScenario;

    /// <summary>For a run without a story.</summary>
    [Authored] SandboxScenario? _sandboxScenario;

    /// <summary>For a save that has no scenario.</summary>
    [Authored] PrototypeScenario? _prototypeScenario;
    [Authored] TutorialTrigger _trigger = new();
    [Authored] QuestProperties? _distressSignalQuest;

    /// <summary>Offered, and not yet answered.</summary>
    readonly List<Quest> _pendingDistressSignals = [];
    readonly Dictionary<AgentDescriptor, Quest> _activeDistressSignalQuests = [];

    /// <summary>They wait for their giver to be selected.</summary>
    readonly List<Quest> _pendingQuests = [];
    readonly List<Quest> _activeQuests = [], _completedQuests = [], _failedQuests = [];

    /// <summary>Earlier runs of quests that were started again.</summary>
    readonly List<Quest> _restartedQuests = [];
    ScenarioBase? _scenarioInstance;
    Quest? _lastStartedQuest, _trackedQuest;
    int _lastRegionScoutedDay;
    bool _started;

    public static DialogueContext DialogueContext => Roles.Value;

    /// <summary>No quest can be started before.</summary>
    public static bool HasStarted => Current?._started ?? false;

    /// <summary>How many days had passed when a region was last scouted. Not saved.</summary>
    public static int LastRegionScoutedDay => Current?._lastRegionScoutedDay ?? 0;

    [OnlyAlive] static StoryManager? Current => GameManager.StoryManager;

    protected override void OnCreated()
    {
        base.OnCreated();
        _trigger = _trigger.Copy();
    }

    protected override void OnStarted()
    {
        DialogueContext.Initialize();
        ChooseScenario();
        GameEventDispatcher.AddListener(GameEventType.RegionScouted, OnRegionScouted);
        GameEventDispatcher.AddListener(GameEventType.QuestStarted, OnQuestStarted);
        GameEventDispatcher.AddListener(GameEventType.QuestFailed, OnQuestFailed);
        GameEventDispatcher.AddListener(GameEventType.QuestAbandoned, OnQuestFailed);

        if (_scenarioInstance is not null) _scenarioInstance.Start();
        else Log.Error("StoryManager could not start scenario, because the scenario is NULL!", this);

        ResumeQuests();
        _started = true;
        GameEvent.Dispatch(GameEventType.StoryManagerStart);
    }

    protected override void OnFrame()
    {
        FileEndedQuests();
        _trigger.Update();
    }

    protected override void OnDestroyed()
    {
        foreach (var quest in _activeQuests) quest.Uninitialize();
        _trigger.Reset();
        DialogueContext.Clear();
        DialogueContext.Uninitialize();
        _scenarioInstance?.Destroy();
    }

    /// <summary>Of a new game; a loaded one restores its <see cref="PersistentData"/> instead.</summary>
    public void Initialize() => _trigger.Initialize();

    /// <summary>The player needn't be pointed to that help topic any more.</summary>
    public static void OnTutorialRead(TutorialID id) => Current?._trigger.MarkTriggered(id);

    public static bool TryGetInstance([NotNullWhen(true)] out StoryManager? instance) => (instance = Current).Exists();

    public static bool TryGetScenarioInstance([NotNullWhen(true)] out ScenarioBase? scenario) =>
        (scenario = Current?._scenarioInstance) is not null;

    /// <summary>In place of the running one.</summary>
    public static void StartScenario(ScenarioBase scenario) => Current?.InstantiateScenario(scenario).Start();

    public static void QueueWorldTile(TileGeneratorBase tile, int indexOffset, int minimumIndex) =>
        Current?._scenarioInstance?.QueueWorldTile(tile, indexOffset, minimumIndex);

    /// <summary>The town is lost.</summary>
    public static void EndGame() => GameManager.UIManager?.DisplayPanel(PanelID.GameOver);

    void ChooseScenario()
    {
        ScenarioBase? next;
        if (_scenarioInstance is not null) next = _scenarioInstance.TryGetSuccessor(out var successor) ? successor : null;
        else if (Session.Profile?.ActiveRun is not { HasStory: true }) next = _sandboxScenario;
        else if (Session.Profile.ActiveRun is { IsTutorial: true }) next = _tutorialScenario ?? _storyModeScenario;
        else next = _storyModeScenario;
        if (next is not null) InstantiateScenario(next);
    }

    void ResumeQuests()
    {
        var shown = _lastStartedQuest;
        foreach (var quest in _completedQuests) quest.ResumeClosingTalk();
        // A copy, since a resumed quest may fail at once and leave the list.
        foreach (var quest in Enumerable.Reverse(_activeQuests).ToList())
            if (quest.QuestState == Quest.State.NotStarted) quest.Start(null);
        foreach (var quest in (Quest[])[.. _completedQuests, .. _failedQuests, .. _activeQuests]) quest.ResumeObjectiveTalks();

        // The objectives display shows the same as before the save, or else the newest: not one that is still talked over.
        _lastStartedQuest = shown ?? _activeQuests.FindLast(quest => quest.HasActiveVisibleObjectives());
        if (_lastStartedQuest is not null) QuestEvent.DispatchQuestUpdated(_lastStartedQuest);
    }

    ScenarioBase InstantiateScenario(ScenarioBase scenario)
    {
        _scenarioInstance?.Destroy();
        return _scenarioInstance = scenario.GetInstance();
    }

    void OnRegionScouted(GameEvent? gameEvent) => _lastRegionScoutedDay = TimeManager.DayCount;
}
