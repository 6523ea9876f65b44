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
    [InlineData("boat_marker", -280, false)]
    [InlineData("swimming_marker", -130, false)]
    [InlineData("swimming_marker", -130, true)]
    public void The_sign_of_a_buoy_that_the_town_or_its_planned_course_leaves_behind_says_that_its_work_ends(
        string kind, float x, bool isPlanned)
    {
        using var town = Town.Start(drifters: 0);
        town.Float("driftwood 5", (x, 10));
        town.Mark((x, 10), kind);
        town.OpenChart();
        var sign = Scenes.FindFirst<WorldMapMarker>()!;
        Assert.False(SaysWhy());

        if (isPlanned) town.ClickOnChart(60, 0);
        else town.Chart.Townheart.Teleport(town.Position + 40 * Vector3.UnitX, Quaternion.Identity);
        Assert.True(SaysWhy());

        bool SaysWhy()
        {
            Devices.Post(new MouseMoved(sign.RectTransform.ScreenRect.Center, Vector2.One));
            town.Run(0.1f);
            return sign.GetInChildren<Label>().Exists();
        }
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

        // The town sails on without him.
        town.Chart.Townheart.Teleport(town.Position - 400 * Vector3.UnitX, Quaternion.Identity);
        town.Chart.LookAt(piece.Transform.Position);
        town.Run(1);
        var face = (RectTransform)piece.SceneObject.Find("Sign/Plate/Face")!.Transform;
        Devices.Post(new MouseMoved(town.Chart.AreaOf(face).Center, Vector2.One));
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
