using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>How the chart is opened and closed, and what the player sees of it and then of the town.</summary>
public sealed class ChartViewTests
{
    [Fact]
    public void Looking_at_the_chart_moves_nothing_and_costs_nothing()
    {
        using var town = Town.Start(drifters: 0);
        var (energy, heard) = (town.Energy, town.Listen(GameEventType.TownheartMove));

        town.OpenChart();
        Assert.Equal((UIState.Map, town.Chart.WorldCameraController.Camera), (UIManager.State, Camera.Main));
        town.Game.Tap(Key.Escape);
        town.Run(1);

        Assert.Equal((UIState.Normal, CameraController.Instance!.Camera), (UIManager.State, Camera.Main));
        Assert.Equal(energy, town.Energy);
        Assert.Empty(heard);
    }

    [Fact]
    public void With_something_in_hand_to_be_built_the_charts_button_is_grey_and_says_why()
    {
        using var town = Town.Start(drifters: 0);
        var button = Scenes.FindFirst<MapUIInteractable>()!;
        Assert.True(button.IsInteractable);

        UIManager.SetState(UIState.Building);
        town.Run(0.1f);
        Assert.False(button.IsInteractable);
        Assert.Contains("building", button.NonInteractableTooltipMessage.Text);
    }

    [Fact]
    public void The_chart_first_opens_with_north_at_the_top_and_after_a_voyage_the_view_is_on_the_town()
    {
        using var town = Town.Start(drifters: 0);
        var view = CameraController.Instance!.Transform;
        view.Position = new(90, 0, 0);

        town.OpenChart();
        Assert.True(town.Chart.WorldCameraController.Transform.Forward.IsInRange(Vector3.UnitZ, 0.01f));
        town.Steer(1, Key.Up);
        town.CloseChart();
        Assert.True(view.Position.IsInRange(default, 1));
        var ahead = Vector3.Transform(view.Forward, GameManager.WorldManager!.World!.TownheartRotation);
        Assert.True(ahead.IsInRange(Vector3.UnitZ, 0.01f), "What lay to the right on the chart now lies elsewhere");
    }

    [Theory]
    [InlineData("flown to")]
    [InlineData("flown to", true)]
    [InlineData("flown to from the chart")]
    [InlineData("followed")]
    [InlineData("held by a talk")]
    [InlineData("held by a talk that ends on the chart")]
    public void After_a_voyage_the_view_is_on_the_town_and_after_a_turn_still_on_what_it_was_led_to(
        string how, bool onlyTurns = false)
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (100, 0)).LandmarkBehaviour!.Landmark!.Transform;
        var view = CameraController.Instance!;
        if (how == "flown to") view.CenterOnTransform(wreck, 0.3f);
        if (how == "followed") view.Lock(wreck, 0.3f);
        if (how.StartsWith("held")) view.CinematicLock(wreck, 0.3f, CameraController.TargetFocusOrientationType.FaceTarget);
        town.Run(1.5f);
        town.OpenChart();
        if (how == "flown to from the chart") view.CenterOnTransform(wreck, 0.3f);
        town.Steer(2, onlyTurns ? Key.Left : Key.Up);
        if (how.EndsWith("ends on the chart")) view.UnlockCinematicLock(centerOnTransform: true);
        town.CloseChart();
        view.UnlockCinematicLock(centerOnTransform: true);
        town.Run(2);
        var seen = view.Transform.Position;
        Assert.True(seen.IsInRange(onlyTurns ? wreck.Position : default, 1), $"It is on {seen}");
    }

    [Fact]
    public void A_look_at_the_chart_leaves_the_town_as_it_was_seen_and_once_that_is_turned_the_chart_is_seen_from_there()
    {
        using var town = Town.Start(drifters: 0);
        Assert.True(GameManager.WorldManager!.World!.RepositionTownheart(town.Position, Angles.FromEuler(0, 70, 0), 0));
        var view = CameraController.Instance!.Transform;
        (view.Position, view.Rotation) = (new(20, 0, 50), Angles.FromEuler(0, 130, 0));
        for (var turn = 0; turn <= 90; turn += 45)
        {
            town.OpenChart();
            var chart = town.Chart.WorldCameraController;
            Assert.Equal(turn, chart.Transform.Rotation.Euler().Y, 0.1f);
            chart.SetRelativePosition(new(5 * turn, 0, 0));
            chart.Transform.Rotation = Angles.FromEuler(0, turn + 45, 0);
            town.Run(0.5f);
            town.CloseChart();
            Assert.Equal(130, view.Rotation.Euler().Y, 0.1f);
            Assert.True(view.Position.IsInRange(new(20, 0, 50), 0.1f), $"It moved to {view.Position}");
        }

        view.Rotation = Angles.FromEuler(0, 40, 0);
        town.OpenChart();
        Assert.Equal(70 + 40, town.Chart.WorldCameraController.Transform.Rotation.Euler().Y, 0.1f);
    }

    [Theory]
    [InlineData("wood_drift", 80, true)]
    [InlineData("wood_drift", 300, false)]
    [InlineData("ship_wreck", 100, true)]
    public void Whoever_chooses_a_place_within_reach_on_the_chart_sees_it_when_he_comes_back(string kind, float far, bool isSeen)
    {
        using var town = Town.Start(drifters: 0);
        if (kind == "ship_wreck") town.Landmark(kind, (0, -far));
        else town.Patch(kind, (0, -far)).RaiseScoutingState(ScoutingState.Scouted);
        var view = CameraController.Instance!;
        view.Transform.Position = new(30, 0, 0);
        town.OpenChart();
        town.Run(0.5f);
        town.ClickOnChart(0, -MathF.Max(far, town.Chart.Townheart.PieceRadius + 10));
        Assert.NotNull(town.Chart.Goal?.Place);
        var card = GameManager.UIManager!.WorldMapCanvas!.SceneObject.Find("Course/Destination")!.Get<Label>()!;
        Assert.Equal(isSeen, card.Text.EndsWith(new TermRef("Chart_InReach").Text));
        town.CloseChart();
        var seen = view.Transform.Position;
        Assert.True(seen.IsInRange(isSeen ? new(0, 0, -far) : new(30, 0, 0), 1), $"It is on {seen}");
    }

    [Fact]
    public void Escape_closes_the_window_that_lies_over_the_chart_before_the_chart()
    {
        using var town = Town.Start(drifters: 0);
        foreach (var window in new[] { PanelID.QuestLogPanel, PanelID.DailyReportPanel, PanelID.TechTreePanel })
        {
            GameManager.UIManager!.DisplayPanel(window);
            town.Run(0.5f);
            town.OpenChart();
            Assert.True(GameManager.UIManager.IsPanelOpen(window));
            town.Game.Tap(Key.Escape);
            town.Run(1);
            Assert.Equal((false, true), (GameManager.UIManager.IsPanelOpen(window), town.Chart.IsOpen));
            town.Game.Tap(Key.Escape);
            town.Run(1);
            Assert.False(town.Chart.IsOpen);
        }
    }

    [Fact]
    public void The_wheel_stops_at_the_farthest_view_and_once_that_rests_opens_the_chart_and_back()
    {
        using var town = Town.Start(drifters: 0);
        foreach (var (notch, opens) in new[] { (-1, true), (1, false) })
        {
            var view = opens
                ? CameraController.Instance!.GetInChildren<CameraZoomController>()!
                : town.Chart.WorldCameraController.ZoomController;
            do TurnWheel(notch);
            while (view.DesiredZoomLevel is > 0 and < 1);
            for (var notches = 0; notches < 8; notches++) TurnWheel(notch);
            Assert.NotEqual(opens, town.Chart.IsOpen);
            town.Run(1);
            TurnWheel(notch);
            town.Run(1);
            Assert.Equal(opens, town.Chart.IsOpen);
        }

        void TurnWheel(int notch)
        {
            Devices.Post(new MouseWheel(new(0, notch), Screen.Size / 2));
            town.Run(0.05f);
        }
    }

    [Theory]
    [InlineData("boat_marker")]
    [InlineData("swimming_marker")]
    public void Whoever_zooms_out_to_find_a_place_for_what_he_holds_stays_in_town_with_it(string tool)
    {
        using var town = Town.Start(drifters: 0);
        var held = Assets.Get<CursorProperties>(tool);
        GameManager.CursorManager!.Activate(held);
        for (var notches = 0; notches < 60; notches++)
        {
            Devices.Post(new MouseWheel(new(0, -1), Screen.Size / 2));
            town.Run(0.1f);
        }
        Assert.Equal((false, held), (town.Chart.IsOpen, GameManager.CursorManager.Properties));
    }

    [Theory]
    [InlineData(3000, false)]
    [InlineData(200, true)]
    public void Who_takes_the_helm_sees_the_town_and_keeps_a_view_in_which_it_already_was(float lookedAt, bool stays)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.Chart.LookAt(town.Position + new Vector3(lookedAt, 0, 0));
        town.Run(0.5f);
        var view = town.Chart.WorldCameraController;
        var looked = view.RelativePosition;
        town.Steer(1, Key.Up);
        Assert.True(view.RelativePosition.IsInRange(stays ? looked : default, 1), $"{looked} became {view.RelativePosition}");
    }

    [Theory]
    [InlineData(750, 200, 4)]
    [InlineData(-700, -300, 4)]
    [InlineData(500, 300, -4)]
    public void What_the_player_zooms_in_on_or_out_from_stays_under_his_pointer(float x, float z, int notches)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.PointOnChart(x, z);
        var view = town.Chart.WorldCameraController;
        Assert.True(view.TryReturnPointerPosition(out var before, out _));
        town.Run(0.1f);
        Devices.Post(new MouseWheel(new(0, notches), Mouse.Position));
        town.Run(3);
        Assert.True(view.TryReturnPointerPosition(out var after, out _));
        Assert.True(after.IsInRange(before, 2), $"{before} moved to {after}");
    }

    [Fact]
    public void The_chart_stays_open_and_steerable_when_another_fade_keeps_it_from_closing()
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        Assert.True(Fade.InOut(null, null));
        Assert.False(town.Chart.Close());
        Assert.False(town.Chart.IsTownMovementBlocked);
    }
}
