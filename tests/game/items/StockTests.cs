using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The town's stock as a whole: reserving from it, offering to it, and limiting it.</summary>
public class StockTests
{
    /// <summary>Makes planks by two recipes, of which the last is locked, and tar by a locked one.</summary>
    public const string Sawmill = """
        ProductionRecipeProperties saw: { producedItems: [planks 2] }
        ProductionRecipeProperties split: { producedItems: [planks 1], requiresUnlock: true, localizedName: Item_Planks }
        ProductionRecipeProperties boil: { producedItems: [tar 1], requiresUnlock: true, localizedName: Item_Tar }
        ProductionProperties sawmill: { recipes: [saw, split, boil], exportCapacity: 4, productionProject: craft }
        BuildableProperties sawmill: { name: Item_Planks, category: works, width: 2, depth: 2, prefab: sawmill }
        Template sawmill:
          base: building
          Buildable: { properties: sawmill }
          at /Buoyant/Visual: { ModelView: { model: crate_stack } }
          Producer: { properties: sawmill }
        """;

    static ItemProperties Planks => Town.Kind("planks");

    static ResourceManager Limits => GameManager.ResourceManager!;

    [Theory]
    [InlineData("planks 4", "planks 3", "planks 1")]
    [InlineData("planks 4, rope 2", "planks 3, rope 1", "planks 1, rope 1")]
    public void The_nearest_store_gives_first(string wanted, string fromNear, string fromFar)
    {
        using var town = Town.Start(drifters: 0, stock: "planks 5, rope 5");
        var near = town.Place("crate_stack", at: (7, 0), finished: true);
        var site = town.Place("crate_stack", at: (11, 0), finished: true);
        town.Give("planks 3, rope 1", near);

        var reserved = ResourceManager.ReserveClosestItems(site.Inventory, Town.Items(wanted));
        Assert.Equal((fromNear, fromFar), (From(near), From(town.Heart)));
        reserved.ForEach(item => item.CancelReservation());

        string From(Buildable store) => string.Join(", ", reserved.Where(item => item.Inventory == store.Inventory)
            .CountBy(item => item.Properties).Select(count => $"{count.Key} {count.Value}"));
    }

    [Theory]
    [InlineData("planks 4")]
    [InlineData("planks 3, rope 2")]
    public void A_reservation_that_falls_short_keeps_nothing(string wanted)
    {
        using var town = Town.Start(drifters: 0, stock: "planks 3, rope 1");
        Assert.False(town.Community.Inventory.TryReturnReserveClosestItems(town.Heart.Inventory, Town.Items(wanted), out _));
        Assert.Equal((3, 1), (town.Stock("planks"), town.Stock("rope")));
    }

    [Fact]
    public void Whoever_hears_that_the_stock_changed_already_counts_a_new_kind()
    {
        using var town = Town.Start(drifters: 0);
        town.Game.Step();
        var counts = new List<int>();
        town.Community.Inventory.InventoryUpdatedEvent.Add(() => counts.Add(town.Stock("rope")));
        town.Heart.Inventory.AddItem(new(Town.Kind("rope")));
        town.Run(1);
        Assert.Equal([1], counts);
    }

    [Fact]
    public void The_strip_of_all_goods_hears_of_what_a_swimmer_has_just_picked_up()
    {
        using var town = Town.Start(drifters: 2);
        town.Float("driftwood 6", (-30, 0));
        town.Mark((-30, 0));
        var shown = 0;
        town.Community.Inventory.InventoryUpdatedEvent.Add(() => shown = Count());
        for (var i = 0; i < 1200 && town.Stock("driftwood") < 4; i++)
        {
            town.Run(0.1f);
            Assert.Equal(Count(), shown);
        }
        Assert.True(town.Stock("driftwood") >= 4);

        int Count() => town.Community.Inventory.ReturnStorageCount(SubInventoryType.Storage).CountedItems
            .Sum(counted => counted.ReturnCount(InventoryAuditor.CountType.All));
    }

    [Fact]
    public void Goods_that_no_store_takes_raise_an_alert_after_a_while_and_end_it_when_one_does()
    {
        using var town = Town.Start(drifters: 0, content: Sawmill);
        var mill = town.Place("sawmill", at: (7, 0), finished: true);
        var (filter, settings) = (town.Heart.Get<Storage>()!.Filter, BuildableSettings.Current);
        Town.Override(settings, "ItemBlockedMalFunctionDelay", 5f);
        filter.RemoveAcceptedItem(Planks);
        mill.Inventory.ExportItem(new(Planks));

        town.Run(4.5f);
        Assert.False(HasAlert());
        town.RunUntil(HasAlert, maxSeconds: 2);
        filter.AddAcceptedItem(Planks);
        town.RunUntil(() => !HasAlert(), maxSeconds: 1);

        bool HasAlert() => mill.Alerts().Contains(settings.ErrorResourceProviderBlocked);
    }

    [Theory]
    [InlineData(true, "Stock_TanksFull")]
    [InlineData(false, "Stock_NotAccepted")]
    public void Water_that_every_tank_refuses_is_not_put_down_to_full_ones(bool isAccepted, string reason)
    {
        using var town = Town.Start(drifters: 0);
        var (boiler, water) = (town.Place("salt_boiler", at: (7, 0), finished: true), Town.Kind("water"));
        if (isAccepted) town.FillTanks();
        else town.Heart.Get<Storage>()!.Filter.RemoveAcceptedItem(water);
        boiler.Inventory.ExportItem(new(water));
        town.Run(BuildableSettings.Current.ItemBlockedMalFunctionDelay + 1);
        Assert.Contains(Texts.Get(reason), boiler.GetTooltip(null!));
    }

    [Fact]
    public void Salt_that_finds_no_room_doesnt_hide_what_the_thirsty_lack()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 12, water 30", needs: true);
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        var boiler = town.Producer("salt_boiler");
        boiler.KeepMaking("boil_water");
        boiler.KeepMaking("boil_salt");
        town.RunUntil(() => boiler.QueuedRecipes.Count, reaches: boiler.MaximumQueuedRecipes);
        town.Give($"scrap {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        town.RunUntil(() => boiler.Alerts() is [{ Name: "no_room_in_stores" }], 300);
        for (var logs = town.Stock("driftwood"); logs > 0; logs--)
        {
            IInventoryView.ThrowAway(town.Community.Inventory.ReturnItem(Town.Kind("driftwood")));
            town.Give("scrap 1");
        }
        while (town.Community.Inventory.ReturnItem(Town.Kind("water"), SubInventoryType.Liquid) is { } drink)
            IInventoryView.ThrowAway(drink);
        town.Run(60);
        Assert.Equal(["ingredients_missing", "no_room_in_stores"], boiler.Alerts().Select(alert => alert.Name));
    }

    [Fact]
    public void A_boiler_that_the_limits_hold_up_names_the_water_that_the_thirsty_lack_before_its_salt()
    {
        using var town = Town.Start(drifters: 1);
        town.PlayAs("relaxed");
        var boiler = town.Producer("salt_boiler");
        foreach (var kind in (string[])["salt", "water"]) Limits.UpdateResourceLimit(Town.Kind(kind), 0);
        boiler.KeepMaking("boil_water");
        boiler.KeepMaking("boil_salt");
        town.Run(1);
        Assert.Contains(Town.Kind("water").LocalizedName, boiler.Buildable.GetTooltip(null!));
    }

    [Fact]
    public void Planks_that_find_no_room_come_before_what_other_orders_lack()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 30").Aboard();
        var workshop = town.Producer("workshop");
        workshop.Order("twist_rope", 1);
        workshop.KeepMaking("saw_planks");
        town.RunUntil(HasNoRoom, 300);
        town.Run(30);
        Assert.True(HasNoRoom());

        bool HasNoRoom()
        {
            town.Give($"scrap {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
            return workshop.Alerts() is [{ Name: "no_room_in_stores" }];
        }
    }

    [Fact]
    public void A_boiler_that_waits_for_room_in_the_tanks_says_so_quietly()
    {
        using var town = Town.Start(drifters: 0);
        var boiler = town.Place("salt_boiler", at: (7, 0), finished: true);
        var water = Town.Kind("water");
        town.FillTanks();
        for (var i = 0; i < 3; i++) boiler.Inventory.ExportItem(new(water));
        town.Run(BuildableSettings.Current.ItemBlockedMalFunctionDelay + 1);
        Assert.Equal([BuildableSettings.Current.ErrorResourceProviderBlocked], boiler.Alerts());
        Assert.Empty(boiler.GetAllInChildren<WorldIcon>());
    }

    [Fact]
    public void A_boiler_that_full_tanks_hold_up_gives_no_other_reason_after_a_load()
    {
        using var town = Town.Start(drifters: 0);
        var boiler = town.Producer("salt_boiler");
        town.FillTanks();
        for (var i = 0; i < boiler.Properties.ExportCapacity; i++) boiler.Buildable.Inventory.ExportItem(new(Town.Kind("water")));
        boiler.Buildable.Inventory.AddItem(new(Town.Kind("driftwood")), SubInventoryType.Import);
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("water"), ResourceManager.NoLimit);
        boiler.Order("boil_water", 1);
        town.Run(BuildableSettings.Current.ItemBlockedMalFunctionDelay + 1);
        Assert.Equal(["no_room_in_stores"], boiler.Alerts().Select(alert => alert.Name));

        town.SaveAndLoad();
        town.Run(0.2f);
        var loaded = town.Buildings("salt_boiler")[0].Get<Producer>()!;
        Assert.Equal(["no_room_in_stores"], loaded.Alerts().Select(alert => alert.Name));
    }

    [Fact]
    public void What_a_hauler_carries_to_a_store_stays_in_the_count_of_all_that_the_town_has()
    {
        using var town = Town.Start(drifters: 1);
        var (workshop, rope) = (town.Place("workshop", at: (14, 0), finished: true), Town.Kind("rope"));
        for (var i = 0; i < 4; i++) workshop.Inventory.ExportItem(new(rope));
        var counts = new HashSet<int>();
        town.RunUntil(() =>
        {
            town.Community.Inventory.ReturnStorageCount(SubInventoryType.Storage).TryReturnCountedItem(rope, out var counted);
            counts.Add(counted!.ReturnCount(InventoryAuditor.CountType.All));
            return town.Stock("rope", town.Heart) == 4;
        });
        Assert.Equal([4], counts);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_boiler_that_winds_down_is_emptied_first_when_room_comes_in_the_tanks(bool salvage)
    {
        using var town = Town.Start(drifters: 1, stock: "fittings 12, coil 4, canvas 8, plating 4");
        var water = Town.Kind("water");
        Buildable[] boilers = [.. new[] { -7, 7 }.Select(x => town.Place("salt_boiler", at: (x, 0), finished: true))];
        town.FillTanks();
        foreach (var boiler in boilers)
            for (var i = 0; i < 6; i++) boiler.Inventory.ExportItem(new(water));
        if (salvage) boilers[0].Salvage();
        else boilers[0].Upgrade();
        Assert.True(boilers[0].BuildPhase.IsWindingDown());

        for (var i = 0; i < 6; i++)
        {
            town.Heart.Inventory.RemoveItem(water, SubInventoryType.Liquid);
            town.RunUntil(() => !town.Community.Inventory.FitsItem(water), 60);
        }
        town.RunUntil(() => !boilers[0].Exists() || !boilers[0].BuildPhase.IsWindingDown(), 30);
        Assert.Equal(6, boilers[1].Inventory.ReturnCount(water, SubInventoryType.Export));
    }

    [Fact]
    public void A_provider_that_is_withdrawn_while_the_game_loads_stays_out()
    {
        using var town = Town.Start(drifters: 0, content: Sawmill);
        town.Place("sawmill", at: (7, 0), finished: true).Inventory.ExportItem(new(Planks));
        var wasWithdrawn = false;
        FinalUpdate.Register(() =>
        {
            if (!LoadingScreen.IsLoading || Community.PlayerCommunity?.Producers is not [var mill]) return;
            if (mill.ExportResourceProvider is not { RegisteredCommunity: null } waiting) return;
            waiting.Unregister();
            wasWithdrawn = true;
        });
        town.SaveAndLoad();
        Assert.True(wasWithdrawn);
        Assert.Equal((0, 1), (town.Stock("planks"), town.Total("planks")));
    }

    [Fact]
    public void A_limit_counts_the_stock_and_what_is_being_made()
    {
        using var town = Town.Start(drifters: 0, stock: "planks 7", content: Sawmill);
        town.Place("sawmill", at: (7, 0), finished: true).Get<Producer>()!.IncreaseSelectedRecipeAmountToProduce();
        Limits.UpdateResourceLimit(Planks, 10);
        Assert.Equal((false, true), (Limits.IsProductionLimitReached(Planks, 1), Limits.IsProductionLimitReached(Planks, 2)));

        town.Heart.Inventory.RemoveItem(Planks);
        Assert.False(Limits.IsProductionLimitReached(Planks, 2));
        Limits.UpdateResourceLimit(Planks, -1);
        Assert.False(Limits.IsProductionLimitReached(Planks, 1000));
    }

    [Fact]
    public void Whoever_throws_one_overboard_makes_room_for_another_below_the_limit()
    {
        using var town = Town.Start(drifters: 0, stock: "planks 5", content: Sawmill);
        town.Place("sawmill", at: (7, 0), finished: true);
        Limits.UpdateResourceLimit(Planks, 5);
        Assert.Equal((true, false), (Limits.IsProductionLimitReached(Planks), Limits.FitsItem(Planks)));
        IInventoryView.ThrowAway(town.Heart.Inventory.ReturnItem(Planks));
        Assert.True(Limits.FitsItem(Planks));
    }

    [Fact]
    public void The_limits_from_the_start_leave_room_for_the_dearest_building_and_a_batch_begun_just_below_it()
    {
        using var town = Town.Start(drifters: 0);
        foreach (var building in Assets.All<BuildableProperties>())
            foreach (var cost in building.RequiredResources)
            {
                Limits.AddResourceLimit(cost.ItemProperties);
                var least = cost.Amount + 2;
                Assert.True(Limits.ReturnResourceLimit(cost.ItemProperties) >= least, $"{building} takes {cost.ItemProperties}");
            }
    }

    [Fact]
    public void The_usual_limit_on_water_holds_only_once_there_is_enough_for_everybody()
    {
        using var town = Town.Start(drifters: 14, stock: "water 30");
        town.PlayAs("relaxed");
        var water = Town.Kind("water");
        Limits.AddResourceLimit(water);
        Assert.False(Limits.IsProductionLimitReached(water));
        Limits.UpdateResourceLimit(water, 29);
        Assert.True(Limits.IsProductionLimitReached(water));

        Limits.UpdateResourceLimit(water, 31);
        var tank = town.Place("water_tank", at: (9, 0), finished: true);
        town.Give("water 19, murky_water 9", tank);
        town.Run(1);
        Assert.Equal((false, true), (Limits.IsProductionLimitReached(water, 4), Limits.IsProductionLimitReached(water, 5)));
    }

    [Theory]
    [InlineData("driftwood 2, water 30, herring 2", "salt_boiler", "boil_water", false)]
    [InlineData("driftwood 3, water 30, herring 2", "salt_boiler", "boil_water", true)]
    [InlineData("driftwood 1, water 30, herring 1", "salt_boiler", "boil_water", true)]
    [InlineData("driftwood 1, water 30, herring 2, tinned_food 30", "salt_boiler", "boil_water", true)]
    [InlineData("driftwood 2, mussel_pot 20, grilled_fish 20, herring 2", "kitchen", "grill_herring", false)]
    public void The_last_logs_are_for_the_stoves_that_could_make_whichever_of_food_and_drink_reaches_less_far(
        string stock, string stove, string recipe, bool burns)
    {
        using var town = Town.Start(drifters: 10, stock, needs: true);
        town.PlayAs("standard");
        for (var stoves = 0; stoves < 2; stoves++)
        {
            town.Producer("salt_boiler").Recipe("boil_water").SetAmountToProduce(1);
            town.Producer("kitchen").Recipe("grill_herring").SetAmountToProduce(1);
        }
        var producer = town.Producer(stove);
        var order = producer.KeepMaking(recipe);
        Assert.Equal(burns, producer.QueuedRecipes.Count > 0);

        // Whoever wants a number gets it.
        order.DisableContinuous();
        producer.IncreaseSelectedRecipeAmountToProduce();
        Assert.NotEmpty(producer.QueuedRecipes);
    }

    [Fact]
    public void The_last_log_also_waits_for_a_boiler_whose_fire_is_out()
    {
        using var town = Town.Start(drifters: 10, stock: "driftwood 1, tinned_food 30, herring 2", needs: true);
        town.PlayAs("standard");
        var (boiler, kitchen) = (town.Producer("salt_boiler"), town.Producer("kitchen"));
        boiler.Order("boil_water", 1);
        // Its batch stays, and its fuel is free again.
        boiler.Buildable.Deactivate();
        boiler.Buildable.Activate();
        kitchen.KeepMaking("grill_herring");
        Assert.Empty(kitchen.QueuedRecipes);
    }

    // Each save drops the limits of what can't be made yet.
    [Fact]
    public void What_a_town_learns_to_make_after_a_save_has_the_usual_limit_too()
    {
        using var town = Town.Start(drifters: 0);
        town.Place("kitchen", at: (7, 0), finished: true);
        town.Save();
        town.Place("field", at: (-8, 0), finished: true);
        Assert.Equal(ItemSettings.Current.DefaultProductionLimit, Limits.ReturnResourceLimit(Town.Kind("chowder")));
        town.SaveAndLoad();
        Assert.Equal(ItemSettings.Current.DefaultProductionLimit, Limits.ReturnResourceLimit(Town.Kind("chowder")));
    }

    [Fact]
    public void A_limit_of_nothing_holds_after_loading_and_only_kinds_that_cannot_be_made_lose_theirs()
    {
        using var town = Town.Start(drifters: 0, content: Sawmill);
        town.Place("sawmill", at: (7, 0), finished: true);
        Limits.UpdateResourceLimit(Planks, 0);
        Limits.UpdateResourceLimit(Town.Kind("tar"), 0);
        Assert.Equal([Planks], Limits.ReturnResourceLimits().Keys);
        Assert.True(Limits.FitsItem(Town.Kind("tar")));

        town.SaveAndLoad();
        Assert.True(Limits.IsProductionLimitReached(Planks, 1));
        Assert.False(Limits.FitsItem(Planks));
    }
}
