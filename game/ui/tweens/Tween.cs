/*
 * Plays its authored property tweeners together on one routine of the shared Tweener, so only one
 * play runs at a time.
 */
namespace WrackleGame;

/// <summary>An authored set of tweens that plays forwards and back.</summary>
public sealed class Tween : Component
{
    [Authored] ITweenPropertyTweener[] _propertyTweeners = [];
    [Authored] Easing _easing = Easing.Linear;
    [Authored] float _duration;
    [Authored] bool _useUnscaledTime;
    [Authored] bool _overrideInverse;
    [Authored] Easing _inverseEasing = Easing.Linear;
    [Authored] float _inverseDuration;

    Routine? _playing;

    public Routine Play(bool invert = false)
    {
        // Stopped before the tweeners read their start, or two routines would write the same
        // properties.
        _playing?.Stop();
        foreach (var tweener in _propertyTweeners) tweener.Initialize(invert);
        // Without the override, the way back uses the forward easing and duration.
        var (easing, duration) = invert && _overrideInverse ? (_inverseEasing, _inverseDuration) : (_easing, _duration);
        return _playing = Tweener.StartTween(duration, easing, _useUnscaledTime, _propertyTweeners);
    }
}
