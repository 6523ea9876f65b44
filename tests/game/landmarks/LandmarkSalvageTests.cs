/*
 * Plays salvage at landmarks through a whole town: who may go, by swimming or by boat, what the
 * panel shows, and whether crew and goods come home. A test starts its own town, puts a landmark
 * at some distance, ticks categories by name and lets time run until a condition holds. It then
 * compares stock, what is left at the place, the state of the project and the look of the model.
 * Ticking works as a toggle, so a second tick of the same category calls its work off. The helpers
 * at the top and the bottom tell when the crew is back, which variant a model shows, and find the
 * button for a way.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class LandmarkSalvageTests
{
    /// <summary>
    /// Home takes both an empty assignment and standing on the town's own construction: a drifter
    /// who has finished but is still swimming or on a landmark does not count. In a town without
    /// drifters this is true at once.
    /// </summary>
    static bool IsEverybodyHome(Town town) =>
        town.Drifters.TrueForAll(
            drifter => drifter is { Assignment: null, Navigator.Terrain: Navigator.TerrainType.Construction });

    /// <summary>
    /// Reads the variant that the spawned model shows for a group, such as "full", "half" and then
    /// "" for timber that is used up, or "shut" and "open" for a lock. It needs a spawned landmark,
    /// so it can't be asked while the town is far away.
    /// </summary>
    static string Look(LandmarkSpawner place, string group) =>
        place.Behaviour().Landmark!.Get<LandmarkLayout>()!.Model.VariantOf(group);

    /// <summary>
    /// The distances lie on both sides of two limits: 140 can be swum, 160 needs a boat, and 320 is
    /// too far even for one. A finished boat is preferred also where swimming would do. A boat that
    /// is unfinished or being salvaged counts as none, and at 320 the distance is named before the
    /// missing boat.
    /// </summary>
    [Theory]
    [InlineData(140, "no", false, "")]
    [InlineData(160, "no", true, "Landmark_NoBoat")]
    [InlineData(140, "unfinished", false, "")]
    [InlineData(160, "unfinished", true, "Landmark_NoBoat")]
    [InlineData(160, "leaving", true, "Landmark_NoBoat")]
    [InlineData(140, "finished", true, "")]
    [InlineData(320, "finished", true, "Landmark_TooFarForBoats")]
    [InlineData(320, "no", true, "Landmark_TooFarForBoats")]
    public void The_panel_opens_on_the_way_that_suits_and_says_why_nobody_can_go(float edge, string boat,
        bool byBoat, string fault)
    {
        using var town = Town.Start(stock: "planks 8, rope 3");
        var skiff = boat == "no" ? null : town.Boat(finished: boat != "unfinished");
        if (boat == "leaving") skiff!.Buildable.Salvage();
        var wreck = town.Landmark("ship_wreck", (200, 0));
        var nearest = wreck.Behaviour().Landmark!.Obstacle.Polygon.Bounds.Min.X;
        // Measures from the near side of the obstacle, not from its centre at 200. If that side
        // lay at 185, an edge of 140 would move the town by 45.
        town.Shift(nearest - edge);

        // Read before anything is ticked, so the error belongs to the way that the panel chose on
        // opening.
        town.Open(wreck).GetInChildren<LandmarkPanelProjectButtons>()!.TryReturnError(out var error);
        town.Tick(wreck, "timber");

        Assert.Equal((byBoat, fault), (wreck.Behaviour().UseBoat, error.Term ?? ""));
        // A tick starts a project only where no fault was reported.
        Assert.Equal(fault == "", wreck.Action<LandmarkActionSalvage>().HasProject);
    }

    [Fact]
    public void What_is_left_at_a_place_is_offered_on_the_way_that_gets_there_now()
    {
        using var town = Town.Start(drifters: 1);
        var tower = town.Landmark("clock_tower", (0, 130));
        town.Tick(tower, tower.Action<LandmarkActionRevealMap>());
        town.RunUntil(() => tower.Action<LandmarkActionRevealMap>().IsCompleted && IsEverybodyHome(town), 300);

        // The first skiff is ready, and the town has moved on a little.
        var skiff = town.Boat();
        // The tower was 130 away; now it is 110 to one side and 220 to the other, about 246 in
        // all, which is beyond swimmers but within reach of a boat.
        town.Shift(-110, -90);
        Assert.Equal((true, false), Reopen());

        // And the other way round.
        skiff.Buildable.Salvage();
        // Salvaging takes time, so wait until the skiff is really gone before going back to the
        // distance of 130, where swimming is possible again.
        town.RunUntil(() => !skiff.Exists(), 200);
        town.Shift(110, 90);
        Assert.Equal((false, false), Reopen());

        (bool ByBoat, bool IsRefused) Reopen()
        {
            // Without deselecting, the tower would still be selected from the last time, and the
            // test is about the way chosen on a fresh opening.
            Selector.DeselectAll();
            var way = town.Open(tower).GetInChildren<LandmarkPanelProjectButtons>()!;
            return (tower.Behaviour().UseBoat, way.TryReturnError(out _));
        }
    }

    /// <summary>
    /// 148 and 298 lie just within the limits for swimmers and boats, so a crew that can set out
    /// must also be able to finish the way back.
    /// </summary>
    [Theory]
    [InlineData("green_island", 148, false)]
    [InlineData("green_island", 298, true)]
    [InlineData("ship_wreck", 148, false)]
    [InlineData("ship_wreck", 298, true)]
    public void What_is_fetched_from_a_place_at_the_very_end_of_their_reach_comes_home(string kind, float edge, bool byBoat)
    {
        using var town = Town.Start(drifters: 1);
        if (byBoat) town.Boat();
        var place = town.Landmark(kind, (200, 0));
        town.Shift(place.Behaviour().Landmark!.Obstacle.Polygon.Bounds.Min.X - edge);

        town.Tick(place, "timber");
        // The island yields driftwood and the wreck planks, so the sum rises with the first load
        // from either. Only the stock of the heart is counted.
        town.RunUntil(() => town.Stock("driftwood", town.Heart) + town.Stock("planks", town.Heart) > 0, 600);
        // The second tick takes the order back; otherwise the crew would go out again and not be
        // home within the time.
        town.Tick(place, "timber");
        town.RunUntil(() => IsEverybodyHome(town), 200);
        Assert.Equal(byBoat, place.Behaviour().UseBoat);
    }

    /// <summary>
    /// At 160 a boat would help, so the message is about swimming. At 320 it would not, and the
    /// message must not send the player to build one.
    /// </summary>
    [Theory]
    [InlineData(160, "Landmark_TooFarToSwim")]
    [InlineData(320, "Landmark_TooFarForBoats")]
    public void Swimmers_are_told_to_take_a_boat_only_as_far_as_one_goes(float edge, string fault)
    {
        using var town = Town.Start();
        town.Boat();
        var wreck = town.Landmark("ship_wreck", (200, 0));
        town.Shift(wreck.Behaviour().Landmark!.Obstacle.Polygon.Bounds.Min.X - edge);
        var way = town.Open(wreck).GetInChildren<LandmarkPanelProjectButtons>()!;
        // Set by hand after opening, because with a finished boat the panel opens on the boat by
        // itself.
        wreck.Behaviour().UseBoat = false;

        way.TryReturnError(out var error);

        Assert.Equal(fault, error.Term);
    }

    [Fact]
    public void A_finger_that_rests_on_a_line_reads_what_the_goods_are_and_orders_nothing()
    {
        using var town = Town.Start(drifters: 1);
        var island = town.Landmark("green_island", (45, 0));
        var fingers = new Fingers(town.Game);
        var lines = town.Open(island).GetAllInChildren<LandmarkActionSalvageCategoryToggle>();
        town.Run(0.5f);
        var garden = lines.Single(line => line.GetInChildren<Label>()!.PlainText == "Garden");

        var finger = fingers.Hold(garden.GetInChildren<Label>()!);
        town.Run(1);
        Assert.Equal("Feverleaf\nFeverleaf seed", TooltipPanel.FormatTooltip(TooltipPanel.Provider));
        // Letting go after a second of holding must not toggle the line. The next hold is released
        // with no time in between, which makes it a tap, and that does toggle it.
        fingers.Up(finger);
        Assert.False(garden.IsOn);
        fingers.Up(fingers.Hold(garden.GetInChildren<Label>()!));
        Assert.True(garden.IsOn);
    }

    /// <summary>The town was built, or sailed, right up to the place.</summary>
    [Fact]
    public void A_boat_lands_beside_the_decks_that_cover_a_landing_and_gets_home_again()
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        var mast = town.Landmark("weather_mast", (60, 0));
        town.Run(0.2f);
        var landings = mast.Behaviour().Landmark!.MooringPoints;
        // Puts a finished stack right on each mooring target, so the boat can only land if the
        // targets give way.
        foreach (var landing in landings)
            town.Place("crate_stack", at: (landing.MooringTarget.Position.X, landing.MooringTarget.Position.Z), finished: true);
        var goods = mast.Left("goods");
        town.Tick(mast, "goods");
        // A boat that has not left yet also lies at its town mooring, so the drop in goods is what
        // proves that the trip was made.
        town.RunUntil(() => mast.Left("goods") < goods && boat.CurrentMooringPoint == boat.TownMooringPoint, 200);

        // With the stacks gone the targets have to return to their entrances, which shows that the
        // shift was not permanent.
        foreach (var deck in town.Buildings("crate_stack")) deck.Remove();
        town.Run(0.2f);
        Assert.All(landings, landing => Assert.Equal(landing.EntranceTransform.Position, landing.MooringTarget.Position));
    }

    /// <summary>
    /// The wreck lies at 230, within reach of the boat but not of swimmers. Once Swim is chosen,
    /// the tick must not hold and no project may start, even though a boat is ready.
    /// </summary>
    [Fact]
    public void Nobody_swims_to_a_wreck_that_only_boats_can_reach()
    {
        using var town = Town.Start();
        town.Boat();
        var wreck = town.Landmark("ship_wreck", (230, 0));
        WayButton(town, wreck, "Swim").IsOn = true;
        town.Run(0.5f);
        town.Tick(wreck, "timber");
        Assert.Equal((false, false), (wreck.Category("timber").IsToggled, wreck.Action<LandmarkActionSalvage>().HasProject));
    }

    /// <summary>
    /// Each case asks for the way that can't be used: Boat in a town that has none, and Swim at
    /// 230, where the crew already goes by boat.
    /// </summary>
    [Theory]
    [InlineData(60, "Boat", "Landmark_NoBoat")]
    [InlineData(230, "Swim", "Landmark_TooFarToSwim")]
    public void Who_are_at_work_stay_there_when_the_player_asks_for_a_way_that_is_none(float edge, string way, string reason)
    {
        using var town = Town.Start();
        if (way == "Swim") town.Boat();
        var wreck = town.Landmark("ship_wreck", (edge, 0));
        town.Tick(wreck, "timber");

        var button = WayButton(town, wreck, way);
        button.IsOn = true;
        town.Run(0.5f);

        // The last value is the way in use before the click: a refused Swim leaves the crew on the
        // boat, a refused Boat leaves it swimming. The button must have gone off again by itself.
        Assert.Equal((true, false, way == "Swim"),
            (wreck.Action<LandmarkActionSalvage>().HasProject, button.IsOn, wreck.Behaviour().UseBoat));
        Assert.Contains(TooltipPanel.Instance!.GetAllInChildren<Label>(), label => label.Text == Texts.Get(reason));
    }

    /// <summary>
    /// The wreck holds 14 planks of timber. Two are taken, leaving 12, and the remaining 12 follow
    /// after the second start, so the stock must end at exactly 14 more than before.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Timber_that_is_unticked_after_two_planks_and_ticked_again_comes_home_exactly(bool byBoat)
    {
        using var town = Town.Start(drifters: 2);
        if (byBoat) town.Boat();
        var (wreck, before) = (town.Landmark("ship_wreck", (70, 20), turn: 40), town.Stock("planks"));

        town.Tick(wreck, "timber");
        town.RunUntil(() => wreck.Left("timber"), reaches: 12, 200);
        // Unticked with 12 left, while the last plank may still be on its way; the next wait shows
        // that both taken planks arrive.
        town.Tick(wreck, "timber");
        town.RunUntil(() => town.Stock("planks", town.Heart) == before + 2 && IsEverybodyHome(town), 200);
        Assert.Equal((12, "full"), (wreck.Left("timber"), Look(wreck, "timber")));
        town.AssertBooksAreRight();

        town.Tick(wreck, "timber");
        town.RunUntil(() => Look(wreck, "timber"), reaches: "half", 400);
        town.RunUntil(() => town.Stock("planks", town.Heart) == before + 14 && IsEverybodyHome(town), 600);
        // The goods were not ticked, so all 27 remain, and the action must still become inactive
        // once the timber has run out.
        Assert.Equal(("", 27), (Look(wreck, "timber"), wreck.Left("goods")));
        Assert.Equal(ILandmarkActionStates.Inactive, wreck.Action<LandmarkActionSalvage>().State);
    }

    /// <summary>
    /// The island is turned by 70 degrees so that facing the heap can't come from a default
    /// direction. A dot product above 0.95 allows about 18 degrees to either side.
    /// </summary>
    [Fact]
    public void All_of_a_crew_face_the_heap_that_they_work_at()
    {
        using var town = Town.Start(drifters: 3);
        var island = town.Landmark("green_island", (50, 0), turn: 70);
        var spot = island.Behaviour().Landmark!.Get<LandmarkLayout>()!.Model.Find("work_timber")!;

        town.Tick(island, "timber");
        island.Behaviour().SetAssignmentLimit(3);
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter.CurrentActivity == Activity.Landmark_TreeChopping));

        Assert.All(town.Drifters, drifter => Assert.True(Vector3.Dot(drifter.Transform.Forward, spot.Forward) > 0.95f));
    }

    /// <summary>
    /// The heart is filled to the brim with scrap, so the work must stop on storage space and then
    /// resume without another tick.
    /// </summary>
    [Fact]
    public void With_full_stores_the_work_says_so_and_goes_on_when_there_is_room()
    {
        using var town = Town.Start(drifters: 1);
        town.Give($"scrap {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        var mast = town.Landmark("weather_mast", (50, 0));
        town.Tick(mast, "goods");
        town.Run(5);
        Assert.Equal(ProjectBlocker.StorageSpace, mast.Action<LandmarkActionSalvage>().Project!.Blockers);
        Assert.NotEmpty(town.Open(mast).GetAllInChildren<PlaceableAlertIcon>());

        // The mast yields 6 scrap and 2 copper, so room for eight pieces is just enough. Copper is
        // what gets checked below, since the new scrap can't be told from the old.
        for (var i = 0; i < 8; i++) town.Heart.Inventory.RemoveItem(Town.Kind("scrap"));
        // Listening starts before the work goes on, so that a completion reported twice would
        // show.
        var heard = town.Listen(GameEventType.LandmarkActionCompleted);
        town.RunUntil(() => town.Stock("copper") == 2 && mast.Left("goods") == 0 && IsEverybodyHome(town), 400);
        Assert.Single(heard);
        Assert.True(mast.Behaviour().ReturnIsCompleted());
    }

    /// <summary>
    /// Only the timber is ticked, and the tanks are left with room. That room must not hide the
    /// alert, which has to name driftwood, the good that has nowhere to go.
    /// </summary>
    [Fact]
    public void Full_stores_are_named_also_when_the_tanks_would_take_what_nobody_ticked()
    {
        using var town = Town.Start(drifters: 1);
        town.Give($"scrap {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        var island = town.Landmark("green_island", (50, 0));
        town.Tick(island, "timber");
        town.Run(10);
        var panel = town.Open(island);
        Assert.Equal("No store has room: Driftwood",
            Assert.Single(panel.GetAllInChildren<PlaceableAlertIcon>()).GetInChildren<Label>()!.Text);
    }

    /// <summary>
    /// A drifter without duties, a full heart and full tanks give the work several reasons to stand
    /// still, so alerts appear while the boxes are ticked one by one.
    /// </summary>
    [Theory]
    [InlineData("ship_wreck")]
    [InlineData("castaway_raft")]
    [InlineData("clock_tower")]
    public void Ticked_boxes_stay_where_they_are_when_the_panel_says_what_holds_their_work_up(string place)
    {
        using var town = Town.Start(drifters: 1);
        town.Drifters[0].SetDuties();
        town.Give($"scrap {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        town.FillTanks();
        var panel = town.Open(town.Landmark(place, (60, 0)));
        town.Run(0.5f);
        var boxes = panel.GetAllInChildren<LandmarkActionToggle>();
        var places = Places();

        foreach (var box in boxes)
        {
            box.OnSubmit(new());
            town.Run(2);
            Assert.Equal(places, Places());
        }
        // Makes sure that alerts did show up; without them, boxes that keep their places would
        // prove nothing.
        Assert.NotEmpty(panel.GetAllInChildren<PlaceableAlertIcon>());

        // Rounded to whole units, so that tiny differences in layout don't count as a move.
        List<int> Places() => [.. boxes.Select(box => Numbers.RoundToInt(box.RectTransform.ScreenRect.Center.Y))];
    }

    /// <summary>
    /// The cases cover a refused boat, a refused swim, and a place that neither way can reach,
    /// because the message about the way must not push the boxes either.
    /// </summary>
    [Theory]
    [InlineData("ship_wreck", 60, false)]
    [InlineData("castaway_raft", 230, true)]
    [InlineData("clock_tower", 230, false)]
    public void Boxes_stay_where_they_are_whichever_way_is_chosen(string kind, float edge, bool hasBoat)
    {
        using var town = Town.Start(drifters: 1);
        if (hasBoat) town.Boat();
        var place = town.Landmark(kind, (edge, 0));
        var boxes = town.Open(place).GetAllInChildren<LandmarkActionToggle>();
        town.Run(0.5f);
        var places = Places();
        // Swim comes twice so that the change is seen in both directions.
        foreach (var way in (string[])["Swim", "Boat", "Swim"])
        {
            WayButton(town, place, way).IsOn = true;
            town.Run(0.5f);
            Assert.Equal(places, Places());
        }

        List<int> Places() => [.. boxes.Select(box => Numbers.RoundToInt(box.RectTransform.ScreenRect.Center.Y))];
    }

    /// <summary>
    /// The talk is ended 0.3 seconds after the tick, in the middle of the opening. The lock must
    /// still get to "open" rather than stay shut with its price paid.
    /// </summary>
    [Fact]
    public void A_lock_opens_also_when_somebody_stops_talking_while_the_camera_flies_to_it()
    {
        using var town = Town.Start(drifters: 1, stock: "tools 2");
        var wreck = town.Landmark("ship_wreck", (60, 0));
        town.Talk("bed_and_board");
        town.Tick(wreck, "locked");
        town.Run(0.3f);
        town.Box.EndDialogue();
        town.Run(4);
        Assert.Equal("open", Look(wreck, "lock"));
    }

    /// <summary>
    /// The hold has 10 pieces and costs one tool. The first tick finds no tools and changes
    /// nothing; the second pays, and of the two tools given one must be left at the end, after
    /// sailing, loading and ticking again.
    /// </summary>
    [Fact]
    public void A_locked_hold_takes_its_price_once_and_stays_open_through_sailing_and_loading()
    {
        using var town = Town.Start(drifters: 1);
        var wreck = town.Landmark("ship_wreck", (60, 0));
        town.Tick(wreck, "locked");
        Assert.Equal((false, "shut"), (wreck.Category("locked").Unlocked, Look(wreck, "lock")));

        town.Give("tools 2");
        town.Tick(wreck, "locked");
        Selector.DeselectAll();
        town.RunUntil(() => wreck.Left("locked"), reaches: 9, 200);

        town.Shift(2000);
        // This far away the landmark itself is gone, so the open lock and the 9 pieces left have
        // to be kept outside of it.
        Assert.False(wreck.Behaviour().Landmark.Exists());
        town.RunUntil(() => IsEverybodyHome(town));
        town.SaveAndLoad();
        // The second round saves a state that was itself loaded, which catches a value that is
        // read but not written again.
        town.SaveAndLoad();
        town.Shift(-2000);
        // Loading replaces the objects, so the wreck has to be fetched anew.
        wreck = town.Landmarks[0];
        Assert.Equal((9, "open"), (wreck.Left("locked"), Look(wreck, "lock")));

        town.Tick(wreck, "locked");
        town.RunUntil(() => town.Stock("copper") + town.Stock("salve"), reaches: 10, 400);
        Assert.Equal(1, town.Stock("tools"));
    }

    [Fact]
    public void A_paid_hold_is_ticked_before_its_lock_has_opened_and_a_second_click_calls_the_work_off()
    {
        using var town = Town.Start(drifters: 1, stock: "tools 1");
        var wreck = town.Landmark("ship_wreck", (60, 0));
        // While paused the lock can't open, which lets the test see a hold that is paid and ticked
        // but still looks shut.
        GameSpeedManager.Pause();
        var (hold, salvage) = (wreck.Category("locked"), wreck.Action<LandmarkActionSalvage>());

        town.Tick(wreck, "locked");
        Assert.Equal((true, true, "shut"), (hold.IsToggled, salvage.HasProject, Look(wreck, "lock")));

        town.Tick(wreck, "locked");
        // Calling the work off must not stop the lock, which was already paid for; only the tick
        // and the project go.
        town.RunUntil(() => Look(wreck, "lock"), reaches: "open");
        town.Run(2);
        Assert.Equal((false, false), (hold.IsToggled, salvage.HasProject));
    }

    /// <summary>
    /// The factory has three categories, and the machinery needs a forge. Until one stands, two
    /// lines are offered, and what the rest takes is named only after those two are empty.
    /// </summary>
    [Fact]
    public void What_the_town_lacks_the_building_for_is_not_offered_and_keeps_the_landmark_unfinished()
    {
        using var town = Town.Start();
        var factory = town.Landmark("factory", (80, 0));
        Assert.Equal(2, town.Open(factory).GetAllInChildren<LandmarkActionToggle>().Count);
        Assert.Equal([Town.Kind("bricks"), Town.Kind("scrap")],
            town.Open(factory).GetAllInChildren<MarkerPanelItemSlot>().Select(slot => slot.Properties));
        Assert.False(factory.Category("machinery").CanBeSalvaged);
        Assert.Equal("", factory.Behaviour().RestTakes);

        factory.Strip("bricks", "scrap");
        town.Run(0.1f);
        Assert.Contains("What is left takes: Forge", town.Open(factory).GetAllInChildren<Label>().Select(label => label.Text));

        Selector.DeselectAll();
        town.Place("forge", (10, 0), finished: true);
        town.Run(1);
        // The two emptied lines still count, so the machinery makes three.
        Assert.Equal(3, town.Open(factory).GetAllInChildren<LandmarkActionToggle>().Count);
    }

    /// <summary>
    /// In a town without research the forge can't be built yet, so the text has to go on with what
    /// to research first.
    /// </summary>
    [Fact]
    public void A_place_whose_rest_takes_a_building_that_nobody_can_build_yet_names_the_research()
    {
        using var town = Town.Start(researched: false);
        var factory = town.Landmark("factory", (80, 0));
        factory.Strip("bricks", "scrap");
        town.Run(0.1f);
        Assert.StartsWith("What is left takes: Forge. First research Smithing", factory.Behaviour().RestTakes);
    }

    /// <summary>
    /// Farming is switched off either once somebody has been assigned or right after the tick,
    /// before any time has passed; the project must end in both cases.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Without_a_farmer_the_work_in_the_garden_ends_and_its_line_goes_until_there_is_one_again(bool isOnTheWay)
    {
        using var town = Town.Start(drifters: 1);
        var farm = town.Landmark("drowned_farm", (60, 0));
        town.Tick(farm, "garden");
        if (isOnTheWay) town.RunUntil(() => farm.Action<LandmarkActionSalvage>().Project!.Assignments.Count > 0);
        Assert.Equal(3, Lines());

        town.Drifters[0].SetAssignmentEnabled(AssignmentType.Farming, false, AssignmentPriority.None);
        town.RunUntil(() => IsEverybodyHome(town));
        Assert.Equal((2, ILandmarkActionStates.Inactive), (Lines(), farm.Action<LandmarkActionSalvage>().State));

        town.Drifters[0].EnableAssignment(AssignmentType.Farming);
        town.Run(1);
        // The line returns unticked, so the work does not start again until the player asks for
        // it.
        Assert.Equal((3, false), (Lines(), farm.Category("garden").IsToggled));

        // Counts in the panel that is already open instead of opening it again, so the line has to
        // go and come back while the player looks on.
        int Lines() => Scenes.FindFirst<LandmarkPanel>()!.GetAllInChildren<LandmarkActionToggle>().Count;
    }

    /// <summary>
    /// A first run measures how long the trip takes, and that time is split into equal steps: 100
    /// seconds and 50 moments would give a save every 2 seconds.
    /// </summary>
    [Theory]
    [InlineData(true, 50)]
    [InlineData(false, 15)]
    public void Saved_at_any_moment_of_a_trip_everybody_and_everything_comes_home(bool byBoat, int moments)
    {
        using var town = Town.Start(drifters: 1);
        if (byBoat) town.Boat();
        town.Tick(town.Landmark("weather_mast", (45, 10)), "goods");
        var start = town.Save();
        var began = Clock.Now;
        town.RunUntil(IsDone, 400);
        var step = (Clock.Now - began) / moments;

        // Goes back to the start and plays the same trip again, now saving after each step. The
        // saves are loaded only afterwards, so that loading does not disturb the trip they are
        // taken from.
        town.Load(start);
        List<byte[]> saves = [];
        for (var i = 0; i < moments; i++)
        {
            town.Run(step);
            saves.Add(town.Save());
        }
        foreach (var save in saves)
        {
            town.Load(save);
            town.RunUntil(IsDone, 400);
            Assert.True(town.Landmarks[0].Behaviour().ReturnIsCompleted());
            // For swimmers there are no boats and this passes on an empty list.
            Assert.All(town.Community.ReturnAllBoats(true), boat => Assert.True(boat.CurrentMooringPoint!.IsInTown));
            town.AssertBooksAreRight();
        }

        // Asks for equal amounts, not for at least so many, so a load that is doubled by saving
        // fails just as a lost one does.
        bool IsDone() => town.Stock("scrap", town.Heart) == 6 && town.Stock("copper", town.Heart) == 2 && IsEverybodyHome(town);
    }

    /// <summary>
    /// 400 is beyond the reach of boats, and 2000 is so far that the landmark is gone while its
    /// crew is still out.
    /// </summary>
    [Theory]
    [InlineData(400)]
    [InlineData(2000)]
    public void A_crew_that_the_town_sails_away_from_is_not_lost_with_its_boat(float distance)
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        // The total stays the same while planks move from the wreck to the town, so a lost or
        // doubled load shows as a difference.
        var (wreck, total) = (town.Landmark("ship_wreck", (70, 0)), town.Total("planks"));
        town.Tick(wreck, "timber");
        town.RunUntil(() => wreck.Left("timber"), reaches: 13, 200);

        town.Shift(distance);
        // The boat must be moored in town as well; a boat without a mooring point counts as not
        // home.
        town.RunUntil(() => IsEverybodyHome(town) && boat.CurrentMooringPoint.OrNull() is { IsInTown: true });
        town.Shift(-distance);

        Assert.Equal(total, town.Total("planks"));
    }

    [Fact]
    public void A_drifter_on_a_raft_stays_on_its_ground_while_it_rides_the_waves()
    {
        using var town = Town.Start(drifters: 1);
        var (raft, drifter) = (town.Landmark("castaway_raft", (30, 0)), town.Drifters[0]);
        var ground = raft.Behaviour().Landmark!.GetInChildren<WalkableMesh>()!;
        town.Tick(raft, "timber");
        town.RunUntil(() => raft.Left("timber"), reaches: 5);
        List<float> heights = [];
        // The condition also does the checking: each time it is asked, it notes the height of the
        // raft and makes sure that the drifter is within 0.05 of its ground, until three more
        // pieces are taken.
        town.RunUntil(() =>
        {
            heights.Add(ground.Transform.Position.Y);
            Assert.True(ground.TryFindGround(drifter.Transform.Position, 0.05f, out _));
            return raft.Left("timber") == 2;
        });
        // Shows that the raft did move; on still ground the checks above would pass without
        // meaning anything.
        Assert.True(heights.Max() - heights.Min() > 0.01f);
    }

    [Fact]
    public void Salvagers_of_one_heap_stand_side_by_side()
    {
        using var town = Town.Start();
        var wreck = town.Landmark("ship_wreck", (50, 0));
        town.Open(wreck);
        // The wait below needs everybody in town to be chopping at once, so the limit must not be
        // lower than the number of drifters.
        wreck.Behaviour().SetAssignmentLimit(3);
        town.Tick(wreck, "timber");
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter.CurrentActivity == Activity.Landmark_TreeChopping));
        foreach (var drifter in town.Drifters)
            Assert.Single(town.Drifters, other => other.Transform.Position.IsInRangeXZ(drifter.Transform.Position, 0.7f));
    }

    [Fact]
    public void A_foul_landmark_soils_its_salvagers_also_after_loading()
    {
        using var town = Town.Start(drifters: 1);
        town.Landmark("oil_platform", (60, 0));
        town.SaveAndLoad();
        var platform = town.Landmarks[0];
        town.Tick(platform, "goods");
        // Waits until goods have been taken, so the drifter is at work on the platform when the
        // level is first read.
        town.RunUntil(() => platform.Left("goods"), reaches: 35, 200);
        var (pollution, before) = (town.Drifters[0].Vitals.Pollution, town.Drifters[0].Vitals.Pollution.Level);
        town.Run(2);
        // Pollution rises by 45 a day, here over 2 seconds; if a day lasted 900 seconds, that
        // would be 0.1.
        Assert.Equal(45 * 2 / TimeManager.DayDuration, pollution.Level - before, 0.005f);
    }

    /// <summary>
    /// The places that the mooring test below goes through; a new kind is tested there only once it
    /// is added here.
    /// </summary>
    public static TheoryData<string> Kinds =>
    [
        "castaway_raft", "rooftop_camp", "gull_rock", "weather_mast", "clock_tower", "OldChurch_StartTile",
        "lighthouse", "ship_wreck",
        "green_island", "drowned_farm", "drowned_street", "college", "factory", "oil_platform", "capsule", "haven",
    ];

    /// <summary>
    /// The landmark is placed off the axis and turned by 25 degrees, so moorings and ground must
    /// follow its position and rotation.
    /// </summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void Boats_fit_both_moorings_and_every_place_can_be_walked_to_from_them(string kind)
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        var landmark = town.Landmark(kind, (120, 30), turn: 25).Behaviour().Landmark!;
        town.Run(0.5f);
        var ground = landmark.GetInChildren<WalkableMesh>()!;

        Assert.Equal(2, landmark.MooringPoints.Count(point => point.ReturnIsAvailableForMooring(boat)));
        // The landing is appended to the places, so it is itself checked for ground. A path must
        // be complete, since one that stops short of the place would leave a drifter stranded.
        foreach (var landing in landmark.MooringPoints.Select(point => point.Landing))
            foreach (var place in landmark.GetAllInChildren<LandmarkInteractable>().Select(
                part => part.Transform).Append(landing))
            {
                Assert.True(ground.TryFindGround(place.Position, 0.3f, out _), $"{place} is off the ground");
                Assert.Equal(WalkStatus.Complete, ground.FindPath(landing.Position, place.Position).Status);
            }
    }

    /// <summary>
    /// Opens the panel of the place as a side effect, and throws unless exactly one toggle has the
    /// name, "Swim" or "Boat". Setting the returned toggle stands for the player's click.
    /// </summary>
    static Toggle WayButton(Town town, LandmarkSpawner place, string way) =>
        town.Open(place).GetInChildren<LandmarkPanelProjectButtons>()!.GetAllInChildren<Toggle>()
            .Single(button => button.Name == way);
}
