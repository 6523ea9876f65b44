/*
 * Plays the tutorial lessons in an order or at a pace that the story doesn't lead to: tasks done
 * early, late, wrongly or slowly, and games saved in the middle of a talk. StartBefore brings a
 * town to the lesson ahead of the one under test, Begin completes that one and waits for the next,
 * and a StoryWalk supplies the proper steps of a lesson. The tests then compare the mate's lines,
 * the quest's state and the chart with what the player has really done. StartBefore has to come
 * before Begin, which relies on the earlier lesson still running.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The lessons as somebody plays them who does things early or late, and clicks the first mate away.</summary>
public sealed class LessonTests
{
    /// <summary>A town in which the lesson before this one still runs, or this one if it is the first.</summary>
    static Town StartBefore(string lesson, out StoryWalk walk, bool needs = false)
    {
        // The caller owns the town and must dispose of it. The walk shares that town, so it is of
        // use only as long as the town lives.
        var town = StoryWalkTests.Start(tutorial: true, needs: needs);
        walk = new(town);
        // SkipLast leaves the lesson just before the wanted one running. For the fourth lesson,
        // the first and second are skipped and the third goes on. For the first or second, nothing
        // is skipped.
        foreach (var earlier in StoryWalk.Lessons.TakeWhile(id => id != lesson).SkipLast(1)) Skip(town, walk, earlier);
        walk.Settle();
        return town;
    }

    static void Skip(Town town, StoryWalk walk, string lesson)
    {
        // A quest is completed only after its objectives have started. The short run afterwards
        // gives the game time to react before the next lesson is looked for.
        walk.Until(() => Town.FindQuest(lesson)?.Objectives?.IsStarted == true, $"the start of {lesson}");
        Town.FindQuest(lesson)!.SetCompleted();
        town.Run(0.2f);
    }

    static void Begin(Town town, StoryWalk walk, string lesson)
    {
        var index = Array.IndexOf(StoryWalk.Lessons, lesson);
        // Ends the lesson that StartBefore has left running, which brings on the wanted one. The
        // first lesson has none before it and is only waited for.
        if (index > 0) Skip(town, walk, StoryWalk.Lessons[index - 1]);
        // This asks only that the quest exists, which is less than Skip waits for, so its
        // objectives may not have started when a test goes on.
        walk.Until(() => Town.FindQuest(lesson) is not null, $"the start of {lesson}");
    }

    /// <summary>With a buoy that has run empty then.</summary>
    static void FishOne(Town town, StoryWalk walk, string item)
    {
        // Clears the water within 20 of the buoy's place, so that the one piece set afloat next is
        // the only catch near it. ToList ends the search before the first piece is destroyed.
        foreach (var piece in town.Debris.Where(piece => Vector3.Distance(piece.Position, new(0, 0, 25)) < 20).ToList())
            piece.SceneObject.Destroy();
        town.Float($"{item} 1", (0, 25));
        Assert.True(town.Mark((0, 25), size: 0).Exists());
        // Waits until the town has no markers at all, so no other buoy may be out when this is
        // called.
        walk.Until(() => town.Community.Markers.Count == 0, "the end of the buoy");
    }

    public static IEnumerable<object[]> LessonsAndMistakes =>
        from lesson in StoryWalk.Lessons from isMistaken in new[] { false, true } select new object[] { lesson, isMistaken };

    /// <summary>Nobody can be ahead of the first, and Otto isn't there before his own.</summary>
    public static TheoryData<string> LessonsToBeAheadOf =>
        [.. StoryWalk.Lessons.Except(["finders_keepers", "somebody_waving"])];

    /// <summary>What a player does first who has it wrong.</summary>
    static void Mistake(Town town, StoryWalk walk, string lesson)
    {
        // Each mistake touches what the lesson is about: a buoy that catches too little, a walkway
        // or building called off at once, or a look at the chart that changes nothing. The
        // remaining lessons share the default, in which the town sails 400 away.
        switch (lesson)
        {
            case "finders_keepers": FishOne(town, walk, "driftwood"); break;
            case "somewhere_to_stand":
                town.Give("driftwood 2");
                town.Walkway(town.Heart, (0, 3), (0, 9)).Get<Buildable>()!.Remove();
                break;
            case "something_to_drink": CallOff("salt_boiler"); break;
            case "bed_and_board": CallOff("kitchen"); break;
            case "all_of_it_moves": walk.OnChart(() => { }); break;
            case "bright_ideas": CallOff("workshop"); break;
            default: town.SailEast(400); break;
        }
        walk.Settle();

        // Gives exactly what the building costs before placing it, so that a lack of materials
        // can't be what the mate speaks of, then removes it unfinished.
        void CallOff(string building)
        {
            foreach (var cost in Town.Definition(building).RequiredResources)
                town.Give($"{cost.ItemProperties.Name} {cost.Amount}");
            town.Place(building, (0, 30)).Remove();
        }
    }

    [Theory]
    [MemberData(nameof(LessonsAndMistakes))]
    public void What_the_mate_says_of_a_task_is_about_one_that_still_needs_the_player(string lesson, bool isMistaken)
    {
        using var town = StartBefore(lesson, out var walk);
        List<string> late = [];
        HashSet<IDialogueInteractable?> asked = [];
        // Listens before the lesson begins, so that its very first request to speak is seen as
        // well.
        GameEventDispatcher.AddListener(GameEventType.DialogueStartRequest, Watch);
        Begin(town, walk, lesson);
        // Where is evaluated only when the list is read at the end, so the tasks are judged by
        // their state after the lesson.
        var tasks = Town.FindQuest(lesson)!.Objectives!.Objectives.Where(task => task is { IsOptional: false, Talk: not null });
        if (isMistaken) Mistake(town, walk, lesson);
        foreach (var step in walk.StepsOf(lesson))
        {
            // Gives the mate time to speak before the step is taken. A line still in the box
            // although its trigger is over counts as late, in addition to the requests that Watch
            // finds.
            town.Run(0.5f);
            if (town.Box is { IsShown: true, CurrentDialogue.Interactable: DialogueTrigger { IsOver: true } })
                late.Add(town.Box.Text);
            step();
        }
        walk.Until(() => Town.FindQuest(lesson)!.IsCompleted, "the end");
        // The check that follows runs only for the mistaken player. There, the talk of a required
        // task must have been heard out or at least asked for, so a new line needs a way to be
        // reached with or after the mistake.
        Assert.Empty(late);
        // Nor is any line written that nobody hears.
        if (isMistaken) Assert.DoesNotContain(tasks, task => !task.Talk!.EndOfDialogueReceived && !asked.Contains(task.Talk));

        // Runs for each request to start a dialogue. It remembers who asked, and reports a task of
        // the current group whose talk is asked for though the task no longer needs the player.
        void Watch(GameEvent? news)
        {
            var talk = (news as DialogueGameEvent)?.DialogueInteractable;
            asked.Add(talk);
            foreach (var task in Town.FindQuest(lesson)?.Objectives?.CurrentObjectivesGroup ?? [])
                if (task.Talk is not null && task.Talk == talk && !task.NeedsPlayer) late.Add($"{task}");
        }
    }

    /// <summary>He takes up a tool before each step, and has it in hand for some seconds after it.</summary>
    [Fact]
    public void A_slow_newcomer_who_clicks_no_line_away_gets_through_all_lessons()
    {
        using var town = StoryWalkTests.Start(tutorial: true);
        var walk = new StoryWalk(town, isSlow: true);
        foreach (var lesson in StoryWalk.Lessons)
        {
            walk.Until(() => Town.FindQuest(lesson)?.Objectives?.IsStarted == true, $"the start of {lesson}");
            foreach (var step in walk.StepsOf(lesson))
            {
                // The marker tool is in hand for 2 seconds before the step and 5 after it, then is
                // put away as cancelled. Lessons must bear a tool that has nothing to do with
                // their task.
                GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("swimming_marker"));
                town.Run(2);
                step();
                town.Run(5);
                GameManager.CursorManager.Deactivate(cancelled: true);
                town.Run(2);
            }
            walk.Until(() => Town.FindQuest(lesson)!.IsCompleted, $"the end of {lesson}");
            // Checked after each lesson, so a mismatch is found in the lesson that brought it
            // about and not at the end of the story.
            town.AssertBooksAreRight();
        }
    }

    [Theory]
    [MemberData(nameof(LessonsToBeAheadOf))]
    public void Whoever_has_done_it_all_before_is_through_with_a_click_or_two(string lesson)
    {
        using var town = StartBefore(lesson, out var walk);
        // The work is done while the earlier lesson still runs, so the wanted one finds it
        // finished when it begins.
        DoAhead();
        walk.Settle();
        // A building that is still selected from the work ahead could pass for the click that the
        // lesson asks for.
        Selector.DeselectAll();
        Begin(town, walk, lesson);
        walk.Settle();
        // These two lessons also ask the player to look at something, which can't be done ahead:
        // the boiler has to be selected and the chart opened once more.
        if (lesson == "something_to_drink")
            Selector.Select(town.Buildings("salt_boiler")[0].SceneObject, ObjectType.Buildable, playSelectionSound: false);
        if (lesson == "all_of_it_moves") walk.OnChart(() => { });
        walk.Until(() => Town.FindQuest(lesson)!.IsCompleted, "the end");

        void DoAhead()
        {
            switch (lesson)
            {
                case "something_to_drink":
                    walk.Build("salt_boiler");
                    Make("salt_boiler", "water", 4, "driftwood 4");
                    break;
                case "bed_and_board":
                    walk.Build("kitchen", "shelter");
                    walk.Buoy("mussels");
                    // The kitchen's order waits for a real catch, so that the gathering part of
                    // the lesson is done ahead too and not only the cooking.
                    walk.Until(() => town.Stock("mussels") >= 3, "mussels");
                    Make("kitchen", "mussel_pot", 3, "driftwood 3, mussels 6");
                    break;
                case "bright_ideas":
                    walk.Build("workshop", "research_station");
                    Make("workshop", "planks", 4, "driftwood 8");
                    walk.Research("dew_catcher");
                    break;
                // For the other lessons, doing it all before means taking their own steps early.
                default:
                    foreach (var step in walk.StepsOf(lesson)) step();
                    break;
            }
        }

        void Make(string workshop, string item, int amount, string ingredients)
        {
            // Waits for the number of items ever produced, not for the stock, since people may use
            // up what is made in the meantime.
            walk.Order(workshop, item, amount, ingredients);
            walk.Until(() => GameManager.GameStatsManager.GetProducedItemsCount(Town.Kind(item)) >= amount, item);
        }
    }

    [Fact]
    public void A_line_makes_way_for_the_next_tasks_when_its_own_is_begun_and_the_card_says_it_again()
    {
        using var town = StartBefore("finders_keepers", out var walk);
        Begin(town, walk, "finders_keepers");
        town.HearOut();
        // With the line heard out, the box is free, and the quest's card must be able to bring the
        // same line back.
        Town.FindQuest("finders_keepers")!.RepeatLastDialogue();
        town.RunUntil(() => town.Box.Text.Contains("for a swimming buoy"), 5);
        town.HearOut();
        // After a load the line has to come by itself. Nothing is repeated by hand here.
        town.SaveAndLoad();
        town.RunUntil(() => town.Box.Text.Contains("for a swimming buoy"), 5);

        walk.Buoy("driftwood");
        town.RunUntil(() => town.Box.Text.Contains("The sea is mostly water"), 5);
        // With the buoys gone, the task is open again. Repeating must then give a line that fits
        // the new state, not the one that was spoken last.
        town.Community.Markers.ToList().ForEach(buoy => buoy.Remove());
        town.HearOut();
        Town.FindQuest("finders_keepers")!.RepeatLastDialogue();
        town.RunUntil(() => town.Box.Text.Contains("another buoy"), 5);
    }

    [Theory]
    [InlineData("finders_keepers", "driftwood")]
    [InlineData("bed_and_board", "mussels")]
    public void The_mate_speaks_each_time_a_buoy_has_run_empty_before_there_is_enough(string lesson, string item)
    {
        using var town = StartBefore(lesson, out var walk);
        Begin(town, walk, lesson);
        if (lesson == "bed_and_board") walk.Build("kitchen", "shelter");
        // Twice, because a line that came only after the first empty buoy would leave the player
        // without help at the second.
        for (var times = 0; times < 2; times++)
        {
            // Lets earlier talk come to an end first, so that the word looked for below belongs to
            // this buoy.
            walk.Settle();
            FishOne(town, walk, item);
            town.RunUntil(() => town.Box is { IsShown: true, Text: var words } && words.Contains("buoy"), 2);
        }
    }

    [Fact]
    public void Nobody_is_told_to_order_from_a_boiler_that_is_still_being_built()
    {
        using var town = StartBefore("something_to_drink", out var walk);
        Begin(town, walk, "something_to_drink");
        // Wood is given beforehand so that a shortage gives the mate no reason to speak.
        town.Give("driftwood 9");
        var boiler = town.Place("salt_boiler", (9, 0));
        town.Run(0.5f);
        // Silence is right here: the boiler has been placed but can't take orders yet. The box's
        // text is passed along to show what was said if this fails.
        Assert.False(Talks.AreGoingOn, town.Box.Text);
        boiler.FinishBuilding();
        town.RunUntil(() => town.Box.Text.Contains("Click the boiler"), 5);

        // Nor is one that is gone again forgotten.
        town.HearOut();
        // Takes the finished boiler away, which must lead the card back to the line that asks for
        // water.
        boiler.Remove();
        town.Run(0.1f);
        Town.FindQuest("something_to_drink")!.RepeatLastDialogue();
        town.RunUntil(() => town.Box.Text.Contains("Order water"), 5);
    }

    /// <summary>
    /// The limit lies between the rows: 5 driftwood is too little and 6 is enough.
    /// </summary>
    [Theory]
    [InlineData("driftwood 5", true)]
    [InlineData("driftwood 6", false)]
    public void Whoever_wants_to_build_without_wood_is_told_to_fetch_some_and_to_make_room_for_it(string stock, bool isTold)
    {
        using var town = StartBefore("somewhere_to_stand", out var walk);
        Begin(town, walk, "somewhere_to_stand");
        // The store is emptied piece by piece before the row's stock is given, so the town holds
        // exactly that much. Leftovers from the start would move the limit.
        town.HearOut();
        while (town.Community.Inventory.ReturnItem(Town.Kind("driftwood")) is { } one) one.TakeFromInventory();
        town.Give(stock);
        // Opening the building drawer is what brings the warning on. Lacking wood alone isn't
        // tested.
        GameManager.UIManager!.DisplayPanel(PanelID.BuildableCreation);
        town.Run(1);
        Assert.Equal(isTold, town.Box.Text.Contains("too little wood"));
    }

    [Theory]
    [InlineData("finders_keepers", "swimming buoy", "driftwood")]
    [InlineData("finders_keepers", "Fish out", "driftwood")]
    [InlineData("bed_and_board", "Fish out", "mussels")]
    public void A_click_on_a_line_about_debris_shows_it_in_the_town_and_on_the_chart_when_the_town_has_left_it(
        string lesson, string line, string item)
    {
        using var town = StartBefore(lesson, out var walk);
        Begin(town, walk, lesson);
        walk.Settle();
        // With debris of that kind near the town, the click moves the camera to a piece and leaves
        // the chart closed.
        StoryWalkTests.LineAbout(line).Click();
        town.Run(2);
        Assert.False(town.Chart.IsOpen);
        // The piece must lie within 25 of the camera's own position, so a change in how far the
        // camera stands off affects this limit.
        var view = CameraController.Instance!.Transform.Position;
        Assert.Contains(FindPieces(), piece => Vector3.Distance(piece.Transform.Position, view) < 25);

        while (FindPieces().Any()) town.JumpTo(town.Position + new Vector3(150, 0, 0));
        // The town has jumped east in strides of 150 until no piece with the item was left around
        // it. The same click must now open the chart instead.
        StoryWalkTests.LineAbout(line).Click();
        town.Run(2);
        Assert.True(town.Chart.IsOpen);

        // Looks the debris up anew at each call, which the loop above needs in order to notice
        // that the pieces are gone.
        IEnumerable<WrackleGame.Wrackle> FindPieces() => town.Debris.Where(piece =>
            piece.Inventory.ReturnAllItems().Exists(one => one.Properties == Town.Kind(item)));
    }

    [Fact]
    public void A_walkway_that_is_marked_out_counts_as_begun()
    {
        using var town = StartBefore("somewhere_to_stand", out var walk);
        Begin(town, walk, "somewhere_to_stand");
        walk.Settle();
        Assert.EndsWith("Build: Walkway (Decks)", town.Card[0]);
        // Enough to mark the walkway out, but it isn't finished afterwards. The card has to change
        // on the marking alone.
        town.Give("driftwood 2");
        town.Walkway(town.Heart, (0, -3), (0, -9));
        town.Run(0.2f);
        Assert.Contains("Already begun: Walkway", town.Card);
    }

    [Theory]
    [InlineData("finders_keepers")]
    [InlineData("something_to_drink")]
    [InlineData("bed_and_board")]
    public void Whoever_lingers_over_a_lesson_hears_that_food_and_drink_run_out(string lesson)
    {
        // Only with needs switched on do the drifters grow hungry and thirsty, so this test can't
        // use the default.
        using var town = StartBefore(lesson, out var walk, needs: true);
        Begin(town, walk, lesson);
        walk.Settle();
        town.SkipToNextMorning();
        HashSet<string> heard = [];
        // Listens once a second for 40 seconds and keeps what was heard in a set, so the two
        // warnings may come in either order and between other lines.
        for (var seconds = 0; seconds < 40; seconds++)
        {
            heard.UnionWith(town.HearWords());
            town.Run(1);
        }
        Assert.Contains(Town.FirstWords("d_provisions", "drink"), heard);
        Assert.Contains(Town.FirstWords("d_provisions", "food"), heard);
    }

    [Fact]
    public void A_castaway_who_is_clicked_is_heard_in_place_of_what_the_mate_says_of_him()
    {
        using var town = StartBefore("somebody_waving", out var walk);
        Begin(town, walk, "somebody_waving");
        walk.SailTo(StoryWalk.Place("somebody_waving"));
        // Brings up the mate's line about the man before he is clicked, so that there is something
        // to be replaced.
        Town.FindQuest("somebody_waving")!.RepeatLastDialogue();
        town.RunUntil(() => town.Box.Text.Contains("a man on a door"), 5);
        town.Open(StoryWalk.Place("somebody_waving"));
        town.RunUntil(() => town.Box.SpeakerName, reaches: "Otto Finch", 5);
    }

    [Fact]
    public void The_mate_says_so_when_somebody_is_left_behind()
    {
        using var town = StartBefore("somebody_waving", out var walk);
        Begin(town, walk, "somebody_waving");
        // The mate must have spoken of the man first. Hearing that line out empties the box for
        // the remark about leaving him.
        town.Run(1);
        Assert.Contains("a man on a door", town.Box.Text);
        town.HearOut();
        while (town.Position.X < StoryWalk.Place("somebody_waving").WorldPosition.X + 2000) town.SailEast(400);
        // The loop before this sails in legs of 400 until the town is 2000 past the raft, far
        // enough to count as having left him.
        town.Run(1);
        Assert.Contains("left somebody behind", town.Box.Text);
    }

    [Fact]
    public void Whoever_has_charted_a_region_before_the_lesson_is_still_told_what_floats_there_and_finds_it_on_the_chart()
    {
        using var town = StartBefore("a_good_view", out var walk);
        // Takes the lesson's steps while the lesson before it still runs, so the region is charted
        // before anybody has asked for it.
        foreach (var step in walk.StepsOf("a_good_view")) step();
        walk.Settle();
        Assert.True(WorldManager.TryReturnCurrentRegion(out var region));
        var caches = region.Landmarks.Where(place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0).ToList();
        // Charting alone must not mark the caches. That they are marked later is then the work of
        // the lesson's talk.
        Assert.DoesNotContain(caches, place => place.IsBearingActive());
        Skip(town, walk, "somebody_waving");
        Assert.Contains("best of it on the chart", town.HearOut());
        // Assert.All would pass on an empty list, so a region without caches has to fail here.
        Assert.NotEmpty(caches);
        Assert.All(caches, place => Assert.True(place.IsBearingActive()));
        Assert.True(Town.FindQuest("a_good_view")!.IsCompleted);
    }

    [Fact]
    public void Whoever_sails_on_while_somebody_looks_from_the_tower_still_finds_the_best_of_it_on_the_chart()
    {
        using var town = StartBefore("a_good_view", out var walk);
        Skip(town, walk, "somebody_waving");
        foreach (var step in walk.StepsOf("a_good_view")) step();
        // Sails on in legs of 200, 30 at most, until the current region holds no cache. The
        // assertion after the loop tells whether that was reached.
        for (var i = 0; i < 30 && CachesHere().Any(); i++) town.SailEast(200);
        Assert.Empty(CachesHere());
        Assert.Contains("best of it on the chart", town.HearOut());
        // The town is in another region by now, so the marked cache is looked for in all regions
        // of the world.
        Assert.Contains(GameManager.WorldManager!.World!.AllRegions.SelectMany(region => region.Landmarks),
            place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0 && place.IsBearingActive());

        // Being in no region at all yields an empty sequence, which counts as having left the
        // caches behind.
        static IEnumerable<LandmarkSpawner> CachesHere() =>
            WorldManager.TryReturnCurrentRegion(out var here)
                ? here.Landmarks.Where(place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0)
                : [];
    }

    [Fact]
    public void What_the_mate_says_about_a_deed_goes_on_after_a_load_and_marks_the_chart_though_the_lesson_has_ended()
    {
        using var town = StartBefore("a_good_view", out var walk);
        Skip(town, walk, "somebody_waving");
        foreach (var step in walk.StepsOf("a_good_view")) step();
        town.RunUntil(() => Town.FindQuest("a_good_view") is { IsCompleted: true }, maxSeconds: 60);
        // Proves that the quest is complete while the talk still runs. If the talk had ended by
        // then, the load would test nothing.
        Assert.True(Talks.AreGoingOn);
        town.SaveAndLoad();
        // The rest of the talk has to survive the load and still mark the chart at its end,
        // although its quest is already over.
        Assert.Contains("best of it on the chart", town.HearOut());
        Assert.True(WorldManager.TryReturnCurrentRegion(out var region));
        Assert.Contains(region.Landmarks, place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0 && place.IsBearingActive());
    }

    /// <summary><c>lesson.wv</c> is of version 1.1, in which the mate spoke of a boiler in this lesson.</summary>
    [Fact]
    public void A_lesson_that_an_older_version_has_saved_while_the_mate_spoke_goes_on()
    {
        using var town = StoryWalkTests.Start(tutorial: true);
        // The saved game takes the place of the town just started, so the walk is made only
        // afterwards and takes up the lesson from there.
        town.Load(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "game/play/lesson.wv")));
        town.RunUntil(() => town.Box.Text.Contains("take a walkway"), 5);
        var walk = new StoryWalk(town);
        foreach (var step in walk.StepsOf("somewhere_to_stand")) step();
        // The next lesson appearing shows that the old save not only loads but can be played
        // through to the end of its lesson.
        walk.Until(() => Town.FindQuest("something_to_drink") is not null, "the next lesson");
    }
}
