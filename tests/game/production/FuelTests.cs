using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Workshops that burn fuel or draw on the grid.</summary>
public class FuelTests
{
    static BuildableSettings Alerts => BuildableSettings.Current;

    [Fact]
    public void A_kitchen_orders_no_more_wood_than_its_batches_burn_and_keeps_the_rest_of_the_fire_in_a_save()
    {
        using var town = Start("mussels 9, driftwood 5");
        var kitchen = town.Producer("kitchen");
        // Three batches of 30 are a log and a half.
        kitchen.Order("steam_mussels", 3);
        town.RunUntil(() => town.Total("mussel_pot"), reaches: 9, 200);
        Assert.Equal(3, town.Stock("driftwood"));
        Assert.Equal(30, kitchen.Energy!.StoredEnergy, 0.1f);

        town.SaveAndLoad();
        Assert.Equal(30, town.Buildings("kitchen")[0].Get<Producer>()!.Energy!.StoredEnergy, 0.1f);
    }

    [Fact]
    public void A_boiler_without_wood_says_so_and_boils_four_waters_with_each_log()
    {
        using var town = Start("");
        var boiler = town.Producer("salt_boiler");
        boiler.KeepMaking("boil_water");
        town.Run(5);
        Assert.Equal([Alerts.ErrorItemsMissingProperties], boiler.Alerts());

        town.Give("driftwood 3");
        town.Run(2);
        Assert.Empty(boiler.Alerts());
        var model = boiler.Buildable.SpawnedVisual.Get<ModelView>()!;
        town.RunUntil(() => model.VariantOf("fire"), reaches: "lit");
        town.RunUntil(() => town.Total("water"), reaches: 12, 150);
        town.Run(1);
        Assert.Equal("out", model.VariantOf("fire"));
    }

    [Theory]
    [InlineData("salt_boiler", "boil_water", "driftwood", 3)]
    [InlineData("forge", "forge_fittings", "charcoal", 5)]
    public void The_card_of_a_stove_says_what_it_burns_in_a_minute(string stove, string recipe, string fuel, int batches)
    {
        using var town = Start($"{fuel} 9, scrap 10");
        var producer = town.Producer(stove);
        var order = producer.Order(recipe, batches);
        town.RunUntil(() => order.AmountToProduce, reaches: 0, 300);
        GameManager.UIManager!.StartBuildableTooltipTimer(
            producer.Buildable.Properties, Scenes.FindFirst<Button>()!.SceneObject, delay: false);
        town.Run(0.2f);
        var card = Scenes.FindFirst<BuildableTooltip>()!.GetInChildren<BuildablePropertiesBar>()!;
        var minutes = batches * order.ProductionTime / 60;
        Assert.Equal($"{(9 - town.Stock(fuel)) / minutes}", card.SceneObject.Find("Fuel")!.GetInChildren<Label>()!.Text);
    }

    [Theory]
    [InlineData("workshop", "saw_planks", true, 2)]
    [InlineData("workshop", "saw_planks", false, 7)]
    [InlineData("tar_kiln", "burn_charcoal", true, 1)]
    [InlineData("workshop", "saw_planks", true, 7, ProducerBalancing.Default)]
    public void What_is_made_for_ever_leaves_some_logs_to_the_fires_where_any_burn(
        string building, string recipe, bool isForEver, int batches, ProducerBalancing balancing = ProducerBalancing.Calories)
    {
        using var town = Start("driftwood 19", balancing, drifters: 0);
        var maker = town.Producer(building);
        if (maker.IsFarm) maker.Select(recipe);
        else if (isForEver) maker.KeepMaking(recipe);
        else maker.Order(recipe, 7);
        town.Run(1);
        Assert.Equal(batches, maker.QueuedRecipes.Count(batch => batch.RecipeStage != QueuedRecipe.Stage.WaitingToReserveItems));

        if (balancing == ProducerBalancing.Default) return;
        // Fires may burn them all.
        var boiler = town.Place("salt_boiler", at: (-7, 0), finished: true).Get<Producer>()!;
        for (var i = town.Stock("driftwood"); i > 3; i--) town.Heart.Inventory.RemoveItem(Town.Kind("driftwood"));
        boiler.KeepMaking("boil_water");
        town.Run(1);
        Assert.Equal(0, town.Stock("driftwood"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("driftwood 2")]
    public void On_the_relaxed_difficulty_a_stove_neither_needs_nor_orders_fuel(string stock)
    {
        using var town = Start(stock, ProducerBalancing.Default);
        var boiler = town.Producer("salt_boiler");
        var wood = town.Stock("driftwood");
        Assert.False(boiler.Buildable.Properties.TryGetEnergyCost(out _));
        boiler.Order("boil_water", 1);
        Assert.Equal((wood, 30), (town.Stock("driftwood"), boiler.ProductionRecipe!.ProductionTime));
        town.RunUntil(() => town.Total("water"), reaches: 4);
    }

    [Fact]
    public void The_wood_for_a_batch_that_is_called_off_is_free_at_once_also_while_time_stands_still()
    {
        using var town = Start("driftwood 5", drifters: 0);
        var boiler = town.Producer("salt_boiler");
        boiler.Order("boil_salt", 3);
        int[] free = [.. Enumerable.Range(0, 4).Select(_ =>
        {
            town.Game.Step(0);
            town.Game.Step(0);
            var stock = town.Stock("driftwood");
            boiler.CancelRecipe(0);
            return stock;
        })];
        Assert.Equal([2, 3, 4, 5], free);
    }

    [Fact]
    public void An_ingredient_that_would_burn_is_not_burnt()
    {
        using var town = Start("driftwood 3");
        var kitchen = town.Producer("kitchen");
        Town.Override(kitchen.Recipes[0].Properties, "_requiredItems", Town.Items("driftwood 2").ToList());
        kitchen.Order("steam_mussels", 1);
        town.RunUntil(() => town.Total("mussel_pot"), reaches: 3);
        Assert.Equal(30, kitchen.Energy!.StoredEnergy, 0.1f);
    }

    [Fact]
    public void A_recipe_that_needs_nobody_waits_until_its_fuel_has_come()
    {
        using var town = Start("driftwood 1", drifters: 0);
        var boiler = town.Producer("salt_boiler");
        Town.Override(boiler.Recipes[0].Properties, "_requiresPerson", false);
        var starts = 0;
        boiler.OnStartProducing.Add(_ => starts++);
        boiler.Order("boil_water", 1);
        town.Run(30);
        Assert.Equal((0, 0), (starts, boiler.ProductionRecipe!.Progress));
        Assert.Equal(Alerts.StatusWaitingForResourcesProperties, boiler.Buildable.Status);
    }

    [Fact]
    public void A_press_works_by_itself_while_it_has_a_cable_and_is_switched_on()
    {
        using var town = Start("", drifters: 0);
        var press = town.Producer("water_press");
        var (plug, socket) = (press.Get<EnergyGridConnector>()!, town.Heart.Get<EnergyGridConnector>()!);
        var store = town.Heart.Get<EnergyStorage>()!;
        press.Order("press_water", 1);
        town.Run(5);
        Assert.Contains(Alerts.ErrorNoEnergyProperties, press.Alerts());

        var charge = store.EnergyAmount;
        EnergyGrid.Connect(socket, plug);
        town.Run(20);
        press.Buildable.Deactivate();
        town.Run(50);
        Assert.Equal(0.5f, press.ReturnProgressNormalized(), 0.02f);

        press.Buildable.Activate();
        town.Run(25);
        Assert.Equal(5, town.Total("water"));
        Assert.Equal(160, charge - store.EnergyAmount, 2f);
    }

    [Fact]
    public void What_a_boiler_keeps_making_goes_on_when_its_upgrade_is_called_off_and_at_the_press_that_follows_it()
    {
        using var town = Start("driftwood 10, fittings 12, coil 4, canvas 8, plating 4", drifters: 2);
        var boiler = town.Producer("salt_boiler");
        var order = boiler.KeepMaking("boil_water");
        boiler.IncreasePriority();
        town.RunUntil(() => boiler.QueuedRecipes.Count > 0);

        boiler.Buildable.Upgrade();
        Assert.Empty(boiler.QueuedRecipes);
        boiler.Buildable.CancelUpgrade();
        town.RunUntil(() => order.GetQueuedCount() > 0, 200);

        boiler.Buildable.Upgrade();
        town.RunUntil(() => town.Buildings("water_press") is [{ BuildPhase: BuildPhase.Finished }], 600);
        var press = town.Buildings("water_press")[0].Get<Producer>()!;
        Assert.Equal(press.Recipe("press_water"), Assert.Single(press.Recipes, recipe => recipe.IsContinuous));
        Assert.Equal(boiler.Priority, press.Priority);
        var rank = press.ImportProject!.ReturnAgentPriority(town.Drifters[0]);
        press.DecreasePriority();
        Assert.True(press.ImportProject.ReturnAgentPriority(town.Drifters[0]) < rank);
    }

    [Theory]
    [InlineData("order called off")]
    [InlineData("switched off and on")]
    [InlineData("salvage called off")]
    public void A_workshop_without_a_cable_keeps_saying_so(string meanwhile)
    {
        using var town = Start("", drifters: 0);
        var press = town.Producer("water_press");
        press.Order("press_water", 1);
        town.Run(1);
        if (meanwhile == "order called off") press.CancelRecipe(0);
        else if (meanwhile == "switched off and on")
        {
            press.Buildable.Deactivate();
            press.Buildable.Activate();
        }
        else
        {
            press.Buildable.Salvage();
            press.Buildable.CancelDeconstruction();
        }
        town.Run(1);
        Assert.Contains(Alerts.ErrorNotLinkedToEnergyGridProperties, press.Alerts());
        Assert.Equal(press.QueuedRecipes.Count > 0, press.Alerts().Contains(Alerts.ErrorNoEnergyProperties));
    }

    [Theory]
    [InlineData("relaxed", false)]
    [InlineData("standard", true)]
    public void Nobody_is_told_to_keep_wood_for_stoves_that_need_none(string difficulty, bool isTold)
    {
        using var town = Town.Start(drifters: 1);
        town.PlayAs(difficulty);
        foreach (var term in (string[])["Quest_SomethingToDrink_Text", "Note_Start_Water", "Tutorial_DrifterNeeds_Keys"])
        {
            var text = Texts.Get(term);
            Assert.Equal(isTold, text.Contains("burns driftwood") || text.Contains("burn driftwood"));
            Assert.DoesNotContain("FUEL", text);
        }
        foreach (var term in (string[])["Alert_IngredientsMissing_Tip", "Production_KeepMaking_Tip"])
            Assert.Equal(isTold, Texts.Get(term).Contains("to the fires"));
        foreach (var stove in (string[])["salt_boiler", "kitchen", "forge"])
            Assert.Equal(isTold, Assets.Get<BuildableProperties>(stove).GetDescription().Contains(" fire"));
    }

    static Town Start(string stock, ProducerBalancing balancing = ProducerBalancing.Calories, int drifters = 1)
    {
        var town = Town.Start(drifters, stock);
        GameManager.Instance!.RunSettings.SetProducerBalancing(balancing);
        return town;
    }
}
