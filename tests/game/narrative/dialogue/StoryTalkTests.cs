/*
 * Plays single story talks in a running town and checks what they do to the game around them:
 * castaways who come aboard, pausing, the game menu, touch and gamepad input, and the prompt that
 * leads the player to a landmark. Each test starts a Town of its own, begins a talk with Talk or
 * by selecting a raft, lets game time pass with Run, RunUntil or Step, and then reads the dialogue
 * box, the prompt or the managers. Effects need that time to show, so the waits between an action
 * and its assertion matter.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class StoryTalkTests
{
    /// <summary>
    /// Sets out a bare landmark 50 to the east and turns it into Otto's raft by giving it his
    /// descriptor and the raft's behaviour. Shift then moves the town on before the callers use
    /// LandmarkBehaviour and its selection link.
    /// </summary>
    static LandmarkSpawner RaftOfOtto(Town town)
    {
        var raft = town.Landmark(null, (50, 0));
        raft.SetActorDescriptor(Assets.Get<AgentProfile>("otto").GetDescriptor(), null,
            Assets.Get<LandmarkBehaviour>("castaway_raft"));
        town.Shift(1);
        return raft;
    }

    /// <summary>
    /// The town starts with one drifter, so agreeing makes two and putting him off leaves one.
    /// </summary>
    [Theory]
    [InlineData("Come aboard.", 2)]
    [InlineData("Back shortly.", 1)]
    public void A_castaway_who_is_clicked_talks_and_comes_only_when_asked(string answer, int aboard)
    {
        using var town = Town.Start(drifters: 1);
        var raft = RaftOfOtto(town);
        Selector.Select(raft.LandmarkBehaviour!.Landmark!.SelectionLink!);

        Assert.Equal("Otto Finch: Take your time. I've only been waving since March.", town.Hear(answer)[0]);
        town.Run(1);
        Assert.Equal(aboard, town.Drifters.Count);
        // His profile must still yield his own look once the town has been saved and loaded,
        // whichever answer was given.
        town.SaveAndLoad();
        Assert.Equal("otto", Assets.Get<AgentProfile>("otto").GetDescriptor().LookProperties.Name);
    }

    [Fact]
    public void A_castaway_who_was_fetched_while_somebody_else_talked_no_longer_waves()
    {
        using var town = Town.Start(drifters: 1);
        var raft = RaftOfOtto(town);
        // The tower talk holds the box first, so Otto's request has to wait behind it. The step
        // after the click lets that request be made before he is rescued.
        town.Talk("d_tower", "before");
        Selector.Select(raft.LandmarkBehaviour!.Landmark!.SelectionLink!);
        town.Game.Step();
        raft.Action<LandmarkActionRescue>().Rescueables[0].Spot.Rescue();
        town.Run(1);

        // Comparing the whole list shows that Otto's waiting line was dropped, not merely put
        // after this one.
        Assert.Equal(["Something tall."], town.HearWords());
    }

    [Fact]
    public void A_castaway_who_is_fetched_while_he_asks_to_come_aboard_asks_no_more()
    {
        using var town = Town.Start(drifters: 1);
        var raft = RaftOfOtto(town);
        Selector.Select(raft.LandmarkBehaviour!.Landmark!.SelectionLink!);
        // Waiting for the box puts the rescue in the middle of his question. Without it he might
        // be aboard before he has asked anything.
        town.RunUntil(() => town.Box.IsShown);
        town.Tick(raft, raft.Action<LandmarkActionRescue>().Rescueables[0]);
        town.RunUntil(() => town.Drifters.Count, reaches: 2);
        town.Run(0.2f);
        Assert.False(town.Box.IsShown);
    }

    [Fact]
    public void The_town_can_sail_while_the_mate_waits_for_a_castaway_to_get_a_job()
    {
        using var town = Town.Start(drifters: 1);
        town.Talk("somebody_waving", "duties");
        // Shows that the talk is really open. Otherwise the next assertion would hold for the
        // wrong reason.
        Assert.NotNull(town.Box.CurrentDialogue);
        Assert.False(WorldMapManager.WorldMap!.IsTownMovementBlocked);
    }

    [Fact]
    public void Everybody_in_the_cast_has_a_look_of_their_own_and_can_be_asked_aboard_or_put_off()
    {
        using var town = Town.Start(drifters: 1);
        var cast = Assets.All<AgentProfile>().ToList();
        Assert.Distinct(cast.Select(profile => profile.GetDescriptor().LookProperties));
        foreach (var talk in cast.Select(profile => profile.DialogueProperties).OfType<DialogueTreeProperties>())
        {
            Assert.True(talk.HasDialogueBranchType(DialogueBranchType.Rescue), $"{talk}");
            // The comparison is exact: among a talk's nodes there must be one Yes and after it one
            // No. Nodes that answer nothing are skipped.
            Assert.Equal([DialogueResponseType.Yes, DialogueResponseType.No],
                talk.Nodes.Select(node => node.StartDialogueResponse).Where(answer => answer != DialogueResponseType.None));
        }
    }

    [Fact]
    public void The_opening_stands_still_until_the_town_is_named_and_then_says_the_name()
    {
        using var town = Town.Start();
        town.Talk("d_opening");
        Assert.Contains("I hoped you'd say that.", town.HearWords("We'd better deliver it."));
        town.Run(1);
        // A second has been run since the last line, so time is held by the question for the name
        // and not just by the talk.
        Assert.Equal(GameSpeed.Paused, GameSpeedManager.GameSpeed);

        town.Game.Tap(Key.LeftShift);
        town.Game.Type("Wetherby");
        town.Game.Tap(Key.Enter);
        town.Run(1);
        Assert.Equal("Wetherby. Good. It sounds bigger than it is.", town.HearWords()[0]);
        // Giving the name must release both holds, the paused speed and the state of the
        // interface.
        Assert.Equal((GameSpeed.One, UIState.Normal), (GameSpeedManager.GameSpeed, UIManager.State));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_game_menu_opens_over_a_scene_which_then_goes_on(bool isOnChart)
    {
        using var town = Town.Start();
        if (isOnChart) town.OpenChart();
        town.Talk("d_opening");
        town.Run(1);
        // Kept to compare after the menu has closed, which shows that the scene stands at the same
        // line and hasn't gone on or begun again.
        var line = town.Box.Text;

        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu));
        Assert.True(Scenes.FindAll<Button>().Single(button => button.Name == "MainMenu").IsActiveAndEnabled);

        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        Assert.Equal((false, GameSpeed.Paused, line),
            (GameManager.UIManager.IsPanelOpen(PanelID.GameMenu), GameSpeedManager.GameSpeed, town.Box.Text));
        // This answer leads on to the question for the name. Escape, which opened the menu before,
        // must not open it while that question takes the keys.
        town.HearWords("Open it.");
        town.Run(1);
        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        Assert.False(GameManager.UIManager.IsPanelOpen(PanelID.GameMenu), "The question for the name has the keys");
    }

    [Fact]
    public void A_finger_gets_its_own_words_and_a_button_that_says_what_it_will_do()
    {
        using var town = Town.Start(drifters: 1);
        // A tap before the talk makes touch the device in use, so that the lines are worded for
        // fingers when they appear.
        Devices.Post(new TouchEvent(1, TouchPhase.Began, new(640, 700)));
        Devices.Post(new TouchEvent(1, TouchPhase.Ended, new(640, 700)));
        town.Run(0.2f);
        town.Talk("finders_keepers", "view");

        // Two lines take two clicks each: the first click completes the text and the second moves
        // on, or closes the box after the last line. The final null stands for a box without a
        // label. The step lets the label catch up before it is read.
        foreach (var label in new[] { "Show full text", "Continue", "Show full text", "Close dialogue", null })
        {
            town.Game.Step();
            Assert.Equal(label, town.Box.AdvancePrompt.Text);
            if (label == "Close dialogue") Assert.Contains("pinch", town.Box.Text);
            town.Box.AdvancePrompt.Click();
        }
    }

    [Theory]
    [InlineData("all_of_it_moves", "chart")]
    [InlineData("a_good_view", "scouted")]
    public void A_finger_that_is_told_to_open_the_chart_finds_the_button_beside_the_words(string lesson, string passage)
    {
        using var town = Town.Start(drifters: 1);
        var player = (Fingers)OneDevice.Take(DeviceKind.Touch, town.Game);
        town.Talk(lesson, passage);
        // Clicks on until the line about the chart shows. The limit of nine makes a talk that
        // lacks it fail at the assertion below instead of looping for ever.
        for (var i = 0; i < 9 && !town.Box.Text.Contains("Open the chart"); i++) town.Box.DialogueClick();
        town.Run(3);
        Assert.Equal("Open the chart", town.NavigationPrompt.Text);
        player.Press(town.NavigationPrompt.Get<Button>()!);
        town.Run(1);
        Assert.True(town.Chart.IsOpen);
        Assert.Null(town.NavigationPrompt.Text);
    }

    /// <summary>
    /// An angle of 13 asks for a turn and 12 doesn't, and the sign picks the side. Halves of a
    /// metre go to the even number: 12.5 becomes 12 and 13.5 becomes 14.
    /// </summary>
    [Theory]
    [InlineData(13, 12.5f, "Hold {CTLM:69} and {CTLM:72}   12 m")]
    [InlineData(12, 13.5f, "Hold {CTLM:69}   14 m")]
    [InlineData(-13, 300, "Hold {CTLM:69} and {CTLM:71}   300 m")]
    public void The_prompt_says_how_to_steer(float angle, float distance, string text)
    {
        using var town = Town.Start(drifters: 1);
        Assert.Equal(Texts.Fill(text), TutorialNavigation.SteeringText(angle, distance));
    }

    [Fact]
    public void Who_does_what_the_prompt_says_reaches_the_church()
    {
        using var town = Town.Start(drifters: 1);
        var church = town.Landmark("OldChurch_StartTile", (330, 0));
        town.Talk("a_good_view", "church");
        var prompt = town.NavigationPrompt;
        town.Run(3);
        Assert.Equal("Open the chart", prompt.Text);

        town.Game.Click(prompt);
        town.Run(2);

        // The prompt holds filled-in key names, so the placeholders are filled in the same way
        // before they are searched for.
        var (right, left) = (Texts.Fill("{CTLM:72}"), Texts.Fill("{CTLM:71}"));
        // Obeys the prompt as a player would: ahead in each turn, and to the side when it names
        // that key. A text ending in " m" means there is still way to go. At most 300 turns of 0.2
        // seconds, a minute of steering, are allowed.
        for (var turns = 0; turns < 300 && prompt.Text!.EndsWith(" m", StringComparison.Ordinal); turns++)
            town.Steer(0.2f,
                prompt.Text.Contains(right) ? [Key.Up, Key.Right] : prompt.Text.Contains(left) ? [Key.Up, Key.Left] : [Key.Up]);
        // From here the prompt leads back from the chart to the town and then to the church, so
        // each click has to wait for the text it answers.
        town.RunUntil(() => prompt.Text, reaches: "Return to the sea", 10);
        town.Game.Click(prompt);
        town.RunUntil(() => prompt.Text, reaches: "Find the church", 5);
        town.Game.Click(prompt);
        town.Run(2);

        Selector.Select(church.LandmarkBehaviour!.Landmark!.SelectionLink!);
        town.Run(0.5f);
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.LandmarkPanel));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_town_can_leave_the_church_again_before_anybody_has_clicked_it(bool wasInTown)
    {
        using var town = Town.Start(drifters: 1);
        town.Landmark("OldChurch_StartTile", (900, 0));
        town.Talk("a_good_view", "church");
        town.Run(3);
        // Stops 50 short of the church's position. One row then waits until the prompt speaks of
        // the town view, the other goes straight back to the chart.
        town.SailEast(850);
        if (wasInTown) town.RunUntil(() => town.NavigationPrompt.Text, reaches: "Find the church", 5);
        town.OpenChart();
        town.ClickOnChart(-300, 0);
        town.SetSail();
        town.Run(1);
        Assert.True(town.Chart.Townheart.IsMoving);
        town.Arrive(maxSeconds: 15);
        Assert.EndsWith(" m", town.NavigationPrompt.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void The_prompt_knows_that_the_town_is_at_the_church_also_far_from_the_middle_of_the_world()
    {
        using var town = Town.Start(drifters: 1);
        // The church lies 120 to the side of an eastward course, so the town must count as having
        // arrived without standing on the exact spot.
        town.Landmark("OldChurch_StartTile", (900, 120));
        town.Talk("a_good_view", "church");
        town.Run(3);
        town.SailEast(900);
        town.Chart.Open();
        town.Run(2);
        Assert.Equal("Return to the sea", town.NavigationPrompt.Text);
    }

    [Fact]
    public void While_the_town_follows_a_course_the_prompt_leaves_the_helm_alone()
    {
        using var town = Town.Start(drifters: 1);
        town.Landmark("OldChurch_StartTile", (900, 0));
        town.Talk("a_good_view", "church");
        town.Run(3);
        town.OpenChart();
        town.ClickOnChart(-300, 0);
        town.SetSail();
        town.Run(1);
        // No steering text may show while the course is followed. Once the town has arrived, the
        // distance must come back.
        Assert.Null(town.NavigationPrompt.Text);
        town.Arrive(maxSeconds: 15);
        Assert.EndsWith(" m", town.NavigationPrompt.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void A_gamepad_stops_time_while_somebody_talks()
    {
        using var town = Town.Start(drifters: 1);
        town.Game.TakeGamepad();
        town.Talk("legwork", "QuestAccepted");
        town.Run(1);
        // The same button works both ways during the talk: the first tap stops time and the second
        // starts it again. The wait lets each change take effect.
        town.Game.Tap(PadButton.RightShoulder, wait: 0.3f);
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
        town.Game.Tap(PadButton.RightShoulder, wait: 0.3f);
        Assert.Equal(GameSpeed.One, GameSpeedManager.GameSpeed);
    }
}
