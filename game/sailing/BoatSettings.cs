namespace WrackleGame;

/// <summary>What all boats share.</summary>
public sealed class BoatSettings : Asset;
