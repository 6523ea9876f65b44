using WrackleGame;

namespace Wrackle.Tests;

public sealed class QuestTests
{
    // Three events that nothing else raises stand for three deeds.
    const GameEventType A = GameEventType.LaunchedSpaceship, B = GameEventType.ActivateOzoneShield, C =
        GameEventType.UglyTownReached;

    const string Quests = """
        DialogueTreeProperties quiet: { script: { aside: [Nothing to add.] } }
        DialogueTreeProperties chatty:
          script:
            QuestAccepted: [Here is the job.]
            second: [Now the second.]
            QuestCompleted: [Well done.]
        QuestProperties steps:
          questTitle: Quest_AllOfItMoves
          dialogueTree: quiet
          objectives:
            groups: [[0, 3], [1, 3], [2]]
            list:
              - { id: 0, kind: GameEventObjective, gameEventType: LaunchedSpaceship, description: Objective_Launch }
              - id: 1
                kind: GameEventObjective
                gameEventType: ActivateOzoneShield
                dialogueTriggers: [{ trigger: OnObjectiveShown, dialogue: chatty second }]
              - { id: 2, kind: GameEventObjective, gameEventType: UglyTownReached, description: Objective_SailToChurch }
              - { id: 3, kind: ResetCameraObjective, optional: true }
        QuestProperties errand:
          type: Main
          questTitle: Quest_Launch
          dialogueTree: chatty
          isRestartable: true
          objectives: { groups: [[0]], list: [{ kind: BuildObjective, buildable: shelter, amount: 2 }] }
        QuestProperties nothing_to_do: { dialogueTree: quiet }
        """;

    static Town Start() => Town.Start(drifters: 1, content: Quests);

    static void Raise(Town town, params GameEventType[] deeds)
    {
        foreach (var deed in deeds) GameEvent.Dispatch(deed);
        town.Run(0.1f);
    }

    [Fact]
    public void Groups_are_shown_in_turn_and_an_optional_objective_holds_nothing_up()
    {
        using var town = Start();
        var quest = town.Begin("steps");
        Assert.Equal(["Select the rocket and launch it", "Reset Camera Position (optional)"], town.Card);

        Raise(town, A);
        Assert.Equal(["Now the second."], town.HearWords());
        Raise(town, B);
        Assert.Equal(["Sail to the old church"], town.Card);
        Raise(town, C);
        Assert.True(quest.IsCompleted && StoryManager.IsQuestCompleted(quest.Properties));
        Assert.Empty(town.Card);
    }

    [Fact]
    public void A_main_quest_whose_place_on_the_card_another_takes_is_still_named_there()
    {
        using var town = Start();
        town.Begin("errand");
        town.Hear();
        var other = Scenes.FindFirst<ObjectivesHandler>()!.SceneObject.Find("Other")!;
        Assert.False(other.ActiveSelf);
        town.Begin("steps");
        Assert.True(other.ActiveSelf);
        Assert.EndsWith("<b>Original, No Copies</b>", other.GetInChildren<Label>()!.Text);
        Raise(town, A, B, C);
        town.Hear();
        Assert.False(other.ActiveSelf);
    }

    [Fact]
    public void Whoever_has_pinned_a_quest_still_reads_that_another_has_begun()
    {
        using var town = Start();
        var pinned = town.Begin("errand");
        town.Hear();
        pinned.StartTracking();
        town.Begin("steps");
        Assert.Equal(["Build Net shelter (0/2)"], town.Card);
        var other = Scenes.FindFirst<ObjectivesHandler>()!.SceneObject.Find("Other")!;
        Assert.EndsWith("<b>All of It Moves</b>", other.GetInChildren<Label>()?.Text);
        other.Get<Button>()!.Click();
        town.Run(0.5f);
        Assert.Equal("Select the rocket and launch it", Town.Lines(Scenes.FindFirst<QuestLogPage>()!)[0]);
    }

    [Fact]
    public void When_the_newest_quest_ends_the_card_returns_to_one_that_is_still_open()
    {
        using var town = Start();
        town.Begin("errand");
        town.Hear();
        town.Begin("steps");
        Raise(town, B, A, C);
        Assert.Equal(["Build Net shelter (0/2)"], town.Card);
    }

    [Fact]
    public void A_load_brings_the_same_card_back_whatever_was_talked_over_meanwhile()
    {
        using var town = Start();
        town.Begin("errand");
        town.Run(0.2f);
        town.Begin("steps");
        town.Hear();
        town.Begin("in_theory");
        town.SaveAndLoad();
        Assert.Equal(["Build Net shelter (0/2)"], town.Card);
    }

    [Fact]
    public void A_group_that_is_done_before_its_turn_is_skipped_with_its_talk_also_after_a_load()
    {
        using var town = Start();
        town.Begin("steps");
        Raise(town, B);
        town.SaveAndLoad();
        Raise(town, A);
        Assert.Empty(town.Hear());
        Assert.Equal(["Sail to the old church"], town.Card);
    }

    [Fact]
    public void The_objectives_wait_for_the_acceptance_talk_and_the_announcement_for_the_closing_one()
    {
        using var town = Start();
        var heard = town.Listen(GameEventType.QuestStarted, GameEventType.CompletedQuestsUpdated, GameEventType.QuestCompleted);
        var quest = town.Begin("errand");
        town.Run(1);
        Assert.Empty(heard);
        Assert.Equal(["Here is the job."], town.HearWords());

        Scenes.FindFirst<ObjectivesHandler>()!.ReopenQuestDialogue();
        town.Run(0.1f);
        Assert.Equal(["Here is the job."], town.HearWords());

        town.Place("shelter", (7, 0), finished: true);
        town.Place("shelter", (-7, 0), finished: true);
        town.Run(1);
        Assert.True(quest.IsCompleted);
        Assert.Equal([GameEventType.QuestStarted, GameEventType.CompletedQuestsUpdated], heard);
        Assert.Equal(["Well done."], town.HearWords());
        Assert.Equal([GameEventType.QuestCompleted], heard.Skip(2));
        Assert.Contains(Scenes.FindFirst<QuestCompletedPopup>()!.GetAllInChildren<Label>(),
            label => label.IsActiveAndEnabled && label.Text == "Original, No Copies");
    }

    [Fact]
    public void A_lesson_ends_with_its_last_task_whatever_is_being_said()
    {
        using var town = Town.Start(drifters: 1);
        var lesson = town.Begin("all_of_it_moves");
        town.Run(0.5f);
        town.Chart.Open();
        town.Run(2);
        town.Steer(2, [Key.Up]);
        town.RunUntil(() => lesson.IsCompleted, 10);
    }

    [Fact]
    public void A_closing_talk_that_a_save_cut_short_plays_again_and_gives_its_reward()
    {
        using var town = Town.Start(drifters: 1, researched: false);
        var quest = town.Begin("in_theory");
        town.Hear();
        quest.SetCompleted();
        town.Run(0.2f);
        town.SaveAndLoad();
        var tomato = Assets.Get<DecorationProperties>("tomato_plant");
        Assert.False(tomato.IsUnlocked());

        var announced = town.Listen(GameEventType.QuestCompleted);
        Assert.Contains("They were underneath! The book never said.", town.HearWords());
        Assert.Equal((true, 1), (tomato.IsUnlocked(), announced.Count));
        town.SaveAndLoad();
        Assert.Empty(town.Hear());
    }

    [Fact]
    public void A_save_made_during_the_acceptance_talk_takes_it_up_again_and_counts_what_was_built_before()
    {
        using var town = Start();
        town.Place("shelter", (7, 0), finished: true);
        town.Begin("errand");
        town.Run(0.2f);
        town.SaveAndLoad();
        Assert.Equal(["Here is the job."], town.HearWords());
        Assert.Equal(["Build Net shelter (1/2)"], town.Card);
    }

    [Fact]
    public void A_quest_that_waited_for_its_delay_starts_once_after_a_load_and_keeps_its_giver()
    {
        using var town = Start();
        Assert.Same(town.Begin("errand", delay: 500), town.Begin("errand", delay: 500));
        town.SaveAndLoad();
        Assert.Equal(["Here is the job."], town.HearWords());
        town.Place("shelter", (7, 0), finished: true);
        Assert.Equal(["Build Net shelter (1/2)"], town.Card);
        Assert.Same(town.Drifters[0].Descriptor, Town.FindQuest("errand")!.QuestGiver);
    }

    [Fact]
    public void A_running_or_completed_quest_is_refused_but_a_failed_or_restartable_one_starts_afresh()
    {
        using var town = Start();
        var first = town.Begin("steps");
        Assert.Null(town.Begin("steps"));
        Assert.Contains("QuestState.Started", Assert.Single(town.TakeLog()).Message);

        first.SetFailed();
        Raise(town, A, B, C);
        Assert.Equal(Quest.State.Failed, first.QuestState);
        Assert.NotSame(first, town.Begin("steps"));

        Assert.True(town.Begin("nothing_to_do").IsCompleted);
        Assert.Null(town.Begin("nothing_to_do"));
        Assert.Contains("Unable to restart", Assert.Single(town.TakeLog()).Message);

        Town.CompleteQuest("errand");
        Assert.Equal(Quest.State.Started, town.Begin("errand").QuestState);
        town.SaveAndLoad();
        Assert.False(StoryManager.IsQuestCompleted(Town.FindQuest("errand")!.Properties));
        Assert.Equal(2, GameManager.StoryManager!.ActiveQuests.Count);
    }

    [Fact]
    public void The_log_lists_quests_by_category_and_the_pinned_one_stays_on_the_card_also_after_a_load()
    {
        using var town = Start();
        Assert.False(GameManager.UIManager!.CanDisplayPanel(PanelID.QuestLogPanel));
        town.Begin("steps");
        town.Begin("errand");
        town.Hear();
        town.Begin("nothing_to_do");
        town.Game.Tap(Key.L);
        town.Run(0.5f);

        var log = Scenes.FindFirst<QuestLog>()!;
        var page = log.GetInChildren<QuestLogPage>()!;
        var entries = log.GetAllInChildren<QuestLogIndex>().ToList();
        Assert.Equal(["errand", "steps", "nothing_to_do"], entries.Select(entry => entry.Quest!.Properties.Name));
        Assert.Equal(["Build Net shelter (0/2)"], Town.Lines(page));

        entries[2].Select();
        Assert.Empty(Town.Lines(page));
        Assert.False(page.GetInChildren<Toggle>().Exists());
        entries[1].Select();
        page.GetInChildren<Toggle>()!.IsOn = true;
        Assert.Contains("Select the rocket and launch it", town.Card);

        town.SaveAndLoad();
        Assert.Contains("Select the rocket and launch it", town.Card);
        Town.FindQuest("steps")!.StopTracking();
        Assert.Equal(["Build Net shelter (0/2)"], town.Card);
    }

    [Fact]
    public void The_log_opens_on_the_quest_whose_name_is_clicked_on_the_card_whatever_it_showed_last()
    {
        using var town = Start();
        town.Begin("errand");
        town.Hear();
        town.Begin("steps");
        var card = Scenes.FindFirst<ObjectivesHandler>()!.SceneObject;
        AssertOpens("Other", "Build Net shelter (0/2)");
        AssertOpens("Head/Title", "Select the rocket and launch it");
        AssertOpens("Other", "Build Net shelter (0/2)");

        void AssertOpens(string name, string firstObjective)
        {
            card.Find(name)!.Get<Button>()!.Click();
            town.Run(0.5f);
            Assert.Equal(firstObjective, Town.Lines(Scenes.FindFirst<QuestLogPage>()!)[0]);
            GameManager.UIManager!.ClosePanel(PanelID.QuestLogPanel);
            town.Run(0.5f);
        }
    }

    [Fact]
    public void A_notice_about_a_quest_opens_its_page_also_over_the_chart()
    {
        using var town = Start();
        town.Begin("errand");
        town.Hear();
        town.Begin("steps");
        GameManager.WorldMapManager!.OpenMap();
        town.Run(2);
        new QuestObjectOfInterest(Town.FindQuest("errand")!.Properties).NotificationLeftClick();
        town.Run(0.5f);
        Assert.Equal("Build Net shelter (0/2)", Town.Lines(Scenes.FindFirst<QuestLogPage>()!)[0]);
    }

    [Fact]
    public void The_notice_that_a_quest_is_lost_goes_when_it_runs_again()
    {
        using var town = Start();
        town.Begin("steps").SetFailed();
        town.Run(0.2f);
        Assert.Contains(town.Notices(), IsAboutLoss);
        town.Begin("steps");
        town.Run(0.2f);
        Assert.DoesNotContain(town.Notices(), IsAboutLoss);

        static bool IsAboutLoss(NotificationData notice) => notice.Properties.Name == "notice_quest_failed";
    }

    [Fact]
    public void A_gamepad_gets_from_a_quest_to_its_pin_and_its_building_and_back()
    {
        using var town = Start();
        var pad = new PadInHand(town.Game);
        town.Begin("steps");
        town.Begin("errand");
        town.Hear();
        town.Give("driftwood 12, rope 4");
        town.Place("shelter", (10, 20));
        var shelter = town.Place("shelter", (0, 20));
        GameManager.UIManager!.DisplayPanel(PanelID.QuestLogPanel);
        town.Run(0.5f);
        string Go(PadButton button)
        {
            pad.Tap(button);
            return EventSystem.Current!.Selected!.Name;
        }
        Assert.Equal("Pin", Go(PadButton.Right));
        Assert.StartsWith("quest_log_line", Go(PadButton.Up));
        Assert.Equal("Pin", Go(PadButton.Down));
        Go(PadButton.Up);
        pad.Tap(PadButton.South);
        Assert.Same(shelter, Selector.ReturnSelectedObjectComponent<Buildable>(ObjectType.Buildable));
        Assert.False(GameManager.UIManager.IsPanelOpen(PanelID.QuestLogPanel));

        GameManager.UIManager.DisplayPanel(PanelID.QuestLogPanel);
        town.Run(0.5f);
        Assert.Equal("Pin", Go(PadButton.Right));
        Assert.StartsWith("quest_log_entry", Go(PadButton.Left));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_distress_signal_is_one_quest_however_often_the_game_is_loaded(bool isRescued)
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var gudrun = Assets.Get<AgentProfile>("gudrun");
        Assert.True(StoryManager.StartDistressSignal(gudrun.GetDescriptor(), out var call));
        Assert.False(StoryManager.StartDistressSignal(gudrun.GetDescriptor()));
        town.Run(0.1f);
        town.Hear();
        if (isRescued) call.SetCompleted();
        town.SaveAndLoad();
        town.SaveAndLoad();

        StoryManager.TryGetLogQuests(out var calls, [QuestType.DistressSignal]);
        Assert.Equal(isRescued ? Quest.State.Completed : Quest.State.Started, Assert.Single(calls).QuestState);
        Assert.False(StoryManager.StartDistressSignal(gudrun.GetDescriptor()));
    }

    [Theory]
    [InlineData("objectives: { list: [{ kind: ResetCameraObjective }] }", "is in no group")]
    [InlineData("objectives: { groups: [[0, 1]], list: [{ kind: ResetCameraObjective }] }", "names objective 1")]
    [InlineData("objectives: { groups: [[0, 1]], list: [{ kind: HomeObjective }, { kind: HomeObjective }] }", "have the id 0")]
    [InlineData("type: Tutorial, objectives: { groups: [[0], [0]], list: [{ kind: HomeObjective }] }", "second group")]
    public void The_content_check_finds_a_quest_that_could_not_be_finished(string fields, string fault)
    {
        using var town = Town.Start(drifters: 0);
        Assert.Contains(fault,
            Assert.ThrowsAny<Exception>(() => Content.LoadText($"QuestProperties bad: {{ {fields} }}")).Message);
    }
}
