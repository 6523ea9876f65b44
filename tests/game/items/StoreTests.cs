/*
 * Checks in small simulated towns what a store accepts, how its filter survives saving, pasting
 * and upgrading, and what its tank level and shelves show. Each test starts its own Town, places
 * finished buildings, changes a filter or an inventory, and then runs the game for a set time or
 * until a condition holds before it asserts. FilterOf reaches a filter through the building's
 * Storage, and Shelves reads the names of the visuals below a building. After SaveAndLoad the
 * tests fetch buildings and filters from the town again instead of using the earlier references.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class StoreTests
{
    static ItemFilter FilterOf(Buildable store) => store.Get<Storage>()!.Filter;

    /// <summary>
    /// Sorting by name lets a test compare the whole list whatever the order of the visuals. A kind
    /// is listed once per visual, so two ropes on show give "rope" twice.
    /// </summary>
    static List<string> Shelves(Buildable store) =>
        [.. store.GetAllInChildren<StorageVisual>().Select(visual => visual.ItemProperties.Name).Order()];

    [Fact]
    public void A_forbidden_kind_is_carried_to_a_store_that_takes_it()
    {
        using var town = Town.Start(drifters: 2, stock: "planks 7, rope 2");
        var picky = town.Place("crate_stack", at: (7, 0), finished: true);
        var open = town.Place("crate_stack", at: (-7, 0), finished: true);
        FilterOf(picky).RemoveAcceptedItem(Town.Kind("planks"));
        // The heart must refuse planks as well as picky does; otherwise they would have no reason
        // to leave it for the open store.
        FilterOf(town.Heart).RemoveAcceptedItem(Town.Kind("planks"));

        town.RunUntil(() => town.Stock("planks", open), reaches: 7);
        // The total shows that no plank was lost or doubled on the way. Rope was refused nowhere,
        // so both pieces must still lie in the heart.
        Assert.Equal((7, 2), (town.Total("planks"), town.Stock("rope", town.Heart)));
    }

    [Fact]
    public void An_item_that_is_saved_on_its_way_arrives_once()
    {
        using var town = Town.Start(drifters: 1, stock: "planks 3");
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        FilterOf(town.Heart).RemoveAcceptedItem(Town.Kind("planks"));
        // Counting reserved items too, this stops as soon as the drifter holds something, so the
        // save falls while planks are between the two stores.
        town.RunUntil(() => town.Drifters[0].Inventory.HasItems(includeReserved: true));
        // Read from the running town because it depends on how many planks have been promised to
        // the store by this moment.
        var expected = store.Inventory.ReturnIncomingItems()!.Count;

        town.SaveAndLoad();
        store = town.Buildings("crate_stack")[0];
        Assert.Equal(expected, store.Inventory.ReturnIncomingItems()!.Count);
        Assert.False(FilterOf(town.Heart).AcceptsItem(Town.Kind("planks")));
        town.AssertBooksAreRight();
        town.RunUntil(() => town.Stock("planks", store), reaches: 3);
        Assert.Equal(3, town.Total("planks"));
    }

    [Theory]
    [InlineData("load")]
    [InlineData("paste")]
    [InlineData("upgrade")]
    public void What_was_refused_stays_refused_while_its_category_is_off_and_nothing_else_is(string how)
    {
        using var town = Town.Start(drifters: 1, "driftwood 2, planks 6", TestBuildings.Content);
        var store = town.Place("shed", at: (7, 0), finished: true);
        // The intersection keeps just those of rope's tags that this store's filter has, so the
        // test switches off a category the store deals in.
        var tags = Town.Kind("rope").Tags & FilterOf(store).Tags;
        FilterOf(store).RemoveAcceptedItem(Town.Kind("rope"));
        // Two refusals now overlap: rope by itself and its whole category. They must be kept
        // apart, because switching the category on again has to bring back planks but not rope.
        FilterOf(store).RemoveAcceptedTags(tags);
        if (how == "load") town.SaveAndLoad();
        if (how == "paste")
        {
            FilterOf(store).Copy();
            Assert.True(FilterOf(town.Place("shed", at: (-7, 0), finished: true)).Paste());
        }
        if (how == "upgrade") store.Upgrade();
        // Upgrading takes time, so the test waits for a finished barn. For the other two ways the
        // condition is true from the start.
        town.RunUntil(() => how != "upgrade" || town.Buildings("barn") is [{ BuildPhase: BuildPhase.Finished }], 200);

        // The last building in the list is taken as the store under test: the loaded shed, the
        // second shed that was pasted into, or the barn.
        var filter = FilterOf(town.Community.Buildables[^1]);
        Assert.False(filter.AcceptsItem(Town.Kind("planks")));
        filter.AddAcceptedTags(tags);
        Assert.Equal((true, false), (filter.AcceptsItem(Town.Kind("planks")), filter.AcceptsItem(Town.Kind("rope"))));
    }

    [Fact]
    public void A_filter_is_pasted_only_into_stores_of_the_same_categories()
    {
        using var town = Town.Start(drifters: 0);
        var source = FilterOf(town.Place("crate_stack", at: (7, 0), finished: true));
        var second = town.Place("general_store", at: (-8, 0), finished: true);
        var tank = FilterOf(town.Place("water_tank", at: (0, 7), finished: true));
        source.RemoveAcceptedItem(Town.Kind("rope"));
        source.RemoveAcceptedTags(Item.Tags.Food);
        // Measured before the paste, so that the drop afterwards shows what the second store no
        // longer offers for rope: 150 places.
        var roomForRope = town.Community.Inventory.GetCapacity(Town.Kind("rope"));

        source.Copy();
        // Select is lazy, so each Paste runs as the assertion walks the sequence. The source
        // refuses its own copy, the general store takes it and the tank refuses it.
        Assert.Equal([false, true, false], new[] { source, FilterOf(second), tank }.Select(filter => filter.Paste()));
        // Rope stands for the single refusal, tomato for the Food category and planks for what
        // neither of them touched.
        Assert.Equal([false, false, true],
            new[] { "rope", "tomato", "planks" }.Select(Town.Kind).Select(FilterOf(second).AcceptsItem));
        Assert.Equal(roomForRope - 150, town.Community.Inventory.GetCapacity(Town.Kind("rope")));
    }

    [Fact]
    public void A_tank_keeps_only_liquids_but_takes_the_materials_of_its_own_upgrade()
    {
        using var town = Town.Start(drifters: 0);
        var tank = town.Place("water_tank", at: (8, 0), finished: true);
        var crates = town.Place("crate_stack", at: (-7, 0), finished: true);
        town.Give("water 2", tank);
        var (plank, water) = (new Item(Town.Kind("planks")), new Item(Town.Kind("water")));

        Assert.Equal(2, tank.Inventory.ReturnCount(SubInventoryType.Liquid));
        Assert.False(tank.Get<Storage>()!.ReserveIncomingItem(plank));
        // With no part named, the plank is turned away as goods to store. The next check names the
        // Resources part, which has to let it in.
        Assert.False(tank.Inventory.FitsInInventory(plank));
        Assert.True(tank.Inventory.FitsInInventory(plank, SubInventoryType.Resources));
        Assert.False(crates.Inventory.AddItem(water));
    }

    [Fact]
    public void A_tanks_level_glides_to_what_it_holds_from_where_it_stands()
    {
        using var town = Town.Start(drifters: 0);
        var tank = town.Place("water_tank", at: (8, 0), finished: true);
        var water = tank.GetInChildren<LiquidShaderManager>()!;
        town.Give("water 60", tank);
        town.Run(water.LerpTime / 2);
        var halfway = water.Transform.LocalPosition.Y;
        // After half of LerpTime the level must be midway between NoneValue and TopValue, which
        // holds when 60 water fills the tank.
        Assert.Equal((water.NoneValue + water.TopValue) / 2, halfway, 0.1f);

        tank.Inventory.Clear(SubInventoryType.Liquid);
        town.Run(0.1f);
        // Emptied in mid-glide, the level must start down from its present height. A jump to the
        // top or the bottom before the new glide would leave this narrow range.
        Assert.InRange(water.Transform.LocalPosition.Y, halfway - 0.1f, halfway + 0.1f);
        town.Run(water.LerpTime);
        Assert.Equal(water.NoneValue, water.Transform.LocalPosition.Y);
    }

    [Fact]
    public void Water_that_was_all_reserved_counts_again_when_it_is_released()
    {
        using var town = Town.Start(drifters: 0, stock: "water 2");
        // Both units are claimed, so the water count reads 0 although nothing has left the tank.
        // Adding rope changes the stock while the claim stands.
        Assert.True(ResourceManager.TryReserveItems(Town.Kind("water"), 2, out var reserved));
        town.Give("rope 1");
        Assert.Equal(0, town.Stock("water"));

        reserved.ForEach(item => item.CancelReservation());
        town.Game.Step();
        Assert.Equal(2, town.Stock("water"));
    }

    [Fact]
    public void Shelves_show_what_a_store_holds_and_a_share_of_each_kind_when_it_holds_more()
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        town.Give("rope 2, bricks 1", store);
        Assert.Equal(["bricks", "rope", "rope"], Shelves(store));

        store.Inventory.RemoveItem(Town.Kind("rope"));
        // The rope was taken straight out of the inventory, so one step is run before the visuals
        // are read.
        town.Game.Step();
        Assert.Equal(["bricks", "rope"], Shelves(store));

        town.Give("rope 19, planks 9", store);
        Assert.Equal(16, Shelves(store).Count);
        // The store now holds 20 ropes, 1 brick and 9 planks, 30 items for 16 visuals. The planks'
        // share is 9 / 30 * 16 = 4.8, hence four or five.
        Assert.InRange(Shelves(store).Count(kind => kind == "planks"), 4, 5);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_removed_store_offers_nothing_whatever_its_phase(bool shutDown)
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        town.Give("rope 2", store);
        var storage = store.Get<Storage>()!;
        if (shutDown)
        {
            storage.Shutdown();
            store.ChangeBuildPhase(BuildPhase.HaulFrom);
            // Makes sure that the rope is on offer in this phase, so that the zero below is the
            // work of Remove.
            Assert.NotNull(town.Community.Inventory.ReturnAvailableResourceProviderItem(AssignmentType.Constructing));
        }

        storage.Remove();
        Assert.Equal(0, town.Stock("rope"));
        Assert.DoesNotContain(storage, town.Community.Storages);
    }
}
