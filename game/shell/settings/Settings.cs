using System.Text.Json;
using System.Text.Json.Nodes;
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
    bool _isMended;

    /// <summary>Why they could not be written last.</summary>
    Exception? _fault;

    public static Settings? Instance => Current.Value.Instance;

    public static float UsualVolume => ApplicationSettings.Instance?.MasterVolume ?? 0.8f;

    public static bool IsInitialized => Instance is not null;

    /// <summary>At once, or as soon as the settings are read.</summary>
    public static void InvokeOnInitialized(Action callback)
    {
        if (IsInitialized) callback();
        else Current.Value.OnInitialized += callback;
    }

    public static void Load(IUser user, Action callback) => user.LoadFile(FILENAME, result =>
    {
        if (!TryRead(result, out var settings) || settings is { _isMended: true }) user.KeepUnread(FILENAME);
        var isNew = settings is null;
        settings ??= new();
        settings._user = user;
        if (isNew) settings.ResetToDefaults();
        // The player's own limit is lost, and the next morning mustn't clear away what he wanted to keep.
        if (isNew && SaveFolders.OfAllTowns().Any())
            settings.GameplayPlayerData.AutosaveLimit = GameplayPlayerData.MostAutosaves;
        Current.Value.Instance = settings;
        if (isNew) settings.ChooseFirstLanguage();
        if (settings._isMended) settings.Save();
        else settings.Apply();
        var waiting = Current.Value.OnInitialized;
        Current.Value.OnInitialized = null;
        waiting?.Invoke();
        callback();
    });

    /// <summary>None when there is no file yet; false when it can't be understood.</summary>
    static bool TryRead(StorageActionResult file, out Settings? settings)
    {
        settings = null;
        if (!file.Succes || file.Data is null) return true;
        try
        {
            // Players edit it by hand, and their editors put marks in front.
            using var text = new StreamReader(new MemoryStream(file.Data));
            settings = Read(JsonNode.Parse(text.ReadToEnd()));
        }
        catch (JsonException error) { Log.Warning($"Unable to load PlayerData: {error.Message}"); }
        return settings is not null;
    }

    // A value that can't be what it should costs only itself.
    static Settings? Read(JsonNode? file)
    {
        string[] parts = [nameof(AudioPlayerData), nameof(GameplayPlayerData), nameof(GraphicsPlayerData)];
        if (file is not JsonObject whole || !parts.Any(whole.ContainsKey)) throw new JsonException("It holds no settings");
        var isMended = false;
        while (true)
        {
            try
            {
                var settings = file.Deserialize(SettingsJson.Default.Settings);
                settings?.DropImpossibleValues();
                settings?._isMended |= isMended;
                return settings;
            }
            catch (JsonException error) when (TryRemove(file, error.Path))
            {
                isMended = true;
                Log.Warning($"Unable to load PlayerData: {error.Message}");
            }
        }
    }

    static bool TryRemove(JsonNode? file, string? path)
    {
        string[] names = path?.Split('.') ?? [];
        // The first name stands for the file itself.
        for (var i = 1; i < names.Length - 1; i++) file = (file as JsonObject)?[names[i]];
        return names.Length > 1 && file is JsonObject holder && holder.Remove(names[^1]);
    }

    void DropImpossibleValues()
    {
        AudioPlayerData ??= new();
        GameplayPlayerData ??= new();
        GraphicsPlayerData ??= new();
        var (audio, play, usual) = (AudioPlayerData, GameplayPlayerData, new GameplayPlayerData());
        Check(ref audio.MasterVolume, 0, 1, UsualVolume);
        Check(ref audio.MusicVolume, 0, 1, UsualVolume);
        Check(ref audio.UIVolume, 0, 1, UsualVolume);
        Check(ref audio.SFXVolume, 0, 1, UsualVolume);
        Check(ref play.RotationSensitivity, 0, 1, usual.RotationSensitivity);
        Check(ref play.MovementSensitivity, 0, 1, usual.MovementSensitivity);
        Check(ref play.ScrollingSensitivity, 0, 1, usual.ScrollingSensitivity);
        Check(ref play.AutosaveLimit, 1, int.MaxValue, usual.AutosaveLimit);
        Check(ref GraphicsPlayerData.UIScale, 0.5f, 2, 1);

        void Check<T>(ref T value, T least, T most, T fallback) where T : IComparable<T>
        {
            if (value.CompareTo(least) >= 0 && value.CompareTo(most) <= 0) return;
            value = fallback;
            _isMended = true;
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
        AudioPlayerData.ResetSettings(UsualVolume);
        GameplayPlayerData.ResetSettings();
        GraphicsPlayerData = new();
        Save();
    }

    /// <summary>Gives why they could not be written; they hold all the same until the game ends.</summary>
    public Exception? Save()
    {
        _fault = null;
        try { _user?.SaveFile(FILENAME, JsonSerializer.SerializeToUtf8Bytes(this, SettingsJson.Default.Settings), null); }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"The settings could not be written: {error.Message}");
            _fault = error;
        }
        Apply();
        return _fault;
    }

    /// <summary>The game ends, and there may be room on the disk by now.</summary>
    public void SaveUnwritten()
    {
        if (_fault is not null) Save();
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
