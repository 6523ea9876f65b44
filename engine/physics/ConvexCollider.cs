/*
 * Scales its points into a point cloud shape; assigning a whole array calls Reshape, while
 * changing an element in place does not.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Keel;

/// <summary>The tightest shape without hollows around its points.</summary>
public sealed class ConvexCollider : Collider
{
    [Authored] Vector3[] _points = [];

    public Vector3[] Points { get => _points; set { _points = value; Reshape(); } }

    protected override RigidBodyShape MakeShape(Vector3 scale) =>
        new PointCloudShape(_points.Select(point => (JVector)(point * scale)));
}
