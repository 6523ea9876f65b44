/*
 * Sends boats from their jetties to floating goods, fish and islands, and checks that boat, crew
 * and load come home, also after a save, a blocked way or a lost captain. A test sets up a town
 * with a boat, lays out goods and a buoy over them, and lets time pass until the goods are in
 * stock and IsHome holds. The buoy's project makes drifters man the boat, and the mooring point
 * links the boat to its berth. Loading replaces the scene's objects, so boats are found again
 * through OnlyBoat afterwards.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class BoatTests
{
    /// <summary>
    /// Searches the scene at each use and therefore stays valid after a load. Single throws if
    /// there is no boat or more than one, so this and IsHome suit only towns with exactly one.
    /// </summary>
    static Boat OnlyBoat => Scenes.FindAll<Boat>().Single();

    /// <summary>
    /// The boat must lie at its own berth and each drifter must stand on something built, not swim
    /// or sit aboard. Exists comes first because a boat without any mooring would otherwise pass:
    /// null equals null.
    /// </summary>
    static bool IsHome(Town town) =>
        OnlyBoat.CurrentMooringPoint.Exists() && OnlyBoat.CurrentMooringPoint == OnlyBoat.TownMooringPoint
        && town.Drifters.TrueForAll(drifter => drifter.Navigator.Terrain == Navigator.TerrainType.Construction);

    [Fact]
    public void A_skiff_is_built_in_its_berth_fetches_what_no_swimmer_reaches_and_can_be_salvaged_again()
    {
        using var town = Town.Start(stock: "planks 8, rope 3");
        var boat = town.Boat(finished: false);
        town.RunUntil(() => boat.Buildable.IsFinished());
        // Five heaps of 5 in a slanting row from (200, -40) to (212, -24), 25 driftwood in all,
        // around the buoy that is set at (205, -30).
        for (var i = 0; i < 5; i++) town.Float("driftwood 5", (200 + 3 * i, -40 + 4 * i));
        var departures = 0;
        // An update that finds the berth empty counts as a departure. OrNull covers a jetty that
        // no longer exists when the event comes.
        boat.TownMooringPoint!.MooringPointUpdated.Add(
            () => departures += boat.TownMooringPoint.OrNull()?.IsEmpty == true ? 1 : 0);

        town.Mark((205, -30), "boat_marker");
        town.RunUntil(() => town.Stock("driftwood") == 25 && IsHome(town) && boat.CanBeDeconstructed(), maxSeconds: 400);
        // The 25 pieces take two trips. This is checked before the salvage, which could change the
        // berth again.
        Assert.Equal(2, departures);

        boat.Buildable.Salvage();
        town.RunUntil(() => !boat.Exists() && town.Stock("planks") == 8, maxSeconds: 600);
        Assert.True(town.Community.IsThereAMooringPointFree());
    }

    [Fact]
    public void Two_buoys_take_turns_with_the_only_boat()
    {
        using var town = Town.Start(drifters: 2);
        town.Boat();
        town.Float("driftwood 3", (200, 0));
        town.Float("scrap 3", (-200, 0));
        // The buoys lie 400 apart on opposite sides of the town, so the goods of both arrive only
        // if the first doesn't keep the boat for good.
        town.Mark((200, 0), "boat_marker");
        town.Mark((-200, 0), "boat_marker");
        town.RunUntil(() => town.Stock("driftwood") == 3 && town.Stock("scrap") == 3, maxSeconds: 300);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_boat_brings_only_as_much_water_as_the_tanks_have_room_for_and_all_of_the_timber(int room)
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        town.FillTanks();
        // Each removal makes room for one water in the full tanks: none in the first case, two in
        // the second.
        for (var i = 0; i < room; i++) town.Heart.Inventory.RemoveItem(Town.Kind("water"), SubInventoryType.Liquid);
        var island = town.Landmark("green_island", (230, 0));
        // The amount is read before anyone lands, because it falls as the crew carries timber
        // away. It arrives in the town as driftwood.
        var timber = island.Left("timber");
        town.Tick(island, "provisions");
        town.Tick(island, "timber");
        town.RunUntil(() => town.Stock("driftwood", town.Heart), reaches: timber, 2000);
        // Water that found no room in the tanks would still lie in the hold, so an empty hold
        // shows that no more was taken than fits.
        Assert.True(boat.Buildable.Inventory.ReturnIsEmpty());
    }

    [Fact]
    public void What_no_store_takes_off_the_boat_can_be_thrown_overboard()
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        // With the tanks full, nobody unloads the 2 water, and they stay in the hold for the
        // clicks below.
        town.FillTanks();
        town.Give("water 2", boat.Buildable);
        Selector.Select(boat.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        town.Run(1);
        var hold = Scenes.FindFirst<BoatPanel>()!.GetInChildren<InventoryView>()!;
        for (var left = 1; left >= 0; left--)
        {
            // The slot is looked up again in each round, as the view may change when an item goes.
            // One right click throws out one piece, so 1 and then 0 are left.
            town.Game.Click(hold.GetInChildren<InventoryPanelItemSlot>()!, MouseButton.Right);
            Assert.Equal(left, boat.Buildable.Inventory.ReturnAllItems().Count);
        }
    }

    [Fact]
    public void A_skiff_leaves_what_it_can_not_get_to_and_the_buoy_says_so_until_there_is_a_way()
    {
        using var town = Town.Start(drifters: 1);
        town.Settled().Boat();
        town.Float("driftwood 3", (60, 0));
        town.Float("scrap 3", (20, 0));
        // Five stacks at and around (20, 0) shut in the scrap. The spread places them at once and
        // keeps them in a list; a lazy query would place them again when the loop at the end goes
        // through it.
        List<Buildable> pen = [.. new[] { (20f, 5f), (20f, -5f), (15f, 0f), (25f, 0f), (20f, 0f) }
            .Select(at => town.Place("crate_stack", at, finished: true))];
        var buoy = town.Mark((40, 0), "boat_marker", size: 2)!;

        town.RunUntil(() => town.Stock("driftwood") == 3 && IsHome(town), maxSeconds: 300);
        // Half a minute more shows that the boat doesn't set out again for goods it can't get to.
        town.Run(30);
        // The buoy took what was open at (60, 0) and keeps its project with NoWay as the blocker,
        // so the scrap is fetched as soon as the stacks are gone.
        Assert.Equal((3, ProjectBlocker.NoWay), (town.Afloat("scrap"), buoy.Project!.Blockers));
        Assert.True(IsHome(town));

        foreach (var building in pen) building.Remove();
        town.RunUntil(() => town.Stock("scrap"), reaches: 3, maxSeconds: 300);
    }

    [Fact]
    public void A_fishing_buoy_waits_for_a_trawler()
    {
        using var town = Town.Start();
        town.Settled().Boat();
        town.Float("herring 4", (-80, 0));
        var buoy = town.Mark((-80, 0), "fishing_marker")!;
        town.Run(1);
        // There is a boat in the town, but not of the kind that fishing needs, and the buoy
        // reports that as no boat available.
        Assert.Equal(ProjectBlocker.NoBoatAvailable, buoy.Project!.Blockers);

        // The first boat occupies the existing berth, so the trawler needs a second jetty before
        // it can be added.
        town.Place("mooring_point", at: (0, -7), finished: true);
        town.Boat("fishing_boat");
        town.RunUntil(() => town.Stock("herring"), reaches: 4);
    }

    [Fact]
    public void Fishing_from_fish_to_fish_lands_the_catch_and_holds_the_salvage_lock_meanwhile()
    {
        // The content adds a project in which only the Fishing task stands between taking the
        // salvage lock and giving it back, so the lock shows exactly when fishing begins and ends.
        using var town = Town.Start(drifters: 1, content: """
            ProjectProperties test_angling:
              assignmentType: Fishing
              canHaveEmptyGeneralList: true
              requirements: [{ kind: SalvageTargetRequirement }]
              taskQueue:
                - { kind: ReserveBoat, boatType: FishingBoat }
                - { kind: ReserveSalvageableItemsToHaul }
                - { kind: EmbarkBoat }
                - { kind: SalvageLock, lock: true }
                - { kind: Fishing, animationEventType: item_hand_over }
                - { kind: SalvageLock, lock: false }
                - { kind: DisembarkBoat }
            """);
        // Buoys placed from here on use the test project, so this has to come before Mark.
        Town.Override(Assets.Get<MarkerCursorProperties>("fishing_marker"), "_projectProperties",
            Assets.Get<ProjectProperties>("test_angling"));
        town.Boat("fishing_boat");
        town.Float("herring 2", (-80, 0));
        town.Float("herring 2", (-70, 8));
        town.Mark((-75, 0), "fishing_marker");

        town.RunUntil(() => town.Drifters[0].SalvageLock);
        town.RunUntil(() => !town.Drifters[0].SalvageLock);
        // The fish float at two places, 2 at each. None may be left when the lock is released, so
        // both places are fished within one task.
        Assert.Equal(0, town.Afloat("herring"));
        town.RunUntil(() => town.Stock("herring"), reaches: 4);
    }

    [Fact]
    public void Whenever_a_trip_is_saved_the_boat_its_captain_and_its_load_come_home()
    {
        using var town = Town.Start(drifters: 2);
        var name = town.Boat().Buildable.Name;
        town.Patch("kelp_bed", (10, -70));
        var mussels = town.Afloat("mussels");
        // Kelp is taken out of the buoy's filter, so the trip is for the mussels and the loop can
        // use their number as its goal.
        town.Mark((10, -70), "boat_marker")!.ToggleItemFilter(Town.Kind("kelp"));
        // Each round runs 4.2 seconds with one save in it, so the saves fall in many different
        // moments of the trip. The loop ends when all mussels are in stock and the boat is home;
        // 150 rounds, or 630 seconds, are the most it may take.
        for (var round = 0; town.Stock("mussels") < mussels || !IsHome(town); round++)
        {
            Assert.True(round < 150, "The boat is never done");
            town.Run(4.1f);
            town.SaveAndLoad();
            town.Run(0.1f);
            town.AssertBooksAreRight();
        }
        Assert.Equal(name, OnlyBoat.Buildable.Name);
    }

    [Fact]
    public void A_jetty_that_is_walled_in_says_so_and_the_crew_still_gets_home()
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        var jetty = boat.TownMooringPoint!;
        town.Float("driftwood 3", (0, 120));
        town.Mark((0, 120), "boat_marker");
        town.RunUntil(() => boat.Transform.Position.Z > 60);
        // A jetty can't be taken down while its boat is at sea, or the boat would have no berth to
        // return to.
        Assert.False(jetty.Buildable.CanBeDeconstructed(out _));

        // Each walkway starts from the end of the one before, so the order of the list matters. It
        // goes out along one side, across at 21 and back along the other, and the last piece
        // closes the ring at the heart.
        var corner = town.Heart;
        foreach (var (from, to) in new[]
        {
            ((-4f, 4f), (-4f, 12f)), ((-4f, 14f), (-4f, 20f)), ((-3f, 21f), (3f, 21f)), ((4f, 20f), (4f, 14f)),
        })
            corner = town.Walkway(corner, from, to, finished: true, kind: "walkway_8").EndHookable!.Buildable;
        town.Walkway(corner, (4, 12), (4, 4), to: town.Heart, finished: true, kind: "walkway_8");
        town.RunUntil(() => jetty.IsBlocked, maxSeconds: 5);

        // IsHome still asks for the boat to be moored, so the crew must get back to the berth and
        // onto the town although the jetty reports that it is blocked.
        town.RunUntil(() => town.Stock("driftwood") == 3 && IsHome(town));
    }

    [Fact]
    public void A_boat_that_is_given_another_jetty_is_taken_there_also_after_loading()
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        boat.MoveTo(town.Place("mooring_point", at: (0, -7), finished: true).Get<MooringPoint>()!);
        // The save comes right after the order to move, before any time has passed, so the order
        // itself has to be kept in it.
        town.SaveAndLoad();

        town.RunUntil(() => IsHome(town));

        Assert.True(OnlyBoat.Transform.Position.Z < 0);
        // The first jetty must be free for another boat once this one lies on the other side, at
        // negative Z.
        Assert.True(town.Buildings("mooring_point")[0].Get<MooringPoint>()!.IsAvailableForMooring);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_boat_that_is_closed_in_gets_to_another_jetty_all_the_same(bool isClosedInBefore)
    {
        using var town = Town.Start(heart: "barge_heart");
        var jetty = town.Place("mooring_point", at: (0, 13), finished: true).Get<MooringPoint>()!;
        if (!isClosedInBefore) OnlyBoat.MoveTo(jetty);
        // The tank closes the boat in. The move is ordered either before or after that, and both
        // must end alike.
        town.Place("water_tank", at: (5, -7), finished: true);
        town.Run(1);
        if (isClosedInBefore) OnlyBoat.MoveTo(jetty);
        town.Run(1);
        Assert.Equal((OnlyBoat, true), (jetty.MooredBoat, OnlyBoat.CanBeMoved()));
        // No project is left for the boat, so the move doesn't depend on a drifter who would have
        // to find a way out.
        Assert.DoesNotContain(town.Community.Projects, project => project.Target == OnlyBoat.SceneObject);
    }

    [Fact]
    public void A_boat_adrift_stays_where_it_was_left_until_somebody_fetches_it_back()
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        town.Float("driftwood 3", (0, 120));
        var buoy = town.Mark((0, 120), "boat_marker")!;
        town.RunUntil(() => boat.Transform.Position.Z > 50);
        // The boat loses its berth while it is out, and without the buoy there is no work left for
        // it either. Both are needed for it to end up adrift.
        boat.TownMooringPoint!.UnlinkBoat(boat);
        buoy.Remove();
        town.RunUntil(() => boat.NeedsReclaiming());
        town.Settled();

        var place = boat.Transform.Position;
        DebrisTests.Sail(new(30, 0, 0));
        town.SaveAndLoad();
        // Sailing moves the town by 30, and positions are measured from the town, so a boat that
        // stays in its place in the sea appears 30 further back: an X of 0 becomes -30.
        Assert.True(OnlyBoat.Transform.Position.IsInRangeXZ(place - new Vector3(30, 0, 0), 0.1f),
            $"{OnlyBoat.Transform.Position} from {place}");

        OnlyBoat.Reclaim();
        town.RunUntil(() => IsHome(town));
        Assert.True(town.Community.HasBoat());
    }

    [Fact]
    public void A_jetty_whose_boat_was_left_adrift_out_of_reach_takes_a_new_one()
    {
        using var town = Town.Start(stock: "planks 8, rope 3");
        var lost = town.Boat();
        town.Float("driftwood 3", (0, 120));
        town.Mark((0, 120), "boat_marker");
        town.RunUntil(() => lost.Transform.Position.Z > 50);
        // Without its captain the boat can't come back by itself, and sailing 900 further puts it
        // out of reach.
        lost.Captain!.KillAgent();
        DebrisTests.Sail(new(900, 0, 0));
        town.SaveAndLoad();

        var hands = new BuildingHands(town);
        hands.Take("SalvagingBoat");
        // No other jetty was placed, so the new boat has to go into the berth that the lost one
        // had.
        hands.Click(0, 9);
        Assert.True(town.Community.HasBoat());
    }

    [Fact]
    public void A_boat_that_the_town_leaves_behind_at_work_is_back_in_its_berth()
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        town.Patch("wood_drift", (0, 100));
        town.Mark((0, 100), "boat_marker");
        town.RunUntil(() => boat.Buildable.Inventory.HasItems());

        // The town sails away while the boat is loading. Unlike a boat adrift, this one still has
        // its berth and captain, so it is brought along.
        DebrisTests.Sail(new(900, 0, 0));

        // The drift can yield any of the three goods, so one piece of any kind proves that the
        // load was kept.
        town.RunUntil(() => IsHome(town) && town.Stock("driftwood") + town.Stock("old_net") + town.Stock("planks") > 0);
    }

    [Fact]
    public void The_barge_works_its_own_boat_from_the_first_day()
    {
        using var town = Town.Start(heart: "barge_heart");
        town.Float("scrap 5", (-40, 200));
        town.Mark((-40, 200), "boat_marker");
        town.RunUntil(() => OnlyBoat.Transform.Position.Z > 30);
        // The berth must count as occupied ground even while the boat is away, or something could
        // be built there before it returns.
        Assert.True(Buildable.IsPointOverlapping(OnlyBoat.TownMooringPoint!.MooringTransform.Position));
        town.RunUntil(() => town.Stock("scrap") == 5 && IsHome(town));
    }

    [Fact]
    public void Nothing_can_be_built_where_the_barges_boat_moors_and_the_preview_says_why()
    {
        using var town = Town.Start(heart: "barge_heart", stock: "driftwood 8");
        var berth = OnlyBoat.TownMooringPoint!.MooringTransform.Position;
        var hands = new BuildingHands(town);
        hands.Take("crate_stack");
        // The click goes to the very spot where the boat moors. The preview must refuse the stack
        // and give the berth as its reason.
        hands.Click(berth.X, berth.Z);
        Assert.Equal("A boat moors here", BuildablePreviewTooltip.Instance!.Reason);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_berth_that_is_closed_in_says_so_and_takes_no_boat(bool hasWayOut)
    {
        using var town = Town.Start(stock: "planks 12, rope 5");
        town.CloseOffEast(leavesGap: hasWayOut);
        var hands = new BuildingHands(town);
        hands.Take("mooring_point");
        hands.Click(8, 0);
        var jetty = town.Buildings("mooring_point").Single().Get<MooringPoint>()!;
        jetty.Buildable.FinishBuilding();
        town.Run(1);
        // The jetty itself may be built in either case. Only the alert tells that a boat would
        // find no way out of it.
        Assert.Equal(!hasWayOut, jetty.Alerts().Any(alert => alert.Name == "berth_blocked"));
        hands.Take("SalvagingBoat");
        // The marker of a free berth shows while the boat is in hand, and only at a jetty that
        // could take it.
        Assert.Equal(hasWayOut, jetty.FreeMooringPointPrefab!.ActiveSelf);
        hands.Click(jetty.MooringTransform.Position.X, jetty.MooringTransform.Position.Z);
        Assert.Equal(hasWayOut, town.Community.HasBoat());
        if (!hasWayOut) Assert.Equal("No boat could get out of this berth", BuildablePreviewTooltip.Instance!.Reason);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Passengers_of_a_boat_that_is_lost_or_left_at_sea_swim_home(bool isRemoved)
    {
        using var town = Town.Start(drifters: 1).Settled();
        var (boat, passenger) = (town.Boat(), town.Drifters[0]);
        // Passage is reserved before boarding, and the boat is then moved off its berth, so the
        // passenger is out at sea when he loses it.
        boat.ReservePassage(passenger);
        boat.BoardPassenger(passenger);
        boat.TownMooringPoint!.UnmoorBoat(moveBoat: true);

        if (isRemoved) boat.Buildable.Remove();
        else boat.Disembark(passenger);

        Assert.True(passenger.IsInWater);
        // Settled lets the town come to rest first. The same drifter must still belong to it, so
        // nobody is lost with the boat.
        Assert.Equal([passenger], town.Settled().Drifters);
    }

    [Fact]
    public void The_player_builds_a_boat_at_the_jetty_near_the_pointer_and_moves_it_from_the_jettys_panel()
    {
        using var town = Town.Start(drifters: 1, stock: "planks 8, rope 3");
        var hands = new BuildingHands(town);
        var (north, south) = (Jetty(7), Jetty(-7));
        hands.Take("SalvagingBoat");
        Assert.True(north.FreeMooringPointPrefab!.ActiveSelf);
        var berth = north.MooringTransform.Position;
        // The pointer counts as near a berth up to about 10 away: at 10.5 nothing is built, at 9.5
        // the boat goes to the north jetty.
        hands.Click(berth.X, berth.Z + 10.5f);
        Assert.False(town.Community.HasBoat());
        hands.Click(berth.X, berth.Z + 9.5f);
        Assert.False(south.FreeMooringPointPrefab!.ActiveSelf);
        // A new boat can't be moved until it is finished, so the wait also covers its building.
        town.RunUntil(() => north.MooredBoat!.CanBeMoved());

        Selector.Select(north.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        town.Run(0.3f);
        // The panel of the selected jetty lists just one boat. Move puts it in the player's hand,
        // and the next click, near the south jetty, sets where it goes.
        Scenes.FindAll<BoatEntry>().Single().Move();
        hands.Click(0, -10);

        town.RunUntil(() => south.MooredBoat.Exists());

        MooringPoint Jetty(float z) => town.Place("mooring_point", at: (0, z), finished: true).Get<MooringPoint>()!;
    }
}
