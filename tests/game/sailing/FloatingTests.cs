using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class FloatingTests : WaterTest
{
    [Theory]
    [InlineData("debris_physics", GameSpeed.One, 0.06f)]
    [InlineData("debris_physics", GameSpeed.Sixteen, 0.1f)]
    [InlineData("rocking_physics", GameSpeed.One, 0.2f)]
    [InlineData("rocking_physics", GameSpeed.Sixteen, 0.2f)]
    public void A_thing_rides_the_waves_at_every_speed(string definition, GameSpeed speed, float tolerance)
    {
        GameSpeedManager.SetGameSpeed(speed, sendEvent: false);
        var thing = Float(definition, new(7, 0, -3));
        Game.Run(5);
        var heights = new List<float>();
        for (var frame = 0; frame < 600; frame++)
        {
            Game.Step();
            Assert.InRange(HeightAboveWater(thing), -tolerance, tolerance);
            heights.Add(thing.Transform.Position.Y);
        }
        Assert.True(heights.Max() - heights.Min() > 0.15f, "It doesn't bob");
        Assert.Equal(new Vector2(7, -3), thing.Transform.Position.Vector2TopDown());
    }

    [Fact]
    public void A_medium_body_is_not_dragged_under_by_the_long_steps_of_a_fast_game()
    {
        var thing = Float("rocking_physics");
        thing.Buoyancy!.SetQualityLevel(Buoyancy.QualityLevel.Medium);
        thing.PhysicsActive(true);
        GameSpeedManager.SetGameSpeed(GameSpeed.Sixteen, sendEvent: false);
        Game.Run(3);
        Assert.InRange(HeightAboveWater(thing), -0.12f, 0.12f);
    }

    [Theory]
    [InlineData("debris_physics")]
    [InlineData("rocking_physics")]
    public void A_poke_dips_it_with_a_splash_but_not_while_time_stands(string definition)
    {
        var thing = Float(definition);
        Game.Run(4);
        GameSpeedManager.ToggleGameSpeedZero();
        Game.Step();
        var (height, time) = (thing.Transform.Position.Y, Waves.Time);
        thing.Buoyancy!.Poke();
        Game.Run(1);
        Assert.Equal(height, thing.Transform.Position.Y, 0.001f);
        Assert.Equal(time, Waves.Time);
        Assert.False(Scenes.FindFirst<ParticleController>().Exists());

        GameSpeedManager.ToggleGameSpeedZero();
        thing.Buoyancy.Poke();
        Assert.True(Scenes.FindFirst<ParticleController>()!.IsPlaying);
        Assert.True(Game.RunUntil(() => thing.Transform.Position.Y < height - 0.25f, 0.5f));
        Game.Run(5);
        Assert.InRange(HeightAboveWater(thing), -0.2f, 0.2f);
    }

    [Theory]
    [InlineData("debris_physics")]
    [InlineData("rocking_physics")]
    public void It_stays_on_dry_ground_and_floats_again_however_often_it_was_switched_off(string definition)
    {
        var thing = Float(definition);
        Game.Run(1);
        thing.PhysicsActive(false);
        thing.Transform.Position = new(0, 2, 0);
        thing.PhysicsActive(false);
        Game.Run(1);
        Assert.Equal(2, thing.Transform.Position.Y);

        thing.PhysicsActive(true);
        Game.Run(8);
        Assert.InRange(HeightAboveWater(thing), -0.2f, 0.2f);
    }

    [Fact]
    public void A_thing_that_is_set_up_while_inactive_is_carried_once_and_not_twice()
    {
        WaterManager.Instance.SetAmplitude(0);
        var usual = Float("rocking_physics");
        var late = Make("rocking_crate", new(5, 0, 0)).Get<PhysicsController>()!;
        late.Get<BoxCollider>()!.Size = Vector3.One;
        late.SceneObject.SetActive(false);
        late.Initialize(null);
        late.SceneObject.SetActive(true);
        Game.Run(10);
        Assert.Equal(usual.Transform.Position.Y, late.Transform.Position.Y, 0.02f);
    }

    [Theory]
    [InlineData("drifter_physics")]
    [InlineData("rocking_physics")]
    public void What_sinks_takes_its_parent_with_it(string definition)
    {
        var (parent, thing) = (new SceneObject("Parent"), Float(definition));
        thing.Transform.SetParent(parent.Transform);
        Game.Run(1);
        thing.Sink(parent);
        Assert.True(Game.RunUntil(() => !parent.Exists(), 20));
        Assert.True(thing.Transform.Position.Y <= -30);
    }

    [Fact]
    public void Forces_apply_only_to_what_a_near_camera_sees()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        var crate = Make("rocking_crate", new(0, 0, 20));
        crate.Add<MeshRenderer>();
        foreach (var (distance, applies) in new[] { (20, true), (200, false), (-20, false), (20, true) })
        {
            camera.Transform.Position = new(0, 0, 20 - distance);
            Game.Run(3);
            Assert.Equal(applies, crate.Get<Buoyancy>()!.AppliesForces);
            Assert.InRange(HeightAboveWater(crate.Get<Buoyancy>()!), -0.25f, 0.25f);
        }
    }

    [Fact]
    public void Sample_points_fill_the_shape_and_the_closest_are_welded()
    {
        var box = new SceneObject("Box").Add<BoxCollider>();
        var octants = Voxels.SliceIntoVoxels(box, new(2), concave: false);
        Assert.Equal(8, octants.Distinct().Count());
        Assert.All(octants, point => Assert.True(Vector3.Abs(point).Near(new(0.25f))));

        var ball = new SceneObject("Ball").Add<SphereCollider>();
        Assert.Equal(32, Voxels.SliceIntoVoxels(ball, new(4), concave: true).Count);

        List<Vector3> points = [new(0, 0, 0), new(1, 0, 0), new(5, 0, 0)];
        Voxels.WeldPoints(points, 2);
        Assert.Equal([5, 0.5f], points.Select(point => point.X));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_failed_height_is_logged_once_and_the_others_are_still_answered(bool inline)
    {
        Workers.RunInline.Value = inline;
        var (good, bad) = (0, 0);
        var place = new SceneObject("Place").Transform;
        var failing = new WaterManager.WaterHeightCalculation(place, _ => bad++);
        var sound = new WaterManager.WaterHeightCalculation(place, _ => good++);
        AskUntil(() => good >= 3, new(float.NaN));
        Assert.Equal(0, bad);
        Assert.Single(TakeLog());
        AskUntil(() => bad > 0, Vector3.One);

        void AskUntil(Func<bool> isDone, Vector3 position) => Assert.True(SpinWait.SpinUntil(() =>
        {
            failing.Queue(position);
            sound.Queue(Vector3.Zero);
            Game.Step();
            return isDone();
        }, TimeSpan.FromSeconds(30)));
    }

    [Theory]
    [InlineData(0, 400, 0, 0)]
    [InlineData(3, 400, 1, 150)]
    [InlineData(3, -20, -1, 20)]
    public void The_current_is_capped_and_needs_a_direction(float east, float speed, float direction, float force)
    {
        var manager = new SceneObject("Physics").Add<PhysicsManager>();
        manager.UpdateWorldMovement(new() { RelativeWrackleDirection = new(east, 0, 0), RelativeWrackleSpeed = speed });
        Assert.Equal((direction, force), (manager.MovingWrackleDirection.X, manager.MovingWrackleForce));
    }
}
