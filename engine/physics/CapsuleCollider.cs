using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Keel;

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
        return new CapsuleShape(radius, NotZero(_height * scale.Y - 2 * radius));
    }
}
