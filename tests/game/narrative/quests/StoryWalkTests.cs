/*
 * Tests that the story can be played through, saved at awkward moments and resumed, and that the
 * card of objectives tells the truth on the way. Start begins a new game and StartAt one with the
 * earlier main quests already completed; both get past the opening panels in HearOpening. Walk
 * then runs the steps that StoryWalk gives for each quest, reloading between them if asked, and
 * checks that no quest runs twice and each one ends. The other tests run only some of the steps,
 * to stop at the state they want to examine.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class StoryWalkTests
{
    /// <summary>
    /// Callers get the town after its opening talk and naming, ready for a walk. Needs are off
    /// unless asked for.
    /// </summary>
    internal static Town Start(bool tutorial = false, int drifters = 3, bool needs = false)
    {
        var town = Town.Start(drifters, researched: false, needs: needs, story: true, tutorial: tutorial);
        HearOpening(town);
        return town;
    }

    /// <summary>The story as it stands when that main quest has just been accepted.</summary>
    static Town StartAt(string quest, out StoryWalk walk)
    {
        var town = Town.Start(researched: false, story: true);
        // Completed before the opening is heard. Their steps aren't run, so their buildings are
        // missing and a test that needs one must build it. For "launch" these are the first three
        // main quests.
        foreach (var earlier in StoryWalk.MainQuests.TakeWhile(id => id != quest)) Town.CompleteQuest(earlier);
        HearOpening(town);
        walk = new(town);
        // The quest can exist before it is accepted, so this waits for its objectives to have
        // started. Either may still be null until then.
        walk.Until(() => Town.FindQuest(quest)?.Objectives?.IsStarted == true, $"the start of {quest}");
        walk.Settle();
        return town;
    }

    static void HearOpening(Town town)
    {
        // The raft selector and the crew panel are confirmed only if they are showing. The naming
        // panel comes after the talk and must exist, or this throws. The short runs give each
        // panel time to appear or to close.
        town.Run(1);
        if (Scenes.FindFirst<TownheartSelector>() is { IsActiveAndEnabled: true } selector) selector.Confirm();
        if (Scenes.FindFirst<NewGamePanel>() is { IsActiveAndEnabled: true } crew) crew.StartGame();
        town.Run(1);
        town.Hear();
        town.Run(1);
        Scenes.FindFirst<TownNamingPanel>()!.StartGame();
        town.Run(1);
    }

    static void AssertNoneRunsTwice()
    {
        // Two runs of one quest are different Quest objects with the same properties, so the
        // properties are what must be distinct.
        StoryManager.TryGetLogQuests(out var quests, [QuestType.Main, QuestType.Tutorial]);
        Assert.Distinct(quests.Select(quest => quest.Properties));
    }

    /// <summary>
    /// One text for each objective with True or False behind it, so that two moments can be
    /// compared. A missing quest, or one without objectives, gives an empty list.
    /// </summary>
    static List<string> Progress(string quest) =>
        [.. Town.FindQuest(quest)?.Objectives?.Objectives.Select(each => $"{each} {each.IsCompleted()}") ?? []];

    /// <param name="loads">After every step the game is saved and loaded, and again at every line that is heard.</param>
    static void Walk(Town town, IEnumerable<string> quests, bool loads)
    {
        var walk = new StoryWalk(town, loads);
        foreach (var quest in quests)
        {
            walk.Until(() => Town.FindQuest(quest) is not null, $"the start of {quest}");
            // The empty first step makes the game reload, settle and be checked before the first
            // deed too, when the quest has only just appeared.
            foreach (var step in walk.StepsOf(quest).Prepend(() => { }))
            {
                step();
                // Lets the game take notice of the step before it is saved.
                town.Run(0.2f);
                // No save while a step has left the chart open; Settle closes it next.
                if (loads && !town.Chart.IsOpen) Reload(town, quest);
                walk.Settle();
                AssertNoneRunsTwice();
            }
            Assert.True(Town.FindQuest(quest)!.IsCompleted, $"{quest} is still open: {string.Join("; ", Progress(quest))}");
        }
    }

    static void Reload(Town town, string quest)
    {
        // Before the objectives have started there is no progress to keep, so only a quest that
        // was under way is compared.
        var hadStarted = Town.FindQuest(quest)!.Objectives?.IsStarted == true;
        var before = Progress(quest);
        town.SaveAndLoad();
        if (hadStarted) Assert.Equal(before, Progress(quest));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lessons_lead_one_to_the_next_and_into_the_voyage(bool loads)
    {
        using var town = Start(tutorial: true);
        Walk(town, StoryWalk.Lessons, loads);
        // The card must hold exactly this line, which shows that what the lessons built counts for
        // the first main quest.
        new StoryWalk(town).Until(() => town.Card.Contains("Research: Moorings"),
            "the first main quest, with the lessons' work done");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_main_quests_lead_to_Upper_Landing(bool loads)
    {
        using var town = Start();
        // Leaves out the last quest, which has no steps and is finished by sailing there.
        Walk(town, StoryWalk.MainQuests[..^1], loads);

        var walk = new StoryWalk(town, loads);
        walk.Settle();
        // One more load with the last quest accepted, before its only line is checked.
        if (loads) Reload(town, "the_occupier");
        Assert.Equal(["Sail east through the Grey to Upper Landing"], town.Card);
        Assert.True(walk.Arrive());
    }

    /// <summary>
    /// The number is that of the steps before the quest's first SailTo: three of building for Ida,
    /// none for the capsule.
    /// </summary>
    [Theory]
    [InlineData("ask_a_local", 3)]
    [InlineData("special_delivery", 0)]
    public void The_sea_ends_a_tile_beyond_somebody_who_was_sailed_past_and_they_can_still_be_fetched(string quest,
        int stepsBefore)
    {
        using var town = StartAt(quest, out var walk);
        foreach (var step in walk.StepsOf(quest).Take(stepsBefore)) step();
        town.Run(0.2f);
        walk.Settle();
        town.SaveAndLoad();

        var (world, place) = (GameManager.WorldManager!.World!, StoryWalk.Place(quest));
        // Sails only while another 400 would end at least 50 short of the last tile's edge. With
        // the edge at 1000, a town at 500 goes to 900 and stops. If tiles kept being added, the
        // loop would end after 40 legs and the index below would be wrong.
        for (var i = 0; i < 40 && town.Position.X + 450 < world.Tiles[^1].WorldBounds.Max.X; i++) town.SailEast(400);
        Assert.True(place.WorldTile!.IsActive);
        // The sea must go on for one tile after the castaway's and no further, while that tile
        // stays active so that the town can turn back.
        Assert.Equal(place.WorldTile.Index + 1, world.Tiles[^1].Index);

        walk.SailTo(place);
        walk.Rescue(quest);
        walk.Until(() => Town.FindQuest(quest)!.IsCompleted, "the quest's end");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Without_a_free_place_for_Ida_her_quest_begins_again_in_new_waters_and_keeps_what_was_built(bool loads)
    {
        using var town = StartAt("ask_a_local", out var walk);
        town.EnterRegion(region => region.TryReturnScoutingLandmark(out _));
        town.HearOut();
        StoryHands.CloseTheSea();
        // The three building steps are done with the sea closed, so when the quest then wants a
        // place for Ida there is none, and it disappears.
        foreach (var step in walk.StepsOf("ask_a_local").Take(3)) step();
        town.HearOut();
        Assert.Null(Town.FindQuest("ask_a_local"));

        // Saved while the quest isn't running at all, which is when its return could most easily
        // be forgotten.
        if (loads) town.SaveAndLoad();
        town.HearOut();
        StoryHands.OpenTheSea();
        town.EnterRegion();
        town.HearOut();
        // Goes straight to Ida without repeating the building steps. The quest can only end if the
        // earlier buildings still count.
        walk.SailTo(StoryWalk.Place("ask_a_local"));
        walk.Rescue("ask_a_local");
        walk.Until(() => Town.FindQuest("first_signal") is not null, "the next main quest");
        AssertNoneRunsTwice();
    }

    [Fact]
    public void A_save_in_the_radios_first_talk_loses_neither_Anselms_news_nor_the_callers()
    {
        using var town = StartAt("first_signal", out var walk);
        foreach (var step in walk.StepsOf("first_signal")) step();
        // Long enough for the talk to begin, short enough for the save to fall within it.
        town.Run(0.5f);
        town.SaveAndLoad();

        // The option (?s) lets the dot run across line breaks, so both pieces of news may be in
        // different lines but must come in this order.
        Assert.Matches("(?s)Shelf nine.*signed form", town.HearOut());
        town.Run(6);
        Assert.True(GameManager.RadioMessagesManager.IsReceivingRadioSignals);
        AssertNoneRunsTwice();
    }

    [Fact]
    public void The_story_goes_on_without_Ida_and_without_its_first_mate()
    {
        using var town = StartAt("ask_a_local", out _);
        Walk(town, ["ask_a_local"], loads: false);
        // Ida is found by name, and Single throws if she didn't come aboard. The first drifter in
        // the list is taken for the mate.
        town.Drifters.Single(drifter => drifter.Name == "Ida Okonjo").KillAgent();
        town.Drifters[0].KillAgent();
        Walk(town, ["first_signal", "launch"], loads: true);
    }

    [Fact]
    public void A_quest_asks_for_research_only_until_that_is_done()
    {
        using var town = StartAt("launch", out _);
        // Only the end is compared, so that something may stand before it, but Single allows no
        // second line.
        Assert.EndsWith("Research and build: Laboratory (Works)", Assert.Single(town.Card));
        foreach (var node in GameSettings.Instance!.TechTree.Nodes) node.Unlock();
        town.Run(0.2f);
        // The capital B matters, because the line that also asks for research says "build" and
        // wouldn't pass.
        Assert.EndsWith("Build: Laboratory (Works)", Assert.Single(town.Card));
        town.Give("planks 16, glass 20, coil 4, bricks 10");
        // Placed but not finished, which is what "Already begun" stands for.
        town.Place("laboratory", (20, 0));
        town.Run(0.2f);
        Assert.Equal(["Already begun: Laboratory"], town.Card);
    }

    [Fact]
    public void A_skiff_that_lies_unfinished_in_its_berth_is_called_begun()
    {
        using var town = StartAt("fit_to_carry", out var walk);
        // The condition is tested again before each step, after the steps before it have run. The
        // walk therefore stops as soon as the card speaks of the skiff, wherever that step is in
        // the list.
        foreach (var step in walk.StepsOf("fit_to_carry").TakeWhile(_ => !string.Concat(town.Card).Contains("Skiff")))
        {
            step();
            town.Run(0.2f);
        }
        town.Give("driftwood 10, planks 10, rope 5, tar 5");
        town.Boat(finished: false);
        town.Run(0.2f);
        Assert.Contains("Already begun: Skiff, at a jetty", town.Card);
    }

    [Fact]
    public void A_shelter_that_stands_isnt_called_begun_because_another_was_being_built_beside_it()
    {
        using var town = StartAt("fit_to_carry", out var walk);
        walk.Build("salt_boiler", "kitchen");
        town.Run(0.2f);
        town.Give("driftwood 30, rope 10, canvas 5");
        // Two building sites, of which only one is finished below. The other stays a site and
        // mustn't bring the line back.
        var shelters = new[] { town.Place("shelter", (0, 20)), town.Place("shelter", (0, -20)) };
        town.Run(0.2f);
        Assert.Contains("Already begun: Net shelter", town.Card);
        shelters[0].FinishBuilding();
        town.Run(0.2f);
        Assert.DoesNotContain("Already begun", string.Concat(town.Card));
    }

    [Fact]
    public void The_card_tells_at_any_moment_whether_the_house_is_begun_also_when_a_shelter_becomes_one()
    {
        using var town = StartAt("ask_a_local", out var walk);
        // Leaves out the step that builds the house, so the house is unlocked by hand in the next
        // line.
        foreach (var step in walk.StepsOf("ask_a_local").Take(2)) step();
        Town.Definition("house").Unlock();
        var shelter = town.Place("shelter", (0, 20), finished: true);
        AssertSays("Build: House (Homes)");

        town.Give("driftwood 6, rope 2, planks 12, tar 3, canvas 2, glass 2");
        // The site is begun, salvaged, taken up again and removed, and the card must follow each
        // change in both directions.
        var site = town.Place("house", (0, -20));
        AssertSays("Already begun: House");
        site.Salvage();
        AssertSays("Build: House (Homes)");
        site.CancelDeconstruction();
        AssertSays("Already begun: House");
        site.Remove();
        AssertSays("Build: House (Homes)");

        // The upgrade makes a house out of a shelter without any new site, and it must count as
        // begun until it is cancelled.
        shelter.Upgrade();
        AssertSays("Already begun: House");
        shelter.CancelUpgrade();
        AssertSays("Build: House (Homes)");

        void AssertSays(string line)
        {
            town.Run(0.1f);
            Assert.Contains(town.Card, shown => shown.EndsWith(line));
        }
    }

    [Fact]
    public void A_click_on_a_line_about_a_building_of_the_town_shows_that()
    {
        using var town = StartAt("launch", out var walk);
        // Opens the tree at its first node and closes it, so that the selection found after the
        // click can be put down to the click.
        GameManager.UIManager!.DisplayPanel(GameSettings.Instance!.TechTree.Nodes[0]);
        GameManager.UIManager.ClosePanel(PanelID.TechTreePanel);
        town.Run(1);
        LineAbout("Laboratory").Click();
        town.Run(1);
        var chosen = Scenes.FindFirst<TechTreePanel>()!.SelectedNode!.Node;
        Assert.Contains(Assets.Get<BuildableProperties>("laboratory"), chosen.Unlockables);
        // With nothing left to research, the same line has to lead to the laboratory's card in the
        // building menu instead.
        foreach (var node in GameSettings.Instance!.TechTree.Nodes) node.Unlock();
        town.Run(0.2f);
        LineAbout("Laboratory").Click();
        town.Run(1);
        Assert.Contains(Scenes.FindAll<BuildableToggle>(), card => card.Name == "laboratory" && card.IsActiveAndEnabled);
        Assert.Equal("Laboratory", Scenes.FindFirst<BuildableTooltip>()?.GetInChildren<Label>()?.Text);

        town.Give("planks 16, glass 20, coil 4, bricks 10");
        var laboratory = town.Place("laboratory", (20, 0));
        AssertShows("Laboratory", laboratory);
        laboratory.FinishBuilding();

        // Skips the laboratory, which stands already, then researches and builds the rocket and
        // fits its hull. The tanks are then still open, and their line must select the rocket.
        foreach (var step in walk.StepsOf("launch").Take(4).Skip(1)) step();
        walk.Settle();
        var rocket = town.Buildings("rocket")[0];
        AssertShows("tanks", rocket);

        void AssertShows(string words, Buildable building)
        {
            town.Run(0.2f);
            LineAbout(words).Click();
            Assert.Same(building, Selector.ReturnSelectedObjectComponent<Buildable>(ObjectType.Buildable));
        }
    }

    /// <summary>
    /// Throws when no line or more than one contains the words, so they must be chosen to fit a
    /// single line.
    /// </summary>
    internal static Button LineAbout(string words) => Scenes.FindFirst<ObjectivesHandler>()!
        .GetAllInChildren<QuestObjectiveDisplay>()
        .Single(line => line.SceneObject.Find("Text")!.Get<Label>()!.Text.Contains(words)).Get<Button>()!;

    [Fact]
    public void A_click_on_a_line_about_a_place_opens_the_chart_on_it()
    {
        using var town = StartAt("special_delivery", out var walk);
        walk.Settle();
        var capsule = StoryWalk.Place("special_delivery").WorldPosition;
        // The first time the talk shows it.
        for (var times = 0; times < 2; times++)
        {
            LineAbout("capsule").Click();
            town.Run(2);
            Assert.True(town.Chart.IsOpen);
            town.RunUntil(() => Vector3.Distance(town.Chart.WorldCameraController.Transform.Position, capsule) < 50, 5);
            // The chart may refuse to close for a while after the click, so the test waits until
            // it can.
            town.RunUntil(town.Chart.CanBeClosed, 15);
            town.CloseChart();
        }
    }

    [Fact]
    public void A_rebuilt_rocket_keeps_the_ticks_of_its_finished_modules()
    {
        using var town = StartAt("launch", out var walk);
        // The four steps end with the hull, so one of the three modules is finished when the
        // rocket is removed. Its "x" must still be there after the load, with no rocket standing.
        foreach (var step in walk.StepsOf("launch").Take(4)) step();
        town.Run(0.2f);
        town.Buildings("rocket")[0].Remove();
        town.SaveAndLoad();
        Assert.Equal(
            ["x Fit the rocket raft's hull", "Fit the rocket raft's tanks", "Fit the rocket raft's guidance"], town.Card);
    }

    [Fact]
    public void A_lost_star_core_can_be_wound_anew_without_Anselm()
    {
        using var town = StartAt("weather_permitting", out _);
        // The recipe is checked in the loaded game, so it must be unlocked there without Anselm's
        // help.
        town.SaveAndLoad();
        Assert.True(Assets.Get<ProductionRecipeProperties>("wind_core").IsUnlocked());
    }
}
