using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The gamepad's buttons and hints while somebody speaks or asks.</summary>
public sealed class GamepadTalkTests : OneDeviceInTown
{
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
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        player.Wait(1);
        Assert.Equal(["Select", "Back"], Hints.Distinct());
        player.Tap(PadButton.East);
        player.Wait(1);
        Assert.Equal(before, Hints);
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
    public void A_gamepad_has_a_button_for_the_way_to_the_church()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        _town.Landmark("OldChurch_StartTile", (330, 0));
        _town.Talk("a_good_view", "church");
        _town.RunUntil(() => _town.Box.NavigationPrompt.Text, reaches: "Open the chart", 30);
        player.Tap(PadButton.West);
        player.Wait(2);
        Assert.True(_town.Chart.IsOpen);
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
        // Beside a line of a lesson the town's buttons work, too.
        string[] others = staging == "Lesson" ? ["Stores", "Chart", "Buoys, views", "Pause", "Pointer"] : [];
        Assert.Equal(["Continue", .. others], Hints);
        player.GoOn();
        player.Wait(1);
        Assert.Equal(["Select"], Hints);
        foreach (var button in new[] { PadButton.Right, PadButton.Down }) player.Tap(button);
        Assert.Empty(Scenes.FindAll<DPadMenuBase>());
        player.GoOn();
        Assert.Equal("Well.", _town.Box.Text);
    }

    [Fact]
    public void On_the_chart_a_line_of_a_lesson_has_one_button_and_the_hints_list_the_others()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties lesson: { staging: Lesson, script: { main: [Good morning., Well.] } }
            """);
        _town.Talk("lesson");
        player.Tap(PadButton.North);
        player.Wait(1);
        Assert.Superset(new HashSet<string> { "Continue", "Steer", "Back" }, Hints.ToHashSet());
        Assert.Empty(Hints.Intersect(["Plan a course", "Notices"]));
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

    [Theory]
    [InlineData(PanelID.ResourceManagementPanel, true)]
    [InlineData(PanelID.ResourceManagementPanel, false)]
    [InlineData(PanelID.AssignmentPanel, true)]
    [InlineData(PanelID.AssignmentPanel, false)]
    public void An_open_window_hears_no_button_while_the_player_answers(PanelID window, bool isQuestion)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties offer: { script: { main: [Good morning., Well.] } }
            """);
        _town.Place("workshop", (-9, 0), finished: true);
        string State() => string.Join(' ', GameManager.ResourceManager!.ReturnResourceLimits().Values
            .Cast<object>().Concat(GameManager.UIManager!.OpenPanels.Select(open => (object)open.ID)));
        GameManager.UIManager!.DisplayPanel(window);
        player.Wait(1);
        if (isQuestion) PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        else _town.Talk("offer");
        player.Wait(1);
        var before = State();
        foreach (var button in new[] { PadButton.RightShoulder, PadButton.LeftShoulder, PadButton.RightShoulder })
            player.Tap(button);
        Assert.Equal(before, State());
        if (isQuestion) player.Tap(PadButton.East);
        else _town.Hear();
        player.Wait(1);
        before = State();
        player.Tap(PadButton.RightShoulder);
        Assert.NotEqual(before, State());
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

    [Fact]
    public void A_press_too_many_at_the_end_of_a_talk_folds_no_stores()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties lesson: { staging: Lesson, script: { main: [Good morning., Well.] } }
            """);
        var fold = Scenes.FindAll<OpenCloseButton>().Single(button => button.Name == "Fold");
        bool AreFolded() => !fold.SceneObject.Find("Up")!.ActiveSelf;
        _town.Talk("lesson");
        player.Wait(1);
        player.TakeBuoy();
        player.PutToolAway();
        player.Wait(1);
        foreach (var line in new[] { "Well.", "" })
        {
            player.Wait(2);
            Assert.DoesNotContain("Stores", Hints);
            player.Tap(PadButton.West);
            Assert.Equal(line, _town.Box.Text);
        }
        player.Tap(PadButton.West);
        Assert.Equal((false, false), (Talks.AreGoingOn, AreFolded()));
        player.Wait(1);
        player.Tap(PadButton.West);
        Assert.True(AreFolded());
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
        player.Tap(PadButton.West);
        player.Wait(1);
        Assert.Equal("Well.", _town.Box.Text);
    }

    [Fact]
    public void A_line_that_was_read_stays_small_and_leaves_the_gamepad_to_the_town()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties lesson: { staging: Lesson, script: { main: [Good morning., Well., Off you go.] } }
            """);
        _town.Place("workshop", (-9, 0), finished: true);
        _town.Talk("lesson");
        player.Wait(2);
        float Size() => _town.Box.GetInChildren<SelectableGroup>()!.RectTransform.LocalScale.X;
        Assert.Equal(1, Size());
        player.Tap(PadButton.South);
        player.Wait(1);
        Assert.Equal("Well.", _town.Box.Text);
        player.TakeBuoy();
        player.Wait(0.5f);
        player.PutToolAway();
        player.Wait(1);
        Assert.True(Size() < 0.7f);
        player.Select(new(-9, 1, 0));
        Assert.Equal((true, "Well."), (GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel), _town.Box.Text));
        player.CloseWindow();
        player.Wait(1);
        player.Tap(PadButton.West);
        player.Wait(2);
        Assert.Equal(("Off you go.", 1), (_town.Box.Text, Size()));
    }

    [Fact]
    public void Over_a_talk_the_hints_are_those_of_whatever_has_the_gamepad()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        var ui = GameManager.UIManager!;
        // The last closes by itself while nobody calls.
        PanelID[] leadAway = [PanelID.GameEnd, PanelID.GameOver, PanelID.DialoguePanel, PanelID.TownNamingPanel,
            PanelID.GameStart, PanelID.RadioMessagePanel];
        List<string> faults = [];
        foreach (var id in ui.AllPanels.Select(panel => panel.ID).Distinct().Except(leadAway).ToList())
        {
            _town.Talk("offer");
            player.Wait(1);
            if (ui.CanDisplayPanel(id) && ui.DisplayPanel(id))
            {
                player.Wait(1);
                var hints = Hints;
                player.GoOn();
                if (hints.Contains("Continue") != (_town.Box.Text == "Good.")) faults.Add($"{id}: {string.Join(", ", hints)}");
                ui.CloseAllPanels();
                player.Wait(1);
            }
            _town.Hear();
            player.Wait(1);
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void A_line_that_explains_how_to_pick_something_outlasts_a_press_beside_it()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties lesson: { staging: Lesson, script: { main: ["Aim at it and press {CTLM:93}.", Well.] } }
            """);
        _town.Place("workshop", (-9, 0), finished: true);
        _town.Talk("lesson");
        player.Wait(2);
        player.Select(new(-20, 0, 0));
        player.Tap(PadButton.South);
        Assert.StartsWith("Aim at it", _town.Box.Text);
        player.Select(new(-9, 1, 0));
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));
    }

    [Fact]
    public void A_press_that_was_meant_for_the_town_turns_no_page_of_a_talk_that_has_just_begun()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        player.Pace = 0.25f;
        player.Tap(PadButton.South);
        _town.Talk("offer");
        for (var presses = 0; presses < 2; presses++) player.Tap(PadButton.South);
        Assert.Equal("Tea?", _town.Box.Text);
        player.Wait(1);
        player.Tap(PadButton.South);
        Assert.Equal("Good.", _town.Box.Text);
    }
}
