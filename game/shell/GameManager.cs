using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The root of the game scene. It knows every manager and starts them in a fixed order behind the loading screen. Created before
/// all others, so that they know whether to wait for it.
/// </summary>
[Order(-1000)]
public partial class GameManager : SceneBehaviour
{
    static readonly PerScene<GameManager?> Current = new(() => null);
    static readonly PerProcess<bool> Quitting = new(() => false);

    /// <summary>In the intro there are neither UI nor drifters.</summary>
    [Authored] bool _isIntroScene;
    [Authored] bool _initializeEnvironment = true;
    [Authored] GameSettings _settings = null!;

    bool _initialized;

    [OnlyAlive] public static GameManager? Instance => Current.Value;

    public static GameSettings? Settings => Instance?._settings;

    /// <summary>The rules of the run that is being played.</summary>
    public RunSettings RunSettings { get; } = new();

    public bool IntroScene => _isIntroScene;

    public bool InitializeEnvironment => _initializeEnvironment;

    /// <summary>The managers stand and GameStart is being or has been announced.</summary>
    public static bool Initialized => Instance is { _initialized: true };

    /// <summary>Buildings that vanish because the program ends do so silently.</summary>
    public static bool IsQuittingToDesktop => Quitting.Value;

    /// <summary>
    /// Whether a scene object that is created now sleeps until GameStart. A scene without a manager, such as the menu, has none.
    /// </summary>
    public static bool MustAwaitGameStart => !Initialized && (LoadingScreen.IsLoading || Instance.Exists());

    public static bool Gamepaused => UIManager.Exists() ? UIManager.IsPaused : Clock.TimeScale == 0;

    /// <summary>
    /// Announces GameStart. The game counts as initialised before anybody hears of it: what listeners create must not wait.
    /// </summary>
    public static void StartGame()
    {
        if (Instance is { } game) game._initialized = true;
        GameEvent.Dispatch(GameEventType.GameStart);
        SceneBehaviour.ForgetThoseWhoWoke();
    }

    /// <summary>Saves first. When that fails the player is asked whether he wants to stay.</summary>
    public static void QuitToDesktop() => Session.SaveAndThen(Quit);

    static void Quit()
    {
        Quitting.Value = true;
        App.Quit();
    }

    public static bool TryGetRunSettings([NotNullWhen(true)] out RunSettings? settings)
    {
        settings = Instance?.RunSettings;
        if (settings is null) Log.Exception(new InvalidOperationException("No run settings!"));
        return settings is not null;
    }

    // Not the base's: the manager itself never waits.
    protected override void OnCreated()
    {
        Log.Info($">>> Current version: {App.Version} <<<");
        InitializeReferences();
        LoadingScreen.AddTask(InitializeManagers, "InitializeManagers");
    }

    void InitializeReferences()
    {
        Current.Value = this;
        CollectManagers();
        GameSettings.SetInstance(_settings);
        RunSettings.Restore(Session.Profile?.ActiveRun?.RunSettings);
        GameSpeedManager.Reset();
        _settings?.AgentSettings.Initialize();
    }

    protected override void OnLateFrame()
    {
        if (_isIntroScene) return;
        if (_initialized)
        {
            Community.PlayerCommunity?.Inventory.LateUpdate();
            Producer.UpdateQueuedProducer();
            MBCoroutine.ValidateCoroutines();
        }
        GameSpeedManager.DispatchChangedEvent();
    }

    protected override void OnDisabled() => GameSpeedManager.Reset();

    protected override void OnDestroyed()
    {
        GameEventDispatcher.RemoveListener(GameEventType.GameEnd, ClearManagers);
        RadioMessagesManager.Clear();
    }

    static void ClearManagers(GameEvent? gameEvent)
    {
        GameStatsManager.Clear();
        UIManager.OrNull()?.Clear();
        RadioMessagesManager.Clear();
    }
}
