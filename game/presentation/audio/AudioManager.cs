using System.Collections;

namespace WrackleGame;

/// <summary>Plays what accompanies a running game, and the sounds of no particular object.</summary>
public sealed class AudioManager : SceneBehaviour
{
    const string FirstBoat = "SalvagingBoat", Sails = "Sails";

    [Authored(Default = "time_of_day")] SoundParameter _dayTime = null!;
    [Authored(Default = "game_speed")] SoundParameter _gameSpeed = null!;
    [Authored(Default = "zoom")] SoundParameter _zoomLevel = null!;

    // Chance of its own: sounds must not move the dice of the world.
    readonly Dice _dice = new(0);
    readonly List<SoundInstance?> _ambience = [];
    AudioSettings _settings = null!;
    Playlist? _playlist;

    protected override void OnFrame()
    {
        if (_playlist is null) return;
        var region = GameManager.WorldManager?.CurrentRegion?.Type ?? default;
        _playlist.Advance(Clock.UnscaledDelta, _settings.ReturnMusic(region, WeatherManager.Instance?.Weather));
    }

    protected override void OnDestroyed()
    {
        _playlist?.Stop();
        foreach (var ambience in _ambience) ambience?.Stop();
        // The menu lies close to the water.
        Sounds.SetParameter(_zoomLevel, 1);
    }

    public void Initialize()
    {
        if (GameSettings.Instance?.AudioSettings is not { } settings) return;
        _settings = settings;
        _dice.Shake();
        if (Settings.Instance is { } player) TonalManager.ApplyAudioPlayerData(player.AudioPlayerData);
        GameEventDispatcher.AddListener(GameEventType.AgentStartProject, PlayOnStartProjectSound);
        GameEventDispatcher.AddListener(GameEventType.AgentDeath, PlayOnAgentDeathSound);
        GameEventDispatcher.AddListener(GameEventType.BuildableBuilt, LaunchStinger);
        GameEventDispatcher.AddListener(GameEventType.WorldTileAdded, _ => Play(_settings.StingerNewTile));
        GameEventDispatcher.AddListener(GameEventType.GameSpeedChange, PauseAudio);
        PauseAudio(null);
        StartRoutine(StartMusic());
        StartRoutine(PlayIdleVoices());
    }

    /// <summary>Heard everywhere alike; not behind the loading screen.</summary>
    public static void Play(SoundEvent? sound)
    {
        if (!LoadingScreen.IsLoading) Sounds.Play(sound);
    }

    /// <summary>At the source's place; without a source nothing.</summary>
    public static void Play(SoundEvent? sound, Transform? source)
    {
        if (source.Exists()) Sounds.Play(sound, source.Position);
    }

    /// <summary>In the drifter's own voice and pitch.</summary>
    public static void Say(Agent? agent, Func<VoicePackProperties, SoundEvent?> call)
    {
        if (agent.Exists() && agent.Descriptor is { VoicePack: { } voice } who)
            Sounds.Play(call(voice), agent.Transform.Position, who.VoicePitch);
    }

    /// <summary>Also behind the loading screen.</summary>
    public static void PlayMusic(SoundEvent? sound) => Sounds.Play(sound);

    /// <summary>At the source's place, or at the town's middle. A thing may sound as it is destroyed.</summary>
    public static void PlayOneShot(SoundEvent? sound, Transform? source = null) =>
        Sounds.Play(sound, source is { } place ? place.Position : Vector3.Zero);

    public static void PlayOneShotAttached(SoundEvent? sound, SceneObject owner) => Sounds.Play(sound, owner);

    /// <summary>1 is noon.</summary>
    public static void SetDayTimeParameter(float value)
    {
        if (GameManager.AudioManager is { } manager) Sounds.SetParameter(manager._dayTime, 1 - value);
    }

    /// <summary>1 is the farthest view.</summary>
    public static void SetZoomLevelParameter(float level)
    {
        if (GameManager.AudioManager is { } manager) Sounds.SetParameter(manager._zoomLevel, 1 - level);
    }

    /// <summary>The chart's camera brings its own listener, which hears as long as it is active.</summary>
    public static void EnableMapAudio(SoundEvent? sound) => ToggleMapAudio(true, sound);

    public static void DisableMapAudio(SoundEvent? sound) => ToggleMapAudio(false, sound);

    static void ToggleMapAudio(bool active, SoundEvent? sound)
    {
        CameraController.Instance.OrNull()?.SetAudioListenerEnabled(!active);
        Play(sound);
    }

    IEnumerator StartMusic()
    {
        while (LoadingScreen.IsLoading) yield return null;
        if (ApplicationSettings.Instance is { PlayMusic: false }) yield break;
        var opening = PersistenceManager.ReturnIsRestoredGame() ? _settings.DefaultMusic : _settings.StingerNewGame;
        _playlist = new(opening, new(_settings.MinTransitionTime, _settings.MaxTransitionTime), _dice);
        _ambience.AddRange(_settings.DefaultAmbience.Select(ambience => Sounds.Play(ambience)));
    }

    IEnumerator PlayIdleVoices()
    {
        while (true)
        {
            yield return Wait.Seconds(_settings.IdleVoiceInterval.Evaluate(_dice.Fraction()));
            if (Community.PlayerCommunity is not { } community) continue;
            var idle = community.Agents.Where(agent => agent.IsAlive && agent.CurrentActivity == Activity.Idling).ToList();
            if (idle.Count > 0) Say(idle[_dice.Range(0, idle.Count)], static voice => voice.IdlingSounds);
        }
    }

    void PlayOnStartProjectSound(GameEvent? gameEvent) =>
        Say((gameEvent as AgentEvent)?.Agent, static voice => voice.StartTaskSounds);

    void PlayOnAgentDeathSound(GameEvent? gameEvent) =>
        Say((gameEvent as AgentEvent)?.Agent, static voice => voice.OnDeathSounds);

    void LaunchStinger(GameEvent? gameEvent)
    {
        if (gameEvent is not BuildableEvent { Buildable.Properties: Asset built }) return;
        if (built.Name == FirstBoat) Play(_settings.StingerFirstBoat);
        else if (built.Name == Sails) Play(_settings.StingerSails);
    }

    /// <summary>The loops of work follow this parameter, and so fall silent while the town stands still.</summary>
    void PauseAudio(GameEvent? gameEvent) =>
        Sounds.SetParameter(_gameSpeed, Math.Clamp((int)GameSpeedManager.GameSpeed, 0, (int)GameSpeed.Four));
}
