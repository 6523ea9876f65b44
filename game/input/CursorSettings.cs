namespace WrackleGame;

/// <summary>What all pointers and cursor modes share.</summary>
public sealed class CursorSettings : Asset;
