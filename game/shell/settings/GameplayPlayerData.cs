namespace WrackleGame;

public sealed class GameplayPlayerData
{
    public const int HighestAutosaveLimit = 20;

    public bool ForceMouseAndKeyboard;
    public bool EdgeScrolling = true;
    public bool InvertHorizontalRotation;
    public bool InvertVerticalRotation;
    public bool InvertScrolling;
    public float RotationSensitivity = 0.5f;
    public float MovementSensitivity = 0.5f;
    public float ScrollingSensitivity = 0.5f;
    public int SelectedLanguageIndex;

    /// <summary>How many mornings of each run are kept, and as many sittings.</summary>
    public int AutosaveLimit = 5;

    /// <summary>Whether a new store begins with its filters switched on.</summary>
    public bool ToggleGeneralStorageFilters = true;
    public bool SnapBuilding = true;
    public bool ShowBuildingGrid = true;

    /// <summary>Whether notes on how the game is played go to its log. Only the player switches it on.</summary>
    public bool LogUsage;

    public void ResetSettings()
    {
        ForceMouseAndKeyboard = InvertHorizontalRotation = InvertVerticalRotation = InvertScrolling = LogUsage = false;
        EdgeScrolling = ToggleGeneralStorageFilters = SnapBuilding = ShowBuildingGrid = true;
        RotationSensitivity = MovementSensitivity = ScrollingSensitivity = 0.5f;
        SelectedLanguageIndex = 0;
        AutosaveLimit = 5;
    }
}
