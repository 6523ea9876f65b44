using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Keel;

/// <summary>
/// A rigid body made of the colliders on and below its object. The physics step grows with the game's speed, so the world cuts
/// it up: forces that depend on where the body is belong into <see cref="Forces"/>, which is asked in each part.
/// </summary>
public sealed class Body : Component
{
    [Authored] float _mass = 1;
    [Authored] float _damping;
    [Authored] float _angularDamping = 0.05f;
    [Authored] bool _usesGravity = true;
    [Authored] bool _isKinematic;
    [Authored] Axes _frozenPosition;
    [Authored] Axes _frozenRotation;

    RigidBody? _rigid;
    Vector3 _force, _torque;
    int _seenVersion;
    bool _shapesChanged;

    /// <summary>Called in every part of a physics step with its length.</summary>
    public Signal<float> Forces { get; } = new();

    public float Mass { get => _mass; set { _mass = value; Apply(); } }

    /// <summary>The share of speed lost in a second, as an exponent: 1 leaves 37 %.</summary>
    public float Damping { get => _damping; set => _damping = value; }

    public float AngularDamping { get => _angularDamping; set => _angularDamping = value; }

    public bool UsesGravity { get => _usesGravity; set { _usesGravity = value; Apply(); } }

    /// <summary>Moved by code alone; others bounce off it.</summary>
    public bool IsKinematic { get => _isKinematic; set { _isKinematic = value; Apply(); } }

    public Axes FrozenPosition { get => _frozenPosition; set { _frozenPosition = value; Apply(); } }

    public Axes FrozenRotation { get => _frozenRotation; set { _frozenRotation = value; Apply(); } }

    public Vector3 Velocity
    {
        get => _rigid is null ? Vector3.Zero : _rigid.Velocity;
        set { if (_rigid is not null) _rigid.Velocity = value; }
    }

    /// <summary>Radians a second about each axis.</summary>
    public Vector3 AngularVelocity
    {
        get => _rigid is null ? Vector3.Zero : _rigid.AngularVelocity;
        set { if (_rigid is not null) _rigid.AngularVelocity = value; }
    }

    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - Transform.Position);

    /// <summary>Lasts for this physics step; from within <see cref="Forces"/> for its part.</summary>
    public void AddForce(Vector3 force) => _force += force;

    public void AddForceAt(Vector3 force, Vector3 point)
    {
        _force += force;
        _torque += Vector3.Cross(point - Transform.Position, force);
    }

    public void AddTorque(Vector3 torque) => _torque += torque;

    public void AddImpulse(Vector3 impulse) => Velocity += Freeze(impulse / _mass, _frozenPosition);

    protected internal override void OnEnabled()
    {
        _rigid = BodyWorld.Join(this);
        _rigid.Tag = this;
        _shapesChanged = true;
        Place();
    }

    protected internal override void OnDisabled()
    {
        BodyWorld.Leave(this, _rigid!);
        _rigid = null;
        _force = _torque = default;
    }

    internal void Reshape() => _shapesChanged = true;

    /// <summary>Before a physics step: what code did to the object since the last one.</summary>
    internal void Prepare()
    {
        if (_shapesChanged) TakeShapes();
        if (_seenVersion != Transform.Version) Place();
    }

    /// <summary>One part of a physics step: the step's own forces, and those that depend on where the body is now.</summary>
    internal void Push(float seconds)
    {
        if (_isKinematic) return;
        var (force, torque) = (_force, _torque);
        if (Forces.Count > 0) Forces.Raise(seconds);
        // A listener may have switched the body off.
        if (_rigid is not { } rigid) return;
        rigid.Velocity += (JVector)(Freeze(_force, _frozenPosition) * (seconds / _mass));
        var turn = rigid.Orientation;
        var localTorque = JVector.ConjugatedTransform(_torque * seconds, turn);
        Vector3 spin = JVector.Transform(JVector.Transform(localTorque, rigid.InverseInertia), turn);
        rigid.AngularVelocity += (JVector)Freeze(spin, _frozenRotation);
        // The library takes its damping per part, whatever the part's length.
        rigid.Damping = (1 - MathF.Exp(-_damping * seconds), 1 - MathF.Exp(-_angularDamping * seconds));
        (_force, _torque) = (force, torque);
    }

    internal void ForgetForces() => _force = _torque = default;

    internal void Follow()
    {
        if (_isKinematic) return;
        Transform.Rotation = _rigid!.Orientation;
        Transform.Position = _rigid.Position;
        _seenVersion = Transform.Version;
    }

    static Vector3 Freeze(Vector3 value, Axes frozen) => new(
        (frozen & Axes.X) != 0 ? 0 : value.X,
        (frozen & Axes.Y) != 0 ? 0 : value.Y,
        (frozen & Axes.Z) != 0 ? 0 : value.Z);

    void Place()
    {
        _rigid!.Position = Transform.Position;
        _rigid.Orientation = Transform.Rotation;
        _seenVersion = Transform.Version;
    }

    void TakeShapes()
    {
        _shapesChanged = false;
        _rigid!.ClearShapes(MassInertiaUpdateMode.Preserve);
        var back = Quaternion.Conjugate(Transform.Rotation);
        foreach (var collider in GetAllInChildren<Collider>())
        {
            if (collider.IsTrigger || !collider.IsActiveAndEnabled || !ReferenceEquals(collider.GetInParents<Body>(), this))
                continue;
            JVector at = Vector3.Transform(collider.Transform.ToWorld(collider.Center) - Transform.Position, back);
            JQuaternion turn = back * collider.Transform.Rotation;
            _rigid.AddShape(new TransformedShape(collider.Shape, at, JMatrix.CreateFromQuaternion(turn)),
                MassInertiaUpdateMode.Preserve);
        }
        Apply();
    }

    void Apply()
    {
        if (_rigid is null) return;
        _rigid.MotionType = _isKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        _rigid.AffectedByGravity = _usesGravity;
        _rigid.AllowedMotion = (MotionAxes)(~((int)_frozenPosition | (int)_frozenRotation << 3) & (int)MotionAxes.All);
        if (_rigid.Shapes.Count > 0) _rigid.SetMassInertia(_mass);
        else _rigid.SetMassInertia(JSymmetricMatrix.Identity, 1 / _mass, true);
    }
}

[Flags]
public enum Axes { None = 0, X = 1, Y = 2, Z = 4, All = 7 }
