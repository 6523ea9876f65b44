using System.Numerics;

namespace Keel;

/// <summary>Chance without dice: the same place always gives the same value, and neighbours give similar ones.</summary>
public static class Noise
{
    /// <summary>Rolling hills from 0 to 1, one or two in each unit; 0.5 wherever both numbers are whole.</summary>
    public static float Perlin(float x, float y)
    {
        var (column, row) = (Numbers.FloorToInt(x), Numbers.FloorToInt(y));
        var (u, v) = (x - column, y - row);
        var near = Blend(Slope(column, row, u, v), Slope(column + 1, row, u - 1, v), u);
        var far = Blend(Slope(column, row + 1, u, v - 1), Slope(column + 1, row + 1, u - 1, v - 1), u);
        // Slopes are one long, so that the hills reach half the square root of two.
        return (0.5f + Blend(near, far, v) / MathF.Sqrt(2)).Clamp01();
    }

    /// <summary>Smooth in its slope and in the change of its slope.</summary>
    static float Blend(float a, float b, float t) => a + (b - a) * (t * t * t * (t * (t * 6 - 15) + 10));

    /// <summary>The height at an offset from a crossing of the grid that lies on a slope of its own.</summary>
    static float Slope(int column, int row, float x, float y)
    {
        var hash = (uint)column * 0x9E3779B1 ^ BitOperations.RotateLeft((uint)row * 0x85EBCA77, 16);
        hash = (hash ^ hash >> 15) * 0x2C1B3C6D;
        hash = (hash ^ hash >> 12) * 0x297A2D39;
        var (sin, cos) = MathF.SinCos((hash >> 8) * (MathF.Tau / (1 << 24)));
        return x * cos + y * sin;
    }
}
