namespace WrackleGame;

/// <summary>
/// Decides how fast game time, the water and the physics run: as the player chose, unless something holds or slows time just now.
/// Nothing has to be remembered for the way back, in whatever order they end.
/// </summary>
public static class GameSpeedManager
{
    /// <summary>Seconds of a physics step at time scale 1.</summary>
    public const float FIXED_DELTA_TIME = 0.033f;

    sealed class State
    {
        public GameSpeed Chosen = GameSpeed.One;
        public GameSpeedFlags Flags;
        public GameSpeedSettings? Settings;
        public float WaterTimeScale = 1;
        public bool MustAnnounce;
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static GameSpeed GameSpeed => Has(GameSpeedFlags.Menu) ? GameSpeed.Paused : SpeedBehindMenu;

    static GameSpeed SpeedBehindMenu =>
        Has(GameSpeedFlags.Film) ? GameSpeed.One
        : Has(GameSpeedFlags.Stop | GameSpeedFlags.Tool) ? GameSpeed.Zero
        : ZeroedGameSpeed;

    /// <summary>The running speed, also while time stands.</summary>
    public static GameSpeed ZeroedGameSpeed =>
        Has(GameSpeedFlags.Film | GameSpeedFlags.Talk) ? GameSpeed.One : Current.Value.Chosen;

    /// <summary>Whether the map's bodies move with the physics steps; else only when told.</summary>
    public static bool IsRunning => GameSpeed is not (GameSpeed.Zero or GameSpeed.Paused);

    /// <summary>Also behind a menu, and while a film lets time run.</summary>
    public static bool IsStoppedByPlayer => Has(GameSpeedFlags.Stop);

    public static float UnscaledDeltaTime => Clock.UnscaledDelta;

    /// <summary>For what goes on while the town stands still, but not behind a menu.</summary>
    public static float PausableUnscaledDeltaTime => GameSpeed == GameSpeed.Paused ? 0 : Clock.UnscaledDelta;

    public static float FixedScaledDeltaTime => MathF.Max(Clock.FixedStep, FIXED_DELTA_TIME);

    public static float WaterDeltaTime => Clock.UnscaledDelta * Current.Value.WaterTimeScale;

    public static void SetGameSpeed(GameSpeed speed, bool sendEvent)
    {
        if (speed is GameSpeed.Zero or GameSpeed.Paused)
        {
            var instead = speed == GameSpeed.Zero ? "ToggleGameSpeedZero" : "Pause/Unpause";
            Log.Exception(new NotSupportedException(
                $"GameSpeedManager.SetGameSpeed no longer supports setting {speed}, use GameSpeedManager.{instead} instead."));
        }
        else if (GameSpeed == GameSpeed.Paused) Log.Warning("Setting the GameSpeed while the game is paused is not supported!");
        else Choose(speed, GameSpeedFlags.None, sendEvent);
    }

    public static void ToggleGameSpeedZero()
    {
        if (GameSpeed == GameSpeed.Paused) return;
        var stop = GameSpeed == GameSpeed.Zero ? GameSpeedFlags.None : GameSpeedFlags.Stop;
        Choose(Current.Value.Chosen, stop, sendEvent: true);
    }

    public static void Pause()
    {
        if (GameSpeed == GameSpeed.Paused) Log.Warning("Unable to pause, GameSpeed.Paused is already set.");
        else SetFlag(GameSpeedFlags.Menu, true);
    }

    public static void Unpause()
    {
        if (GameSpeed == GameSpeed.Paused) SetFlag(GameSpeedFlags.Menu, false);
        else Log.Warning("Unable to unpause, GameSpeed.Paused it not set.");
    }

    public static void SetFlag(GameSpeedFlags flag, bool isOn)
    {
        if (Has(flag) == isOn) return;
        var before = (SpeedBehindMenu, ZeroedGameSpeed);
        Current.Value.Flags ^= flag;
        Current.Value.MustAnnounce |= before != (SpeedBehindMenu, ZeroedGameSpeed);
        Apply();
    }

    public static void Reset()
    {
        (Current.Value.Chosen, Current.Value.Flags) = (GameSpeed.One, GameSpeedFlags.None);
        Apply();
    }

    /// <summary>
    /// Once after every frame: however often the speed changed, one event carries the final state. What changes behind a menu is
    /// heard of when that closes.
    /// </summary>
    public static void DispatchChangedEvent()
    {
        var state = Current.Value;
        if (!state.MustAnnounce || GameSpeed == GameSpeed.Paused) return;
        state.MustAnnounce = false;
        new GameSpeedChangedEvent(GameSpeed, ZeroedGameSpeed).Dispatch();
        AudioManager.PlayOneShot(state.Settings?.SelectedEvent);
    }

    static bool Has(GameSpeedFlags any) => (Current.Value.Flags & any) != 0;

    // Whoever presses a speed or the stop means it now, also in a talk or with a tool in hand.
    static void Choose(GameSpeed speed, GameSpeedFlags stop, bool sendEvent)
    {
        var state = Current.Value;
        (state.Chosen, state.MustAnnounce) = (speed, sendEvent);
        state.Flags = state.Flags & GameSpeedFlags.Film | stop;
        Apply();
    }

    static void Apply()
    {
        var state = Current.Value;
        state.Settings = GameplaySettings.GetGameSpeedSettings(GameSpeed);
        Clock.TimeScale = IsRunning ? state.Settings?.GameplayTimeScale ?? 0 : 0;
        state.WaterTimeScale = IsRunning ? state.Settings?.WaterTimeScale ?? 0 : 0;
        // A talk or a menu holds the rules, and behind it the picture lives on; what the player stopped stands still.
        Clock.PicturesGoOn = GameSpeed == GameSpeed.Paused && SpeedBehindMenu != GameSpeed.Zero;
        // Time that stands still, for whatever reason, must not shorten the physics step to nothing.
        Clock.FixedStep = Clock.TimeScale > 0 ? Clock.TimeScale * FIXED_DELTA_TIME : FIXED_DELTA_TIME;
    }
}
