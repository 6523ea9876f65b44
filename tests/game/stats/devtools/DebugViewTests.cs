/*
 * Opens the developers' scenes one by one and checks what they show or do. Open loads a scene,
 * lets it run briefly and returns its main component, on which the test then acts directly or
 * through keys. Loading replaces the scene before it, so objects from an earlier Open should not
 * be used afterwards.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The developers' showrooms, opened as from the command line.</summary>
public sealed class DebugViewTests : GameTest
{
    T Open<T>(string scene) where T : class
    {
        Scenes.Load(scene);
        // Gives the scene time to set itself up before its component is handed out.
        Game.Run(0.3f);
        return Scenes.FindFirst<T>()!;
    }

    [Fact]
    public void The_graphs_ocean_fits_the_farthest_node_and_never_shrinks()
    {
        var map = Open<DebugMap>("TileGraph");
        Assert.NotEmpty(Scenes.FindAll<DebugMapConnection>());
        // Starts from nothing, so the size checked later can only come from the nodes.
        map.Ocean.Size = Vector2.Zero;
        TileGeneratorNode middle = new(Vector2.Zero), east = new(new(100, 0));
        map.InitializeNodes([middle, east, new TileGeneratorConnection(middle, east, 0)]);
        var line = Assert.Single(Scenes.FindAll<DebugMapConnection>()).SceneObject.Find("Line")!;
        Assert.Equal((270, DebugShapes.Red), (MathF.Round(line.Transform.LocalRotation.Euler().Z), line.Get<Image>()!.Color));

        map.InitializeNodes([]);
        // The empty list has no farthest node, so the size left by the node at 100 must remain.
        Assert.Equal(new(456), map.Ocean.Size);
        for (var i = 0; i < 11; i++) Game.Tap(Key.KeypadMinus);
        Assert.Equal(0.1f, map.Ocean.LocalScale.X);
    }

    [Fact]
    public void A_course_bends_around_obstacles_until_one_click_removes_all_that_overlap_there()
    {
        var bench = Open<MapSplineDebugger>("Courses");
        bench.AddObstacle(new(200, 10));
        bench.AddObstacle(new(210, 20));
        bench.Path.CalculatePath(new(500, 0, 0));
        // The straight way is 500 long, so anything clearly longer proves a detour.
        Assert.True(bench.Path.Length > 505);

        // The point lies between the two obstacles and within both, so one call must remove them
        // both and make the course straight again.
        bench.RemoveObstaclesNearPosition(new(205, 0));
        bench.Path.CalculatePath(new(500, 0, 0));
        Assert.Equal(500, bench.Path.Length, 0.1f);
        Assert.Empty(Scenes.FindAll<DebugSplineObstacle>());
    }

    [Fact]
    public void A_marker_exactly_in_range_is_no_neighbour()
    {
        var view = Open<NavMeshPathDebugger>("NodeMarkers");
        var red = view.Get<DebugShapes>()!.Lines.Where(line => line.Tint == DebugShapes.Red);
        Assert.Equal([4.5f], red.Select(line => MathF.Round(line.Bounds.Center.X, 1)).Distinct());

        List<HierarchicalNodeMarker> markers = view.GetAllInChildren<HierarchicalNodeMarker>(), reached = [];
        view.AddMarkerNeighborsToPath(markers[0], markers, reached);
        // The names are sorted first, so the order in which neighbours are found does not matter.
        Assert.Equal(["1", "2", "3", "4", "5"], reached.Select(marker => marker.Name).Order());
    }

    [Fact]
    public void Fog_stays_clear_where_the_heart_has_been_and_the_heart_drifts_to_a_full_stop()
    {
        var heart = Open<FOW_TownheartControls>("FogOfWar");
        Devices.Post(new KeyEvent(Key.Up, true));
        Game.Run(4, 0.1f);
        // Without the key held the heart must lose all its speed within the time that follows,
        // down to exactly 0.
        Devices.Post(new KeyEvent(Key.Up, false));
        Game.Run(8, 0.1f);
        Assert.Equal(0, heart.Velocity);

        var sheet = Scenes.FindFirst<FOW_Camera>()!.Get<MeshRenderer>()!.Mesh!.Vertices;
        Assert.True(heart.Transform.Position.Z > 60);
        // Zero stands for clear here and the highest byte value for full fog. The vertex nearest
        // the origin lies where the heart has passed, while the first one must be untouched.
        Assert.Equal(0, sheet.MinBy(vertex => vertex.Position.Length()).Openness);
        Assert.Equal(byte.MaxValue, sheet[0].Openness);
    }

    [Fact]
    public void The_stream_of_obstacles_is_the_same_every_time()
    {
        // Each call loads the scene afresh, so equal lists mean that places and sizes do not
        // depend on what ran before.
        Assert.Equal(Stream(), Stream());

        List<(float, float)> Stream()
        {
            Open<ObstacleSpawner>("Obstacles");
            Game.Run(2.2f);
            Assert.Equal(3, Obstacle.AllObstacles.Count);
            return Obstacle.AllObstacles.ConvertAll(obstacle => (obstacle.Position.X, MathF.Round(obstacle.Radius)));
        }
    }

    [Fact]
    public void The_rig_does_what_is_chosen_and_puts_its_tools_down_for_the_next()
    {
        var rig = Open<DrifterRig>("Rig");
        var (list, states) = (Scenes.FindFirst<Dropdown>()!, new HashSet<string>());
        foreach (var activity in Enum.GetValues<Activity>())
        {
            list.SetValue(activity);
            // Checked before any time passes: the tool of the previous activity must be gone at
            // once, not after the next animation.
            Assert.Null(rig.AnimationTools.ReturnHeld(AnimationTools.Socket.RightHand));
            Game.Run(0.5f, 0.1f);
            states.Add(rig.MeshAnimator.Animator.StateName);
        }
        // Guards against a rig that accepts the choices but keeps playing the same few animations.
        Assert.True(states.Count > 10);
    }

    [Theory]
    [InlineData("NavigationGrid")]
    [InlineData("LandmarkPlan")]
    [InlineData("Testers")]
    [InlineData("PathSearch")]
    [InlineData("BuildingTest")]
    public void The_others_open_and_show_their_subject(string scene)
    {
        Scenes.Load(scene);
        Game.Run(1);
        // The last arm stands for BuildingTest. A new scene added to the data needs its own arm,
        // or it would be judged by that one.
        Assert.True(scene switch
        {
            "NavigationGrid" => Scenes.FindAll<HierarchicalGridNodeUI>().Count >= 4,
            "LandmarkPlan" => Scenes.FindAll<Label>().Exists(label => label.Text == "HV"),
            "Testers" => Scenes.FindFirst<BuildableAnimationDebugger>()!.Get<Animator>()!.StateName == "Run",
            "PathSearch" => Scenes.FindFirst<DebugPathfinder>()!.SelectedNode is { Parent: not null },
            _ => Community.PlayerCommunity!.Storages.Exists(store => store.Transform.Position.Z > 10),
        });
    }
}
