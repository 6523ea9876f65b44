namespace WrackleGame;

/// <summary>Marks the surroundings of a scene: its sea and sky.</summary>
public sealed class Environment : Component;
