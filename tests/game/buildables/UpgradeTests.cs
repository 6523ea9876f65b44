/*
 * Checks that an upgrade fetches only what the old building lacks, survives interruption, and can
 * be cancelled without loss. The upgraded building is a new object of another kind, so tests wait
 * until Buildings finds it finished and then compare it with the old one. Delivered goods gather
 * in the Resources part of the old building's inventory until the work begins. Most tests use the
 * sheds and yards of TestBuildings, whose costs give the expected numbers.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class UpgradeTests
{
    static Town Start(int drifters, string stock) => Town.Start(drifters, stock, TestBuildings.Content);

    static ModuleProperties Floats => Assets.Get<ModuleProperties>("glass_floats");

    [Fact]
    public void An_upgrade_fetches_only_the_difference_and_keeps_modules_decorations_and_walkways()
    {
        using var town = Start(2, "planks 3, rope 1, glass 2");
        var yard = town.Place("yard", at: (8, 0), finished: true);
        var walkway = town.Walkway(yard, (11, 0), (17, 0), finished: true);
        var figurehead = yard.Get<DecorationSlots>()!
            .AddDecoration(Assets.Get<DecorationProperties>("figurehead"), default, 0, new[] { 0, 1, 3, 4 },
                instantFreeBuild: true)!;
        Assert.True(yard.Get<ModuleManager>()!.PlaceModule(Floats));
        town.Run(0.1f);

        yard.Upgrade();
        // No time has passed, yet the difference is already set aside: a plaza needs 4 planks and
        // the yard has 2, so 2 of the 3 in stock are taken, and the only rope as well.
        Assert.Equal((1, 0), (town.Stock("planks"), town.Stock("rope")));
        town.RunUntil(() => town.Buildings("plaza") is [{ BuildPhase: BuildPhase.Finished }]);

        var plaza = town.Buildings("plaza")[0];
        Assert.False(yard.Exists());
        Assert.True(plaza.HasActiveModule(Floats) && figurehead.Exists() && walkway.IsStartOrEndHookable(plaza));
        // The same decoration object must have moved over, not a copy of it.
        Assert.Equal([figurehead], plaza.Get<DecorationSlots>()!.Decorations);
        Assert.True(walkway.Construction.IsConnectedToTownheart());
        // One plank is in stock and four are in the plaza. The other ten are in the rest of what
        // stands in the town.
        Assert.Equal((1, 15), (town.Stock("planks"), town.Total("planks")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_upgrade_whose_haul_is_interrupted_after_a_delivery_goes_on(bool byLoading)
    {
        using var town = Start(1, "driftwood 2, planks 6");
        var shed = town.Place("shed", at: (7, 0), finished: true);
        shed.Upgrade();
        // The difference between shed and barn is 8 items, so at 5 the haul is broken off with
        // three still missing.
        town.RunUntil(() => shed.Inventory.ReturnCount(SubInventoryType.Resources, true), reaches: 5);
        Assert.True(shed.HasReservedUpgradeResources());
        if (byLoading) town.SaveAndLoad();
        else shed.StopAssignedProject();
        town.RunUntil(() => town.Buildings("barn") is [{ BuildPhase: BuildPhase.Finished }], 200);
        // The shed's 3 driftwood and the 2 fetched make 5. A delivery that was lost or fetched
        // twice would show here.
        Assert.Equal((5, 6), (town.Total("driftwood"), town.Total("planks")));
    }

    [Fact]
    public void An_upgrade_that_waits_for_its_store_to_empty_is_ordered_again_after_loading()
    {
        using var town = Start(1, "driftwood 2, planks 6");
        var shed = town.Place("shed", at: (7, 0), finished: true);
        // Eight scrap fill the shed to its capacity, and all of it must be carried out before the
        // upgrade can go on.
        town.Give("scrap 8", shed);
        shed.Upgrade();
        town.SaveAndLoad();
        Assert.Equal(BuildPhase.UpgradeShutdown, town.Buildings("shed").Single().BuildPhase);
        town.RunUntil(() => town.Buildings("barn") is [{ BuildPhase: BuildPhase.Finished }], 300);
        // The scrap must be moved, not destroyed with the old shed.
        Assert.Equal(8, town.Stock("scrap"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(7)]
    public void A_cancelled_upgrade_gives_everything_back_however_much_has_come(int delivered)
    {
        using var town = Start(1, "driftwood 2, planks 6");
        var shed = town.Place("shed", at: (7, 0), finished: true);
        shed.Upgrade();
        // With 0 this holds at once, before anything has come. With 7 one of the eight items is
        // still missing, so the upgrade can't have begun to build.
        town.RunUntil(() => shed.Inventory.ReturnCount(SubInventoryType.Resources, true) >= delivered);
        shed.CancelUpgrade();
        town.RunUntil(() => shed.BuildPhase == BuildPhase.Finished && town.Stock("planks") == 6 && town.Stock("driftwood") == 2);
        Assert.True(shed.Exists() && shed.CanUpgrade());
        // Returning to Finished after a cancelled upgrade must not count as building a second
        // shed.
        Assert.Equal(1, GameManager.GameStatsManager.GetBuildablesBuiltCount(shed.Properties));
    }

    [Fact]
    public void A_cancelled_upgrade_doesnt_wait_for_a_hauler_who_died_with_his_arms_full()
    {
        using var town = Start(2, "driftwood 2, planks 6");
        var shed = town.Place("shed", at: (7, 0), finished: true);
        shed.Upgrade();
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.Carried() > 0));
        shed.CancelUpgrade();
        // The phase changes at once, though a drifter still has goods in his arms.
        Assert.Equal(BuildPhase.UpgradeHaulFrom, shed.BuildPhase);
        town.Drifters.Find(drifter => drifter.Carried() > 0)!.KillAgent();
        town.RunUntil(() => shed.BuildPhase, reaches: BuildPhase.Finished, 60);
        // The survivor has to bring home what the dead hauler dropped, so the full stock is only
        // reached after the shed is finished.
        town.RunUntil(() => (town.Stock("driftwood"), town.Stock("planks")), reaches: (2, 6), 60);
    }

    [Fact]
    public void Cancelling_with_everything_delivered_does_not_complete_the_upgrade()
    {
        using var town = Start(0, "driftwood 2, planks 6");
        var shed = town.Place("shed", at: (7, 0), finished: true);
        shed.Upgrade();
        // There are no drifters, so the whole difference is put in by hand. Cancelling follows
        // before a frame can run, and must win over the complete delivery.
        foreach (var entry in shed.Properties.UpgradeResources)
            for (var i = 0; i < entry.Amount; i++) shed.Inventory.AddItem(new(entry.ItemProperties), SubInventoryType.Resources);
        shed.CancelUpgrade();
        Assert.Equal((true, BuildPhase.UpgradeHaulFrom), (shed.Exists(), shed.BuildPhase));
    }

    [Fact]
    public void An_upgraded_walkway_is_drawn_at_its_length_and_a_removed_one_ignores_upgrades()
    {
        using var town = Start(1, "driftwood 2, planks 2, rope 1");
        var yard = town.Place("yard", at: (8, 0), finished: true);
        // Nothing runs between this removal and the yard's upgrade, so the upgrade must not pass
        // the removed walkway on to the plaza.
        town.Walkway(yard, (8, 3), (8, 9), finished: true).Buildable.Remove();
        town.Walkway(town.Heart, (-5, 0), (-11, 0), finished: true, kind: "footbridge").Buildable.Upgrade();
        yard.Upgrade();
        town.RunUntil(() => town.Buildings("walkway_8").Count == 1 && !yard.Exists());
        // The walkway is 6 long and the new model is made for 8, so it is drawn at 6 / 8 = 0.75 of
        // its length.
        Assert.Equal(0.75f, town.Buildings("walkway_8")[0].SpawnedVisual.Transform.LocalScale.Z);
        // The removed walkway's pontoon has gone with it, and the upgraded one has kept its own
        // without getting another.
        Assert.Single(town.Community.WalkwayPontons);
    }

    [Fact]
    public void Each_upgrade_of_the_game_is_built_from_the_old_building_and_the_difference()
    {
        using var town = Town.Start(drifters: 3);
        foreach (var old in BuildableSettings.Current.Buildables.Where(kind => kind.Upgrade is not null))
        {
            var building = town.Place(old.AssetName, at: (5 + old.Depth, 0), finished: true);
            // The heart gets exactly the difference on top of an otherwise unrelated stock, so
            // that the check for 0 at the end finds leftovers.
            foreach (var cost in old.UpgradeResources)
                for (var i = 0; i < cost.Amount; i++) town.Heart.Inventory.AddItem(new(cost.ItemProperties));
            town.Run(0.1f);
            building.Name = "Old Faithful";
            // Name and selection belong to the old object, so the successor must take over both.
            Selector.Select(building.SceneObject, ObjectType.Buildable, playSelectionSound: false);
            building.Upgrade();
            town.RunUntil(() => town.Buildings(old.Upgrade!.AssetName) is [{ BuildPhase: BuildPhase.Finished }], 400);

            var successor = town.Buildings(old.Upgrade!.AssetName)[0];
            Assert.Equal("Old Faithful", successor.Name);
            Assert.Same(successor, Selector.ReturnSelectedObjectComponent<Buildable>());
            // Only houses are asked, and all three drifters must still live there.
            if (successor.TryReturnBuildableExtendable<House>(out var home)) Assert.Equal(3, home.InhabitantCount);
            Assert.Empty(successor.Inventory.ListItems(SubInventoryType.Resources));
            Assert.All(old.UpgradeResources, cost => Assert.Equal(0, town.Community.Inventory.ReturnCount(cost.ItemProperties)));
            // The successor makes way, because the next upgrade is placed on the same side of the
            // heart.
            successor.Remove();
            town.Run(1);
        }
    }

    [Fact]
    public void A_module_is_paid_by_weight_works_at_once_and_is_saved()
    {
        using var town = Start(0, "glass 11");
        var modules = town.Heart.Get<ModuleManager>()!;
        Assert.False(modules.PlaceModule(Assets.Get<ModuleProperties>("topsail")));
        Assert.True(modules.PlaceModule(Floats));
        town.Run(0.1f);
        Assert.False(modules.PlaceModule(Floats));
        town.SaveAndLoad();
        // Of 11 glass the floats cost 10, which leaves 1. They take 40% off the heart's weight of
        // 150, which makes 90.
        Assert.Equal((1, 90f), (town.Stock("glass"), town.Heart.ReturnWeight()));
        Assert.Contains("-40%", Floats.GetDescription());

        // With one of its ten glass gone the module stops working: the weight is 150 again, and
        // GetCost asks only for the missing one.
        town.Heart.Inventory.RemoveItem(Town.Kind("glass"), SubInventoryType.Modules);
        town.Run(0.1f);
        Assert.Equal((150f, 1), (town.Heart.ReturnWeight(), Floats.GetCost(town.Heart, true).Single().Amount));
    }
}
