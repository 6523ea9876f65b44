/*
 * Plays the "voyage" scenario from its first main quest and checks which remarks, castaways and
 * quests turn up as days pass and regions are entered. A test gives the story an occasion, usually
 * by skipping days and entering a region, and HearOut then plays the talks to their end and
 * returns their text. PassFirstLookout comes early where castaways or later days matter. Many
 * tests save and load midway, so what was said or begun has to come out of the save.
 */
using System.Numerics;
using WrackleGame;
using static Wrackle.Tests.StoryHands;

namespace Wrackle.Tests;

/// <summary>What the scenario "voyage" does along the way.</summary>
public sealed class VoyageRowTests
{
    static World World => GameManager.WorldManager!.World!;

    static int Spawned(ActorType type) => GameStatsManager.GetActorStat(type, ActorStat.SpawnedCount);

    /// <summary>
    /// Moves the play time on by 900 before the region is entered, so that remarks which keep a
    /// distance from the last one can come. The region must still have something unscouted; without
    /// a filter the null result is not false, so the first condition alone decides.
    /// </summary>
    static void EnterAfterAPause(Town town, Func<IWorldRegion, bool>? fits = null)
    {
        GameManager.TimeManager!.CurrentPlayTime += 900;
        town.EnterRegion(region => region.HasUnscoutedDisabledLandmarks() && fits?.Invoke(region) != false);
    }

    /// <summary>Until then, entering a region brings no castaways.</summary>
    static void PassFirstLookout(Town town)
    {
        town.EnterRegion(region => region.TryReturnScoutingLandmark(out _));
        // Plays out the talk of the lookout, so that its text does not end up in what a test hears
        // next.
        town.HearOut();
    }

    static bool BordersTheGrey(IWorldRegion region) => region.Neighbors.Any(other => other.Type == WorldRegionType.PollutionBelt);

    /// <summary>
    /// The level is set before the event goes out, so whoever listens already finds the new
    /// expertise on the drifter.
    /// </summary>
    static void Teach(Town town, DrifterAttributes.AttributeType subject, int expertise)
    {
        town.Drifters[0].Attributes.SetExpertise(subject, expertise);
        new AttributeEvent(GameEventType.AgentAttributeLeveled, subject, town.Drifters[0]).Dispatch();
    }

    /// <summary>First what must not bring the remark yet, then what does.</summary>
    static (Action<Town> TooLittle, Action<Town> Enough) DeedsFor(string remark)
    {
        // OnDay(12) enters a region on day 11 as too little and another on day 12 as enough. When
        // the second deed is repeated, SkipToDay finds the day reached and skips nothing, so it
        // only enters one more region.
        static (Action<Town>, Action<Town>) OnDay(int day) => (
            town => { PassFirstLookout(town); town.SkipToDay(day - 1); town.EnterRegion(); },
            town => { town.SkipToDay(day); town.EnterRegion(); });

        // A remark without an arm of its own falls to the last one, which does nothing at first
        // and then kills the last living drifter. That serves the line about the crew list; a new
        // remark needs its own arm. In the weight case each Weigh also builds a store, so the
        // weight asked for, 548 plus the number of buildables, is a little higher when the deed is
        // repeated.
        return remark switch
        {
            "a young man reading" => OnDay(12),
            "a cloud of gulls" => OnDay(15),
            "with a tablecloth" => OnDay(19),
            "a frame of his fingers" => OnDay(27),
            "mostly flowerpots" => OnDay(30),
            "a doctor's brass plate" => (
                town => { PassFirstLookout(town); town.SkipToDay(22); town.EnterRegion(); },
                town => { town.Drifters[0].Vitals.Pollution.Set(6); town.EnterRegion(); }),
            "Is that a trumpet?" => (
                town => { town.SkipToDay(8); EnterAfterAPause(town, region => region.Type == WorldRegionType.Shallow); },
                town => EnterAfterAPause(town, region => region.Type == WorldRegionType.Rural)),
            "Something tall." => (
                town => town.EnterRegion(region => !region.TryReturnScoutingLandmark(out _)),
                town => town.EnterRegion(region => region.TryReturnScoutingLandmark(out _))),
            "The Grey." => (town => town.EnterRegion(), town => town.EnterRegion(BordersTheGrey)),
            "There's a city under us." => (
                town => town.EnterRegion(region => region.Type == WorldRegionType.Rural),
                town => town.EnterRegion(region => region.Type == WorldRegionType.City)),
            "There's a college" => (
                town => town.EnterRegion(),
                town => town.EnterRegion(region => region is VoronoiWorldRegion { QuestProperties.Name: "overdue" })),
            "Sail to that factory" => (
                town => town.EnterRegion(),
                town => town.EnterRegion(region => region is VoronoiWorldRegion { QuestProperties.Name: "order_book" })),
            "a walk that goes nowhere" => (
                town => town.Place("kitchen", at: (9, 0), finished: true),
                town => town.Place("mooring_point", at: (-9, 6 * town.Community.Buildables.Count), finished: true)),
            // At 1100 it costs four times as much.
            "Each metre costs double" => (
                town => { town.Weigh(549); town.Weigh(1200); town.Weigh(549); },
                town => town.Weigh(548 + town.Community.Buildables.Count)),
            "read enough to be dangerous" => (
                town => Teach(town, DrifterAttributes.AttributeType.Research, 2),
                town => Teach(town, DrifterAttributes.AttributeType.Research, 3)),
            _ => (_ => { }, town => town.Drifters.FindLast(drifter => drifter.IsAlive)!.KillAgent()),
        };
    }

    /// <summary>
    /// Each remark passes three stages: silence after too little, the remark after enough, and
    /// silence when the same deed is done again. The game is loaded before both later stages, so
    /// the progress made so far and the fact that the remark has been heard must survive in the
    /// save.
    /// </summary>
    [Theory]
    [InlineData("a young man reading")]
    [InlineData("a cloud of gulls")]
    [InlineData("with a tablecloth")]
    [InlineData("a frame of his fingers")]
    [InlineData("mostly flowerpots")]
    [InlineData("a doctor's brass plate")]
    [InlineData("Is that a trumpet?")]
    [InlineData("Something tall.")]
    [InlineData("The Grey.")]
    [InlineData("There's a city under us.")]
    [InlineData("There's a college")]
    [InlineData("Sail to that factory")]
    [InlineData("a walk that goes nowhere")]
    [InlineData("Each metre costs double")]
    [InlineData("read enough to be dangerous")]
    [InlineData("We keep them on the crew list")]
    public void A_remark_comes_when_it_is_due_and_once_whatever_is_loaded(string remark)
    {
        using var town = StartVoyage();
        var (tooLittle, enough) = DeedsFor(remark);
        tooLittle(town);
        Assert.DoesNotContain(remark, town.HearOut());

        town.SaveAndLoad();
        enough(town);
        Assert.Contains(remark, town.HearOut());

        town.SaveAndLoad();
        enough(town);
        Assert.DoesNotContain(remark, town.HearOut());
    }

    [Fact]
    public void The_first_stranger_waves_on_the_second_morning_within_a_days_sail_and_is_in_that_mornings_autosave()
    {
        using var town = StartVoyage();
        // Autosaves keep a distance from the save that came with the name.
        town.Run(6);
        town.SkipToNextMorning();
        town.Run(0.2f);
        // The save must be written to its end before it is looked up and its bytes are read.
        WrackleSaveTask.FinishRunning();
        var save = Session.Profile!.ActiveRun!.Saves.Single(save => save.Name == "Autosave Day 2");
        // Goes on from the autosave itself instead of the running game, so the stranger is heard
        // only if that save already holds the call.
        town.Load(File.ReadAllBytes(save.Path));
        Assert.Contains("Somebody's waving.", town.HearOut());
        town.SkipToNextMorning();
        // Exactly one landmark may carry the compass bearing; none or a second one fails here,
        // before the distance is measured.
        var raft = Assert.Single(World.AllLandmarks, place => place.BearingFeatures.HasFlag(BearingFeatures.Compass));
        Assert.InRange(Vector3.Distance(raft.WorldPosition, town.Position), 450, 1100);
    }

    [Fact]
    public void A_stranger_waves_ahead_of_where_the_town_is_on_the_chart()
    {
        using var town = StartVoyage();
        PassFirstLookout(town);
        town.SkipToDay(5);
        town.HearOut();
        // The list has to be made now. A query left open would run only at Except, find the new
        // raft as well and take it out of the result.
        var earlier = World.AllLandmarks.Where(place => place.BearingFeatures.HasFlag(BearingFeatures.Compass)).ToList();
        town.OpenChart();
        var far = World.AllLandmarks.First(place => !place.Enabled && place.WorldPosition.X > town.Position.X + 2500);
        // Only the town's mark on the chart is moved; unlike JumpTo, nothing shifts the town
        // itself along. That sets the two places apart.
        town.Chart.Townheart.Teleport(far.WorldPosition, Quaternion.Identity);
        town.Steer(0.3f, Key.Up);
        town.HearOut();
        var raft = Assert.Single(
            World.AllLandmarks.Except(earlier), place => place.BearingFeatures.HasFlag(BearingFeatures.Compass));
        // The chosen spot lies more than 2500 ahead of where the town was. A raft put at most 2000
        // ahead of that old place would give a difference below -500 and fail.
        Assert.InRange(raft.WorldPosition.X - far.WorldPosition.X, 450, 2000);
    }

    [Theory]
    [InlineData(0, new[] { 4, 6, 8 })]
    [InlineData(8, new[] { 6 })]
    [InlineData(26, new int[0])]
    public void Strangers_wave_every_fourth_day_and_sooner_to_a_town_that_is_short_of_hands(int rescued, int[] days)
    {
        using var town = StartVoyage();
        PassFirstLookout(town);
        // Only the rescue is reported, for the same drifter each time, so the count of rescues
        // rises while nobody new comes aboard.
        for (var i = 0; i < rescued; i++) AgentEvent.Dispatch(GameEventType.AgentRescue, town.Drifters[0]);
        town.SkipToDay(2);
        town.HearOut();
        List<int> wavedOn = [];
        for (var day = 3; day <= 8; day++)
        {
            town.SkipToDay(day);
            // Taken before the region is entered, because the count covers the whole run and only
            // its growth tells of a new castaway. A day is listed when somebody has spawned and
            // something was said too.
            var before = Spawned(ActorType.Agent);
            town.EnterRegion();
            var isAnnounced = town.HearOut().Length > 0;
            if (Spawned(ActorType.Agent) > before && isAnnounced) wavedOn.Add(day);
            // Day 5 lies between two calls: 4 and 6 without rescues, 2 and 6 with eight. The wait
            // that has begun must therefore go on after loading.
            if (day == 5) town.SaveAndLoad();
        }
        Assert.Equal(days, wavedOn);
    }

    [Theory]
    [InlineData("overdue", 26)]
    [InlineData("order_book", 38)]
    public void A_town_that_has_scouted_ahead_still_gets_the_quest_of_a_region(string quest, int day)
    {
        using var town = StartVoyage();
        // A region of another type, or one without a quest of its own, does not match the pattern
        // and counts as a no.
        bool HasTheQuest(IWorldRegion region) => region is VoronoiWorldRegion { QuestProperties: { } own } && own.Name == quest;
        while (!World.AllRegions.Any(HasTheQuest)) AddTile();
        // Scouts all regions with the quest that exist so far, as EnterRegion picks the westmost
        // one ahead and not a particular one. Their neighbours are left as they are.
        foreach (var region in World.AllRegions.Where(HasTheQuest).ToList()) region.Scout(null, scoutNeighbors: false);
        town.HearOut();
        town.SkipToDay(day);
        town.HearOut();
        town.EnterRegion(HasTheQuest);
        town.HearOut();
        Assert.True(IsActive(quest));
    }

    [Fact]
    public void Gulls_come_to_a_town_with_a_bird_house()
    {
        using var town = StartVoyage();
        PassFirstLookout(town);
        town.SkipToDay(14);
        town.EnterRegion();
        // The day and the region alone bring no gulls, so what follows is owed to the bird house.
        Assert.Equal(0, Spawned(ActorType.Seagull));

        town.Place("bird_house", at: (12, 0), finished: true);
        town.EnterRegion();
        town.EnterRegion();
        var rock = Assert.Single(World.AllLandmarks, place => place.LandmarkBehaviour?.EditorName == "gull_rock");
        Assert.True(rock.IsBearingActive());
    }

    [Fact]
    public void A_heavy_town_is_asked_again_after_a_no_and_gets_its_quest_after_a_yes()
    {
        using var town = StartVoyage();
        town.Weigh(1100);
        List<(bool, bool)> turns = [];
        foreach (var answer in new[] { "Not today.", "Let's.", "Let's." })
        {
            EnterAfterAPause(town);
            // The tuple is filled from left to right: the talk is heard out and answered first,
            // and only then is the quest looked up.
            turns.Add((town.HearOut(answer).Contains("We're heavy."), IsActive("travel_light")));
            town.SaveAndLoad();
        }
        // After the no the question came but no quest, after the yes both. In the third turn
        // nothing is asked, so that answer goes unused, and the quest is still active after
        // loading.
        Assert.Equal([(true, false), (true, true), (false, true)], turns);
    }

    [Fact]
    public void A_main_quest_that_has_failed_begins_again_in_the_next_region()
    {
        using var town = StartVoyage();
        PassFirstLookout(town);
        Find("fit_to_carry")!.SetCompleted();
        town.HearOut();
        // The quest that follows "fit_to_carry" has begun during the talk above; were it missing,
        // Find would return null and the test would stop here.
        Find("ask_a_local")!.SetFailed();
        town.EnterRegion();
        town.EnterRegion();
        town.HearOut();
        town.SaveAndLoad();
        town.HearOut();
        // Single also rules out that the failed quest and its new start are active side by side.
        Assert.Equal("ask_a_local", Assert.Single(GameManager.StoryManager!.ActiveQuests).Properties.Name);
    }

    [Fact]
    public void A_region_that_is_entered_during_a_closing_talk_starts_the_next_quest_only_once()
    {
        using var town = StartVoyage();
        PassFirstLookout(town);
        Find("fit_to_carry")!.SetCompleted();
        // Long enough for the closing talk to begin, but it is not heard out, so the next region
        // is entered in the middle of it.
        town.Run(0.1f);
        town.EnterRegion();
        town.HearOut();
        Assert.Equal("ask_a_local", Assert.Single(GameManager.StoryManager!.ActiveQuests).Properties.Name);
    }

    [Fact]
    public void Finished_quests_chart_the_sea_and_send_oil()
    {
        using var town = StartVoyage();
        var region = town.EnterRegion(region => region.Type == WorldRegionType.Rural);
        town.HearOut();

        Town.CompleteQuest("lodgers");
        // The region itself is appended, since its neighbours are checked along with it.
        Assert.All(region.Neighbors.Append(region), near => Assert.True(near.Flags.HasFlag(WorldRegionFlags.Scouted)));

        Town.CompleteQuest("first_signal");
        town.SaveAndLoad();
        // Fetched only after loading, so the queue that is read belongs to the loaded run.
        StoryManager.TryGetScenarioInstance(out var voyage);
        Assert.Equal([3, 5], voyage!.WorldTilesProvider.QueuedWorldTiles
            .Where(queued => queued.Worldtile.Name == "rust_coast").Select(queued => queued.Index));
    }
}
