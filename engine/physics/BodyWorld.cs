using System.Numerics;
using Jitter2;
using Jitter2.Dynamics;

namespace Keel;

/// <summary>The few dozen rigid bodies of a scene. A physics step is cut into parts of at most a sixtieth of a second.</summary>
static class BodyWorld
{
    const float LongestPart = 1 / 60f;

    sealed class State
    {
        // What floats never rests, and a sleeping body would not feel the waves.
        public readonly World World = new() { Gravity = new(0, -9.81f, 0), AllowDeactivation = false };
        public readonly List<Body> Bodies = [];
    }

    static readonly PerScene<State?> Current = new(() => null);

    public static RigidBody Join(Body body)
    {
        var state = Current.Value ??= new();
        state.Bodies.Add(body);
        return state.World.CreateRigidBody();
    }

    public static void Leave(Body body, RigidBody rigid)
    {
        if (Current.Value is not { } state || !state.Bodies.Remove(body)) return;
        state.World.Remove(rigid);
    }

    public static void Step()
    {
        if (Current.Value is { Bodies.Count: > 0 } state)
        {
            foreach (var body in state.Bodies) body.Prepare();
            // A hair of slack: 1/60 s must not become two parts by rounding.
            var parts = Math.Max(1, (int)MathF.Ceiling(Clock.FixedStep / LongestPart - 1e-3f));
            var length = Clock.FixedStep / parts;
            for (var part = 0; part < parts; part++)
            {
                for (var i = 0; i < state.Bodies.Count; i++) state.Bodies[i].Push(length);
                state.World.Step(length, false);
                // In every part: the next part's forces ask where the body is.
                foreach (var body in state.Bodies) body.Follow();
            }
            foreach (var body in state.Bodies) body.ForgetForces();
        }
        Triggers.Compare();
    }
}
