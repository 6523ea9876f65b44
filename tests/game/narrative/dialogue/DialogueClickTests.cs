using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Clicks, keys and presses lead through a talk, and one too many does nothing else.</summary>
public sealed class DialogueClickTests : DialogueTest
{
    static void ClickAgain(Town town)
    {
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        town.Game.Step();
    }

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
            Devices.Post(new MouseMoved(new(640, 300), Vector2.One));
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
    public void A_box_is_ticked_though_somebody_begins_a_scene_between_the_press_and_its_end()
    {
        using var town = Town.Start(drifters: 2, content: """
            DialogueTreeProperties scene: { staging: Scene, script: { main: [One., Two.] } }
            """);
        var workshop = town.Producer("workshop");
        workshop.Buildable.OnSelected(playSelectionSound: false);
        town.Run(1);
        var box = Hands.MiddleOf(Scenes.FindAll<Toggle>().Single(toggle => toggle.Name == "Always"));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, box));
        town.Talk("scene");
        town.Run(0.1f);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, box));
        town.Run(0.1f);
        Assert.Equal((true, "One."), (workshop.SelectedRecipe.IsContinuous, town.Box.Text));
    }

    [Fact]
    public void Enter_goes_on_in_a_talk_and_starts_no_research_behind_it()
    {
        using var town = Town.Start(drifters: 2, researched: false, content: Scripts);
        town.Place("research_station", at: (8, 0), finished: true);
        town.Talk("chat");
        GameManager.UIManager!.DisplayPanel(PanelID.TechTreePanel);
        town.Run(1);
        for (var presses = 0; presses < 6; presses++)
        {
            town.Run(0.4f);
            town.Game.Tap(Key.Enter);
        }
        Assert.Equal((null, false), (town.Community.Research.CurrentResearch, town.Box.IsBusy));

        town.Run(3);
        town.Game.Tap(Key.Enter);
        Assert.NotNull(town.Community.Research.CurrentResearch);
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
        Assert.Null(town.Box.CurrentDialogue);
        town.Run(0.3f);
        ClickAgain(town);
        Assert.Equal(Overlays.Type.None, Overlays.OverlayType);

        town.Run(3);
        ClickAgain(town);
        Assert.Equal(Overlays.Type.Weight, Overlays.OverlayType);
    }

    [Fact]
    public void A_click_that_comes_just_after_a_talk_has_ended_by_itself_presses_nothing_that_its_end_uncovers()
    {
        using var town = Start();
        town.Run(0.5f);
        town.Game.Point(Scenes.FindAll<OverlayUIInteractable>().Single(button => button.Name == "Weight").Get<Button>()!);
        town.Talk("scene");
        town.Run(1);
        town.Box.ProgressDialogue();
        Assert.Null(town.Box.CurrentDialogue);
        town.Run(0.2f);
        ClickAgain(town);
        Assert.Equal(Overlays.Type.None, Overlays.OverlayType);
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
        pad.Pace = 0.25f;
        pad.Tap(PadButton.South);
        Assert.False(town.Box.IsBusy);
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
        Devices.Post(new MouseMoved(new(757, 80), Vector2.One));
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

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Quick_presses_through_a_sentence_choose_no_answer_unread(bool isGamepad)
    {
        using var town = Start();
        if (isGamepad) town.Game.TakeGamepad();
        town.Talk("offer");
        Assert.True(town.Box.IsTyping);
        for (var presses = 0; presses < 3; presses++)
        {
            Press();
            town.Run(0.33f);
        }
        Assert.Equal(2, town.Box.Choices.Count());
        town.Run(0.5f);
        Press();
        Assert.Empty(town.Box.Choices);

        void Press()
        {
            if (isGamepad) town.Game.Tap(PadButton.South);
            else town.Game.Tap(Key.Enter);
        }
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
        Assert.False(WrackleInputManager.IsAtButtons);

        void Press(PadButton button) => town.Game.Tap(button, wait: 1);
    }
}
