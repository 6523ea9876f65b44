using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>All that running a town takes, done with fingers alone and with a gamepad alone.</summary>
public sealed class OneDeviceTownTests : IDisposable
{
    Town _town = null!;

    public static TheoryData<DeviceKind> Both => [DeviceKind.Touch, DeviceKind.Gamepad];

    static CursorProperties? Tool => GameManager.CursorManager!.Properties;

    public void Dispose() => _town.Dispose();

    OneDevice Start(DeviceKind kind, string stock = "", bool researched = true, string? content = null)
    {
        _town = Town.Start(drifters: 2, stock: stock, researched: researched, content: content);
        Screen.Set(new(1280, 800));
        _town.Run(1);
        return OneDevice.Take(kind, _town.Game);
    }

    static string[] Hints =>
        [.. Scenes.FindAll<CtlmapActionInfoBarAction>().Select(hint => hint.GetInChildren<Label>()!.Text)];

    [Theory]
    [InlineData(PanelID.AssignmentPanel)]
    [InlineData(PanelID.ResourceManagementPanel)]
    [InlineData(PanelID.GameMenu)]
    [InlineData(PanelID.None)]
    public void Under_a_question_the_hints_are_those_for_the_answer(PanelID window)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        if (window == PanelID.None) WorldMapManager.WorldMap!.Open();
        else GameManager.UIManager!.DisplayPanel(window);
        player.Wait(1);
        var before = Hints;
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("leave_to_menu"));
        player.Wait(1);
        Assert.Equal(["Select", "Back"], Hints.Distinct());
        player.Tap(PadButton.East);
        player.Wait(1);
        Assert.Equal(before, Hints);
    }

    static void AssertBackAtSea()
    {
        Assert.Equal((UIState.Normal, null), (UIManager.State, Tool));
        Assert.Empty(GameManager.UIManager!.OpenPanels.Select(open => open.ID).Except([PanelID.Achievement]));
    }

    [Theory, MemberData(nameof(Both))]
    public void Drop_a_marker(DeviceKind kind)
    {
        var player = Start(kind);
        _town.Float("driftwood 3", (-9, 6));
        player.TakeBuoy();
        player.UseTool(new(-9, 0, 4));
        Assert.InRange(Vector2.Distance(new(-9, 4), Assert.Single(Scenes.FindAll<Marker>()).Transform.Position.Vector2TopDown()),
            0, 1.5f);
        Assert.Null(Tool);
    }

    [Theory, MemberData(nameof(Both))]
    public void Lay_a_walkway_and_place_a_building_that_turns_to_its_edge(DeviceKind kind)
    {
        var player = Start(kind, "driftwood 30, planks 10");
        player.TakeCard("walkway");
        player.UseTool(new(0, 0, 5));
        player.UseTool(new(0, 0, 11));
        player.PutToolAway();
        Assert.Single(_town.Community.WalkwaySegments);

        player.TakeCard("crate_stack");
        player.UseTool(new(-7, 0, 0));
        Assert.Equal(1, Assert.Single(_town.Buildings("crate_stack")).Transform.Forward.X, 0.1f);
        if (Tool is not null) player.PutToolAway();
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Turn_a_decoration_and_set_it_down(DeviceKind kind)
    {
        var player = Start(kind, "fittings 1, glass 2");
        var square = _town.Place("square", at: (-9, 0), finished: true).Get<DecorationSlots>()!;
        player.Wait();
        player.TakeCard("lamp_post", PanelID.DecorationCreation);
        player.TurnTool();
        player.UseTool(new(-9, 0.5f, 0));
        Assert.Equal(DecorationProperties.Turns.Quarter, Assert.Single(square.Decorations).Turn);
    }

    [Theory, MemberData(nameof(Both))]
    public void Order_a_recipe(DeviceKind kind)
    {
        var player = Start(kind, "old_net 7");
        var workshop = _town.Place("workshop", (-9, 0), finished: true).Get<Producer>()!;
        player.Wait();
        player.Select(new(-9, 1, 0));
        player.Press(Scenes.FindAll<ProductionPanelRecipeToggle>()[1].Get<Selectable>()!);
        player.Press("More");
        player.Press("More");
        Assert.Equal(2, workshop.Recipe("twist_rope").AmountToProduce);
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Fact]
    public void The_crosshair_says_that_a_buoy_cant_go_on_the_raft()
    {
        var player = Start(DeviceKind.Gamepad);
        player.TakeBuoy();
        Assert.Equal(CursorState.NoMove, Tool!.Cursor);
    }

    [Fact]
    public void A_gamepad_starts_in_the_list_of_other_buildings_on_the_one_that_is_shown()
    {
        var player = Start(DeviceKind.Gamepad);
        _town.Place("crate_stack", (9, 0), finished: true);
        _town.Place("crate_stack", (-9, 0), finished: true);
        player.Wait();
        player.Select(new(-9, 1, 0));
        player.Press("Others");
        Assert.Same(Scenes.FindAll<BuildableOverviewListItem>().Single(row => row.IsCurrent).SceneObject,
            EventSystem.Current!.Selected);
    }

    [Theory, MemberData(nameof(Both))]
    public void Change_a_duty(DeviceKind kind)
    {
        var player = Start(kind);
        player.Open(PanelID.AssignmentPanel);
        var row = Scenes.FindAll<DrifterDutiesRow>().Single(row => row.AgentReference == _town.Drifters[1]);
        player.Press(row.GetAllInChildren<AssignmentBox>().Single(box => box.Type == AssignmentType.Medicine));
        Assert.Equal([AssignmentPriority.Lowest, AssignmentPriority.Default],
            _town.Drifters.Select(drifter => drifter.GetPriority(AssignmentType.Medicine)));
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Link_a_cable_from_the_buildings_panel(DeviceKind kind)
    {
        var player = Start(kind);
        var battery = _town.Place("battery_bank", (0, 8), finished: true).Get<EnergyGridConnector>()!;
        player.Wait();
        player.Select(new(0, 0.5f, 8));
        if (Selectable.All.FirstOrDefault(control => control.Name == "Power") is { } tab) player.Press(tab);
        player.Press("Connect");
        player.UseTool(new(0, 1, 0));
        Assert.True(battery.IsConnected(_town.Heart.Get<EnergyGridConnector>()!));
        if (Tool is not null) player.PutToolAway();
        Assert.Null(Tool);
    }

    [Theory, MemberData(nameof(Both))]
    public void Choose_research(DeviceKind kind)
    {
        var player = Start(kind, researched: false);
        player.Open(PanelID.TechTreePanel);
        var card = Scenes.FindAll<TechTreePanelNode>().Single(card => card.Node.AssetName == "stores");
        player.Press(card);
        if (kind == DeviceKind.Touch)
            player.Press(Scenes.FindAll<Label>().Single(label => label.PlainText == "Research this").GetInParents<Button>()!);
        Assert.True(_town.Community.Research.IsCurrentResearch(card.Node));
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Sail(DeviceKind kind)
    {
        var player = Start(kind);
        var (start, heading) = (_town.Position, GameManager.WorldManager!.World!.TownheartRotation);
        player.Sail(seconds: 2);
        Assert.True(Vector3.Distance(start, _town.Position) > 5);
        Assert.InRange(Angles.Signed(Vector3.Transform(Vector3.UnitZ, heading),
            Vector3.Transform(Vector3.UnitZ, GameManager.WorldManager.World.TownheartRotation), Vector3.UnitY), 5, 179);
        AssertBackAtSea();
    }

    [Fact]
    public void A_tap_on_the_chart_plans_a_course_that_its_button_sails()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        var start = _town.Position;
        player.Press("Chart");
        player.Wait(1);
        player.Tap(Screen.Size / 2 + new Vector2(90, 60));
        player.Wait(0.5f);
        player.Press("SetSail");
        player.Wait(5);
        player.Press("MapButton");
        player.Wait(1);
        Assert.True(Vector3.Distance(start, _town.Position) > 5);
    }

    [Fact]
    public void What_a_window_forbids_a_gamepad_ends_when_the_mouse_takes_over_and_returns_with_the_gamepad()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        player.Select(Construction.TownheartPosition);
        Assert.True(UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext));
        _town.Game.Tap(Key.F12);
        player.Wait();
        Assert.Equal(PanelContainerFlags.None, GameManager.UIManager!.PanelContainerFlags);
        player.Push(PadAxis.RightX, 1, 0.1f);
        Assert.True(UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext));
    }

    [Fact]
    public void A_gamepad_closes_one_window_at_a_time_and_a_key_all()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        player.Select(Construction.TownheartPosition);
        player.Open(PanelID.GameMenu);
        player.CloseWindow();
        Assert.Equal([PanelID.BuildablePanel], GameManager.UIManager!.OpenPanels.Select(open => open.ID));
        player.CloseWindow();
        player.Open(PanelID.GameMenu);
        player.Tap(PadButton.South, seconds: 0.5f);
        AssertBackAtSea();

        player.Select(Construction.TownheartPosition);
        player.Open(PanelID.GameMenu);
        _town.Game.Tap(Key.Escape);
        player.Wait();
        AssertBackAtSea();
    }

    [Fact]
    public void A_gamepad_plans_a_course_to_its_crosshair_but_not_while_it_goes_on_in_a_talk()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        static bool IsCoursePlanned() => Scenes.FindFirst<MovementEventButton>().Exists();
        player.Tap(PadButton.North);
        player.Wait(1);
        player.Push(PadAxis.LeftX, 1, 0.1f);
        _town.Talk("offer");
        player.Wait(1);
        for (var i = 0; i < 9 && Talks.AreGoingOn; i++) player.GoOn();
        player.GoOn();
        Assert.Equal((false, false), (Talks.AreGoingOn, IsCoursePlanned()));
        player.Push(PadAxis.LeftX, 1, 0.1f);
        player.GoOn();
        Assert.True(IsCoursePlanned());
        player.Wait(2);
        player.GoOn();
        Assert.NotNull(WorldMapManager.WorldMap!.BoundFor);
    }

    [Fact]
    public void A_gamepad_follows_the_lesson_to_the_church()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        _town.Landmark("OldChurch_StartTile", (330, 0));
        _town.Talk("a_good_view", "church");
        void Follow(string prompt)
        {
            _town.RunUntil(() => _town.Box.NavigationPrompt.Text, reaches: prompt, 30);
            player.Tap(PadButton.West);
            player.Wait(2);
        }
        Follow("Open the chart");
        for (var pushes = 0; pushes < 40 && !_town.Chart.TryReturnPointedLandmark(out _); pushes++)
            player.Push(PadAxis.LeftX, 1, 0.05f);
        Assert.False(EventSystem.Current!.Selected.Exists());
        player.GoOn();
        player.Wait(1);
        player.GoOn();
        Follow("Return to the sea");
        // The same button folds the stores where no prompt has it.
        var fold = Scenes.FindAll<OpenCloseButton>().Single(button => button.Name == "Fold");
        Assert.True(fold.SceneObject.Find("Up")!.ActiveSelf);
        Follow("Find the church");
        player.GoOn();
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.LandmarkPanel));
    }

    [Fact]
    public void A_talks_prompt_shows_its_button_only_while_no_opened_list_has_it()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        _town.Landmark("OldChurch_StartTile", (90, 0));
        for (var i = 0; i < 2; i++)
            NotificationHandler.AddNotification(Assets.Get<NotificationProperties>("notice_boat_abandoned"), null);
        _town.Talk("a_good_view", "church");
        _town.RunUntil(() => _town.Box.NavigationPrompt.Text, reaches: "Find the church", 30);
        bool ShowsButton() => _town.Box.NavigationPrompt.SceneObject.Find("Glyph")!.ActiveSelf;
        Assert.True(ShowsButton());

        player.Push(PadAxis.RightTrigger, 1, 0.1f);
        player.Wait(0.5f);
        Assert.Equal((true, false), (Hints.Contains("Remove"), ShowsButton()));
        player.Tap(PadButton.West);
        Assert.Single(Scenes.FindFirst<NotificationLog>()!.Notifications);

        player.Tap(PadButton.East);
        player.Wait(0.5f);
        Assert.True(ShowsButton());
    }

    [Fact]
    public void Quick_taps_past_the_end_of_a_talk_plan_no_course_on_the_chart_behind_it()
    {
        var player = (Fingers)Start(DeviceKind.Touch, content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        static bool IsCoursePlanned() => Scenes.FindFirst<MovementEventButton>().Exists();
        player.Press("Chart");
        player.Wait(1);
        _town.Talk("offer");
        player.Wait(1);
        var spot = Fingers.MiddleOf(DialoguePanel.Instance!.AdvancePrompt);
        for (var taps = 0; taps < 7; taps++) player.Tap(spot);
        Assert.Equal((false, false), (Talks.AreGoingOn, IsCoursePlanned()));
        player.Wait(1);
        player.Tap(spot);
        Assert.True(IsCoursePlanned());
    }

    [Fact]
    public void A_second_press_on_a_building_neither_switches_it_off_nor_takes_it_down()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        _town.Place("workshop", (-9, 0), finished: true);
        player.Wait();
        player.Select(new(-9, 1, 0));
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
        player.Tap(PadButton.West);
        Assert.Equal(2, _town.Stock("driftwood"));
        Assert.NotNull(Scenes.FindFirst<CommunityInventoryPanel>());
    }

    [Fact]
    public void A_finger_that_reads_about_a_good_keeps_it_and_a_double_tap_throws_one_overboard()
    {
        var player = (Fingers)Start(DeviceKind.Touch, "driftwood 3");
        player.Select(Construction.TownheartPosition);
        player.Press("Store");
        var good = Scenes.FindAll<InventoryViewSelectable>()[0];
        var finger = player.Hold(good);
        player.Wait(1);
        Assert.Contains("double tap throws one", TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText);
        player.Up(finger);
        player.Up(player.Hold(good));
        Assert.Equal(3, _town.Stock("driftwood"));
        player.DoubleTap(good);
        Assert.Equal(2, _town.Stock("driftwood"));
    }

    [Fact]
    public void A_gamepad_writes_a_name_letter_by_letter_and_only_the_button_confirms_it()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        var answers = new List<string>();
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "Sel", (text, _) => answers.Add(text));
        player.Wait();
        var field = Scenes.FindAll<InputField>().Single(field => field.Text == "Sel");
        Assert.Equal((3, 3), (field.SelectionStart, field.SelectionEnd));
        player.Tap(PadButton.South);
        Assert.Empty(answers);
        player.Press("Delete");
        player.Write("A B");
        player.Press("Ok");
        Assert.Equal(["Sea B"], answers);
    }

    [Fact]
    public void A_gamepad_writes_on_where_fingers_began_a_name()
    {
        var fingers = Start(DeviceKind.Touch);
        TextEntry.HasScreenKeyboard.Value = false;
        var answers = new List<string>();
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "", (text, _) => answers.Add(text));
        fingers.Wait();
        fingers.Write("SE");
        var player = new PadInHand(_town.Game);
        player.Write("A");
        player.Press("Ok");
        Assert.Equal(["Sea"], answers);
    }

    [Fact]
    public void A_gamepad_puts_away_the_question_for_a_name_that_a_finger_opened()
    {
        var fingers = Start(DeviceKind.Touch);
        TextEntry.HasScreenKeyboard.Value = false;
        var answers = new List<bool>();
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "Sel", (_, isYes) => answers.Add(isYes));
        fingers.Wait();
        var player = new PadInHand(_town.Game);
        player.Tap(PadButton.South);
        Assert.Empty(answers);
        player.Tap(PadButton.East);
        Assert.Equal([false], answers);
    }

    [Theory, MemberData(nameof(Both))]
    public void Seeds_in_hand_bring_the_only_bed_into_sight(DeviceKind kind)
    {
        var player = Start(kind, "potato_seed 1");
        var field = _town.Place("field", (0, -14), finished: true).Get<DecorationSlots>()!;
        CameraController.Instance!.Transform.Position = new(0, 0, 90);
        player.Wait(1);
        player.TakeCard("potato_plant", PanelID.DecorationCreation);
        player.Wait(2);
        if (player is Fingers fingers) fingers.Tap("place");
        else player.GoOn();
        Assert.Single(field.Decorations);
    }

    [Theory]
    [InlineData(DeviceKind.Touch, true)]
    [InlineData(DeviceKind.Touch, false)]
    [InlineData(DeviceKind.Gamepad, true)]
    [InlineData(DeviceKind.Gamepad, false)]
    public void Seeds_are_aimed_at_one_free_bed_after_the_other(DeviceKind kind, bool isFromFieldsPanel)
    {
        var player = Start(kind, "potato_seed 9");
        var field = _town.Place("field", (0, -14), finished: true).Get<DecorationSlots>()!;
        player.Wait(1);
        if (isFromFieldsPanel)
        {
            player.Select(field.Transform.Position);
            player.Press("Plant");
            player.Wait(1);
            player.Press("potato_plant");
        }
        else
        {
            // Past one corner of the field, from where the other is out of reach.
            var corner = field.Slots[0].Transform.Position;
            CameraController.Instance!.Transform.Position = corner + (corner - field.Slots[^1].Transform.Position) / 2;
            player.Wait(1);
            player.TakeCard("potato_plant", PanelID.DecorationCreation);
        }
        player.Wait(1.5f);
        for (var planted = 1; planted <= field.Slots.Length; planted++)
        {
            if (player is Fingers fingers) fingers.Tap("place");
            else player.GoOn();
            Assert.Equal(planted, field.Decorations.Count);
        }
    }

    /// <summary>A finger has the system's keys on a phone, and on many desktops none.</summary>
    [Theory, MemberData(nameof(Both))]
    public void Look_something_up_without_a_keyboard(DeviceKind kind)
    {
        var player = Start(kind);
        TextEntry.HasScreenKeyboard.Value = false;
        GameManager.UIManager!.DisplayPanel(PanelID.SurvivalGuide);
        player.Wait(1);
        player.Press("Search");
        player.Write("BED");
        player.Press("Ok");
        Assert.Equal("Bed", Scenes.FindFirst<SearchBar>()!.Text);
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Fact]
    public void Fingers_type_a_limit_on_a_board_of_digits()
    {
        var player = Start(DeviceKind.Touch);
        TextEntry.HasScreenKeyboard.Value = false;
        _town.Place("workshop", (-9, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.ResourceManagementPanel);
        player.Wait(1);
        var limit = Scenes.FindAll<ResourceManagementInputField>()[0];
        player.Press(limit.GetInChildren<InputField>()!);
        var keys = Scenes.FindFirst<LetterBoard>()!.GetAllInChildren<Label>();
        Assert.Equal("1234567890", string.Concat(keys.Select(key => key.Text)));
        player.Write("120");
        player.Press("Ok");
        Assert.Equal(120, GameManager.ResourceManager!.ReturnResourceLimit(limit.ItemProperties));
    }

    [Fact]
    public void A_finger_that_reads_about_a_batch_leaves_it_in_the_queue_and_a_tap_cancels_it()
    {
        var player = (Fingers)Start(DeviceKind.Touch, "old_net 7");
        var workshop = _town.Place("workshop", (-9, 0), finished: true).Get<Producer>()!;
        workshop.QueueRecipe(workshop.Recipe("twist_rope"));
        GameManager.UIManager!.DisplayPanel(workshop.Buildable);
        player.Wait(1);
        var batch = Scenes.FindFirst<ProductionPanel>()!.SceneObject.Find("Queue")!.GetInChildren<Button>()!;
        var finger = player.Hold(batch);
        player.Wait(1.5f);
        player.Up(finger);
        Assert.Single(workshop.QueuedRecipes);
        player.Press(batch);
        Assert.Empty(workshop.QueuedRecipes);
    }

    [Fact]
    public void A_tap_on_a_grey_button_says_why_long_enough_to_be_read()
    {
        var player = Start(DeviceKind.Touch);
        GameSpeedManager.ToggleGameSpeedZero();
        GameManager.UIManager!.DisplayPanel(PanelID.DailyReportPanel);
        player.Wait(1);
        ((Fingers)player).Tap(Fingers.MiddleOf(OneDevice.Find("Previous")));
        var bubble = TooltipPanel.Instance!.SceneObject.Find("Error")!;
        player.Wait(2);
        Assert.Equal((true, "This is the first."), (bubble.ActiveSelf, bubble.GetInChildren<Label>()?.Text));
        player.Wait(5);
        Assert.False(bubble.ActiveSelf);
    }

    [Fact]
    public void Whoever_takes_the_gamepad_up_for_an_answer_stops_time_with_it_afterwards()
    {
        Start(DeviceKind.Touch);
        _town.Game.Tap(Key.F12);
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("leave_to_desktop"));
        var player = new PadInHand(_town.Game);
        player.Press("Cancel");
        player.Tap(PadButton.RightShoulder);
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void What_the_mouse_clicked_last_is_not_pressed_again_by_a_gamepad()
    {
        Start(DeviceKind.Touch);
        _town.Float("driftwood 3", (-9, 6));
        _town.Game.Click(OneDevice.Find("SwimmingBuoy"));
        Assert.NotNull(Tool);
        new PadInHand(_town.Game).UseTool(new(-9, 0, 4));
        Assert.Single(Scenes.FindAll<Marker>());
        Assert.Null(Tool);
    }

    [Fact]
    public void A_talk_closes_the_gamepads_menu()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        player.Tap(PadButton.Right);
        Assert.Single(Scenes.FindAll<DPadMenuBase>());
        _town.Talk("offer");
        player.Wait(1);
        Assert.Empty(Scenes.FindAll<DPadMenuBase>());
    }

    [Fact]
    public void Whoever_has_a_walkway_in_hand_can_take_something_of_another_kind_instead()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, "driftwood 30");
        player.TakeCard("walkway");
        player.TakeCard("crate_stack");
        Assert.Equal("place_building", Tool?.Name);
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
        foreach (var button in new[] { PadButton.East, PadButton.South })
        {
            player.Push(PadAxis.RightTrigger, 1, 0.1f);
            player.Wait();
            player.GoTo(disc);
            player.Tap(button);
            Assert.NotEqual(disc.SceneObject, EventSystem.Current!.Selected);
        }
        Assert.True(wreck.Behaviour().IsSelected());
    }

    [Fact]
    public void A_finger_gets_to_an_older_notice()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        foreach (var drifter in _town.Drifters)
            NotificationHandler.AddNotification(Assets.Get<NotificationProperties>("notice_boat_abandoned"),
                new AgentObjectOfInterest(drifter));
        player.Wait(1);
        NotificationLogLine LineOf(Agent drifter) => Scenes.FindAll<NotificationLogLine>()
            .Single(line => line.Data?.ObjectOfInterest is AgentObjectOfInterest target && target.Agent == drifter);
        void Tap(Agent drifter)
        {
            player.Tap(Fingers.MiddleOf(LineOf(drifter)));
            player.Wait(0.5f);
        }
        var log = Scenes.FindFirst<NotificationLog>()!;
        Tap(_town.Drifters[1]);
        Assert.Equal((true, null), (log.IsOpen, Selector.Selection));
        player.Select(new(18, 0, 0));
        player.Wait(0.5f);
        Assert.False(log.IsOpen);

        Tap(_town.Drifters[1]);
        Tap(_town.Drifters[0]);
        Assert.Equal((false, _town.Drifters[0].SelectionLink), (log.IsOpen, Selector.Selection));
    }

    [Theory, MemberData(nameof(Both))]
    public void Pressing_the_goods_of_a_wreck_ticks_their_line(DeviceKind kind)
    {
        var player = Start(kind);
        var wreck = _town.Landmark("ship_wreck", (0, -70));
        _town.Open(wreck);
        player.Wait(1);
        player.Press(Scenes.FindAll<MarkerPanelItemSlot>()[0].Get<Button>()!);
        Assert.True(wreck.Category("timber").IsToggled);
    }

    [Fact]
    public void Down_leads_a_gamepad_from_line_to_line_of_a_wreck_and_its_goods_lie_sideways()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        _town.Open(_town.Landmark("ship_wreck", (0, -70)));
        player.Wait(1);
        var lines = Scenes.FindAll<LandmarkActionSalvageCategoryToggle>()
            .OrderByDescending(line => line.RectTransform.ScreenRect.Center.Y).ToArray();
        lines[0].Select();
        player.Tap(PadButton.Down);
        Assert.Same(lines[1].SceneObject, EventSystem.Current!.Selected);
        player.Tap(PadButton.Up);
        Assert.Same(lines[0].SceneObject, EventSystem.Current.Selected);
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
        if (!WrackleInputManager.MapCameraToTownheartMovementInput) player.Tap(PadButton.North);
        player.Steer(Vector2.UnitY);
        player.Wait(1);
        Assert.True(_town.Chart.StaysOpen);
        Assert.DoesNotContain("Back", Hints);
        player.Steer(Vector2.Zero);
        player.Wait(3);
        Assert.Contains("Back", Hints);
    }

    [Fact]
    public void Over_the_chart_a_window_has_the_gamepads_buttons_and_hints_and_its_menu_button_leads_back()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        GameManager.UIManager!.DisplayPanel(PanelID.TutorialPanel);
        player.Wait(1);
        var inTown = Hints;
        player.CloseWindow();

        player.Tap(PadButton.North);
        player.Wait(1);
        var onChart = Hints;
        GameManager.UIManager.DisplayPanel(PanelID.TutorialPanel);
        player.Wait(1);
        Assert.Equal(inTown, Hints);
        player.Tap(PadButton.North);
        Assert.False(WrackleInputManager.MapCameraToTownheartMovementInput);
        player.Tap(PadButton.Start);
        player.Wait(1);
        Assert.Equal(onChart, Hints);
        player.Tap(PadButton.Start);
        player.Wait(1);
        AssertBackAtSea();
    }

    [Fact]
    public void Wherever_the_crosshair_is_the_hints_lead_a_gamepad_to_the_buoys()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        const string hint = "Buoys, views";
        Assert.Equal(["Select", "Hold: actions", hint, "Pointer"], Hints);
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
        player.Tap(PadButton.South, 1);
        Assert.Equal(["Select", "Cancel"], Hints);
        foreach (var button in new[] { PadButton.LeftShoulder, PadButton.RightShoulder, PadButton.Up, PadButton.North })
            player.Tap(button);
        foreach (var trigger in new[] { PadAxis.LeftTrigger, PadAxis.RightTrigger }) player.Push(trigger, 1, 0.1f);
        player.Wait(1);
        Assert.Equal((true, UIState.Normal, GameSpeed.One, null),
            (RadialMenu.IsEnabled, UIManager.State, GameSpeedManager.GameSpeed, EventSystem.Current!.Selected));

        player.Tap(PadButton.East);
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
        player.Tap(PadButton.East);
        var view = CameraController.Instance!.Transform;
        var before = view.Position;
        player.Wait(0.5f);
        Assert.Equal(before, view.Position);

        player.Steer(default);
        player.Steer(new(0, 1));
        player.Wait(0.5f);
        Assert.NotEqual(before, view.Position);
    }

    [Theory]
    [InlineData("Lesson")]
    [InlineData("Story")]
    [InlineData("Scene")]
    public void A_talk_has_the_whole_gamepad_and_the_hints_say_so(string staging)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: $$"""
            DialogueTreeProperties offer:
              staging: {{staging}}
              script: { main: [Good morning., Tea?, { choose: { Please.: [Good.], No.: [Well.] } }] }
            """);
        player.Push(PadAxis.RightTrigger, 1, 0.1f);
        _town.Talk("offer");
        player.Wait(1);
        Assert.Equal(["Continue"], Hints);
        player.GoOn();
        player.Wait(1);
        Assert.Equal(["Select"], Hints);
        foreach (var button in new[] { PadButton.Right, PadButton.Down }) player.Tap(button);
        Assert.Empty(Scenes.FindAll<DPadMenuBase>());
        player.GoOn();
        Assert.Equal("Well.", _town.Box.Text);
    }

    [Fact]
    public void A_button_that_a_line_tells_the_player_to_press_works_at_once()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, "driftwood 30", content: """
            DialogueTreeProperties lesson:
              staging: Lesson
              script:
                main:
                  - Mate: Stack crates.
                    wait: { conditions: [{ kind: BuildObjective, buildable: crate_stack, requiredBuildAction: Place }] }
                  - { Mate: Look at the chart., wait: { conditions: [{ kind: OpenCloseWorldMapObjective }] } }
                  - Good.
            """);
        _town.Talk("lesson");
        player.Wait(1);
        player.TakeCard("crate_stack");
        Assert.Equal("Stack crates.", _town.Box.Text);
        player.UseTool(new(7, 0, 0));
        player.Wait(1);
        Assert.Equal(("Look at the chart.", null), (_town.Box.Text, Tool));
        player.Tap(PadButton.North);
        player.Wait(1);
        Assert.Equal(("Good.", UIState.Map), (_town.Box.Text, UIManager.State));
    }

    [Theory]
    [InlineData(PanelID.TechTreePanel)]
    [InlineData(PanelID.AssignmentPanel)]
    [InlineData(PanelID.ResourceManagementPanel)]
    [InlineData(PanelID.QuestLogPanel)]
    public void Whoever_speaks_up_below_an_open_window_has_the_gamepads_button_until_he_is_done(PanelID window)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, researched: false, content: """
            DialogueTreeProperties offer: { script: { main: [Good morning., Well.] } }
            """);
        GameManager.UIManager!.DisplayPanel(window);
        player.Wait(1);
        player.Tap(PadButton.Right);
        _town.Talk("offer");
        player.Wait(1);
        var research = _town.Community.Research.CurrentResearch;
        Assert.Contains("Continue", Hints);
        player.Tap(PadButton.South);
        player.Wait(1);
        Assert.Equal("Well.", _town.Box.Text);
        player.Tap(PadButton.South);
        player.Wait(1);
        Assert.Equal((false, true), (Talks.AreGoingOn, GameManager.UIManager.IsPanelOpen(window)));
        Assert.Equal(research, _town.Community.Research.CurrentResearch);
    }

    [Fact]
    public void Below_a_window_that_has_the_gamepads_button_a_talk_shows_another_one_and_goes_on_with_it()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, researched: false, content: """
            DialogueTreeProperties lesson: { staging: Lesson, script: { main: [Good morning., Well.] } }
            """);
        _town.Talk("lesson");
        player.Wait(1);
        bool ShowsKey() => Scenes.FindAll<CtlmapButton>().Exists(key => key.Name == "Key" && key.ActionImage!.IsActiveAndEnabled);
        Assert.False(ShowsKey());
        player.Open(PanelID.TechTreePanel);
        player.Wait(1);
        Assert.Equal((true, "Good morning."), (ShowsKey(), _town.Box.Text));
        player.Tap(PadButton.West);
        player.Wait(1);
        Assert.Equal((true, "Well."), (ShowsKey(), _town.Box.Text));
        player.Tap(PadButton.West);
        player.Wait(1);
        Assert.Equal((false, true), (Talks.AreGoingOn, GameManager.UIManager!.IsPanelOpen(PanelID.TechTreePanel)));
    }

    [Theory]
    [InlineData(PanelID.AssignmentPanel)]
    [InlineData(PanelID.DietPanel)]
    [InlineData(PanelID.OrderPanel)]
    public void The_gamepads_button_that_lowers_what_is_selected_doesnt_go_on_in_a_talk_below(PanelID window)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties lesson: { staging: Lesson, script: { main: [Good morning., Well.] } }
            """);
        _town.Talk("lesson");
        player.Wait(1);
        GameManager.UIManager!.DisplayPanel(window);
        player.Wait(1);
        player.Tap(PadButton.West);
        player.Wait(1);
        Assert.Equal("Good morning.", _town.Box.Text);
        GameManager.UIManager.ClosePanel(window);
        player.Wait(1);
        player.Tap(PadButton.South);
        player.Wait(1);
        Assert.Equal("Well.", _town.Box.Text);
    }

    [Fact]
    public void A_tap_on_a_grey_card_tells_what_is_missing()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        player.TakeCard("crate_stack");
        player.Wait(1);
        Assert.Null(Tool);
        Assert.Single(Scenes.FindAll<BuildableTooltip>());
        player.Tap(Screen.Size * new Vector2(0.6f, 0.4f));
        player.Wait(1);
        Assert.Empty(Scenes.FindAll<BuildableTooltip>());
    }

    [Fact]
    public void The_button_that_places_stays_under_the_finger_when_somebody_speaks()
    {
        var player = Start(DeviceKind.Touch, "driftwood 30", content: """
            DialogueTreeProperties lesson: { staging: Lesson, script: { main: [Stack crates.] } }
            """);
        player.TakeCard("crate_stack");
        player.Wait(1);
        var button = Fingers.Control("place");
        var place = Fingers.MiddleOf(button);
        _town.Talk("lesson");
        player.Wait(1);
        Assert.NotEmpty(Scenes.FindAll<TouchPrompt>());
        Assert.Equal(place, Fingers.MiddleOf(button));
    }

    [Fact]
    public void A_gamepad_presses_signs_with_its_pointer_and_then_aims_with_the_crosshair_again()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        var homeless = Scenes.FindFirst<HomelessDriftersWarningBubble>()!;
        player.Point(homeless.GetInChildren<Button>()!);
        Assert.Contains(Selector.Selection?.ObjectToSelect, _town.Drifters.Select(drifter => drifter.SceneObject));
        player.CloseWindow();
        AssertBackAtSea();
        Assert.Equal(Screen.Size / 2, WrackleInputManager.MousePosition);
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
        player.Tap(PadButton.RightShoulder);
        player.Select(Vector3.Zero);
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void One_press_puts_the_gamepads_pointer_away_from_the_notices_that_have_opened_under_it()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        for (var i = 0; i < 2; i++)
            NotificationHandler.AddNotification(Assets.Get<NotificationProperties>("notice_boat_abandoned"), null);
        player.Wait();
        player.PointAt(Scenes.FindFirst<NotificationLogLine>()!);
        player.Wait(1);
        player.Tap(PadButton.East);
        player.Wait(1);
        Assert.Equal((false, false), (WrackleInputManager.IsJoystickMouse, Scenes.FindFirst<NotificationLog>()!.IsOpen));
    }

    [Theory, MemberData(nameof(Both))]
    public void Answer_a_talk(DeviceKind kind)
    {
        var player = Start(kind, content: """
            DialogueTreeProperties offer:
              script:
                main: [Tea?, { choose: { Please.: [Good.], No thanks.: [More for me.] } }]
            """);
        _town.Talk("offer");
        player.Wait(1);
        for (var i = 0; i < 3 && !_town.Box.Choices.Any(); i++) player.GoOn();
        player.Press(_town.Box.Choices.Last().Get<Selectable>()!);
        Assert.Equal(["More for me."], _town.HearWords());
        player.Wait();
        AssertBackAtSea();
    }
}
