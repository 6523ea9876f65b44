namespace WrackleDesktop;

/// <summary>Gives up fineness step by step while a machine can't keep up, and takes it back when it can.</summary>
sealed class DynamicResolution
{
    const int Counted = 40, Most = 2;

    // The first frames send meshes and compile shaders: they say nothing about the machine.
    const int Passed = 60;

    // Far apart, so that it doesn't go back and forth.
    const float TooSlow = 1 / 32f, Fast = 1 / 50f;

    float _seconds;
    int _frames = -Passed, _step = Most;

    /// <summary>Size of the world's image compared with the window.</summary>
    public float Scale => _step == Most ? 1 : 0.75f;

    /// <summary>Edges are softened after painting.</summary>
    public bool Smooths => _step > 0;

    public void Count(float frameSeconds)
    {
        if (++_frames <= 0) return;
        _seconds += frameSeconds;
        if (_frames < Counted) return;
        var average = _seconds / _frames;
        (_seconds, _frames) = (0, 0);
        if (average > TooSlow) _step = Math.Max(0, _step - 1);
        else if (average < Fast) _step = Math.Min(Most, _step + 1);
    }
}
