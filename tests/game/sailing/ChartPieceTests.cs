using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ChartPieceTests
{
    const string StagedPiece = """
        Template map_staged:
          base: map_patch
          WorldMapWrackle: { reveal: / }
          WorldMapDirectorReveal: { director: /, switches: [{ target: /Content/Sign, postRevealActive: true }] }
          Timeline:
            steps: [{ kind: MarkStep, at: 1, name: ClearFogOfWar }, { kind: SwitchStep, at: 2, target: /Content/Sign }]
        """;

    static WorldMapPointOfInterest PieceOf(Town town, ISpawner place) =>
        town.Chart.TryReturnPointOfInterest(out var piece, place) ? piece : throw new InvalidOperationException("No piece");

    [Theory]
    [InlineData("map_dropped_stores")]
    [InlineData("map_staged")]
    public void A_patch_stays_hidden_until_its_reveal_has_played_also_while_time_stands(string piece)
    {
        using var town = Town.Start(drifters: 0, content: StagedPiece);
        Assets.Get<PointOfInterestProperties>("dropped_stores").MapPrefab = Assets.Get<Template>(
            piece).Root.Get<WorldMapWrackle>();
        var patch = town.Patch("dropped_stores", (1500, 0));
        MapEvent.DispatchPointOfInterestSpawned(patch.WorldTile!, patch);
        var sign = PieceOf(town, patch).SceneObject.Find("Content/Sign")!;
        GameSpeedManager.ToggleGameSpeedZero();

        RevealSpawnerEvent.Dispatch(patch, 0, openMapIfInactive: true);
        town.RunUntil(() => PieceOf(town, patch).IsActive, 10);
        Assert.Equal((false, 1), (sign.ActiveInHierarchy, town.FogAt(patch.WorldPosition)));

        town.RunUntil(() => !town.Chart.IsRevealing, 20);
        town.CloseChart();
        town.OpenChart();
        Assert.Equal((true, 0), (sign.ActiveInHierarchy, town.FogAt(patch.WorldPosition)));
    }

    [Fact]
    public void The_chart_has_no_key_for_the_quests_of_a_game_without_any()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.Game.Tap(Key.L);
        town.Run(0.5f);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.QuestLogPanel));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_chart_tells_east_from_west_as_far_out_as_it_zooms(float zoom)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        var view = town.Chart.WorldCameraController;
        view.ZoomController.DesiredZoomLevel = zoom;
        town.Run(3);
        float AcrossScreen(string letter) => view.Camera.WorldToScreen(Scenes.FindAll<WorldMapCameraRotationMatcher>()
            .Single(sign => sign.SceneObject.Name == letter).Transform.Position).X;
        Assert.InRange(AcrossScreen("East") - AcrossScreen("West"), 70, 1000);
    }

    [Fact]
    public void What_the_town_lies_on_looks_out_beside_its_piece()
    {
        using var town = Town.Start(drifters: 0);
        var (beneath, apart) = (town.Patch("herring_shoal", (3, 0)), town.Patch("bream_shoal", (200, 0)));
        foreach (var shoal in new[] { beneath, apart }) MapEvent.DispatchPointOfInterestSpawned(shoal.WorldTile!, shoal);
        town.OpenChart();
        town.Run(1);
        var heart = town.Chart.Townheart;
        Assert.True(DistanceOfSign(beneath) > heart.PieceRadius);
        Assert.Equal(200, DistanceOfSign(apart), 1f);

        float DistanceOfSign(ISpawner shoal) =>
            Vector3.Distance(PieceOf(town, shoal).SceneObject.Find("Content/Sign")!.Transform.Position, heart.Position);
    }

    [Fact]
    public void Clicks_while_the_chart_shows_a_place_plan_no_course()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (900, 0));
        RevealSpawnerEvent.Dispatch(wreck, 1, openMapIfInactive: true);
        town.RunUntil(() => town.Chart.IsRevealing, 5);
        town.PointOnChart(100, 0);
        Assert.Equal(["Chart_BeingShown"], Scenes.FindAll<MapUIInteractable>()
            .Where(button => !button.IsInteractable).Select(button => button.NonInteractableTooltipMessage.Term).Distinct());
        foreach (var key in new[] { Key.M, Key.B })
        {
            town.Game.Tap(key);
            var answer = Scenes.FindFirst<TooltipButtonTooltip>()!.GetInChildren<Label>()!.Text;
            Assert.Equal(new TermRef("Chart_BeingShown").Text, answer);
        }
        while (town.Chart.IsRevealing) Click();
        Click();
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
        town.Run(1);
        Click();
        Assert.Single(Scenes.FindAll<MovementEventButton>());

        void Click()
        {
            Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
            Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
            town.Run(0.1f);
        }
    }

    [Fact]
    public void A_lookout_is_first_a_rumour_then_a_piece_that_says_its_name_under_the_pointer()
    {
        using var town = Town.Start(drifters: 0);
        var (tower, wreck) = (town.Landmark("OldChurch_StartTile", (450, 0)), town.Landmark("ship_wreck", (-450, 0)));
        foreach (var place in new[] { tower, wreck }) place.SetScoutingState(ScoutingState.Rumored);
        town.OpenChart();
        town.Run(1);
        Assert.Equal((true, false), (IsRumoured(tower), IsRumoured(wreck)));
        town.PointOnChart(450, 0);
        Assert.False(IsNamed());

        tower.SetScoutingState(ScoutingState.Confirmed);
        town.Run(1);
        Assert.Equal((false, true), (IsRumoured(tower), IsNamed()));
        town.PointOnChart(0, 0);
        Assert.False(IsNamed());

        bool IsRumoured(LandmarkSpawner place) => PieceOf(town, place).Transform.Parent!.SceneObject.Find("Rumour/Plate/Disc")
            is { ActiveInHierarchy: true, Transform.LocalScale.X: > 0.5f };

        bool IsNamed() =>
            PieceOf(town, tower).GetAllInChildren<Label>().Exists(label => label.Text == tower.LandmarkBehaviour!.Name);
    }

    [Fact]
    public void Beside_an_obstacle_the_town_arrives_as_far_from_the_landmark_as_it_lay_from_its_piece()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (600, 0));
        var piece = (WorldMapLandmark)PieceOf(town, wreck);
        town.OpenChart();
        town.Chart.Obstacles.Add(new LandmarkMapObstacle(piece, wreck.WorldPosition2D, 50));
        town.Steer(1, Key.Up);
        var berth = wreck.WorldPosition2D - new Vector2(GameplaySettings.ReturnSwimmingRadius() - 5, 0);
        town.Chart.Townheart.Teleport(berth.Vector3TopDown(0), Quaternion.Identity);
        var gap = Vector2.Distance(piece.ReturnClosestMapPosition(berth), berth);
        town.CloseChart();

        Assert.Equal(piece.Outline.Bounds.Min.X - gap, town.Position.X, 0.5f);
    }

    [Theory]
    [InlineData("boat_marker", -280)]
    [InlineData("swimming_marker", -130)]
    public void The_sign_of_a_buoy_that_the_town_leaves_behind_says_that_its_work_ends(string kind, float x)
    {
        using var town = Town.Start(drifters: 0);
        town.Float("driftwood 5", (x, 10));
        town.Mark((x, 10), kind);
        town.OpenChart();
        var sign = Scenes.FindFirst<WorldMapMarker>()!;
        Assert.False(SaysWhy());

        town.Chart.Townheart.Teleport(town.Position + 40 * Vector3.UnitX, Quaternion.Identity);
        Assert.True(SaysWhy());

        bool SaysWhy()
        {
            Devices.Post(new MouseMoved(sign.RectTransform.ScreenRect.Center, Vector2.One));
            town.Run(0.1f);
            return sign.GetInChildren<Label>().Exists();
        }
    }

    [Fact]
    public void The_sign_of_a_buoy_makes_way_for_the_name_of_whatever_is_pointed_at()
    {
        using var town = Town.Start(drifters: 0);
        var (raft, wreck) = (town.Landmark("castaway_raft", (900, 0)), town.Landmark("ship_wreck", (0, 200)));
        raft.SetBearingActive(true);
        wreck.SetScoutingState(ScoutingState.Scouted);
        var buoy = new FakeBuoy();
        WorldMapManager.InstantiateMarker(buoy);
        town.OpenChart();
        town.Run(1);
        var sign = Scenes.FindFirst<WorldMapMarker>()!.Get<CanvasGroup>()!;
        var needle = Scenes.FindFirst<WorldMapCompassBearing>()!.GetInChildren<WorldMapHoverNote>()!;
        foreach (var (spawner, place) in new[] { (raft, needle.Transform.Position), (wreck, wreck.WorldPosition) })
        {
            PointAt(place);
            var label = Scenes.FindAll<Label>().Single(label => label.PlainText == spawner.BearingName);
            buoy.LocalPosition = label.Transform.Position - town.Position;
            PointAt(place);
            Assert.Equal(0, sign.Alpha);
            PointAt(new(-100, 0, -100));
            Assert.Equal(1, sign.Alpha);
        }

        void PointAt(Vector3 place)
        {
            var fromTown = place - town.Chart.Townheart.Position;
            town.PointOnChart(fromTown.X, fromTown.Z);
            town.Run(0.2f);
        }
    }

    [Theory]
    [InlineData(-20, 0)]
    [InlineData(10, -10)]
    [InlineData(0, 10)]
    public void The_sign_of_a_buoy_covers_no_digit_of_a_distance(float right, float up)
    {
        using var town = Town.Start(drifters: 0);
        town.Landmark("castaway_raft", (900, 0)).SetBearingActive(true);
        var buoy = new FakeBuoy();
        WorldMapManager.InstantiateMarker(buoy);
        town.OpenChart();
        town.Run(1);
        var (view, sign) = (town.Chart.WorldCameraController, Scenes.FindFirst<WorldMapMarker>()!.RectTransform);
        var distance = Scenes.FindAll<Label>().Single(label => label.PlainText == "900 m").RectTransform;
        var place = view.ReturnScreenArea(distance).Center + new Vector2(right, up) - sign.ScreenRect.Size / 2;
        Assert.True(view.Camera.ScreenToRay(place).HitsHeight(0, out var onWater));
        buoy.LocalPosition = onWater - town.Position;
        town.Run(0.2f);
        Assert.False(sign.ScreenRect.Grow(-0.5f).Overlaps(view.ReturnScreenArea(distance)));
        Assert.True(Vector2.Distance(sign.ScreenRect.Center, place) < 80);
    }

    [Fact]
    public void The_costs_along_a_course_cover_no_distance()
    {
        using var town = Town.Start(drifters: 0);
        town.Landmark("castaway_raft", (900, 0)).SetBearingActive(true);
        town.OpenChart();
        town.Run(1);
        for (var z = -120; z <= 60; z += 20)
        {
            town.ClickOnChart(600, z);
            town.Run(0.2f);
            var figures = town.Chart.ShownFigures.ToList();
            var areas = figures.ConvertAll(town.Chart.WorldCameraController.ReturnScreenArea);
            Assert.True(areas.Count > 1);
            Assert.DoesNotContain(areas.Skip(1), cost => cost.Overlaps(areas[0]));
        }
    }

    [Fact]
    public void The_sign_of_a_buoy_stays_while_the_player_points_at_what_was_a_rumour_before()
    {
        using var town = Town.Start(drifters: 0);
        WorldMapManager.InstantiateMarker(new FakeBuoy { LocalPosition = new(-400, 0, 0) });
        var tower = town.Landmark("clock_tower", (450, 0));
        tower.SetScoutingState(ScoutingState.Rumored);
        town.OpenChart();
        tower.SetScoutingState(ScoutingState.Scouted);
        town.Run(3);
        town.PointOnChart(450, 0);
        town.Run(0.2f);
        Assert.Equal(1, Scenes.FindFirst<WorldMapMarker>()!.Get<CanvasGroup>()!.Alpha);
    }

    sealed class FakeBuoy : IWorldMapMarkerTarget
    {
        public Vector3 LocalPosition { get; set; }
        public Sprite? Icon => null;
        public string Title => "Buoy";
    }

    [Theory]
    [InlineData(0, 900)]
    [InlineData(900, 0)]
    [InlineData(0, -900)]
    [InlineData(-900, -900)]
    [InlineData(900, -900)]
    public void Near_the_town_the_sign_that_shows_the_way_stays_in_sight(float x, float z)
    {
        using var town = Town.Start(drifters: 0);
        town.Landmark("castaway_raft", (x, z)).SetBearingActive(true);
        town.OpenChart();
        var view = town.Chart.WorldCameraController;
        view.ZoomController.SetZoom(0, overwriteDesiredZoom: true);
        town.Run(1);
        var needle = Scenes.FindFirst<WorldMapCompassBearing>()!;
        var (sign, arrow) = (OnScreen(needle.GetInChildren<WorldMapHoverNote>()!), OnScreen(needle.GetInChildren<ModelView>()!));
        var height = view.Camera.PixelSize.Y;
        Assert.InRange(sign.Y, 0.13f * height, 0.87f * height);
        var hints = GameManager.UIManager!.WorldMapCanvas!.Hints.RectTransform.ScreenRect;
        Assert.True(hints.Width > 100);
        Assert.False(hints.Contains(arrow));

        Vector2 OnScreen(Component part) => view.Camera.WorldToScreen(part.Transform.Position).AsVector2();
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void At_the_edge_of_the_screen_a_landmarks_name_is_shown_whole(int side)
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (0, 200));
        town.OpenChart();
        var view = town.Chart.WorldCameraController;
        var width = view.Camera.PixelSize.X;
        view.SetRelativePosition(new(-side * 0.48f * width * view.UnitsPerPixel, 0, 200));
        town.Run(1);
        town.PointOnChart(0, 200);
        town.Run(0.3f);

        var note = Scenes.FindAll<WorldMapNote>().Single(shown => shown.Name == "Name").RectTransform;
        var ends = new[] { note.Rect.Min, note.Rect.Max }
            .Select(corner => view.Camera.WorldToScreen(note.ToWorld(new(corner, 0))).X).ToList();
        Assert.True(ends[0] >= 0 && ends[1] <= width, $"{wreck.BearingName} from {ends[0]} to {ends[1]} of {width}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_landmark_right_at_a_board_has_its_name_where_it_can_be_read(bool isBeside)
    {
        using var town = Town.Start(drifters: 0);
        town.Landmark("ship_wreck", (0, 200));
        town.OpenChart();
        var view = town.Chart.WorldCameraController;
        var forecast = (RectTransform)Scenes.FindFirst<WorldMapCanvas>()!.SceneObject.Find("Forecast")!.Transform;
        if (isBeside) Ui.AddPart(forecast.SceneObject, "Long").SizeDelta = new(0, 400);
        town.Run(0.1f);
        var board = forecast.ScreenRect;
        Vector2 spot = isBeside ? new(board.Min.X - 20, board.Center.Y) : new(board.Center.X, board.Min.Y - 40);
        Assert.True(view.Camera.ScreenToRay(spot).HitsHeight(0, out var place));
        view.SetRelativePosition(new Vector3(0, 0, 200) + town.Chart.Townheart.Position - place);
        town.Run(1);
        town.PointOnChart(0, 200);
        town.Run(0.3f);

        var note = Scenes.FindAll<WorldMapNote>().Single(shown => shown.Name == "Name").RectTransform;
        var ends = new[] { note.Rect.Min, note.Rect.Max }
            .Select(corner => view.Camera.WorldToScreen(note.ToWorld(new(corner, 0))).AsVector2()).ToList();
        Assert.False(Rect.Between(ends[0], ends[1]).Overlaps(board), $"The name from {ends[0]} to {ends[1]} lies under {board}");
    }

    [Fact]
    public void Whoever_steers_a_boat_is_on_the_chart_until_he_is_back()
    {
        using var town = Town.Start(drifters: 2);
        town.Boat();
        town.OpenChart();
        town.Float("driftwood 1", (100, 0));
        town.Mark((100, 0), "boat_marker");
        town.RunUntil(() => town.Drifters.Any(IsFarOut));
        var sailor = town.Drifters.Single(IsFarOut);

        var piece = Assert.Single(Scenes.FindAll<WorldMapDrifter>());
        Assert.Contains(piece.GetAllInChildren<Label>(includeInactive: true),
            label => label.Text == $"{sailor.Name}, one of us: comes home wherever we sail");
        Assert.Equal(town.Position.X + sailor.Transform.Position.X, piece.Transform.Position.X, 2f);
        town.PointOnChart(piece.Transform.Position.X - town.Position.X, piece.Transform.Position.Z - town.Position.Z);
        town.ZoomIntoChart();
        Assert.InRange((CameraController.Instance!.Transform.Position - sailor.Transform.Position).Leveled().Length(), 0, 15);
        town.OpenChart();

        // The town sails on without him.
        var view = town.Chart.WorldCameraController;
        town.Chart.Townheart.Teleport(town.Position - 400 * Vector3.UnitX, Quaternion.Identity);
        town.Chart.LookAt(piece.Transform.Position);
        town.Run(1);
        var face = (RectTransform)piece.SceneObject.Find("Sign/Plate/Face")!.Transform;
        Devices.Post(new MouseMoved(view.ReturnScreenArea(face).Center, Vector2.One));
        town.Run(0.1f);
        Assert.Contains(Scenes.FindAll<Label>(),
            label => label.Text == $"{sailor.Name}, one of us: comes home when the chart closes");
        town.RunUntil(() => !piece.IsActiveAndEnabled);

        static bool IsFarOut(Agent drifter) => drifter.Transform.Position.X > 60;
    }

    [Fact]
    public void The_ring_of_the_buoys_reach_widens_with_the_first_boat()
    {
        using var town = Town.Start(drifters: 0, content:
            "Template ring: { LineRenderer: {}, PlayRadiusVisualizer: { radiusType: MarkerRadius } }");
        var ring = Assets.Get<Template>("ring").Root.Instantiate().Get<LineRenderer>()!;
        town.Run(0.1f);
        Assert.Equal(GameplaySettings.ReturnSwimmingRadius(), ring.Points[0].X);
        town.Boat();
        Assert.Equal(GameplaySettings.ReturnInteractionRadius(), ring.Points[0].X);
    }

    [Fact]
    public void A_buoy_is_marked_on_the_chart_after_a_load()
    {
        using var town = Town.Start(drifters: 0);
        town.Patch("wood_drift", (60, 0));
        town.Mark((60, 0));

        town.SaveAndLoad();
        town.OpenChart();

        Assert.IsType<SwimmingMarker>(Assert.Single(WorldMapManager.MarkerTargets));
    }
}
