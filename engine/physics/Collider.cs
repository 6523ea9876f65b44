using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Keel;

/// <summary>
/// A shape that rays hit and, on or below a <see cref="Body"/>, that collides. A trigger is hit by rays and lets bodies pass.
/// </summary>
public abstract class Collider : Component
{
    [Authored] Vector3 _center;
    [Authored] bool _isTrigger;

    RigidBodyShape? _shape;
    Vector3 _shapeScale;
    int _boundsVersion = -1;
    Bounds _bounds;

    internal int Slot = -1;

    /// <summary>In the object's own space.</summary>
    public Vector3 Center { get => _center; set { _center = value; Reshape(); } }

    public bool IsTrigger { get => _isTrigger; set { _isTrigger = value; Reshape(); } }

    /// <summary>For triggers: a body's collider came in.</summary>
    public Signal<Collider> Entered { get; } = new();

    /// <summary>For triggers: a body's collider went out, was disabled or destroyed.</summary>
    public Signal<Collider> Left { get; } = new();

    /// <summary>The shape at the object's present size.</summary>
    internal RigidBodyShape Shape
    {
        get
        {
            var scale = Vector3.Abs(Transform.Scale);
            if (_shape is not null && scale.Near(_shapeScale)) return _shape;
            _shapeScale = scale;
            return _shape = MakeShape(scale);
        }
    }

    public Bounds Bounds
    {
        get
        {
            if (_boundsVersion == Transform.Version) return _bounds;
            JQuaternion rotation = Transform.Rotation;
            JVector center = Transform.ToWorld(_center);
            Shape.CalculateBoundingBox(rotation, center, out var box);
            _boundsVersion = Transform.Version;
            return _bounds = new(box.Min, box.Max);
        }
    }

    /// <summary>No size may be 0: the library beneath refuses it.</summary>
    protected abstract RigidBodyShape MakeShape(Vector3 scale);

    protected static float NotZero(float size) => MathF.Max(MathF.Abs(size), 1e-3f);

    protected void Reshape()
    {
        _shape = null;
        _boundsVersion = -1;
        if (!IsActiveAndEnabled) return;
        Physics.Moved(this);
        GetInParents<Body>()?.Reshape();
    }

    protected internal override void OnEnabled()
    {
        Physics.Add(this);
        GetInParents<Body>()?.Reshape();
    }

    protected internal override void OnDisabled()
    {
        Physics.Remove(this);
        GetInParents<Body>()?.Reshape();
    }

    /// <summary>Whether the ray hits this collider, whatever stands before it. A ray from within doesn't.</summary>
    public bool Raycast(Ray ray, float maxDistance, out RayHit hit)
    {
        hit = default;
        var turn = Quaternion.Conjugate(Transform.Rotation);
        JVector origin = Vector3.Transform(ray.Origin - Transform.ToWorld(_center), turn);
        JVector direction = Vector3.Transform(ray.Direction, turn);
        if (!Shape.LocalRayCast(origin, direction, out var normal, out var distance)) return false;
        if (distance <= 0 || distance > maxDistance) return false;
        hit = new(this, ray.At(distance), Vector3.Transform(normal, Transform.Rotation), distance);
        return true;
    }

    public bool Overlaps(Collider other)
    {
        if (!Bounds.Touches(other.Bounds)) return false;
        JQuaternion a = Transform.Rotation, b = other.Transform.Rotation;
        JVector at = Transform.ToWorld(_center), otherAt = other.Transform.ToWorld(other._center);
        return NarrowPhase.Overlap(Shape, other.Shape, a, b, at, otherAt);
    }
}

public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
