using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A town that is saved on its way, or with a course planned.</summary>
public sealed class VoyageSaveTests
{
    [Fact]
    public void A_save_on_the_open_chart_keeps_the_way_that_was_sailed()
    {
        using var town = Town.Start(drifters: 1);
        var start = town.Position;
        CameraController.Instance!.Transform.Position = new(90, 0, 0);
        town.Chart.Open();
        town.Run(2);
        town.Steer(4, Key.Up);
        town.Run(3);
        var piece = town.Chart.Townheart.Position;
        Assert.True(Vector3.Distance(start, piece) > 20);

        var energy = town.Energy;
        // Also when it is saved once more before the chart is open again.
        town.SaveAndLoad();
        town.SaveAndLoad();
        town.Run(1);
        Assert.InRange(Vector3.Distance(piece, town.Chart.Townheart.Position), 0, 1);
        Assert.InRange(Vector3.Distance(start, town.Position), 0, 0.01f);
        town.CloseChart();
        Assert.InRange(Vector3.Distance(piece, town.Position), 0, 1);
        Assert.Equal(energy, town.Energy, 1);
        Assert.True(CameraController.Instance!.Transform.Position.IsInRange(default, 1), "The view is on the sea that was left");
    }

    [Fact]
    public void Boats_and_swimmers_whom_the_piece_on_the_chart_has_left_behind_work_on_after_a_load_until_it_closes()
    {
        using var town = Town.Start(drifters: 5);
        town.Settled().Boat();
        town.Place("mooring_point", at: (0, -7), finished: true);
        town.Boat("fishing_boat");
        var wreck = town.Landmark("ship_wreck", (0, 200));
        town.Tick(wreck, "timber");
        town.Patch("wood_drift", (-60, 0));
        town.Mark((-60, 0));
        town.Patch("herring_shoal", (-180, 90));
        town.Mark((-180, 90), "fishing_marker");
        town.RunUntil(() => town.Drifters.Count(drifter => drifter.IsCaptain), reaches: 2);
        town.OpenChart();
        town.ClickOnChart(400, 0);
        town.SetSail();
        town.Arrive();
        town.Run(10);
        var (trips, timber) = (Trips(), wreck.Left("timber"));

        town.SaveAndLoad();
        town.Run(1);
        Assert.True(town.Chart.IsOpen);
        Assert.Equal(trips.Keys, Trips().Keys);
        Assert.All(Trips(), trip => Assert.InRange(Vector3.Distance(trips[trip.Key], trip.Value), 0, 15));
        town.RunUntil(() => town.Stock("herring") > 0, 400);
        town.RunUntil(() => town.Landmarks[^1].Left("timber") < timber, 400);

        town.CloseChart();
        Assert.Empty(town.Community.Markers);

        Dictionary<string, Vector3> Trips() => town.Drifters.FindAll(drifter => drifter.IsCaptain).ToDictionary(
            captain => $"{captain.Name}: {captain.Assignment!.Project}", captain => captain.Boat!.Transform.Position);
    }

    [Fact]
    public void A_boat_that_is_out_keeps_its_place_when_the_turning_town_is_saved_on_the_chart()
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
        town.CloseChart();
        Assert.True(Angles.Between(GameManager.WorldManager!.World!.TownheartRotation, Quaternion.Identity) > 20);
        // It has sailed on meanwhile.
        Assert.InRange(Vector3.Distance(place, InWorld()), 0, 15);

        Agent? Captain() => town.Drifters.Find(drifter => drifter.IsCaptain);
        Vector3 InWorld() => town.Position - GameManager.WorldManager!.World!.Tiles[0].WorldPosition
            + Vector3.Transform(Captain()!.Boat!.Transform.Position, GameManager.WorldManager.World.TownheartRotation);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(1, true)]
    public void A_town_that_is_saved_under_way_sails_on_to_its_goal_after_the_load(float secondsUnderWay, bool isTalking)
    {
        using var town = Town.Start(drifters: 1, content: """
            DialogueTreeProperties offer: { script: { QuestAccepted: [Here is the job., Off we go.] } }
            QuestProperties job:
              { dialogueTree: offer, objectives: { groups: [[0]], list: [{ kind: BuildObjective, buildable: forge }] } }
            """);
        var goal = town.Position + new Vector3(250, 0, 0);
        town.OpenChart();
        town.ClickOnChart(250, 0);
        town.SetSail();
        town.Run(secondsUnderWay);
        if (isTalking) town.Begin("job");
        town.Run(0.2f);
        Assert.Equal((true, isTalking), (town.Chart.Townheart.IsMoving, town.Chart.IsTownMovementBlocked));

        town.SaveAndLoad();
        town.RunUntil(() => town.Chart.Townheart.IsMoving, 5);
        Assert.Equal(isTalking, town.Chart.IsTownMovementBlocked);
        town.Arrive(maxSeconds: 10);
        town.Hear();
        town.CloseChart();

        Assert.InRange(Vector3.Distance(goal, town.Position), 0, 1);
    }

    [Theory]
    [InlineData("in the town")]
    [InlineData("on the chart")]
    [InlineData("under way to another place")]
    public void A_course_that_is_planned_but_not_begun_stands_again_after_a_load(string where)
    {
        using var town = Town.Start(drifters: 0);
        town.Landmark("ship_wreck", (250, 0));
        town.OpenChart();
        var isUnderWay = where == "under way to another place";
        if (isUnderWay)
        {
            town.ClickOnChart(0, -150);
            town.SetSail();
            town.Run(1);
        }
        town.ClickOnChart(250, 0);
        if (where == "in the town") town.CloseChart();
        Assert.Equal(isUnderWay, town.Chart.Townheart.IsMoving);

        town.SaveAndLoad();
        if (isUnderWay) town.RunUntil(() => town.Chart.Townheart.IsMoving, 5);
        else town.OpenChart();
        town.Arrive(maxSeconds: 10);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text.EndsWith("\nBy its landing"));
        town.SetSail();
        town.Arrive();
        var wreck = town.Landmarks[^1].WorldPosition.Leveled();
        Assert.InRange(Vector3.Distance(town.Chart.Townheart.Position.Leveled(), wreck), 1, 160);
    }

    [Fact]
    public void After_a_load_a_planned_course_beyond_the_towns_reach_waits_for_energy()
    {
        using var town = Town.Start(drifters: 0);
        town.LeaveEnergy(100);
        town.OpenChart();
        town.ClickOnChart(250, 0);

        town.SaveAndLoad();
        town.OpenChart();
        Assert.False(Scenes.FindFirst<MovementEventButton>()!.Interactable);
        town.HeartGrid.FillStorageEnergy(2000);
        town.Run(0.1f);
        Assert.True(Scenes.FindFirst<MovementEventButton>()!.Interactable);
    }

    [Fact]
    public void On_the_last_tile_the_chart_stays_open_with_the_menu_in_reach_and_a_save_keeps_the_way_up_to_it()
    {
        using var town = Town.Start(drifters: 0, world: "story_world");
        var world = GameManager.WorldManager!.World!;
        world.AddNextTile(new(world.TileProperties.TileGenerator, Assets.Get<TileGeneratorBase>("far_shore")), synchronous: true);
        var start = town.Position;
        town.OpenChart();
        town.Steer(3, Key.Up);
        var harbour = town.Chart.Townheart.Position - world.Tiles[0].WorldPosition;
        Assert.True(Vector3.Distance(start, town.Chart.Townheart.Position) > 20);

        town.Chart.Townheart.Teleport(new(world.Tiles[^1].WorldBounds.X + 200, 0, 0), Quaternion.Identity);
        town.Steer(1, Key.Up);
        Assert.False(town.Chart.Close());

        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        Assert.Equal(UIState.Paused, UIManager.State);
        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        Assert.Equal((UIState.Map, true), (UIManager.State, town.Chart.IsOpen));

        town.SaveAndLoad();
        town.Run(1);
        Assert.InRange(Vector3.Distance(harbour, town.Position - GameManager.WorldManager!.World!.Tiles[0].WorldPosition), 0, 1);
        Assert.Contains(NotificationData.Notifications, notice => notice.ToString().Contains("turned us back"));
    }
}
