using System.Numerics;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using nkast.Aether.Physics2D.Common.PolygonManipulation;
using nkast.Aether.Physics2D.Dynamics;
using Flat = nkast.Aether.Physics2D.Common.Vector2;
using FlatRigid = nkast.Aether.Physics2D.Dynamics.Body;
using Vector2 = System.Numerics.Vector2;

namespace Keel;

/// <summary>
/// The bodies of a map seen from above, where x is east and y is north. It steps with the physics steps while it is
/// <see cref="StepsByItself"/>, and by hand while the game stands still.
/// </summary>
public sealed class FlatWorld : IDisposable
{
    const float LongestPart = 1 / 60f;

    static readonly PerScene<List<FlatWorld>> Present = new(() => []);

    internal readonly World Inner = new(Flat.Zero);

    public FlatWorld() => Present.Value.Add(this);

    public bool StepsByItself { get; set; } = true;

    /// <summary>Before every part of a step, with its length: steer here.</summary>
    public Signal<float> Steering { get; } = new();

    public FlatBody Add(Vector2 position, bool isFixed = false) => new(this, position, isFixed);

    public void Step(float seconds)
    {
        var parts = Math.Max(1, (int)MathF.Ceiling(seconds / LongestPart - 1e-3f));
        for (var i = 0; i < parts; i++)
        {
            Steering.Raise(seconds / parts);
            Inner.Step(seconds / parts);
        }
    }

    public void Dispose() => Present.Value.Remove(this);

    internal static void StepAll()
    {
        foreach (var world in Present.Value.ToArray())
            if (world.StepsByItself) world.Step(Clock.FixedStep);
    }
}

/// <summary>One body of a <see cref="FlatWorld"/>, made of discs and outlines, which may have hollows.</summary>
public sealed class FlatBody
{
    readonly FlatWorld _world;
    readonly FlatRigid _rigid;

    internal FlatBody(FlatWorld world, Vector2 position, bool isFixed)
    {
        _world = world;
        _rigid = world.Inner.CreateBody(To(position), 0, isFixed ? BodyType.Static : BodyType.Dynamic);
        _rigid.SleepingAllowed = false;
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
        outline.ForceCounterClockWise();
        // Points on a straight edge trip the partition.
        outline = SimplifyTools.CollinearSimplify(outline, 0.001f);
        if (outline.Count < 3)
            throw new ArgumentException("An outline needs three points that don't lie on one line", nameof(points));
        foreach (var part in Triangulate.ConvexPartition(outline, TriangulationAlgorithm.Bayazit, true, 0.001f, false))
            _rigid.CreatePolygon(part, 1);
    }

    public void ClearShapes()
    {
        foreach (var fixture in _rigid.FixtureList.ToArray()) _rigid.Remove(fixture);
    }

    /// <summary>After the last shape: shapes bring a weight of their own.</summary>
    public void SetMass(float mass, float inertia)
    {
        _rigid.Mass = mass;
        _rigid.Inertia = inertia;
    }

    public void AddForce(Vector2 force) => _rigid.ApplyForce(To(force), _rigid.WorldCenter);

    public void AddTorque(float torque) => _rigid.ApplyTorque(torque);

    public void Remove() => _world.Inner.Remove(_rigid);

    static Flat To(Vector2 v) => new(v.X, v.Y);

    static Vector2 From(Flat v) => new(v.X, v.Y);
}
