using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The player hears in time that food or drink runs out, and isn't alarmed about what needs no help.</summary>
public sealed class ProvisionsTests
{
    static List<string> RedSigns() =>
    [
        .. Scenes.FindAll<WarningBubble>()
            .Where(sign => sign.Name is "Danger" or "Thirst" or "Hunger" or "NoFuel" or "PiledUp").Select(sign => sign.Name),
    ];

    static string SignOf(Producer workshop)
    {
        List<PlaceableAlertProperties> signs = [];
        workshop.Buildable.PopulateSigns(signs, PlaceableAlertProperties.AlertType.Major);
        return string.Join(" ", signs.Select(sign => sign.Name));
    }

    static bool IsAnybodyInWant(Town town) =>
        town.Drifters.Exists(one => one.Vitals.Hunger.Amount + one.Vitals.Thirst.Amount > 0);

    [Theory]
    [InlineData("salt_boiler", "boil_water", "grilled_fish", "salt boiler")]
    [InlineData("kitchen", "steam_mussels", "water", "kitchen")]
    public void A_town_whose_orders_are_done_hears_a_day_before_anybody_suffers(
        string building, string recipe, string plenty, string advice)
    {
        using var town = Town.Start(
            drifters: 2, stock: "water 20, grilled_fish 20, mussels 6, driftwood 9", story: true, needs: true);
        town.NameTheTown();
        town.HearOut();
        town.PlayAs("standard");
        var workshop = town.Producer(building);
        workshop.Order(recipe, 1);
        town.RunUntil(() => workshop.QueuedRecipes.Count > 0);
        town.RunUntil(() => workshop.QueuedRecipes.Count, reaches: 0);
        town.Run(1);
        Assert.Equal("", SignOf(workshop));

        var (signSeen, mateHeard) = (0f, 0f);
        var time = 0f;
        while (!IsAnybodyInWant(town))
        {
            if (town.Stock(plenty) < 15) town.Give($"{plenty} 3");
            town.Game.Run(10, 0.25f);
            time += 10;
            if (signSeen == 0 && SignOf(workshop) == "order_awaited") signSeen = time;
            if (mateHeard == 0 && town.Hear().Exists(line => line.Contains(advice))) mateHeard = time;
            Assert.True(time < 6000, "Nobody suffers");
        }
        Assert.InRange(signSeen, 1, time - TimeManager.CycleDuration);
        Assert.InRange(mateHeard, 1, time - TimeManager.CycleDuration);
    }

    [Fact]
    public void A_workshop_that_never_had_an_order_asks_for_one_though_others_made_some_of_its_goods()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 5, canvas 5");
        var workshop = town.Producer("workshop");
        ItemEvent.Dispatch(GameEventType.ProducerItemProduced, new Item(Town.Kind("rope")));
        town.Run(1);
        Assert.Equal("order_awaited", SignOf(town.Producer("sail_loft")));
        ItemEvent.Dispatch(GameEventType.ProducerItemProduced, new Item(Town.Kind("planks")));
        town.Run(1);
        Assert.Equal("", SignOf(workshop));
    }

    [Theory]
    [InlineData("relaxed", "10 portions, 1 a day")]
    [InlineData("standard", "6 portions, 2 a day")]
    public void The_town_board_counts_portions_as_drifters_eat_them(string rules, string account)
    {
        using var town = Town.Start(drifters: 1, stock: "kelp_crisps 10", needs: true);
        town.PlayAs(rules);
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        Assert.Equal(account, board.ReplaceVariables("%PORTIONS% portions, %DAILY% a day"));
    }

    [Theory]
    [InlineData("fair", "2")]
    [InlineData("frost", "2.5")]
    public void The_town_board_says_how_many_portions_drifters_eat_a_day_in_this_weather(string weather, string portions)
    {
        using var town = Town.Start(drifters: 2, needs: true);
        town.PlayAs("standard");
        town.SetWeather(weather);
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        Assert.Equal(portions, board.ReplaceVariables("%DAILY%"));
        var hunger = town.Drifters[0].Vitals.Hunger;
        hunger.SetValue(1000);
        town.Run(TimeManager.CycleDuration / 10);
        Assert.Equal(portions, $"{(1000 - hunger.Value) / 5:0.#}");
    }

    [Fact]
    public void Meals_that_the_count_leaves_out_are_told_of_beside_it()
    {
        using var town = Town.Start(drifters: 1, stock: "grilled_fish 3");
        var kitchen = town.Place("kitchen", at: (8, 0), finished: true);
        kitchen.Inventory.AddItem(new(Town.Kind("grilled_fish")), SubInventoryType.Export);
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        town.RunUntil(() => town.Drifters[0].Carried(), reaches: 1);
        town.Run(0.1f);
        Assert.Equal("3\nOn the way to a store, and not counted yet: <b>1</b>", Told());
        town.RunUntil(Told, reaches: "4");
        Assert.True(town.Community.Inventory.TryReserveItems(Town.Kind("grilled_fish"), 4, out var promised));
        town.Run(0.1f);
        Assert.Equal("0\nAlready spoken for, and not counted: <b>4</b>", Told());
        foreach (var dish in promised) dish.CancelReservation();

        string Told() => board.GetInChildren<Label>()!.Text + board.ReplaceVariables("%CLAIMS%");
    }

    [Theory]
    [InlineData("relaxed", 4, 5)]
    [InlineData("standard", 8, 9)]
    public void The_count_of_meals_is_orange_below_what_its_tooltip_names(string rules, int few, int enough)
    {
        using var town = Town.Start(drifters: 1, stock: $"kelp_crisps {few}");
        town.PlayAs(rules);
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        Assert.True(board.IsLow);
        Assert.Contains("orange below <b>5</b> portions", board.ReplaceVariables("%LOW%"));
        town.Give($"kelp_crisps {enough - few}");
        town.Run(0.1f);
        Assert.Equal((false, ""), (board.IsLow, board.ReplaceVariables("%LOW%")));
    }

    [Theory]
    [InlineData("herring 5", true, "Kitchen: Out of fuel: Driftwood.")]
    [InlineData("herring 5, driftwood 5", false, "Kitchen: Waiting for an order.")]
    [InlineData("driftwood 5", true, "Held back by your production limits: Herring (limit 0)")]
    public void The_count_of_meals_names_a_limit_only_when_nothing_else_holds_the_kitchen_up(
        string stock, bool isOrdered, string reason)
    {
        using var town = Town.Start(drifters: 1, stock: stock);
        town.PlayAs("standard");
        town.Place("fishing_hut", at: (30, 0), finished: true);
        var kitchen = town.Producer("kitchen");
        foreach (var fish in (string[])["herring", "bream"]) GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind(fish), 0);
        if (isOrdered) kitchen.KeepMaking("grill_herring");
        town.Run(1);
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        Assert.Equal(reason, board.ReplaceVariables("%LOW%").Split('\n')[^1]);
    }

    [Theory]
    [InlineData("", "", "an angler's hut")]
    [InlineData("fishing_hut", "", "Mussels sit in the kelp beds")]
    [InlineData("fishing_hut", "herring 2", "A kitchen would cook it")]
    [InlineData("fishing_hut kitchen", "herring 2", "The kitchen stands idle")]
    public void Who_is_short_of_food_is_told_what_is_missing(string buildings, string stock, string advice)
    {
        using var town = Town.Start(drifters: 1, stock: stock);
        foreach (var (index, building) in buildings.Split(' ', StringSplitOptions.RemoveEmptyEntries).Index())
            town.Place(building, at: (8, 5 * index), finished: true);
        town.Talk("d_provisions", "food");
        Assert.Contains(advice, Assert.Single(town.HearWords().Skip(1)));
    }

    [Fact]
    public void Who_has_ordered_a_meal_that_lacks_its_fish_is_sent_to_the_window_that_says_so()
    {
        using var town = Town.Start(drifters: 1, stock: "herring 2, driftwood 20, mussels 1");
        town.Producer("kitchen").KeepMaking("steam_mussels");
        town.Run(1);
        town.Talk("d_provisions", "food");
        Assert.Contains("The kitchen stands idle", Assert.Single(town.HearWords().Skip(1)));
    }

    [Theory]
    [InlineData("salt 9", true)]
    [InlineData("herring 2", false)]
    public void Who_goes_hungry_because_full_stores_take_no_food_is_told_to_make_room_wherever_he_looks(string stock, bool isTold)
    {
        using var town = Town.Start(drifters: 1, stock: stock, needs: true);
        town.Place("kitchen", at: (8, 0), finished: true);
        // Its slots wait for herring.
        town.Place("curing_rack", at: (8, 9), finished: true);
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        town.Run(1);
        var hunger = town.Drifters[0].Vitals.Hunger;
        hunger.SetValue((0.5f - hunger.Limit) * hunger.Requirement);
        town.Run(0.2f);
        var signs = Scenes.FindAll<WarningBubble>().Where(bubble => bubble.Name is "Hunger" or "Danger").ToArray();
        Assert.All(Told(), advice => Assert.DoesNotContain("stores are full", advice));

        town.Give($"scrap {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        town.Run(0.2f);
        town.Talk("d_provisions", "food");
        Assert.All([.. Told(), town.HearWords()[1]], advice => Assert.Equal(isTold, advice.Contains("stores are full")));

        string[] Told() =>
            [board.ReplaceVariables("%LOW%"), .. signs.Cast<ITextVariables>().Select(sign => sign.ReplaceVariables("%ADVICE%"))];
    }

    [Fact]
    public void Who_goes_thirsty_though_no_tank_accepts_water_is_told_so()
    {
        using var town = Town.Start(drifters: 1, needs: true);
        town.Drifters[0].Vitals.Thirst.SetValue(-110);
        town.Run(0.2f);
        var sign = Scenes.FindAll<VitalsLoweredWarningBubble>().Single(bubble => bubble.Name == "Thirst");
        Assert.Contains("Boil", sign.ReplaceVariables("%ADVICE%"));
        town.Heart.Get<Storage>()!.Filter.RemoveAcceptedTags(Item.Tags.Drink);
        town.Run(0.2f);
        Assert.Contains("No tank", sign.ReplaceVariables("%ADVICE%"));
    }

    [Theory]
    [InlineData(false, "", "once you order it")]
    [InlineData(true, "", "something holds it up")]
    [InlineData(true, "driftwood 20", "on its way")]
    public void Who_is_short_of_water_is_told_to_order_it_only_if_nobody_has(bool isOrdered, string stock, string said)
    {
        using var town = Town.Start(drifters: 1, stock: stock);
        town.PlayAs("standard");
        var boiler = town.Producer("salt_boiler");
        if (isOrdered) boiler.ToggleSelecteRecipeContinuous();
        town.Run(5);
        town.Talk("d_provisions", "drink");
        Assert.Contains(said, Assert.Single(town.HearWords().Skip(1)));
    }

    [Fact]
    public void Who_is_short_of_water_and_has_no_boiler_is_told_of_one()
    {
        using var town = Town.Start(drifters: 1);
        town.Talk("d_provisions", "drink");
        Assert.Contains("A salt boiler would make", Assert.Single(town.HearWords().Skip(1)));
    }

    [Fact]
    public void A_warning_that_waits_for_another_talk_isnt_said_when_it_is_no_longer_true()
    {
        const string warning = "There's an echo in the larder, and little else.";
        using var town = Town.Start(drifters: 2, stock: "water 20", story: true, needs: true);
        town.NameTheTown();
        town.HearOut();
        town.PlayAs("standard");
        town.Talk("d_tower", "before");

        town.SkipToNextMorning();
        town.Run(1);
        Assert.Single(town.Box.Askers.OfType<TriggerableDialogue>());
        town.Give("grilled_fish 20");
        Assert.DoesNotContain(warning, town.HearOut());

        // Unsaid, it needn't rest for days.
        Assert.True(town.Community.Inventory.TryReserveItems(Town.Kind("grilled_fish"), 20, out var eaten));
        foreach (var dish in eaten) dish.TakeFromInventory();
        town.SkipToNextMorning();
        town.RunUntil(() => town.Box.Text, reaches: warning, 20);
    }

    [Fact]
    public void A_warning_rests_for_days_also_after_a_load()
    {
        const string warning = "There's an echo in the larder, and little else.";
        using var town = Town.Start(drifters: 1, stock: "water 20", story: true, needs: true);
        town.NameTheTown();
        town.HearOut();
        List<int> heard = [];
        for (var i = 0; i < 5; i++)
        {
            town.SkipToNextMorning();
            town.Run(1);
            if (town.HearOut().Contains(warning)) heard.Add(i);
            town.SaveAndLoad();
        }
        Assert.Equal([0, 3], heard);
    }

    [Theory]
    [InlineData(false, "grilled_fish 11, water 20", true)]
    [InlineData(true, "grilled_fish 11, water 11", false)]
    [InlineData(true, "grilled_fish 9, water 20", true)]
    [InlineData(true, "grilled_fish 20, water 9", true)]
    public void An_old_hand_is_warned_only_when_hardly_anything_is_left(bool isOldHand, string stock, bool isWarned)
    {
        using var town = Town.Start(drifters: 4, stock: stock, story: true);
        town.NameTheTown();
        town.PlayAs("relaxed");
        if (isOldHand) Town.CompleteQuest("ask_a_local");
        town.HearOut();
        // Each has his share first.
        town.SkipToNextMorning();
        town.Run(1);
        var words = town.HearOut();
        Assert.Equal(isWarned, words.Contains("echo in the larder") || words.Contains("hardly a drop"));
    }

    [Fact]
    public void A_kitchen_that_is_fetching_its_last_fish_has_a_dish_to_cook()
    {
        using var town = Town.Start(drifters: 1, stock: "herring 2, driftwood 4");
        town.Place("fishing_hut", at: (-8, 0), finished: true);
        var kitchen = town.Producer("kitchen");
        kitchen.Order("grill_herring", 1);
        town.RunUntil(() => town.Stock("herring") == 0);
        town.Talk("d_provisions", "food");
        Assert.Contains("on the stove", Assert.Single(town.HearWords().Skip(1)));
    }

    [Fact]
    public void A_well_stocked_town_sees_no_red_sign_in_ten_days_though_its_boats_come_home_late()
    {
        using var town = Town.Start(drifters: 4, stock: "water 20, grilled_fish 20", needs: true);
        town.PlayAs("standard");
        town.Boat();
        for (var i = 0; i < 4; i++) town.Place("general_store", at: (-9 - 6 * i, 0), finished: true);
        HashSet<string> seen = [];
        for (var day = 1; day <= 10; day++)
        {
            for (var i = 0; i < 5; i++) town.Float("driftwood 1", at: (250 + 6 * i, 60));
            town.Mark((265, 60), "boat_marker", size: 2);
            while (town.DayNumber == day)
            {
                if (town.Stock("water") < 20) town.Give("water 4");
                if (town.Stock("grilled_fish") < 20) town.Give("grilled_fish 4");
                town.Game.Run(5, 0.25f);
                seen.UnionWith(RedSigns());
            }
        }
        Assert.Empty(seen);
    }

    [Theory]
    [InlineData(5, -10, "")]
    [InlineData(0, -10, "Thirst")]
    [InlineData(5, -110, "Thirst")]
    public void Who_is_late_for_a_drink_raises_an_alarm_only_if_there_is_none_or_it_goes_on(int water, float value, string signs)
    {
        using var town = Town.Start(drifters: 1, stock: $"grilled_fish 4, water {water}", needs: true);
        town.Run(1);
        town.Drifters[0].Vitals.Thirst.SetValue(value);
        town.Game.Step();
        town.Game.Step();
        Assert.Equal(signs, string.Join(" ", RedSigns()));
    }

    [Theory]
    [InlineData("water 2", "Thirst", "Boil")]
    [InlineData("water 18", "Thirst", "help themselves")]
    [InlineData("grilled_fish 2", "Hunger", "Cook")]
    [InlineData("grilled_fish 18", "Hunger", "help themselves")]
    public void Whoever_has_yet_to_get_to_full_stores_needs_no_more_made(string stock, string sign, string advice)
    {
        using var town = Town.Start(drifters: 1, stock: stock, needs: true);
        town.Run(1);
        var vitals = town.Drifters[0].Vitals;
        ((DietVital)(sign == "Thirst" ? vitals.Thirst : vitals.Hunger)).SetValue(-110);
        town.Game.Step();
        town.Game.Step();
        var bubble = Scenes.FindAll<VitalsLoweredWarningBubble>().Single(bubble => bubble.Name == sign);
        Assert.Contains(advice, bubble.ReplaceVariables("%ADVICE%"));
    }

    [Theory]
    [InlineData(-110, 0, "Hunger", "for the second day. Nobody outlives the fourth")]
    [InlineData(-210, 0, "Hunger", "for the third day. Nobody outlives the fourth")]
    [InlineData(0, -110, "Thirst", "for the second day. Nobody outlives the third")]
    [InlineData(-310, 0, "Danger", "without food.")]
    [InlineData(0, -210, "Danger", "without drink.")]
    [InlineData(-310, -210, "Danger", "without food or drink.")]
    public void A_red_sign_says_how_far_the_worst_off_is_and_what_is_lacking(int food, int drink, string sign, string text)
    {
        using var town = Town.Start(drifters: 2, needs: true);
        town.Run(1);
        var (worst, other) = (town.Drifters[0].Vitals, town.Drifters[1].Vitals);
        other.Hunger.SetValue(-10);
        other.Thirst.SetValue(-10);
        worst.Hunger.SetValue(food);
        worst.Thirst.SetValue(drink);
        town.Run(0.1f);
        var bubble = Scenes.FindAll<DrifterWarningBubble>().Single(bubble => bubble.Name == sign);
        Assert.Contains(text, ((ITextVariables)bubble).ReplaceVariables(Texts.Get($"Warning_{sign}")));
    }

    [Fact]
    public void Once_the_last_water_is_drunk_the_first_day_of_thirst_has_its_sign()
    {
        using var town = Town.Start(drifters: 1, stock: "water 1", needs: true);
        var thirst = town.Drifters[0].Vitals.Thirst;
        thirst.SetValue(20);
        town.RunUntil(() => town.Total("water") == 0 && !thirst.HasProject());
        Assert.Empty(RedSigns());
        thirst.SetValue(-10);
        town.Run(0.2f);
        Assert.Equal(["Thirst"], RedSigns());
    }

    [Fact]
    public void Who_goes_hungry_beside_food_that_the_diet_forbids_is_said_to()
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 8, water 9", needs: true);
        town.Run(1);
        var (hunger, tins) = (town.Drifters[0].Vitals.Hunger, Town.Kind("tinned_food"));
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        hunger.Diet.SetPriority(tins, AssignmentPriority.None);
        hunger.SetValue(-10);
        town.Run(0.2f);
        Assert.Equal(["Hunger"], RedSigns());
        var sign = Scenes.FindAll<VitalsLoweredWarningBubble>().Single();
        Assert.Contains("diet", sign.ReplaceVariables("%ADVICE%"));
        Assert.Contains("diet", board.ReplaceVariables("%DIETS%"));
        sign.SelectObjectOfInterest();
        town.Run(0.2f);
        Assert.True(IsToldInTheWindow());

        Assert.True(town.Community.Inventory.TryReserveItems(tins, 8, out var promised));
        town.Run(0.2f);
        Assert.Contains("Cook", sign.ReplaceVariables("%ADVICE%"));
        Assert.False(IsToldInTheWindow());
        foreach (var tin in promised) tin.CancelReservation();

        static bool IsToldInTheWindow() => Scenes.FindAll<Label>().Exists(label => label.Text == Texts.Get("Diet_ForbidsAll"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("kelp 16, mussels 1, driftwood 5, planks 8, rope 2, water 9")]
    [InlineData("murky_water 9")]
    public void Who_has_only_raw_things_or_nothing_to_eat_is_told_to_cook_whatever_the_diet_says(string stock)
    {
        using var town = Town.Start(drifters: 1, stock: stock, needs: true);
        town.Run(1);
        var hunger = town.Drifters[0].Vitals.Hunger;
        hunger.SetValue(-10);
        foreach (var ban in new[] { "", "tinned_food" })
        {
            if (ban != "") hunger.Diet.SetPriority(Town.Kind(ban), AssignmentPriority.None);
            town.Run(0.2f);
            var sign = Scenes.FindAll<VitalsLoweredWarningBubble>().Single(bubble => bubble.Name == "Hunger");
            Assert.Contains("Cook", sign.ReplaceVariables("%ADVICE%"));
            Assert.False(Provisions.IsAnybodyForbiddenAllFood);
        }
    }

    [Fact]
    public void Who_waits_for_a_share_that_is_only_handed_out_in_the_morning_is_told_so_beside_full_tanks()
    {
        using var town = Town.Start(drifters: 2, needs: true);
        town.PlayAs("relaxed");
        var thirst = town.Drifters[0].Vitals.Thirst;
        thirst.SetAmount(thirst.Limit);
        town.Run(0.2f);
        Assert.Equal([false, false], AreToldToWait());

        town.Give("water 2");
        town.Run(20);
        Assert.Equal((2, thirst.Limit), (town.Total("water"), thirst.Amount));
        Assert.Equal([true, true], AreToldToWait());

        town.SkipToNextMorning();
        town.RunUntil(() => thirst.Amount, reaches: 0);

        static IEnumerable<bool> AreToldToWait() => Scenes.FindAll<WarningBubble>()
            .Where(sign => sign.Name is "Danger" or "Thirst").OfType<ITextVariables>()
            .Select(sign => sign.ReplaceVariables("%ADVICE%").Contains("in the morning"));
    }

    [Fact]
    public void A_diet_that_allows_food_again_ends_the_alarm_while_time_stands_still()
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 8, water 9", needs: true);
        town.Run(1);
        var hunger = town.Drifters[0].Vitals.Hunger;
        hunger.Diet.SetPriority(Town.Kind("tinned_food"), AssignmentPriority.None);
        hunger.SetValue(-10);
        town.Run(0.2f);
        GameSpeedManager.Pause();
        hunger.Diet.SetPriority(Town.Kind("tinned_food"), AssignmentPriority.Lowest);
        town.Game.Step();
        town.Game.Step();
        Assert.Empty(RedSigns());
    }
}
