using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Where a click on the chart leads.</summary>
public sealed class DestinationTests
{
    [Fact]
    public void A_click_on_the_water_beside_a_landmark_leads_to_that_side_of_it_as_near_as_the_town_has_room()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (0, -300)).WorldPosition;
        town.OpenChart();
        foreach (var beside in new[] { 100, -130 })
        {
            var way = wreck - town.Chart.Townheart.Position;
            town.ClickOnChart(way.X + beside, way.Z);
            town.SetSail();
            town.Arrive();
            var there = town.Chart.Townheart.Position - wreck;
            Assert.InRange(there.X * MathF.Sign(beside), 100, 160);
            Assert.InRange(there.Z, -60, 60);
        }

        // Whoever has steered nearer than that isn't sent away again.
        town.Chart.Townheart.Teleport(wreck - 95 * Vector3.UnitX, Quaternion.Identity);
        town.Run(2);
        town.ClickOnChart(-10, 0);
        Assert.False(Scenes.FindFirst<MovementEventButton>()!.Interactable);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText == "No room for the town here");
    }

    /// <summary>Between a landmark and the water where the town has room.</summary>
    [Theory]
    [InlineData("patch")]
    [InlineData("rumour")]
    public void A_click_on_debris_or_a_rumour_too_near_a_landmark_leads_as_near_as_the_town_has_room(string place)
    {
        using var town = Town.Start(drifters: 0);
        var z = -600f;
        var landmark = town.Landmark(place == "rumour" ? "lighthouse" : "ship_wreck", (0, z));
        if (place == "rumour") landmark.RaiseScoutingState(ScoutingState.Rumored);
        else town.Patch("wood_drift", (0, z += GameplaySettings.ReturnConstructionRadius() + 5))
            .RaiseScoutingState(ScoutingState.Scouted);
        town.OpenChart();
        town.ClickOnChart(0, z);

        town.SetSail();
        town.Arrive();
        Assert.InRange(Vector3.Distance(town.Chart.Townheart.Position.Leveled(), landmark.WorldPosition.Leveled()), 1, 160);
    }

    /// <summary>Boats come in on its far side, where the next tile is still missing.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(130)]
    public void A_click_on_a_landmark_at_the_end_of_the_row_or_beyond_it_leads_to_where_the_town_has_room(float beyond)
    {
        using var town = Town.Start(drifters: 0);
        var end = WorldManager.ReturnWorldBounds().Max.X - town.Position.X;
        var lighthouse = town.Landmark("lighthouse", (end - 210, 0), turn: 90);
        lighthouse.RaiseScoutingState(ScoutingState.Scouted);
        town.OpenChart();
        new ToolHands(town.Game).ClickOnChart(lighthouse.WorldPosition2D + new Vector2(beyond, 0));
        Assert.True(town.Chart.CanSetSail, $"{town.Chart.Goal}");
        Assert.True(lighthouse.IsInReachFrom(town.Chart.Goal!.End, GameplaySettings.ReturnSwimmingRadius()));
    }

    [Fact]
    public void A_click_on_debris_that_floats_on_the_far_side_of_a_landmark_leads_to_within_reach_of_it()
    {
        using var town = Town.Start(drifters: 0);
        town.Landmark("ship_wreck", (0, -600));
        var patch = town.Patch("wood_drift", (-70, -600));
        patch.RaiseScoutingState(ScoutingState.Scouted);
        town.OpenChart();
        town.ClickOnChart(-70, -600);
        town.SetSail();
        town.Arrive();
        Assert.True(town.Chart.Townheart.Position.IsInRange(patch.WorldPosition, GameplaySettings.ReturnSwimmingRadius()));
    }

    /// <summary>The town's piece would cover it, so the chart shows it beside that.</summary>
    [Fact]
    public void A_click_on_debris_close_to_the_town_leads_to_where_it_floats_and_not_past_it()
    {
        using var town = Town.Start(drifters: 0);
        var patch = town.Patch("wood_drift", (0, -60));
        patch.RaiseScoutingState(ScoutingState.Scouted);
        town.OpenChart();
        town.Run(0.5f);
        town.ClickOnChart(0, -town.Chart.Townheart.PieceRadius - 10);
        town.SetSail();
        town.Arrive();
        Assert.True(town.Chart.Townheart.Position.IsInRangeXZ(patch.WorldPosition, 10));
    }

    [Theory]
    [InlineData(600)]
    [InlineData(60)]
    [InlineData(0)]
    public void A_large_towns_course_to_debris_ends_where_all_of_it_floats_within_reach_and_clear_of_the_decks(float far)
    {
        using var town = Town.Start(drifters: 0);
        for (var x = 10; x <= 50; x += 10) town.Place("crate_stack", at: (x, 0), finished: true);
        var patch = town.Patch("wood_drift", (0, -far));
        patch.RaiseScoutingState(ScoutingState.Scouted);
        town.OpenChart();
        town.Run(0.5f);
        var piece = town.Chart.GetAllWrackle().Single(piece => piece.Spawner == patch);
        var shown = piece.SceneObject.Find("Content")!.Transform.Position;
        town.ClickOnChart(shown.X, shown.Z);
        town.SetSail();
        town.Arrive();
        town.CloseChart();

        var pieces = town.Debris.ConvertAll(piece => piece.Transform.Position);
        Assert.Equal(patch.ReturnSpawnerCount(), pieces.Count);
        Assert.All(pieces, place => Assert.True(WorldManager.IsInSwimmingRadius(place), $"Out of reach: {place}"));
        Assert.All(pieces, place => Assert.False(
            GameManager.GraphManager!.WaterSurfaceGraph.ReturnNode(place) is { Clearance: 0 }, $"Under the decks: {place}"));
    }

    [Theory]
    [InlineData(80, "\nAlready within reach: zoom in or close the chart")]
    [InlineData(300, "")]
    public void A_course_to_debris_names_it_and_says_when_it_is_within_reach_already(float far, string remark)
    {
        using var town = Town.Start(drifters: 0);
        town.Patch("wood_drift", (0, -far)).RaiseScoutingState(ScoutingState.Scouted);
        town.OpenChart();
        town.Run(0.5f);
        var shown = Assert.Single(town.Chart.GetAllWrackle()).SceneObject.Find("Content")!.Transform.Position;
        town.ClickOnChart(shown.X, shown.Z);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text == new TermRef("Patch_WoodDrift").Text + remark);
    }

    [Fact]
    public void At_a_landmark_its_piece_offers_no_course_and_the_water_beside_it_one_to_that_very_place()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (0, -300));
        town.OpenChart();
        town.ClickOnChart(0, -300);
        town.SetSail();
        town.Arrive();
        var there = town.Chart.Townheart.Position;
        var toWreck = wreck.WorldPosition.Leveled() - there;

        town.ClickOnChart(toWreck.X, toWreck.Z);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
        Assert.Contains(Scenes.FindAll<Label>(),
            label => label.Text.EndsWith("\nAlready within reach: zoom in or close the chart"));

        var beside = toWreck + toWreck.Direction() * (toWreck.Length() + 2);
        town.ClickOnChart(beside.X, beside.Z);
        town.SetSail();
        town.Arrive();
        Assert.True(town.Chart.Townheart.Position.IsInRange(there + beside, 2));
    }

    [Theory]
    [InlineData("capsule", 130)]
    [InlineData("capsule", 250, true)]
    [InlineData("capsule", null)]
    [InlineData("ship_wreck", 160)]
    [InlineData("castaway_raft", 120)]
    [InlineData("lighthouse", null)]
    public void Wherever_a_landmark_within_reach_is_clicked_it_is_said_to_be_that_and_offers_no_course(
        string kind, int? far, bool hasBoat = false)
    {
        using var town = Town.Start(drifters: 0);
        if (hasBoat) town.Boat();
        var landmark = town.Landmark(kind, (0, far ?? 300));
        town.OpenChart();
        var (chart, view) = (town.Chart, town.Chart.WorldCameraController);
        if (far is null && chart.TryReturnPointOfInterest(out var piece, landmark))
            chart.Townheart.Teleport(((WorldMapLandmark)piece).ReturnEntrancePosition(), Quaternion.Identity);
        var faults = new List<string>();
        foreach (var zoom in new[] { 0.05f, 0.3f, 0.8f })
        {
            view.ZoomController.SetZoom(zoom, overwriteDesiredZoom: true);
            town.Run(1);
            var middle = view.Camera.WorldToScreen(landmark.WorldPosition.Leveled()).AsVector2();
            for (var x = -60; x <= 60; x += 20)
                for (var y = -60; y <= 60; y += 20)
                    if (IsOnPiece(middle + new Vector2(x, y))) Click(middle + new Vector2(x, y), $"Zoom {zoom}, {x} {y} beside");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        bool IsOnPiece(Vector2 place)
        {
            var ray = view.Camera.ScreenToRay(place);
            return ray.HitsHeight(0, out var point) && chart.TryReturnRaycastLandmark(out _, ray, point.Vector2TopDown(), 400);
        }

        void Click(Vector2 place, string where)
        {
            town.Game.ClickAt(place);
            town.Run(0.2f);
            var isTold = Scenes.FindAll<Label>().Exists(label => label.Text.Contains("\nAlready within reach: zoom in"));
            if (!isTold || chart.IsCoursePlanned) faults.Add(where);
            chart.Plan(null);
            town.Run(0.2f);
        }
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(6, false)]
    public void A_click_on_the_distance_under_a_sign_leads_to_the_place_of_the_sign_and_one_beside_it_does_not(
        float pixelsBeside, bool leadsThere)
    {
        using var town = Town.Start(drifters: 0);
        var raft = town.Landmark("castaway_raft", (900, 0));
        raft.SetBearingActive(true);
        town.OpenChart();
        town.Run(1);
        var distance = Scenes.FindAll<Label>().Single(label => label.PlainText == "900 m");
        var area = town.Chart.AreaOf(distance.RectTransform);
        var aimed = area.Center;
        if (pixelsBeside > 0) aimed.X += area.Width * distance.TextRect.Width / distance.RectTransform.Width / 2 + pixelsBeside;
        town.Game.ClickAt(aimed);
        town.Run(1);
        Assert.Equal(leadsThere, town.Chart.PlannedCourse!.Destination.IsInRangeXZ(raft.WorldPosition, 200));
    }
}
