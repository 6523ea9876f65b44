/*
 * Follows items from one inventory to another and disturbs them on the way. Most tests begin with
 * ForbidRopeInTheHeart, which gives rope in the heart a reason to move to a raft, and then run the
 * town until a given number is carried or stored. Others build a Project or an ItemToHaul by hand
 * to drive a single hauling task without waiting for the town to offer the work. What is
 * interrupted varies: the drifter, the target store, the save or the item itself. The closing
 * counts show where each item ended up and that none was lost or doubled.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Items on their way, and what may happen to them there.</summary>
public class HaulingTests
{
    /// <summary>The heart forbids rope, and a crate raft takes it.</summary>
    static Buildable ForbidRopeInTheHeart(Town town)
    {
        var raft = town.Place("crate_stack", Work.East, finished: true);
        town.Heart.Inventory.Storage!.Filter.RemoveAcceptedItem(Town.Kind("rope"));
        return raft;
    }

    [Fact]
    public void A_kind_that_a_store_forbids_is_carried_to_one_that_takes_it_five_at_a_time()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 7, planks 2");
        var raft = ForbidRopeInTheHeart(town);
        var hauled = town.Listen(GameEventType.AgentActionItemHauled);
        var most = 0;
        // The condition also records the largest load seen at each check. That number never falls
        // back, so its test for more than zero stays true while the run waits for all seven ropes.
        town.RunUntil(() => (most = Math.Max(most, town.Drifters[0].Carried())) > 0 && town.Stock("rope", raft) == 7);
        town.Settled();
        // Five is the full load, so seven ropes need more than one trip. The 14 events are two for
        // each rope.
        Assert.Equal((5, 14), (most, hauled.Count));
        Assert.Equal((7, 2), (town.Stock("rope"), town.Stock("planks", town.Heart)));
    }

    [Fact]
    public void Saved_while_a_drifter_carries_it_an_item_arrives_and_is_not_doubled()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 3");
        ForbidRopeInTheHeart(town);
        // Stops in the middle of loading: two ropes are in hand and one is still to be taken up.
        town.RunUntil(() => town.Drifters[0].Carried(), reaches: 2);
        town.SaveAndLoad();
        Assert.Equal(2, town.Drifters[0].Carried());
        town.AssertBooksAreRight();
        town.RunUntil(() => town.Stock("rope", town.Buildings("crate_stack")[0]), reaches: 3, maxSeconds: 30);
        Assert.Equal(3, town.Total("rope"));
    }

    [Fact]
    public void Several_haulers_never_bring_more_than_a_store_has_room_for()
    {
        using var town = Town.Start(drifters: 3, stock: "rope 12");
        var raft = ForbidRopeInTheHeart(town);
        town.Give("planks 23", raft);
        town.Run(60);
        // The raft has room for 30, so beside 23 planks it takes 7 ropes. The other 5 of the 12
        // must stay in the heart, although it refuses rope.
        Assert.Equal((7, 5), (town.Stock("rope", raft), town.Stock("rope", town.Heart)));
        // A hauler left with a rope in hand would mean that more had been fetched than there was
        // room for.
        Assert.All(town.Drifters, drifter => Assert.Equal(0, drifter.Carried()));
    }

    [Fact]
    public void The_first_place_that_falls_free_in_a_full_tank_goes_to_the_boat_that_waits_to_sail_again()
    {
        // Thirty water fill the heart's tank, so neither the boiler nor the boat can unload until
        // a place falls free.
        using var town = Town.Start(drifters: 1, stock: "water 30").Settled();
        var (boiler, skiff) = (town.Place("salt_boiler", Work.East, finished: true), town.Boat().Buildable);
        town.Drifters[0].TryUpdateAssignmentPriority(AssignmentType.LiquidHandling, AssignmentPriority.Highest);
        for (var i = 0; i < 4; i++) boiler.Inventory.AddItem(new(Town.Kind("water")), SubInventoryType.Export);
        town.Give("water 1", skiff);
        town.Run(5);
        // Five seconds on, the boat still has its water, which shows that the full tank holds
        // everything back.
        Assert.Equal(1, town.Stock("water", skiff));

        town.Heart.Inventory.ReturnAllItems(SubInventoryType.Liquid)[0].TakeFromInventory();
        town.RunUntil(() => town.Stock("water", town.Heart), reaches: 30, maxSeconds: 60);
        // One place was freed and two sources wanted it. The boat must be empty and the boiler
        // still have all four.
        Assert.Equal((0, 4), (town.Stock("water", skiff), town.Stock("water", boiler)));
    }

    [Fact]
    public void Haulers_that_end_at_one_door_do_not_stay_standing_inside_each_other()
    {
        using var town = Town.Start(drifters: 4, stock: "rope 20");
        var raft = ForbidRopeInTheHeart(town);
        town.RunUntil(() => town.Stock("rope", raft), reaches: 20);
        town.Run(10);
        Assert.All(town.Drifters, drifter => Assert.Null(drifter.Assignment));
        // Each drifter finds itself at distance zero, so exactly one match means that no other
        // stands within 0.6.
        Assert.All(town.Drifters, drifter => Assert.Single(town.Drifters,
            other => other.Transform.Position.IsInRangeXZ(drifter.Transform.Position, 0.6f)));
    }

    [Theory]
    [InlineData("rope 10", false)]
    [InlineData("rope 80", true)]
    public void An_idle_drifter_calls_out_only_when_the_stores_are_full(string stock, bool callsOut)
    {
        using var town = Town.Start(drifters: 1, stock: stock);
        var drifter = town.Drifters[0];
        // Game.RunUntil tells whether the condition came about in time, so the drifter that stays
        // silent for the whole 130 seconds is an expected result here.
        Assert.Equal(callsOut,
            town.Game.RunUntil(() => drifter.CurrentActivity == Activity.AttentionSeeking, 130, Town.FrameTime));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(9)]
    public void A_call_for_room_comes_as_late_and_is_as_short_in_a_town_of_any_size(int drifters)
    {
        using var town = Town.Start(drifters, stock: "rope 80");
        town.Run(98);
        // Too early a call fails here. The call then has to begin within the next 30 seconds.
        Assert.DoesNotContain(town.Drifters, IsCalling);
        town.RunUntil(() => town.Drifters.Any(IsCalling), maxSeconds: 30);
        var caller = town.Drifters.First(IsCalling);
        town.Run(4);
        // The same caller is watched throughout: still calling 4 seconds after it was noticed and
        // silent after 6, with one drifter as with nine.
        Assert.True(IsCalling(caller));
        town.Run(2);
        Assert.False(IsCalling(caller));

        static bool IsCalling(Agent drifter) => drifter.CurrentActivity == Activity.AttentionSeeking;
    }

    [Fact]
    public void A_drifter_that_is_stopped_with_full_hands_puts_its_load_away()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6");
        var (raft, drifter) = (town.Place("crate_stack", Work.East), town.Drifters[0]);
        town.RunUntil(() => drifter.Carried(), reaches: 3);
        // The flag decides. Under InventoryMustBeEmpty the three pieces in hand prevent the stop,
        // and the assignment stays in place for the second attempt with Priority.
        Assert.False(drifter.Assignment!.Stop(ProjectFlags.InventoryMustBeEmpty));
        Assert.True(drifter.Assignment.Stop(ProjectFlags.Priority));
        town.RunUntil(() => drifter.Carried(), reaches: 0, maxSeconds: 10);
        // All six are back in the heart, so the load was put away there and not taken on to the
        // raft.
        Assert.Equal(6, town.Stock("driftwood", town.Heart));
        town.RunUntil(raft.IsFinished);
    }

    /// <summary>
    /// Three ropes leave room for two more items, while five are a full load and leave none for the
    /// driftwood.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    public void A_drifter_that_holds_what_no_store_takes_still_gets_a_site_built(int held)
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6").Settled();
        var drifter = town.Drifters[0];
        // With the heart refusing rope and no other store finished, the drifter has nowhere to put
        // what it holds.
        town.Heart.Inventory.Storage!.Filter.RemoveAcceptedItem(Town.Kind("rope"));
        for (var i = 0; i < held; i++) drifter.Inventory.AddItem(new(Town.Kind("rope")));
        var raft = town.Place("crate_stack", Work.East);
        town.RunUntil(raft.IsFinished);
        // Once finished, the raft is itself a store that takes rope, so the load can be put down
        // at last.
        town.RunUntil(() => town.Stock("rope", raft), reaches: held);
        Assert.Equal((6, held), (town.Total("driftwood"), town.Total("rope")));
    }

    [Fact]
    public void A_drifter_with_full_hands_swims_to_no_landmark()
    {
        using var town = Town.Start(drifters: 1).Settled();
        town.Heart.Inventory.Storage!.Filter.RemoveAcceptedItem(Town.Kind("rope"));
        // Five ropes fill the hands and no store takes them, so salvage from the wreck could not
        // be carried.
        for (var i = 0; i < 5; i++) town.Drifters[0].Inventory.AddItem(new(Town.Kind("rope")));
        town.Tick(town.Landmark("ship_wreck", (70, 20)), "timber");
        town.Run(5);
        Assert.Null(town.Drifters[0].Assignment);
    }

    [Fact]
    public void A_hauler_sets_off_with_one_word_in_its_own_pitch_however_many_trips_it_makes()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 7").Settled();
        var who = town.Drifters[0].Descriptor;
        who.SetVoicePitch(1.5f);
        var words = town.Listen(GameEventType.AgentStartProject);
        var raft = ForbidRopeInTheHeart(town);
        town.RunUntil(() => words.Count > 0);
        // Single demands exactly one such sound. The pitch may stray by 0.1 from the 1.5 that was
        // set for this drifter.
        Assert.InRange(Sounds.Playing.Single(sound => sound.Event == who.VoicePack!.StartTaskSounds).Pitch, 1.4f, 1.6f);
        town.RunUntil(() => town.Stock("rope", raft), reaches: 7);
        // Seven ropes at five to a load take two trips, yet the project is started once.
        Assert.Single(words);
    }

    [Fact]
    public void A_load_bound_for_a_store_that_is_salvaged_meanwhile_is_not_lost()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 4");
        var raft = ForbidRopeInTheHeart(town);
        town.RunUntil(() => town.Drifters[0].Carried(), reaches: 4);
        // The heart takes rope again before the raft goes, so the load has another place to end
        // up.
        town.Heart.Inventory.Storage!.Filter.AddAcceptedItem(Town.Kind("rope"));
        raft.Salvage();
        town.RunUntil(() => !raft.Exists(), maxSeconds: 200);
        town.Settled();
        Assert.Equal(4, town.Stock("rope", town.Heart));
    }

    [Fact]
    public void A_load_whose_store_a_save_has_lost_stays_out_of_a_heart_that_does_not_take_it()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 4");
        ForbidRopeInTheHeart(town);
        town.RunUntil(() => town.Drifters[0].Carried(), reaches: 4);
        // Gives the saved building an index that leads to no properties. The raft is then missing
        // after loading, while the drifter still holds the load meant for it.
        town.Load(new SaveMutator(town.Save()).With<int>("BuildablePersistentData.PropertiesIndex", _ => int.MaxValue));
        Assert.Contains("BuildableProperties could not be referenced", Assert.Single(town.TakeLog()).Message);
        town.Run(10);
        // The heart refuses rope, so the drifter has to keep the load instead of forcing it in.
        Assert.Equal(4, town.Drifters[0].Carried());
    }

    [Theory]
    [InlineData(SubInventoryType.Export)]
    [InlineData(SubInventoryType.Composition)]
    [InlineData(SubInventoryType.Liquid)]
    [InlineData(SubInventoryType.Modules)]
    public void A_load_that_a_save_sends_to_the_wrong_part_of_its_store_is_stored_all_the_same(SubInventoryType mistaken)
    {
        using var town = Town.Start(drifters: 1);
        var raft = town.Place("crate_stack", Work.East, finished: true);
        town.Give("rope 1", raft);
        // Here the refusal is turned round: the raft gives up its rope and the heart is where it
        // should go.
        raft.Inventory.Storage!.Filter.RemoveAcceptedItem(Town.Kind("rope"));
        town.RunUntil(() => town.Drifters[0].Carried(), reaches: 1);
        const string Target = "ProjectAssignmentPersistentData.ItemsToHaul[].TargetSubInventory";
        // The saved load now names a part of the heart that is not the one for stored goods, and
        // it must reach the stock all the same.
        town.Load(new SaveMutator(town.Save()).With<SubInventoryType>(Target, _ => mistaken));
        // Empties the log of what the loading wrote, so that the final check covers just the
        // delivery.
        town.TakeLog();
        town.RunUntil(() => town.Stock("rope", town.Heart), reaches: 1);
        Assert.Empty(town.TakeLog());
    }

    [Fact]
    public void An_item_that_vanishes_before_it_is_fetched_is_given_up_and_replaced()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 7");
        var raft = town.Place("crate_stack", Work.East);
        // Waits for a full list of five and then picks one from its middle, so items on both sides
        // of the gap must still be handled.
        town.RunUntil(() => town.Drifters[0].Assignment is { ItemsToHaul.Count: 5 });
        var lost = town.Drifters[0].Assignment!.ItemsToHaul[2].Item;
        lost.TakeFromInventory();
        // With its inventory cleared as well, the item is nowhere in the town and cannot be
        // fetched.
        lost.Inventory = null;
        town.RunUntil(raft.IsFinished);
        // The lost piece must no longer be claimed by the project. Of seven pieces one vanished
        // and six were built in, so the stock is 0.
        Assert.Null(lost.Project);
        Assert.Equal(0, town.Stock("driftwood"));
    }

    [Fact]
    public void An_item_that_its_target_refuses_goes_back_where_it_lay()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 1").Settled();
        var full = town.Place("crate_stack", Work.East, finished: true);
        // Thirty planks fill the raft, so the transfer below has no room to succeed.
        town.Give("planks 30", full);
        var rope = town.Heart.Inventory.ReturnAllItems()[0];
        // Assignment and load are made by hand because a town would not send a drifter to a full
        // store.
        var assignment = new ProjectAssignment(new(Work.Kind(), full.SceneObject), town.Drifters[0], isIdleProject: false);
        var load = new ItemToHaul(assignment, rope, full.Inventory, SubInventoryType.Storage, isGeneralListItem: false);

        load.TransferItemToInventory(full.Inventory, SubInventoryType.Storage);
        // The failed transfer leaves the rope on its way. Disposing of the load as unfinished is
        // what returns it to the heart.
        load.Dispose(finished: false);
        Assert.Contains(town.TakeLog(),
            entry => entry.Message.StartsWith("Unable to transfer item 'rope'", StringComparison.Ordinal));
        Assert.Equal(1, town.Stock("rope", town.Heart));
    }

    [Fact]
    public void A_drink_in_the_load_does_not_take_the_dry_goods_into_the_tank()
    {
        using var town = Town.Start(drifters: 1).Settled();
        var drifter = town.Drifters[0];
        List<Item> load = [new(Town.Kind("water")), new(Town.Kind("rope"))];
        drifter.Inventory.AddItems(load, SubInventoryType.Storage);
        // Just the water gets its place reserved beforehand. The rope's place is left to the first
        // task of the project.
        town.Community.ReserveIncomingItems(load[0]);
        var hand = Assets.Get<DrifterRigEventType>("item_hand_over");
        // The tasks run in the order given: places are reserved first and then the hauling uses
        // them.
        var kind = new ProjectProperties
        {
            RequiresGeneralStorageSpace = true,
            TaskQueue = [new ReserveGeneralItemsToHaul(), new HaulItems { AnimationEventType = hand }],
        };
        new Project(kind, town.Heart.SceneObject, load).AssignAgent(drifter);
        town.Settled();
        // Each item goes to the part that suits it. If the water's target were used for the whole
        // load, the rope would end up in Liquid too.
        Assert.Equal([SubInventoryType.Liquid, SubInventoryType.Storage], load.Select(item => item.SubInventory));
        Assert.Equal(0, drifter.Carried());
    }

    [Fact]
    public void A_hauler_that_takes_items_one_by_one_also_brings_those_added_on_its_way()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 3").Settled();
        var (drifter, raft) = (town.Drifters[0], town.Place("crate_stack", Work.East, finished: true));
        var rope = town.Heart.Inventory.ReturnAllItems();
        var haul = new VariableHaulGeneralItems { AnimationEventType = Assets.Get<DrifterRigEventType>("item_hand_over") };
        var project = new Project(new() { TaskQueue = [haul] }, raft.SceneObject, rope[..2]);
        // Taken before the drifter is assigned, so that the ending cannot be missed.
        var endings = project.Endings();
        project.AssignAgent(drifter);
        town.RunUntil(() => drifter.Carried(), reaches: 1);
        // The third rope joins while the drifter has one in hand, so it was not part of the load
        // the haul began with.
        project.AddItem(rope[2]);
        town.RunUntil(() => endings.Count > 0);
        // The project must end as a success, and with all three ropes rather than the two it was
        // given.
        Assert.Equal((true, 3), (endings[0], town.Stock("rope", raft)));
    }

    [Fact]
    public void A_builder_that_does_not_haul_clears_a_salvaged_site_but_no_store()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 2");
        town.Drifters[0].SetDuties((AssignmentType.Constructing, AssignmentPriority.Default));
        var store = ForbidRopeInTheHeart(town);
        town.Run(15);
        // The rope could move to the raft, but with Constructing as its one duty the drifter
        // leaves it alone.
        Assert.Equal(0, town.Stock("rope", store));

        var wreck = town.Place("crate_stack", Work.West, finished: true);
        wreck.Salvage();
        town.RunUntil(() => !wreck.Exists(), maxSeconds: 200);
        town.Settled();
        // The six pieces of the wreck were carried home by the same drifter, and the store has
        // still not been given rope.
        Assert.Equal((6, 0), (town.Stock("driftwood"), town.Stock("rope", store)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    public void However_the_work_is_interrupted_nothing_is_lost_and_all_gets_done(int seed)
    {
        using var town = Town.Start(drifters: 4, stock: "driftwood 20, rope 9", seed: seed);
        // A dice of its own with a fixed seed makes each run repeat the same interruptions.
        var dice = new Dice(seed);
        ForbidRopeInTheHeart(town);
        town.Place("crate_stack", Work.West);
        for (var round = 0; round < 60; round++)
        {
            // Stretches of random length in coarse frames of 8/60 second let the interruptions
            // fall at uneven moments of the work.
            town.Game.Run(dice.Range(0.2f, 2f), frame: 8 / 60f);
            // One chance in eight of a reload in each round. The drifters are looked up afresh on
            // the next line, after a possible load.
            if (dice.Range(0, 8) == 0) town.SaveAndLoad();
            town.Drifters[dice.Range(0, 4)].Assignment?.Stop(ProjectFlags.Priority);
            town.AssertBooksAreRight();
        }
        // The pattern asks for exactly two rafts, so a site lost or doubled by a reload keeps the
        // wait from ending.
        town.RunUntil(() => town.Buildings("crate_stack") is [_, var second] && second.IsFinished());
        town.RunUntil(() => town.Stock("rope", town.Heart), reaches: 0);
        town.Settled();
        // Of 20 driftwood the second raft took 6, which leaves 14. The nine ropes have changed
        // stores but not their number.
        Assert.Equal((14, 9), (town.Stock("driftwood"), town.Stock("rope")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_salvage_that_is_picked_up_makes_a_drifter_dirty(bool staysWanted)
    {
        using var town = Town.Start(drifters: 1).Settled();
        var (drifter, heap) = (town.Drifters[0], town.Place("crate_stack", Work.East, finished: true));
        // Two units of pollution for one rope make the expected level easy to tell from none.
        Town.Override(Town.Kind("rope"), nameof(ItemProperties.SalvagePollution), 2f);
        town.Give("rope 1", heap);
        var hand = Assets.Get<DrifterRigEventType>("item_hand_over");
        var debris = new Debris(heap.Inventory.ReturnAllItems()[0]);
        var kind = new ProjectProperties
        {
            TaskQueue =
            [
                new ReserveSalvageableItemsToHaul(),
                new HaulMarkerItems { AnimationEventType = hand, Attribute = DrifterAttributes.AttributeType.Salvaging },
                new HaulItems { AnimationEventType = hand },
            ],
        };
        new Project(kind, heap.SceneObject, debris).AssignAgent(drifter);
        // Changed after the assignment but before more time is run, so in the false case the
        // target withdraws its item from a drifter already on the job.
        debris.IsWanted = staysWanted;
        town.Settled();
        // Dirt comes with the pick-up: one rope brought home gives 2, while a rope that was no
        // longer wanted stays put and leaves the drifter clean.
        Assert.Equal(staysWanted ? (1, 2f) : (0, 0f), (town.Stock("rope", town.Heart), drifter.Vitals.Pollution.Level));
    }

    /// <summary>
    /// A salvage target with a single item, whose answers about that item follow IsWanted, so a
    /// test can withdraw it at a chosen moment.
    /// </summary>
    sealed class Debris(Item only) : ISalvageTarget
    {
        public Dictionary<ItemProperties, bool> ItemFilter { get; } = [];

        public int PopulateItemList(Itemlist itemList) => 0;

        public void ToggleItemFilter(ItemProperties itemProperties) { }

        public bool ReturnIsItemFilterToggled(ItemProperties itemProperties) => true;

        public bool IsWanted = true;

        public void PopulateItemsToHaul(ProjectAssignment assignment)
        {
            // When unwanted, the item is left off the list, so the assignment gets nothing to
            // haul.
            if (IsWanted) assignment.AddItemToHaul(only, SubInventoryType.Storage);
        }

        public ProjectBlocker ReturnProjectBlockers(Project project) => ProjectBlocker.None;

        public bool ReturnIsSalvageableItem(Item item) => IsWanted;

        public bool ReturnHasSalvageableItems(Project project, Agent agent) => IsWanted;

        public bool ReturnIsSalvaged() => true;

        public float ReturnSalvageItemExperience(Item item) => 0;
    }
}
