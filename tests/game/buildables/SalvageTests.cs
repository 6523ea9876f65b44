/*
 * Follows salvages from the order to the last item carried home, and cancels them at various
 * points on the way. A salvage passes through SalvageShutdown, Deconstructing and HaulFrom, and
 * the tests use RunUntil to stop in the phase they are about. Stock is compared with Total to tell
 * goods lying in stores from materials still bound in buildings. After SaveAndLoad a building has
 * to be looked up again by its kind.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class SalvageTests
{
    [Fact]
    public void A_full_store_is_emptied_first_and_everything_comes_home()
    {
        using var town = Town.Start(drifters: 3);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        town.Give("planks 20, rope 10", store);

        store.Salvage();
        town.RunUntil(() => store.BuildPhase, reaches: BuildPhase.Deconstructing, 300);
        // Dismantling may begin only once the store is empty, so at that moment no goods are left
        // in it and its health is still full.
        Assert.Equal((0, 1f), (town.Stock("planks", store) + town.Stock("rope", store), store.Health));
        // The store's disappearance alone isn't enough, as its six driftwood must also have
        // arrived in a store.
        town.RunUntil(() => !store.Exists() && town.Stock("driftwood") == 6, 300);

        Assert.Equal((20, 10), (town.Stock("planks", town.Heart), town.Stock("rope", town.Heart)));
        // A link left behind would keep the heart tied to a building that is gone.
        Assert.Empty(town.Heart.Get<Construction>()!.NeighbourConstructions);
    }

    [Theory]
    [InlineData("crate_stack", "rope", "Rope")]
    [InlineData("water_tank", "water", "Fresh water")]
    [InlineData("salt_boiler", "water", "Fresh water")]
    public void The_goods_that_keep_a_building_from_being_taken_down_are_named_in_its_tip(
        string building, string goods, string name)
    {
        using var town = Town.Start(drifters: 0);
        var doomed = town.Place(building, at: (7, 0), finished: true);
        // The heart refuses the goods, so they have nowhere to go and hold up the salvage.
        town.Heart.Inventory.Storage!.Filter.RemoveAcceptedItem(Town.Kind(goods));
        // A building with a Storage is given two of the goods there. The others have none, so one
        // item is put up for export from their own inventory.
        if (doomed.Get<Storage>().Exists()) town.Give($"{goods} 2", doomed);
        else doomed.Inventory.ExportItem(new(Town.Kind(goods)));
        doomed.Salvage();
        // The sign appears only after the delay, so the wait goes a little beyond it.
        town.Run(BuildableSettings.Current.ItemBlockedMalFunctionDelay + 1);

        Assert.Equal([BuildableSettings.Current.ErrorResourceProviderBlocked], doomed.Alerts());
        Assert.Contains(name, doomed.GetTooltip(null!));
    }

    [Fact]
    public void The_sign_that_no_store_takes_a_buildings_materials_stays_while_that_is_so()
    {
        using var town = Town.Start(drifters: 1);
        // Its fuel and its materials are offered apart.
        var dynamo = town.Place("generator", at: (7, 0), finished: true);
        var heart = town.Heart.Get<Storage>()!.Filter;
        // Taking away all the filter's own tags leaves the heart accepting nothing by tag, so the
        // dynamo's materials find no store.
        heart.RemoveAcceptedTags(heart.Tags);
        dynamo.Salvage();
        town.RunUntil(() => dynamo.BuildPhase, reaches: BuildPhase.HaulFrom);
        town.Run(BuildableSettings.Current.ItemBlockedMalFunctionDelay + 1);
        // Looks at ten frames in a row, because two separate offers could set and clear the sign
        // in turn, and a single look might miss that.
        for (var frame = 0; frame < 10; frame++, town.Game.Step())
            Assert.Equal([BuildableSettings.Current.ErrorResourceProviderBlocked], dynamo.Alerts());
    }

    [Fact]
    public void The_order_to_take_something_down_names_what_there_is_to_get_back()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 6");
        string Returns(Buildable building) => TextManager.ReplaceVariables("%SALVAGERETURNS%", building);
        // No drifter works here, so the driftwood in stock never reaches the site and there is
        // nothing to get back. The finished stack below holds its six.
        Assert.Equal(". Nothing has been brought to it yet.", Returns(town.Place("crate_stack", at: (7, 0))));
        Assert.Equal(" and get back: 6 x Driftwood", Returns(town.Place("crate_stack", at: (-7, 0), finished: true)));
    }

    [Theory]
    [InlineData(BuildPhase.SalvageShutdown, false)]
    [InlineData(BuildPhase.SalvageShutdown, true)]
    [InlineData(BuildPhase.Deconstructing, false)]
    [InlineData(BuildPhase.Deconstructing, true)]
    [InlineData(BuildPhase.HaulFrom, false)]
    [InlineData(BuildPhase.HaulFrom, true)]
    public void A_store_whose_salvage_is_cancelled_half_way_works_again(BuildPhase when, bool afterLoading)
    {
        using var town = Town.Start(drifters: 1);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        town.Give("planks 12", store);
        store.Salvage();
        town.RunUntil(() => store.BuildPhase, reaches: when, 300);
        // The earlier phases get time to progress. HaulFrom gets only a moment, or the drifter
        // could carry everything off and the store would be gone.
        town.Run(when == BuildPhase.HaulFrom ? 0.2f : 12);
        if (afterLoading) town.SaveAndLoad();
        store = town.Buildings("crate_stack").Single();
        // Makes sure that the phase has neither passed nor been lost in loading, else the
        // cancelling below would test something else.
        Assert.Equal(when, store.BuildPhase);

        store.CancelDeconstruction();

        town.RunUntil(() => store.BuildPhase, reaches: BuildPhase.Finished, 200);
        town.Run(20);
        Assert.True(store.Get<Storage>()!.IsEnabled());
        // The 12 planks are still in stock, and the six driftwood are built into the store again:
        // none lies loose, yet the total is 6.
        Assert.Equal((12, 0, 6), (town.Stock("planks"), town.Stock("driftwood"), town.Total("driftwood")));
        // Putting the store together again must not count as building another.
        Assert.Equal(1, GameManager.GameStatsManager.GetBuildablesBuiltCount(store.Properties));
    }

    [Fact]
    public void Only_what_was_worked_on_is_heard_to_be_finished()
    {
        using var town = Town.Start(drifters: 1);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        bool IsHeard() => Sounds.Playing.Any(sound => sound.Event == store.Properties.TonalEventReference_FinishBuilding);
        // Placing the finished store may itself play this sound, so it has to die away before the
        // test can listen for a new one.
        town.RunUntil(() => !IsHeard(), 10);

        store.Salvage();
        // No frame runs between order and cancelling, so no work is undone and the store is
        // finished again at once, in silence.
        store.CancelDeconstruction();
        Assert.Equal((BuildPhase.Finished, false), (store.BuildPhase, IsHeard()));

        store.Salvage();
        // Health below 1 shows that a drifter has begun to take the store apart, so there is work
        // to finish after the cancelling.
        town.RunUntil(() => store.Health < 1, 60);
        store.CancelDeconstruction();
        town.RunUntil(() => store.BuildPhase, reaches: BuildPhase.Finished, 60);
        Assert.True(IsHeard());
    }

    [Fact]
    public void A_store_that_an_older_save_knows_half_taken_down_isnt_built_a_second_time()
    {
        using var town = Town.Start(drifters: 1);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        store.Salvage();
        town.RunUntil(() => store.Health < 1, 60);
        // Saves of 0.7 have neither.
        store.RestorePhase(store.BuildPhase, wasBuilt: false);
        // The version is changed before saving, so that loading meets a save which claims the
        // lower version and has no mark that the store was ever built. The count of 1 at the end
        // shows that it is still known as built.
        ApplicationSettings.Instance!.Version = new() { Minor = 7 };
        town.SaveAndLoad();

        store = town.Buildings("crate_stack").Single();
        store.CancelDeconstruction();
        town.RunUntil(() => store.BuildPhase, reaches: BuildPhase.Finished, 60);
        Assert.Equal(1, GameManager.GameStatsManager.GetBuildablesBuiltCount(store.Properties));
    }

    [Theory]
    [InlineData(BuildPhase.Deconstructing)]
    [InlineData(BuildPhase.HaulFrom)]
    public void A_module_outlasts_a_cancelled_salvage_and_comes_home_from_a_completed_one(BuildPhase cancelledIn)
    {
        using var town = Town.Start(drifters: 1, stock: "glass 10");
        var (field, floats) = (town.Place("field", at: (8, 0), finished: true), Assets.Get<ModuleProperties>("glass_floats"));
        Assert.True(field.Get<ModuleManager>()!.PlaceModule(floats));
        field.Salvage();
        // Requires lost health as well as the phase, so the salvage has really begun when it is
        // cancelled.
        town.RunUntil(() => field.BuildPhase == cancelledIn && field.Health < 1, 400);
        field.CancelDeconstruction();
        town.RunUntil(() => !field.IsInConstruction(), 400);
        Assert.True(field.HasActiveModule(floats));

        field.Salvage();
        town.RunUntil(() => field.BuildPhase, reaches: BuildPhase.HaulFrom, 400);
        town.SaveAndLoad();
        // Ten glass in stock means that the module's share has come back too, even though the town
        // was loaded during the haul.
        town.RunUntil(() => town.Buildings("field").Count == 0 && town.Stock("glass") == 10, 400);
    }

    [Fact]
    public void A_site_is_salvaged_only_when_the_materials_on_their_way_have_come()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6");
        var site = town.Place("crate_stack", at: (7, 0));
        // Gives the drifter time to set out, so that driftwood is on its way when the salvage is
        // ordered.
        town.Run(3);
        site.Salvage();
        Assert.True(site.CanBeDeconstructed(out var button));
        // The order is only noted: the phase stays HaulTo, while the button already offers to
        // cancel the salvage.
        Assert.Equal((BuildPhase.HaulTo, "Building_CancelSalvage"), (site.BuildPhase, button.Term));
        town.SaveAndLoad();
        town.RunUntil(() => town.Buildings("crate_stack").Count == 0 && town.Stock("driftwood") == 6, 200);
    }

    [Fact]
    public void Ordering_a_salvage_and_cancelling_it_does_not_finish_a_site()
    {
        using var town = Town.Start(drifters: 1, stock: "planks 10, bottles 8, driftwood 2");
        var site = town.Place("square", at: (8, 0));
        // The walkway hangs from it, so the salvage has to wait.
        town.Walkway(site, (11, 0), (17, 0));
        // With the haul stopped, nothing is on its way, so the salvage goes straight to
        // SalvageShutdown instead of waiting in HaulTo.
        site.StopAssignedProject();
        site.Salvage();
        Assert.Equal(BuildPhase.SalvageShutdown, site.BuildPhase);
        town.SaveAndLoad();
        site = town.Buildings("square").Single();

        site.CancelDeconstruction();

        // An unbuilt site must return to fetching materials with no health. Ten planks in all show
        // that none was lost or made up.
        Assert.Equal((BuildPhase.HaulTo, 0f, 10), (site.BuildPhase, site.Health, town.Total("planks")));
        town.RunUntil(() => site.BuildPhase, reaches: BuildPhase.Finished, 380);
        Assert.Equal(10, town.Total("planks"));
    }

    [Fact]
    public void Cancelling_when_the_last_plank_is_off_does_not_start_the_haul_away()
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        store.Salvage();
        // Stands in for a drifter: moving the materials from Composition to Resources leaves the
        // store as it is when the last piece is off.
        store.Inventory.MoveAllItems(SubInventoryType.Composition, SubInventoryType.Resources);
        store.CancelDeconstruction();
        town.Run(0.1f);
        // The six driftwood lie at the store ready to be built in again, so the phase is Build and
        // none of them counts as stock.
        Assert.Equal((BuildPhase.Build, 0), (store.BuildPhase, town.Stock("driftwood")));
    }
}
