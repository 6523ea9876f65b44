/*
 * Works the sea chart as a player would and checks fog, landmarks, compass needles, reveals and
 * the passage to a new sea. Each test starts its own town, sets landmarks by x and z, and reads
 * the results from the chart's pieces or from the scene. Much of the state is reached through
 * statics such as GameManager and Scenes, so a lookup made after a load finds the world that is
 * current then. Layout and animation need game time, which is why many checks come only after the
 * chart has been opened and run for a moment.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ScoutingTests
{
    /// <summary>
    /// The samples lie along x at 0.6 of the range and at 60 beyond it: 225 and 435 for 375, 450
    /// and 810 for 750. As 450 is already under fog at the smaller range, the second case fails if
    /// the watchtower doesn't widen the view.
    /// </summary>
    [Theory]
    [InlineData(false, 375)]
    [InlineData(true, 750)]
    public void Fog_opens_round_the_town_and_is_still_open_after_a_load(bool hasCrowsNest, float range)
    {
        using var town = Town.Start(drifters: 0);
        if (hasCrowsNest) town.Place("watchtower", (7, 0), finished: true);
        var seen = town.Position + new Vector3(range * 0.6f, 0, 0);
        var unseen = town.Position + new Vector3(range + 60, 0, 0);
        town.OpenChart();
        town.CloseChart();
        // Both samples were reckoned before this shift, so they stay in the old waters. The near
        // one has to be open because the save remembers it.
        town.Shift(-1500);

        town.SaveAndLoad();

        Assert.Equal((0, 1), (town.FogAt(seen), town.FogAt(unseen)));
    }

    [Fact]
    public void Landmarks_are_known_by_their_distance_and_a_scouted_region_has_no_fog()
    {
        using var town = Town.Start(drifters: 0);
        // The distances stand close to the limits: 249 is scouted, 300 only confirmed, and 376 is
        // just past the 375 that a town sees without a watchtower.
        LandmarkSpawner[] places =
        [
            town.Landmark("ship_wreck", (249, 0)), town.Landmark("factory", (-300, 0)), town.Landmark("lighthouse", (0, 376)),
            town.Landmark("ship_wreck", (0, 1800)),
        ];
        town.OpenChart();

        Assert.Equal(
            [ScoutingState.Scouted, ScoutingState.Confirmed, ScoutingState.None, ScoutingState.None],
            places.Select(place => place.ScoutingState));
        // The lighthouse has its disc in the town's view, and that says how far away it is.
        Assert.Equal(
            [true, true, true, false],
            places.Select(place => town.Chart.TryReturnPointOfInterest(out var piece, place) && piece.IsActive));

        // The lighthouse was still unscouted. The place that is checked lies more than 4000 from
        // it, so only the region as a whole can have cleared the fog there.
        places[2].Region!.Scout(null, scoutNeighbors: false);
        Assert.Equal(0, town.FogAt(new(3000, 0, -3000)));
    }

    [Fact]
    public void The_chart_keeps_a_landmark_that_was_in_sight_before_a_voyage_and_a_load()
    {
        using var town = Town.Start(drifters: 0);
        town.Landmark("ship_wreck", (0, 600));
        // The voyage is only announced, not sailed. Its end is 1300 along minus z, so the wreck at
        // z 600 goes from 600 to 1900 away.
        MovementEvent.DispatchTownheartMove(
            town.Position, town.Position - Vector3.UnitZ * 1300, Quaternion.Identity, Quaternion.Identity, 1300);
        town.SaveAndLoad();
        town.OpenChart();

        var piece = Assert.Single(town.Chart.GetAllInChildren<WorldMapLandmark>(includeInactive: true));
        // The piece has to do without its landmark, which no longer exists after the load, and
        // must still be shown.
        Assert.Equal((true, false), (piece.IsActive, piece.LandmarkBehaviour.Landmark.Exists()));
    }

    [Fact]
    public void A_landmark_gets_one_piece_however_often_it_is_announced()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (200, 0));
        // Announces the same wreck again. Hidden pieces are counted too, so a duplicate can't pass
        // by being inactive.
        LandmarkNotificationEvent.Spawned(wreck);
        Assert.Single(town.Chart.GetAllInChildren<WorldMapLandmark>(includeInactive: true));

        wreck.Dispose();
        // The radius is given squared, so 100 * 100 asks for 100 around the wreck. Its position
        // must still be readable after Dispose.
        Assert.False(town.Chart.HasLandmarkInSquareRadius(wreck.WorldPosition2D, 100 * 100));
    }

    [Fact]
    public void A_bearing_has_one_needle_that_points_to_it_also_after_a_load()
    {
        using var town = Town.Start(drifters: 0);
        var raft = town.Landmark("castaway_raft", (1800, 0));
        raft.SetBearingActive(true);
        // The second call must change nothing: a bearing that is already active isn't counted
        // twice.
        raft.SetBearingActive(true);
        Assert.Equal(1, WorldMapCompass.ReturnBearingCount(WorldMapScoutingId.Drifter));

        town.SaveAndLoad();
        town.OpenChart();
        var needle = Assert.Single(Scenes.FindAll<WorldMapCompassBearing>());
        // Forward has length 1, so an X of 1 means that the needle points straight along x, where
        // the raft lies.
        Assert.Equal(1, needle.Transform.Forward.X, 0.01f);
        Assert.Equal("1800 m", needle.GetInChildren<Label>()!.Text);

        // The variable raft dates from before the load, so the landmark is taken from the town
        // again.
        town.Landmarks[0].SetBearingActive(false);
        Assert.Empty(Scenes.FindAll<WorldMapCompassBearing>());
    }

    [Fact]
    public void Of_two_needles_that_point_the_same_way_the_farther_stands_behind()
    {
        using var town = Town.Start(drifters: 0);
        // Seen from the town, the first two are about 2 degrees apart and the third is at a right
        // angle to them. Only one needle has to step back, and it must be the one at 1800, not the
        // one at 900.
        foreach (var place in new[] { (1800, 60), (900, 0), (0, 900) })
            town.Landmark("castaway_raft", place).SetBearingActive(true);
        town.OpenChart();
        town.Run(0.2f);
        var behind = Assert.Single(Scenes.FindAll<WorldMapCompassBearing>(), needle => needle.Row > 0);
        Assert.Equal(1800, behind.Target.WorldPosition.X, 1f);
    }

    [Fact]
    public void A_needle_that_gives_way_to_one_doesnt_cover_another()
    {
        using var town = Town.Start(drifters: 0);
        // As distance and angle these are 900 at 0 degrees, 1100 at 14, 1300 at 32 and 1500 at 29.
        // The second gives way to the first and takes row 1. The fourth gives way to the third,
        // but in row 1 it would cover the second, 15 degrees off, so it goes on to row 2.
        foreach (var place in new[] { (900, 0), (1067, 266), (1102, 689), (1312, 727) })
            town.Landmark("castaway_raft", place).SetBearingActive(true);
        town.OpenChart();
        town.Run(0.2f);
        // Sorted from near to far, so that the expected rows stand in the order in which the
        // places are listed above.
        var needles = Scenes.FindAll<WorldMapCompassBearing>().OrderBy(needle => needle.Target.WorldPosition.Length());
        Assert.Equal([0, 1, 0, 2], needles.Select(needle => needle.Row));
    }

    [Fact]
    public void A_click_on_a_needles_sign_plans_a_course_to_its_place()
    {
        using var town = Town.Start(drifters: 0);
        var raft = town.Landmark("castaway_raft", (900, 0));
        raft.SetBearingActive(true);
        town.OpenChart();
        var sign = Scenes.FindFirst<WorldMapCompassBearing>()!.GetInChildren<WorldMapHoverNote>()!.Transform.Position;
        var fromTown = sign - town.Chart.Townheart.Position;
        // The sign hangs at most 400 from the town's piece, the raft at 900. Reaching the raft
        // therefore proves that the click meant the sign's target and not the water under it.
        Assert.InRange(fromTown.X, 50, 400);
        town.ClickOnChart(fromTown.X, fromTown.Z);
        town.SetSail();
        town.Arrive();
        Assert.True(town.Chart.Townheart.Position.IsInRange(raft.WorldPosition, GameplaySettings.ReturnSwimmingRadius()));
    }

    [Fact]
    public void A_click_on_a_landmarks_sign_leads_there_though_it_hangs_over_the_water_behind()
    {
        using var town = Town.Start(drifters: 0);
        var raft = town.Landmark("castaway_raft", (500, 0));
        raft.SetBearingActive(true);
        town.OpenChart();
        var view = town.Chart.WorldCameraController;
        view.ZoomController.SetZoom(1, overwriteDesiredZoom: true);
        town.Run(1);
        var sign = Scenes.FindFirst<WorldMapScoutableLandmark>()!.SceneObject.Find("Bearing/Plate/Disc")!;
        var onScreen = view.Camera.WorldToScreen(sign.Transform.Position).AsVector2();
        // Follows the line of sight through the disc down to the water. ClickOnChart takes an
        // offset on the water and turns it back into a screen point, so the mouse lands on the
        // disc.
        Assert.True(view.Camera.ScreenToRay(onScreen).HitsHeight(0, out var water));
        var fromTown = water - town.Chart.Townheart.Position;
        town.ClickOnChart(fromTown.X, fromTown.Z);
        town.SetSail();
        town.Arrive();
        Assert.True(town.Chart.Townheart.Position.IsInRange(raft.WorldPosition, GameplaySettings.ReturnSwimmingRadius()));
    }

    [Fact]
    public void A_needle_to_a_place_far_astern_is_gone()
    {
        using var town = Town.Start(drifters: 0);
        // Both rafts lie in the same direction, so distance alone decides which needle is shown.
        foreach (var place in new[] { (-2600, 0), (-900, 0) }) town.Landmark("castaway_raft", place).SetBearingActive(true);
        town.OpenChart();
        town.Run(0.2f);
        var shown = Assert.Single(Scenes.FindAll<WorldMapCompassBearing>(), needle => needle.IsShown);
        Assert.Equal(-900, shown.Target.WorldPosition.X, 1f);
    }

    [Fact]
    public void Reveals_open_the_chart_play_one_after_the_other_and_hold_the_town_until_the_last_is_over()
    {
        using var town = Town.Start(drifters: 0);
        var (capsule, wreck) = (town.Landmark("capsule", (2000, 0)), town.Landmark("ship_wreck", (0, 2000)));
        RevealSpawnerEvent.Dispatch(capsule, 1, openMapIfInactive: true);
        // The second reveal is sent only once the first is running, so it has to wait its turn.
        town.RunUntil(() => town.Chart.IsRevealing, 2);
        RevealSpawnerEvent.Dispatch(wreck, 1, openMapIfInactive: true);

        town.RunUntil(() => capsule.ScoutingState, reaches: ScoutingState.Scouted, 10);
        // At the moment the first place is scouted the second must be untouched; reveals that ran
        // side by side would fail here.
        Assert.Equal(ScoutingState.None, wreck.ScoutingState);
        town.RunUntil(() => town.Chart.WorldCameraController.Transform.Position.IsInRange(wreck.WorldPosition, 1), 10);
        Assert.True(town.Chart.IsTownMovementBlocked && !town.Chart.CanBeClosed());
        Assert.Equal(0, town.FogAt(wreck.WorldPosition));

        town.RunUntil(() => !town.Chart.IsTownMovementBlocked, 10);
        // CloseChart asserts that the chart really closes, which shows that the hold is over.
        town.CloseChart();
    }

    [Fact]
    public void A_classic_town_that_leaves_its_waters_comes_at_no_cost_to_a_new_sea_like_the_first()
    {
        using var town = Town.Start(drifters: 0, world: "classic_world", weather: true);
        var first = Describe();
        // Each call adds a tile and returns its name, so this moves the story two tiles on. After
        // the passage the names must begin with orchard_coast again.
        Assert.Equal("orchard_coast drowned_city", $"{StoryHands.AddTile()} {StoryHands.AddTile()}");
        town.Shift(9000);
        town.SaveAndLoad();
        town.OpenChart();
        town.Steer(2, Key.Up);
        // Taken after steering, when energy is spent and a distance is on the day's report, so a
        // passage that charges for itself or resets either value shows up.
        var (energy, sailed) = (town.Energy, Sailed());
        Assert.True(sailed > 0);

        LeaveTheseWaters(town);

        Assert.Equal((first, energy, sailed), (Describe(), town.Energy, Sailed()));
        // The chart must have rebuilt its tiles for the new sea, in the world's own order.
        Assert.Equal(GameManager.WorldManager!.World!.Tiles, town.Chart.Tiles.Select(tile => tile.WorldTile));
        town.SaveAndLoad();
        Assert.Equal((first, "orchard_coast"), (Describe(), StoryHands.AddTile()));

        static string Describe()
        {
            // Puts tiles, rescue places and weather into one text, so that two seas are compared
            // at once and a failure shows where they differ.
            var forecast = WeatherManager.Instance!.Terraformers.Select(zone => zone.Weather.AssetName);
            var tiles = GameManager.WorldManager!.World!.Tiles;
            return $"{string.Join(", ", tiles)}: {PlacesToRescue} places where somebody waits, {string.Join(", ", forecast)}";
        }

        // Reads the report of the current day only, so both readings must fall on the same day.
        static float Sailed() => GameManager.TimeManager!.CurrentDay!.Report.TravelledDistance;
    }

    [Fact]
    public void A_town_without_a_story_that_once_sailed_into_the_storys_sea_finds_people_ahead_and_a_way_out()
    {
        using var town = Town.Start(drifters: 0, world: "story_world");
        Assert.Equal(0, PlacesToRescue);
        town.SaveAndLoad();
        StoryHands.AddTile();
        Assert.NotEqual(0, PlacesToRescue);

        // The second round starts from a new sea that has itself been saved and loaded, so the way
        // out has to work there too.
        for (var sea = 0; sea < 2; sea++)
        {
            town.OpenChart();
            LeaveTheseWaters(town);
            Assert.NotEqual(0, PlacesToRescue);
            town.SaveAndLoad();
        }
    }

    /// <summary>
    /// Counted afresh at each use. A landmark counts only if its behaviour has actions and a rescue
    /// is among them.
    /// </summary>
    static int PlacesToRescue => GameManager.WorldManager!.World!.AllLandmarks
        .Count(place => place.LandmarkBehaviour is ActionsBehaviour actions && actions.ReturnHasAction<LandmarkActionRescue>());

    static void LeaveTheseWaters(Town town)
    {
        // The chart must be open already. The click brings up a question, which needs a moment
        // before "Set sail" can be clicked.
        town.Game.Click(Scenes.FindFirst<MoveRegionTooltipButton>()!);
        town.Run(0.5f);
        town.Game.Click("Set sail");
        // Waits for both, the closed chart and the end of loading, so that callers find the new
        // sea complete.
        town.RunUntil(() => !town.Chart.IsOpen && !LoadingScreen.IsLoading, 10);
    }
}
