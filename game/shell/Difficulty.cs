namespace WrackleGame;

/// <summary>A set of run settings that the new-game menu offers.</summary>
public class Difficulty : Asset
{
    [Authored] RunSettings _runSettings = new();

    public RunSettings RunSettings => _runSettings;
}
