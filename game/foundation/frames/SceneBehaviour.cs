namespace WrackleGame;

/// <summary>
/// The base of the game's components. One that is created before the managers stand sleeps until GameStart, so that its start and
/// frame hooks never meet a half-built game. Overriding classes call the base's OnCreated first.
/// </summary>
public abstract class SceneBehaviour : Component
{
    static readonly PerProcess<bool> Ignored = new(() => false);

    bool _awaitsGameStart;

    /// <summary>For tools: nobody waits for GameStart.</summary>
    public static bool Ignore { get => Ignored.Value; set => Ignored.Value = value; }

    // A copy decides for itself whether it must wait.
    protected override bool IsEnabledInCopies => Enabled || _awaitsGameStart;

    protected override void OnCreated()
    {
        if (Ignore || !Enabled || !GameManager.MustAwaitGameStart) return;
        _awaitsGameStart = true;
        Enabled = false;
        GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStart);
    }

    /// <summary>All at once: thousands who each took themselves off the list would slow every load.</summary>
    public static void ForgetThoseWhoWoke() => GameEventDispatcher.RemoveListeners(GameEventType.GameStart,
        listener => listener.Target is SceneBehaviour { _awaitsGameStart: false } awake && listener == awake.OnGameStart);

    void OnGameStart(GameEvent? gameEvent)
    {
        if (!_awaitsGameStart) return;
        _awaitsGameStart = false;
        Enabled = true;
        OnGameStart();
    }

    /// <summary>Start-up work that needs the managers; only for those that had to wait.</summary>
    protected virtual void OnGameStart() { }
}
