/*
 * Grows a box by the smaller and larger of its corners; each Include returns a new value, which
 * the caller must keep.
 */
using System.Numerics;

namespace Keel;

/// <summary>A box along the axes; empty until a point is included.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>
    /// Reversed infinities make the first point included both Min and Max. default(Bounds) is no
    /// substitute: it counts as a box at the origin.
    /// </summary>
    public static readonly Bounds Empty = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public bool IsEmpty => Min.X > Max.X;
    public Vector3 Centre => IsEmpty ? Vector3.Zero : (Min + Max) / 2;
    public Vector3 Size => IsEmpty ? Vector3.Zero : Max - Min;

    public Bounds Include(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public Bounds Include(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));
}
