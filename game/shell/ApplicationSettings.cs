namespace WrackleGame;

/// <summary>Settings of the program as a whole; they live across scenes.</summary>
public sealed class ApplicationSettings : Component
{
    static readonly PerProcess<ApplicationSettings?> Current = new(() => null);

    [Authored] VersionSettings _versionSettings = null!;
    [Authored] DataSettings _dataSettings = null!;
    [Authored] float _masterVolume = 0.8f;
    [Authored] bool _playMusic = true;

    [OnlyAlive]
    public static ApplicationSettings? Instance
    {
        get
        {
            if (!Current.Value.Exists())
                Log.Exception(new NotSupportedException("Application settings have not yet been initialized"));
            return Current.Value.OrNull();
        }
    }

    public GameVersion Version { get; internal set; }

    public DataSettings DataSettings => _dataSettings;

    /// <summary>What resetting the player's settings restores.</summary>
    public float MasterVolume => _masterVolume;

    public bool PlayMusic => _playMusic;

    protected override void OnCreated()
    {
        if (Current.Value.Exists() && Current.Value != this)
        {
            Log.Exception(new NotSupportedException("There are multiple instances of the ApplicationSettings singleton!"));
            return;
        }
        Current.Value = this;
        Version = _versionSettings.Version;
        SceneObject.KeepAcrossScenes();
    }
}

/// <summary>The version that saves are stamped with: the program's own, and what only saves need to know.</summary>
public sealed class VersionSettings : Asset
{
    [Authored] string _additionalModifiers = "";
    /// <summary>Counts the save formats that don't fit each other.</summary>
    [Authored] int _save;

    public GameVersion Version => App.Version.TryParse(out GameVersion program)
        ? program with { AdditionalModifiers = _additionalModifiers, Save = _save }
        : throw new FormatException($"'{App.Version}' is no version");
}
