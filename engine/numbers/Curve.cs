using System.Numerics;

namespace Keel;

/// <summary>A point of a <see cref="Curve"/> with the slopes before and behind it. An infinite slope is a step.</summary>
public readonly record struct CurveKey(float Time, float Value, float SlopeIn = 0, float SlopeOut = 0);

/// <summary>A value over time, drawn smoothly through its keys. Before the first and after the last key it holds still.</summary>
public sealed class Curve
{
    readonly CurveKey[] _keys;

    public Curve(params IEnumerable<CurveKey> keys) => _keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<CurveKey> Keys => _keys;
    public CurveKey First => _keys[0];
    public CurveKey Last => _keys[^1];

    /// <summary>Leaves the first point and reaches the last one gently.</summary>
    public static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue) =>
        new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    /// <summary>Straight lines from point to point, each (time, value).</summary>
    public static Curve Straight(params IEnumerable<Vector2> points) => Through(points, (before, after) => (before, after));

    /// <summary>
    /// A smooth line from point to point, each (time, value), that never overshoots them: between two equal values it is flat.
    /// </summary>
    public static Curve Smooth(params IEnumerable<Vector2> points) => Through(points, (before, after) =>
    {
        var slope = before * after <= 0 ? 0 : 2 * before * after / (before + after);
        return (slope, slope);
    });

    public float Evaluate(float time)
    {
        if (_keys.Length == 0) return 0;
        if (time <= First.Time) return First.Value;
        if (time >= Last.Time) return Last.Value;

        var next = 1;
        while (_keys[next].Time <= time) next++;
        var (a, b) = (_keys[next - 1], _keys[next]);
        if (float.IsInfinity(a.SlopeOut) || float.IsInfinity(b.SlopeIn)) return a.Value;

        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var (t2, t3) = (t * t, t * t * t);
        // In this form equal flat keys give exactly their value, which rules compare with.
        return a.Value + (b.Value - a.Value) * (3 * t2 - 2 * t3)
            + a.SlopeOut * length * (t3 - 2 * t2 + t) + b.SlopeIn * length * (t3 - t2);
    }

    static Curve Through(IEnumerable<Vector2> points, Func<float, float, (float In, float Out)> slopes)
    {
        Vector2[] sorted = [.. points.OrderBy(point => point.X)];
        return new(sorted.Select((point, i) =>
        {
            var before = i > 0 ? Slope(sorted[i - 1], point) : Slope(point, sorted[Math.Min(1, sorted.Length - 1)]);
            var after = i < sorted.Length - 1 ? Slope(point, sorted[i + 1]) : before;
            var (slopeIn, slopeOut) = slopes(before, after);
            return new CurveKey(point.X, point.Y, slopeIn, slopeOut);
        }));
    }

    static float Slope(Vector2 from, Vector2 to) => to.X > from.X ? (to.Y - from.Y) / (to.X - from.X) : 0;
}
