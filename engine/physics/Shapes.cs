/*
 * Turns authored dimensions and a scale into the physics library's shapes, one collider class for
 * each kind. Every setter stores its value before it calls Reshape, and MakeShape reads the stored
 * fields. Dimensions of boxes, spheres and capsules go through NotZero on their way to the
 * library.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Keel;

public sealed class BoxCollider : Collider
{
    [Authored] Vector3 _size = Vector3.One;

    public Vector3 Size { get => _size; set { _size = value; Reshape(); } }

    protected override RigidBodyShape MakeShape(Vector3 scale)
    {
        var size = _size * scale;
        return new BoxShape(NotZero(size.X), NotZero(size.Y), NotZero(size.Z));
    }
}

public sealed class SphereCollider : Collider
{
    [Authored] float _radius = 0.5f;

    public float Radius { get => _radius; set { _radius = value; Reshape(); } }

    /// <summary>
    /// A sphere can't stretch, so the largest axis counts: radius 0.5 at scale (1, 3, 2) gives 1.5.
    /// </summary>
    protected override RigidBodyShape MakeShape(Vector3 scale) =>
        new SphereShape(NotZero(_radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z))));
}

/// <summary>An upright post with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    [Authored] float _radius = 0.5f;
    [Authored] float _height = 2;

    public float Radius { get => _radius; set { _radius = value; Reshape(); } }

    /// <summary>From end to end, the round parts included.</summary>
    public float Height { get => _height; set { _height = value; Reshape(); } }

    protected override RigidBodyShape MakeShape(Vector3 scale)
    {
        var radius = NotZero(_radius * MathF.Max(scale.X, scale.Z));
        // The library wants the length between the round ends: height 2 and radius 0.5 leave 1,
        // while height 1 leaves 0 for NotZero to handle.
        return new CapsuleShape(radius, NotZero(_height * scale.Y - 2 * radius));
    }
}

/// <summary>The tightest shape without hollows around its points.</summary>
public sealed class ConvexCollider : Collider
{
    [Authored] Vector3[] _points = [];

    /// <summary>
    /// Assigning an array calls Reshape; writing to an element of it doesn't.
    /// </summary>
    public Vector3[] Points { get => _points; set { _points = value; Reshape(); } }

    protected override RigidBodyShape MakeShape(Vector3 scale) =>
        new PointCloudShape(_points.Select(point => (JVector)(point * scale)));
}
