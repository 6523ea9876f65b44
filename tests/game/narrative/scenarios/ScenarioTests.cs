/*
 * Tests how scenarios, their triggers and the queue of world tiles bring quests into a game, also
 * across saves. Some tests play the game's own opening or lessons and listen to the talks with
 * HearOut until the voyage has begun. Others write a small scenario as content, start it with
 * StoryManager.StartScenario, cause what its trigger waits for, and read which quests are active
 * then.
 */
using WrackleGame;
using static Wrackle.Tests.StoryHands;

namespace Wrackle.Tests;

public sealed class ScenarioTests
{
    static World World => GameManager.WorldManager!.World!;

    static int ActiveQuests => GameManager.StoryManager!.ActiveQuests.Count;

    /// <summary>
    /// Reads the file that the run's profile lists as its newest save, so one must have been
    /// written before; both callers name the town first.
    /// </summary>
    static void LoadNewestSave(Town town) => town.Load(File.ReadAllBytes(Session.Profile!.ActiveRun!.MostRecentSave!.Path));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_open_sea_goes_from_the_parcel_to_the_first_main_quest_also_from_the_save_that_names_it(bool load)
    {
        using var town = Town.Start(story: true);
        town.NameTheTown();
        // The load comes before HearOut, so the opening talks are still unheard and have to go on
        // from the save up to the first main quest.
        if (load) LoadNewestSave(town);

        var heard = town.HearOut();

        Assert.Contains("You know the ropes.", heard);
        Assert.Equal(("voyage", true, 1, 3), (Scenario, IsActive("fit_to_carry"), ActiveQuests, town.Drifters.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lessons_begin_with_their_own_crew_and_follow_each_other_into_the_voyage(bool load)
    {
        using var town = Town.Start(tutorial: true);
        Assert.All(town.Drifters, drifter => Assert.False(drifter.IsInWater));
        Assert.Distinct(town.Drifters.Select(drifter => drifter.ReturnNavigator().CurrentNode));
        town.NameTheTown();
        if (load) LoadNewestSave(town);
        town.HearOut();
        Assert.Equal(["Hesper Dunn", "Col Abara", "Wick Reyes"], town.Drifters.Select(drifter => drifter.Name));

        List<string> lessons = [];
        // One lesson is active at a time, and completing it has to bring the next one within the
        // short run below. If none came, Assert.Single would fail at the next turn, so the loop
        // does not go on without a lesson.
        while (Scenario == "learn_the_ropes")
        {
            var lesson = Assert.Single(GameManager.StoryManager!.ActiveQuests);
            lessons.Add(lesson.Properties.Name);
            // The guidance to the church waits for deeds, and a load ends it.
            if (load || Talks.AreGoingOn) town.SaveAndLoad();
            // Found again by its name, as a load may have come in between and the object in lesson
            // would then belong to the game before it.
            Find(lessons[^1])!.SetCompleted();
            town.Hear();
            town.Run(0.2f);
        }
        town.HearOut();

        Assert.Equal((8, "finders_keepers", "bright_ideas"), (lessons.Count, lessons[0], lessons[^1]));
        Assert.Equal(("voyage", true, 1), (Scenario, IsActive("fit_to_carry"), ActiveQuests));
    }

    [Fact]
    public void Who_ignores_the_lessons_gets_the_voyage_after_25_days()
    {
        using var town = Town.Start(tutorial: true);
        town.NameTheTown();
        town.HearOut();
        // No lesson is completed here, so time alone must bring the change. The two skips pin it
        // to one day: not yet on day 26, but on day 27.
        town.SkipToDay(26);
        Assert.Equal("learn_the_ropes", Scenario);
        town.SkipToDay(27);
        Assert.Equal(("voyage", true), (Scenario, IsActive("fit_to_carry")));
    }

    [Fact]
    public void Queued_tiles_keep_their_turn_across_saves_and_the_last_main_quests_end_the_sea()
    {
        using var town = StartVoyage();
        StoryManager.QueueWorldTile(Assets.Get<TileGeneratorBase>("home_shoals"), 2, 0);

        // Saved while the first of them is still being generated.
        World.AddNextTile(World.GetNextWorldTile(null)!, synchronous: false);
        // Beginning a tile must not use up its turn. After the load orchard_coast still comes
        // first, with the rest in order behind it.
        town.SaveAndLoad();
        // The calls in a list run from left to right, so each AddTile gives the next tile in the
        // queue.
        Assert.Equal(["orchard_coast", "drowned_city"], [AddTile(), AddTile()]);
        town.SaveAndLoad();
        Assert.Equal(["rust_coast", "grey_water", "home_shoals"], [AddTile(), AddTile(), AddTile()]);

        // home_shoals was queued once and has had its turn, and far_shore must not come while
        // weather_permitting is still open.
        Assert.False(World.GetNextWorldTile(null)!.SubTileGeneratorPrefab!.Name is "far_shore" or "home_shoals");
        Town.CompleteQuest("weather_permitting");
        Assert.True(town.HearOut().Length > 0 && World.HasEndTile);
    }

    [Theory]
    [InlineData("story_world", "voyage_fallback", 1)]
    [InlineData("classic_world", "sandbox", 0)]
    public void A_save_without_a_scenario_gets_the_main_quests_unless_its_world_is_classic(string world,
        string scenario, int quests)
    {
        using var town = Town.Start(world: world);
        // Emptied by hand just before saving, so the save holds no scenario and the load has to
        // choose one by the kind of world.
        Town.Override(GameManager.StoryManager!, "_scenarioInstance", null);
        town.SaveAndLoad();
        town.HearOut();
        Assert.Equal((scenario, quests), (Scenario, ActiveQuests));
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.TownNamingPanel));
    }

    [Fact]
    public void The_content_check_finds_a_quest_that_nothing_starts()
    {
        using var town = Town.Start(drifters: 0, content: "QuestProperties forgotten: {}");
        // The comparison is with a list of exactly one fault, so this also fails when any other
        // loaded content has a fault.
        Assert.Equal(["nothing starts the quest 'forgotten'"], GameManager.StoryManager!.FindFaults([.. Assets.All<Asset>()]));
    }

    [Fact]
    public void The_first_scouting_picks_past_what_cannot_fire_and_a_later_one_gives_the_scout_a_quest()
    {
        using var town = Town.Start(world: "story_world", content: """
            PrototypeScenario scouting:
              triggers:
                - kind: RegionTriggers
                  firstScoutedRegionTriggerables:
                    items:
                      - { kind: TriggerableQuest, quest: legwork, conditions: [{ kind: MinimumDaysPassed, minimumDays: 9 }] }
                      - { kind: TriggerableQuest, quest: two_stars }
                      - { kind: TriggerableQuest, quest: travel_light }
                      - { kind: TriggerableQuest, quest: in_theory }
                  triggerableQuests: [{ kind: TriggerableQuest, quest: legwork, questGiver: TriggerActor }]
            """);
        StoryManager.StartScenario(Assets.Get<ScenarioBase>("scouting"));
        // Two regions are needed, each with a landmark to scout from. scoutNeighbors is off below,
        // so that scouting the first does not use up the second.
        var regions = World.AllRegions.Where(region => region.TryReturnScoutingLandmark(out _)).ToList();

        regions[0].Scout(town.Drifters[2], scoutNeighbors: false);
        // legwork asks for 9 days and is passed over. The next two start, and in_theory, which
        // stands after them, must not.
        Assert.Equal(["two_stars", "travel_light"],
            GameManager.StoryManager!.ActiveQuests.Select(quest => quest.Properties.Name));
        // This is no longer the first scouting, so the other list applies. There legwork has no
        // condition on days, and TriggerActor makes the scout its giver.
        regions[1].Scout(town.Drifters[2], scoutNeighbors: false);
        Assert.Same(town.Drifters[2].Descriptor, Find("legwork")!.QuestGiver);
    }

    [Fact]
    public void Of_a_list_the_first_quest_that_the_story_accepts_starts_and_then_the_trigger_pauses()
    {
        using var town = Town.Start(world: "story_world", content: """
            PrototypeScenario choosy:
              triggers:
                - kind: RegionEnteredTrigger
                  cooldown: 100
                  triggerableQuests:
                    - { kind: TriggerableQuest, quest: travel_light, isRetriggerable: true }
                    - { kind: TriggerableQuest, quest: two_stars }
            """);
        StoryManager.StartScenario(Assets.Get<ScenarioBase>("choosy"));
        List<int> running = [];
        foreach (var time in new[] { 50, 120, 200, 230 })
        {
            GameManager.TimeManager!.CurrentPlayTime = time;
            town.EnterRegion();
            running.Add(ActiveQuests);
        }

        // At 50 the pause of 100 is not over yet. At 120 travel_light starts, and 200 is just 80
        // later. At 230 the pause is over: travel_light is tried again and refused, as it is
        // running, which gives the one line in the log, and two_stars starts in its place.
        Assert.Equal([0, 1, 1, 2], running);
        Assert.Contains("Unable to start Quest 'travel_light'", Assert.Single(town.TakeLog()).Message);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_quest_that_failed_at_its_start_is_tried_again_when_the_chart_closes_on_a_further_tile(bool loadsInItsTalk)
    {
        using var town = Town.Start(world: "story_world", content: """
            PrototypeScenario dogged:
              triggers:
                - kind: GameEventTrigger
                  gameEvent: LaunchedSpaceship
                  triggerable: { kind: TriggerableQuest, quest: special_delivery }
            """);
        StoryManager.StartScenario(Assets.Get<ScenarioBase>("dogged"));
        CloseTheSea();
        // The event is sent this once, while the sea is closed and the quest is bound to fail. So
        // when the quest starts later, that comes from trying again and not from the trigger.
        GameEvent.Dispatch(GameEventType.LaunchedSpaceship);
        town.Run(0.5f);
        if (loadsInItsTalk) town.SaveAndLoad();
        town.HearOut();
        Assert.Null(Find("special_delivery"));
        OpenTheSea();

        List<int> running = [];
        foreach (var tile in new[] { 0, 1, 2 })
        {
            town.EnterRegion(region => region.WorldTile.Index == tile);
            town.OpenChart();
            town.CloseChart();
            town.HearOut();
            running.Add(ActiveQuests);
        }
        // Closing the chart on tile 0 is not enough, on tile 1 the quest starts, and on tile 2 it
        // must not start a second time.
        Assert.Equal([0, 1, 1], running);
    }

    [Fact]
    public void A_weight_trigger_waits_for_each_of_its_triggerables_tiers()
    {
        using var town = Town.Start(content: """
            PrototypeScenario weighty:
              triggers:
                - kind: TownWeightTrigger
                  triggerables:
                    - kind: TriggerableQuest
                      quest: legwork
                      conditions: [{ kind: WeightTierCondition, minimumWeightTierIndex: 2 }]
                    - { kind: TriggerableQuest, quest: two_stars }
            """);
        StoryManager.StartScenario(Assets.Get<ScenarioBase>("weighty"));
        // 750 is below tier 2, so just the quest without a condition starts. The trigger must stay
        // awake after that, or legwork would not follow at 1100.
        town.Weigh(750);
        Assert.Equal((false, true), (IsActive("legwork"), IsActive("two_stars")));
        town.Weigh(1100);
        Assert.True(IsActive("legwork"));
    }
}
