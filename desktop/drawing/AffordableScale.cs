namespace WrackleDesktop;

/// <summary>Paints the world with fewer pixels while the machine can't keep up with all of them.</summary>
sealed class AffordableScale
{
    const float Reduced = 0.75f;
    const int Counted = 40;

    float _seconds;
    int _frames;

    public float Value { get; private set; } = 1;

    public void Count(float frameSeconds)
    {
        _seconds += frameSeconds;
        if (++_frames < Counted) return;
        var average = _seconds / _frames;
        (_seconds, _frames) = (0, 0);
        // Far apart, so that it doesn't go back and forth.
        if (average > 1 / 32f) Value = Reduced;
        else if (average < 1 / 55f) Value = 1;
    }
}
