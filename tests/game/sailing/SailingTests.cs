using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class SailingTests
{
    static void LeaveEnergy(Town town, float energy) => town.HeartGrid.RequestStorageEnergy(town.Energy - energy);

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

    [Theory]
    [InlineData("SetSail", 0.5f)]
    [InlineData("Forecast", -0.05f)]
    [InlineData("HUD_InfoBar", -0.1f)]
    public void The_cost_of_a_course_stays_in_sight_wherever_it_ends(string board, float height)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        var canvas = Scenes.FindFirst<WorldMapCanvas>()!.SceneObject;
        var inTheWay = (RectTransform)canvas.Find(board)!.Transform;
        var cost = (RectTransform)canvas.Find("Cost/Tip")!.Transform;
        var area = inTheWay.ScreenRect;
        var place = area.Min + area.Size * new Vector2(0.5f, height);
        Assert.True(town.Chart.WorldCameraController.Camera.ScreenToRay(place).HitsHeight(0, out var end));
        end -= town.Chart.Townheart.Position;
        town.ClickOnChart(end.X, end.Z);

        Assert.True(inTheWay.SceneObject.ActiveInHierarchy && cost.SceneObject.ActiveInHierarchy);
        Assert.False(cost.ScreenRect.Overlaps(inTheWay.ScreenRect));
        Assert.True(((RectTransform)canvas.Transform).ScreenRect.Contains(cost.ScreenRect.Center));
    }

    [Theory]
    [InlineData(0.01f)]
    [InlineData(0.99f)]
    public void At_the_edge_of_the_screen_the_cost_of_a_course_is_shown_whole(float width)
    {
        using var town = Town.Start(drifters: 0);
        LeaveEnergy(town, 1);
        town.OpenChart();
        var canvas = Scenes.FindFirst<WorldMapCanvas>()!;
        var screen = canvas.RectTransform.ScreenRect;
        var edge = screen.Min + screen.Size * new Vector2(width, 0.6f);
        Assert.True(town.Chart.WorldCameraController.Camera.ScreenToRay(edge).HitsHeight(0, out var end));
        end -= town.Chart.Townheart.Position;
        town.ClickOnChart(end.X, end.Z);

        var cost = ((RectTransform)canvas.SceneObject.Find("Cost/Tip")!.Transform).ScreenRect;
        Assert.True(cost.Min.X >= screen.Min.X && cost.Max.X <= screen.Max.X, $"{cost} in {screen}");
    }

    [Fact]
    public void A_course_that_ends_outside_the_screen_says_over_its_button_what_it_costs_and_why_it_cant_be_sailed()
    {
        using var town = Town.Start(drifters: 0);
        LeaveEnergy(town, 1);
        town.OpenChart();
        town.ClickOnChart(0, 60);
        town.Chart.WorldCameraController.SetRelativePosition(new(0, 0, -2000));
        town.Run(1);

        var canvas = Scenes.FindFirst<WorldMapCanvas>()!;
        canvas.SetDestination("A landmark", isThere: false, hasLanding: true, isAboveCourse: true);
        var cost = (RectTransform)canvas.SceneObject.Find("Cost/Tip")!.Transform;
        var button = ((RectTransform)canvas.SceneObject.Find("SetSail")!.Transform).ScreenRect;
        Assert.True(cost.SceneObject.Find("Refusal")!.ActiveInHierarchy);
        Assert.InRange(cost.ScreenRect.Min.Y, button.Max.Y, button.Max.Y + 20);
        Assert.Equal(button.Center.X, cost.ScreenRect.Center.X, 1f);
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
    public void The_chart_first_opens_with_north_at_the_top_and_after_a_voyage_or_a_far_look_the_view_is_on_the_town()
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

        foreach (var distance in new[] { 80, 400 })
        {
            town.OpenChart();
            town.Chart.WorldCameraController.SetRelativePosition(new(distance, 0, 0));
            town.Run(0.5f);
            town.CloseChart();
            Assert.True(view.Position.IsInRange(default, 1));
        }
    }

    [Theory]
    [InlineData("flown to")]
    [InlineData("flown to", true)]
    [InlineData("flown to from the chart")]
    [InlineData("followed")]
    [InlineData("held by a talk")]
    [InlineData("held by a talk that ends on the chart")]
    [InlineData("zoomed in on")]
    public void After_a_voyage_the_view_is_on_the_town_and_after_a_turn_still_on_what_it_was_led_to(
        string how, bool onlyTurns = false)
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (100, 0)).LandmarkBehaviour!.Landmark!.Transform;
        var view = CameraController.Instance!;
        const CameraController.TargetFocusOrientationType fromFront = CameraController.TargetFocusOrientationType.FaceTarget;
        if (how == "flown to") view.CenterOnTransform(wreck, 0.3f, fromFront);
        if (how == "followed") view.Lock(wreck, 0.3f);
        if (how.StartsWith("held")) view.CinematicLock(wreck, 0.3f, fromFront);
        town.Run(1.5f);
        town.OpenChart();
        if (how == "zoomed in on")
        {
            town.PointOnChart(100, 0);
            town.ZoomIntoChart();
            town.OpenChart();
        }
        if (how == "flown to from the chart") view.CenterOnTransform(wreck, 0.3f, fromFront);
        town.Steer(2, onlyTurns ? Key.Left : Key.Up);
        if (how.EndsWith("ends on the chart")) view.UnlockCinematicLock(centerOnTransform: true);
        town.CloseChart();
        view.UnlockCinematicLock(centerOnTransform: true);
        town.Run(2);
        var seen = view.Transform.Position;
        Assert.True(seen.IsInRange(onlyTurns ? wreck.Position : default, 1), $"It is on {seen}");
    }

    [Theory]
    [InlineData("herring_shoal", 200, 0, 200)]
    [InlineData("herring_shoal", 290, 0, 290)]
    [InlineData("ship_wreck", 250, 0, 250)]
    [InlineData("herring_shoal", 290, 45, 290)]
    [InlineData("herring_shoal", 290, 60, 0)]
    [InlineData("herring_shoal", 420, 0, 0)]
    [InlineData("herring_shoal", 200, 0, 0, true)]
    public void Zooming_in_on_something_near_the_town_leads_to_it_and_anything_else_to_the_town(
        string kind, float at, float beside, float seenAt, bool liesUnderPointerByChance = false)
    {
        using var town = Town.Start(drifters: 0);
        if (kind == "ship_wreck") town.Landmark(kind, (at, 0));
        else
        {
            var shoal = town.Patch(kind, (at, 0));
            MapEvent.DispatchPointOfInterestSpawned(shoal.WorldTile!, shoal);
        }
        town.OpenChart();
        town.PointOnChart(at, beside);
        if (liesUnderPointerByChance)
        {
            town.CloseChart();
            town.OpenChart();
        }
        town.ZoomIntoChart();
        Assert.True(CameraController.Instance!.Transform.Position.IsInRange(new(seenAt, 0, 0), 1));
        if (seenAt > 0)
        {
            // The wheel is still turning.
            Devices.Post(new MouseWheel(new(0, 5), Mouse.Position));
            town.Run(1);
            Assert.True(CameraController.Instance.Transform.Position.IsInRange(new(seenAt, 0, 0), 1));
        }

        // Out and in again, as with a gamepad, whose crosshair never moves.
        town.OpenChart();
        town.ZoomIntoChart();
        Assert.True(CameraController.Instance.Transform.Position.IsInRange(new(seenAt, 0, 0), 1));

        town.OpenChart();
        town.PointOnChart(5, 0);
        town.ZoomIntoChart();
        Assert.True(CameraController.Instance.Transform.Position.IsInRange(default, 1));
    }

    [Fact]
    public void A_look_at_the_chart_leaves_the_town_as_it_was_seen_and_the_next_shows_the_chart_as_it_was_left()
    {
        using var town = Town.Start(drifters: 0);
        var view = CameraController.Instance!.Transform;
        view.Rotation = Angles.FromEuler(0, 130, 0);
        for (var looks = 0; looks < 2; looks++)
        {
            town.OpenChart();
            Assert.Equal(0, town.Chart.WorldCameraController.Transform.Rotation.Euler().Y, 0.1f);
            town.CloseChart();
            Assert.Equal(130, view.Rotation.Euler().Y, 0.1f);
        }

        // A talk turns the town's view to whoever speaks; only the player's own turn turns the chart.
        view.Rotation = Angles.FromEuler(0, 200, 0);
        town.OpenChart();
        Assert.Equal(0, town.Chart.WorldCameraController.Transform.Rotation.Euler().Y, 0.1f);
        town.CloseChart();
        view.Rotation = Angles.FromEuler(0, 40, 0);
        CameraGameEvent.DispatchManualRotation(-160);
        town.OpenChart();
        Assert.Equal(40, town.Chart.WorldCameraController.Transform.Rotation.Euler().Y, 0.1f);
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
    public void While_somebody_talks_a_planned_course_says_that_it_must_wait_and_then_it_can_be_sailed()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.ClickOnChart(250, 0);
        var setSail = Scenes.FindFirst<MovementEventButton>()!;
        bool SaysWhy() => Scenes.FindAll<Label>().Exists(label => label.PlainText == "See to whoever is talking first");
        Assert.Equal((true, false), (setSail.Interactable, SaysWhy()));

        town.Talk("d_heavy");
        town.Run(0.2f);
        Assert.Equal((false, true), (setSail.Interactable, SaysWhy()));

        town.Hear();
        town.Run(1);
        Assert.Equal((true, false), (setSail.Interactable, SaysWhy()));
        town.Game.Click(setSail);
        Assert.True(town.Chart.Townheart.IsMoving);
    }

    [Fact]
    public void A_gamepads_press_too_many_in_a_talk_leaves_the_planned_course_alone()
    {
        using var town = Town.Start(drifters: 1);
        var pad = new PadInHand(town.Game);
        town.OpenChart();
        pad.Push(PadAxis.LeftX, 1, 0.3f);
        pad.Tap(PadButton.South);
        Assert.Single(Scenes.FindAll<MovementEventButton>());

        town.Talk("d_heavy");
        town.Run(1);
        Assert.True(town.Box.IsShown);
        for (var presses = 0; presses < 12 && town.Box.IsBusy; presses++)
        {
            pad.Tap(PadButton.South);
            town.Run(1);
        }
        pad.Tap(PadButton.South);
        Assert.Equal((false, false), (town.Box.IsBusy, town.Chart.Townheart.IsMoving));

        town.Run(3);
        pad.Tap(PadButton.South);
        Assert.True(town.Chart.Townheart.IsMoving);
    }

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
    public void Without_energy_the_helm_is_dead_until_a_drifter_has_turned_the_capstan()
    {
        using var town = Town.Start(drifters: 1);
        var capstan = town.Heart.Get<EnergyManualProducer>()!;
        capstan.Deactivate();
        LeaveEnergy(town, 100);
        var range = Engine.ReturnRange();
        town.OpenChart();

        town.Steer(8, Key.Up);
        var stranded = town.Chart.Townheart.Position;
        Assert.InRange(Vector3.Distance(town.Position, stranded), range, range + 30);
        town.Steer(2, Key.Up, Key.Left);
        Assert.Equal(stranded, town.Chart.Townheart.Position);

        capstan.Activate();
        town.RunUntil(() => !Engine.IsCoolingDown);
        town.Steer(1, Key.Up);
        Assert.True(town.Chart.Townheart.Position.Z > stranded.Z + 3);
    }

    [Theory]
    [InlineData(5000, "Chart_NoWay", Key.Down)]
    [InlineData(5000, "Chart_OnlyTurns", Key.Left)]
    [InlineData(0, "Chart_OutOfRange", Key.Up)]
    [InlineData(5000, null, Key.Up, Key.Left)]
    public void A_town_that_doesnt_answer_the_helm_says_why(float energy, string? answer, params Key[] keys)
    {
        using var town = Town.Start(drifters: 0);
        LeaveEnergy(town, energy);
        town.Landmark("castaway_raft", (0, -18));
        town.OpenChart();
        var bubble = TooltipPanel.Instance!.SceneObject.Find("Error")!;
        foreach (var key in keys) Devices.Post(new KeyEvent(key, true));
        for (var moments = 0; moments < 30 && !bubble.ActiveSelf; moments++) town.Run(0.1f);
        Assert.Equal(answer is null ? null : new TermRef(answer).Text,
            bubble.ActiveSelf ? bubble.GetInChildren<Label>()!.PlainText : null);
    }

    [Fact]
    public void A_steered_town_stops_at_a_landmark_on_a_later_tile_and_at_the_edge_of_the_world()
    {
        using var town = Town.Start(drifters: 0);
        town.Shift(3500 - town.Position.X);
        town.OpenChart();
        town.RunUntil(() => town.Chart.Tiles.Count, reaches: 2);
        town.CloseChart();
        town.Shift(1500, 3400 - town.Position.Z);
        var factory = town.Landmark("factory", (0, 200));

        town.OpenChart();
        town.Steer(6, Key.Up);
        Assert.InRange(town.Chart.Townheart.Position.Z, 3450, factory.WorldPosition.Z - 10);
        town.CloseChart();

        town.Shift(400);
        town.OpenChart();
        town.Steer(15, Key.Up);
        Assert.InRange(town.Chart.Townheart.Position.Z, 3950, 4000);
    }

    [Fact]
    public void A_planned_course_shows_its_cost_and_is_sailed_only_within_range()
    {
        using var town = Town.Start(drifters: 0);
        var (start, engine) = (town.Position, town.Community.Engine!);
        town.OpenChart();
        LeaveEnergy(town, engine.ReturnEnergyCost(200));
        town.ClickOnChart(250, 0);
        var setSail = Scenes.FindFirst<MovementEventButton>()!;
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText == $"{engine.ReturnEnergyCost(250):F0}");
        town.Game.Click(setSail);
        Assert.False(town.Chart.Townheart.IsMoving);

        town.HeartGrid.FillStorageEnergy(engine.ReturnEnergyCost(100));
        town.Run(0.1f);
        town.Game.Click(setSail);
        Assert.False(town.Chart.Close());
        town.RunUntil(() => !town.Chart.Townheart.IsMoving, 10);
        town.CloseChart();
        Assert.True(town.Position.IsInRange(start + new Vector3(250, 0, 0), 1));
        Assert.Equal(50, Engine.ReturnRange(), 1f);
    }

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
            town.Game.Click(Scenes.FindFirst<MovementEventButton>()!);
            town.RunUntil(() => !town.Chart.Townheart.IsMoving, 30);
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

    [Fact]
    public void With_a_gamepad_the_hints_say_what_a_press_on_the_chart_does_and_one_too_many_plans_no_second_course()
    {
        using var town = Town.Start(drifters: 0);
        var pad = new PadInHand(town.Game);
        pad.Tap(PadButton.North);
        town.Run(1);
        const string plan = "Plan a course", sail = "Set sail", find = "Find the town";
        string[] Hints() => [.. Scenes.FindAll<CtlmapActionInfoBarAction>()
            .SelectMany(hint => hint.SceneObject.GetAllInChildren<Label>()).Select(label => label.PlainText)
            .Where(text => text is plan or sail or find)];
        Assert.Equal([plan], Hints());

        town.Chart.LookAt(town.Position + 250 * Vector3.UnitX);
        town.Run(3);
        Assert.Equal([plan, find], Hints());
        pad.Tap(PadButton.South);
        town.Run(0.2f);
        Assert.Equal([sail, find], Hints());
        pad.Tap(PadButton.South);
        pad.Tap(PadButton.South);
        town.Run(0.5f);
        Assert.True(town.Chart.Townheart.IsMoving);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
        Assert.Empty(Hints());

        town.RunUntil(() => !town.Chart.Townheart.IsMoving, 30);
        town.Chart.LookAt(town.Position + 900 * Vector3.UnitX);
        town.Run(0.2f);
        pad.Tap(PadButton.LeftStick);
        town.Run(0.2f);
        Assert.Equal([plan], Hints());
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void A_town_on_a_course_stops_when_the_player_says_so_but_not_at_the_second_click_that_set_sail(string device)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.ClickOnChart(400, 0);
        var place = Scenes.FindFirst<MovementEventButton>()!.RectTransform.ScreenRect.Center;
        ClickThere();
        ClickThere();
        town.Run(3);
        var sailed = town.Chart.Townheart.Position;
        Assert.True(town.Chart.Townheart.IsMoving);
        Assert.True(Vector3.Distance(town.Position, sailed) > 20);

        if (device == "mouse") ClickThere();
        else if (device == "keys") town.Steer(0.1f, Key.Down);
        else new PadInHand(town.Game).Tap(PadButton.East);
        town.Run(1);
        Assert.Equal((true, false), (town.Chart.IsOpen, town.Chart.Townheart.IsMoving));
        Assert.True(Vector3.Distance(sailed, town.Chart.Townheart.Position) < 20);

        if (device == "gamepad") Devices.Post(new PadButtonEvent(1, PadButton.East, true));
        else Devices.Post(new KeyEvent(Key.Escape, true));
        town.Run(1);
        Assert.False(town.Chart.IsOpen);

        void ClickThere()
        {
            Devices.Post(new MouseMoved(place, Vector2.One));
            town.Game.Step();
            foreach (var isDown in new[] { true, false })
            {
                Devices.Post(new MouseButtonEvent(MouseButton.Left, isDown, place));
                town.Game.Step();
            }
        }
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

        town.Game.Click(Scenes.FindFirst<MovementEventButton>()!);
        town.RunUntil(() => !town.Chart.Townheart.IsMoving, 30);
        Assert.InRange(Vector3.Distance(town.Chart.Townheart.Position.Leveled(), landmark.WorldPosition.Leveled()), 1, 160);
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
        town.Game.Click(Scenes.FindFirst<MovementEventButton>()!);
        town.RunUntil(() => !town.Chart.Townheart.IsMoving, 30);
        Assert.True(town.Chart.Townheart.Position.IsInRange(patch.WorldPosition, GameplaySettings.ReturnSwimmingRadius()));
    }

    [Fact]
    public void A_planned_course_stands_again_when_the_chart_is_opened_again_until_it_is_sailed()
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.ClickOnChart(250, 0);
        town.CloseChart();
        town.OpenChart();
        town.Game.Click(Scenes.FindFirst<MovementEventButton>()!);
        town.RunUntil(() => !town.Chart.Townheart.IsMoving, 10);
        town.CloseChart();
        Assert.Equal(250, town.Position.X, 1f);
        town.OpenChart();
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
    }

    [Theory]
    [InlineData(null)]
    [InlineData("ship_wreck")]
    public void A_gamepad_sails_the_course_that_was_planned_before_the_chart_was_closed(string? place)
    {
        using var town = Town.Start(drifters: 0);
        if (place is not null) town.Landmark(place, (250, 0));
        var pad = new PadInHand(town.Game);
        pad.Tap(PadButton.North);
        town.Run(1);
        town.Chart.LookAt(town.Position + 250 * Vector3.UnitX);
        town.Run(0.2f);
        pad.Tap(PadButton.South);
        pad.Tap(PadButton.East);
        town.Run(1);
        Assert.False(town.Chart.IsOpen);

        pad.Tap(PadButton.North);
        town.Run(1);
        pad.Tap(PadButton.South);
        Assert.InRange(town.Chart.BoundFor!.Value.X, town.Position.X + 100, town.Position.X + 400);
    }

    [Theory]
    [InlineData("talk")]
    [InlineData("steered elsewhere")]
    public void A_planned_course_is_forgotten_when_the_player_goes_elsewhere(string reason)
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.ClickOnChart(250, 0);
        if (reason != "talk") town.Steer(6, Key.Up);
        town.CloseChart();
        if (reason == "talk")
        {
            town.Talk("a_good_view", "scouted");
            town.HearWords();
            town.Run(1);
        }
        else town.OpenChart();
        Assert.True(town.Chart.IsOpen);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
    }

    [Fact]
    public void At_a_landmark_its_piece_offers_no_course_and_the_water_beside_it_one_to_that_very_place()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (0, -300));
        town.OpenChart();
        town.ClickOnChart(0, -300);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text.EndsWith("\nBy its landing"));
        town.Game.Click(Scenes.FindFirst<MovementEventButton>()!);
        town.RunUntil(() => !town.Chart.Townheart.IsMoving, 30);
        var there = town.Chart.Townheart.Position;
        var toWreck = wreck.WorldPosition.Leveled() - there;

        town.ClickOnChart(toWreck.X, toWreck.Z);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text.EndsWith("\nWe're there: close the chart"));

        var beside = toWreck + toWreck.Direction() * (toWreck.Length() + 2);
        town.ClickOnChart(beside.X, beside.Z);
        town.Game.Click(Scenes.FindFirst<MovementEventButton>()!);
        town.RunUntil(() => !town.Chart.Townheart.IsMoving, 30);
        Assert.True(town.Chart.Townheart.Position.IsInRange(there + beside, 2));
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
            town.Game.Click(Scenes.FindFirst<MovementEventButton>()!);
            var start = Clock.Now;
            town.RunUntil(() => !town.Chart.Townheart.IsMoving, 20);
            return Clock.Now - start;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_course_to_where_the_town_lies_goes_nowhere_and_one_past_an_obstacle_bends_round_it(bool isCurved)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        var here = town.Chart.Townheart.Position;
        MapPathCalculator calculator = isCurved ? new BezierPathCalculator() : new SimpleMapPathCalculator();
        var path = new MapPath(calculator, town.Chart.Obstacles, town.Chart.Townheart.Transform);
        path.CalculatePath(here);
        town.Chart.MoveTo(path);
        Assert.Equal(here.Vector2TopDown(), path.ReturnLerpedPosition(0.5f));
        Assert.False(town.Chart.Townheart.IsMoving);

        var rock = new MapObstacle(here.Vector2TopDown() + new Vector2(200, 0), 50);
        town.Chart.Obstacles.Add(rock);
        path.CalculatePath(here + new Vector3(400, 0, 0));
        Assert.Equal(50, Vector2.Distance(rock.Position, path.ReturnLerpedPosition(0.5f)), 1f);
    }

    [Fact]
    public void A_landmark_that_comes_out_of_the_fog_in_mid_course_is_sailed_round()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (1600, 0));
        town.OpenChart();
        var (piece, goal, nearest) = (town.Chart.Townheart, town.Position + new Vector3(2000, 0, 0), float.MaxValue);
        var path = new MapPath(new BezierPathCalculator(), town.Chart.Obstacles, piece.Transform);
        path.CalculatePath(goal);
        Assert.Equal(2000, path.Length, 1f);
        town.Chart.MoveTo(path);
        town.RunUntil(() =>
        {
            nearest = MathF.Min(nearest, Vector3.Distance(piece.Position, wreck.WorldPosition));
            return !piece.IsMoving;
        }, maxSeconds: 60);
        Assert.InRange(nearest, 60, 200);
        Assert.Equal(0, Vector3.Distance(goal, piece.Position), 1f);
    }

    [Fact]
    public void The_other_cursor_mode_draws_the_town_after_the_held_pointer()
    {
        using var town = Town.Start(drifters: 0);
        town.Chart.MovementCursorProperties = Assets.Get<MouseMovementCursorProperties>("follow_pointer");
        town.OpenChart();
        town.PointOnChart(300, 0);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        town.Run(4);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        town.Run(1);

        Assert.True(town.Chart.Townheart.Transform.Forward.X > 0.9f);
        Assert.InRange(town.Chart.Townheart.Position.X - town.Position.X, 100, 200);
        Assert.False(town.Chart.Townheart.IsMoving);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gamepad_steers_with_the_helm_taken_or_after_the_right_stick(bool followsStick)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        Devices.Post(new PadConnected(0, "Pad", "xbox"));
        town.Chart.Townheart.Get<WorldMapTownheartPhycis2D>()!.FollowsStick = followsStick;
        var (stick, view) = (followsStick ? PadAxis.RightY : PadAxis.LeftY, town.Chart.WorldCameraController.Transform.Forward);
        if (!followsStick) town.Game.Tap(PadButton.North);

        Devices.Post(new PadAxisEvent(0, stick, 1));
        town.Run(8);

        Assert.True(town.Chart.Townheart.IsMoving);
        Assert.Equal(followsStick, town.Chart.Townheart.DirectionIndicator.SceneObject.ActiveSelf);
        var way = town.Chart.Townheart.Position - town.Position;
        Assert.InRange(Vector3.Dot(way, followsStick ? view : Vector3.UnitZ), 150, 400);
    }

    [Fact]
    public void Zooming_out_of_the_town_opens_the_chart_and_zooming_into_it_closes_it()
    {
        using var town = Town.Start(drifters: 0);

        TurnWheelUntil(-1, () => town.Chart.IsOpen);
        TurnWheelUntil(1, () => !town.Chart.IsOpen);

        void TurnWheelUntil(int notch, Func<bool> isDone) => town.RunUntil(() =>
        {
            Devices.Post(new MouseWheel(new(0, notch), Screen.Size / 2));
            return isDone();
        }, maxSeconds: 20);
    }

    [Theory]
    [InlineData(5000, false, "Chart_OutOfRange")]
    [InlineData(50, false, "Chart_BeyondStores")]
    [InlineData(5000, true, "Chart_Blocked")]
    public void A_course_that_no_waiting_makes_possible_says_so(float capacity, bool isBlocked, string refusal)
    {
        using var town = Town.Start(drifters: 0);
        if (isBlocked) town.Landmark("ship_wreck", (450, 0)).SetScoutingState(ScoutingState.Rumored);
        Town.Override(town.Heart.Get<EnergyStorage>()!, "_energyCapacity", capacity);
        town.HeartGrid.RequestStorageEnergy(town.Energy);
        town.OpenChart();

        town.PointOnChart(450, 0);
        Devices.Post(new MouseButtonEvent(MouseButton.Right, true, Mouse.Position));
        town.Run(0.5f);
        Assert.Contains(Scenes.FindFirst<WorldMapCanvas>()!.GetAllInChildren<Label>(), label => label.Text == Texts.Get(refusal));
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

    [Fact]
    public void An_event_raised_by_a_listener_leaves_the_outer_one_as_it_was()
    {
        using var town = Town.Start(drifters: 0);
        var heard = MapPath.State.Ok;
        GameEventDispatcher.AddListener(GameEventType.MapPathStateUpdated,
            _ => MapEvent.DispatchWorldTiledAddedEvent(town.Chart.Tiles[0].WorldTile));
        GameEventDispatcher.AddListener(GameEventType.MapPathStateUpdated, outer =>
            heard = outer is MapEvent { EventType: GameEventType.MapPathStateUpdated, WorldTile: null } path
                ? path.State
                : heard);

        MapEvent.DispatchMapPathStateUpdated(MapPath.State.DestinationBlocked);

        Assert.Equal(MapPath.State.DestinationBlocked, heard);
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
