using System.Collections;

namespace WrackleGame;

/// <summary>Rocks its object to and fro, as a wreck that is being searched.</summary>
public sealed class RotationShaker : Component
{
    [Authored] float _maxRotation;

    /// <summary>Seconds of one swing.</summary>
    [Authored, Limit(0.01)] float _rotationDuration = 0.1f;
    [Authored] Axes _rotationAxis;

    // Dice of its own: a look must not change what the game's dice roll.
    readonly Dice _dice = new(1);

    protected override void OnDisabled() => InterruptShaking();

    /// <summary>Shakes, and lasts as long as that does.</summary>
    public IEnumerator ShakeCoroutine(float duration)
    {
        StartCoroutines(duration);
        yield return Wait.Seconds(duration);
    }

    public void StartCoroutines(float duration)
    {
        InterruptShaking();
        foreach (var axis in (Axes[])[Axes.X, Axes.Y, Axes.Z])
            if (_rotationAxis.HasFlag(axis)) StartRoutine(Shake(axis, duration));
    }

    /// <summary>It stays as it leans now.</summary>
    public void InterruptShaking() => StopAllRoutines();

    IEnumerator Shake(Axes axis, float duration)
    {
        var target = _dice.Range(-_maxRotation, _maxRotation);
        for (var time = 0f; time < duration - _rotationDuration; time += _rotationDuration)
        {
            yield return SwingTo(target, axis);
            target = target < 0 ? _dice.Range(0, _maxRotation) : _dice.Range(-_maxRotation, 0);
        }
        yield return SwingTo(0, axis);
    }

    IEnumerator SwingTo(float angle, Axes axis) =>
        Tweener.TweenRoutine(_rotationDuration, Easing.SineInOut, false,
            new TransformLocalEulerAnglesTweener(Transform, angle, axis));
}
