namespace WrackleGame;

/// <summary>Decides how fast game time, the water and the physics run.</summary>
public static class GameSpeedManager
{
    /// <summary>Seconds of a physics step at time scale 1.</summary>
    public const float FIXED_DELTA_TIME = 0.033f;

    sealed class State
    {
        public GameSpeed Speed = GameSpeed.One, Zeroed = GameSpeed.One, BeforePause = GameSpeed.One;
        /// <summary>While time is slowed down, and nobody has chosen a speed since.</summary>
        public GameSpeed? BeforeSlowDown;
        /// <summary>While stopped time runs for a film, and nobody has chosen a speed since.</summary>
        public GameSpeed? BeforeFilm;
        public GameSpeedSettings? Settings;
        public float WaterTimeScale = 1;
        public bool MustAnnounce, IsStoppedForTool;
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static GameSpeed GameSpeed => Current.Value.Speed;

    /// <summary>The last running speed, restored when the player's own stop ends.</summary>
    public static GameSpeed ZeroedGameSpeed => Current.Value.Zeroed;

    public static float UnscaledDeltaTime => Clock.UnscaledDelta;

    /// <summary>For what goes on while the town stands still, but not behind a menu.</summary>
    public static float PausableUnscaledDeltaTime => GameSpeed == GameSpeed.Paused ? 0 : Clock.UnscaledDelta;

    public static float FixedScaledDeltaTime => MathF.Max(Clock.FixedStep, FIXED_DELTA_TIME);

    public static float WaterDeltaTime => Clock.UnscaledDelta * Current.Value.WaterTimeScale;

    /// <summary>Whether the map's bodies move with the physics steps; else only when told.</summary>
    public static bool IsRunning => GameSpeed is not (GameSpeed.Zero or GameSpeed.Paused);

    /// <summary>Also behind a menu or a talk, and while a film lets it run.</summary>
    public static bool IsStoppedByPlayer => !Current.Value.IsStoppedForTool && LastingSpeed == GameSpeed.Zero;

    static GameSpeed LastingSpeed => Current.Value.BeforeFilm is not null ? GameSpeed.Zero
        : GameSpeed == GameSpeed.Paused ? Current.Value.BeforePause
        : GameSpeed;

    public static void SetGameSpeed(GameSpeed speed, bool sendEvent)
    {
        if (speed is GameSpeed.Zero or GameSpeed.Paused)
        {
            var instead = speed == GameSpeed.Zero ? "ToggleGameSpeedZero" : "Pause/Unpause";
            Log.Exception(new NotSupportedException(
                $"GameSpeedManager.SetGameSpeed no longer supports setting {speed}, use GameSpeedManager.{instead} instead."));
            return;
        }
        if (GameSpeed == GameSpeed.Paused)
        {
            Log.Warning("Setting the GameSpeed while the game is paused is not supported!");
            return;
        }
        SetGameSpeedAndTimeScale(speed);
        (Current.Value.MustAnnounce, Current.Value.BeforeSlowDown, Current.Value.BeforeFilm) = (sendEvent, null, null);
    }

    /// <summary>To the first speed, for a while.</summary>
    public static void SlowDown()
    {
        var before = GameSpeed;
        if (before <= GameSpeed.One) return;
        SetGameSpeed(GameSpeed.One, sendEvent: true);
        Current.Value.BeforeSlowDown = before;
    }

    /// <summary>
    /// Time runs as fast as before it was slowed down; if the player has stopped it meanwhile, as soon as he lets it go on. A
    /// speed that he has chosen stays, also when it is the first.
    /// </summary>
    public static void EndSlowDown()
    {
        if (Current.Value.BeforeSlowDown is not { } speed) return;
        Current.Value.BeforeSlowDown = null;
        if (GameSpeed == GameSpeed.One) SetGameSpeed(speed, sendEvent: true);
        else if (GameSpeed == GameSpeed.Zero) (Current.Value.Zeroed, Current.Value.MustAnnounce) = (speed, true);
    }

    /// <summary>Lets stopped time run while one of the story's great moments is filmed.</summary>
    public static void StartForFilm()
    {
        if (GameSpeed != GameSpeed.Zero) return;
        var before = Current.Value.BeforeSlowDown ?? ZeroedGameSpeed;
        SetGameSpeed(GameSpeed.One, sendEvent: true);
        Current.Value.BeforeFilm = before;
    }

    /// <summary>Time that stood before the film stands again, also behind a menu or a talk that has opened meanwhile.</summary>
    public static void EndFilm()
    {
        if (Current.Value.BeforeFilm is not { } speed) return;
        var isPaused = GameSpeed == GameSpeed.Paused;
        if (isPaused) Unpause();
        ToggleGameSpeedZero();
        Current.Value.Zeroed = speed;
        if (isPaused) Pause();
    }

    public static void ToggleGameSpeedZero()
    {
        if (GameSpeed == GameSpeed.Paused) return;
        SetGameSpeedAndTimeScale(GameSpeed == GameSpeed.Zero ? ZeroedGameSpeed : GameSpeed.Zero);
        (Current.Value.MustAnnounce, Current.Value.IsStoppedForTool, Current.Value.BeforeFilm) = (true, false, null);
    }

    /// <summary>For a menu or a tool that lets running time go on when it ends; false when time stands already.</summary>
    public static bool TryStopForTool()
    {
        if (!IsRunning) return false;
        ToggleGameSpeedZero();
        return Current.Value.IsStoppedForTool = true;
    }

    public static void Pause()
    {
        if (GameSpeed == GameSpeed.Paused)
        {
            Log.Warning("Unable to pause, GameSpeed.Paused is already set.");
            return;
        }
        Current.Value.BeforePause = GameSpeed;
        SetGameSpeedAndTimeScale(GameSpeed.Paused);
    }

    public static void Unpause()
    {
        if (GameSpeed == GameSpeed.Paused) SetGameSpeedAndTimeScale(Current.Value.BeforePause);
        else Log.Warning("Unable to unpause, GameSpeed.Paused it not set.");
    }

    public static void Reset()
    {
        (Current.Value.BeforePause, Current.Value.BeforeSlowDown, Current.Value.BeforeFilm) = (GameSpeed.One, null, null);
        SetGameSpeedAndTimeScale(GameSpeed.One);
    }

    /// <summary>Once after every frame: however often the speed changed, one event carries the final state.</summary>
    public static void DispatchChangedEvent()
    {
        var state = Current.Value;
        if (!state.MustAnnounce) return;
        state.MustAnnounce = false;
        new GameSpeedChangedEvent(state.Speed, state.Zeroed).Dispatch();
        AudioManager.PlayOneShot(state.Settings?.SelectedEvent);
    }

    static void SetGameSpeedAndTimeScale(GameSpeed speed)
    {
        var state = Current.Value;
        state.Speed = speed;
        state.Settings = GameplaySettings.GetGameSpeedSettings(speed);
        if (IsRunning) state.Zeroed = speed;
        Clock.TimeScale = IsRunning ? state.Settings?.GameplayTimeScale ?? 0 : 0;
        state.WaterTimeScale = IsRunning ? state.Settings?.WaterTimeScale ?? 0 : 0;
        // A talk or a menu holds the rules, and behind it the picture lives on; what the player stopped stands still.
        Clock.PicturesGoOn = speed == GameSpeed.Paused && state.BeforePause != GameSpeed.Zero;
        // Time that stands still, for whatever reason, must not shorten the physics step to nothing.
        Clock.FixedStep = Clock.TimeScale > 0 ? Clock.TimeScale * FIXED_DELTA_TIME : FIXED_DELTA_TIME;
    }
}
