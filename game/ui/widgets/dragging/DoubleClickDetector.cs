namespace WrackleGame;

/// <summary>Tells a double click from a single one, also while the game stands still.</summary>
public sealed class DoubleClickDetector
{
    /// <summary>Faster than a hand: one click that was reported twice.</summary>
    const float MinimumTimeToClick = 0.05f;
    const float MaximumTimeToClick = 0.6f;

    float _lastClick = float.NegativeInfinity;

    /// <summary>To be asked at every click.</summary>
    public bool IsDoubleClick()
    {
        var isDouble = Clock.UnscaledNow - _lastClick is >= MinimumTimeToClick and <= MaximumTimeToClick;
        _lastClick = isDouble ? float.NegativeInfinity : Clock.UnscaledNow;
        return isDouble;
    }
}
