namespace WrackleGame;

/// <summary>What can be researched, and in which order.</summary>
public sealed class TechTree : Asset;
