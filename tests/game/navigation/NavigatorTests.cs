using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class NavigatorTests : OpenWaterTest
{
    /// <summary>A wall across the way at z = 0, from x = -30 to 30, open for so many cells from x = 0 on.</summary>
    static void WallWithGap(int cells)
    {
        for (var x = -30; x < 0; x += 6) Rock(x, -1, x + 5, 1);
        for (var x = cells; x < 30; x += 6) Rock(x, -1, x + 5, 1);
    }

    [Theory]
    [InlineData("swimmer", 1, true)]
    [InlineData("swimmer", 0, false)]
    [InlineData("boat", 9, true)]
    [InlineData("boat", 8, false)]
    public void Whoever_fits_through_a_gap_takes_it_and_the_others_go_round(string kind, int gap, bool passes)
    {
        WallWithGap(gap);
        var (traveller, buoy) = (Traveller(kind, -6, -15), Buoy(12, 15));
        var trail = Travel(traveller, buoy);

        Assert.True(traveller.IsInRange(buoy));
        Assert.Equal(passes, MathF.Abs(trail.First(place => place.Z >= 0).X) < 10);
        // A diagonal step may brush a corner; the wall's core is never touched.
        Assert.DoesNotContain(trail, place => MathF.Abs(place.Z) < 1 && Water.ReturnNode(At(place.X, place.Z))!.IsBlocked);
    }

    [Fact]
    public void When_a_walkway_is_taken_from_under_the_way_the_walker_stops_searches_and_goes_round()
    {
        var direct = Walkway(new(0, 0), new(0, 15));
        Walkway(new(1.5f, 0), new(6, 0));
        Walkway(new(6, 1.5f), new(6, 15));
        Walkway(new(4.5f, 15), new(1.5f, 15));
        var walker = Traveller("walker", 0, 0, DeckHeight);
        walker.StartNavigation(direct[^1]);
        Game.RunUntil(() => walker.Position.Z > At(0, 3).Z);

        direct[6].SceneObject.Destroy();
        Assert.True(Game.RunUntil(() => walker.State == NavigatorState.Calculating, 0.1f));
        var trail = Follow(walker);
        Assert.True(walker.IsInRange(direct[^1]));
        Assert.Contains(trail, place => place.X > 5);
        Assert.DoesNotContain(trail, place => place is { X: < 1, Z: > 8 and < 10 });
    }

    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(0.25f)]
    public void A_swimmer_climbs_onto_a_deck_rides_with_it_and_dives_off_its_far_end(float frame)
    {
        var deck = Walkway(new(0, 0), new(0, 12));
        Rock(-1, 0, 1, 12);
        var swimmer = Traveller("swimmer", 0, -8);
        Travel(swimmer, deck[4], frame: frame);
        Assert.Equal(Navigator.TerrainType.Construction, swimmer.Terrain);
        Assert.Equal(DeckHeight, swimmer.Position.Y, 0.05f);
        Assert.True(swimmer.Transform.IsChildOf(deck[4].Transform));

        var buoy = Buoy(0, 22);
        var trail = Travel(swimmer, buoy, frame: frame);
        Assert.Contains(trail, place => place is { Z: > 10, Y: >= DeckHeight - 0.05f });
        Assert.Equal((Navigator.TerrainType.WaterSurface, 0, true),
            (swimmer.Terrain, swimmer.Position.Y, swimmer.IsInRange(buoy)));
    }

    [Fact]
    public void Nobody_is_left_in_the_air_by_a_stop_in_the_middle_of_a_hop()
    {
        var (deck, swimmer) = (Place(0, 0), Traveller("swimmer", 0, -6));
        swimmer.StartNavigation(deck);
        Assert.True(Game.RunUntil(() => swimmer.Position.Y > 0.3f, 10));
        swimmer.StopNavigation(ProjectFlags.Cancelled);
        Assert.Equal((NavigatorState.Idling, Navigator.TerrainType.Construction), (swimmer.State, swimmer.Terrain));
        Assert.True(swimmer.Position.Near(deck.Position));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Without_a_way_it_gives_up_or_gets_as_near_as_it_can(bool allowIncompletePath)
    {
        Walkway(new(0, 0), new(0, 6));
        var (walker, island) = (Traveller("walker", 0, 0, DeckHeight), Place(0, 12));
        walker.StartNavigation(island, allowIncompletePath);
        var path = walker.Path!;
        var trail = Follow(walker);
        Assert.Equal(allowIncompletePath ? ProjectFlags.Success : ProjectFlags.InValid, path.Flags);
        Assert.Equal((allowIncompletePath, allowIncompletePath), (path.IncompletePath, trail[^1].Z > 5));
    }

    [Theory]
    [InlineData(0, ProjectFlags.InValid)]
    [InlineData(1, ProjectFlags.Exception)]
    public void A_target_that_sinks_ends_the_way(float afterSeconds, ProjectFlags outcome)
    {
        var (swimmer, buoy) = (Traveller("swimmer", 0, 0), Buoy(0, 30));
        swimmer.StartNavigation(buoy);
        var path = swimmer.Path!;
        Game.Run(afterSeconds);
        buoy.SceneObject.Destroy();
        Follow(swimmer);
        Assert.Equal(outcome, path.Flags);
    }

    [Fact]
    public void A_target_that_drifts_behind_a_rock_is_followed_round_it()
    {
        Rock(5, 0, 7, 30);
        var (swimmer, buoy) = (Traveller("swimmer", 0, 5), Buoy(0, 20));
        swimmer.StartNavigation(buoy);
        Game.Run(1);
        buoy.Transform.Position = At(12, 10);
        Assert.Contains(Follow(swimmer), place => place.Z < 0);
        Assert.True(swimmer.IsInRange(buoy));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(30)]
    public void A_way_that_is_replaced_leaves_the_queue_and_its_target_without_being_called_finished(int frames)
    {
        Rock(-3, 5, 3, 6);
        var (swimmer, first, second) = (Traveller("swimmer", 0, 0), Buoy(0, 20), Buoy(0, -5));
        swimmer.StartNavigation(first);
        var (dropped, wasFinished) = (swimmer.Path!, false);
        dropped.NavigationFinished = () => wasFinished = true;
        for (var i = 0; i < frames; i++) Game.Step();

        swimmer.StartNavigation(second);
        Assert.DoesNotContain(dropped, Pathfinder.Instance!.PathQueue);
        Rock(-3, 15, 3, 16);
        Follow(swimmer);
        Assert.Equal((NavigatorPathState.Canceled, 0, false), (dropped.State, dropped.Length, wasFinished));
        Assert.Empty(first.TrackedPaths.Concat(second.TrackedPaths));
        Assert.True(swimmer.IsInRange(second));
    }

    [Fact]
    public void The_way_is_drawn_only_when_asked_for_and_only_while_there_is_one()
    {
        var (swimmer, buoy) = (Traveller("swimmer", 0, 0), Buoy(0, 9));
        var line = swimmer.Get<LineRenderer>()!;
        swimmer.StartNavigation(buoy);
        Game.Run(0.5f);
        Assert.Equal(0, line.PointCount);
        swimmer.LineRenderer.EnablePathVisuals(true);
        Game.Step();
        Assert.Equal(At(0, 9, 0.25f), line.Points[^1]);
        Follow(swimmer);
        Assert.Equal(0, line.PointCount);
    }

    [Fact]
    public void On_a_landmark_that_drifts_a_drifter_arrives_and_then_goes_back_into_the_sea()
    {
        var ground = new SceneObject("Landmark").Add<WalkableMesh>();
        ground.Transform.Position = At(0, 0, 1);
        ground.SetTriangles([new(0, 0, 0), new(0, 0, 20), new(4, 0, 20), new(4, 0, 0)], [0, 1, 2, 0, 2, 3]);
        var (drifter, door, crate) = (Traveller("swimmer", 2, -1), Buoy(2, 1), Buoy(2, 19));
        crate.Transform.Position += Vector3.UnitY;
        crate.Transform.SetParent(ground.Transform);
        Assert.Equal(18, PathfindingHelper.ReturnVessaNavMeshPathDistance(door, crate), 0.01f);

        drifter.UpdateTerrain(Navigator.TerrainType.VessaNavMesh);
        drifter.StartNavigation(crate);
        var path = drifter.Path!;
        Game.Run(1);
        ground.Transform.Position += new Vector3(25, 0, 0);
        Follow(drifter);
        Assert.Equal((ProjectFlags.Success, true), (path.Flags, drifter.IsInRange(crate)));
        Assert.True(drifter.TryReturnNavMeshOwnerComponent<WalkableMesh>(out _));

        drifter.AttachToNode(Cell(27, 22));
        Travel(drifter, door);
        Assert.Equal((true, 0), (drifter.IsInRange(door), drifter.Position.Y));
    }
}
