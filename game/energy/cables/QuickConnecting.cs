namespace WrackleGame;

/// <summary>Marks the selection link of a connection point: a click on it starts a cable rather than opening the panel.</summary>
public sealed class QuickConnecting : Component;
