namespace Wrackle.Tests;

public sealed class PhysicsTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    static T Make<T>(Vector3 at, int layer = 0) where T : Collider, new()
    {
        var place = new SceneObject(typeof(T).Name) { Layer = layer };
        place.Transform.Position = at;
        return place.Add<T>();
    }

    static readonly Ray Down = new(new(0, 50, 0), -Vector3.UnitY);

    [Fact]
    public void A_ray_hits_the_nearest_shape_on_its_layers_triggers_included()
    {
        var deck = Make<BoxCollider>(new(0, 1, 0), layer: 3);
        deck.Size = new(4, 0.2f, 4);
        var lamp = Make<SphereCollider>(new(0, 5, 0), layer: 4);
        lamp.IsTrigger = true;
        var beside = Make<CapsuleCollider>(new(9, 9, 0), layer: 3);

        Assert.True(Physics.Raycast(Down, 500, Physics.AllLayers, out var hit));
        Assert.Same(lamp, hit.Collider);
        Assert.Equal(5.5f, hit.Point.Y, 3);
        Assert.True(Physics.Raycast(Down, 500, Physics.MaskOf(3), out hit));
        Assert.Same(deck, hit.Collider);
        Assert.Equal(1.1f, hit.Point.Y, 3);
        Assert.False(Physics.Raycast(Down, 40, Physics.MaskOf(3), out _));
        Assert.True(deck.Raycast(Down, 500, out _));

        deck.Transform.Position = new(10, 1, 0);
        beside.SceneObject.Destroy();
        Assert.False(Physics.Raycast(Down, 500, Physics.MaskOf(3), out _));
        Assert.False(
            Physics.Raycast(new(new(9, 50, 0), -Vector3.UnitY), 500, Physics.MaskOf(3), out hit) && hit.Collider == beside);
    }

    [Fact]
    public void Turned_and_scaled_shapes_are_hit_where_they_are_seen()
    {
        var plank = Make<BoxCollider>(Vector3.Zero);
        plank.Size = new(1, 1, 10);
        plank.Transform.Rotation = Angles.FromEuler(0, 90, 0);
        plank.Transform.LocalScale = new(1, 1, 2);
        Assert.True(Physics.Raycast(new(new(9, 50, 0), -Vector3.UnitY), 500, -1, out _));
        Assert.False(Physics.Raycast(new(new(0, 50, 9), -Vector3.UnitY), 500, -1, out _));
    }

    static Body Drop(Vector3 at)
    {
        var crate = Make<BoxCollider>(at);
        return crate.Add<Body>();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(16)]
    public void A_floating_crate_comes_to_rest_at_every_game_speed(int speed)
    {
        Clock.TimeScale = speed;
        Clock.FixedStep = speed * 0.033f;
        var crate = Drop(new(0, 3, 0));
        crate.Damping = 2;
        crate.Forces.Add(_ =>
        {
            var depth = Math.Clamp(0.5f - crate.Transform.Position.Y, 0, 1);
            crate.AddForce(new(0, depth * 2 * 9.81f, 0));
        });
        _game.Run(20f / speed + 1);
        Assert.Equal(0, crate.Transform.Position.Y, 1);
    }

    [Fact]
    public void Frozen_axes_stay_and_forces_turn_what_they_hit_off_the_middle()
    {
        var crate = Drop(Vector3.Zero);
        crate.UsesGravity = false;
        crate.FrozenPosition = Axes.Y;
        crate.FrozenRotation = Axes.X | Axes.Z;
        _game.Step();
        for (var i = 0; i < 30; i++)
        {
            crate.AddForceAt(new(0, 5, 1), new(1, 0, 0));
            _game.Step(0.02f);
        }
        Assert.Equal(0, crate.Transform.Position.Y, 4);
        Assert.True(crate.Transform.Position.Z > 0.1f);
        Assert.True(crate.AngularVelocity.Y < -0.1f);
        Assert.Equal(0, crate.AngularVelocity.X, 4);
    }

    [Fact]
    public void A_trigger_tells_who_comes_and_goes_and_stops_nobody()
    {
        var heard = new List<string>();
        var zone = Make<BoxCollider>(new(0, 2, 0));
        zone.IsTrigger = true;
        zone.Entered.Add(_ => heard.Add("in"));
        zone.Left.Add(_ => heard.Add("out"));
        Drop(new(0, 5, 0));
        _game.Run(2);
        Assert.Equal(["in", "out"], heard);
    }

    [Fact]
    public void A_raft_on_the_map_stops_at_an_island_with_a_bay_also_stepped_by_hand()
    {
        using var map = new FlatWorld { StepsByItself = false };
        map.Add(new(20, 0), isFixed: true)
            .AddOutline([new(0, -10), new(10, -10), new(10, 0), new(10, 10), new(0, 10), new(5, 0)]);
        var raft = map.Add(Vector2.Zero);
        raft.AddDisc(0.5f);
        raft.SetMass(2, 1);
        map.Steering.Add(_ => raft.AddForce(new(4, 0)));
        _game.Run(1);
        Assert.Equal(0, raft.Position.X);
        map.Step(1);
        Assert.Equal(1, raft.Position.X, 1);
        for (var i = 0; i < 30; i++) map.Step(0.528f);
        // Into the bay, up to where the shores are a raft apart.
        Assert.InRange(raft.Position.X, 23, 25);
    }

    [Fact]
    public void A_raft_on_the_map_is_as_fast_as_it_is_told_and_a_move_ends_at_the_shore()
    {
        using var map = new FlatWorld { StepsByItself = false };
        map.Add(new(500, 0), isFixed: true).AddOutline([new(0, -50), new(1, -50), new(1, 50), new(0, 50)]);
        var raft = map.Add(Vector2.Zero);
        raft.AddDisc(5);
        raft.Velocity = new(400, 0);
        map.Step(1);
        Assert.Equal(400, raft.Position.X, 0.1f);

        raft.Velocity = default;
        raft.MoveTo(new(450, 10));
        map.Step(0.05f);
        map.Step(1);
        Assert.True(Vector2.Distance(raft.Position, new(450, 10)) < 0.1f, $"{raft.Position}");
        raft.MoveTo(new(600, 10));
        map.Step(0.05f);
        Assert.InRange(raft.Position.X, 494, 495.1f);
    }

    sealed class Stepper : Component
    {
        public int Steps;
        public float Frame;
        public Action? Stepped;
        protected override void OnPhysicsStep()
        {
            Steps++;
            Stepped?.Invoke();
        }

        protected override void OnFrame() => Frame = Clock.Delta;
    }

    [Fact]
    public void A_pause_lets_no_step_pass_and_leaves_the_running_frame_its_length()
    {
        var stepper = new SceneObject("stepper").Add<Stepper>();
        Clock.FixedStep = 0.1f;
        _game.Step(0.09f);
        Clock.TimeScale = 0;
        Clock.FixedStep = 0.02f;
        _game.Step(0.02f);
        Assert.Equal(0, stepper.Steps);

        Clock.TimeScale = 1;
        stepper.Stepped = () => Clock.TimeScale = 0;
        _game.Step(0.05f);
        Assert.Equal(1, stepper.Steps);
        Assert.Equal(0.05f, stepper.Frame);
    }

    [Fact]
    public void A_new_component_starts_before_the_next_step_of_the_same_frame()
    {
        var stepper = new SceneObject("stepper").Add<Stepper>();
        var heard = new List<string>();
        stepper.Stepped = () =>
        {
            if (stepper.Steps == 1) new SceneObject("late").Add<Starter>().Heard = heard;
        };
        Clock.FixedStep = 0.02f;
        _game.Step(0.06f);
        Assert.Equal(["started", "step", "step"], heard);
    }

    sealed class Starter : Component
    {
        public List<string> Heard = [];
        protected override void OnStarted() => Heard.Add("started");
        protected override void OnPhysicsStep() => Heard.Add("step");
    }

    [Fact]
    public void A_body_may_be_switched_off_by_what_pushes_it()
    {
        var crate = Drop(new(0, 5, 0));
        crate.Forces.Add(_ => crate.Enabled = false);
        var other = Drop(new(9, 5, 0));
        _game.Run(0.5f);
        Assert.Equal(5, crate.Transform.Position.Y, 3);
        Assert.True(other.Transform.Position.Y < 4.5f);
    }

    [Fact]
    public void A_body_without_a_sound_shape_costs_one_step_not_the_game()
    {
        var errors = new List<LogEntry>();
        Log.Written.Value.Add(errors.Add);
        Make<ConvexCollider>(new(9, 5, 0)).Add<Body>();
        var crate = Drop(new(0, 5, 0));
        _game.Run(0.5f);
        Assert.NotEmpty(errors);
        Assert.True(crate.Transform.Position.Y < 4.5f);
    }
}
