namespace WrackleGame;

/// <summary>The root of the game scene. Created before all others, so that they know whether to wait for it.</summary>
[Order(-1000)]
public class GameManager : SceneBehaviour
{
    static readonly PerScene<GameManager?> Current = new(() => null);

    bool _initialized;

    public static GameManager? Instance => Current.Value.OrNull();

    public static TimeManager? TimeManager => Instance.OrNull()?.Get<TimeManager>();

    public static PersistenceManager? PersistenceManager => Instance.OrNull()?.Get<PersistenceManager>();

    /// <summary>The rules of the run that is being played.</summary>
    public RunSettings RunSettings { get; } = new();

    /// <summary>The managers stand and GameStart is being or has been announced.</summary>
    public static bool Initialized => Instance is { _initialized: true };

    /// <summary>Whether a scene object that is created now sleeps until GameStart. A scene without a manager, such as the menu, has none.</summary>
    public static bool MustAwaitGameStart => !Initialized && (LoadingScreen.IsLoading || Instance.Exists());

    /// <summary>Announces GameStart. The game counts as initialised before anybody hears of it: what listeners create must not wait.</summary>
    public static void StartGame()
    {
        if (Instance.Exists()) Instance._initialized = true;
        GameEvent.Dispatch(GameEventType.GameStart);
    }

    // Not the base's: the manager itself never waits.
    protected override void OnCreated() => Current.Value = this;
}
