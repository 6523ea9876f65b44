using System.Numerics;

namespace Keel;

/// <summary>The conventions of comparing, rounding and blending numbers that the game's rules rely on.</summary>
public static class Numbers
{
    const float ShortestDirection = 1e-5f;
    const float NearSquared = 1e-10f;

    /// <summary>The vector at length one, or zero when it is too short to point anywhere.</summary>
    public static Vector2 Direction(this Vector2 v)
    {
        var length = v.Length();
        return length > ShortestDirection ? v / length : Vector2.Zero;
    }

    /// <inheritdoc cref="Direction(Vector2)"/>
    public static Vector3 Direction(this Vector3 v)
    {
        var length = v.Length();
        return length > ShortestDirection ? v / length : Vector3.Zero;
    }

    public static bool Near(this Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < NearSquared;

    public static bool Near(this Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < NearSquared;

    /// <summary>Nearly the same turn; a quaternion and its negative are one turn.</summary>
    public static bool Near(this Quaternion a, Quaternion b) => MathF.Abs(Quaternion.Dot(a, b)) > 1 - 1e-6f;

    public static bool Near(this float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    public static float Clamp01(this float value) => Math.Clamp(value, 0, 1);

    /// <summary>From a to b while t goes from 0 to 1, held at both ends.</summary>
    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);

    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => a + (b - a) * Clamp01(t);

    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => a + (b - a) * Clamp01(t);

    /// <summary>How far value has come from a to b, 0 to 1; 0 when both are the same.</summary>
    public static float InverseLerp(float a, float b, float value) => a == b ? 0 : Clamp01((value - a) / (b - a));

    /// <summary>Like <see cref="Lerp(float, float, float)"/>, leaving and arriving gently.</summary>
    public static float SmoothStep(float a, float b, float t)
    {
        t = Clamp01(t);
        return a + (b - a) * (t * t * (3 - 2 * t));
    }

    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.Sign(to - from) * step;

    public static Vector2 MoveTowards(Vector2 from, Vector2 to, float step)
    {
        var distance = Vector2.Distance(from, to);
        return distance <= step || distance == 0 ? to : from + (to - from) / distance * step;
    }

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        var distance = Vector3.Distance(from, to);
        return distance <= step || distance == 0 ? to : from + (to - from) / distance * step;
    }

    /// <summary>The value wrapped into 0 up to length, also from below.</summary>
    public static float Repeat(float value, float length) =>
        Math.Clamp(value - MathF.Floor(value / length) * length, 0, length);

    /// <summary>The nearest whole number; a half goes to the even one.</summary>
    public static float Round(float value) => MathF.Round(value, MidpointRounding.ToEven);

    /// <inheritdoc cref="Round"/>
    public static int RoundToInt(float value) => (int)Round(value);

    public static int FloorToInt(float value) => (int)MathF.Floor(value);

    public static int CeilToInt(float value) => -FloorToInt(-value);
}
