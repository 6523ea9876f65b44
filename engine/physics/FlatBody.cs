/*
 * Wraps one rigid body of the 2D library, converting vectors and turning its radians into degrees.
 * Forces, torques and a goal only gather here until the internal methods pass them on: ApplyForces
 * spends the sums, HeadForGoal turns the goal into a velocity, and EndMove restores the earlier
 * one. Shapes come first and SetMass after them.
 */
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using nkast.Aether.Physics2D.Common.PolygonManipulation;
using nkast.Aether.Physics2D.Dynamics;
using Flat = nkast.Aether.Physics2D.Common.Vector2;
using FlatRigid = nkast.Aether.Physics2D.Dynamics.Body;
using Vector2 = System.Numerics.Vector2;

namespace Keel;

/// <summary>One body of a <see cref="FlatWorld"/>, made of discs and outlines, which may have hollows.</summary>
public sealed class FlatBody
{
    readonly FlatWorld _world;
    readonly FlatRigid _rigid;
    Vector2 _force;
    float _torque;
    (Vector2 Goal, Vector2 VelocityBefore)? _move;

    internal FlatBody(FlatWorld world, Vector2 position, bool isFixed)
    {
        _world = world;
        _rigid = world.Inner.CreateBody(To(position), 0, isFixed ? BodyType.Static : BodyType.Dynamic);
        _rigid.SleepingAllowed = false;
        // A fixed body exists in the library's world but stays out of this list.
        if (!isFixed) world.Bodies.Add(this);
    }

    public Vector2 Position { get => From(_rigid.Position); set => _rigid.Position = To(value); }

    /// <summary>Degrees against the clock.</summary>
    public float Rotation { get => _rigid.Rotation * Angles.ToDegrees; set => _rigid.Rotation = value * Angles.ToRadians; }

    public Vector2 Velocity { get => From(_rigid.LinearVelocity); set => _rigid.LinearVelocity = To(value); }

    /// <summary>Degrees a second.</summary>
    public float AngularVelocity
    {
        get => _rigid.AngularVelocity * Angles.ToDegrees;
        set => _rigid.AngularVelocity = value * Angles.ToRadians;
    }

    public float Damping { get => _rigid.LinearDamping; set => _rigid.LinearDamping = value; }

    public float AngularDamping { get => _rigid.AngularDamping; set => _rigid.AngularDamping = value; }

    public bool IsEnabled { get => _rigid.Enabled; set => _rigid.Enabled = value; }

    public void AddDisc(float radius, Vector2 center = default) => _rigid.CreateCircle(radius, 1, To(center));

    public void AddOutline(ReadOnlySpan<Vector2> points)
    {
        var outline = new Vertices(points.Length);
        foreach (var point in points) outline.Add(To(point));
        // Callers may give the points in either direction.
        outline.ForceCounterClockWise();
        // Points on a straight edge trip the partition.
        outline = SimplifyTools.CollinearSimplify(outline, 0.001f);
        // Checked only after simplifying, which can drop points the caller passed.
        if (outline.Count < 3)
            throw new ArgumentException("An outline needs three points that don't lie on one line", nameof(points));
        // The library's polygons must be convex, so an outline with hollows becomes several of
        // them on the same body.
        foreach (var part in Triangulate.ConvexPartition(outline, TriangulationAlgorithm.Bayazit, true, 0.001f, false))
            _rigid.CreatePolygon(part, 1);
    }

    public void ClearShapes()
    {
        // Walks a copy, because each removal changes the list itself.
        foreach (var fixture in _rigid.FixtureList.ToArray()) _rigid.Remove(fixture);
    }

    /// <summary>After the last shape: shapes bring a weight of their own.</summary>
    public void SetMass(float mass, float inertia)
    {
        _rigid.Mass = mass;
        _rigid.Inertia = inertia;
    }

    public void AddForce(Vector2 force) => _force += force;

    public void AddTorque(float torque) => _torque += torque;

    /// <summary>Goes there within the next step, as far as nothing is in the way. Its velocity stays what it was.</summary>
    public void MoveTo(Vector2 position) => _move = (position, _move?.VelocityBefore ?? Velocity);

    public void Remove()
    {
        _world.Bodies.Remove(this);
        _world.Inner.Remove(_rigid);
    }

    internal void HeadForGoal(float secondsLeft)
    {
        // Aims at what is left of the way: 3 units with 0.5 seconds left give a speed of 6. Asked
        // again later, it corrects for whatever slowed the body. The time left must be above 0.
        if (_move is { } move) Velocity = (move.Goal - Position) / secondsLeft;
    }

    internal void EndMove()
    {
        // Whatever speed the body picked up during the move is dropped for the one it had before
        // the first MoveTo.
        if (_move is { } move) Velocity = move.VelocityBefore;
        _move = null;
    }

    internal void ApplyForces(float times)
    {
        // Applied at the centre of mass, so the force alone brings no spin.
        _rigid.ApplyForce(To(_force * times), _rigid.WorldCenter);
        _rigid.ApplyTorque(_torque * times);
        (_force, _torque) = (default, 0);
    }

    static Flat To(Vector2 v) => new(v.X, v.Y);

    static Vector2 From(Flat v) => new(v.X, v.Y);
}
