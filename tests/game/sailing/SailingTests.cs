using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The town makes the way that its piece has made on the chart, and all who are out get home.</summary>
public sealed class SailingTests
{
    [Theory]
    [InlineData(GameSpeed.One)]
    [InlineData(GameSpeed.Three)]
    [InlineData(GameSpeed.Zero)]
    public void Ten_seconds_ahead_are_500_metres_at_every_game_speed_paid_by_weight_and_made_at_once(GameSpeed speed)
    {
        using var town = Town.Start(drifters: 0);
        var (start, energy) = (town.Position, town.Energy);
        var heard = town.Listen(GameEventType.WorldMapStartedMoving, GameEventType.WorldMapStoppedMoving,
            GameEventType.TownheartMove);
        if (speed == GameSpeed.Zero) GameSpeedManager.ToggleGameSpeedZero();
        else GameSpeedManager.SetGameSpeed(speed, sendEvent: true);

        town.OpenChart();
        town.Steer(10, Key.Up);
        Assert.Equal(start, town.Position);
        town.CloseChart();

        var way = town.Position - start;
        Assert.InRange(way.Z, 490, 510);
        Assert.Equal(town.Community.Engine!.ReturnEnergyCost(way.Length()), energy - town.Energy, 2f);
        Assert.Equal(
            [GameEventType.WorldMapStartedMoving, GameEventType.WorldMapStoppedMoving, GameEventType.TownheartMove], heard);
    }

    [Fact]
    public void A_buoy_stays_where_it_floated_while_the_town_sails_and_turns()
    {
        using var town = Town.Start(drifters: 0);
        town.Patch("wood_drift", (60, 0));
        var buoy = town.Mark((60, 0))!;
        var floatedAt = WorldManager.ReturnLocalToWorldPosition(buoy.Transform.Position);

        town.OpenChart();
        town.Steer(2, Key.Up, Key.Left);
        town.CloseChart();

        Assert.InRange(GameManager.WorldManager!.World!.TownheartRotation.Euler().Y, 250, 290);
        Assert.True(floatedAt.IsInRangeXZ(WorldManager.ReturnLocalToWorldPosition(buoy.Transform.Position), 1));
    }

    [Fact]
    public void A_topsail_shortens_the_time_of_a_planned_course_by_what_it_promises()
    {
        Assert.Equal(1.4f, TimeCourse(hasTopsail: false) / TimeCourse(hasTopsail: true), 0.05f);

        static float TimeCourse(bool hasTopsail)
        {
            using var town = Town.Start(drifters: 0);
            var modules = Construction.Townheart!.Buildable.ReturnExtendable<ModuleManager>()!;
            if (hasTopsail) modules.ActivateModule(Assets.Get<ModuleProperties>("topsail"));
            town.OpenChart();
            town.ClickOnChart(400, 0);
            town.SetSail();
            var start = Clock.Now;
            town.Arrive(maxSeconds: 20);
            return Clock.Now - start;
        }
    }

    [Fact]
    public void A_move_that_the_world_refuses_puts_the_piece_back()
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.Chart.Townheart.Teleport(new(-9000, 0, 0), Angles.FromEuler(0, 90, 0));
        town.CloseChart();

        Assert.Contains("outside the world bounds", Assert.Single(town.TakeLog()).Message);
        Assert.Equal(town.Position, town.Chart.Townheart.Position);
    }

    [Fact]
    public void A_swimmer_a_boat_and_a_drifter_on_a_landmark_all_get_home_after_a_long_way()
    {
        using var town = Town.Start(drifters: 3);
        town.Heart.Get<EnergyManualProducer>()!.Deactivate();
        var wreck = town.Landmark("ship_wreck", (70, 0));
        town.Tick(wreck, "timber");
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.Transform.Position.X > 10));
        var boat = town.Boat();
        for (var i = 0; i < 10; i++) town.Float("driftwood 5", (-280, 3 * i));
        town.Mark((-280, 10), "boat_marker");
        town.Float("driftwood 5", (0, -130));
        town.Mark((0, -130));
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.IsCaptain && drifter.Transform.Position.X < -30)
            && town.Drifters.Exists(drifter => drifter.Transform.Position.Z < -20)
            && town.Drifters.Exists(drifter => drifter.Transform.Position is { X: > 40, Y: > 0.5f }), 400);
        GameSpeedManager.ToggleGameSpeedZero();

        town.OpenChart();
        town.Steer(30, Key.Up);
        town.CloseChart();
        GameSpeedManager.ToggleGameSpeedZero();

        town.RunUntil(() => boat.CurrentMooringPoint == boat.TownMooringPoint
            && town.Drifters.TrueForAll(drifter => drifter.Navigator.Terrain == Navigator.TerrainType.Construction), 400);
        Assert.Equal(3, town.Drifters.Count);
    }
}
