namespace Keel;

public readonly record struct ColorStop(float Time, Color Color);

/// <summary>A colour over time, usually 0 to 1, blended from stop to stop and held at both ends.</summary>
public sealed class ColorGradient(params IEnumerable<ColorStop> stops)
{
    readonly ColorStop[] _stops = [.. stops.OrderBy(stop => stop.Time)];

    public IReadOnlyList<ColorStop> Stops => _stops;

    public Color Evaluate(float time)
    {
        if (_stops.Length == 0) return Color.White;
        var next = 0;
        while (next < _stops.Length && _stops[next].Time <= time) next++;
        if (next == 0) return _stops[0].Color;
        if (next == _stops.Length) return _stops[^1].Color;
        var (a, b) = (_stops[next - 1], _stops[next]);
        return Color.Lerp(a.Color, b.Color, (time - a.Time) / (b.Time - a.Time));
    }
}
