using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Keel;

/// <summary>
/// Makes a sphere whose radius follows the largest axis of the scale, and calls Reshape whenever
/// the radius is set.
/// </summary>
public sealed class SphereCollider : Collider
{
    [Authored] float _radius = 0.5f;

    public float Radius { get => _radius; set { _radius = value; Reshape(); } }

    protected override RigidBodyShape MakeShape(Vector3 scale) =>
        new SphereShape(NotZero(_radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z))));
}
