namespace WrackleGame;

/// <summary>The game's visual effects.</summary>
public sealed class FXSettings : Asset;
