using System.Globalization;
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

    public static float UsualVolume => ApplicationSettings.Instance?.MasterVolume ?? 0.8f;

    public static bool IsInitialized => Instance is not null;

    /// <summary>Calls back at once, or as soon as the settings are read.</summary>
    public static void InvokeOnInitialized(Action callback)
    {
        if (IsInitialized) callback();
        else Current.Value.OnInitialized += callback;
    }

    public static void Load(IUser user, Action callback) => user.LoadFile(FILENAME, result =>
    {
        var isLost = !TryRead(result, out var settings);
        if (isLost) user.SetAside(result);
        var isNew = settings is null;
        settings ??= new();
        settings._user = user;
        Current.Value.Instance = settings;
        if (isNew)
        {
            settings.ResetToDefaults();
            // The player may have chosen to keep more saves than usual: none goes before he chooses again.
            if (isLost) settings.GameplayPlayerData.AutosaveLimit = GameplayPlayerData.HighestAutosaveLimit;
            settings.ChooseFirstLanguage();
        }
        else settings.Apply();
        var waiting = Current.Value.OnInitialized;
        Current.Value.OnInitialized = null;
        waiting?.Invoke();
        callback();
    });

    /// <summary>Reads the settings. None when there is no file yet; false when it can't be understood.</summary>
    static bool TryRead(StorageActionResult file, out Settings? settings)
    {
        settings = null;
        if (file.Data is null) return file.Error is null;
        try
        {
            // Players edit it by hand, and their editors put marks in front.
            using var text = new StreamReader(new MemoryStream(file.Data));
            var read = JsonSerializer.Deserialize(text.ReadToEnd(), SettingsJson.Default.Settings);
            if (read is not { IsPossible: true }) throw new JsonException("It holds impossible values");
            settings = read;
        }
        catch (JsonException error) { Log.Warning($"Unable to load PlayerData: {error.Message}"); }
        return settings is not null;
    }

    bool IsPossible =>
        (AudioPlayerData, GameplayPlayerData) is (not null, { AutosaveLimit: > 0 })
        && GraphicsPlayerData is { UIScale: >= 0.5f and <= 2 }
        && new[]
        {
            AudioPlayerData.MasterVolume, AudioPlayerData.MusicVolume, AudioPlayerData.UIVolume, AudioPlayerData.SFXVolume,
            GameplayPlayerData.RotationSensitivity, GameplayPlayerData.MovementSensitivity,
            GameplayPlayerData.ScrollingSensitivity,
        }.All(share => share is >= 0 and <= 1);

    /// <summary>Chooses the system's language, or its nearest relative. If the game has none of them, the first.</summary>
    void ChooseFirstLanguage()
    {
        var languages = Texts.Languages.ToList();
        var chosen = -1;
        for (var system = CultureInfo.CurrentUICulture; chosen < 0 && system.Name != ""; system = system.Parent)
            chosen = languages.FindIndex(language => language.Code == system.Name);
        GameplayPlayerData.SelectedLanguageIndex = Math.Max(chosen, 0);
        Save();
    }

    public void ResetToDefaults()
    {
        AudioPlayerData.ResetSettings(UsualVolume);
        GameplayPlayerData.ResetSettings();
        GraphicsPlayerData = new();
        Save();
    }

    /// <summary>Writes the settings. Returns why that failed; they hold all the same until the game ends.</summary>
    public Exception? Save()
    {
        Apply();
        try { _user?.SaveFile(FILENAME, JsonSerializer.SerializeToUtf8Bytes(this, SettingsJson.Default.Settings), null); }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"The settings could not be written: {error.Message}");
            return error;
        }
        return null;
    }

    /// <summary>Makes what the settings say heard and seen at once.</summary>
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

/// <summary>
/// How the settings are written: field by field. Made by the compiler, since the menu waits for them at every start.
/// </summary>
[JsonSourceGenerationOptions(IncludeFields = true)]
[JsonSerializable(typeof(Settings))]
sealed partial class SettingsJson : JsonSerializerContext;
