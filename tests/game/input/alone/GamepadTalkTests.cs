/*
 * Runs a town played with nothing but a gamepad and checks which buttons act, and which hints are
 * shown, while a talk or a question is up. Start comes first in each test: it fills _town and
 * returns the player, cast to PadInHand for its Tap and Push. Talks then begin through _town.Talk
 * and questions through PopUpDialog. The outcome is read from Hints, from the text in _town.Box or
 * from the state of the game, mostly after a wait that lets the game catch up with the last press.
 */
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
        // None has no panel to display, so that case opens the world map and puts the question
        // over it.
        if (window == PanelID.None) WorldMapManager.WorldMap!.Open();
        else GameManager.UIManager!.DisplayPanel(window);
        player.Wait(1);
        // Kept so that, once East has closed the question, the same hints must be back in the same
        // order.
        var before = Hints;
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        player.Wait(1);
        // Distinct lets a hint appear more than once on screen, but any third text or another
        // order fails.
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
        // Read from the scene: a course counts as planned while a MovementEventButton exists.
        static bool IsCoursePlanned() => Scenes.FindFirst<MovementEventButton>().Exists();
        player.Tap(PadButton.North);
        player.Wait(1);
        player.Push(PadAxis.LeftX, 1, 0.1f);
        _town.Talk("offer");
        player.Wait(1);
        player.Pace = 0.25f;
        // Stops as soon as the talk is over; the limit of 9 turns a talk that never ends into a
        // failed assertion below instead of an endless loop.
        for (var i = 0; i < 9 && Talks.AreGoingOn; i++) player.GoOn();
        // One press more than the talk needed, following closely at a pace of 0.25 seconds. It
        // must not plan a course.
        player.GoOn();
        Assert.Equal((false, false), (Talks.AreGoingOn, IsCoursePlanned()));
        // With the talk over and the stick pushed again, the same button does plan one, and
        // pressing it once more two seconds later sets BoundFor.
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
        // West is tapped only after the prompt reads "Open the chart", because the talk has to
        // lead up to it first.
        _town.RunUntil(() => _town.NavigationPrompt.Text, reaches: "Open the chart", 30);
        player.Tap(PadButton.West);
        player.Wait(2);
        Assert.True(_town.Chart.IsOpen);
    }

    [Fact]
    public void While_somebody_speaks_a_gamepad_chooses_neither_notices_nor_faces()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        // Gives the triggers a notice that they could choose; without one, unchanged hints would
        // prove little.
        NotificationHandler.AddNotification(Assets.Get<NotificationProperties>("notice_boat_abandoned"), null);
        _town.Talk("offer");
        player.Wait(1);
        foreach (var trigger in new[] { PadAxis.LeftTrigger, PadAxis.RightTrigger })
        {
            player.Push(trigger, 1, 0.5f);
            // Compares the whole list, so a second hint beside "Continue" fails as well.
            Assert.Equal(["Continue"], Hints);
        }
    }

    [Theory]
    [InlineData("Lesson")]
    [InlineData("Story")]
    [InlineData("Scene")]
    public void A_talk_goes_on_with_one_button_and_the_hints_say_so(string staging)
    {
        // With two dollar signs only doubled braces are filled in, so the single braces of the
        // script stay as they are.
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
        // "Tea?" is the sentence that carries the choice, so the hint changes as soon as it is
        // reached.
        Assert.Equal(["Select"], Hints);
        // The direction buttons must move among the answers and open no menu of their own. They
        // end on "No.", which is why the next press brings "Well." and not "Good.".
        foreach (var button in new[] { PadButton.Right, PadButton.Down }) player.Tap(button);
        Assert.Empty(Scenes.FindAll<DPadMenuBase>());
        player.GoOn();
        Assert.Equal("Well.", _town.Box.Text);
    }

    [Theory]
    [InlineData(PanelID.ResourceManagementPanel)]
    [InlineData(PanelID.AssignmentPanel)]
    public void An_open_window_hears_no_button_while_the_player_answers_a_question(PanelID window)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        _town.Place("workshop", (-9, 0), finished: true);
        // Puts the resource limits and the IDs of the open panels into one string, so a change to
        // either shows as a difference.
        string State() => string.Join(' ', GameManager.ResourceManager!.ReturnResourceLimits().Values
            .Cast<object>().Concat(GameManager.UIManager!.OpenPanels.Select(open => (object)open.ID)));
        GameManager.UIManager!.DisplayPanel(window);
        player.Wait(1);
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        player.Wait(1);
        var before = State();
        // An odd number of presses on purpose: were they heard, right and left could cancel out,
        // but the third would still leave its mark.
        foreach (var button in new[] { PadButton.RightShoulder, PadButton.LeftShoulder, PadButton.RightShoulder })
            player.Tap(button);
        Assert.Equal(before, State());
        player.Tap(PadButton.East);
        player.Wait(1);
        // Read afresh now that the question is gone. The shoulder button must change something
        // here, or the equality above would have held for a button that does nothing.
        before = State();
        player.Tap(PadButton.RightShoulder);
        Assert.NotEqual(before, State());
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
        // Collected instead of asserted one by one, so that a single run names each panel that
        // fails.
        List<string> faults = [];
        // ToList fixes the IDs before the loop starts to open and close panels.
        foreach (var id in ui.AllPanels.Select(panel => panel.ID).Distinct().Except(leadAway).ToList())
        {
            _town.Talk("offer");
            player.Wait(1);
            if (ui.CanDisplayPanel(id) && ui.DisplayPanel(id))
            {
                player.Wait(1);
                var hints = Hints;
                player.GoOn();
                // Hint and effect must agree both ways: "Continue" shown and the page turned to
                // "Good.", or neither. "Select, Back" over a box that reads "Good." is a fault,
                // and so is "Continue" over one that still reads "Tea?".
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
    public void A_press_that_was_meant_for_the_town_turns_no_page_of_a_talk_that_has_just_begun()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        // Quick tapping: one press before the talk and two just after it begins, all too early to
        // turn "Tea?".
        player.Pace = 0.25f;
        player.Tap(PadButton.South);
        _town.Talk("offer");
        for (var presses = 0; presses < 2; presses++) player.Tap(PadButton.South);
        Assert.Equal("Tea?", _town.Box.Text);
        // After a second on screen the sentence does give way to the same button.
        player.Wait(1);
        player.Tap(PadButton.South);
        Assert.Equal("Good.", _town.Box.Text);
    }
}
