namespace WrackleGame;

/// <summary>How far a shape reaches along an axis. Shapes are apart when their reaches along some axis are.</summary>
public readonly record struct Polygon2DProjection(Vector2 Axis, float Min, float Max)
{
    /// <summary>With tolerance, shapes may overlap by this much and still count as apart.</summary>
    public const float Tolerance = 0.0001f;

    public static Polygon2DProjection Of(ReadOnlySpan<Vector2> points, Vector2 axis)
    {
        var min = Vector2.Dot(points[0], axis);
        var max = min;
        foreach (var point in points[1..])
        {
            var value = Vector2.Dot(point, axis);
            if (value < min) min = value;
            else if (value > max) max = value;
        }
        return new(axis, min, max);
    }

    /// <summary>Reaches that only touch overlap.</summary>
    public bool ReturnOverlap(Polygon2DProjection other) => other.Max >= Min && other.Min <= Max;

    public bool ReturnOverlap(float scalar, float marginOfError = 0) =>
        scalar >= Min - marginOfError && scalar <= Max + marginOfError;

    public bool ReturnOverlap(ReadOnlySpan<Vector2> points, bool includeTolerance)
    {
        var other = Of(points, Axis);
        return includeTolerance ? other.Max - Min > Tolerance && Max - other.Min > Tolerance : ReturnOverlap(other);
    }

    /// <summary>Whether a box along the axes, given by two of its corners, overlaps.</summary>
    public bool ReturnOverlap(Vector2 vertexMin, Vector2 vertexMax)
    {
        var (a, b) = (vertexMin * Axis, vertexMax * Axis);
        var (low, high) = (Vector2.Min(a, b), Vector2.Max(a, b));
        return ReturnOverlap(new Polygon2DProjection(Axis, low.X + low.Y, high.X + high.Y));
    }
}
