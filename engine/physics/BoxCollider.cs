/*
 * Builds a box from the authored size times the scale handed in; setting Size discards the built
 * shape through Reshape.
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
