using System.Collections;

namespace WrackleGame;

/// <summary>Moves any number of properties along a curve. Tweens started here go on when their caller is hidden.</summary>
public sealed class Tweener : Component
{
    static readonly PerScene<Tweener?> Current = new(() => null);

    public static Tweener Instance => Current.Value.OrNull() ?? (Current.Value = new SceneObject("Tweener").Add<Tweener>());

    public static Routine StartTween(float duration, Easing easing, bool useUnscaledTime,
        params IPropertyTweener[] propertyTweeners) =>
        Instance.StartRoutine(TweenRoutine(duration, easing, useUnscaledTime, propertyTweeners));

    public static void StopTween(Routine? tween) => tween?.Stop();

    /// <summary>Not started: a caller's own routine can wait for it.</summary>
    public static IEnumerator TweenRoutine(float duration, Easing easing, bool useUnscaledTime,
        params IPropertyTweener[] propertyTweeners)
    {
        if (propertyTweeners.Length == 0) yield break;
        var function = EasingFunctions.Get(easing) ?? EasingFunctions.Linear;
        for (var time = 0f; time < duration;)
        {
            yield return null;
            time = MathF.Min(duration, time + (useUnscaledTime ? Clock.UnscaledDelta : Clock.Delta));
            Update(time < duration ? function(0, 1, time, duration) : 1);
        }
        if (duration <= 0) Update(1);

        void Update(float progress)
        {
            foreach (var tweener in propertyTweeners) tweener.UpdateProgress(progress);
        }
    }
}
