/*
 * Plays out small towns in which energy is made by people on wheels, by wind, by sun and by burnt
 * charcoal, and checks who works, what is burnt and when production stops. Each test starts a Town
 * of its own, places finished buildings, cables them into one grid, drains or loads that grid, and
 * lets time pass with Run or RunUntil before it looks at the result. A load replaces the
 * buildings, so tests that save must look their building up again before they go on.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class EnergyGeneratorTests
{
    [Fact]
    public void A_drifter_walks_the_treadwheel_until_the_store_is_full_also_across_a_save_and_then_takes_other_work()
    {
        using var town = Town.Start(drifters: 1, stock: "planks 8, rope 3");
        // At a fill setting of 0 the heart's own capstan asks for nobody, so what the store gains
        // later must come from the wheel.
        town.Heart.Get<EnergyManualProducer>()!.SetEnergyFillPercentage(0);
        var wheel = town.Place("treadwheel", (7, 0), finished: true).Get<EnergyManualProducer>()!;
        Town.Cable(wheel, town.Heart);
        // Taking 200 leaves the store a little short, yet above the wheel's default setting: it
        // must stand idle for 20 seconds, and start only when the setting is raised to 0.98.
        town.HeartGrid.RequestStorageEnergy(200);
        town.Run(20);
        Assert.False(wheel.IsGenerating);

        wheel.SetEnergyFillPercentage(0.98f);
        // The save is taken while the store is still filling, so that the walk has to be resumed
        // after the load instead of begun by a new shortage.
        town.RunUntil(() => town.HeartGrid.ReturnStorageEnergy() > 4850);
        town.SaveAndLoad();
        wheel = town.Buildings("treadwheel")[0].Get<EnergyManualProducer>()!;
        town.RunUntil(() => wheel.IsGenerating, 5);
        // The only drifter is on the wheel, so this unfinished site can't be built until the full
        // store lets him go. It shows that he is free for other work again.
        var site = town.Place("treadwheel", (-7, 0));
        town.RunUntil(() => !wheel.IsGenerating);
        Assert.True(town.HeartGrid.IsFull);
        town.RunUntil(() => !site.IsInConstruction());
    }

    [Fact]
    public void A_wheel_waits_for_a_worker_only_while_its_energy_is_wanted()
    {
        // Without drifters nobody can take the job, which keeps the wheel in its waiting state for
        // as long as energy is wanted.
        using var town = Town.Start(drifters: 0);
        var wheel = town.Place("treadwheel", (7, 0), finished: true).Get<EnergyManualProducer>()!;
        Town.Cable(wheel, town.Heart);
        town.HeartGrid.RequestStorageEnergy(1000);
        town.Run(0.2f);
        Assert.Equal("Treadwheel", wheel.Buildable.GetTooltip(null!));
        // With 1000 missing the default setting is still met and the tooltip is the bare name. A
        // setting of 1 makes any shortage count, and the second line appears.
        wheel.SetEnergyFillPercentage(1);
        town.Run(0.2f);
        Assert.Equal("Treadwheel\nWaiting for a worker.", wheel.Buildable.GetTooltip(null!));
    }

    [Theory]
    [InlineData("EnergyManualProducerPersistentData.RechargeProject.PersistentIndex", -1)]
    [InlineData("ProjectTargetPersistentData.PersistentIndex", 0)]
    [InlineData("ProjectTargetPersistentData.PersistentIndex", 2)]
    public void Where_a_damaged_save_mistakes_the_work_at_a_wheel_each_still_gets_one_drifter(string member, int mistaken)
    {
        using var town = Town.Start(drifters: 3);
        var wheel = town.Place("treadwheel", (7, 0), finished: true).Get<EnergyManualProducer>()!;
        Town.Cable(wheel, town.Heart);
        town.Place("crate_stack", (-7, 0), finished: true);
        town.HeartGrid.RequestStorageEnergy(5000);
        town.RunUntil(() => wheel.IsGenerating);
        // The save is made while the wheel is being walked, then the named member is overwritten
        // with a wrong index. After loading it, the heart and the wheel must both find a worker
        // all the same.
        town.Load(new SaveMutator(town.Save()).With<int>(member, _ => mistaken));
        // Reading the log here sets aside what the load itself reported, so the last check sees
        // only complaints from the work that follows.
        town.TakeLog();
        Buildable[] wheels = [town.Heart, town.Buildings("treadwheel")[0]];
        town.RunUntil(() => Array.TrueForAll(wheels, one => one.Get<EnergyManualProducer>()!.IsGenerating));
        town.Run(5);
        Assert.Empty(town.TakeLog());
    }

    [Fact]
    public void Whoever_walks_the_capstan_all_day_gets_off_to_eat_and_drink()
    {
        using var town = Town.Start(drifters: 1, stock: "water 4, tinned_food 4", needs: true);
        town.HeartGrid.RequestStorageEnergy(5000);
        var needs = town.Drifters[0].Vitals;
        needs.Hunger.SetValue(45);
        needs.Thirst.SetValue(45);
        town.Run(120);
        // One water and one tin are gone from four each, so a single break was enough for both
        // needs. Taking the lower need below checks the two at once, and the last line that the
        // drifter went back to the capstan.
        Assert.Equal((3, 3), (town.Stock("water"), town.Stock("tinned_food")));
        Assert.True(Math.Min(needs.Hunger.Value, needs.Thirst.Value) > 60);
        Assert.True(town.Heart.Get<EnergyManualProducer>()!.IsGenerating);
    }

    [Fact]
    public void Set_to_all_of_the_charge_the_capstan_fills_the_heart_over_meals_and_a_night()
    {
        using var town = Town.Start(drifters: 1, stock: "water 20, tinned_food 20", needs: true);
        town.HeartGrid.RequestStorageEnergy(2000);
        town.Heart.Get<EnergyManualProducer>()!.SetEnergyFillPercentage(1);
        town.RunUntil(() => town.HeartGrid.IsFull, 1200);
        // Day 2 proves that the charging really ran through a night, and so survived the drifter's
        // absence.
        Assert.Equal(2, town.DayNumber);
    }

    [Fact]
    public void The_capstan_refills_an_empty_heart_and_a_switched_off_wheel_lets_its_drifter_go()
    {
        using var town = Town.Start(drifters: 2);
        var wheel = town.Place("treadwheel", (7, 0), finished: true).Get<EnergyManualProducer>()!;
        Town.Cable(wheel, town.Heart);
        town.HeartGrid.RequestStorageEnergy(5000);
        town.RunUntil(() => wheel.IsGenerating && town.Heart.Get<EnergyManualProducer>()!.IsGenerating);
        // The walker is kept now, because the wheel can't be relied on to name him once it is
        // switched off.
        var walker = wheel.GeneratingAgent!;
        wheel.Buildable.Deactivate();
        // No time passes between switching off and this check: production must drop at once, while
        // the drifter gets ten seconds to leave.
        Assert.Equal(0, wheel.Production);
        town.Run(10);
        Assert.NotEqual(Activity.ManualGenerating, walker.CurrentActivity);
        Assert.InRange(town.HeartGrid.ReturnStorageEnergy(), 25, 90);
    }

    [Fact]
    public void A_workshop_on_a_grid_that_makes_four_of_ten_works_at_that_share()
    {
        using var town = Town.Start(drifters: 1);
        var shop = town.Place("machine_shop", (8, 0), finished: true).Get<Producer>()!;
        // The demand is fixed at 10 against the turbine's 4, which gives an efficiency of 4 / 10 =
        // 0.4 with no store to make up the rest.
        Town.Override(shop.Properties, "EnergyCost", 10f);
        Town.Cable(shop, town.Place("wind_turbine", (-7, 0), finished: true));
        var recipe = shop.Recipes[0];
        town.Give(string.Join(',', recipe.Ingredients.Select(need => $"{((Asset)need.ItemProperties).Name} {need.Amount}")));
        shop.QueueRecipe(recipe);
        town.RunUntil(() => shop.IsProducing);
        // The half second lets the grid work out its share with the shop running, before the first
        // reading of the remaining time.
        town.Run(0.5f);

        var before = shop.ProductionRecipe!.RemainingTime;
        town.Run(10);
        var skill = town.Drifters[0].Attributes.ReturnAttributeModifier(recipe.Attribute);
        // Ten seconds at 0.4 are worth 4 seconds of work, times the drifter's skill: at a skill of
        // 1.5 the recipe would lose 6 seconds. The energy reading still shows the full demand of
        // 10, not the 4 received.
        Assert.Equal(4 * skill, before - shop.ProductionRecipe.RemainingTime, 0.1f);
        Assert.Equal(new("-10", true), EnergyReading.Of(shop.Energy!));
    }

    [Fact]
    public void The_mirror_stops_at_night_and_the_turbine_turns_on()
    {
        using var town = Town.Start(drifters: 1, stock: "water 9, tinned_food 9");
        var mirror = town.Place("sun_mirror", (8, 0), finished: true).Get<EnergyGenerator>()!;
        Town.Cable(mirror, town.Place("wind_turbine", (-7, 0), finished: true));
        town.Run(0.1f);
        // By day 9 is made, 4 by the turbine and 5 by the mirror. At night only the turbine's 4
        // remain.
        Assert.Equal(9, mirror.EnergyGrid!.ReturnEnergyProduction(), 0.01f);
        town.RunUntil(() => !TimeManager.ReturnIsDayTime(), 600);
        town.Run(0.1f);
        Assert.Equal(4, mirror.EnergyGrid.ReturnEnergyProduction(), 0.01f);
    }

    [Fact]
    public void The_dynamo_burns_a_charcoal_for_each_half_minute_and_goes_on_after_a_load()
    {
        using var town = Town.Start(drifters: 2, stock: "charcoal 14");
        var dynamo = Dynamo(town, out var battery);
        town.RunUntil(() => battery.EnergyAmount > 2300, 200);
        town.SaveAndLoad();
        dynamo = town.Buildings("generator")[0].Get<EnergyItemProducer>()!;
        town.RunUntil(() => dynamo.EnergyGrid!.IsFull, 100);
        // Half a minute more with a full battery would burn another piece if the dynamo didn't
        // stop.
        town.Run(30);
        Assert.False(dynamo.IsGenerating);
        // Six of the 14 pieces are burnt, and the dynamo accounts for the other 8 as fuel or as
        // ordered. The timer near 20 shows that the last piece is kept partly burnt while the
        // dynamo rests.
        Assert.Equal((8, 8), (town.Total("charcoal"), dynamo.FuelCount + dynamo.ProjectCount));
        Assert.Equal(20, dynamo.BurnTimer, 1f);
    }

    [Fact]
    public void A_dynamo_that_is_salvaged_stops_at_once_and_its_fuel_goes_home()
    {
        using var town = Town.Start(drifters: 2, stock: "charcoal 10");
        var dynamo = Dynamo(town, out var battery);
        town.RunUntil(() => dynamo.IsGenerating);
        dynamo.Buildable.Salvage();
        // Read straight after the order to salvage, so any energy made during the dismantling
        // would show up as a difference. All 10 pieces must return, even though burning had begun.
        var stored = battery.EnergyAmount;
        town.RunUntil(() => !dynamo.Exists(), 400);
        Assert.Equal((stored, 10), (battery.EnergyAmount, town.Total("charcoal")));
    }

    [Fact]
    public void A_dynamo_orders_again_what_dropped_out_and_never_starts_without_a_store()
    {
        using var town = Town.Start(drifters: 1, stock: "charcoal 10");
        var dynamo = town.Place("generator", (8, 0), finished: true).Get<EnergyItemProducer>()!;
        // Counting starts catches even one that ends between two looks at IsGenerating.
        var starts = 0;
        dynamo.OnStartGenerating.Add(() => starts++);
        TestLoad.On(dynamo.Buildable, 5);
        Assert.Equal(10, dynamo.ProjectCount);
        town.Run(0.1f);
        Assert.DoesNotContain(BuildableSettings.Current.ErrorNoFirewoodProperties, dynamo.Alerts());
        Assert.Equal(BuildableSettings.Current.StatusWaitingForResourcesProperties, dynamo.Buildable.Status);
        // Emptying the order stands for items that drop out on the way. The dynamo must order anew
        // until it holds 10, and then be idle, not running, as its grid has no store.
        dynamo.ImportProject!.RemoveAllGeneralItems();
        town.RunUntil(() => dynamo.FuelCount, reaches: 10, 200);
        town.Run(0.1f);
        Assert.Equal((0, BuildableSettings.Current.StatusIdleProperties), (starts, dynamo.Buildable.Status));
    }

    [Fact]
    public void On_a_grid_without_a_store_the_treadwheel_does_not_wait_for_a_dynamo_that_never_starts()
    {
        using var town = Town.Start(drifters: 1);
        var dynamo = town.Place("generator", (8, 0), finished: true);
        var wheel = town.Place("treadwheel", (-7, 0), finished: true).Get<EnergyManualProducer>()!;
        Town.Cable(dynamo, wheel);
        TestLoad.On(dynamo, 5);
        // The town has no stock, so the dynamo is handed its charcoal directly. Even with fuel at
        // hand it must not keep the wheel from serving the load of 5.
        dynamo.Inventory.AddItem(new(Town.Kind("charcoal")), SubInventoryType.Export);
        town.RunUntil(() => wheel.IsGenerating);
    }

    /// <summary>
    /// Sets up a dynamo cabled to a battery away from the heart, so the battery's charge shows what
    /// the dynamo makes. Both references hold only until the next load.
    /// </summary>
    static EnergyItemProducer Dynamo(Town town, out EnergyStorage battery)
    {
        var dynamo = town.Place("generator", (8, 0), finished: true).Get<EnergyItemProducer>()!;
        battery = town.Place("battery_bank", (-7, 0), finished: true).Get<EnergyStorage>()!;
        Town.Cable(dynamo, battery);
        return dynamo;
    }
}
