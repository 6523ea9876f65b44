namespace WrackleGame;

/// <summary>What all jobs share.</summary>
public sealed class ProjectSettings : Asset;
