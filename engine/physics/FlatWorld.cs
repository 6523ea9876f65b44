using nkast.Aether.Physics2D;
using nkast.Aether.Physics2D.Dynamics;
using Flat = nkast.Aether.Physics2D.Common.Vector2;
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

    internal readonly List<FlatBody> Bodies = [];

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
            foreach (var body in Bodies) body.HeadForGoal(seconds / parts * (parts - i));
            Solve(seconds / parts);
        }
        foreach (var body in Bodies) body.EndMove();
    }

    public void Dispose() => Present.Value.Remove(this);

    /// <summary>The solver cuts short whatever moves too far in one go: fast bodies get shorter goes.</summary>
    void Solve(float seconds)
    {
        var pieces = 1f;
        foreach (var body in Inner.BodyList)
        {
            var far = body.LinearVelocity.Length() * seconds / Settings.MaxTranslation;
            var turned = MathF.Abs(body.AngularVelocity) * seconds / Settings.MaxRotation;
            pieces = MathF.Max(pieces, MathF.Ceiling(MathF.Max(far, turned) * 1.1f));
        }
        // The first piece uses the forces up: they must bring the whole part's push.
        foreach (var body in Bodies) body.ApplyForces(pieces);
        for (var i = 0; i < pieces; i++) Inner.Step(seconds / pieces);
    }

    internal static void StepAll()
    {
        foreach (var world in Present.Value.ToArray())
            if (world.StepsByItself) world.Step(Clock.FixedStep);
    }
}
