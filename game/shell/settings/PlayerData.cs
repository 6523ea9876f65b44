namespace WrackleGame;

/// <summary>Volumes from 0 to 1.</summary>
public sealed class AudioPlayerData
{
    public bool Tonal = true;
    public float MasterVolume;
    public float MusicVolume;
    public float UIVolume;
    public float SFXVolume;

    public void ResetSettings(float volume) => MasterVolume = MusicVolume = UIVolume = SFXVolume = volume;
}

public sealed class GameplayPlayerData
{
    public bool ForceMouseAndKeyboard;
    public bool EdgeScrolling;
    public bool InvertHorizontalRotation;
    public bool InvertVerticalRotation;
    public bool InvertScrolling;
    public float RotationSensitivity = 0.5f;
    public float MovementSensitivity = 0.5f;
    public float ScrollingSensitivity = 0.5f;
    public int SelectedLanguageIndex;

    /// <summary>Autosaves kept for each run.</summary>
    public int AutosaveLimit = 5;

    /// <summary>Whether a new store begins with its filters switched on.</summary>
    public bool ToggleGeneralStorageFilters = true;
    public bool SnapBuilding = true;
    public bool ShowBuildingGrid = true;

    public void ResetSettings()
    {
        ForceMouseAndKeyboard = InvertHorizontalRotation = InvertVerticalRotation = InvertScrolling = false;
        EdgeScrolling = ToggleGeneralStorageFilters = SnapBuilding = ShowBuildingGrid = true;
        RotationSensitivity = MovementSensitivity = ScrollingSensitivity = 0.5f;
        SelectedLanguageIndex = 0;
        AutosaveLimit = 5;
    }
}

public sealed class GraphicsPlayerData
{
    public float UIScale = 1;
    public bool VSync = true;
}

public sealed class SettingsEvent(GameEventType type) : GameEvent(type)
{
    public float UIScale { get; init; }

    public static void DispatchUIScaleChangedEvent(float scale) => new SettingsEvent(GameEventType.UIScaleSettingChanged) { UIScale = scale }.Dispatch();
}
