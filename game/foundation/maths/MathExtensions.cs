namespace WrackleGame;

/// <summary>
/// Vectors seen from above, distances and other small sums. Most of the game happens on the water: a point (x, z) of the
/// map is a 2D vector, and "leveled" means without height.
/// </summary>
public static class MathExtensions
{
    public static Vector3 Vector3TopDown(this Vector2 v, float y) => new(v.X, y, v.Y);

    public static Vector3 Vector3TopDown(this Vector3 v) => v.Leveled();

    public static Vector2 Vector2TopDown(this Vector3 v) => new(v.X, v.Z);

    public static Vector3 Leveled(this Vector3 v) => v with { Y = 0 };

    public static Vector3 SetX(this Vector3 v, float x) => v with { X = x };

    public static Vector3 SetY(this Vector3 v, float y) => v with { Y = y };

    public static Vector3 SetZ(this Vector3 v, float z) => v with { Z = z };

    public static float DistanceToSquared(this Vector2 from, Vector2 to) => Vector2.DistanceSquared(from, to);

    public static float DistanceToSquared(this Vector3 from, Vector3 to) => Vector3.DistanceSquared(from, to);

    public static float DistanceToLeveled(this Vector3 from, Vector3 to) => MathF.Sqrt(from.DistanceToLeveledSquared(to));

    public static float DistanceToLeveledSquared(this Vector3 from, Vector3 to) =>
        Vector2.DistanceSquared(from.Vector2TopDown(), to.Vector2TopDown());

    /// <summary>Closer than the distance: nothing is in range of 0.</summary>
    public static bool IsInRange(this Vector2 from, Vector2 to, float distance) =>
        from.DistanceToSquared(to) < distance * distance;

    /// <inheritdoc cref="IsInRange(Vector2, Vector2, float)"/>
    public static bool IsInRange(this Vector3 from, Vector3 to, float distance) =>
        from.DistanceToSquared(to) < distance * distance;

    /// <inheritdoc cref="IsInRange(Vector2, Vector2, float)"/>
    public static bool IsInRangeXZ(this Vector3 from, Vector3 to, float distance) =>
        from.DistanceToLeveledSquared(to) < distance * distance;

    public static float FastMagnitudeLeveled(this Vector3 v) => v.Vector2TopDown().Length();

    public static float FastSquaredMagnitudeLeveled(this Vector3 v) => v.Vector2TopDown().LengthSquared();

    /// <summary>Positive when b points to the left of a, negative to its right, 0 along the same line.</summary>
    public static float Cross(this Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>A quarter turn to the left.</summary>
    public static Vector2 ReturnPerpendicularVector(this Vector2 v) => new(-v.Y, v.X);

    /// <summary>The mean of the points, zero when there are none.</summary>
    public static Vector2 Average(this IReadOnlyList<Vector2>? points)
    {
        if (points is null || points.Count == 0) return Vector2.Zero;
        var sum = Vector2.Zero;
        foreach (var point in points) sum += point;
        return sum / points.Count;
    }

    public static bool Approximately(this Vector2 a, Vector2 b, float margin) => a.IsInRange(b, margin);

    public static bool Approximately(this float a, float b, float tolerance) => a <= b + tolerance && a >= b - tolerance;

    /// <summary>Nearly the same in each part, however far from zero.</summary>
    public static bool Approximately(this Vector3 a, Vector3 b) => a.X.Near(b.X) && a.Y.Near(b.Y) && a.Z.Near(b.Z);

    /// <summary>
    /// One step of a slider's button: on to a multiple of the amount. Small steps and steps back land on the multiple above,
    /// steps over 10 on the one below.
    /// </summary>
    public static float AddAndRoundToMultiple(this float value, float amountToAdd)
    {
        var step = MathF.Abs(amountToAdd);
        var steps = (value + amountToAdd) / step;
        return (int)(amountToAdd <= 10 ? MathF.Ceiling(steps) : MathF.Floor(steps)) * step;
    }

    /// <summary>Wraps around at 256.</summary>
    public static byte Add(this byte left, int right) => unchecked((byte)(left + right));
}
