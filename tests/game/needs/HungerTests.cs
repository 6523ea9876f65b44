using WrackleGame;

namespace Wrackle.Tests;

public sealed class HungerTests
{
    [Theory]
    [InlineData("standard", 7, 9)]
    [InlineData("relaxed", 10, 12)]
    public void A_town_without_orders_loses_its_first_drifter_after_days_of_warnings(string difficulty, int earliest, int latest)
    {
        using var town = Town.Start(stock: "water 18, tinned_food 14", needs: true);
        town.PlayAs(difficulty);
        var (firstWant, dangerShown) = (0, false);
        town.Game.RunUntil(() =>
        {
            if (firstWant == 0 && town.Drifters.Exists(one => one.Vitals.Hunger.Amount + one.Vitals.Thirst.Amount > 0))
                firstWant = town.DayNumber;
            dangerShown |= town.Drifters.Exists(one => one.Vitals.IsInMortalDanger() && one.WorldIconHandler.HasActiveIcons());
            return town.Drifters.Count < 3;
        }, 8000, 0.25f);
        Assert.InRange(town.DayNumber, earliest, latest);
        Assert.True(town.DayNumber - firstWant >= 3 && dangerShown);
    }

    [Theory]
    [InlineData("standard")]
    [InlineData("relaxed")]
    public void Three_meals_feed_exactly_three_of_five(string difficulty)
    {
        using var town = Town.Start(drifters: 5, stock: "tinned_food 3, water 5", needs: true);
        town.PlayAs(difficulty);
        var meals = town.Listen(GameEventType.AgentAteFood);
        foreach (var drifter in town.Drifters) drifter.Vitals.Hunger.SetValue(10);
        town.SkipToNextMorning();
        town.Run(40);
        var fed = town.Drifters.Count(one => one.Vitals.Hunger.Diet.ReturnItemConsumedToday() is not null);
        Assert.Equal((3, 3, 0), (meals.Count, fed, town.Total("tinned_food")));
        Assert.Equal(difficulty == "relaxed" ? 2 : 0, town.Drifters.Sum(one => one.Vitals.Hunger.Amount));
    }

    [Theory]
    [InlineData("standard")]
    [InlineData("relaxed")]
    public void When_one_meal_and_one_drink_are_enough_nobody_takes_more_than_otherwise(string difficulty)
    {
        Assert.InRange(CountRations(difficulty, isOneEnough: true), 6, CountRations(difficulty, isOneEnough: false));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void The_last_meal_goes_to_the_only_one_who_wants_it(int hungry)
    {
        using var town = Town.Start(stock: "tinned_food 1", needs: true);
        town.Drifters[hungry].Vitals.Hunger.SetValue(30);
        town.RunUntil(() => town.Drifters[hungry].Vitals.Hunger.Value > 70, 30);
    }

    [Fact]
    public void Who_gets_the_last_drink_on_his_last_day_gets_his_meal_too()
    {
        using var town = Town.Start(drifters: 3, stock: "chowder 3, water 3", needs: true);
        town.PlayAs("relaxed");
        foreach (var need in town.Drifters.SelectMany(one => new DietVital[] { one.Vitals.Hunger, one.Vitals.Thirst }))
            need.SetAmount(need.Limit);
        town.SkipToNextMorning();
        town.Run(60);
        Assert.Equal([(0, 0), (0, 0), (0, 0)], town.Drifters.Select(one => (one.Vitals.Hunger.Amount, one.Vitals.Thirst.Amount)));
    }

    [Fact]
    public void While_somebody_goes_thirsty_a_dry_garden_leaves_him_the_water()
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 3", needs: true).Aboard();
        town.PlayAs("relaxed");
        town.Place("field", at: (8, 0), finished: true).Get<DecorationSlots>()!
            .AddDecoration(Assets.Get<DecorationProperties>("potato_plant"), default, 0, new[] { 0 }, instantFreeBuild: true);
        town.Drifters[0].Vitals.Thirst.SetAmount(1);
        town.Give("water 1");
        town.Run(20);
        town.SkipToNextMorning();
        town.RunUntil(() => town.Drifters[0].Vitals.Thirst.Amount, reaches: 0, 30);

        town.Drifters[0].Vitals.Thirst.SetAmount(1);
        town.Give("water 2");
        town.RunUntil(() => town.Stock("water"), reaches: 1, 30);
    }

    [Theory]
    [InlineData("standard", false)]
    [InlineData("relaxed", true)]
    public void Where_people_eat_and_drink_only_at_dawn_the_signs_say_so(string difficulty, bool isTold)
    {
        using var town = Town.Start();
        town.PlayAs(difficulty);
        Assert.All(["Warning_Thirst", "Warning_Hunger"], term => Assert.Equal(isTold, Texts.Get(term).Contains("at dawn")));
    }

    [Fact]
    public void A_drifter_remembers_the_meals_of_the_last_days_after_loading()
    {
        using var town = Town.Start(drifters: 1);
        var diet = town.Drifters[0].Vitals.Hunger.Diet;
        diet.ConsumeItem(new(Town.Kind("chowder")));
        diet.OnDayStarted();
        diet.OnDayStarted();
        diet.ConsumeItem(new(Town.Kind("tomato")));
        town.SaveAndLoad();
        Assert.Equal([Town.Kind("tomato"), null, Town.Kind("chowder")], town.Drifters[0].Vitals.Hunger.Diet.ConsumedItems);
    }

    [Theory]
    [InlineData("chowder", AssignmentPriority.Lowest, "tomato")]
    [InlineData("chowder", AssignmentPriority.Highest, "chowder")]
    [InlineData("tomato", AssignmentPriority.None, "chowder")]
    public void The_players_priorities_come_before_the_favourite(string food, AssignmentPriority priority, string eaten)
    {
        using var town = Town.Start(drifters: 1, stock: "tomato 1, chowder 1", needs: true);
        town.Run(0.1f);
        town.Drifters[0].Vitals.Hunger.Diet.SetFavourite(Town.Kind("tomato"));
        town.Drifters[0].Vitals.Hunger.Diet.SetPriority(Town.Kind(food), priority);
        town.SaveAndLoad();
        town.Drifters[0].Vitals.Hunger.SetValue(39);
        town.Run(30);
        Assert.Equal((0, 1), (town.Total(eaten), town.Total("tomato") + town.Total("chowder")));
    }

    [Fact]
    public void A_drifter_whose_hands_are_full_for_want_of_a_store_still_eats()
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 1, driftwood 79", needs: true);
        town.Run(10);
        for (var i = 0; i < 5; i++) town.Drifters[0].Inventory.AddItem(new(Town.Kind("rope")), SubInventoryType.Storage);
        town.Drifters[0].Vitals.Hunger.SetValue(30);
        town.RunUntil(() => town.Total("tinned_food"), reaches: 0, 30);
    }

    [Fact]
    public void Those_who_eat_at_the_same_store_stand_side_by_side()
    {
        using var town = Town.Start(drifters: 4, stock: "tinned_food 4", needs: true);
        foreach (var drifter in town.Drifters)
        {
            drifter.Navigator.AttachToNode(town.Drifters[0].Navigator.CurrentNode);
            drifter.Vitals.Hunger.SetValue(30);
        }
        List<Agent> eaters = [];
        town.RunUntil(() => (eaters = town.Drifters.FindAll(one => one.CurrentActivity == Activity.Eating)).Count > 1, 30);
        town.Run(1);
        Assert.False(eaters[0].DrifterRig.Transform.Position.IsInRangeXZ(eaters[1].DrifterRig.Transform.Position, 0.5f));
    }

    [Fact]
    public void A_meal_under_way_survives_loading_and_lifts_the_weakness()
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 1", needs: true);
        var strength = town.Drifters[0].Attributes.Athletics;
        town.Drifters[0].Vitals.Hunger.SetValue(-10);
        town.RunUntil(() => town.Drifters[0].CurrentActivity, reaches: Activity.Eating);
        town.SaveAndLoad();
        Assert.Equal((strength - 2, 0), (town.Drifters[0].Attributes.Athletics, town.Stock("tinned_food")));
        town.Run(8);
        Assert.Equal((strength, 0), (town.Drifters[0].Attributes.Athletics, town.Total("tinned_food")));
    }

    [Fact]
    public void A_saved_meal_that_is_mistaken_for_the_towns_work_is_taken_anew()
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 1", needs: true);
        town.Drifters[0].Vitals.Hunger.SetValue(-10);
        town.RunUntil(() => town.Drifters[0].CurrentActivity, reaches: Activity.Eating);
        var meal = town.Drifters[0].Assignment!.Project.Properties.GetIndex();
        var hauling = Assets.Get<ProjectProperties>("haul_seeds").GetIndex();
        town.Load(new SaveMutator(town.Save()).With("ProjectPersistentData.PropertiesIndex", meal, hauling));
        Assert.Contains(town.TakeLog(), entry => entry.Message.Contains("no drifter's own errand"));
        town.RunUntil(() => town.Total("tinned_food"), reaches: 0);
    }

    [Fact]
    public void A_meal_that_a_save_mistakes_for_a_rope_before_it_is_fetched_is_replaced()
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 1, rope 1", needs: true);
        town.Drifters[0].Vitals.Hunger.SetValue(-10);
        town.RunUntil(() => town.Drifters[0].Vitals.Hunger.Project is { GeneralItems.Count: > 0 });
        town.Load(new SaveMutator(town.Save()).With<int>("ProjectPersistentData.GeneralItems[].PersistentIndex", tin => tin + 1));
        town.TakeLog();
        town.RunUntil(() => town.Total("tinned_food"), reaches: 0);
        Assert.Equal((1, 0), (town.Stock("rope"), town.TakeLog().Length));
    }

    [Fact]
    public void A_saved_meal_that_names_something_inedible_is_left_out()
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 1, rope 1", needs: true);
        town.Drifters[0].Vitals.Hunger.SetValue(-10);
        town.RunUntil(() => town.Drifters[0].CurrentActivity, reaches: Activity.Eating);
        const string Meal = "ProjectAssignmentPersistentData.ItemsToHaul[].Item.PersistentIndex";
        town.Load(new SaveMutator(town.Save()).With<int>(Meal, tin => tin + 1));
        Assert.Contains(town.TakeLog(), entry => entry.Message.Contains("can't be consumed"));
        town.Run(30);
        Assert.Equal((1, 0), (town.Stock("rope"), town.Total("tinned_food")));
    }

    [Theory]
    [InlineData(VitalType.Thirst, VitalType.Hunger)]
    [InlineData(VitalType.Hunger, VitalType.Thirst)]
    public void Of_two_meals_that_a_save_gives_one_need_neither_is_kept_for_ever(VitalType need, VitalType mistaken)
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 1, water 1", needs: true);
        var vitals = town.Drifters[0].Vitals;
        vitals.Hunger.SetValue(-10);
        vitals.Thirst.SetValue(-10);
        town.RunUntil(() => vitals.HasProject(VitalType.Hunger) && vitals.HasProject(VitalType.Thirst));
        town.Load(new SaveMutator(town.Save()).With("ProjectPersistentData.Vital", need, mistaken));
        Assert.NotEmpty(town.TakeLog());
        town.Run(60);
        Assert.Equal((0, 0), (town.Total("water"), town.Total("tinned_food")));
    }

    [Fact]
    public void A_newcomer_takes_the_weathers_effects_and_a_need_of_nothing_kills_nobody()
    {
        const string Calm = "Weather calm: { sample: 20 0 0 0 0, vitalEffects: [{ vitalType: Hunger, effect: 0 }] }";
        using var town = Town.Start(content: Calm, needs: true);
        town.PlayAs("standard");
        town.SetWeather("calm");
        var hunger = GameManager.AgentManager!.SpawnStartingAgent(AgentDescriptor.CreateInstance()).Vitals.Hunger;
        town.Run(0.2f);
        hunger.SetValue(-50);
        Assert.Equal((0, 0), (hunger.Requirement, hunger.Amount));
        town.SetWeather("fair");
        Assert.Equal(100, hunger.Requirement);
    }

    [Fact]
    public void The_diet_page_sets_priorities_reserves_nothing_and_comes_to_rest()
    {
        using var town = Town.Start(stock: "tinned_food 4", needs: true);
        town.PlayAs("relaxed");
        GameManager.UIManager!.DisplayPanel(PanelID.DietPanel, town.Drifters[1]);
        town.Run(0.5f);
        var box = Scenes.FindAll<DrifterDietRow>().Single(row => row.AgentReference == town.Drifters[1])
            .GetInChildren<DietBox>()!;
        for (var clicks = 0; clicks < 3; clicks++) box.Step(increase: true);
        town.Run(0.5f);
        Assert.Equal([AssignmentPriority.Lowest, AssignmentPriority.Highest, AssignmentPriority.Lowest],
            town.Drifters.Select(one => one.Vitals.Hunger.Diet.Entries[0].Priority));
        Assert.Equal((4, false), (town.Stock("tinned_food"), town.Drifters.Exists(one => one.Vitals.HasProject())));

        var stockNews = 0;
        GameEventDispatcher.AddListener(GameEventType.CommunityInventoryUpdated, _ => stockNews++);
        town.Run(0.5f);
        Assert.Equal(0, stockNews);
    }

    static int CountRations(string difficulty, bool isOneEnough)
    {
        using var town = Town.Start(stock: "water 18, tinned_food 14", needs: true);
        town.PlayAs(difficulty);
        var rules = GameManager.Instance!.RunSettings;
        rules.HungerResetOnConsume = rules.ThirstResetOnConsume = isOneEnough;
        town.Run(2 * TimeManager.CycleDuration);
        Assert.Equal(3, town.Drifters.Count);
        return 32 - town.Total("water") - town.Total("tinned_food");
    }
}
