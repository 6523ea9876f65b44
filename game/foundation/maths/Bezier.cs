namespace WrackleGame;

/// <summary>Curves that leave their first point towards the next and arrive at the last one from the one before.</summary>
public static class Bezier
{
    /// <summary>The point at t on the curve with any number of control points.</summary>
    public static Vector3 CalculatePointInTime(float t, params ReadOnlySpan<Vector3> points)
    {
        var sum = Vector3.Zero;
        for (var i = 0; i < points.Length; i++) sum += points[i] * CalculateBernsteinPolynomial(t, points.Length - 1, i);
        return sum;
    }

    /// <summary>Where the curve is heading at t, and how fast.</summary>
    public static Vector3 CalculateDerivative(float t, params ReadOnlySpan<Vector3> points)
    {
        var sum = Vector3.Zero;
        for (var i = 0; i < points.Length - 1; i++)
            sum += (points[i + 1] - points[i]) * CalculateBernsteinPolynomial(t, points.Length - 2, i);
        return sum * (points.Length - 1);
    }

    public static Vector2 CalculateBezierPoint(float t, Vector2 startPosition, Vector2 startCurve,
        Vector2 endCurve, Vector2 endPosition)
    {
        var u = 1 - t;
        return startPosition * (u * u * u) + startCurve * (3 * u * u * t) + endCurve * (3 * u * t * t)
            + endPosition * (t * t * t);
    }

    public static Vector3 CalculateQuadraticBezierPoint(float t, Vector3 startPoint, Vector3 middlePoint, Vector3 endPoint)
    {
        var u = 1 - t;
        return startPoint * (u * u) + middlePoint * (2 * u * t) + endPoint * (t * t);
    }

    /// <summary>How much control point k of 0..n pulls at t.</summary>
    static float CalculateBernsteinPolynomial(float t, int n, int k)
    {
        var ways = 1f;
        for (var i = 0; i < k; i++) ways *= (n - i) / (i + 1f);
        return ways * MathF.Pow(1 - t, n - k) * MathF.Pow(t, k);
    }
}
