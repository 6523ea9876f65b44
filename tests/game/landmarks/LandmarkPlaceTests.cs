using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class LandmarkPlaceTests
{
    const string Scattered = """
        ActionsBehaviour scattered: { actions: [salvage, reveal_map, reveal_map], landmarkPrefab: scattered }
        Template scattered:
          GeneratedLandmark:
            physicsProperties: landmark_physics
            projectTarget: /
            selectionCircle: /Circle
            itemOverrides: [planks 40]
            interactableGenerationData: [{ spawnPoints: [/A, /B, /C, /D, /E], interactables: [varied], minimumSpawnCount: 2 }]
          Obstacle: { targetGraphType: WaterSurface, polygon: { vertices: [/A, /B, /C] } }
          /Circle: { LandmarkSelectionCircle: {} }
          /A: { position: 4 0 0 }
          /B: { position: 0 0 4 }
          /C: { position: -4 0 -4 }
          /D: { position: 1 0 0 }
          /E: { position: 0 0 1 }
        Template varied: { base: timber_heap, LandmarkSalvageable: { composition: [planks 3], variations: [rubble, junk] } }
        Template rubble: { base: stone_heap, LandmarkSalvageable: { composition: [bricks 2] } }
        Template junk: { base: goods_heap, LandmarkSalvageable: { composition: [scrap 5] } }
        """;

    static ActionsBehaviour Kind(string id) => Assets.Get<ActionsBehaviour>(id);

    static IReadOnlyList<LandmarkNotification> Discs => Scenes.FindFirst<LandmarkNotificationManager>()!.Notifications;

    [Fact]
    public void A_landmark_and_its_disc_are_there_only_within_the_spawn_radius()
    {
        using var town = Town.Start(drifters: 1);
        var tower = town.Landmark("clock_tower", (1250, 0));
        Assert.Empty(Discs);
        town.Shift(1);
        Assert.Equal(LandmarkNotification.States.Notification, Assert.Single(Discs).State);
        town.Shift(1150);
        town.Tick(tower, "stone");
        Assert.Equal(LandmarkNotification.States.Working, Discs[0].State);

        town.SaveAndLoad();
        Assert.Equal(LandmarkNotification.States.Working, Assert.Single(Discs).State);
        town.Shift(-1200);
        Assert.Empty(Discs);
        Assert.Empty(WorldMapManager.MarkerTargets.OfType<ActionsBehaviour>());
    }

    [Fact]
    public void A_second_disc_that_is_pressed_while_the_view_flies_to_the_first_does_nothing()
    {
        using var town = Town.Start(drifters: 1);
        var (first, second) = (town.Landmark("clock_tower", (100, 0)), town.Landmark("ship_wreck", (-100, 0)));
        foreach (var place in new[] { first, second })
        {
            Discs.Single(disc => disc.LandmarkBehaviour == place.LandmarkBehaviour).FocusCameraOnLandmark();
            town.Run(0.3f);
        }
        town.Run(1);
        Assert.True(first.Behaviour().IsSelected());
        Assert.InRange(CameraController.Instance!.Transform.Position.X, 50, 150);
    }

    [Fact]
    public void The_window_of_a_landmark_that_the_town_has_sailed_away_from_is_closed_when_the_chart_is()
    {
        using var town = Town.Start(drifters: 1);
        var (near, left) = (town.Landmark("clock_tower", (300, 0)), town.Landmark("green_island", (0, -1000)));
        Assert.Equal((true, false), (StaysOpen(near, seconds: 1), StaysOpen(left, seconds: 10)));

        bool StaysOpen(LandmarkSpawner place, float seconds)
        {
            town.Open(place);
            town.OpenChart();
            town.Steer(seconds, Key.Up);
            town.CloseChart();
            return GameManager.UIManager!.IsPanelOpen(PanelID.LandmarkPanel);
        }
    }

    [Fact]
    public void The_discs_stand_nearest_first_and_tell_what_reaches_their_landmarks()
    {
        using var town = Town.Start(drifters: 1);
        town.Landmark("clock_tower", (600, 0));
        town.Landmark("lighthouse", (0, 100));
        town.Run(0.1f);
        Assert.Equal(["100 m away, near enough to swim.", "600 m away, out of reach. Sail closer."], Told());

        town.Shift(350);
        town.Run(0.1f);
        Assert.Equal(["250 m away, within reach of a boat.", "370 m away, out of reach. Sail closer."], Told());

        static IEnumerable<string> Told() =>
            Scenes.FindFirst<LandmarkNotificationManager>()!.GetAllInChildren<TextTooltip>()
                .Select(tip => tip.Text.Split('\n')[1]);
    }

    [Fact]
    public void The_panel_of_a_place_out_of_reach_shows_it_on_the_chart()
    {
        using var town = Town.Start(drifters: 1);
        var tower = town.Landmark("clock_tower", (600, 0));
        town.Run(0.1f);
        Discs[0].FocusCameraOnLandmark();
        town.Run(1);
        town.Game.Click("Show on the chart");
        town.Run(5);
        Assert.True(town.Chart.IsOpen);
        Assert.True(town.Chart.WorldCameraController.Transform.Position.IsInRangeXZ(tower.WorldPosition, 20));
    }

    [Fact]
    public void A_disc_says_at_once_that_its_landmark_is_too_far_to_swim()
    {
        using var town = Town.Start(drifters: 1);
        var lighthouse = town.Landmark("lighthouse", (200, 0)).Behaviour();
        town.Shift(lighthouse.Landmark!.Obstacle.Polygon.Bounds.Min.X - 149);
        town.Run(0.1f);
        var (disc, distance) = (Assert.Single(Discs), Assert.Single(Discs).Distance);
        Assert.Contains("near enough to swim", disc.GetInChildren<TextTooltip>()!.Text);

        town.Shift(-2);
        town.Run(0.1f);
        Assert.Equal(distance, disc.Distance);
        Assert.Contains("within reach of a boat", disc.GetInChildren<TextTooltip>()!.Text);
    }

    [Theory]
    [InlineData(297, true, true)]
    [InlineData(303, true, false)]
    [InlineData(147, false, true)]
    [InlineData(153, false, false)]
    public void The_chart_and_the_town_agree_on_whether_drifters_still_reach_a_place_from_where_the_town_has_sailed(
        float edge, bool hasBoat, bool isInReach)
    {
        using var town = Town.Start(drifters: 1);
        if (hasBoat) town.Boat();
        var wreck = town.Landmark("ship_wreck", (130, 0));
        town.Tick(wreck, "timber");
        town.OpenChart();
        town.Steer(1, Key.Up);
        var shore = wreck.Behaviour().Landmark!.Obstacle.Polygon.Bounds.Min.X;
        town.Chart.Townheart.Teleport(town.Position + new Vector3(shore - edge, 0, 0), Quaternion.Identity);
        var sign = Scenes.FindFirst<WorldMapMarker>()!;
        town.Chart.WorldCameraController.SetRelativePosition(new(edge, 0, 0));
        town.Run(1);
        Devices.Post(new MouseMoved(sign.RectTransform.ScreenRect.Center, Vector2.One));
        town.Run(0.1f);
        var isWarned = sign.GetInChildren<Label>().Exists();
        town.CloseChart();

        Assert.Equal((!isInReach, isInReach, edge < 300),
            (isWarned, wreck.Action<LandmarkActionSalvage>().HasProject, Assert.Single(Discs).IsInReach));
    }

    [Fact]
    public void While_a_talk_holds_time_a_raft_and_its_castaway_ride_the_waves_that_are_seen()
    {
        using var town = Town.Start(drifters: 1);
        var raft = town.Landmark("castaway_raft", (60, 0)).Behaviour().Landmark!;
        var castaway = raft.GetInChildren<LandmarkRescueable>()!.Agent!.DrifterRig.Transform;
        town.Run(2);
        var (start, heights) = (castaway.Position.Y - raft.Transform.Position.Y, new List<float>());
        GameSpeedManager.Pause();
        for (var frame = 0; frame < 600; frame++)
        {
            town.Game.Step();
            heights.Add(raft.Transform.Position.Y);
            Assert.Equal(start, castaway.Position.Y - raft.Transform.Position.Y, 0.05f);
        }
        Assert.True(heights.Max() - heights.Min() > 0.1f, "It doesn't bob");
    }

    [Fact]
    public void A_disc_and_the_chart_say_so_as_soon_as_nothing_is_left_to_do()
    {
        using var town = Town.Start(drifters: 1);
        Content.LoadText("ActionsBehaviour viewpoint: { actions: [reveal_map], landmarkPrefab: lighthouse }");
        var view = town.Landmark("viewpoint", (60, 0));
        town.Tick(view, view.Action<LandmarkActionRevealMap>());
        town.RunUntil(view.Behaviour().ReturnIsCompleted, 200);
        Assert.Contains("Nothing is left to do there.", Assert.Single(Discs).GetInChildren<TextTooltip>()!.Text);

        town.Shift(-600);
        town.OpenChart();
        Assert.DoesNotContain(Scenes.FindAll<Label>(), TellsIt);
        town.PointOnChart(660, 0);
        town.Run(0.3f);
        Assert.Single(Scenes.FindAll<Label>(), TellsIt);
        town.ClickOnChart(660, 0);
        town.Run(0.3f);
        Assert.Single(Scenes.FindAll<Label>(), TellsIt);

        static bool TellsIt(Label label) => label.PlainText.Contains("Nothing is left to do there", StringComparison.Ordinal);
    }

    [Fact]
    public void A_disc_stays_new_until_its_landmark_is_looked_at_and_never_becomes_new_again()
    {
        using var town = Town.Start(drifters: 1);
        town.Open(town.Landmark("clock_tower", (100, 0)));
        town.Landmark("lighthouse", (0, 100));
        Selector.DeselectAll();

        town.SaveAndLoad();
        Assert.Equal([false, true], town.Landmarks.Select(IsNew));
        town.Shift(-1300);
        Assert.Empty(Discs);
        town.SaveAndLoad();
        town.Shift(1300);
        Assert.Equal([false, true], town.Landmarks.Select(IsNew));

        static bool IsNew(LandmarkSpawner place) =>
            Discs.Single(disc => disc.LandmarkBehaviour == place.LandmarkBehaviour).State
            == LandmarkNotification.States.Notification;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_drifter_on_the_lookout_charts_the_region(bool byBoat)
    {
        using var town = Town.Start(drifters: 1);
        if (byBoat) town.Boat();
        var tower = town.Landmark("lighthouse", (60, 0));
        var lookout = tower.Behaviour().Landmark!.GetInChildren<LandmarkLookout>()!;
        town.Tick(tower, tower.Action<LandmarkActionRevealMap>());

        town.RunUntil(() => town.Drifters[0].DrifterRig.MeshAnimator.Animator.StateName, reaches: "LookOut", 200);
        town.RunUntil(() => tower.Action<LandmarkActionRevealMap>().IsCompleted, 200);
        Assert.True(tower.Region!.Flags.HasFlag(WorldRegionFlags.Scouted));
        Assert.True(town.Drifters[0].Transform.Position.IsInRange(lookout.Transform.Position, 1));
        town.SaveAndLoad();
        town.RunUntil(() => town.Drifters[0].Navigator.Terrain, reaches: Navigator.TerrainType.Construction);
        Assert.True(town.Landmarks[0].Action<LandmarkActionRevealMap>().IsCompleted);
    }

    [Fact]
    public void A_boat_sails_round_a_landmark_that_lies_in_its_way()
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        var between = town.Landmark("factory", (80, 0)).Behaviour().Landmark!.Obstacle.Polygon;
        var mast = town.Landmark("weather_mast", (160, 0));
        town.Tick(mast, "goods");
        town.RunUntil(() =>
        {
            Assert.False(between.ReturnPointIsOverlapping(boat.Transform.Position));
            return mast.Left("goods") < 8;
        }, 200);
    }

    [Fact]
    public void A_generated_landmark_keeps_its_parts_their_variations_and_each_action_its_own_state()
    {
        using var town = Town.Start(drifters: 1, content: Scattered);
        var place = town.Landmark("scattered", (80, 0));
        place.Behaviour().Actions[2].UseBoat = true;
        var first = Describe(place);
        Assert.InRange(first.Length, 2, 4);
        Assert.Equal(40,
            place.Behaviour().Landmark!.GetAllInChildren<LandmarkSalvageable>().Sum(heap => heap.ReturnCompositionCapacity()));

        town.Shift(2000);
        town.Shift(-2000);
        Assert.Equal(first, Describe(place));
        town.SaveAndLoad();
        Assert.Equal(first, Describe(town.Landmarks[0]));
        Assert.Equal([false, false, true], town.Landmarks[0].Behaviour().Actions.Select(action => action.UseBoat));

        static string[] Describe(LandmarkSpawner place) =>
        [
            .. place.Behaviour().Landmark!.GetAllInChildren<LandmarkSalvageable>().Select(heap =>
                $"{heap.Transform.Parent} {heap.Category} {heap.ReturnProgress()} {place.Left(heap.Category!.Name)}"),
        ];
    }

    [Fact]
    public void News_of_a_landmark_that_a_listener_raises_reaches_everybody_and_leaves_the_first_intact()
    {
        using var town = Town.Start(drifters: 1);
        var (first, second) = (town.Landmark("castaway_raft", (600, 0)), town.Landmark("green_island", (0, 600)));
        List<LandmarkSpawner?> heard = [];
        GameEventDispatcher.AddListener(GameEventType.LandmarkSpawned, _ => LandmarkNotificationEvent.Disposed(second));
        foreach (var type in new[] { GameEventType.LandmarkSpawned, GameEventType.LandmarkDisposed })
            GameEventDispatcher.AddListener(type, news => heard.Add(((LandmarkNotificationEvent)news!).LandmarkSpawner));
        LandmarkNotificationEvent.Spawned(first);
        Assert.Equal([second, first], heard);
    }

    [Fact]
    public void An_action_that_has_lost_its_work_takes_that_of_its_own_landmark_and_not_a_namesake_s()
    {
        using var town = Town.Start(drifters: 1);
        var (first, second) = (town.Landmark("ship_wreck", (80, 0)), town.Landmark("ship_wreck", (-80, 0)));
        town.Tick(first, "timber");
        town.Tick(second, "timber");
        var action = second.Action<LandmarkActionSalvage>();
        var work = action.Project;
        Town.Override(action, "<Project>k__BackingField", null);
        action.RestoreReferences(action.ReturnLandmarkActionPersistentData());
        Assert.Same(work, action.Project);
    }

    [Fact]
    public void A_bearing_survives_a_load_and_ends_for_good_when_the_landmark_is_selected()
    {
        using var town = Town.Start(drifters: 1);
        town.Landmark("castaway_raft", (600, 0)).SetScoutingState(ScoutingState.Rumored, setBearingActive: true);
        town.Landmark("green_island", (0, 600)).SetScoutingState(ScoutingState.Rumored, setBearingActive: true);
        town.SaveAndLoad();
        Assert.Equal([BearingFeatures.Compass | BearingFeatures.Marker, BearingFeatures.None],
            town.Landmarks.Select(place => place.BearingFeatures));

        town.Open(town.Landmarks[0]);
        town.SaveAndLoad();
        town.Landmarks[0].SetBearingActive(true);
        town.Landmarks[0].SetScoutingState(ScoutingState.Selected);
        Assert.Equal((BearingFeatures.Disabled, ScoutingState.Rumored),
            (town.Landmarks[0].BearingFeatures, town.Landmarks[0].ScoutingState));
    }

    [Fact]
    public void The_story_gets_the_free_place_nearest_to_the_wanted_distance_and_finds_it_again_after_a_load()
    {
        using var town = Town.Start(drifters: 1);
        foreach (var x in (float[])[1000, 1500, 2100, 1900]) town.Landmark(null, (x, 0));
        var (castaway, free) = (AgentDescriptor.CreateInstance(), town.Landmarks[1].GetPersistentReference());

        Assert.True(LandmarkPicker.Settings.Get(2000, 1000).SpawnDrifter(out var raft, castaway, null, Kind("castaway_raft")));
        Assert.True(LandmarkPicker.Settings.Get(1000, 1000).Spawn(out var wreck, Kind("ship_wreck")));
        Assert.Equal([town.Landmarks[2], town.Landmarks[1]], [raft, wreck]);

        town.SaveAndLoad();
        town.Shift(2000);
        Assert.True(free.TryGet(out var found));
        Assert.Same(town.Landmarks[1], found);
        Assert.Equal(castaway.Name, Assert.Single(town.Landmarks[2].Action<LandmarkActionRescue>().Rescueables).Label);
    }

    [Fact]
    public void Somebody_who_starts_to_wave_in_sight_of_the_town_is_seen_at_once()
    {
        using var town = Town.Start(drifters: 1);
        town.Shift(500, 100);
        town.Landmark(null, (400, 0));
        Assert.True(LandmarkPicker.Settings.Get(400, 200)
            .SpawnDrifter(out var raft, AgentDescriptor.CreateInstance(), null, Kind("castaway_raft")));
        town.Run(0.1f);

        Assert.True(raft.Behaviour().Landmark!.Transform.Position.IsInRangeXZ(new(400, 0, 0), 1));
        Assert.Single(Scenes.FindFirst<LandmarkNotificationManager>()!.Notifications);
    }

    [Fact]
    public void Nobody_is_placed_where_the_town_lies_or_where_its_course_ends()
    {
        using var town = Town.Start(drifters: 1);
        foreach (var x in (float[])[20, 610, 900, 1200]) town.Landmark(null, (x, 0));
        town.OpenChart();
        var course = new MapPath(new SimpleMapPathCalculator(), town.Chart.Obstacles, town.Chart.Townheart.Transform);
        course.CalculatePath(new(600, 0, 0));
        town.Chart.MoveTo(course);
        Assert.True(town.Chart.Townheart.IsMoving);

        Assert.Equal([900, 1200], [PlaceRaft(600), PlaceRaft(0)]);
        town.Chart.StopAllMovement();
        Assert.Equal(610, PlaceRaft(600));

        static float PlaceRaft(float distance) => LandmarkPicker.Settings.Get(distance, 0)
            .SpawnDrifter(out var raft, AgentDescriptor.CreateInstance(), null, Kind("castaway_raft")) ? raft.WorldPosition.X : 0;
    }

    [Theory]
    [InlineData(RegionLandmarkPicker.PickingMode.FirstInList, 0)]
    [InlineData(RegionLandmarkPicker.PickingMode.ClosestToTown, 1)]
    [InlineData(RegionLandmarkPicker.PickingMode.FurthestFromTown, 2)]
    [InlineData(RegionLandmarkPicker.PickingMode.FurthestEast, 3)]
    public void In_the_town_s_region_the_mode_chooses_and_nobody_is_put_where_he_cannot_wait(
        RegionLandmarkPicker.PickingMode mode, int expected)
    {
        using var town = Town.Start(drifters: 1);
        foreach (var x in (float[])[800, 400, -2000, 1500]) town.Landmark(null, (x, 0));
        var (picker, heard) = (new RegionLandmarkPicker.Region(), town.Listen(GameEventType.LandmarkSpawned));
        Town.Override(picker, "_pickingMode", mode);

        Assert.False(picker.SpawnDrifter(out _, AgentDescriptor.CreateInstance(), null, Kind("ship_wreck")));
        Assert.Empty(heard);
        Assert.True(picker.Spawn(out var place, Kind("ship_wreck")));
        Assert.Equal((expected, 1), (town.Landmarks.IndexOf(place), heard.Count));
    }

    [Fact]
    public void The_panel_of_a_landmark_without_actions_cannot_change_the_one_shown_before()
    {
        using var town = Town.Start(drifters: 1);
        town.Open(town.Landmark("ship_wreck", (60, 0)));
        var way = town.Open(town.Landmark("haven", (-160, 0))).GetInChildren<LandmarkPanelProjectButtons>(includeInactive: true)!;
        Assert.Equal((false, null), (way.SceneObject.ActiveSelf, way.LandmarkBehaviour));
    }

    [Theory]
    [InlineData("ship_wreck")]
    [InlineData("green_island")]
    [InlineData("clock_tower")]
    [InlineData("castaway_raft")]
    public void The_panel_asks_for_a_tick_until_something_is_ordered_there(string kind)
    {
        using var town = Town.Start(drifters: 1);
        var place = town.Landmark(kind, (90, 0));
        var panel = town.Open(place);
        bool Asks() => panel.GetAllInChildren<Label>().Exists(label => label.PlainText == "Tick what they should do.");
        Assert.True(Asks());
        panel.GetInChildren<LandmarkActionToggle>()!.OnSubmit(new());
        town.Run(0.1f);
        Assert.False(Asks());
    }

    [Fact]
    public void A_place_near_enough_to_swim_opens_for_swimmers_also_after_one_that_needs_a_boat()
    {
        using var town = Town.Start(drifters: 1);
        town.Open(town.Landmark("ship_wreck", (280, 0)));
        var near = town.Landmark("ship_wreck", (0, 130));
        var way = town.Open(near).GetInChildren<LandmarkPanelProjectButtons>()!;
        Assert.Equal((false, false), (near.Behaviour().UseBoat, way.TryReturnError(out _)));
    }

    [Fact]
    public void A_foul_place_soils_those_who_work_on_it_and_nobody_at_home()
    {
        using var town = Town.Start(drifters: 2,
            content: "Template foul: { base: ship_wreck, LandmarkPollution: { pollutionPerDay: 50 } }");
        Town.BuildFrom("ship_wreck", template: "foul");
        var place = town.Landmark("ship_wreck", (70, 0));
        place.Behaviour().SetAssignmentLimit(1);
        town.Tick(place, "timber");
        town.RunUntil(() => town.Stock("planks") > 0);
        Assert.Single(town.Drifters, drifter => drifter.Vitals.Pollution.Level > 0);
    }

    [Fact]
    public void A_chest_that_was_rummaged_through_lacks_the_same_things_after_a_load()
    {
        using var town = Town.Start(drifters: 0, content: """
            Template littered:
              base: ship_wreck
              /Chest: { base: landmark_spot, LandmarkScavengeable: { target: /Chest, composition: [rope 3] } }
            """);
        Town.BuildFrom("ship_wreck", template: "littered");
        town.Landmark("ship_wreck", (70, 0));
        // No action takes it up, so it has hidden itself.
        Chest().SceneObject.SetActive(true);
        Chest().InitializeInventory([new(Town.Kind("rope"), 1)]);
        town.SaveAndLoad();
        Assert.Equal(1, Chest().ReturnCompositionItems().Count(item => item.Properties == Town.Kind("rope")));

        static LandmarkScavengeable Chest() => Scenes.FindAll<LandmarkScavengeable>(includeInactive: true).Single();
    }
}
