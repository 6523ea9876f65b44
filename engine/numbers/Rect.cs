using System.Numerics;

namespace Keel;

/// <summary>A rectangle by its lowest corner and its size. It holds its minimum edges, not its maximum ones.</summary>
public readonly record struct Rect(Vector2 Min, Vector2 Size)
{
    public Rect(float x, float y, float width, float height) : this(new Vector2(x, y), new Vector2(width, height)) { }

    public static Rect Between(Vector2 corner, Vector2 opposite)
    {
        var min = Vector2.Min(corner, opposite);
        return new(min, Vector2.Max(corner, opposite) - min);
    }

    public float X => Min.X;
    public float Y => Min.Y;
    public float Width => Size.X;
    public float Height => Size.Y;
    public Vector2 Max => Min + Size;
    public Vector2 Center => Min + Size / 2;

    public bool Contains(Vector2 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.X < Min.X + Size.X && point.Y < Min.Y + Size.Y;

    /// <summary>Rectangles that only touch don't overlap.</summary>
    public bool Overlaps(Rect other) =>
        other.Min.X < Max.X && other.Min.Y < Max.Y && other.Max.X > Min.X && other.Max.Y > Min.Y;

    /// <summary>Moves every edge outwards, or inwards when negative.</summary>
    public Rect Grow(float by) => new(Min - new Vector2(by), Size + new Vector2(2 * by));

    public Rect Move(Vector2 by) => this with { Min = Min + by };

    /// <summary>The smallest rectangle around all points; there must be one.</summary>
    public static Rect Around(ReadOnlySpan<Vector2> points)
    {
        var (min, max) = (points[0], points[0]);
        foreach (var point in points) (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return new(min, max - min);
    }

    /// <summary>The smallest rectangle around both.</summary>
    public Rect Include(Rect other)
    {
        var min = Vector2.Min(Min, other.Min);
        return new(min, Vector2.Max(Max, other.Max) - min);
    }

    /// <summary>What both have in common; without size where they don't meet.</summary>
    public Rect Cut(Rect other)
    {
        var min = Vector2.Max(Min, other.Min);
        return new(min, Vector2.Max(Vector2.Min(Max, other.Max) - min, Vector2.Zero));
    }
}
