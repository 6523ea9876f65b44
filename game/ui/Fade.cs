namespace WrackleGame;

/// <summary>Covers the whole screen for a moment.</summary>
public static class Fade
{
    /// <summary>False when it can't: what it would have covered then happens at once.</summary>
    public static bool InOut(Color color, float time, Action? fadeInCallback, Action? fadeOutCallback) => false;
}
