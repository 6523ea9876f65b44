/*
 * Measures one step of a headless game at two game speeds. Setup builds the scene anew for each
 * value of Speed, Frame advances it, and Cleanup disposes of the game, so the things drift on from
 * one measured step to the next.
 */
using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>The main thread's share of a frame with 300 floating things, 30 of them with bodies.</summary>
public class FloatingBench
{
    Headless _game = null!;

    [Params(GameSpeed.One, GameSpeed.Sixteen)]
    public GameSpeed Speed { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _game = new();
        Content.Load();
        Workers.RunInline.Value = false;
        GameSettings.SetInstance(Assets.Get<GameSettings>("game"));
        GameSpeedManager.SetGameSpeed(Speed, sendEvent: false);
        Assets.Get<Template>("open_sea").Root.Instantiate();
        for (var i = 0; i < 300; i++)
        {
            var thing = new SceneObject("Thing");
            // A grid of 20 columns and 15 rows, 4 apart: thing 45 stands at x 20, z 8.
            thing.Transform.Position = new(i % 20 * 4, 0, i / 20 * 4);
            thing.Add<BoxCollider>();
            thing.Add<PhysicsController>()
                .Initialize(Assets.Get<PhysicsProperties>(i < 30 ? "rocking_physics" : "debris_physics"));
        }
    }

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    [Benchmark]
    public void Frame() => _game.Step();
}
