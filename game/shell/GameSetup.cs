namespace WrackleGame;

/// <summary>What the player chose for a new game. Nothing chosen is the usual.</summary>
public record struct GameSetup(bool IsTutorial, BuildableProperties? TownheartProperties,
    Difficulty? Difficulty, RunSettings? RunSettings, TileProperties? TileProperties = null, bool HasStory = false);
