namespace WrackleGame;

/// <summary>What the player chose for a new game.</summary>
public record struct GameSetup(bool IsTutorial, Difficulty? Difficulty, RunSettings? RunSettings);
