using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The player hears in time that food or drink runs out, and isn't alarmed about what needs no help.</summary>
public sealed class ProvisionsTests
{
    static List<string> RedSigns() =>
    [
        .. Scenes.FindAll<WarningBubble>()
            .Where(sign => sign.Name is "Danger" or "Thirst" or "Hunger").Select(sign => sign.Name),
    ];

    static string SignOf(Producer workshop) => workshop.Buildable.GetInChildren<WorldIcon>()?.Properties?.Name ?? "";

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
            if (signSeen == 0 && SignOf(workshop) == "order_awaited_sign") signSeen = time;
            if (mateHeard == 0 && town.Hear().Exists(line => line.Contains(advice))) mateHeard = time;
            Assert.True(time < 6000, "Nobody suffers");
        }
        Assert.InRange(signSeen, 1, time - TimeManager.CycleDuration);
        Assert.InRange(mateHeard, 1, time - TimeManager.CycleDuration);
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

    [Theory]
    [InlineData("relaxed", "2.5", 2, 3)]
    [InlineData("standard", "5", 8, 9)]
    public void The_count_of_meals_is_orange_below_what_two_days_and_a_half_take(string rules, string told, int few, int enough)
    {
        using var town = Town.Start(drifters: 1, stock: $"kelp_crisps {few}", needs: true);
        town.PlayAs(rules);
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        Assert.True(board.IsLow);
        Assert.Equal(told, board.ReplaceVariables("%ENOUGH%"));
        town.Give($"kelp_crisps {enough - few}");
        town.Run(0.1f);
        Assert.False(board.IsLow);
    }

    [Theory]
    [InlineData("relaxed")]
    [InlineData("standard")]
    public void Meals_on_their_way_to_another_store_are_still_to_spare(string rules)
    {
        using var town = Town.Start(drifters: 1, stock: "kelp_crisps 9");
        town.PlayAs(rules);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        var board = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        town.Run(0.1f);
        var before = Read();
        town.Heart.Inventory.Storage!.Filter.RemoveAcceptedItem(Town.Kind("kelp_crisps"));
        town.RunUntil(() =>
        {
            Assert.Equal(before, Read());
            return town.Stock("kelp_crisps", store) == 9;
        });

        (string, string, bool) Read() =>
            (board.SceneObject.Find("Count")!.Get<Label>()!.Text, board.ReplaceVariables("%PORTIONS%"), board.IsLow);
    }

    [Fact]
    public void A_warning_that_waits_for_another_talk_isnt_said_when_it_is_no_longer_true()
    {
        using var town = Town.Start(drifters: 2, stock: "water 20", story: true, needs: true);
        var warning = Town.FirstWords("d_provisions", "food");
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
        using var town = Town.Start(drifters: 1, stock: "water 20", story: true, needs: true);
        var warning = Town.FirstWords("d_provisions", "food");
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
        Assert.Equal(isWarned, new[] { "food", "drink" }.Any(want => words.Contains(Town.FirstWords("d_provisions", want))));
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
}
