namespace WrackleGame;

/// <summary>The sounds that belong to no object of the game.</summary>
public sealed class AudioSettings : Asset
{
    /// <summary>What a loaded game begins with.</summary>
    [Authored] public SoundEvent? DefaultMusic;

    /// <summary>The pieces that follow the opening, in no fixed order.</summary>
    [Authored] public SoundEvent[] Music = [];

    /// <summary>Regions and weathers with pieces of their own; the first that fits is played.</summary>
    [Authored] public MoodMusic[] Moods = [];

    /// <summary>Seconds of quiet between two pieces.</summary>
    [Authored] public float MinTransitionTime, MaxTransitionTime;
    [Authored] public SoundEvent[] DefaultAmbience = [];
    [Authored] public SoundEvent? MenuMusic, MenuAmbience, GameStartSound;
    [Authored] public SoundEvent? StingerNewGame, StingerNewTile, StingerFirstBoat, StingerSails;

    /// <summary>An item is handed over: one sound for each <see cref="InventoryType"/>, in its order.</summary>
    [Authored] public SoundEvent[] InventoryTypeAudioSoundList = [];

    /// <summary>A visual reaches its next build stage.</summary>
    [Authored] public SoundEvent? PrefabChangeAudioSound;
    [Authored] public SoundEvent? MapOpenSound, MapCloseSound, MapArriveSound, MapLoopSound;
    [Authored] public SoundEvent? LandmarkHoverEnterAudio, LandmarkHoverExitAudio;

    /// <summary>Seconds between the calls of idle drifters.</summary>
    [Authored] public RangedFloat IdleVoiceInterval = new(20, 60);

    /// <summary>Seconds between the calls of those who wait for rescue.</summary>
    [Authored] public RangedFloat AttentionVoiceInterval = new(20, 60);

    public IReadOnlyList<SoundEvent> ReturnMusic(WorldRegionType region, Weather? weather) =>
        Array.Find(Moods, mood => mood.Fits(region, weather))?.Music ?? Music;

    public void PlayInventoryTypeSound(InventoryType type, Transform? source)
    {
        if (InventoryTypeAudioSoundList.Length == 0) return;
        if (InventoryTypeAudioSoundList.ElementAtOrDefault((int)type) is { } sound) AudioManager.Play(sound, source);
        else Log.Warning($"No AudioClipProperties found for InventoryType.{type}", this);
    }
}

/// <summary>Music for one kind of waters or weather.</summary>
public sealed class MoodMusic
{
    [Authored] WorldRegionType[] _regions = [];
    [Authored] Weather[] _weathers = [];
    [Authored] public SoundEvent[] Music = [];

    public bool Fits(WorldRegionType region, Weather? weather) =>
        _regions.Contains(region) || weather is not null && _weathers.Contains(weather);
}
