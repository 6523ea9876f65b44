namespace WrackleGame;

/// <summary>What all landmarks share.</summary>
public sealed class LandmarkSettings : Asset;
