using System.Numerics;

namespace Keel;

/// <summary>A half line. Distances count in lengths of its direction, which is one long unless made otherwise.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>Where the ray meets the plane at this height, such as the water's.</summary>
    public bool HitsHeight(float height, out Vector3 point)
    {
        var hits = Hits(new Plane(Vector3.UnitY, -height), out var distance);
        point = At(distance);
        return hits;
    }

    /// <summary>Meets a plane from either side; a ray along the plane misses it.</summary>
    public bool Hits(Plane plane, out float distance)
    {
        distance = 0;
        var approach = Vector3.Dot(plane.Normal, Direction);
        if (MathF.Abs(approach) < 1e-8f) return false;
        var found = -(Vector3.Dot(plane.Normal, Origin) + plane.D) / approach;
        if (found < 0) return false;
        distance = found;
        return true;
    }

    /// <summary>Meets a triangle from either side.</summary>
    public bool Hits(Vector3 a, Vector3 b, Vector3 c, out float distance)
    {
        var (first, second, from) = (b - a, c - a, Origin - a);
        var (across, along) = (Vector3.Cross(Direction, second), Vector3.Cross(from, first));
        var determinant = Vector3.Dot(first, across);
        var (u, v) = (Vector3.Dot(from, across) / determinant, Vector3.Dot(Direction, along) / determinant);
        distance = Vector3.Dot(second, along) / determinant;
        return u >= 0 && v >= 0 && u + v <= 1 && distance >= 0;
    }

    /// <summary>Where the ray enters the box; 0 when it starts inside.</summary>
    public bool Hits(Bounds box, out float distance)
    {
        float enter = 0, leave = float.PositiveInfinity;
        distance = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            if (Direction[axis] == 0)
            {
                if (Origin[axis] < box.Min[axis] || Origin[axis] > box.Max[axis]) return false;
                continue;
            }
            var a = (box.Min[axis] - Origin[axis]) / Direction[axis];
            var b = (box.Max[axis] - Origin[axis]) / Direction[axis];
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
            if (enter > leave) return false;
        }
        distance = enter;
        return true;
    }
}
