namespace WrackleDesktop;

/// <summary>Tells from time to time whether the machine keeps up with what it is asked to paint.</summary>
sealed class MachinePace
{
    const int Counted = 40;

    // The first frames send meshes and compile shaders: they say nothing about the machine.
    const int Passed = 60;

    // Far apart, so that what follows them doesn't go back and forth.
    const float TooSlow = 1 / 32f, Fast = 1 / 50f;

    /// <summary>A display's usual sixty frames a second, less what measuring strays.</summary>
    const float Smooth = 1 / 59f;

    float _seconds;
    int _frames = -Passed;

    /// <summary>What it can paint in time of all that it paints now: below 1 it is too much.</summary>
    public float Share { get; private set; } = 1;

    public bool HasTimeToSpare { get; private set; }

    /// <summary>Nobody could see more frames than there are.</summary>
    public bool IsSmooth { get; private set; }

    /// <returns>Whether enough frames were counted for a new judgement.</returns>
    public bool Count(float frameSeconds)
    {
        if (++_frames <= 0) return false;
        _seconds += frameSeconds;
        if (_frames < Counted) return false;
        // Who asks for few frames gets them, with time to spare.
        var asked = Display.FrameCap > 0 ? 1f / Display.FrameCap : 0;
        var average = _seconds / _frames;
        Share = MathF.Max(TooSlow, asked * 1.2f) / average;
        HasTimeToSpare = average < MathF.Max(Fast, asked * 1.04f);
        IsSmooth = average < MathF.Max(Smooth, asked * 1.04f);
        (_seconds, _frames) = (0, 0);
        return true;
    }
}
