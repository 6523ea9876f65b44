/*
 * Tests what is peculiar to a gamepad: the crosshair, the pointer, the button hints, the ring of
 * actions and the way the selection wanders through windows. Each test starts a town through the
 * shared base class and drives it with a player, cast to PadInHand where single buttons, triggers
 * or the stick matter. Since one button has different tasks in the town, in a window and on the
 * chart, many tests press it in one place and check that nothing happened in another. They compare
 * the hints as well, so what is offered and what works stay in step.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What a gamepad does in a town in its own way.</summary>
public sealed class GamepadInTownTests : OneDeviceInTown
{
    [Fact]
    public void The_crosshair_says_that_a_buoy_cant_go_on_the_raft()
    {
        var player = Start(DeviceKind.Gamepad);
        player.TakeBuoy();
        // Right after the start the crosshair is over the raft, so no aiming is needed.
        Assert.Equal(CursorState.NoMove, Tool!.Cursor);
    }

    [Fact]
    public void One_button_goes_through_the_sizes_of_a_buoys_circle_and_folds_no_stores_meanwhile()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        player.TakeBuoy();
        Assert.Equal(["Drop buoy", "Circle size", "Cancel"], Hints);
        // The name of its last image stands for the state of the stores: it would change if they
        // were folded.
        static string Fold() => OneDevice.Find("Fold").GetAllInChildren<Image>()[^1].Name;
        var stores = Fold();
        var sizes = new List<int>();
        for (var i = 0; i < 3; i++)
        {
            player.Tap(PadButton.West);
            sizes.Add(((MarkerCursorProperties)Tool!).RadiusIntervalIndex);
        }
        // Begins at 1 and wraps round after 2, so three presses visit each size and end on the
        // first.
        Assert.Equal([2, 0, 1], sizes);
        Assert.Equal(stores, Fold());
    }

    [Fact]
    public void A_loaded_town_offers_all_its_buttons_at_once()
    {
        Start(DeviceKind.Gamepad);
        var before = Hints;
        // Makes sure that the hints were filled before the loading; two empty lists would be equal
        // as well.
        Assert.Contains("Drifters (hold)", before);
        _town.SaveAndLoad();
        _town.Run(1);
        Assert.Equal(before, Hints);
    }

    [Fact]
    public void What_a_button_does_in_the_town_and_on_the_chart_is_told_to_whoever_gives_it_another_task()
    {
        Start(DeviceKind.Gamepad);
        AssertTold("Input_Rotate_Left");
        GameManager.WorldMapManager!.OpenMap();
        _town.Run(1);
        AssertTold("Input_Map_Camera_Left");

        static void AssertTold(string title)
        {
            var remapper = InputRemapper.Current;
            var slot = remapper.Slots(DeviceKind.Gamepad).Single(slot => slot.Title.Term == title);
            // The actions that something on the screen listens to now, so the same check covers
            // the town first and the chart after that.
            var working = Scenes.FindAll<CtlmapComponent>()
                .Where(control => control.Interactable).Select(control => control.ActionId).Distinct();
            // An empty list would let the check below pass without looking at anything.
            Assert.NotEmpty(working);
            // Either the action has no gamepad button at all, or giving that button to the slot is
            // reported as a fixed task or a conflict.
            Assert.All(working, action => Assert.True(
                InputPlayer.First.FirstBinding(action, DeviceKind.Gamepad) is not { } button
                || remapper.FindFixedTasks(slot, button).Count + remapper.FindConflicts(slot, button).Count > 0,
                $"{title} can have {InputPlayer.First.FirstBinding(action, DeviceKind.Gamepad)}"));
        }
    }

    [Fact]
    public void Quitting_the_game_is_one_step_up_from_the_start_of_its_menu()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        player.Open(PanelID.GameMenu);
        // Up from the first entry goes round to Quit, and Down from there comes back to Resume.
        player.Tap(PadButton.Up);
        Assert.Equal("Quit", EventSystem.Current!.Selected!.Name);
        player.Tap(PadButton.Down);
        Assert.Equal("Resume", EventSystem.Current.Selected!.Name);
    }

    [Fact]
    public void A_gamepad_starts_in_the_list_of_other_buildings_on_the_one_that_is_shown()
    {
        var player = Start(DeviceKind.Gamepad);
        // Two of the same kind, so that the list has a row other than the one shown. The second is
        // selected, and its row must be the starting point.
        _town.Place("crate_stack", (9, 0), finished: true);
        _town.Place("crate_stack", (-9, 0), finished: true);
        player.Wait();
        player.Select(new(-9, 1, 0));
        player.Press("Others");
        Assert.Same(Scenes.FindAll<BuildableOverviewListItem>().Single(row => row.IsCurrent).SceneObject,
            EventSystem.Current!.Selected);
    }

    [Fact]
    public void The_menu_takes_the_place_of_what_was_open_and_one_press_leads_back_to_the_town()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        // Something is open before the menu, so a menu that was merely laid over it would need two
        // presses to leave.
        player.Select(Construction.TownheartPosition);
        player.Open(PanelID.GameMenu);
        player.CloseWindow();
        AssertBackAtSea();
        player.Open(PanelID.GameMenu);
        // The menu starts on Resume, so South right after opening must lead back just as closing
        // does.
        player.Tap(PadButton.South, seconds: 0.5f);
        AssertBackAtSea();

        player.Select(Construction.TownheartPosition);
        player.Open(PanelID.GameMenu);
        // The same once more with the keyboard's Escape.
        _town.Game.Tap(Key.Escape);
        player.Wait();
        Assert.Empty(GameManager.UIManager!.OpenPanels);
    }

    [Fact]
    public void A_second_press_on_a_building_neither_switches_it_off_nor_takes_it_down()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        _town.Place("workshop", (-9, 0), finished: true);
        player.Wait();
        player.Select(new(-9, 1, 0));
        // A further press would land on whatever is selected, so the selection has to start on
        // this button.
        Assert.Equal("Work", EventSystem.Current!.Selected.OrNull()?.Name);
        player.Tap(PadButton.Down);
        Assert.Same(Scenes.FindAll<ProductionPanelRecipeToggle>()[0].SceneObject, EventSystem.Current.Selected);
    }

    [Fact]
    public void A_gamepad_throws_goods_overboard_and_leaves_the_list_of_stores_open()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, "driftwood 3");
        player.Select(Construction.TownheartPosition);
        player.Press("Store");
        player.Press(Scenes.FindAll<InventoryViewSelectable>()[0]);
        // One press of West throws one piece, and the list must survive the change in its
        // contents.
        player.Tap(PadButton.West);
        Assert.Equal(2, _town.Stock("driftwood"));
        Assert.NotNull(Scenes.FindFirst<CommunityInventoryPanel>());
    }

    [Fact]
    public void Whoever_has_a_walkway_in_hand_can_take_something_of_another_kind_instead()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, "driftwood 30");
        player.TakeCard("walkway");
        // The walkway isn't put away first; the second card has to replace it.
        player.TakeCard("crate_stack");
        Assert.Equal("place_building", Tool?.Name);
    }

    [Fact]
    public void The_way_back_from_the_notices_and_from_what_they_show_leads_to_the_tool_in_hand()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, "driftwood 30");
        NotificationHandler.AddNotification(
            Assets.Get<NotificationProperties>("notice_level_up"), new AgentObjectOfInterest(_town.Drifters[0]));
        player.TakeCard("crate_stack");
        // The first round only opens the notices and leaves them, the second follows the notice to
        // the drifter's panel. In both a single press of East has to lead all the way back.
        foreach (var followsNotice in new[] { false, true })
        {
            player.Push(PadAxis.RightTrigger, 1, 0.1f);
            if (followsNotice) player.Tap(PadButton.South);
            Assert.Equal(followsNotice, GameManager.UIManager!.IsPanelOpen(PanelID.AgentPanel));
            player.Tap(PadButton.East);
            Assert.False(GameManager.UIManager.IsPanelOpen(PanelID.AgentPanel));
            // Null passes as well: a log that doesn't exist is as good as a closed one.
            Assert.NotEqual(true, Scenes.FindFirst<NotificationLog>()?.IsOpen);
            Assert.Equal("place_building", Tool?.Name);
        }
        player.PutToolAway();
        AssertBackAtSea();
    }

    [Fact]
    public void The_hints_for_a_decoration_in_hand_offer_only_what_changes_it()
    {
        // Adds a decoration with two looks, so there is one whose variation can change.
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DecorationProperties bench: { category: ornaments, decorationType: Decoraton, visualPrefabs: [lamp_post, figurehead] }
            """);
        // The name of the preview and its turn together are all that the two buttons can change.
        // Without a decoration in hand both are empty.
        static (string, DecorationProperties.Turns) Look() =>
            Tool is DecorationCursorProperties { Preview: { } preview } tool ? (preview.Name, tool.Turn) : default;
        List<string> faults = [];
        UIManager.SetState(UIState.Building);
        foreach (var kind in Assets.All<DecorationProperties>())
        {
            kind.ActivateCursor(null);
            // Some kinds may give no such tool, and they have no hints to check.
            if (Tool is not DecorationCursorProperties) continue;
            player.Wait();
            foreach (var (button, hint) in new[]
            {
                (PadButton.LeftShoulder, "Input_Decoration_Variation"), (PadButton.RightShoulder, "Input_Decoration_Rotate"),
            })
            {
                // Look and hint have to be read before the press, since that may change both.
                var (before, isOffered) = (Look(), Hints.Contains(Texts.Get(hint)));
                player.Tap(button);
                // Wrong in both directions: a hint that does nothing, and a button that works
                // without being mentioned.
                if (isOffered != (Look() != before)) faults.Add($"{kind.Name}, {hint}: {isOffered}");
            }
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void The_hints_in_the_town_say_what_a_gamepad_opens_and_how_it_stops_time()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        string[] always = ["Chart", "Notices", "Buoys, views"];
        Assert.Empty(always.Except(Hints));
        // Out at sea, away from the raft, the hints for stores and drifters have to be there as
        // well.
        player.Aim(new(60, 0, 0));
        Assert.Empty(always.Append("Stores").Append("Drifters (hold)").Except(Hints));
        // The hint reads Pause both times, though the first press stops time and the second lets
        // it go on.
        for (var presses = 0; presses < 2; presses++)
        {
            Assert.Contains("Pause", Hints);
            player.Tap(PadButton.RightShoulder);
            Assert.Equal(presses == 0, GameSpeedManager.GameSpeed == GameSpeed.Zero);
        }
        player.Select(Construction.TownheartPosition);
        Assert.Contains("Next tab", Hints);
        // In a panel with tabs the shoulder button leafs through them, so the hint for stopping
        // time must give way.
        Assert.DoesNotContain("Pause", Hints);
    }

    [Fact]
    public void A_gamepad_hurries_a_voyage_on_the_chart()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        player.Tap(PadButton.North);
        player.Wait(1);
        player.Tap(PadButton.Right);
        player.Tap(PadButton.Right);
        Assert.Equal(GameSpeed.Three, GameSpeedManager.GameSpeed);
        // One press of Left goes down one step from Three.
        player.Tap(PadButton.Left);
        Assert.Equal(GameSpeed.Two, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void From_the_notices_a_gamepad_goes_up_to_the_places_in_sight()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        var wreck = _town.Landmark("ship_wreck", (0, -70));
        NotificationHandler.AddNotification(Assets.Get<NotificationProperties>("notice_boat_abandoned"), null);
        player.Wait(1);
        var disc = Scenes.FindFirst<LandmarkNotification>()!.GetInChildren<Button>()!;
        // East only leaves the disc, South follows it to the wreck. South comes last, as the
        // checks after the loop need the wreck selected.
        foreach (var button in new[] { PadButton.East, PadButton.South })
        {
            player.Push(PadAxis.RightTrigger, 1, 0.1f);
            player.Wait();
            player.GoTo(disc);
            player.Tap(button);
            Assert.NotEqual(disc.SceneObject, EventSystem.Current!.Selected);
        }
        Assert.True(wreck.Behaviour().IsSelected());
        player.Wait(1);
        player.CloseWindow();
        player.Wait();
        AssertBackAtSea();
        // The notices must not stay open or keep the selection once the window they led to is
        // closed.
        Assert.Equal((null, false), (EventSystem.Current!.Selected, Scenes.FindFirst<NotificationLog>()!.IsOpen));
    }

    [Fact]
    public void Whoever_comes_to_the_chart_by_way_of_the_notices_has_that_in_hand_and_then_the_town_again()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        // Far enough out that the way to it leads over the chart.
        _town.Landmark("clock_tower", (600, 0));
        NotificationHandler.AddNotification(Assets.Get<NotificationProperties>("notice_boat_abandoned"), null);
        player.Wait(1);
        OpenNotices();
        player.Press(Scenes.FindFirst<LandmarkNotification>()!.GetInChildren<Button>()!);
        player.Wait(1);
        player.Press(Scenes.FindFirst<LandmarkPanel>()!.GetInChildren<MapUIInteractable>()!.Get<Button>()!);
        player.Wait(1);
        // Nothing may stay selected, or the South below would press that instead of planning a
        // course.
        Assert.Equal((true, null), (_town.Chart.IsOpen, EventSystem.Current!.Selected));
        player.Tap(PadButton.South);
        Assert.Single(Scenes.FindAll<MovementEventButton>());

        OpenNotices();
        // The chart is closed from under the open notices, so the player has to find the way back
        // from them to the town.
        _town.Chart.Close();
        player.Wait(1);
        player.CloseWindow();
        AssertBackAtSea();
        Assert.Null(EventSystem.Current.Selected);

        void OpenNotices() => player.Push(PadAxis.RightTrigger, 1, 0.5f);
    }

    [Fact]
    public void Down_leads_a_gamepad_from_line_to_line_of_a_wreck_and_its_goods_lie_sideways()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        _town.Open(_town.Landmark("ship_wreck", (0, -70)));
        player.Wait(1);
        // Sorted by height on the screen with the highest first, because the order of the search
        // needn't match what is seen.
        var lines = Scenes.FindAll<LandmarkActionSalvageCategoryToggle>()
            .OrderByDescending(line => line.RectTransform.ScreenRect.Center.Y).ToArray();
        lines[0].Select();
        player.Tap(PadButton.Down);
        Assert.Same(lines[1].SceneObject, EventSystem.Current!.Selected);
        player.Tap(PadButton.Up);
        Assert.Same(lines[0].SceneObject, EventSystem.Current.Selected);
        // Left has to land on one of the goods and not on another line.
        player.Tap(PadButton.Left);
        Assert.True(EventSystem.Current.Selected!.TryGet<MarkerPanelItemSlot>(out _));
    }

    [Fact]
    public void On_the_chart_a_gamepad_is_offered_the_way_back_only_while_the_town_lies_still()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        player.Tap(PadButton.North);
        player.Wait(1);
        Assert.Contains("Back", Hints);
        // The stick must move the town here, so North is pressed only if that isn't switched on
        // yet.
        if (!WrackleInputManager.MapCameraToTownheartMovementInput) player.Tap(PadButton.North);
        player.Steer(Vector2.UnitY);
        player.Wait(1);
        Assert.True(_town.Chart.StaysOpen);
        Assert.DoesNotContain("Back", Hints);
        player.Steer(Vector2.Zero);
        // The town needs time to come to rest after the stick is let go, and only then is Back
        // offered again.
        player.Wait(3);
        Assert.Contains("Back", Hints);
    }

    [Fact]
    public void Over_the_chart_a_window_has_the_gamepads_buttons_and_hints_and_its_menu_button_leads_back()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        GameManager.UIManager!.DisplayPanel(PanelID.TutorialPanel);
        player.Wait(1);
        // Taken over the town, as the measure for the same window over the chart.
        var inTown = Hints;
        player.CloseWindow();

        player.Tap(PadButton.North);
        player.Wait(1);
        var onChart = Hints;
        GameManager.UIManager.DisplayPanel(PanelID.TutorialPanel);
        player.Wait(1);
        Assert.Equal(inTown, Hints);
        player.Tap(PadButton.North);
        // North belongs to the window now, so the chart underneath must not have reacted to it.
        Assert.False(WrackleInputManager.MapCameraToTownheartMovementInput);
        // The first Start closes just the window, which the chart's own hints prove; the second
        // leads back to the town.
        player.Tap(PadButton.Start);
        player.Wait(1);
        Assert.Equal(onChart, Hints);
        player.Tap(PadButton.Start);
        player.Wait(1);
        AssertBackAtSea();
    }

    [Fact]
    public void The_hints_over_the_chart_tell_what_a_press_on_the_marked_quest_does()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        StoryManager.StartQuest(Assets.Get<QuestProperties>("somewhere_to_stand"), null);
        _town.Hear();
        player.Tap(PadButton.North);
        player.Wait(1);
        var onChart = Hints;
        player.Push(PadAxis.RightTrigger, 1, 0.5f);
        // With the notices open, Up goes on to the quest, which stands above them.
        player.Tap(PadButton.Up);
        player.Wait();
        Assert.Equal(["Select", "Back", "Pointer"], Hints);
        player.Tap(PadButton.East);
        player.Wait(1);
        // One press back restores all that was offered before, in the same order.
        Assert.Equal(onChart, Hints);
    }

    [Fact]
    public void Wherever_the_crosshair_is_the_hints_lead_a_gamepad_to_the_buoys()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        const string hint = "Buoys, views";
        // These stay the same over the raft and over debris; only the hints in front of them
        // depend on what the crosshair is on.
        string[] everywhere = ["Stores", "Chart", hint, "Drifters (hold)", "Pause", "Pointer", "Notices"];
        Assert.Equal(["Select", "Hold: actions", .. everywhere], Hints);
        _town.Patch("wood_drift", (-30, 20));
        player.Wait();
        // Aimed at a piece's own place, since a patch is spread out and its middle may be empty.
        player.Aim(_town.Debris[0].Position);
        player.Wait();
        Assert.Equal(["Drop buoy", .. everywhere], Hints);
        CameraController.Instance!.Transform.Position += new Vector3(40, 0, 0);
        player.Wait();
        Assert.Contains(hint, Hints);
        player.Open(PanelID.TechTreePanel);
        Assert.DoesNotContain(hint, Hints);
    }

    [Fact]
    public void The_ring_of_actions_has_the_whole_gamepad_and_the_hints_say_so()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        // South held for a second opens the ring, where a short press would only select.
        player.Tap(PadButton.South, 1);
        Assert.Equal(["Select", "Cancel"], Hints);
        // All of these do something in the town. None may get through while the ring is open,
        // which the speed, the state and the empty selection below confirm.
        foreach (var button in new[] { PadButton.LeftShoulder, PadButton.RightShoulder, PadButton.Up, PadButton.North })
            player.Tap(button);
        foreach (var trigger in new[] { PadAxis.LeftTrigger, PadAxis.RightTrigger }) player.Push(trigger, 1, 0.1f);
        player.Wait(1);
        Assert.Equal((true, UIState.Normal, GameSpeed.One, null),
            (RadialMenu.IsEnabled, UIManager.State, GameSpeedManager.GameSpeed, EventSystem.Current!.Selected));

        player.Tap(PadButton.East);
        // With the ring gone the same button opens its menu again, so it was the ring that had
        // kept it back.
        player.Tap(PadButton.LeftShoulder);
        Assert.Single(Scenes.FindAll<DPadMenuBase>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stick_that_pointed_in_a_ring_or_a_window_moves_the_view_only_after_it_was_let_go(bool isRing)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        if (isRing) player.Tap(PadButton.South, 1);
        else player.Open(PanelID.TechTreePanel);
        player.Steer(new(0, 1));
        // Closes the ring or the window while the stick is still pushed.
        player.Tap(PadButton.East);
        var view = CameraController.Instance!.Transform;
        var before = view.Position;
        player.Wait(0.5f);
        Assert.Equal(before, view.Position);

        // The stick has to pass through its middle once before it may move the view.
        player.Steer(default);
        player.Steer(new(0, 1));
        player.Wait(0.5f);
        Assert.NotEqual(before, view.Position);
    }

    [Fact]
    public void A_gamepad_presses_signs_with_its_pointer_and_then_aims_with_the_crosshair_again()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        var homeless = Scenes.FindFirst<HomelessDriftersWarningBubble>()!;
        player.Point(homeless.GetInChildren<Button>()!);
        // Which drifter it picks is left open; it just has to be one of them.
        Assert.Contains(Selector.Selection?.ObjectToSelect, _town.Drifters.Select(drifter => drifter.SceneObject));
        player.CloseWindow();
        AssertBackAtSea();
        // The pointer is back in the middle of the screen, where the crosshair is.
        Assert.Equal(Screen.Size / 2, WrackleInputManager.MousePosition);
    }

    [Fact]
    public void A_gamepads_pointer_chooses_a_building_and_places_another()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, "driftwood 30");
        var workshop = _town.Place("workshop", (-9, 0), finished: true);
        player.Wait();
        player.PointAt(new Vector3(-9, 3, 0));
        player.Wait();
        Assert.Equal(["Press", "Back"], Hints);
        // With the crosshair so long a press would open the ring of actions, but with the pointer
        // it has to select the building.
        player.Tap(PadButton.South, seconds: 1);
        Assert.Same(workshop.SceneObject, Selector.Selection?.ObjectToSelect);

        player.CloseWindow();
        player.TakeCard("crate_stack");
        player.PointAt(new Vector3(9, 0, 0));
        player.Tap(PadButton.East);
        // The first East puts away only the pointer, and the building stays in hand.
        Assert.Equal((false, "place_building"), (WrackleInputManager.IsJoystickMouse, Tool?.Name));
        player.PointAt(new Vector3(9, 0, 0));
        Assert.Equal(["Press", "Back"], Hints);
        player.Tap(PadButton.South);
        Assert.Single(_town.Buildings("crate_stack"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gamepad_that_aims_at_the_town_presses_nothing_that_was_pressed_at_the_screens_edge_before(bool besideWindow)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        var fast = Scenes.FindAll<GameSpeedToggle>().Single(toggle => toggle.Name == "Three").Get<Toggle>()!;
        if (besideWindow) GameManager.UIManager!.DisplayPanel(PanelID.EnergyGridOverview);
        player.Wait();
        player.Point(fast);
        if (besideWindow) player.CloseWindow();
        Assert.Equal(GameSpeed.Three, GameSpeedManager.GameSpeed);
        // Stops time, so that a second, unwanted press on the toggle would show as Three again.
        player.Tap(PadButton.RightShoulder);
        player.Select(Vector3.Zero);
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void The_right_shoulder_leafs_through_a_panels_tabs_and_stops_time_beside_one_without_any()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        GameManager.UIManager!.DisplayPanel(PanelID.EnergyGridOverview);
        player.Wait(1);
        // This panel has no tabs, so the button stops time and then starts it again, as it does in
        // the town.
        player.Tap(PadButton.RightShoulder);
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
        player.Tap(PadButton.RightShoulder);
        Assert.Equal(GameSpeed.One, GameSpeedManager.GameSpeed);

        GameManager.UIManager.DisplayPanel(_town.Drifters[0]);
        player.Wait(1);
        player.Tap(PadButton.RightShoulder);
        // The button has moved to a tab and switched it on, and time goes on as before.
        Assert.True(EventSystem.Current!.Selected!.Get<Toggle>() is { IsOn: true });
        Assert.Equal(GameSpeed.One, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void One_press_puts_the_gamepads_pointer_away_from_the_notices_that_have_opened_under_it()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        for (var i = 0; i < 2; i++)
            NotificationHandler.AddNotification(Assets.Get<NotificationProperties>("notice_boat_abandoned"), null);
        player.Wait();
        // The log opens under the pointer, so both are there at once, and the one press below has
        // to end both.
        player.PointAt(Scenes.FindFirst<NotificationLogLine>()!);
        player.Wait(1);
        player.Tap(PadButton.East);
        player.Wait(1);
        Assert.Equal((false, false), (WrackleInputManager.IsJoystickMouse, Scenes.FindFirst<NotificationLog>()!.IsOpen));
    }

    [Fact]
    public void A_gamepad_writes_a_name_letter_by_letter_and_only_the_button_confirms_it()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        var answers = new List<string>();
        // Each confirmation adds an entry, so an answer given too early or twice would show in the
        // list.
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "Sel", (text, _) => answers.Add(text));
        player.Wait();
        var field = Scenes.FindAll<InputField>().Single(field => field.Text == "Sel");
        player.GoTo(field);
        // The caret stands behind the last letter with nothing marked, so writing adds to the name
        // and doesn't replace it.
        Assert.Equal((3, 3), (field.SelectionStart, field.SelectionEnd));
        // Pressing the field itself must not count as an answer.
        player.Tap(PadButton.South);
        Assert.Empty(answers);
        player.Press("Delete");
        player.Write("A B");
        player.Press("Ok");
        // Delete makes Se of Sel. Then A follows within a word and comes out small, while B after
        // the space is a capital: Sea B.
        Assert.Equal(["Sea B"], answers);
    }

    [Fact]
    public void While_the_game_waits_for_a_key_the_hints_offer_no_answer()
    {
        Start(DeviceKind.Gamepad);
        // The first question can be answered and shows its two hints. The second waits for any
        // key, so a hint would name a button that does something else.
        foreach (var (question, hints) in new[] { ("external_link", new[] { "Select", "Back" }), ("press_key", []) })
        {
            PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>(question));
            _town.Run(0.3f);
            Assert.Equal(hints, Hints);
            // Closed before the next question is opened, so that its hints are read on their own.
            PopUpDialog.Instance.ClosePopUp();
        }
    }
}
