namespace WrackleGame;

/// <summary>Ways to move from one place to another while the progress goes from 0 to 1.</summary>
public static class AnimationTween
{
    public readonly record struct Cubic(Vector3 Position, Vector3 Derivative);

    /// <summary>Straight, leaving and arriving gently.</summary>
    public static Vector3 LinearPositionLerp(Vector3 startPosition, Vector3 endPosition, float progress) =>
        Numbers.Lerp(startPosition, endPosition, Numbers.SmoothStep(0, 1, progress));

    /// <summary>Along an arc that rises so far above the straight way, at most half a circle.</summary>
    public static Vector3 SphericalPositionLerp(Vector3 startPosition, Vector3 endPosition, float progress, float height)
    {
        var middle = (startPosition + endPosition) / 2;
        if (height == 0)
        {
            Log.Warning("Height can not be 0!");
            return middle;
        }
        var way = endPosition - startPosition;
        var length = way.Length();
        if (height >= length / 2) height = length / 2 - 0.01f;
        // Too short for an arc.
        if (length <= 0.02f) return LinearPositionLerp(startPosition, endPosition, progress);

        var down = Vector3.Cross(way, Vector3.Cross(way, Vector3.UnitY)).Direction();
        var radius = height / 2 + length * length / (8 * height);
        var center = middle + down * (radius - height);
        var angle = MathF.Asin(length / 2 / radius) * Numbers.SmoothStep(-1, 1, progress);
        return center + (way / length * MathF.Sin(angle) - down * MathF.Cos(angle)) * radius;
    }

    /// <summary>Along a bent way; the curve says how far the movement has come at each progress.</summary>
    public static Cubic CubicLerp(Vector3 startPosition, Vector3 endPosition, float progress, Vector3 curvature, Curve curve)
    {
        var t = curve.Evaluate(progress);
        var bend = (endPosition - startPosition) * curvature;
        ReadOnlySpan<Vector3> points = [startPosition, startPosition + bend, endPosition - bend, endPosition];
        return new(Bezier.CalculatePointInTime(t, points), Bezier.CalculateDerivative(t, points));
    }
}
