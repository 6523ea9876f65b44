using System.Numerics;

namespace Keel;

/// <summary>
/// What a camera can see: the space between six planes that look inwards. Thousands of things are tested in every frame, so four
/// planes are tested at once: the sides together, then the near and the far one.
/// </summary>
public readonly struct Frustum
{
    readonly Planes _sides, _ends;

    public Frustum(in Matrix4x4 toClip)
    {
        var columns = Matrix4x4.Transpose(toClip);
        var (x, y, z, w) = (columns.X, columns.Y, columns.Z, columns.W);
        _sides = new(w + x, w - x, w + y, w - y);
        _ends = new(w + z, w - z, w + z, w - z);
    }

    /// <summary>Never false for a ball in view; now and then true for one just outside a corner.</summary>
    public bool Touches(Vector3 center, float radius) => Touches(center, new Vector3(0), radius);

    /// <inheritdoc cref="Touches(Vector3, float)"/>
    public bool Touches(Bounds box) => !box.IsEmpty && Touches((box.Min + box.Max) / 2, (box.Max - box.Min) / 2, 0);

    bool Touches(Vector3 center, Vector3 extents, float radius) =>
        _sides.AllReach(center, extents, radius) && _ends.AllReach(center, extents, radius);

    /// <summary>Four planes, their parts side by side.</summary>
    readonly struct Planes
    {
        readonly Vector4 _x, _y, _z, _d, _absX, _absY, _absZ;

        public Planes(Vector4 a, Vector4 b, Vector4 c, Vector4 d)
        {
            (a, b, c, d) = (AtLengthOne(a), AtLengthOne(b), AtLengthOne(c), AtLengthOne(d));
            (_x, _y, _z, _d) =
                (new(a.X, b.X, c.X, d.X), new(a.Y, b.Y, c.Y, d.Y), new(a.Z, b.Z, c.Z, d.Z), new(a.W, b.W, c.W, d.W));
            (_absX, _absY, _absZ) = (Vector4.Abs(_x), Vector4.Abs(_y), Vector4.Abs(_z));
        }

        public bool AllReach(Vector3 center, Vector3 extents, float radius)
        {
            var inside = _x * center.X + _y * center.Y + _z * center.Z + _d
                + _absX * extents.X + _absY * extents.Y + _absZ * extents.Z + new Vector4(radius);
            return Vector4.GreaterThanAll(inside, Vector4.Zero);
        }

        static Vector4 AtLengthOne(Vector4 plane) => plane / new Vector3(plane.X, plane.Y, plane.Z).Length();
    }
}
