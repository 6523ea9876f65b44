namespace WrackleGame;

/// <summary>What all buildings share.</summary>
public sealed class BuildableSettings : Asset;
