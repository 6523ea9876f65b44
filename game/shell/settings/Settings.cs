using System.Text.Json;
using System.Text.Json.Serialization;

namespace WrackleGame;

/// <summary>The player's own choices, outside every run. They are written whenever one changes.</summary>
public sealed class Settings
{
    public const string FILENAME = "PlayerSettings.json";

    sealed class Shared
    {
        public Settings? Instance;
        public Action? OnInitialized;
    }

    static readonly PerProcess<Shared> Current = new(() => new());

    public bool HasMigratedSaves;
    public AudioPlayerData AudioPlayerData = new();
    public GameplayPlayerData GameplayPlayerData = new();
    public GraphicsPlayerData GraphicsPlayerData = new();

    IUser? _user;

    public static Settings? Instance => Current.Value.Instance;

    public static bool IsInitialized => Instance is not null;

    /// <summary>At once, or as soon as the settings are read.</summary>
    public static void InvokeOnInitialized(Action callback)
    {
        if (IsInitialized) callback();
        else Current.Value.OnInitialized += callback;
    }

    public static void Load(IUser user, Action callback) => user.LoadFile(FILENAME, result =>
    {
        var settings = Read(result);
        var isNew = settings is null;
        settings ??= new();
        settings._user = user;
        if (isNew) settings.ResetToDefaults();
        Current.Value.Instance = settings;
        if (isNew) settings.ChooseFirstLanguage();
        settings.Apply();
        var waiting = Current.Value.OnInitialized;
        Current.Value.OnInitialized = null;
        waiting?.Invoke();
        callback();
    });

    static Settings? Read(StorageActionResult result)
    {
        if (!result.Succes || result.Data is null) return null;
        try
        {
            var settings = JsonSerializer.Deserialize(result.Data, SettingsJson.Default.Settings);
            // A record that the file names but leaves empty.
            return settings is { AudioPlayerData: not null, GameplayPlayerData: not null, GraphicsPlayerData: not null }
                ? settings
                : null;
        }
        catch (JsonException error)
        {
            Log.Warning($"Unable to load PlayerData: {error.Message}");
            return null;
        }
    }

    // Simplified Chinese wherever it is complete; else the first language.
    void ChooseFirstLanguage()
    {
        var chinese = Texts.Languages.ToList().FindIndex(language => language.Code == "zh-CN");
        GameplayPlayerData.SelectedLanguageIndex = Math.Max(chinese, 0);
        Save();
    }

    public void ResetToDefaults()
    {
        AudioPlayerData.ResetSettings(ApplicationSettings.Instance?.MasterVolume ?? 0.8f);
        GameplayPlayerData.ResetSettings();
        GraphicsPlayerData = new();
        Save();
    }

    public void Save()
    {
        try { _user?.SaveFile(FILENAME, JsonSerializer.SerializeToUtf8Bytes(this, SettingsJson.Default.Settings), null); }
        // They are written again with the next change.
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"The settings could not be written: {error.Message}");
        }
        Apply();
    }

    /// <summary>What they say is heard and read at once.</summary>
    public void Apply()
    {
        var languages = Texts.Languages;
        ref var language = ref GameplayPlayerData.SelectedLanguageIndex;
        if (language < 0 || language >= languages.Count) language = 0;
        if (languages.Count > 0 && Texts.Language != languages[language]) Texts.Language = languages[language];
        TonalManager.ApplyAudioPlayerData(AudioPlayerData);
        Display.VerticalSync = GraphicsPlayerData.VSync;
    }
}

/// <summary>How they are written: field by field. Made by the compiler, since the menu waits for them at every start.</summary>
[JsonSourceGenerationOptions(IncludeFields = true)]
[JsonSerializable(typeof(Settings))]
sealed partial class SettingsJson : JsonSerializerContext;
