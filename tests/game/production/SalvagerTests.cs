/*
 * Tests the buildings that fetch floating goods: the fishing hut, worked by an angler, and the
 * salvager, which winches in driftwood and water. Goods are set afloat at chosen places, time runs
 * until a catch or a stage of one is reached, and then stock, reservations and alerts are
 * compared. An item being caught is reserved for that time, so the tests that switch off, save or
 * take down a building also look for reservations left behind.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class SalvagerTests
{
    static BuildableSettings Alerts => BuildableSettings.Current;

    [Theory]
    [InlineData("fishing_hut", "herring")]
    [InlineData("salvager", "driftwood")]
    public void It_takes_what_is_its_own_and_within_reach_and_each_catch_counts_once(string building, string kind)
    {
        using var town = Town.Start(drifters: 1);
        var salvager = town.Beside(building).Get<Salvager>()!;
        town.Float("herring 3", at: (60, 0));
        town.Float("driftwood 3", at: (0, 60));
        // Two more of the building's own kind lie at 200, out of its reach. Of the eight pieces it
        // may take three, which leaves five afloat, and three catches with two events each make
        // six.
        town.Float($"{kind} 2", at: (-200, 0));
        var events = town.Listen(GameEventType.WrackleItemSalvage, GameEventType.ItemSalvagered);
        town.RunUntil(() => town.Stock(kind, town.Heart), reaches: 3, 150);
        // Runs on after the third catch, so that one too many, or an event sent twice, would still
        // be noticed.
        town.Run(5);
        Assert.Equal((5, 6), (town.Afloat("herring") + town.Afloat("driftwood"), events.Count));
        Assert.Equal([Alerts.ErrorNoItemsToSalvageProperties], salvager.Alerts());
    }

    [Fact]
    public void Switching_a_kind_off_lets_go_of_it_and_begins_the_next_from_nothing()
    {
        using var town = Town.Start(drifters: 1);
        var hut = town.Beside("fishing_hut").Get<Salvager>()!;
        town.Float("herring 1", at: (60, 0));
        town.Float("bream 1", at: (0, 60));
        town.RunUntil(() => hut.SalvageProgress > 10);
        // Kept by reference, because the hut turns to another fish after the switch while this one
        // has to be found free again.
        var herring = hut.CurrentItem!;

        hut.SalvageableCategories[0].Toggle();
        town.RunUntil(() => hut.CurrentItem?.Properties, reaches: Town.Kind("bream"), 10);
        Assert.False(herring.IsReserved);
        // The work on the herring had passed 10, so a value this low shows that none of it was
        // carried over to the bream.
        Assert.InRange(hut.SalvageProgress, 0, 1);
    }

    [Fact]
    public void A_hut_that_may_catch_nothing_of_what_is_there_says_so()
    {
        using var town = Town.Start(drifters: 1);
        var hut = town.Beside("fishing_hut").Get<Salvager>()!;
        town.Float("herring 1", at: (60, 0));
        foreach (var category in hut.SalvageableCategories) category.Toggle();
        town.Run(1);
        Assert.Equal([Alerts.ErrorNoItemsToSalvageProperties], hut.Alerts());
    }

    [Fact]
    public void An_angler_turns_away_from_a_new_neighbour()
    {
        using var town = Town.Start(drifters: 1);
        var hut = town.Beside("fishing_hut").Get<Salvager>()!;
        town.Float("herring 3", at: (60, 0));
        town.RunUntil(() => hut.SalvagingAgent.Exists());
        var angler = hut.SalvagingAgent!.Transform;
        var (position, cast) = (angler.Position, FishingLine.ReturnFloatPosition(angler));
        // Puts a building exactly where the float lies, so the angler cannot go on casting there.
        town.Place("crate_stack", at: (cast.X, cast.Z), finished: true);
        Assert.True(IsTaken(cast));

        town.RunUntil(() => hut.SalvagingAgent.Exists() && !IsTaken(FishingLine.ReturnFloatPosition(angler)), 90);
        // The float has moved to open water but the angler stands where he stood, so he has only
        // turned.
        Assert.True(angler.Position.IsInRangeXZ(position, 0.1f));

        static bool IsTaken(Vector3 place) =>
            Buildable.FreeformBlockerPolygons.Any(outline => outline.ReturnPointIsOverlapping(place));
    }

    [Fact]
    public void It_fills_a_limit_to_the_last_fish_and_no_further()
    {
        using var town = Town.Start(drifters: 1, stock: "herring 3");
        var hut = town.Beside("fishing_hut").Get<Salvager>()!;
        town.Float("herring 5", at: (60, 0));
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("herring"), 5);
        // Runs for a fixed time and does not stop at the fifth fish, since a sixth must have had
        // its chance to come. Three in stock and a limit of five leave two to catch of the five
        // afloat.
        town.Run(120);
        Assert.Equal(5, town.Total("herring"));
        Assert.Equal([Alerts.ErrorProductionLimitReachedProperties], hut.Alerts());
    }

    [Fact]
    public void A_derrick_goes_on_with_driftwood_when_no_tank_takes_its_water()
    {
        using var town = Town.Start(drifters: 2);
        var derrick = town.Place("salvager", at: (8, 0), finished: true);
        town.FillTanks();
        // With the tanks full, the derrick's own export is filled with water too, so no more water
        // can be taken in anywhere. Water and driftwood float at the same place, so distance does
        // not decide between them.
        for (var i = 0; i < derrick.Inventory.ExportCapacity; i++) derrick.Inventory.ExportItem(new(Town.Kind("water")));
        town.Float("water 9", (40, 0));
        town.Float("driftwood 3", (40, 0));
        town.RunUntil(() => town.Stock("driftwood", town.Heart), reaches: 3);
        town.Run(20);
        Assert.Equal(derrick.Inventory.ExportCapacity, town.Stock("water", derrick));
    }

    [Fact]
    public void A_save_keeps_the_choice_of_kinds_and_the_catch_in_work()
    {
        using var town = Town.Start(drifters: 1);
        var hut = town.Beside("fishing_hut").Get<Salvager>()!;
        town.Patch("bream_shoal", at: (70, 0));
        hut.SalvageableCategories[0].Toggle();
        town.RunUntil(() => hut.SalvageProgress > 12);

        town.SaveAndLoad();
        // Looked up again, because loading builds the town anew and the old reference would still
        // point to the hut from before.
        hut = town.Buildings("fishing_hut")[0].Get<Salvager>()!;
        town.RunUntil(() => town.Total("bream"), reaches: 1, 14);
        Assert.False(hut.SalvageableCategories[0].Enabled);
        // At most the fish now on the line may be reserved; a reservation kept from before the
        // save would add a second.
        Assert.InRange(town.Debris.Sum(piece => piece.Inventory.ReturnAllItems().Count(item => item.IsReserved)), 0, 1);
    }

    [Fact]
    public void What_a_derrick_had_begun_to_winch_in_is_fetched_by_swimmers_once_it_is_switched_off()
    {
        using var town = Town.Start(drifters: 1);
        var derrick = town.Beside("salvager").Get<Salvager>()!;
        town.Float("driftwood 1", at: (0, 60));
        town.RunUntil(() => derrick.SalvageProgress > 5);
        derrick.Buildable.Deactivate();
        // Marks the spot for the swimmers. They can fetch the driftwood only if the derrick has
        // let go of it on being switched off.
        town.Mark((0, 60));
        town.RunUntil(() => town.Stock("driftwood", town.Heart), reaches: 1);
    }

    [Fact]
    public void It_fishes_again_when_its_salvage_is_called_off()
    {
        using var town = Town.Start(drifters: 1);
        var hut = town.Beside("fishing_hut");
        // The salvage is called off before any time passes, and the hut must then take up work
        // without being switched on again.
        hut.Salvage();
        hut.CancelDeconstruction();
        town.Float("herring 1", at: (60, 0));
        town.RunUntil(() => town.Stock("herring"), reaches: 1);
    }

    [Fact]
    public void Taking_it_down_saves_the_catch_and_frees_the_fish_on_the_line()
    {
        using var town = Town.Start(drifters: 1);
        var hut = town.Beside("fishing_hut").Get<Salvager>()!;
        var shoal = town.Float("herring 5", at: (60, 0)).Inventory.ReturnAllItems();
        // Waits for the moment when one herring is landed and the next is already being worked on,
        // so that taking the hut down meets both a stored catch and a fish on the line.
        town.RunUntil(() => town.Total("herring") == 1 && hut.SalvageProgress > 1);
        hut.Buildable.Salvage();
        town.RunUntil(() => !hut.Exists(), 200);
        Assert.Equal(1, town.Stock("herring"));
        Assert.DoesNotContain(shoal, fish => fish.IsReserved);
    }
}
