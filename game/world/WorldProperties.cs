namespace WrackleGame;

/// <summary>How the world is made.</summary>
public sealed class WorldProperties : Asset;
