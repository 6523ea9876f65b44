/*
 * Starts the managers in a fixed order. InitializeManagers is itself a loading task: while a scene
 * loads, the steps it queues wait behind it and run in the order they were added, and without a
 * load each runs at once inside Queue. A new game gets extra steps for its world, crew, story and
 * time, which a restored game does without. After the last step of a load GameStart is announced,
 * and OnGameStarted then arranges the clean-up at GameEnd.
 */
namespace WrackleGame;

/// <summary>The order in which the game comes to life: each manager is one step of the loading bar.</summary>
public partial class GameManager
{
    void InitializeManagers()
    {
        // Bound directly, without a check, since this manager belongs to the process and not to
        // the scene.
        Queue("GameStatsManager", GameStatsManager.Initialize);
        // The lambda looks the manager up when the step runs, not when it is queued.
        Queue("AnalyticsManager", () => AnalyticsManager!.Initialize());
        Queue("CursorManager", () => CursorManager!.Initialize());
        if (!_isIntroScene)
        {
            if (!UIManager.Exists()) Log.Error("No UIManager found.", this);
            Queue("UIManager", () => UIManager!.Initialize());
        }
        if (_initializeEnvironment) InitializeTheEnvironment();
        // An intro scene ends here, with statistics, analytics, cursor and perhaps the
        // environment; it never listens for GameStart, so ClearManagers isn't hooked to GameEnd
        // either.
        if (_isIntroScene) return;

        // Has to be added for each scene, as LoadScene removes the game event listeners before it
        // loads.
        GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStarted);
        if (!AgentManager.Exists())
        {
            Log.Error("No AgentManager found.", this);
            // Skips all later steps, while those queued above still run.
            return;
        }
        // Matches only a profile that has no run; without any profile nothing is started. It comes
        // before InitializeANewGame, which reads the active run.
        if (Session.Profile is { ActiveRun: null } profile)
        {
            Log.Warning("A game Scene is being loaded without an active run, a debug run is started.");
            profile.StartDebugRun(false);
        }
        // A method group binds the instance now, unlike the lambdas, which is why the manager's
        // existence is checked beforehand.
        Queue("AgentManager", AgentManager.Initialize);
        Queue("ExpertiseManager", () => ExpertiseManager!.Initialize());
        Queue("CameraController", () => CameraController.Instance!.Initialize());
        // Without a loading screen this runs before the scene's later objects have woken.
        Queue("WeatherManager", () => Scenes.FindFirst<WeatherManager>()!.Initialize());
        if (!AudioManager.Exists()) Log.Error("No AudioManager found.", this);
        Queue("AudioManager", () => AudioManager!.Initialize());
        Queue("GraphManager", () => GraphManager!.Initialize());
        if (!PersistenceManager.Exists()) Log.Error("No PersistanceManager found.", this);
        Queue("RadioMessagesManager", RadioMessagesManager.Initialize);

        // A restored game queues its own task; the story and the time come back with it.
        if (!PersistenceManager!.Initialize()) InitializeANewGame();

        if (SurvivalGuideManager.Exists()) Queue("SurvivalGuideManager", SurvivalGuideManager.Initialize);
        else Log.Error("No SurvivalGuideManager found.", this);
        Queue("ResourceManager", () => ResourceManager!.Initialize());
        Queue("WorldMapManager", () => WorldMapManager!.Initialize());
        Queue("StatsAndAchievementsManager", () => StatsAndAchievementsManager!.Initialize());
        if (PrefabManager.Exists()) Queue("PrefabManager", PrefabManager.Initialize);
        LoadingScreen.FallbackGameStart();
    }

    /// <summary>
    /// Shared by intro and game scenes. The update and effects managers are optional and skipped
    /// silently; world, terrain and physics are expected to exist.
    /// </summary>
    void InitializeTheEnvironment()
    {
        if (UpdateManager.Exists()) Queue("UpdateManager", UpdateManager.Initialize);
        if (EffectsManager.Exists()) Queue("EffectsManager", EffectsManager.Initialize);
        Queue("WorldManager", () => WorldManager!.Initialize());
        Queue("TerrainManager", () => TerrainManager!.Initialize());
        Queue("PhysicsManager", () => PhysicsManager!.Initialize());
    }

    void InitializeANewGame()
    {
        // World first, then crew, story and time. These steps fall between the radio messages and
        // the survival guide.
        LoadingScreen.AddTask(WorldManager!.GenerateCommunitiesAndPopulateWorld,
            "WorldManager.GenerateCommunitiesAndPopulateWorld");
        // A story's scenario brings its own crew.
        if (!NewGamePanel.IsNeeded && Session.Profile?.ActiveRun is not { HasStory: true })
            LoadingScreen.AddTask(AgentManager!.SpawnStartingCrew, "AgentManager.SpawnStartingCrew");
        if (StoryManager.Exists()) Queue("StoryManager", StoryManager.Initialize);
        else Log.Error("No StoryManager found.", this);
        if (TimeManager.Exists()) Queue("TimeManager", TimeManager.Initialize);
        else Log.Error("No Time Manager found.", this);
    }

    /// <summary>
    /// The text is only a debug id: "CursorManager" is passed on as "CursorManager.Initialize".
    /// </summary>
    static void Queue(string manager, Action initialize) => LoadingScreen.AddTask(initialize, manager + ".Initialize");

    void OnGameStarted(GameEvent? gameEvent)
    {
        // Unhooks itself so that it answers one GameStart only. Clearing is hooked up here, so a
        // GameEnd before the start clears nothing.
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, OnGameStarted);
        GameEventDispatcher.AddListener(GameEventType.GameEnd, ClearManagers);
    }
}
