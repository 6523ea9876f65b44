namespace WrackleGame;

/// <summary>The player's own choices, outside every run.</summary>
public class Settings
{
    static readonly PerProcess<Settings?> Current = new(() => new());

    public static Settings? Instance => Current.Value;

    public static bool IsInitialized => Current.Value is not null;

    /// <summary>At once, or as soon as the settings are read.</summary>
    public static void InvokeOnInitialized(Action action) => action();

    public bool HasMigratedSaves;
    public GameplayPlayerData GameplayPlayerData = new();

    public void Save() { }
}

public class GameplayPlayerData
{
    public int AutosaveLimit = 5;
}
