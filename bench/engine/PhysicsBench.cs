/*
 * Two benchmarks of the physics: rays cast among 5,000 box colliders, and one step of a game with
 * 40 bodies held up by a force. Each class makes its own Headless in Setup, before the scene's
 * objects.
 */
using BenchmarkDotNet.Attributes;

namespace Wrackle.Bench;

public class PhysicsBench
{
    readonly List<Transform> _moving = [];

    [GlobalSetup]
    public void Setup()
    {
        _ = new Headless();
        var dice = new Dice(1);
        for (var i = 0; i < 5000; i++)
        {
            var thing = new SceneObject("thing");
            thing.Transform.Position = new(dice.Range(-200f, 200f), dice.Range(0f, 10f), dice.Range(-200f, 200f));
            thing.Add<BoxCollider>();
            if (i < 200) _moving.Add(thing.Transform);
        }
    }

    [Benchmark]
    public int Ten_rays_against_5000_colliders_of_which_200_moved()
    {
        // Moving 200 colliders before the rays makes each call pay for changed places too. The
        // shift adds up, by 1 in a thousand calls.
        foreach (var place in _moving) place.LocalPosition += new Vector3(0.001f, 0, 0);
        var hits = 0;
        for (var i = 0; i < 10; i++)
            if (Physics.Raycast(new(new(i * 15 - 75, 80, -60), new Vector3(0.1f, -0.8f, 0.6f).Direction()), 500, -1, out _))
                hits++;
        return hits;
    }
}

public class BodiesBench
{
    Headless _game = null!;

    [GlobalSetup]
    public void Setup()
    {
        _game = new();
        for (var i = 0; i < 40; i++)
        {
            var crate = new SceneObject("crate");
            crate.Transform.Position = new(i * 3, 0, 0);
            crate.Add<BoxCollider>();
            var body = crate.Add<Body>();
            body.Damping = 1;
            // The lift depends on depth: 19.62 at a height of -0.5 or below, 9.81 at 0, and
            // nothing from 0.5 upwards.
            body.Forces.Add(_ => body.AddForce(new(0, Math.Clamp(0.5f - body.Transform.Position.Y, 0, 1) * 19.62f, 0)));
        }
        Clock.FixedStep = 1 / 60f;
    }

    [Benchmark]
    public void Forty_floating_bodies_for_a_sixtieth_of_a_second() => _game.Step();
}
