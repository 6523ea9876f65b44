/*
 * Saves towns in the midst of a voyage and compares place, energy, boats and crew before and after
 * the load. The town's stored position stays behind while the chart is open, and only the piece on
 * the chart moves, so the tests read the piece before the save and the town after it. Where the
 * row of tiles may have been moved by the load, places are compared through InRow.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A town that is saved on the open chart has arrived when it is loaded.</summary>
public sealed class VoyageSaveTests
{
    /// <summary>
    /// Looked up at each use, so that after a load it is the loaded world and not the one before.
    /// </summary>
    static World World => GameManager.WorldManager!.World!;

    /// <summary>The same after a load, when the world's row begins at the origin again.</summary>
    static Vector3 InRow(Vector3 place) => place - World.Tiles[0].WorldPosition;

    [Theory]
    [InlineData("steered")]
    [InlineData("on a course")]
    [InlineData("with a course planned")]
    public void It_lies_where_its_piece_was_and_has_paid_for_the_way(string how)
    {
        using var town = Town.Start(drifters: 1);
        // Moves the camera 90 away from the origin, so that finding it there at the end proves
        // that the load brought it back.
        CameraController.Instance!.Transform.Position = new(90, 0, 0);
        town.OpenChart();
        if (how == "steered") town.Steer(4, Key.Up);
        else town.ClickOnChart(600, 0);
        if (how == "on a course") town.SetSail();
        town.Run(3);
        var (piece, energy) = (town.Chart.Townheart.Position, town.Energy);
        // A planned course alone moves nothing: only then is the piece still within 20 of the
        // town's stored position.
        Assert.Equal(how == "with a course planned", piece.IsInRange(town.Position, 20));

        town.SaveAndLoad();
        town.Run(1);
        // It was under way in the very frame of the save.
        Assert.InRange(Vector3.Distance(piece, town.Position), 0, 4);
        Assert.Equal((false, false), (town.Chart.IsOpen, town.Chart.Townheart.IsMoving));
        // The whole number 1 asks for equality to one decimal place; the 1f in the last test is a
        // tolerance instead.
        Assert.Equal(energy, town.Energy, 1);
        var view = CameraController.Instance!.Transform.Position;
        if (how != "with a course planned") Assert.True(view.IsInRange(default, 1), "It is on the sea that was left");
    }

    [Fact]
    public void All_whom_it_has_left_behind_get_home()
    {
        using var town = Town.Start(drifters: 5);
        town.Settled().Boat();
        // Boat takes a free jetty before it makes one at (0, 7), so this one gives the fishing
        // boat a berth of its own.
        town.Place("mooring_point", at: (0, -7), finished: true);
        town.Boat("fishing_boat");
        town.Tick(town.Landmark("ship_wreck", (0, 200)), "timber");
        town.Patch("wood_drift", (-60, 0));
        town.Mark((-60, 0));
        town.Patch("herring_shoal", (-180, 90));
        town.Mark((-180, 90), "fishing_marker");
        // Both boats need a captain before the town leaves, or nobody would be left behind.
        town.RunUntil(() => town.Drifters.Count(drifter => drifter.IsCaptain), reaches: 2);
        town.OpenChart();
        town.ClickOnChart(400, 0);
        town.SetSail();
        town.Arrive();
        town.Run(10);

        town.SaveAndLoad();
        town.Run(1);
        Assert.Empty(town.Community.Markers);
        town.RunUntil(() => Scenes.FindAll<Boat>().TrueForAll(boat => boat.CurrentMooringPoint == boat.TownMooringPoint)
            && town.Drifters.TrueForAll(drifter => drifter.Navigator.Terrain == Navigator.TerrainType.Construction), 400);
        // TrueForAll also holds for an empty list, so the count makes sure that no drifter was
        // lost on the way.
        Assert.Equal(5, town.Drifters.Count);
    }

    [Fact]
    public void A_boat_that_is_out_keeps_its_place_while_the_town_sails_and_turns()
    {
        using var town = Town.Start(drifters: 2);
        town.Boat();
        var wreck = town.Landmark("ship_wreck", (0, 200));
        town.Tick(wreck, "timber");
        town.RunUntil(() => Captain() is { } captain && captain.Boat!.Transform.Position.Length() > 80, 200);
        town.OpenChart();
        town.Steer(1.5f, Key.Up, Key.Right);
        var place = InWorld();
        town.SaveAndLoad();
        town.Run(1);
        // Without a clear turn the rotation in InWorld would hardly matter, and an error in it
        // would go unseen.
        Assert.True(Angles.Between(World.TownheartRotation, Quaternion.Identity) > 20);
        // It has sailed on meanwhile.
        Assert.InRange(Vector3.Distance(place, InWorld()), 0, 15);

        Agent? Captain() => town.Drifters.Find(drifter => drifter.IsCaptain);
        // The boat's position is relative to the town, so it is turned by the town's rotation and
        // added to the town's place. It needs a captain, which the wait above has ensured.
        Vector3 InWorld() =>
            InRow(town.Position) + Vector3.Transform(Captain()!.Boat!.Transform.Position, World.TownheartRotation);
    }

    [Fact]
    public void On_the_last_tile_the_chart_stays_open_with_the_menu_in_reach_and_a_load_takes_back_only_the_way_on_it()
    {
        using var town = Town.Start(drifters: 0, world: "story_world");
        World.AddNextTile(new(World.TileProperties.TileGenerator, Assets.Get<TileGeneratorBase>("far_shore")), synchronous: true);
        var start = town.Position;
        town.OpenChart();
        town.Steer(3, Key.Up);
        // Place and energy are noted before the last tile is entered. The load must return to
        // these and not to the start, so the first stretch stays sailed and paid for.
        var harbour = InRow(town.Chart.Townheart.Position);
        Assert.True(Vector3.Distance(start, town.Chart.Townheart.Position) > 20);
        var energy = town.Energy;

        // Sets the piece 200 inside the near edge of the last tile without sailing there, so the
        // energy spent from here on is spent on that tile.
        town.Chart.Townheart.Teleport(new(World.Tiles[^1].WorldBounds.X + 200, 0, 0), Quaternion.Identity);
        town.Steer(4, Key.Up);
        Assert.True(town.Energy < energy - 50);
        Assert.False(town.Chart.Close());

        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        Assert.Equal(UIState.Paused, UIManager.State);
        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        // The second Escape must lead back to the chart and not to the town, as the chart can't be
        // closed here.
        Assert.Equal((UIState.Map, true), (UIManager.State, town.Chart.IsOpen));

        town.SaveAndLoad();
        town.Run(1);
        Assert.InRange(Vector3.Distance(harbour, InRow(town.Position)), 0, 1);
        Assert.Equal(energy, town.Energy, 1f);
        Assert.Equal("notice_back_at_the_edge", town.Notices()[^1].Properties.Name);
    }
}
