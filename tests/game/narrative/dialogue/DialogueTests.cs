using WrackleGame;

namespace Wrackle.Tests;

public sealed class DialogueTests
{
    const string Scripts = """
        kind: DialogueTreeProperties
        chat: { script: { main: [One., "Two, says {NAME}."], other: [Other.] } }
        lesson: { staging: Lesson, script: { main: [One., Two.] } }
        scene: { staging: Scene, script: { main: [Hush.] } }
        offer:
          script:
            main:
              - Tea?
              - choose:
                  Please.: [{ Mate: Good., answer: Yes }]
                  No thanks.: [{ answer: No, end: true }]
              - Milk's off.
        optional:
          staging: Lesson
          script:
            main:
              - { Mate: Picked., if: [{ kind: DialogueConditionSelectedBuildable }] }
              - { Mate: Unpicked., unless: [{ kind: DialogueConditionSelectedBuildable }] }
              - { Mate: A store., if: [{ kind: DialogueConditionBuildableBuilt, buildable: crate_stack }] }
              - { Mate: Nobody yet., if: [{ kind: DialogueConditionSavedDriftersCount, count: 0 }] }
              - { Mate: Rich., if: [{ kind: DialogueConditionWrackleSalvaged, itemProperties: driftwood }] }
              - { Mate: Pad., if: [{ kind: DialogueConditionInputsType, inputsTypes: Joystick }] }
        windows:
          script:
            main:
              - panel: ResourceManagementPanel
              - Closed.
              - popUp: leave_to_menu
              - Answered.
        eventful:
          script:
            main:
              - Mate: Now.
                do: [{ kind: DialogueEventGameEvent, gameEventType: DialogueStarted, shouldTriggerOnDialogueRepeat: false }]
                then: [{ kind: DialogueEventGameEvent, gameEventType: DialogueResponse }]
        """;

    sealed class Asker(string talk, string? passage = null) : IDialogueInteractable
    {
        public List<DialogueResponseType> Heard { get; } = [];
        public bool Queue { get; init; } = true;
        public float Delay { get; init; }
        public DialogueTreeProperties? DialogueProperties => talk == "" ? null : Assets.Get<DialogueTreeProperties>(talk);

        public Asker Ask()
        {
            DialogueGameEvent.DispatchDialogueStartRequest(this);
            return this;
        }

        public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue) => Heard.Add(response);

        public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint) =>
            new DialogueBranchReference(DialogueProperties, passage).TryGetReference(out entryPoint);

        public bool TryGetMainSpeaker(out AgentDescriptor? speaker) => (speaker = null) is not null;
    }

    static Town Start() => Town.Start(drifters: 2, content: Scripts);

    [Fact]
    public void The_first_click_fills_the_sentence_and_the_second_goes_on()
    {
        using var town = Start();
        town.Talk("chat");
        var box = town.Box.GetInChildren<Button>()!;
        Assert.True(town.Box.IsTyping);

        town.Game.Click(box);
        Assert.Equal(("One.", false), (town.Box.Text, town.Box.IsTyping));
        town.Game.Click(box);
        Assert.Equal($"Two, says {town.Drifters[0].Name}.", town.Box.Text);

        town.RunUntil(() => !town.Box.IsTyping, maxSeconds: 3);
        town.Game.Tap(Key.Enter);
        town.Run(0.2f);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.DialoguePanel));
    }

    [Theory]
    [InlineData("sea")]
    [InlineData("button")]
    [InlineData("chart")]
    [InlineData("chart and back")]
    [InlineData("place on the chart")]
    public void Enter_goes_on_in_a_talk_whatever_was_clicked_before(string clicked)
    {
        using var town = Start();
        town.Talk("lesson");
        town.RunUntil(() => !town.Box.IsTyping, maxSeconds: 3);
        var (build, presses) = (Scenes.FindAll<Button>().Single(button => button.Name == "Build"), 0);
        build.Clicked.Add(() => presses++);
        if (clicked == "button") town.Game.Click(build);
        else if (clicked == "sea")
        {
            Devices.Post(new MouseMoved(new(640, 300), System.Numerics.Vector2.One));
            ClickAgain(town);
        }
        else town.OpenChart();
        if (clicked == "place on the chart") town.ClickOnChart(120, 60);
        if (clicked == "chart and back") town.CloseChart();
        var pressesBefore = presses;
        town.Run(0.2f);

        town.Game.Tap(Key.Enter);
        Assert.Equal(("Two.", pressesBefore), (town.Box.Text, presses));
    }

    [Fact]
    public void Enter_goes_on_in_a_talk_rather_than_take_back_the_order_that_was_clicked_before()
    {
        using var town = Start();
        var workshop = town.Producer("workshop");
        town.Talk("lesson");
        workshop.Buildable.OnSelected(playSelectionSound: false);
        town.Run(1);
        town.Game.Tap(Key.Enter);
        town.Run(1);
        town.Game.Click(Scenes.FindAll<Toggle>().Single(toggle => toggle.Name == "Always"));
        town.Run(0.2f);
        Assert.True(workshop.SelectedRecipe.IsContinuous);

        town.Game.Tap(Key.Digit3);
        town.Run(0.2f);
        town.Game.Tap(Key.Enter);
        town.Run(1);
        Assert.True(workshop.SelectedRecipe.IsContinuous);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.DialoguePanel));
    }

    [Fact]
    public void A_click_that_was_aimed_before_a_talk_moved_the_window_hits_nothing()
    {
        using var town = Start();
        var ui = GameManager.UIManager!;
        ui.DisplayPanel(PanelID.AssignmentPanel);
        town.Run(1);
        var tab = Scenes.FindAll<TabGroupButton>().Single(tab => tab.Name == "Diets");
        town.Talk("chat");
        town.Game.Click(tab);
        Assert.False(ui.IsPanelOpen(PanelID.DietPanel));

        town.Run(0.5f);
        town.Game.Click(tab);
        Assert.True(ui.IsPanelOpen(PanelID.DietPanel));
    }

    [Fact]
    public void Quick_clicks_past_the_end_of_a_talk_plan_no_course_on_the_chart_behind_it()
    {
        using var town = Start();
        town.OpenChart();
        town.Talk("chat", "other");
        town.Run(0.5f);
        town.Game.Click(town.Box.GetInChildren<Button>()!);
        for (var clicks = 0; clicks < 6; clicks++)
        {
            town.Run(0.15f);
            ClickAgain(town);
        }
        Assert.Equal((false, 0), (town.Box.IsBusy, Scenes.FindAll<MovementEventButton>().Count));

        town.Run(3);
        ClickAgain(town);
        Assert.Single(Scenes.FindAll<MovementEventButton>());

    }

    [Fact]
    public void A_click_on_where_the_box_was_plans_no_course_when_its_talk_has_opened_the_chart()
    {
        using var town = Start();
        town.Talk("chat", "other");
        town.Run(0.5f);
        town.Game.Click(town.Box.GetInChildren<Button>()!);
        town.OpenChart();
        ClickAgain(town);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());

        town.Run(3);
        ClickAgain(town);
        Assert.Single(Scenes.FindAll<MovementEventButton>());
    }

    [Fact]
    public void A_quick_click_past_the_end_of_a_talk_presses_no_button_that_its_end_uncovers()
    {
        using var town = Start();
        town.Run(0.5f);
        town.Game.Point(Scenes.FindAll<OverlayUIInteractable>().Single(button => button.Name == "Weight").Get<Button>()!);
        town.Talk("scene");
        town.Run(1);
        ClickAgain(town);
        Assert.False(town.Box.IsBusy);
        town.Run(0.3f);
        ClickAgain(town);
        Assert.Equal(Overlays.Type.None, Overlays.OverlayType);

        town.Run(3);
        ClickAgain(town);
        Assert.Equal(Overlays.Type.Weight, Overlays.OverlayType);
    }

    [Fact]
    public void A_gamepads_press_too_many_orders_nothing_in_the_window_that_the_end_of_a_talk_uncovers()
    {
        using var town = Start();
        town.Boat();
        var pad = new PadInHand(town.Game);
        var wreck = town.Landmark("ship_wreck", (60, 0));
        var panel = town.Open(wreck);
        town.Run(0.5f);
        Assert.Equal(("Boat", true), (EventSystem.Current!.Selected!.Name, wreck.Behaviour().UseBoat));

        pad.GoTo(panel.GetAllInChildren<LandmarkActionToggle>()[0]);
        town.Talk("scene");
        town.Run(1);
        pad.Tap(PadButton.South);
        Assert.False(town.Box.IsBusy);
        town.Run(0.3f);
        pad.Tap(PadButton.South);
        Assert.False(LandmarkPanelProjectButtons.HasActiveOrCompletedAction(wreck.Behaviour()));

        town.Run(1);
        pad.Tap(PadButton.South);
        Assert.True(LandmarkPanelProjectButtons.HasActiveOrCompletedAction(wreck.Behaviour()));
    }

    [Theory]
    [InlineData("a_good_view", "scouted")]
    [InlineData("somebody_waving", null)]
    [InlineData("chat", null)]
    public void Whoever_clicks_through_a_talk_without_haste_does_nothing_else_by_it(string talk, string? passage)
    {
        using var town = Start();
        town.Talk(talk, passage);
        Devices.Post(new MouseMoved(new(757, 126), Vector2.One));
        for (var (clicks, clicksAfterEnd) = (0, 0); clicks < 12 && clicksAfterEnd < 2; clicks++)
        {
            town.Run(1);
            if (!town.Box.IsBusy) clicksAfterEnd++;
            ClickAgain(town);
        }
        Assert.Equal((false, 0), (town.Box.IsBusy, Scenes.FindAll<MovementEventButton>().Count));
        Assert.Equal(Overlays.Type.None, Overlays.OverlayType);

        // Whoever points elsewhere means that place.
        town.Run(0.5f);
        if (!town.Chart.IsOpen) town.OpenChart();
        town.ClickOnChart(100, 100);
        Assert.Single(Scenes.FindAll<MovementEventButton>());
    }

    static void ClickAgain(Town town)
    {
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        town.Game.Step();
    }

    [Fact]
    public void Talks_asked_for_at_once_play_in_turn_and_one_that_may_not_wait_is_told_so()
    {
        using var town = Start();
        List<bool> continued = [];
        GameEventDispatcher.AddListener(GameEventType.DialogueEnded,
            end => continued.Add(((DialogueGameEvent)end!).IsToBeContinued));
        Asker[] askers = [new("chat", "other"), new("chat", "other"), new("offer") { Queue = false }, new("scene")];
        foreach (var asker in askers) asker.Ask();

        Assert.Equal(["Other.", "Other.", "Hush."], town.HearWords());
        Assert.Equal([true, false, false], continued);
        Assert.All(askers, asker => Assert.Equal([DialogueResponseType.EndOfDialogue], asker.Heard));
    }

    [Fact]
    public void A_talk_asked_for_while_the_next_one_is_delayed_waits_behind_it()
    {
        using var town = Start();
        new Asker("scene").Ask();
        new Asker("chat", "other") { Delay = 3 }.Ask();
        town.Run(1);
        town.Box.DialogueClick();
        town.Run(1);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.DialoguePanel));

        new Asker("scene").Ask();
        town.Run(3);
        Assert.Equal(["Other.", "Hush."], town.HearWords());
    }

    [Theory]
    [InlineData("scene", 1, "Hush.")]
    [InlineData("chat", 1, "One.")]
    [InlineData("chat", 30, "Other.")]
    [InlineData("lesson", 30, "One.")]
    public void The_story_doesnt_wait_until_hints_are_clicked_away(string next, float seconds, string heard)
    {
        using var town = Start();
        foreach (var _ in new[] { 1, 2 }) new Asker("lesson").Ask();
        new Asker(next, next == "chat" ? "other" : null).Ask();
        town.Run(seconds);
        Assert.Equal(heard, town.Box.Text);
    }

    [Fact]
    public void A_lesson_doesnt_wait_until_a_hint_is_clicked_away()
    {
        using var town = Start();
        town.Talk("d_provisions", "food");
        StoryManager.StartQuest(Assets.Get<QuestProperties>("somewhere_to_stand"), null);
        town.RunUntil(() => town.Box.CurrentDialogue?.DialogueProperties.Name, reaches: "somewhere_to_stand", 40);
    }

    [Fact]
    public void Whoever_speaks_up_waits_until_a_number_has_been_typed()
    {
        using var town = Start();
        town.Place("workshop", at: (7, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.ResourceManagementPanel);
        town.Run(0.3f);
        var field = Scenes.FindFirst<ResourceManagementInputField>()!.GetInChildren<InputField>()!;
        town.Game.Click(field);
        Devices.Post(new TextTyped("1"));
        new Asker("chat", "other").Ask();
        town.Run(1);
        Devices.Post(new TextTyped("5"));
        town.Game.Step();
        Assert.Equal(("15", true, false), (field.Text, field.IsEditing, town.Box.IsShown));

        town.Game.Tap(Key.Enter);
        town.Run(0.2f);
        Assert.True(town.Box.IsShown);
    }

    [Theory]
    [InlineData("chat", null, GameSpeed.One, GameSpeed.Four)]
    [InlineData("chat", Key.Digit2, GameSpeed.One, GameSpeed.Two)]
    [InlineData("chat", Key.Digit1, GameSpeed.One, GameSpeed.One)]
    [InlineData("chat", Key.Space, GameSpeed.One, GameSpeed.Four)]
    [InlineData("scene", null, GameSpeed.Paused, GameSpeed.Four)]
    public void The_speed_returns_unless_the_player_chose_another(string talk, Key? pressed,
        GameSpeed during, GameSpeed after)
    {
        using var town = Start();
        GameSpeedManager.SetGameSpeed(GameSpeed.Four, sendEvent: true);
        var bar = Scenes.FindAll<UIElementsLayer>().Single(layer => layer.Name == "BottomBar_Game");
        town.Talk(talk);
        Assert.Equal((during, false, true),
            (GameSpeedManager.GameSpeed, bar.SceneObject.ActiveSelf, WorldMapManager.WorldMap!.IsTownMovementBlocked));

        if (pressed is { } key) town.Game.Tap(key);
        town.Hear();
        if (pressed == Key.Space) town.Game.Tap(Key.Space);
        Assert.Equal((after, true), (GameSpeedManager.GameSpeed, bar.SceneObject.ActiveSelf));
    }

    [Fact]
    public void What_a_talk_hides_stays_hidden_when_the_chart_closes_during_it()
    {
        using var town = Start();
        var bar = Scenes.FindAll<UIElementsLayer>().Single(layer => layer.Name == "BottomBar_Game");
        town.Talk("chat");
        town.OpenChart();
        town.CloseChart();
        Assert.False(bar.SceneObject.ActiveSelf);

        town.Hear();
        Assert.True(bar.SceneObject.ActiveSelf);
    }

    [Theory]
    [InlineData("Please.", DialogueResponseType.Yes, "Tea? Good. Milk's off.")]
    [InlineData("No thanks.", DialogueResponseType.No, "Tea?")]
    public void A_question_waits_for_its_answer(string answer, DialogueResponseType response, string said)
    {
        using var town = Start();
        var asker = new Asker("offer").Ask();
        town.Run(1);
        town.Box.DialogueClick();
        Assert.Equal(["Please.", "No thanks."], town.Box.Choices.Select(choice => choice.Text));

        town.Game.Click(answer);
        Assert.Equal(said, string.Join(' ', town.HearWords().Prepend("Tea?")));
        Assert.Equal([response, DialogueResponseType.EndOfDialogue], asker.Heard);
        Assert.Empty(town.Box.Choices);
    }

    [Fact]
    public void A_gamepads_quick_presses_through_a_sentence_choose_no_answer_unread()
    {
        using var town = Start();
        town.Game.TakeGamepad();
        town.Talk("offer");
        Assert.True(town.Box.IsTyping);
        for (var presses = 0; presses < 2; presses++) town.Game.Tap(PadButton.South, wait: 0.1f);
        Assert.Equal(2, town.Box.Choices.Count());
        town.Run(0.2f);
        town.Game.Tap(PadButton.South);
        Assert.Empty(town.Box.Choices);
    }

    [Fact]
    public void A_gamepad_alone_answers_a_question_and_ends_the_talk()
    {
        using var town = Start();
        town.Game.TakeGamepad();
        Press(PadButton.Back);
        Assert.True(WrackleInputManager.IsJoystickMouse);
        var asker = new Asker("offer").Ask();
        town.Run(1);
        Press(PadButton.Down);
        Press(PadButton.Up);
        for (var i = 0; i < 3; i++) Press(PadButton.South);
        Assert.Equal([DialogueResponseType.Yes, DialogueResponseType.EndOfDialogue], asker.Heard);
        Assert.False(UIManager.HasOpenWindow);

        void Press(PadButton button) => town.Game.Tap(button, wait: 1);
    }

    [Fact]
    public void Lines_whose_conditions_fail_are_left_out()
    {
        using var town = Start();
        town.Talk("optional");
        Assert.Equal(["Unpicked.", "Nobody yet."], town.HearWords());

        Selector.Select(town.Place("crate_stack", (6, 0), finished: true).SceneObject, ObjectType.Buildable, false);
        town.Talk("optional");
        Assert.Equal(["Picked.", "A store.", "Nobody yet."], town.HearWords());
    }

    [Fact]
    public void Each_castaway_is_announced_in_other_words_than_the_last()
    {
        using var town = Start();
        List<string> heard = [];
        for (var i = 0; i < 7; i++)
        {
            town.Landmark("castaway_raft", (900 + 300 * i, 0));
            town.Talk("d_waving");
            heard.Add(Assert.Single(town.HearWords()));
        }
        Assert.Equal(6, heard.Distinct().Count());
        Assert.Equal(heard[0], heard[6]);
    }

    [Fact]
    public void The_box_gives_way_to_a_window_and_a_question_and_returns()
    {
        using var town = Start();
        var ui = GameManager.UIManager!;
        town.Talk("windows");
        town.Run(0.5f);
        Assert.Equal((true, false), (ui.IsPanelOpen(PanelID.ResourceManagementPanel), ui.IsPanelOpen(PanelID.DialoguePanel)));

        ui.ClosePanel(PanelID.ResourceManagementPanel);
        town.Run(0.5f);
        Assert.Equal(["Closed."], town.HearWords());
        PopUpDialog.Instance!.AnswerDialog(false);
        Assert.Equal(["Answered."], town.HearWords());
    }

    [Fact]
    public void A_question_that_cannot_be_asked_is_passed_over()
    {
        using var town = Start();
        town.Talk("windows");
        GameManager.UIManager!.ClosePanel(PanelID.ResourceManagementPanel);
        town.Run(0.5f);
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("leave_to_menu"));

        Assert.Equal(["Closed.", "Answered."], town.HearWords());
        Assert.Contains("Failed to open popup", Assert.Single(town.TakeLog()).Message);
    }

    [Theory]
    [InlineData("chat", 1)]
    [InlineData("", 0)]
    public void A_talk_with_nothing_to_play_ends(string talk, int errors)
    {
        using var town = Start();
        var asker = new Asker(talk, "Rescue").Ask();
        town.Run(0.5f);
        Assert.Equal([DialogueResponseType.EndOfDialogue], asker.Heard);
        Assert.Equal((false, false, errors), (town.Box.IsBusy, UIManager.HasOpenWindow, town.TakeLog().Length));
    }

    [Fact]
    public void A_radio_message_plays_in_its_look_and_again_without_its_once_only_events()
    {
        using var town = Start();
        var (replayable, asker) = (new ReplayableDialogue(), new Asker("eventful"));
        var heard = town.Listen(GameEventType.DialogueStarted, GameEventType.DialogueResponse);
        replayable.Start(asker, isRadioMessage: true);
        town.Run(0.1f);
        Assert.True(town.Box.IsRadioLook);
        Assert.Equal([$"{town.Drifters[0].Name}: Now."], town.Hear());

        replayable.Replay();
        Assert.Equal(["Now."], town.HearWords());
        Assert.Equal([GameEventType.DialogueStarted, GameEventType.DialogueResponse, GameEventType.DialogueResponse], heard);
        Assert.Single(asker.Heard);

        replayable.Start(new Asker("offer"), isRadioMessage: false);
        town.Hear();
        replayable.Replay();
        Assert.Empty(town.Hear());
    }

    [Fact]
    public void The_clipboard_passes_on_when_the_first_mate_dies()
    {
        using var town = Start();
        var (first, second) = (town.Drifters[0], town.Drifters[1].Name);
        first.KillAgent();
        town.Talk("d_death");
        Assert.StartsWith(second, Assert.Single(town.Hear()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_window_and_no_escape_takes_a_talk_away(bool isWindowFirst)
    {
        using var town = Town.Start(drifters: 1, content: Scripts);
        var ui = GameManager.UIManager!;
        PanelID[] leadAway = [PanelID.GameEnd, PanelID.GameOver, PanelID.DialoguePanel, PanelID.TownNamingPanel];
        foreach (var id in ui.AllPanels.Select(panel => panel.ID).Except(leadAway).Where(id => ui.CanDisplayPanel(id)).ToList())
        {
            if (isWindowFirst) ui.DisplayPanel(id);
            var asker = new Asker("chat", "other").Ask();
            town.Run(0.5f);
            if (!isWindowFirst) ui.DisplayPanel(id);
            town.Run(0.5f);
            town.Game.Tap(Key.Escape);
            ui.CloseAllPanels();
            town.Run(0.5f);

            Assert.True(town.Box.IsActiveAndEnabled, $"{id}");
            town.Hear();
            Assert.Equal([DialogueResponseType.EndOfDialogue], asker.Heard);
            Assert.Equal((id, UIState.Normal, GameSpeed.One), (id, UIManager.State, GameSpeedManager.GameSpeed));
        }
    }

    [Theory]
    [InlineData("select, talk", false)]
    [InlineData("select, deselect, talk", false)]
    [InlineData("talk, select", true)]
    [InlineData("talk, select, deselect", false)]
    public void After_a_talk_the_dock_shows_a_building_only_if_that_is_still_selected(string deeds, bool isSelected)
    {
        using var town = Town.Start(drifters: 1, content: Scripts);
        foreach (var deed in deeds.Split(", "))
        {
            if (deed == "talk") town.Talk("chat");
            else if (deed == "select") Selector.Select(town.Heart.SceneObject, ObjectType.Buildable, playSelectionSound: false);
            else Selector.DeselectAll();
            town.Run(deed == "deselect" ? Town.FrameTime : 0.5f);
        }

        town.Hear();
        town.Run(0.5f);

        Assert.Equal((isSelected, isSelected),
            (Selector.ReturnIsSelected(town.Heart.SceneObject), GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel)));
    }
}
