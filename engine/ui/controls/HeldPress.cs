namespace Keel;

/// <summary>Repeats a press while it is held, faster and faster.</summary>
public sealed class HeldPress
{
    const float Delay = 0.4f, FirstInterval = 0.15f, ShortestInterval = 0.025f;

    float _next = float.PositiveInfinity, _interval;

    public void Begin() => (_next, _interval) = (Clock.UnscaledNow + Delay, FirstInterval);

    /// <summary>Ask in each frame in which it is held.</summary>
    public bool Repeats()
    {
        if (Clock.UnscaledNow < _next) return false;
        _next = Clock.UnscaledNow + _interval;
        _interval = MathF.Max(_interval * 0.93f, ShortestInterval);
        return true;
    }
}
