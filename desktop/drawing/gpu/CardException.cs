namespace WrackleDesktop;

/// <summary>The graphics card or its driver refuses what a quality level needs.</summary>
sealed class CardException(string message) : Exception(message);
