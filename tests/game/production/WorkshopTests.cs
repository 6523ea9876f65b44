/*
 * Runs producer buildings through the whole cycle of fetching ingredients, making a batch and
 * carrying the goods off, and checks stock, queue and alerts on the way. Each test starts its own
 * town, which is disposed when the test ends, gives orders to a producer and then lets simulated
 * time pass with Run or RunUntil. Orders fill QueuedRecipes, and the batch at work is read through
 * ProductionRecipe. Starting amounts are chosen so that the final counts show how many batches
 * were made. After a save is loaded, producers are looked up again before they are used.
 */
using WrackleGame;
using Stage = WrackleGame.QueuedRecipe.Stage;

namespace Wrackle.Tests;

public class WorkshopTests
{
    /// <summary>
    /// Read from the current settings at every use, so no test holds alerts from settings that were
    /// loaded for another town.
    /// </summary>
    static BuildableSettings Alerts => BuildableSettings.Current;

    [Fact]
    public void Three_batches_of_planks_are_fetched_made_and_carried_off()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 8");
        var workshop = town.Producer("workshop");
        var events = town.Listen(GameEventType.ProducerItemConsumed, GameEventType.AgentActionRecipeProduced);
        // Listening starts before the town runs, so the event counts below cover the whole order
        // from its first ingredient.
        var order = workshop.Order("saw_planks", 3);

        town.RunUntil(() => workshop.IsProducing);
        town.Run(1);
        var worker = Assert.Single(workshop.AttachedWorkers);
        Assert.Equal(Activity.Sawmill, worker.CurrentActivity);
        // The child named "worker" in the building's view marks the working place. The comparison
        // leaves out height and allows 0.1 of distance.
        Assert.True(worker.Transform.Position.IsInRangeXZ(workshop.GetInChildren<ModelView>()!.Find("worker")!.Position, 0.1f));

        town.RunUntil(() => town.Stock("planks", town.Heart), reaches: 6, 200);
        // Each batch turns 2 driftwood into 2 planks: three batches use 6 of the 8, leave 2 and
        // count the order down from 3 to 0.
        Assert.Equal((0, 2), (order.AmountToProduce, town.Stock("driftwood")));
        // Consumption is reported once per piece, 3 batches of 2, while the finished recipe is
        // reported once per batch.
        Assert.Equal(6, events.Count(type => type == GameEventType.ProducerItemConsumed));
        Assert.Equal(3, events.Count(type => type == GameEventType.AgentActionRecipeProduced));
        Assert.Equal(Alerts.StatusQueueEmptyProperties, workshop.Buildable.Status);
        Assert.Empty(workshop.AttachedWorkers);
    }

    [Fact]
    public void A_boiler_is_heard_while_it_works()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 4");
        var boiler = town.Producer("salt_boiler");
        boiler.Order("boil_water", 1);
        // A local function, so that each call asks the emitter anew. RunUntil needs the present
        // state and not a value taken once.
        bool IsHeard() => boiler.Buildable.TonalEventEmitter.ReturnIsPlaying(boiler.Properties.TonalEventReference_Production);

        town.RunUntil(IsHeard);
        Assert.True(boiler.IsProducing);
        // Both conditions must hold at the same moment: there is water, and the production sound
        // has stopped.
        town.RunUntil(() => town.Total("water") > 0 && !IsHeard());
    }

    [Fact]
    public void A_batch_whose_ingredient_was_lost_on_the_way_still_waits_for_another_after_a_load()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 2");
        town.Producer("workshop").Order("saw_planks", 1);
        var hauler = town.Drifters[0];
        town.RunUntil(() => hauler.Inventory.HasItems(includeReserved: true));
        // Only one piece is lost. The recipe needs two, so one driftwood is left in the town and
        // the batch can't be made from it alone.
        var load = hauler.Inventory.ReturnAllItems()[0];
        // The hauling is stopped before the piece is taken away, so the loss happens to a batch
        // that nobody is fetching for at that moment.
        hauler.Assignment!.Stop(ProjectFlags.Cancelled);
        load.TakeFromInventory();

        town.SaveAndLoad();
        // Two minutes without planks show that the loaded batch doesn't count the lost piece as
        // delivered. The single driftwood given afterwards completes the pair and yields 2 planks.
        town.Run(120);
        Assert.Equal(0, town.Stock("planks"));
        town.Give("driftwood 1");
        town.RunUntil(() => town.Stock("planks"), reaches: 2);
    }

    [Theory]
    [InlineData("import", "cook")]
    [InlineData("import", "haul_to_site")]
    [InlineData("craft", "winch")]
    public void A_save_that_mistakes_the_kind_of_its_work_costs_it_no_order(string work, string mistaken)
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 2");
        town.Producer("workshop").Order("saw_planks", 1);
        // The save has to be made while a load is in somebody's hands, so that it holds work that
        // is under way.
        town.RunUntil(() => town.Drifters.Exists(hauler => hauler.Carried() > 0));
        // The save's table lists only kinds that were asked for.
        var (saved, read) = (Assets.Get<ProjectProperties>(work).GetIndex(), Assets.Get<ProjectProperties>(mistaken).GetIndex());
        // Every saved project with the index of the real kind is read back with the index of the
        // mistaken one. The order must still yield its 2 planks from the only 2 driftwood there
        // are.
        town.Load(new SaveMutator(town.Save()).With("ProjectPersistentData.PropertiesIndex", saved, read));
        town.RunUntil(() => town.Stock("planks"), reaches: 2);
        Assert.DoesNotContain(town.TakeLog(), entry => entry.Message.Contains("this is a bug"));
    }

    [Theory]
    [InlineData(false, "0 1 0 1 0 1")]
    [InlineData(true, "0 0 0 1 1 1")]
    public void Wanted_recipes_take_turns_unless_one_is_prioritized(bool isPrioritized, string queue)
    {
        // Without drifters nothing is fetched or made, so the queue stays just as it was filled.
        using var town = Town.Start(drifters: 0, stock: "driftwood 8, old_net 8");
        var workshop = town.Producer("workshop");
        // Both recipes want 3 batches. Taking turns gives 0 1 0 1 0 1; with recipe 0 prioritized,
        // its three batches all come before the first of recipe 1.
        workshop.Recipes.ForEach(recipe => recipe.SetAmountToProduce(3));
        workshop.Recipes[0].IsPrioritized = isPrioritized;
        town.Run(1);
        Assert.Equal(queue, string.Join(' ', workshop.QueuedRecipes.Select(batch => batch.Recipe!.Index)));
    }

    [Theory]
    [InlineData(Stage.WaitingToImport)]
    [InlineData(Stage.Producing)]
    public void A_cancelled_batch_gives_its_ingredients_back_and_ends_the_standing_order(Stage stage)
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 2");
        var workshop = town.Producer("workshop");
        var order = workshop.KeepMaking("saw_planks");
        // ProductionRecipe may be null until a batch is chosen, hence the conditional access: a
        // null stage just keeps the wait going.
        town.RunUntil(() => workshop.ProductionRecipe?.RecipeStage, reaches: stage);
        // Half a second further on, the cancellation falls inside the stage and not on the tick
        // that entered it.
        town.Run(0.5f);
        workshop.CancelRecipe(0);
        town.Run(40);
        // KeepMaking would queue the next batch if the order outlived the cancellation, and the
        // driftwood would be used again. An amount of 0 and 2 driftwood back in the heart rule
        // that out.
        Assert.Equal((2, 0, 0), (town.Stock("driftwood", town.Heart), town.Total("planks"), order.AmountToProduce));
    }

    [Fact]
    public void A_limit_of_ten_with_seven_planks_in_stock_stops_it_at_nine()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 25, planks 7");
        var workshop = town.Producer("workshop");
        // With 7 in stock, one batch of 2 brings the total to 9, within the limit of 10. A second
        // would make 11, so it isn't begun although the 25 driftwood would suffice for it.
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("planks"), 10);
        var order = workshop.KeepMaking("saw_planks");
        town.Run(1);
        // Planks of a batch that is still to be made are counted beside the stock. That is how the
        // limit stops the next batch before the first is finished.
        Assert.Equal("7, and 2 to come", ResourceManager.DescribeStock(Town.Kind("planks")));
        town.Run(120);
        Assert.Equal(9, town.Total("planks"));
        Assert.Equal(new(Alerts.ErrorProductionLimitReachedProperties, Town.Kind("planks")), order.Malfunction);
    }

    [Theory]
    [InlineData("switched off")]
    [InlineData("off the grid")]
    public void A_press_that_stands_still_doesnt_fill_the_limit_of_others(string why)
    {
        using var town = Town.Start(drifters: 1, stock: "");
        var press = town.Producer("water_press");
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("water"), 10);
        // The press needs a cable to run. One case connects it and later deactivates it, the other
        // never connects it, so in both its two batches stay in the queue.
        if (why == "switched off") Town.Cable(press, town.Heart);
        press.Order("press_water", 2);
        town.Run(2);
        Assert.Equal(2, press.QueuedRecipes.Count);
        if (why == "switched off") press.Buildable.Deactivate();

        var boiler = town.Place("salt_boiler", at: (-7, 0), finished: true).Get<Producer>()!;
        boiler.KeepMaking("boil_water");
        // The boiler must be able to reach 8 of the permitted 10 while the press still holds two
        // unmade batches.
        town.RunUntil(() => town.Total("water") >= 8, 200);
        // Its own batches always count, or it would queue past full tanks.
        press.KeepMaking("press_water");
        town.Run(4);
        // The standing order adds nothing to the two batches already queued, because for the press
        // itself their water does count towards the limit.
        Assert.Equal(2, press.QueuedRecipes.Count);
    }

    [Theory]
    [InlineData("mussels")]
    [InlineData("limit")]
    public void An_idle_kitchen_has_a_sign_whenever_food_runs_low(string lack)
    {
        using var town = Town.Start(drifters: 1, stock: "tinned_food 20");
        town.Drifters[0].Vitals.Hunger.SetRequirement(200);
        var kitchen = town.Producer("kitchen");
        if (lack != "mussels") town.Give("mussels 3");
        // A limit of 0 keeps the kitchen idle although mussels are there. The other case leaves it
        // idle for want of mussels.
        if (lack == "limit") GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("mussel_pot"), 0);
        kitchen.KeepMaking("steam_mussels");
        ShowsSign(false);
        // RemoveItem takes one tin at a time: 19 calls leave 1 of the 20, which counts as low. The
        // 20 given later make 21, and the sign goes again.
        for (var i = 0; i < 19; i++) town.Heart.Inventory.RemoveItem(Town.Kind("tinned_food"));
        ShowsSign(true);
        town.Give("tinned_food 20");
        ShowsSign(false);

        // Each call first advances the town by 4 seconds, so the sign has time to follow the
        // change in food before it is looked for.
        void ShowsSign(bool isShown)
        {
            town.Run(4);
            Assert.Equal(isShown, kitchen.Buildable.GetInChildren<WorldIcon>().Exists());
        }
    }

    [Fact]
    public void A_workshop_that_makes_planks_doesnt_complain_of_missing_nets_until_the_wood_is_used_up()
    {
        // Wood for two batches and no old nets: planks can be made for a while, rope can't be made
        // at all.
        using var town = Town.Start(drifters: 2, stock: "driftwood 4");
        var workshop = town.Producer("workshop");
        workshop.KeepMaking("saw_planks");
        var rope = workshop.KeepMaking("twist_rope");
        town.RunUntil(() => town.Total("planks") > 0, 60);
        // The lack is recorded on the rope order from the start, but the building raises no alert
        // as long as another order gives it work. Once the 4 driftwood are gone, neither order can
        // go on and the alert appears.
        Assert.Equal(Alerts.ErrorItemsMissingProperties, rope.Malfunction?.Alert);
        Assert.Empty(workshop.Alerts());
        town.RunUntil(() => workshop.Alerts().Contains(Alerts.ErrorItemsMissingProperties), 60);
    }

    [Fact]
    public void An_order_that_lacks_its_goods_is_reported_also_while_the_panel_shows_another_recipe()
    {
        using var town = Town.Start(drifters: 1);
        var workshop = town.Producer("workshop");
        workshop.KeepMaking("saw_planks");
        // The selection only decides what the panel shows. The alert must come from saw_planks,
        // the recipe that was ordered.
        workshop.Select("twist_rope");
        town.Run(1);
        Assert.Equal([Alerts.ErrorItemsMissingProperties], workshop.Alerts());
    }

    [Theory]
    [InlineData("mussels 3", "driftwood")]
    [InlineData("herring 1, mussels 1, driftwood 20", "herring")]
    public void A_kitchen_that_lacks_something_for_every_recipe_names_what_the_nearest_to_its_work_lacks(
        string stock, string lack)
    {
        using var town = Town.Start(drifters: 1, stock: stock);
        town.PlayAs("standard");
        var kitchen = town.Producer("kitchen");
        foreach (var recipe in new[] { "steam_mussels", "grill_herring", "cook_chowder" }) kitchen.KeepMaking(recipe);
        town.Run(1);
        List<Malfunction> told = [];
        kitchen.PopulateMalfunctions(told, PlaceableAlertProperties.AlertType.Minor);
        // One entry is expected although three orders are blocked: the kitchen reports a single
        // lack, not one for each recipe.
        Assert.Equal([new(Alerts.ErrorItemsMissingProperties, Town.Kind(lack))], told);
    }

    [Fact]
    public void A_full_export_stops_it_until_haulers_come()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 14");
        var workshop = town.Producer("workshop");
        // Locking the export keeps haulers from emptying it, so finished planks pile up in the
        // building.
        workshop.ExportResourceProvider!.Locked = true;
        workshop.Order("saw_planks", 7);
        town.RunUntil(() => workshop.Alerts().Contains(Alerts.ErrorExportStorageFullProperties), 250);
        town.Run(20);
        // The export is full at 10 planks, after five of the seven batches. The 20 seconds before
        // this check show that no sixth batch slips through.
        Assert.Equal(10, town.Total("planks"));

        workshop.ExportResourceProvider.Locked = false;
        // Once haulers may collect again, the last two batches are made without a new order: 7
        // times 2 is 14.
        town.RunUntil(() => town.Total("planks"), reaches: 14, 100);
        Assert.Empty(workshop.Alerts());
    }

    [Fact]
    public void Haulers_are_not_blamed_for_water_for_which_the_tanks_have_too_little_room()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 20");
        var boiler = town.Producer("salt_boiler");
        boiler.ExportResourceProvider!.Locked = true;
        boiler.Order("boil_water", 7);
        town.RunUntil(() => boiler.Alerts().Contains(Alerts.ErrorExportStorageFullProperties), 400);
        town.FillTanks();
        // The tanks get room for a single water, less than what waits in the boiler. The export is
        // still full, but the alert must now name the blocked stores instead.
        town.Heart.Inventory.RemoveItem(Town.Kind("water"));
        town.Run(1);
        Assert.Equal([Alerts.ErrorResourceProviderBlocked], boiler.Alerts());
    }

    [Fact]
    public void Ingredients_of_cancelled_batches_may_overfill_the_export_also_in_a_save()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 14");
        var workshop = town.Producer("workshop");
        workshop.ExportResourceProvider!.Locked = true;
        workshop.Order("saw_planks", 7);
        town.RunUntil(() => workshop.Alerts().Contains(Alerts.ErrorExportStorageFullProperties), 250);
        // Two batches of the seven are left when the export is full. Both must have their
        // ingredients before one is cancelled, or there would be nothing to give back.
        town.RunUntil(() => workshop.QueuedRecipes.TrueForAll(batch => batch.IsSupplied));
        workshop.CancelRecipe(0);
        // The 10 planks are joined by the 2 driftwood of the cancelled batch, which makes 12, more
        // than the 10 at which production stops. No time passes in between, so the goods move
        // within CancelRecipe.
        Assert.Equal(12, workshop.Buildable.Inventory.ReturnCount(SubInventoryType.Export));

        town.SaveAndLoad();
        Assert.Equal(12, town.Buildings("workshop")[0].Inventory.ReturnCount(SubInventoryType.Export));
    }

    [Theory]
    [InlineData("salt_boiler", "boil_water", "boil_salt")]
    [InlineData("water_press", "press_water", "press_salt")]
    public void Salt_is_made_though_no_tank_takes_the_water(string building, string water, string salt)
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 20");
        var boiler = town.Producer(building);
        if (boiler.Energy!.UsesElectricity) Town.Cable(boiler, town.Place("wind_turbine", (-7, 0), finished: true));
        // Without a limit on water, only the full tanks can hold production back, and the expected
        // alert is the one for blocked stores.
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("water"), ResourceManager.NoLimit);
        town.FillTanks();
        boiler.KeepMaking(water);
        // An empty queue together with the alert shows that the water order is really stuck before
        // salt is asked for.
        town.RunUntil(() => boiler.QueuedRecipes.Count == 0 && boiler.Alerts().Contains(Alerts.ErrorResourceProviderBlocked),
            600);

        boiler.Order(salt, 2);
        town.RunUntil(() => town.Stock("salt", town.Heart) >= 6, 300);
    }

    [Theory]
    [InlineData("workshop", "saw_planks", 1, "driftwood 2", "planks", 2)]
    [InlineData("kitchen", "steam_mussels", 1, "mussels 3, driftwood 1", "mussel_pot", 3)]
    [InlineData("kitchen", "steam_mussels", 2, "mussels 6, driftwood 1", "mussel_pot", 6)]
    public void A_batch_whose_hauler_was_called_off_with_the_load_orders_it_again(
        string kind, string recipe, int batches, string stock, string product, int amount)
    {
        using var town = Town.Start(drifters: 1, stock: stock);
        // The first word of the stock is the ingredient to watch: "mussels 3, driftwood 1" gives
        // "mussels".
        var ingredient = stock.Split(' ')[0];
        town.Producer(kind).Order(recipe, batches);
        var hauler = town.Drifters[0];
        town.RunUntil(() => hauler.Inventory.ReturnAllItems().Count(item => item.Properties.Name == ingredient) >= 2);
        // Unlike a lost piece, the load stays with the hauler. The stock covers just the ordered
        // batches, so they can only be finished if those same pieces are brought after all.
        hauler.Assignment!.Stop(ProjectFlags.Cancelled);
        town.RunUntil(() => town.Stock(product), reaches: amount, 300);
        Assert.Equal(0, town.Stock(ingredient));
    }

    [Fact]
    public void The_alert_of_missing_ingredients_goes_with_the_order()
    {
        using var town = Town.Start(drifters: 0);
        var workshop = town.Producer("workshop");
        var order = workshop.Order("twist_rope", 1);
        // No time has passed since the order, so placing it is enough to raise the alert. Taking
        // it back needs a short run before the alert is gone.
        Assert.Equal([Alerts.ErrorItemsMissingProperties], workshop.Alerts());
        order.DecreaseAmountToProduce(1);
        town.Run(0.2f);
        Assert.Empty(workshop.Alerts());
    }

    [Fact]
    public void The_night_keeps_what_is_done_of_a_batch()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 2, water 6, tinned_food 6");
        var workshop = town.Producer("workshop");
        // A batch of 600 seconds can't be finished before nightfall, so the night is sure to
        // interrupt it.
        Town.Override(workshop.Recipes[0].Properties, "_productionTime", 600f);
        workshop.Order("saw_planks", 1);
        town.RunUntil(() => !TimeManager.ReturnIsDayTime(), 400);
        town.Run(1);
        var batch = workshop.ProductionRecipe!;
        var done = batch.Progress;
        // At night the batch steps back from Producing to WaitingToProduce but keeps its progress.
        Assert.Equal(Stage.WaitingToProduce, batch.RecipeStage);
        Assert.InRange(done, 100, 450);

        town.RunUntil(() => workshop.IsProducing, 300);
        // The upper bound of one second shows that the batch neither went on during the night nor
        // started again from zero.
        Assert.InRange(batch.Progress, done, done + 1);
    }

    [Fact]
    public void A_save_keeps_the_queue_the_orders_and_the_batch_in_work()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6, old_net 2");
        var workshop = town.Producer("workshop");
        workshop.Order("saw_planks", 5);
        workshop.KeepMaking("twist_rope");
        workshop.IncreasePriority();
        town.RunUntil(() => workshop.ReturnProgressNormalized() >= 0.4f);
        var before = Describe(workshop);

        town.SaveAndLoad();
        // Loading builds the town anew, so the producer from before the save must not be used any
        // further.
        workshop = town.Buildings("workshop")[0].Get<Producer>()!;
        Assert.Equal(before, Describe(workshop));
        town.RunUntil(() => town.Total("planks"), reaches: 2, 10);
        // Five batches were ordered, but 6 driftwood allow only three, hence 6 planks.
        town.RunUntil(() => town.Stock("planks", town.Heart) == 6 && town.Stock("rope", town.Heart) == 2, 200);

        // Puts selection, priority, orders and queued batches into one text, so a single
        // comparison covers them. The tuples are cast to object to share one list with the plain
        // numbers.
        static string Describe(Producer producer) => string.Join(' ',
        [
            producer.SelectedRecipeIndex, producer.Priority.Score,
            .. producer.RecipeQueue.Select(recipe => (object)(recipe.Index, recipe.AmountToProduce)),
            .. producer.QueuedRecipes.Select(batch => (object)(batch.Recipe!.Index, batch.RecipeStage, batch.Progress)),
        ]);
    }

    [Fact]
    public void A_site_that_is_saved_gets_its_work_only_when_it_stands()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 10");
        town.Place("workshop", at: (8, 0));
        town.Run(10);
        town.SaveAndLoad();
        var workshop = town.Buildings("workshop")[0].Get<Producer>()!;
        // The workshop is still a building site after the load, so it must not have an import
        // project yet. The order given to it now has to wait until it is finished.
        Assert.Null(workshop.ImportProject);
        workshop.Order("saw_planks", 1);
        town.RunUntil(() => town.Total("planks"), reaches: 2, 200);
    }

    [Fact]
    public void Salvage_in_the_middle_of_work_loses_nothing()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 12");
        var workshop = town.Producer("workshop");
        workshop.Order("saw_planks", 6);
        town.RunUntil(() => workshop.IsProducing);
        workshop.Buildable.Salvage();
        // All 12 driftwood come back, those of the batch in work included, and the building itself
        // returns 8, which makes 20.
        town.RunUntil(() => !workshop.Exists() && town.Stock("driftwood") == 20, 300);
    }

    [Fact]
    public void A_recipe_unlocks_once_when_its_building_stands()
    {
        using var town = Town.Start(drifters: 0);
        var circuits = town.Producer("machine_shop").Recipe("solder_circuits");
        var events = town.Listen(GameEventType.UnlockableUnlocked);
        Assert.False(circuits.IsUnlocked());
        town.Place("laboratory", at: (-8, 0), finished: true);
        // Asking twice checks that a repeated question doesn't announce the unlocking again. The
        // listener was added before the laboratory was placed, so it would have caught both.
        Assert.True(circuits.IsUnlocked() && circuits.IsUnlocked());
        Assert.Single(events);
    }
}
