/*
 * Runs dialogue events inside a started town and checks what each does to the game: its speed,
 * bearings, landmark actions, quests, windows, the chart, unlocks and the roles a talk can name. A
 * test starts its own town, then loads a small dialogue or quest from text or takes one of the
 * game's by name, lets the town hear it out and asserts on the state left behind. Play is the
 * short way to run a single event. Results are read from shared managers such as GameSpeedManager,
 * StoryManager and GameManager, so the town has to be started before anything is played or
 * asserted.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DialogueEventTests
{
    /// <summary>
    /// Wraps the event in a dialogue of one step, loads it under the given name and hears it to its
    /// end. The event text lands inside braces, so further fields may follow the kind: "X, speed:
    /// Zero" becomes { kind: X, speed: Zero }. Tests that play twice in one town use a fresh name
    /// each time. Starting it as a repeat matters when a window is already open, since a repeat is
    /// heard at once where an ordinary talk would wait.
    /// </summary>
    static void Play(Town town, string name, string dialogueEvent)
    {
        Content.LoadText($"DialogueTreeProperties {name}: {{ script: {{ main: [{{ do: [{{ kind: {dialogueEvent} }}] }}] }} }}");
        Assets.Get<DialogueTreeProperties>(name).StartDialogue(isRepeat: true);
        town.Hear();
    }

    [Fact]
    public void Speed_zero_stops_the_game_and_a_second_time_starts_it_again()
    {
        using var town = Town.Start(drifters: 1);
        Play(town, "stop", "DialogueEventSetGameSpeed, speed: Zero");
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
        // Plays the dialogue loaded under this name again, so the very same event, still asking
        // for Zero, is what brings the speed back to One.
        town.Talk("stop");
        town.Hear();
        Assert.Equal(GameSpeed.One, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void Bearings_go_to_fitting_landmarks_of_the_region_and_spare_one_that_has_its_own()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        Assert.True(WorldManager.TryReturnCurrentRegion(out var region));
        // ScoutingId is a set of flags, so the bit is tested with a mask; a landmark that carries
        // other flags as well still counts as a cache.
        var caches = region.Landmarks.Where(place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0).ToList();
        // Landmarks that have a bearing before the events run are left out, because the check
        // below expects no active bearing on the rest.
        var others = region.Landmarks.Except(caches).Where(place => !place.IsBearingActive()).ToList();
        const string Update = "DialogueEventUpdateBearings, mode: CurrentRegion, scoutingIds: Cache, bearingFeatures: ";

        Play(town, "first", Update + "Compass, scoutingState: Confirmed");
        // Names another feature without the override. The caches already carry Compass from the
        // first event, so they must keep it; the third event below sets the override and does
        // replace it.
        Play(town, "second", Update + "Marker");
        // Assert.All passes on an empty list, so without this line a region with no caches would
        // make the checks on them meaningless.
        Assert.NotEmpty(caches);
        Assert.All(caches,
            place =>
                Assert.True(place is { BearingFeatures: BearingFeatures.Compass, ScoutingState: >= ScoutingState.Confirmed }));
        Assert.All(others, place => Assert.False(place.IsBearingActive()));

        Play(town, "third", Update + "Marker, overrideActiveBearing: true");
        Assert.All(caches, place => Assert.Equal(BearingFeatures.Marker, place.BearingFeatures));
    }

    /// <summary>
    /// At 60 the action is toggled and nothing is logged; at 260 it stays off and one log entry
    /// appears. The limit lies somewhere between the two distances.
    /// </summary>
    [Theory]
    [InlineData(60, 0)]
    [InlineData(260, 1)]
    public void An_action_is_switched_on_only_within_swimming_reach(float distance, int errors)
    {
        using var town = Town.Start(drifters: 1);
        var church = town.Landmark("OldChurch_StartTile", (distance, 0));
        Play(town, "climb", "DialogueEventToggleLandmarkAction, actionToToggle: LandmarkActionRevealMapInteractable");
        Assert.Equal((errors == 0, errors), (church.Action<LandmarkActionRevealMap>().IsToggled, town.TakeLog().Length));
    }

    [Fact]
    public void The_trumpet_puts_Bruno_ahead_of_the_town_with_a_bearing()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        // FindAll builds a new list, so this stays a snapshot of what was enabled before the talk.
        // A landmark that existed but was disabled is not in it and counts as new once it is
        // enabled.
        var before = town.Landmarks.FindAll(place => place.Enabled);
        town.Talk("d_trumpet");
        town.Hear();
        // Fails on none and on more than one, so the talk has to enable exactly one landmark.
        var raft = Assert.Single(town.Landmarks.Except(before), place => place.Enabled);
        Assert.True(raft.WorldPosition.X > town.Position.X && raft.IsBearingActive());
    }

    [Fact]
    public void A_quest_starts_a_passage_when_its_conditions_are_met_and_can_repeat_it_after_loading()
    {
        // The passage "hurry" is bound to a condition instead of being called by name: it is due
        // when DialogueStarted is raised. The quest's only objective waits for DialogueResponse,
        // which this test doesn't dispatch, so the quest is still active after loading.
        using var town = Town.Start(drifters: 1, content: """
            DialogueTreeProperties errand:
              script:
                QuestAccepted: [Off we go.]
                hurry: { lines: [Steady on.], when: [{ kind: GameEventObjective, gameEventType: DialogueStarted }] }
            QuestProperties errand:
              dialogueTree: errand
              objectives: { groups: [[0]], list: [{ id: 0, kind: GameEventObjective, gameEventType: DialogueResponse }] }
            """);
        Play(town, "begin", "DialogueEventStartQuest, questProperties: errand");
        // Hears the quest's own QuestAccepted passage out of the way, so that the words collected
        // later come from "hurry" alone.
        town.Hear();
        town.Run(0.2f);
        // Raised twice in a row, yet "Steady on." may be heard only once: meeting the condition
        // again must not queue the passage a second time.
        GameEventDispatcher.Dispatch(GameEventType.DialogueStarted);
        GameEventDispatcher.Dispatch(GameEventType.DialogueStarted);
        Assert.Equal(["Steady on."], town.HearWords());

        // The repeat below is asked of the loaded quest, so which passage was said last has to
        // survive the save.
        town.SaveAndLoad();
        town.Run(0.2f);
        Assert.Single(GameManager.StoryManager!.ActiveQuests).RepeatLastDialogue();
        Assert.Equal(["Steady on."], town.HearWords());
    }

    [Fact]
    public void A_quest_repeats_what_was_said_about_its_present_task_also_after_loading()
    {
        // Objective 0 forms the first group; completing it activates 1 and 2. Activating 1 plays
        // "next", and letting its one day run out plays "late". As 1 is optional and 2 stays open,
        // the quest goes on after the time-out.
        using var town = Town.Start(drifters: 1, content: """
            DialogueTreeProperties errand: { script: { QuestAccepted: [First this.], next: [Now that.], late: [Too late.] } }
            QuestProperties errand:
              dialogueTree: errand
              objectives:
                groups: [[0], [1, 2]]
                list:
                  - { id: 0, kind: GameEventObjective, gameEventType: AgentHouseUpdated }
                  - id: 1
                    kind: GameEventObjective
                    gameEventType: OverlayUpdate
                    optional: true
                    daysTimeLimit: 1
                    dialogueTriggers:
                      - { trigger: OnObjectiveActivated, dialogue: errand next }
                      - { trigger: OnObjectiveTimedOut, dialogue: errand late }
                  - { id: 2, kind: GameEventObjective, gameEventType: WrackleItemSalvage }
            """);
        var quest = town.Begin("errand");
        town.Hear();
        Assert.Equal("First this.", Repeated(quest));
        GameEventDispatcher.Dispatch(GameEventType.AgentHouseUpdated);
        town.Run(0.2f);
        // Clears "Now that." away before the day ends; otherwise Single below would find two
        // lines.
        town.Hear();
        GameEventDispatcher.Dispatch(GameEventType.DayEnded);
        Assert.Equal("Too late.", town.HearWords().Single());
        // "Too late." was the last thing said, but the repeat has to return to the line that
        // introduced the present task.
        Assert.Equal("Now that.", Repeated(quest));

        town.SaveAndLoad();
        town.Run(0.2f);
        Assert.Equal("Now that.", Repeated(Assert.Single(GameManager.StoryManager!.ActiveQuests)));

        // Asks for the repeat and takes the one line it yields; Single throws if the quest says
        // nothing or says more than that.
        string Repeated(Quest quest)
        {
            quest.RepeatLastDialogue();
            return town.HearWords().Single();
        }
    }

    [Fact]
    public void Roles_follow_what_is_selected()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 8, rope 4");
        var (roles, drifter) = (StoryManager.DialogueContext, town.Drifters[0]);
        Selector.Select(drifter.SelectionLink);
        Assert.Equal(drifter.Descriptor, roles.GetActor(DialogueContext.ActorType.SelectedDrifter));

        var site = town.Place("crate_stack", (6, 0));
        // The BuildableDrifter role is filled by whoever is assigned to the selected site, so the
        // test waits for a first assignment before reading it.
        town.RunUntil(() => site.AssignedProject is { Assignments.Count: > 0 });
        Selector.Select(site.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        // Selecting the site replaces the drifter as the selection, which empties his role even
        // though he is the one working there.
        Assert.Null(roles.GetActor(DialogueContext.ActorType.SelectedDrifter));
        Assert.Equal(drifter.Descriptor, roles.GetActor(DialogueContext.ActorType.BuildableDrifter));

        Selector.DeselectAll();
        town.RunUntil(() => site.BuildPhase, reaches: BuildPhase.Finished);
        Assert.Null(roles.GetActor(DialogueContext.ActorType.BuildableDrifter));
    }

    /// <summary>
    /// Each row names which of the two should open; the other must stay shut. The same event with
    /// "open: false" then has to close it again.
    /// </summary>
    [Theory]
    [InlineData("DialogueEventOpenClosePanel, panelID: QuestLogPanel", true, false)]
    [InlineData("DialogueEventOpenCloseWorldMap", false, true)]
    public void A_line_opens_a_window_or_the_chart_and_another_closes_it(string dialogueEvent, bool isLogOpen, bool isChartOpen)
    {
        using var town = Town.Start(drifters: 1);
        (bool, bool) WhatIsOpen() => (GameManager.UIManager!.IsPanelOpen(PanelID.QuestLogPanel), town.Chart.IsOpen);

        Play(town, "show", dialogueEvent);
        town.Run(2);
        Assert.Equal((isLogOpen, isChartOpen), WhatIsOpen());

        Play(town, "put_away", dialogueEvent + ", open: false");
        town.Run(2);
        Assert.Equal((false, false), WhatIsOpen());
    }

    /// <summary>
    /// The first three rows ask for the chart through a talk, the last through the reveal of a
    /// landmark. In both ways the request is kept while something is in hand and carried out
    /// afterwards.
    /// </summary>
    [Theory]
    [InlineData("a building", false)]
    [InlineData("a window", false)]
    [InlineData("a buoy", false)]
    [InlineData("a window", true)]
    public void The_chart_comes_by_itself_only_once_the_player_has_nothing_else_in_hand(string held, bool showsPlace)
    {
        using var town = Town.Start(drifters: 1);
        Content.LoadText("""
            DialogueTreeProperties show: { script: { main: [{ Mate: Look., do: [{ kind: DialogueEventOpenCloseWorldMap }] }] } }
            """);
        // The callback does nothing because no building is placed; holding the cursor is all the
        // case needs.
        if (held == "a building") Assets.Get<PlaceableProperties>("crate_stack").ActivateCursor((_, _) => { });
        else if (held == "a window") GameManager.UIManager!.DisplayPanel(PanelID.QuestLogPanel);
        else GameManager.CursorManager!.Activate(Assets.Get<MarkerCursorProperties>("swimming_marker"));
        if (showsPlace) RevealSpawnerEvent.Dispatch(town.Landmark("capsule", (2000, 0)), 1, openMapIfInactive: true);
        else town.Talk("show");
        town.Run(2);
        Assert.False(town.Chart.IsOpen);

        // Both calls are made in every case, so one ending serves the window and the two cursors
        // alike.
        GameManager.UIManager!.ClosePanel(PanelID.QuestLogPanel);
        GameManager.CursorManager!.Deactivate(cancelled: true);
        // A talk opens the chart without a pan and a reveal opens it with one, hence the
        // comparison of IsRevealing with showsPlace.
        town.RunUntil(() => town.Chart.IsOpen && town.Chart.IsRevealing == showsPlace, 3);
    }

    [Fact]
    public void Toms_last_word_unlocks_tomatoes_for_good()
    {
        using var town = Town.Start(drifters: 1, researched: false);
        var tomatoes = Assets.Get<DecorationProperties>("tomato_plant");
        // The passage is started directly and not by a quest, so the test casts the quest giver
        // itself.
        StoryManager.DialogueContext.SetActor(DialogueContext.ActorType.QuestGiver, town.Drifters[0].Descriptor);
        Assert.False(tomatoes.IsUnlocked());

        town.Talk("in_theory", "QuestCompleted");
        town.Hear();
        // Loading comes before the check, so an unlock that was not saved would fail here.
        town.SaveAndLoad();

        Assert.True(tomatoes.IsUnlocked());
    }

    [Fact]
    public void Mags_puts_a_rock_of_gulls_ahead_with_a_bearing_and_cannot_be_asked_twice()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var before = town.Landmarks.FindAll(place => place.Enabled);

        var quest = StoryManager.StartQuest(Assets.Get<QuestProperties>("lodgers"), town.Drifters[0].Descriptor)!;
        town.Hear();

        var rock = Assert.Single(town.Landmarks.Except(before), place => place.Enabled);
        // The rock must lie at least 500 ahead along X: with the town at 0, a rock at 499 would
        // fail.
        Assert.True(rock.WorldPosition.X >= town.Position.X + 500 && rock.IsBearingActive());
        Assert.Equal(WorldMapScoutingId.Seagull, rock.ScoutingId & WorldMapScoutingId.Seagull);
        Assert.False(quest.CanRepeatLastDialogue);
    }

    [Theory]
    [InlineData("special_delivery")]
    [InlineData("damaged_stock")]
    public void The_chart_opens_and_pans_to_the_place_that_a_quests_talk_reveals(string name)
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        StoryManager.StartQuest(Assets.Get<QuestProperties>(name), null);
        town.Hear();
        town.RunUntil(() => town.Chart is { IsOpen: true, IsRevealing: true }, maxSeconds: 5);
        var quest = Town.FindQuest(name)!;
        // Variable 1 holds the revealed place in both quests, so changing the order of their
        // variables breaks this test.
        var place = quest.GetVariableValue<ISpawner>(1)!;
        // Both positions are flattened to the top-down plane first, so the camera's height above
        // the map does not count towards the 50.
        town.RunUntil(() => Vector2.Distance(town.Chart.WorldCameraController.Transform.Position.Vector2TopDown(),
            place.WorldPosition.Vector2TopDown()) < 50, maxSeconds: 15);
        // The chart may refuse to be closed while the reveal is running, so Close below has to
        // wait for this.
        town.RunUntil(() => town.Chart.CanBeClosed(), maxSeconds: 30);
        Assert.True(quest.CanRepeatLastDialogue);

        // Heard again, and clicked away when there is nothing left to find.
        town.Chart.Close();
        quest.RepeatLastDialogue();
        // Waits until the repeat is really being spoken, so that the quest is completed in the
        // middle of the talk. Hearing the rest must then start no new reveal.
        town.RunUntil(() => DialoguePanel.Instance!.CurrentDialogue is { IsInRepeat: true });
        quest.SetCompleted();
        town.Hear();
        Assert.False(town.Chart.IsRevealing);
    }

    [Fact]
    public void A_selected_sick_bay_casts_its_doctor_and_patient_when_they_come()
    {
        // With two drifters and only the first infected, the second is the one left to be the
        // doctor, which makes both roles certain.
        using var town = Town.Start(drifters: 2, stock: "salve 1");
        var (roles, bay) = (StoryManager.DialogueContext, town.Place("sick_bay", at: (7, 0), finished: true));
        // The bay is selected before anybody is sick, so the roles must follow those who arrive
        // later and cannot be fixed at the moment of selection.
        Selector.Select(bay.SceneObject, ObjectType.Buildable, playSelectionSound: false);

        SicknessTests.Infect(town.Drifters[0]);
        town.RunUntil(() => bay.Get<MedPod>()!.Progress > 0.1f);

        Assert.Equal((town.Drifters[0].Descriptor, town.Drifters[1].Descriptor),
            (roles.GetActor(DialogueContext.ActorType.Patient), roles.GetActor(DialogueContext.ActorType.Doctor)));
    }
}
