namespace WrackleGame;

/// <summary>What the whole UI shares.</summary>
public sealed class UISettings : Asset;
