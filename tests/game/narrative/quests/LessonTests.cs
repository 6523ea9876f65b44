using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The lessons as somebody plays them who does things early, takes them back, and saves and loads in between.</summary>
public sealed class LessonTests
{
    /// <param name="Line">Part of its line on the card.</param>
    /// <param name="Undo">What it asks for is gone afterwards. A deed that stays done has none.</param>
    /// <param name="Miss">Looks like it and isn't.</param>
    /// <param name="Spend">The town uses what it asks for otherwise, while the lesson still needs it.</param>
    /// <param name="TakeBack">An order is withdrawn, or the town sails on, before anything has come of it.</param>
    sealed record Step(string Line, Action Do, Action? Undo = null, Action? Miss = null, Action? TakeBack = null,
        Action? Spend = null);

    static Step[] StepsOf(string lesson, Town town, StoryWalk walk)
    {
        return lesson switch
        {
            "finders_keepers" =>
            [
                new("Put a swimming buoy", () => walk.Buoy("driftwood"), Miss: () => MarkOtherDebris(town),
                    TakeBack: TakeInBuoys),
                new("Driftwood (", () => walk.Until(() => Salvaged("driftwood") >= 5, "5 driftwood")),
            ],
            "somewhere_to_stand" =>
            [
                new("Walkway", () => town.Walkway(town.Heart, (0, -3), (0, -9), finished: true),
                    Undo: () => TakeDown("walkway_6")),
                Building("salt_boiler", "Build: Salt boiler"),
            ],
            "something_to_drink" =>
            [
                Building("salt_boiler", "Build: Salt boiler"),
                new("Select the salt boiler", () => Select("salt_boiler")),
                new("Order water", () => walk.Order("salt_boiler", "water", 4, "driftwood 4"), Miss: OrderFromNothing,
                    TakeBack: () =>
                    {
                        var order = town.Buildings("salt_boiler")[0].Get<Producer>()!.SelectedRecipe;
                        while (order.AmountToProduce > 0) order.DecreaseAmountToProduce(1);
                    }),
                new("Boil water", () => walk.Until(() => Produced("water") >= 4, "4 water")),
            ],
            "bed_and_board" =>
            [
                Building("kitchen", "Build: Kitchen"),
                new("Mussels (", () =>
                {
                    walk.Buoy("mussels");
                    walk.Until(() => town.Stock("mussels") >= 3, "3 mussels");
                }, Spend: () => Use("mussels")),
                new("Cook them", () =>
                {
                    walk.Order("kitchen", "mussel_pot", 3, "driftwood 3, mussels 6");
                    walk.Until(() => Produced("mussel_pot") >= 3, "3 mussel pots");
                }),
                new("Net shelter", () =>
                {
                    walk.Build("shelter");
                    walk.Until(() => town.Drifters.TrueForAll(drifter => drifter.ReservedHouse.Exists()), "beds");
                }, Undo: () => TakeDown("shelter")),
            ],
            "all_of_it_moves" =>
            [
                new("Open the chart", () => walk.OnChart(() => { })),
                new("Sail a little way", () => walk.OnChart(() => town.Steer(1, Key.Up))),
            ],
            "somebody_waving" =>
            [
                new("Sail to the man on the door", () =>
                {
                    walk.SailTo(StoryWalk.Place(lesson));
                    walk.Rescue(lesson);
                }),
                new("Open the drifters' duties", () => GameManager.UIManager!.DisplayPanel(PanelID.AssignmentPanel)),
                new("Raise or lower", () => town.Drifters[^1].Assignments[0].UpdatePriority(AssignmentPriority.None)),
            ],
            "a_good_view" =>
            [
                new("Sail to the old church", SailToChurch, TakeBack: SailOn),
                new("Select the", () =>
                {
                    SailToChurch();
                    town.Open(walk.Lookout);
                }, TakeBack: SailOn),
                new("Tick Climb up", () => town.Tick(walk.Lookout, Climb()),
                    TakeBack: () => town.Tick(walk.Lookout, Climb())),
                new("Chart the region", walk.Scout),
            ],
            "bright_ideas" =>
            [
                Building("workshop", "Build: Workshop"),
                new("Get planks", () =>
                {
                    walk.Order("workshop", "planks", 4, "driftwood 8");
                    walk.Until(() => town.Stock("planks") >= 4, "4 planks");
                }, Spend: () => Use("planks")),
                Building("research_station", "Build: Tinker's loft"),
                new("Choose any research", () => walk.Research("dew_catcher")),
            ],
            _ => throw new ArgumentException(lesson),
        };

        // There is no murky water that could be boiled.
        void OrderFromNothing()
        {
            var boiler = town.Buildings("salt_boiler")[0].Get<Producer>()!;
            boiler.SetSelectedRecipe(boiler.Recipes.FindIndex(recipe => recipe.Ingredients.Count > 0));
            boiler.IncreaseSelectedRecipeAmountToProduce();
        }

        void SailToChurch() => town.JumpTo(walk.Lookout.WorldPosition - new Vector3(90, 0, 0));

        void SailOn()
        {
            walk.Settle();
            town.JumpTo(walk.Lookout.WorldPosition + new Vector3(500, 0, 0));
        }

        LandmarkActionRevealMap Climb() => walk.Lookout.Action<LandmarkActionRevealMap>();

        Step Building(string building, string line) => new(line, () => walk.Build(building), Undo: () => TakeDown(building));

        void TakeDown(string building)
        {
            foreach (var standing in town.Buildings(building)) standing.Salvage();
            town.RunUntil(() => town.Buildings(building).Count, reaches: 0);
        }

        void TakeInBuoys() => TakeIn(town);

        void Use(string item) => UseUp(town, item);

        void Select(string building) =>
            Selector.Select(town.Buildings(building)[0].SceneObject, ObjectType.Buildable, playSelectionSound: false);
    }

    static void TakeIn(Town town) => town.Community.Markers.ToList().ForEach(buoy => buoy.Remove());

    static void UseUp(Town town, string item)
    {
        TakeIn(town);
        town.RunUntil(() =>
        {
            while (town.Community.Inventory.ReturnItem(Town.Kind(item)) is { } one) one.TakeFromInventory();
            return ResourceManager.CountExpectedItems(Town.Kind(item));
        }, reaches: 0);
    }

    static int Salvaged(string item) => GameManager.GameStatsManager.GetSalvagedMarkerItemsCount(Town.Kind(item));

    static int Produced(string item) => GameManager.GameStatsManager.GetProducedItemsCount(Town.Kind(item));

    /// <summary>A buoy on debris among which no driftwood floats.</summary>
    static void MarkOtherDebris(Town town)
    {
        var driftwood = town.Debris.FindAll(piece =>
            piece.Inventory.ReturnAllItems().Exists(one => one.Properties == Town.Kind("driftwood")));
        var buoy = town.Debris.Select(piece => piece.Transform.Position)
            .Where(place => !driftwood.Exists(piece => Vector3.Distance(piece.Transform.Position, place) < 25))
            .Select(place => town.Mark((place.X, place.Z), size: 0)).First(buoy => buoy.Exists())!;
        town.Run(0.2f);
        Assert.DoesNotContain(Town.Kind("driftwood"), buoy.ItemTypesInRange);
    }

    /// <summary>A town in which the lesson before this one still runs, or this one if it is the first.</summary>
    static Town StartBefore(string lesson, out StoryWalk walk, bool needs = false)
    {
        var town = StoryWalkTests.Start(tutorial: true, needs: needs);
        walk = new(town);
        foreach (var earlier in StoryWalk.Lessons.TakeWhile(id => id != lesson).SkipLast(1)) Skip(town, walk, earlier);
        walk.Settle();
        return town;
    }

    static void Skip(Town town, StoryWalk walk, string lesson)
    {
        walk.Until(() => Town.FindQuest(lesson)?.Objectives?.IsStarted == true, $"the start of {lesson}");
        Town.FindQuest(lesson)!.SetCompleted();
        town.Run(0.2f);
    }

    static void Begin(Town town, StoryWalk walk, string lesson)
    {
        var index = Array.IndexOf(StoryWalk.Lessons, lesson);
        if (index > 0) Skip(town, walk, StoryWalk.Lessons[index - 1]);
        walk.Until(() => Town.FindQuest(lesson) is not null, $"the start of {lesson}");
    }

    static void AssertTicked(Town town, string lesson, Step step, bool isTicked, string when)
    {
        town.Run(0.2f);
        // Its card has gone with it.
        if (isTicked && Town.FindQuest(lesson)!.IsCompleted) return;
        var line = town.Card.Find(shown => shown.Contains(step.Line));
        Assert.True(line?.StartsWith("x ") == isTicked, $"'{step.Line}' {when}: {string.Join("; ", town.Card)}");
    }

    static void AssertTickedAlsoAfterALoad(Town town, string lesson, Step step, bool isTicked, string when)
    {
        AssertTicked(town, lesson, step, isTicked, when);
        var wasHeldUp = IsHeldUp(town);
        town.SaveAndLoad();
        AssertTicked(town, lesson, step, isTicked, $"{when}, after a load");
        Assert.True(wasHeldUp || !IsHeldUp(town), $"'{step.Line}' {when}: after a load the mate insists on '{town.Box.Text}'");
    }

    /// <summary>The mate waits for a deed, and no click gets rid of him.</summary>
    static bool IsHeldUp(Town town) => town.Box.CurrentDialogue?.CanProgressDialogue() == false;

    public static TheoryData<string> Lessons => [.. StoryWalk.Lessons];

    /// <summary>The first is explained as soon as the town has its name.</summary>
    public static TheoryData<string> LaterLessons => [.. StoryWalk.Lessons.Skip(1)];

    /// <summary>Nobody can be ahead of the first, and Otto isn't there before his own.</summary>
    public static TheoryData<string> LessonsToBeAheadOf =>
        [.. StoryWalk.Lessons.Except(["finders_keepers", "somebody_waving"])];

    [Theory]
    [MemberData(nameof(Lessons))]
    public void It_ticks_what_is_so_and_nothing_else_however_it_is_played(string lesson)
    {
        using var town = StartBefore(lesson, out var walk);
        Begin(town, walk, lesson);
        walk.Settle();
        foreach (var step in StepsOf(lesson, town, walk))
        {
            step.Miss?.Invoke();
            AssertTickedAlsoAfterALoad(town, lesson, step, false, "before it is done");
            step.Do();
            if (step.TakeBack is not null && !Town.FindQuest(lesson)!.IsCompleted)
            {
                AssertTicked(town, lesson, step, true, "when ordered");
                step.TakeBack();
                AssertTickedAlsoAfterALoad(town, lesson, step, false, "when taken back");
                step.Do();
            }
            AssertTickedAlsoAfterALoad(town, lesson, step, true, "when done");
            if ((step.Undo ?? step.Spend) is not { } undo || Town.FindQuest(lesson)!.IsCompleted) continue;
            undo();
            AssertTickedAlsoAfterALoad(town, lesson, step, false, "when undone");
            step.Do();
        }
        walk.Until(() => Town.FindQuest(lesson)!.IsCompleted, "the end");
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
        StoryWalkTests.LineAbout(line).Click();
        town.Run(2);
        Assert.False(town.Chart.IsOpen);
        var view = CameraController.Instance!.Transform.Position;
        Assert.Contains(FindPieces(), piece => Vector3.Distance(piece.Transform.Position, view) < 25);

        while (FindPieces().Any()) town.JumpTo(town.Position + new Vector3(150, 0, 0));
        StoryWalkTests.LineAbout(line).Click();
        town.Run(2);
        Assert.True(town.Chart.IsOpen);

        IEnumerable<WrackleGame.Wrackle> FindPieces() => town.Debris.Where(piece =>
            piece.Inventory.ReturnAllItems().Exists(one => one.Properties == Town.Kind(item)));
    }

    [Theory]
    [InlineData("somebody_waving", "man on the door")]
    [InlineData("a_good_view", "Select the church")]
    [InlineData("a_good_view", "Climb up")]
    public void A_click_on_a_line_about_a_place_beside_the_town_selects_that(string lesson, string line)
    {
        using var town = StartBefore(lesson, out var walk);
        Begin(town, walk, lesson);
        walk.Settle();
        var place = lesson == "a_good_view" ? walk.Lookout : StoryWalk.Place(lesson);
        town.JumpTo(place.WorldPosition - new Vector3(90, 0, 0));
        town.Run(0.2f);
        StoryWalkTests.LineAbout(line).Click();
        town.RunUntil(() => place.LandmarkBehaviour!.IsSelected(), 5);
        Assert.False(town.Chart.IsOpen);
    }

    [Fact]
    public void Whoever_is_at_the_duties_when_the_lesson_begins_neednt_open_them_again()
    {
        using var town = StartBefore("somebody_waving", out var walk);
        var steps = StepsOf("somebody_waving", town, walk)[1..];
        steps[0].Do();
        Begin(town, walk, "somebody_waving");
        steps[1].Do();
        foreach (var step in steps) AssertTicked(town, "somebody_waving", step, true, "when a duty has changed");
    }

    [Theory]
    [MemberData(nameof(LessonsToBeAheadOf))]
    public void What_was_done_before_it_counts_and_what_is_gone_is_asked_for_again(string lesson)
    {
        using var town = StartBefore(lesson, out var walk);
        var steps = StepsOf(lesson, town, walk);
        foreach (var step in steps) step.Do();
        walk.Settle();
        foreach (var step in steps) step.Undo?.Invoke();
        town.SaveAndLoad();
        Begin(town, walk, lesson);
        foreach (var step in steps) AssertTicked(town, lesson, step, step.Undo is null, "when it begins");
        foreach (var step in steps.Where(each => each.Undo is not null)) step.Do();
        walk.Until(() => Town.FindQuest(lesson)!.IsCompleted, "the end");
    }

    [Theory]
    [MemberData(nameof(LaterLessons))]
    public void Whoever_has_no_wood_left_for_a_lesson_is_told_to_fetch_some_and_to_make_room_for_it(string lesson)
    {
        using var town = StartBefore(lesson, out var walk);
        town.PlayAs("standard");
        Begin(town, walk, lesson);
        walk.Settle();
        List<string> unsaid = [];
        foreach (var step in StepsOf(lesson, town, walk))
        {
            if (IsWoodWanted())
            {
                UseUp(town, "driftwood");
                if (!HearAgain().Contains("more")) unsaid.Add($"{step.Line}: fetch wood");
                Fill();
                if (!HearAgain().Contains("full")) unsaid.Add($"{step.Line}: make room");
                UseUp(town, "scrap");
            }
            step.Do();
            town.Run(1);
            if (Town.FindQuest(lesson)!.IsCompleted) break;
        }
        Assert.Empty(unsaid);

        bool IsWoodWanted() => Town.FindQuest(lesson)!.Objectives!.Objectives.OfType<QuestObjectiveBase>().Any(each =>
                !each.IsOptional && !each.IsCompleted() && UsesOf(each).Contains(Town.Kind("driftwood").LocalizedName))
            && town.Community.Producers.OfType<Producer>().All(workshop => workshop.QueuedRecipes.Count == 0);

        string HearAgain()
        {
            // It may still wait for a deed.
            town.Box.EndDialogue();
            Town.FindQuest(lesson)!.RepeatLastDialogue();
            return string.Join('\n', HearLesson(town, lesson));
        }

        void Fill()
        {
            foreach (var store in town.Community.Storages)
                while (store.FitsItem(new Item(Town.Kind("scrap")))) town.Give("scrap 1", store.Buildable);
        }
    }

    [Fact]
    public void Goods_that_a_later_step_uses_are_asked_for_until_that_has_them()
    {
        using var town = Town.Start();
        List<string> forgotten = [], found = [];
        foreach (var quest in Assets.All<QuestProperties>())
            foreach (var group in quest.Objectives.ObjectiveGroups)
            {
                var steps = group.Group.Select(position => (QuestObjectiveBase)quest.Objectives.Objectives[position]).ToList();
                foreach (var (goods, user) in from goods in steps
                    from user in steps
                    where user.UniqueID > goods.UniqueID && UsesOf(user).Contains(goods.GetParameterValue("ITEM"))
                    select (goods, user))
                {
                    found.Add($"{goods}");
                    if (goods.LeadsTo != user.UniqueID) forgotten.Add($"{quest}: {goods} for {user}");
                }
            }
        Assert.Empty(forgotten);
        Assert.NotEmpty(found);
    }

    /// <summary>The names of what is built into it, and of its ingredients and fuel.</summary>
    static IEnumerable<string> UsesOf(QuestObjectiveBase step) => (step switch
    {
        BuildObjective build => build.Buildable.RequiredResources.Select(part => part.ItemProperties),
        ProduceObjective made =>
            from workshop in Assets.All<ProductionProperties>()
            from recipe in workshop.Recipes
            where recipe.ProducedItems.Any(item => item.ItemProperties.LocalizedName == made.GetParameterValue("ITEM"))
            from used in recipe.RequiredItems.Select(item => item.ItemProperties).Append(workshop.EnergyItem)
            select used,
        _ => [],
    }).OfType<ItemProperties>().Select(item => item.LocalizedName);

    [Fact]
    public void A_walkway_that_is_marked_out_counts_as_begun()
    {
        using var town = StartBefore("somewhere_to_stand", out var walk);
        Begin(town, walk, "somewhere_to_stand");
        walk.Settle();
        Assert.Contains("Build: Walkway (Decks)", town.Card);
        town.Give("driftwood 2");
        town.Walkway(town.Heart, (0, -3), (0, -9));
        town.Run(0.2f);
        Assert.Contains("Already begun: Walkway", town.Card);
    }

    [Fact]
    public void A_shelter_counts_as_begun_from_its_placing_until_it_is_called_off()
    {
        using var town = StartBefore("bed_and_board", out var walk);
        Begin(town, walk, "bed_and_board");
        walk.Settle();
        AssertSays("Build: Net shelter (Homes)");
        town.Give("driftwood 6, rope 2");
        var site = town.Place("shelter", (0, 20));
        AssertSays("Already begun: Net shelter");
        site.Salvage();
        AssertSays("Build: Net shelter (Homes)");

        void AssertSays(string order)
        {
            town.Run(0.2f);
            Assert.Contains($"{order}, hammocks taken (0/3)", town.Card);
        }
    }

    [Theory]
    [InlineData("somewhere_to_stand", 1, "too little wood; Put a salt boiler; if we seem slow")]
    [InlineData("somewhere_to_stand", 2, "if we seem slow")]
    [InlineData("something_to_drink", 1, "A boiler.; Click the boiler; Order water; Keep making")]
    [InlineData("something_to_drink", 4, "Keep making")]
    [InlineData("bed_and_board", 1, "more driftwood; Build a net shelter; kelp beds; Keep making")]
    [InlineData("bed_and_board", 4, "")]
    [InlineData("all_of_it_moves", 1, "for the chart; and steer; set sail; brings you back")]
    [InlineData("all_of_it_moves", 2, "")]
    [InlineData("bright_ideas", 3, "have an idea")]
    [InlineData("bright_ideas", 4, "")]
    public void The_mate_leaves_out_what_was_done_before_the_lesson_also_when_heard_again(string lesson, int done, string said)
    {
        using var town = StartBefore(lesson, out var walk);
        foreach (var step in StepsOf(lesson, town, walk).Take(done)) step.Do();
        Selector.DeselectAll();
        walk.Settle();
        Skip(town, walk, StoryWalk.Lessons[Array.IndexOf(StoryWalk.Lessons, lesson) - 1]);
        var expected = said.Split("; ", StringSplitOptions.RemoveEmptyEntries);
        AssertSaid(HearLesson(town, lesson));
        if (Town.FindQuest(lesson) is not { IsCompleted: false } quest) return;
        quest.RepeatLastDialogue();
        AssertSaid(HearLesson(town, lesson));

        void AssertSaid(List<string> heard) =>
            Assert.True(expected.Length == heard.Count && expected.Zip(heard).All(pair => pair.Second.Contains(pair.First)),
                string.Join('\n', heard));
    }

    [Theory]
    [InlineData("", true, false, true)]
    [InlineData("", true, true, false)]
    [InlineData("", false, false, false)]
    [InlineData("driftwood 20", true, false, false)]
    public void Whoever_is_short_of_wood_is_told_before_he_sails_away_from_what_his_buoy_has_found(
        string stock, bool hasBuoy, bool hasSailed, bool isTold)
    {
        using var town = Town.Start(drifters: 1, stock: stock);
        town.Float("driftwood 9", (-12, -26));
        town.Run(0.2f);
        if (hasBuoy) town.Mark((-12, -26));
        town.Run(0.2f);
        if (hasSailed)
        {
            town.OpenChart();
            town.Chart.Townheart.Teleport(town.Position - 900 * Vector3.UnitX, Quaternion.Identity);
        }
        town.Begin("all_of_it_moves");
        Assert.Equal(isTold, town.HearWords()[0].Contains("before we sail"));
    }

    [Theory]
    [InlineData("finders_keepers")]
    [InlineData("something_to_drink")]
    [InlineData("bed_and_board")]
    public void Whoever_lingers_over_a_lesson_hears_that_food_and_drink_run_out(string lesson)
    {
        using var town = StartBefore(lesson, out var walk, needs: true);
        Begin(town, walk, lesson);
        walk.Settle();
        town.SkipToNextMorning();
        HashSet<string> heard = [];
        for (var seconds = 0; seconds < 40; seconds++)
        {
            heard.UnionWith(town.HearWords());
            town.Run(1);
        }
        Assert.Contains("All this water, and hardly a drop to drink.", heard);
        Assert.Contains("There's an echo in the larder, and little else.", heard);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(30, true)]
    public void The_mate_calls_the_town_rich_only_while_it_has_wood(int wood, bool isRich)
    {
        using var town = StartBefore("somewhere_to_stand", out var walk);
        foreach (var step in StepsOf("somewhere_to_stand", town, walk)) step.Do();
        walk.Settle();
        UseUp(town, "driftwood");
        town.Give($"driftwood {wood}");
        town.ReportSalvage(GameEventType.AgentActionSalvagedMarkerItem, "driftwood", 15);
        town.Run(0.2f);
        Assert.Equal(isRich, HearLesson(town, "somewhere_to_stand").Contains("We're rich."));
    }

    [Theory]
    [InlineData("somewhere_to_stand", false)]
    [InlineData("somewhere_to_stand", true)]
    [InlineData("something_to_drink", false)]
    [InlineData("something_to_drink", true)]
    [InlineData("bed_and_board", false)]
    [InlineData("bed_and_board", true)]
    [InlineData("bright_ideas", false)]
    [InlineData("bright_ideas", true)]
    public void The_mate_asks_for_whatever_was_built_and_taken_down_again(string lesson, bool stillStands)
    {
        using var town = StartBefore(lesson, out var walk);
        var steps = StepsOf(lesson, town, walk);
        foreach (var step in steps) step.Do();
        Selector.DeselectAll();
        walk.Settle();
        if (stillStands) foreach (var building in town.Community.Buildables.ToList()) building.Salvage();
        else foreach (var step in steps) step.Undo?.Invoke();
        Skip(town, walk, StoryWalk.Lessons[Array.IndexOf(StoryWalk.Lessons, lesson) - 1]);
        HashSet<int> asked = [];
        var heard = HearLesson(town, lesson, asked);
        var open = Town.FindQuest(lesson)!.Objectives!.Objectives.Where(each => !each.IsOptional && !each.IsCompleted()).ToList();
        Assert.NotEmpty(open);
        Assert.True(open.TrueForAll(each => asked.Contains(each.UniqueID)),
            $"Open: {string.Join("; ", open)}\n{string.Join('\n', heard)}");
    }

    [Fact]
    public void The_mate_speaks_of_a_boiler_only_while_one_stands_and_waits_until_it_does()
    {
        using var town = StartBefore("something_to_drink", out var walk);
        var (build, select) = StepsOf("something_to_drink", town, walk) switch { var steps => (steps[0], steps[1]) };
        build.Do();
        select.Do();
        build.Undo!();
        Begin(town, walk, "something_to_drink");
        Assert.Equal(["We had a salt boiler."], Sentences());
        build.Do();
        town.RunUntil(() => town.Box.Text.StartsWith("A boiler."), 10);

        build.Undo!();
        Assert.Equal(["A boiler."], Sentences());
        Assert.False(Town.FindQuest("something_to_drink")!.IsBeingExplained);
        Town.FindQuest("something_to_drink")!.RepeatLastDialogue();
        Assert.Equal(["We had a salt boiler."], Sentences());

        IEnumerable<string> Sentences() =>
            HearLesson(town, "something_to_drink").Select(line => line[..(line.IndexOf('.') + 1)]);
    }

    /// <summary>What is said until the lesson has been explained.</summary>
    /// <param name="asked">Gets the ids of the objectives that were asked for.</param>
    static List<string> HearLesson(Town town, string lesson, HashSet<int>? asked = null)
    {
        List<string> heard = [];
        for (var i = 0; i < 20 && Town.FindQuest(lesson) is not { IsBeingExplained: false }; i++)
        {
            if (town.Box.CurrentDialogue?.DialogueProperties.Name == lesson && town.Box.Text != ""
                && heard.LastOrDefault() != town.Box.Text)
            {
                heard.Add(town.Box.Text);
                asked?.UnionWith(town.Box.CurrentDialogue.CurrentNode!.Properties.Asks);
            }
            Talks.Click();
            town.Game.Step();
        }
        return heard;
    }

    [Theory]
    [InlineData("somebody_waving", 1, "give him a job")]
    [InlineData("a_good_view", 2, "Send someone up the tower")]
    [InlineData("a_good_view", 3, "towers know things")]
    public void Whoever_asks_the_mate_again_hears_what_comes_next_and_always_something(string lesson, int done, string said)
    {
        using var town = StartBefore(lesson, out var walk);
        Begin(town, walk, lesson);
        walk.Settle();
        foreach (var step in StepsOf(lesson, town, walk).Take(done)) step.Do();
        walk.Settle();
        town.HearOut();
        Town.FindQuest(lesson)!.RepeatLastDialogue();
        Assert.Contains(said, HearLesson(town, lesson)[0]);
    }

    [Fact]
    public void Whoever_takes_in_the_first_buoy_at_once_can_hear_again_how_to_put_one()
    {
        using var town = StartBefore("finders_keepers", out var walk);
        Begin(town, walk, "finders_keepers");
        walk.Buoy("driftwood");
        walk.Settle();
        town.HearOut();
        town.Community.Markers[0].Remove();
        town.Run(0.2f);
        Town.FindQuest("finders_keepers")!.RepeatLastDialogue();
        town.RunUntil(() => town.Box.Text.Contains("for a swimming buoy"), 5);
        town.Run(2);
        Assert.Contains("for a swimming buoy", town.Box.Text);
        walk.Buoy("driftwood");
        town.RunUntil(() => town.Box.Text.Contains("The sea is mostly water"), 5);
    }

    [Theory]
    [MemberData(nameof(LaterLessons))]
    public void After_a_load_the_mate_explains_on(string lesson)
    {
        using var town = StartBefore(lesson, out var walk);
        Begin(town, walk, lesson);
        for (var i = 0; i < 60 && town.Box.CurrentDialogue?.DialogueProperties.Name != lesson; i++)
        {
            Talks.Click();
            town.Run(0.5f);
        }
        town.Run(1);
        Talks.Click();
        town.Run(1);
        var line = town.Box.Text;
        Assert.NotEmpty(line);
        town.SaveAndLoad();
        town.Run(1);
        Assert.Equal(line, town.Box.Text);
    }

    [Fact]
    public void What_is_about_to_be_said_of_the_view_when_the_town_is_saved_still_comes_before_the_next_lesson()
    {
        using var town = StartBefore("a_good_view", out var walk);
        Begin(town, walk, "a_good_view");
        walk.Settle();
        foreach (var step in StepsOf("a_good_view", town, walk).SkipLast(1)) step.Do();
        town.HearOut();
        town.RunUntil(() => Town.FindQuest("a_good_view")!.IsCompleted, 300);
        Assert.False(town.Box.IsShown);
        var save = town.Save();
        var said = town.HearOut();
        Assert.StartsWith("Hesper Dunn: No hill.", said);
        town.Load(save);
        Assert.Equal(said, town.HearOut());
    }

    [Fact]
    public void The_mate_interrupts_a_lesson_that_nobody_clicks_when_somebody_is_left_behind()
    {
        using var town = StartBefore("somebody_waving", out var walk);
        Begin(town, walk, "somebody_waving");
        town.Run(1);
        Assert.Contains("a man on a door", town.Box.Text);
        while (town.Position.X < StoryWalk.Place("somebody_waving").WorldPosition.X + 2000) town.SailEast(400);
        town.Run(1);
        Assert.Contains("left somebody behind", town.Box.Text);
    }

    [Theory]
    [InlineData("", "driftwood 11", "more driftwood")]
    [InlineData("", "driftwood 12", "Build a kitchen")]
    [InlineData("kitchen", "driftwood 5", "more driftwood")]
    [InlineData("kitchen", "driftwood 6", "Build a net shelter")]
    [InlineData("", "driftwood 4, mussels 76", "right-click what can go overboard")]
    public void The_mate_sends_for_driftwood_only_while_there_is_too_little_for_a_kitchen_and_a_shelter(
        string built, string stock, string said)
    {
        using var town = StartBefore("bed_and_board", out var walk);
        if (built != "") walk.Build(built);
        town.Give(stock);
        Begin(town, walk, "bed_and_board");
        town.RunUntil(IsExplaining);
        Assert.Contains(said, town.Box.Text);

        town.HearOut();
        Town.FindQuest("bed_and_board")!.RepeatLastDialogue();
        town.RunUntil(IsExplaining, 5);

        bool IsExplaining() =>
            town.Box.CurrentDialogue?.DialogueProperties.Name == "bed_and_board" && town.Box.Text != "";
    }

    [Fact]
    public void A_line_that_nobody_clicks_goes_on_once_all_that_it_asks_for_is_done()
    {
        using var town = StartBefore("bed_and_board", out var walk);
        Begin(town, walk, "bed_and_board");
        town.RunUntil(() => town.Box.Text.Contains("more driftwood"));
        town.Run(20);
        Assert.Contains("more driftwood", town.Box.Text);
        walk.Build("kitchen", "shelter");
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter.ReservedHouse.Exists()));
        town.Run(20);
        Assert.Contains("kelp beds", town.Box.Text);
    }

    [Fact]
    public void Advice_after_a_rescue_that_nobody_clicks_makes_way_for_the_next_lesson_once_all_is_done()
    {
        using var town = StartBefore("somebody_waving", out var walk);
        Begin(town, walk, "somebody_waving");
        walk.Settle();
        var otto = StoryWalk.Place("somebody_waving");
        walk.SailTo(otto);
        otto.Action<LandmarkActionRescue>().Rescueables[0].Spot.Rescue();
        town.RunUntil(() => town.Box.Text.Contains("give him a job"), 5);
        foreach (var step in StepsOf("somebody_waving", town, walk)[1..]) step.Do();
        GameManager.UIManager!.ClosePanel(PanelID.AssignmentPanel);
        town.RunUntil(() => town.Box.Text.Contains("towers know things"), 60);
    }

    [Fact]
    public void A_lesson_that_nobody_clicks_makes_way_for_the_word_that_water_runs_out()
    {
        using var town = StartBefore("somebody_waving", out var walk);
        Begin(town, walk, "somebody_waving");
        town.Run(1);
        Assert.Contains("a man on a door", town.Box.Text);
        town.Run(20);
        Assert.Contains("a man on a door", town.Box.Text);
        GameManager.Instance!.RunSettings.SetDietVitalMode(DietVitalMode.OncePerDay);
        town.SkipToNextMorning();
        for (var i = 0; i < 40 && !town.Box.Text.Contains("to drink"); i++) town.Run(1);
        Assert.Contains("hardly a drop to drink", town.Box.Text);
    }

    [Fact]
    public void The_way_to_the_church_is_no_longer_shown_when_another_tower_has_done_as_well()
    {
        using var town = StartBefore("a_good_view", out var walk);
        Begin(town, walk, "a_good_view");
        walk.Settle();
        Assert.Contains("towers know things", town.Box.Text);
        GameManager.WorldManager!.World!.AllRegions.Last().Scout(town.Drifters[0], scoutNeighbors: false);
        town.Run(15);
        Assert.Contains("have an idea", town.HearOut());
    }

    [Fact]
    public void Whoever_leaves_the_church_without_a_look_from_its_tower_is_led_back_by_a_sign_and_can_hear_the_mate_again()
    {
        using var town = StartBefore("a_good_view", out var walk);
        Begin(town, walk, "a_good_view");
        walk.Settle();
        Assert.Equal([walk.Lookout.WorldPosition], Signs());
        town.JumpTo(walk.Lookout.WorldPosition - new Vector3(90, 0, 0));
        town.Open(walk.Lookout);
        town.HearOut();
        town.JumpTo(walk.Lookout.WorldPosition + new Vector3(500, 0, 0));
        Assert.Equal([walk.Lookout.WorldPosition], Signs());
        town.SaveAndLoad();
        Assert.Equal([walk.Lookout.WorldPosition], Signs());

        Town.FindQuest("a_good_view")!.RepeatLastDialogue();
        town.RunUntil(() => town.Box.Text.Contains("towers know things"), 5);
        town.HearOut();
        GameManager.WorldManager!.World!.AllRegions.Last().Scout(town.Drifters[0], scoutNeighbors: false);
        Assert.DoesNotContain(walk.Lookout.WorldPosition, Signs());

        IEnumerable<Vector3> Signs()
        {
            town.OpenChart();
            var targets = town.Chart.Compass.Targets.Where(target => target.IsBearingActive()).ToList();
            town.CloseChart();
            return targets.Select(target => target.WorldPosition);
        }
    }

    [Fact]
    public void Whoever_clicks_the_church_from_afar_and_sails_there_after_a_load_can_leave_again()
    {
        using var town = StartBefore("a_good_view", out var walk);
        Begin(town, walk, "a_good_view");
        walk.Settle();
        town.JumpTo(walk.Lookout.WorldPosition - new Vector3(500, 0, 0));
        town.Open(walk.Lookout);
        town.SaveAndLoad();
        Assert.Equal(["Sail to the old church", "x Select the church or its sign"], town.Card.Take(2));
        town.JumpTo(walk.Lookout.WorldPosition - new Vector3(90, 0, 0));
        town.Run(5);
        Assert.False(IsHeldUp(town));
    }

    [Fact]
    public void Whoever_has_charted_a_region_before_the_lesson_is_still_told_what_floats_there_and_finds_it_on_the_chart()
    {
        using var town = StartBefore("a_good_view", out var walk);
        foreach (var step in StepsOf("a_good_view", town, walk)) step.Do();
        walk.Settle();
        Assert.True(WorldManager.TryReturnCurrentRegion(out var region));
        var caches = region.Landmarks.Where(place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0).ToList();
        Assert.DoesNotContain(caches, place => place.IsBearingActive());
        Skip(town, walk, "somebody_waving");
        Assert.Contains("best of it on the chart", town.HearOut());
        Assert.NotEmpty(caches);
        Assert.All(caches, place => Assert.True(place.IsBearingActive()));
        Assert.True(Town.FindQuest("a_good_view")!.IsCompleted);
    }

    [Fact]
    public void Whoever_sails_on_while_somebody_looks_from_the_tower_still_finds_the_best_of_it_on_the_chart()
    {
        using var town = StartBefore("a_good_view", out var walk);
        Skip(town, walk, "somebody_waving");
        foreach (var step in StepsOf("a_good_view", town, walk)) step.Do();
        for (var i = 0; i < 30 && CachesHere().Any(); i++) town.SailEast(200);
        Assert.Empty(CachesHere());
        Assert.Contains("best of it on the chart", town.HearOut());
        Assert.Contains(GameManager.WorldManager!.World!.AllRegions.SelectMany(region => region.Landmarks),
            place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0 && place.IsBearingActive());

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
        foreach (var step in StepsOf("a_good_view", town, walk)) step.Do();
        town.RunUntil(() => Town.FindQuest("a_good_view") is { IsCompleted: true }, maxSeconds: 60);
        Assert.True(Talks.AreGoingOn);
        town.SaveAndLoad();
        Assert.Contains("best of it on the chart", town.HearOut());
        Assert.True(WorldManager.TryReturnCurrentRegion(out var region));
        Assert.Contains(region.Landmarks, place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0 && place.IsBearingActive());
    }
}
