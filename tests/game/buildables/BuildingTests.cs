/*
 * Follows buildings through their life in a running town: placing, hauling, building, finishing,
 * salvage, saving, and the texts, icons and events that go with them. Each test starts its own
 * Town with chosen drifters and stock, places buildings by kind, and disposes the town at the end.
 * Time passes only when a test asks for it, through Run for a fixed span or RunUntil for a
 * condition. With no drifters nobody hauls or builds, so a site stays in its phase until the test
 * itself moves it on. Scenes, Texts, Assets and GameEventDispatcher are reached statically rather
 * than through the town.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class BuildingTests
{
    [Fact]
    public void Drifters_bring_the_wood_and_build_a_store_that_then_takes_goods()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 7");
        var events = town.Listen(GameEventType.BuildablePlaced, GameEventType.BuildableBuilt);
        var store = town.Place("crate_stack", at: (7, 0));
        // Placing claims the materials at once, before anyone moves: crate_stack needs 6
        // driftwood, so Stock falls from 7 to 1.
        Assert.Equal((BuildPhase.HaulTo, 1), (store.BuildPhase, town.Stock("driftwood")));
        Assert.Equal(8, Scenes.FindAll<BuildingLines>().Single().Ropes.Count);

        town.RunUntil(() => store.BuildPhase, reaches: BuildPhase.Finished);

        Assert.Equal([GameEventType.BuildablePlaced, GameEventType.BuildableBuilt], events);
        // Total still gives 7 where Stock gave 1, so it also counts the wood that went into the
        // store.
        Assert.Equal((1f, true, 7), (store.Health, store.IsActive, town.Total("driftwood")));
        Assert.Contains(store.Get<Storage>(), town.Community.Storages);
        // The eight ropes counted above mark only a site under construction and must be gone once
        // it is finished.
        Assert.Empty(Scenes.FindAll<BuildingLines>());
    }

    [Fact]
    public void Pointing_at_a_site_tells_what_it_waits_for()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 6");
        var store = town.Place("crate_stack", at: (7, 0));
        town.Run(0.1f);
        Assert.Equal("Crate raft\nIts materials wait for a hauler.", store.GetTooltip(null!));
        // Finishing directly stands in for the missing drifters; the tooltip then shrinks to the
        // bare name.
        store.FinishBuilding();
        Assert.Equal("Crate raft", store.GetTooltip(null!));
    }

    [Theory]
    [InlineData("fishing_hut", "Angler's hut", "planks 4, rope 2")]
    [InlineData("clinic", "Clinic", "planks 24, glass 10, canvas 6, fittings 8")]
    [InlineData("treadwheel", "Treadwheel", "planks 8, rope 3")]
    public void A_site_waits_for_a_hauler_and_then_for_a_builder(string kind, string name, string materials)
    {
        using var town = Town.Start(drifters: 0, materials);
        var site = town.Place(kind, at: (7, 0));
        town.Run(0.1f);
        Assert.Equal($"{name}\nIts materials wait for a hauler.", site.GetTooltip(null!));
        // The hauling project has to end before BuildBuildable moves the site on to its building
        // phase. The materials are still in the town, so the site survives the cancelled haul.
        site.AssignedProject!.Stop(ProjectFlags.Cancelled);
        site.BuildBuildable();
        town.Run(0.1f);
        Assert.Equal($"{name}\nWaiting for a builder, who needs a finished deck beside it.", site.GetTooltip(null!));
    }

    [Fact]
    public void Each_of_several_builders_has_a_place_of_its_own_and_leaves_the_site_again()
    {
        using var town = Town.Start(drifters: 3, stock: "planks 10, rope 4, bottles 4");
        var store = town.Place("general_store", at: (8, 0));
        // Chosen while the materials are brought, it holds for the building too.
        store.AssignmentLimit = 3;
        town.RunUntil(() => store.BuildPhase, reaches: BuildPhase.Build, 300);
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => store.BuildSlots.IsAttached(drifter.Transform)));
        // Builders attached to the slots are told apart by their local X alone, so three different
        // values mean that no two share a place.
        Assert.Equal(3, town.Drifters.Select(drifter => drifter.Transform.LocalPosition.X).Distinct().Count());

        store.Salvage();

        // Checked with no time run since Salvage: the builders must be released at once, not when
        // the site disappears.
        Assert.Empty(store.ReturnAgentsOnBuildable());
        town.RunUntil(() => !store.Exists(), 400);
        // All 10 planks from the start must be back in stock, so salvaging an unfinished store
        // loses none.
        town.RunUntil(() => town.Stock("planks"), reaches: 10);
    }

    [Fact]
    public void A_lost_quest_item_is_made_anew_and_one_in_store_is_fetched()
    {
        // The content adds a building for this town alone whose single material is one star_core.
        using var town = Town.Start(drifters: 0, stock: "star_core 1", content: """
            BuildableProperties kettle: { category: works, requiredResources: [star_core 1], prefab: kettle }
            Template kettle: { base: building, Buildable: { properties: kettle } }
            """);
        // Order matters here. The first kettle claims the only star_core and waits for a hauler;
        // the second finds none left, gets a new one and starts in Build. That makes the total 2.
        Assert.Equal(BuildPhase.HaulTo, town.Place("kettle", at: (6, 0)).BuildPhase);
        Assert.Equal(BuildPhase.Build, town.Place("kettle", at: (-6, 0)).BuildPhase);
        Assert.Equal(2, town.Total("star_core"));
    }

    [Fact]
    public void A_site_whose_materials_are_gone_removes_itself()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 6");
        var site = town.Place("crate_stack", at: (7, 0));
        // Stopping the haul alone would leave wood to fetch again. Only when the 6 driftwood,
        // exactly what the site needs, are removed as well does it have nothing to wait for.
        site.StopAssignedProject();
        town.Heart.Inventory.RemoveItem(Town.Kind("driftwood"), SubInventoryType.Storage);
        town.Heart.Inventory.LateUpdate();
        town.Run(0.2f);
        Assert.False(site.Exists());
    }

    [Fact]
    public void A_renamed_store_and_its_half_built_neighbour_come_back_and_the_work_goes_on()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 6, planks 10, rope 4, bottles 4");
        town.Place("water_tank", at: (0, -7), finished: true).Name = "Old Faithful";
        var half = town.Place("crate_stack", at: (7, 0));
        town.RunUntil(() => half.Health >= 0.5f);
        town.Place("general_store", at: (-8, 0));
        town.Run(6);
        // Read before loading, because afterwards the buildings are looked up anew by kind instead
        // of through the old references.
        var health = half.Health;

        town.SaveAndLoad();

        Assert.Equal("Old Faithful", town.Buildings("water_tank").Single().Name);
        // Loading may not cost any progress; the upper bound allows a little further work but
        // rules out a site that comes back finished.
        Assert.InRange(town.Buildings("crate_stack").Single().Health, health, health + 0.17f);
        Assert.Equal(BuildPhase.HaulTo, town.Buildings("general_store").Single().BuildPhase);
        // The three are the finished water tank and the two sites, so the links between neighbours
        // are restored whatever the building phase.
        Assert.Equal(3, town.Heart.Get<Construction>()!.NeighbourConstructions.Count);
        town.RunUntil(() => town.Community.Buildables.TrueForAll(building => !building.IsInConstruction()), 380);
        // The totals equal the starting stock, which shows that saving in the middle of hauling
        // and building neither loses nor doubles materials.
        Assert.Equal((6, 4), (town.Total("driftwood"), town.Total("rope")));
    }

    [Fact]
    public void Names_and_descriptions_follow_the_language_unless_the_player_chose_them()
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        var tub = town.Place("square", at: (-8, 0), finished: true).Get<DecorationSlots>()!
            .AddDecoration(Assets.Get<DecorationProperties>("flower_tub"), default, 0, new[] { 0 }, instantFreeBuild: true)!;
        Assert.Contains("<b>30</b>", store.ReturnDescription());
        Assert.Equal(store.ReturnDescription(), store.Properties.GetDescription());
        Assert.StartsWith("Feverleaf", tub.GetDescription());

        // The new list keeps the current language beside the German one, which defines just the
        // terms checked below. In the description, %name% is replaced by the translated name in
        // bold.
        Texts.Use([Texts.Language, new("de", "Deutsch")
        {
            Terms = new()
            {
                ["Building_CrateStack"] = "Kistenfloß",
                ["Building_CrateStack_Text"] = "%name%!",
                ["Decoration_FlowerTub_Text"] = "Grün",
            },
        }]);
        Texts.TrySetLanguage("de");

        Assert.Equal(("<b>Kistenfloß</b>!", "<b>Kistenfloß</b>!", "Grün"),
            (store.ReturnDescription(), store.Properties.GetDescription(), tub.GetDescription()));
        store.Name = "Mine";
        // "Crate raft" is the English default name. Setting it clears the custom name even while
        // German is active, so Name follows the language again.
        store.Name = "Crate raft";
        Assert.Equal((null, "Kistenfloß"), (store.CustomName, store.Name));
    }

    [Fact]
    public void A_listener_that_raises_another_event_does_not_change_what_the_next_one_hears()
    {
        using var town = Town.Start(drifters: 0);
        var heard = new List<(GameEventType, string)>();
        // This listener must be added first, so that its nested event is raised before the next
        // listener runs. If both events shared their data, the second listener would read
        // BuildableSelected and the heart instead of crate_stack.
        GameEventDispatcher.AddListener(GameEventType.BuildableBuilt,
            _ => BuildableEvent.Dispatch(GameEventType.BuildableSelected, town.Heart));
        GameEventDispatcher.AddListener(GameEventType.BuildableBuilt,
            e => heard.Add((e!.EventType, ((BuildableEvent)e).BuildableProperties.AssetName)));
        town.Place("crate_stack", at: (7, 0), finished: true);
        Assert.Equal([(GameEventType.BuildableBuilt, "crate_stack")], heard);
    }

    /// <summary>
    /// The building is switched off in every row, so the rows give an order of precedence:
    /// no_energy beats no_fuel, no_fuel beats being switched off, and that beats grid_overloaded.
    /// </summary>
    [Theory]
    [InlineData("", "switched_off_sign")]
    [InlineData("grid_overloaded", "switched_off_sign")]
    [InlineData("no_fuel grid_overloaded", "no_fuel_sign")]
    [InlineData("no_fuel no_energy", "no_energy_sign")]
    public void One_icon_floats_above_a_building_however_much_is_wrong(string alerts, string icon)
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        var told = 0;
        store.MalfunctionUpdatedEvent.Add(() => told++);
        store.Deactivate();
        foreach (var alert in alerts.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            store.SetMalfunction(Assets.Get<PlaceableAlertProperties>(alert), holds: true);
        town.Run(0.2f);
        // The listener is told once, even in the last row, where switching off and two alerts make
        // three changes before time runs.
        Assert.Equal((icon, 1), (store.GetAllInChildren<WorldIcon>().Single().Properties!.Name, told));
    }

    [Fact]
    public void Nothing_can_be_placed_that_the_town_could_not_tow()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 6");
        var crates = Town.Definition("crate_stack");
        Town.Override(town.Heart.Get<Engine>()!, "_tugCapacity", 160f);
        town.Run(0.1f);
        Assert.True(crates.ReturnCanBePlaced(town.Community));
        town.Walkway(town.Heart, (5, 0), (11, 0), finished: true);
        town.Run(0.1f);
        // At 155 the town is still below its capacity of 160, so it is the weight crate_stack
        // would add that rules it out. The same check passed before the walkway was laid.
        Assert.Equal((155f, false), (Engine.TownWeight, crates.ReturnCanBePlaced(town.Community)));
    }
}
