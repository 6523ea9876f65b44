/*
 * Maps an authored easing number to a function that shapes a movement over time. Get hands out one
 * of the static curves as a delegate, so a caller can look it up once and then call it with the
 * time that has passed. The curves keep no state and share one signature. They divide by the
 * duration, which therefore must not be 0, and they don't hold time within it, so that is up to
 * the caller.
 */
namespace WrackleGame;

/// <summary>How a movement leaves and arrives. Authored data holds the numbers.</summary>
public enum Easing
{
    None = 0,
    Linear = 1,
    SineIn = 2,
    SineOut = 3,
    SineInOut = 4,
    ElasticIn = 5,
    ElasticOut = 6,
    ElasticInOut = 7,
    BackIn = 8,
    BackOut = 9,
    BackInOut = 10,
    BounceIn = 11,
    BounceOut = 12,
}

/// <summary>The curves behind <see cref="Easing"/>. Each gives start at time 0 and start + change at time = duration.</summary>
public static class EasingFunctions
{
    /// <summary>
    /// The second argument is the distance to go, not the end value: moving from 10 to 4 takes a
    /// change of -6.
    /// </summary>
    public delegate float EasingFunction(float start, float change, float time, float duration);

    const float HalfPi = MathF.PI / 2;
    const float DoublePi = MathF.PI * 2;

    /// <summary>How far the back curves swing beyond their ends.</summary>
    const float Overshoot = 1.70158f;

    /// <summary>The curve, or none for <see cref="Easing.None"/> and unknown numbers.</summary>
    public static EasingFunction? Get(Easing easing) => easing switch
    {
        Easing.Linear => Linear,
        Easing.SineIn => SineIn,
        Easing.SineOut => SineOut,
        Easing.SineInOut => SineInOut,
        Easing.ElasticIn => ElasticIn,
        Easing.ElasticOut => ElasticOut,
        Easing.ElasticInOut => ElasticInOut,
        Easing.BackIn => BackIn,
        Easing.BackOut => BackOut,
        Easing.BackInOut => BackInOut,
        Easing.BounceIn => BounceIn,
        Easing.BounceOut => BounceOut,
        _ => null,
    };

    public static float Linear(float start, float change, float time, float duration) => change * time / duration + start;

    public static float SineIn(float start, float change, float time, float duration) =>
        -change * MathF.Cos(time / duration * HalfPi) + change + start;

    public static float SineOut(float start, float change, float time, float duration) =>
        change * MathF.Sin(time / duration * HalfPi) + start;

    public static float SineInOut(float start, float change, float time, float duration) =>
        -change / 2 * (MathF.Cos(MathF.PI * time / duration) - 1) + start;

    /// <summary>
    /// The swing never quite dies out: at time 0 it would still be about 0.0005 of the change away
    /// from start, so the checks pin both ends exactly.
    /// </summary>
    public static float ElasticIn(float start, float change, float time, float duration)
    {
        if (time == 0) return start;
        var t = time / duration;
        if (t == 1) return start + change;
        return -change * Swing(t - 1, 10 * (t - 1), 0.3f) + start;
    }

    public static float ElasticOut(float start, float change, float time, float duration)
    {
        if (time == 0) return start;
        var t = time / duration;
        if (t == 1) return start + change;
        return change * Swing(t, -10 * t, 0.3f) + change + start;
    }

    /// <summary>
    /// Here t runs from 0 to 2, and the period counts in halves of the duration. Both branches give
    /// start plus half the change at t = 1, so they join without a jump.
    /// </summary>
    public static float ElasticInOut(float start, float change, float time, float duration)
    {
        if (time == 0) return start;
        var t = time / (duration / 2);
        if (t == 2) return start + change;
        var w = t - 1;
        return t < 1
            ? -0.5f * change * Swing(w, 10 * w, 0.45f) + start
            : 0.5f * change * Swing(w, -10 * w, 0.45f) + change + start;
    }

    /// <summary>
    /// The cubic is negative until t passes Overshoot / (Overshoot + 1), about 0.63; its lowest
    /// point, near t = 0.42, lies about a tenth of the change behind start.
    /// </summary>
    public static float BackIn(float start, float change, float time, float duration)
    {
        var t = time / duration;
        return change * t * t * ((Overshoot + 1) * t - Overshoot) + start;
    }

    public static float BackOut(float start, float change, float time, float duration)
    {
        var t = time / duration - 1;
        return change * (t * t * ((Overshoot + 1) * t + Overshoot) + 1) + start;
    }

    public static float BackInOut(float start, float change, float time, float duration)
    {
        // Each half covers only half the change, so the larger overshoot keeps the swing at about
        // a tenth of the whole change.
        const float overshoot = Overshoot * 1.525f;
        var t = time / (duration / 2);
        if (t < 1) return change / 2 * (t * t * ((overshoot + 1) * t - overshoot)) + start;
        t -= 2;
        return change / 2 * (t * t * ((overshoot + 1) * t + overshoot) + 2) + start;
    }

    /// <summary>
    /// Plays BounceOut backwards from the end; it passes 0 as start because start is added here
    /// once.
    /// </summary>
    public static float BounceIn(float start, float change, float time, float duration) =>
        change - BounceOut(0, change, duration - time, duration) + start;

    public static float BounceOut(float start, float change, float time, float duration)
    {
        // Four parabolas, each with its lowest point at top and height. As 7.5625 is 2.75 squared,
        // neighbouring arcs meet at exactly 1. For t = 0.5 the second applies: 0.5 - 0.5455
        // squared times 7.5625 is 0.0156, plus 0.75 gives 0.7656.
        var t = time / duration;
        var (top, height) = t switch
        {
            < 1 / 2.75f => (0f, 0f),
            < 2 / 2.75f => (1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => (2.25f / 2.75f, 0.9375f),
            _ => (2.625f / 2.75f, 0.984375f),
        };
        t -= top;
        return change * (7.5625f * t * t + height) + start;
    }

    /// <summary>A swing that grows or dies out by powers of two; period and t count in durations.</summary>
    static float Swing(float t, float power, float period) =>
        MathF.Pow(2, power) * MathF.Sin((t - period / 4) * DoublePi / period);
}
