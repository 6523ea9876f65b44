namespace WrackleGame;

/// <summary>The player's own choices, outside every run.</summary>
public class Settings
{
    static readonly PerProcess<Settings?> Current = new(() => new());

    public static Settings? Instance => Current.Value;

    public bool HasMigratedSaves;
    public GameplayPlayerData GameplayPlayerData = new();

    public void Save() { }
}

public class GameplayPlayerData
{
    public int AutosaveLimit = 5;
}
