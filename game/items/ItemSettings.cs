namespace WrackleGame;

/// <summary>What all items share.</summary>
public sealed class ItemSettings : Asset;
