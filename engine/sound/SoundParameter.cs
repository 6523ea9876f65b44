namespace Keel;

/// <summary>
/// A value of the world that sounds follow: the light of day, the wind. Set it by name on <see cref="Sounds"/>.
/// </summary>
public sealed class SoundParameter : Asset
{
    [Authored] float _from;
    [Authored] float _to = 1;
    [Authored] float _start;
    [Authored] float _seconds;

    public float Start => _start;

    /// <summary>Sounds never jump with it.</summary>
    internal bool IsGradual => _seconds > 0;

    /// <summary>From 0 to 1 over its authored range.</summary>
    internal float Share(float value) => Numbers.InverseLerp(_from, _to, value);

    /// <summary>Sounds follow at this pace, so that a sudden change in the world is none to the ear.</summary>
    internal float Follow(float value, float target, float seconds) =>
        _seconds <= 0 ? target : Numbers.MoveTowards(value, target, MathF.Abs(_to - _from) / _seconds * seconds);
}
