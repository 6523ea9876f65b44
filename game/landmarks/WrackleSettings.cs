namespace WrackleGame;

/// <summary>What drifts by on the water.</summary>
public sealed class WrackleSettings : Asset;
