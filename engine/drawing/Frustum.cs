using System.Numerics;

namespace Keel;

/// <summary>What a camera can see: the space between six planes that look inwards.</summary>
public readonly struct Frustum
{
    readonly Plane _left, _right, _bottom, _top, _near, _far;

    public Frustum(in Matrix4x4 toClip)
    {
        var m = toClip;
        _left = Make(m.M14 + m.M11, m.M24 + m.M21, m.M34 + m.M31, m.M44 + m.M41);
        _right = Make(m.M14 - m.M11, m.M24 - m.M21, m.M34 - m.M31, m.M44 - m.M41);
        _bottom = Make(m.M14 + m.M12, m.M24 + m.M22, m.M34 + m.M32, m.M44 + m.M42);
        _top = Make(m.M14 - m.M12, m.M24 - m.M22, m.M34 - m.M32, m.M44 - m.M42);
        _near = Make(m.M14 + m.M13, m.M24 + m.M23, m.M34 + m.M33, m.M44 + m.M43);
        _far = Make(m.M14 - m.M13, m.M24 - m.M23, m.M34 - m.M33, m.M44 - m.M43);
    }

    /// <summary>Never false for a ball in view; now and then true for one just outside a corner.</summary>
    public bool Touches(Vector3 center, float radius) =>
        Plane.DotCoordinate(_left, center) > -radius && Plane.DotCoordinate(_right, center) > -radius
        && Plane.DotCoordinate(_bottom, center) > -radius && Plane.DotCoordinate(_top, center) > -radius
        && Plane.DotCoordinate(_near, center) > -radius && Plane.DotCoordinate(_far, center) > -radius;

    /// <inheritdoc cref="Touches(Vector3, float)"/>
    public bool Touches(Bounds box)
    {
        if (box.IsEmpty) return false;
        var (center, extents) = (box.Center, box.Extents);
        return Reaches(_left) && Reaches(_right) && Reaches(_bottom) && Reaches(_top) && Reaches(_near) && Reaches(_far);

        bool Reaches(Plane plane) =>
            Plane.DotCoordinate(plane, center) > -Vector3.Dot(Vector3.Abs(plane.Normal), extents);
    }

    static Plane Make(float x, float y, float z, float d)
    {
        var length = MathF.Sqrt(x * x + y * y + z * z);
        return new(x / length, y / length, z / length, d / length);
    }
}
