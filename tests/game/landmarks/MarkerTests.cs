/*
 * Plays whole towns through the life of a buoy: dropping it, fetching what floats in its circle,
 * and its end when the work is done, the town sails off or decks cover it. Each test starts its
 * own town, floats debris, marks a spot and runs the game until a condition holds, then compares
 * what is in stock with what is still afloat. A buoy's state is read from its project's blockers
 * and from the one sign shown above it. After a save and load the buoy has to be fetched again
 * from the community's markers.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MarkerTests
{
    [Fact]
    public void Five_items_come_home_and_the_buoy_goes_by_itself()
    {
        using var town = Town.Start();
        // Size 0 reaches just under 15. The first three floats lie 0, about 9 and about 6 from the
        // buoy, which makes four wood and one net. The wood at (40, 16) is 16 away, and the
        // herring is near enough but of the wrong kind, so both stay.
        town.Float("driftwood 3", (40, 0));
        town.Float("driftwood 1", (45, 8));
        town.Float("old_net 1", (36, -5));
        town.Float("driftwood 1", (40, 16));
        town.Float("herring 1", (40, 2));
        var events = town.Listen(GameEventType.WrackleSalvage, GameEventType.MarkerFinished, GameEventType.MarkerDestroyed);

        var buoy = town.Mark((40, 0), size: 0)!;
        town.RunUntil(() => town.Stock("driftwood") == 4 && town.Stock("old_net") == 1);

        Assert.False(buoy.Exists());
        Assert.Equal((1, 1), (town.Afloat("driftwood"), town.Afloat("herring")));
        // MarkerFinished is listened for only to show that it does not come. The five items give
        // three salvage events, as many as there were floats gathered.
        Assert.Equal([.. Enumerable.Repeat(GameEventType.WrackleSalvage, 3), GameEventType.MarkerDestroyed], events);
        var notice = GameSettings.Instance!.UISettings.SalvageMarkerFinishedNotification;
        Assert.True(GameManager.UIManager!.NotificationHandler!.WasNotified(notice));
    }

    [Fact]
    public void The_window_of_a_ruin_stays_open_while_a_buoy_is_dropped()
    {
        using var town = Town.Start();
        var wreck = town.Landmark("ship_wreck", (60, 0));
        town.Float("driftwood 3", (0, 25));
        town.Run(1);
        // Opens the ruin's window first, so that the later click with the tool could close it if
        // it were taken for a click elsewhere.
        Selector.Select(wreck.Behaviour().Landmark!.SceneObject, ObjectType.Landmark, playSelectionSound: false);
        town.Run(1);
        GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("swimming_marker"));
        new ToolHands(town.Game).Click(0, 25);
        town.Run(1);
        Assert.Single(town.Community.Markers);
        Assert.True(GameManager.UIManager!.IsPanelOpen(wreck.Behaviour().PanelID));
    }

    /// <summary>
    /// The rows go in pairs around a limit. Wood 14 from the buoy is in reach and wood 15 away is
    /// not. At 145 the swimmers' buoy itself is near enough, so it is the debris at 151 that they
    /// cannot get to, while a boat can. In the last row the wood is in reach, but 0 is the town and
    /// not open water.
    /// </summary>
    [Theory]
    [InlineData("driftwood 1", 60, 46, "swimming_marker", true)]
    [InlineData("driftwood 1", 60, 45, "swimming_marker", false)]
    [InlineData("driftwood 1", 151, 145, "swimming_marker", false)]
    [InlineData("driftwood 1", 151, 145, "boat_marker", true)]
    [InlineData("herring 1", 60, 60, "boat_marker", false)]
    [InlineData("herring 1", 60, 60, "fishing_marker", true)]
    [InlineData("driftwood 1", 10, 0, "swimming_marker", false)]
    public void A_buoy_needs_open_water_and_something_of_its_kind_within_reach(
        string item, float debrisAt, float buoyAt, string kind, bool isDropped)
    {
        using var town = Town.Start(drifters: 1);
        town.Run(0.2f);
        town.Float(item, (debrisAt, 0));
        Assert.Equal(isDropped, town.Mark((buoyAt, 0), kind, size: 0).Exists());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_buoy_that_a_deck_is_built_over_floats_on_beside_it_and_its_wood_comes_home(bool isLoaded)
    {
        using var town = Town.Start(drifters: 1);
        town.Run(0.2f);
        town.Patch("wood_drift", (25, 0));
        Assert.NotNull(town.Mark((13, 0)));
        // The walkway runs from 5 to 15 and so covers the buoy at 13, while the patch at 25 stays
        // open.
        town.Walkway(town.Heart, (5, 0), (15, 0), finished: true);
        town.Run(0.2f);
        if (isLoaded) town.SaveAndLoad();
        var buoy = Assert.Single(town.Community.Markers);
        // The distance is squared, so the range 1 to 100 means that the buoy has moved by 1 to 10.
        Assert.InRange(buoy.Transform.Position.DistanceToLeveledSquared(new(13, 0, 0)), 1, 100);
        Assert.DoesNotContain(Buildable.FreeformBlockerPolygons, deck => deck.ReturnPointIsOverlapping(buoy.Transform.Position));
        town.RunUntil(() => town.Stock("driftwood") > 0, maxSeconds: 200);
    }

    /// <summary>
    /// Tool and workers must agree on the range: a buoy is either refused or its debris really
    /// comes home. The debris lies 3 or 10 from the buoy and is itself near the town, so only the
    /// buoy's own place decides.
    /// </summary>
    [Theory]
    [InlineData("swimming_marker", 145, 148)]
    [InlineData("swimming_marker", 145, 155)]
    [InlineData("boat_marker", 295, 298)]
    [InlineData("boat_marker", 295, 305)]
    public void Debris_within_reach_is_fetched_for_a_buoy_on_the_edge_of_it_or_the_buoy_is_refused(
        string kind, float debrisAt, float buoyAt)
    {
        using var town = Town.Start();
        town.Settled().Boat();
        town.Float("driftwood 1", (debrisAt, 0));
        var isDropped = town.Mark((buoyAt, 0), kind).Exists();
        // The expected result comes from the asset's range, so the test follows when that value
        // changes, as long as it stays between the two buoy positions of each kind.
        Assert.Equal(buoyAt < Assets.Get<MarkerCursorProperties>(kind).Range, isDropped);
        if (isDropped) town.RunUntil(() => town.Stock("driftwood") == 1, maxSeconds: 400);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_buoy_can_be_dropped_on_debris_that_lies_under_the_arrow_to_the_town(bool isFinger)
    {
        using var town = Town.Start(drifters: 1);
        var view = CameraController.Instance!;
        // Moves the view 60 sideways so that the arrow pointing back to the town is on the screen.
        view.Transform.Position = view.Transform.Right * 60;
        town.Run(0.2f);
        var arrow = Scenes.FindFirst<TownheartTracker>()!.GetInChildren<ClickCatcher>()!;
        // Casts a ray through the middle of the arrow down to height 0, which gives the spot of
        // water hidden behind it. The debris goes there, and the buoy must land within 1 of it
        // although the arrow is what gets clicked.
        CameraController.MainCamera!.ScreenToRay(Fingers.MiddleOf(arrow)).HitsHeight(0, out var water);
        town.Float("driftwood 1", (water.X, water.Z));

        GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("swimming_marker"));
        town.Run(0.1f);
        if (isFinger) new Fingers(town.Game).UseTool(water);
        else town.Game.Click(arrow);
        Assert.True(Assert.Single(Scenes.FindAll<Marker>()).Transform.Position.IsInRangeXZ(water, 1));
    }

    [Fact]
    public void Wood_that_is_switched_off_stays_in_the_water_also_for_those_on_their_way_and_after_loading()
    {
        using var town = Town.Start();
        town.Patch("net_tangle", (50, 0));
        var (wood, nets) = (town.Afloat("driftwood"), town.Afloat("old_net"));
        var buoy = town.Mark((50, 0))!;
        Assert.Equal("swimming_marker_sign", Sign(buoy));
        // Waits until a piece of wood is reserved, so that somebody is already on the way when the
        // kind is switched off.
        town.RunUntil(() => buoy.AllowedItemsInRadius.Exists(item => item.IsReserved && item.Properties.Name == "driftwood"));
        // Counted again because some wood may have been taken out of the water during the wait.
        wood = town.Afloat("driftwood");
        buoy.ToggleItemFilter(Town.Kind("driftwood"));
        town.Run(12);

        town.SaveAndLoad();
        town.RunUntil(() => town.Stock("old_net"), reaches: nets, maxSeconds: 400);
        // The extra minute gives wood that is wrongly fetched time to arrive and spoil the count.
        town.Run(60);

        Assert.Equal(wood, town.Afloat("driftwood"));
        buoy = town.Community.Markers.Single();
        // Having only unwanted debris left is no fault, so the buoy shows the waiting sign and not
        // a blocked one. Toggling the kind a second time switches it on again and brings the
        // normal sign back.
        Assert.Equal(ProjectBlocker.SharableEmptyItemList, buoy.Project!.Blockers);
        Assert.Equal("waiting_hourglass_sign", Sign(buoy));
        buoy.ToggleItemFilter(Town.Kind("driftwood"));
        town.Run(0.1f);
        Assert.Equal("swimming_marker_sign", Sign(buoy));
    }

    [Fact]
    public void A_buoy_and_a_warning_say_that_salvaging_is_nobodys_duty_until_somebody_takes_it()
    {
        using var town = Town.Start(drifters: 2);
        town.Float("driftwood 2", (30, 0));
        // Leaves both drifters with cooking alone, so nobody has the salvaging duty.
        foreach (var drifter in town.Drifters) drifter.SetDuties((AssignmentType.Cooking, AssignmentPriority.Default));
        var buoy = town.Mark((30, 0))!;
        var warning = Scenes.FindAll<NobodysDutyWarningBubble>(includeInactive: true).Single();
        town.RunUntil(() => warning.Count == 1);
        Assert.Equal("Salvaging", warning.ReplaceVariables("%DUTIES%"));
        Assert.Equal("blocked_people_sign", Sign(buoy));
        // Going to the cause of the warning must open the duties with the salvaging cell selected,
        // so the player lands where it can be put right.
        warning.SelectObjectOfInterest();
        town.Run(0.3f);
        var cell = Assert.IsType<AssignmentBox>(Scenes.FindFirst<DrifterDutiesPanel>()!.SelectedCell, exactMatch: false);
        Assert.Equal(AssignmentType.BuoySalvaging, cell.Type);

        Assert.True(TooltipPanel.TryGetTooltipBuilder(out var builder));
        Assert.Contains("Salvaging", buoy.GetTooltip(builder));

        // Time stands still from here to the next toggle, so the warning and the sign must clear
        // on the change of duty alone, without any work being done.
        GameSpeedManager.ToggleGameSpeedZero();
        town.Drifters[0].SetDuties((AssignmentType.BuoySalvaging, AssignmentPriority.Default));
        town.Run(1.1f);
        Assert.Equal((0, "swimming_marker_sign"), (warning.Count, Sign(buoy)));
        GameSpeedManager.ToggleGameSpeedZero();
        town.RunUntil(() => town.Stock("driftwood"), reaches: 2);
    }

    [Fact]
    public void After_a_load_a_buoy_says_what_it_lacks_though_everybody_is_at_work_and_asks_for_none()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 8");
        town.Drifters[0].SetDuties((AssignmentType.Crafting, AssignmentPriority.Default));
        var workshop = town.Producer("workshop");
        workshop.Order("saw_planks", 1);
        // The only drifter has to be at work before the buoy is marked, so that it is not looking
        // for a job while the buoy finds out what it lacks.
        town.RunUntil(() => workshop.IsProducing);
        town.Patch("net_tangle", (50, 0));
        var buoy = town.Mark((50, 0))!;
        town.RunUntil(() => Sign(buoy) == "blocked_people_sign", 3);

        town.SaveAndLoad();
        town.Run(0.2f);
        // Confirms that the drifter is still busy after the load. Otherwise an idle one asking for
        // work could have brought the sign about, and the test would prove nothing.
        Assert.True(town.Buildings("workshop")[0].Get<Producer>()!.IsProducing);
        Assert.Equal("blocked_people_sign", Sign(town.Community.Markers.Single()));
    }

    [Fact]
    public void A_click_on_the_duty_that_a_buoy_lacks_opens_the_duties_at_its_column()
    {
        using var town = Town.Start(drifters: 1);
        town.Float("driftwood 2", (30, 0));
        town.Drifters[0].SetDuties((AssignmentType.Constructing, AssignmentPriority.Highest));
        var buoy = town.Mark((30, 0))!;
        Selector.Select(buoy.GetInChildren<SelectionLink>()!);
        var alerts = Scenes.FindFirst<MarkerPanel>()!.GetInChildren<ProjectMalfunctionPanel>(includeInactive: true)!;
        // The label may not exist yet in the first moments, hence the null check inside the wait.
        town.RunUntil(() => alerts.GetInChildren<Label>()?.PlainText == "Nobody has this duty: Salvaging", 10);

        town.Game.Click(alerts.GetInChildren<Label>()!);
        town.Run(0.3f);
        var cell = Assert.IsType<AssignmentBox>(Scenes.FindFirst<DrifterDutiesPanel>()!.SelectedCell, exactMatch: false);
        Assert.Equal(AssignmentType.BuoySalvaging, cell.Type);
    }

    [Fact]
    public void With_full_stores_the_buoy_says_so_and_goes_on_when_there_is_room()
    {
        // With 78 bricks the town has room for two more items. Two of the five pieces come home
        // and the buoy then reports the lack of space, until the crate stack makes room for the
        // other three.
        using var town = Town.Start(drifters: 2, stock: "bricks 78");
        town.Float("driftwood 5", (30, 0));
        var buoy = town.Mark((30, 0))!;
        Assert.Equal("swimming_marker_sign", Sign(buoy));
        town.RunUntil(() => town.Stock("driftwood"), reaches: 2);
        town.Run(1);
        Assert.Equal(ProjectBlocker.StorageSpace, buoy.Project!.Blockers);
        Assert.Equal("blocked_crate_sign", Sign(buoy));
        Assert.True(TooltipPanel.TryGetTooltipBuilder(out var builder));
        Assert.Contains("No store or tank has room for this: Driftwood", buoy.GetTooltip(builder));

        town.Place("crate_stack", Work.East, finished: true);
        town.RunUntil(() => town.Stock("driftwood"), reaches: 5);
    }

    [Fact]
    public void Kelp_past_its_limit_stays_in_the_sea_without_an_alarm_until_the_limit_is_raised()
    {
        // The stock starts right at the kelp limit of 16, which is checked further down. The
        // mussels must all come home while the kelp stays where it is.
        using var town = Town.Start(stock: "kelp 16");
        town.Patch("kelp_bed", (40, 0));
        var (kelp, mussels) = (town.Afloat("kelp"), town.Afloat("mussels"));
        town.Mark((40, 0));
        town.RunUntil(() => town.Stock("mussels"), reaches: mussels, maxSeconds: 400);
        town.SaveAndLoad();
        town.Run(30);
        var job = town.Community.Markers.Single().Project!;
        // An empty list of wanted items is the expected blocker here, not lack of storage, which
        // would raise an alarm.
        Assert.Equal((kelp, ProjectBlocker.SharableEmptyItemList), (town.Afloat("kelp"), job.Blockers));

        var limits = GameManager.ResourceManager!;
        Assert.True(limits.HasResourceLimit(), "The bottom bar hides the button that the buoy's panel speaks of");
        Assert.Equal(16, limits.ReturnResourceLimits()[Town.Kind("kelp")]);
        limits.UpdateResourceLimit(Town.Kind("kelp"), 18);
        // Saving straight after the change shows that the raised limit outlives a load. Two more
        // kelp then have to come in.
        town.SaveAndLoad();
        town.RunUntil(() => town.Stock("kelp") >= 18);
    }

    /// <summary>
    /// There is room for four: 12 + 4 = 16 in stock and 14 - 4 = 10 afloat. The last minute of
    /// running would reveal a load that was picked up beyond the limit, by a swimmer or by a boat.
    /// </summary>
    [Theory]
    [InlineData("swimming_marker")]
    [InlineData("boat_marker")]
    public void Whoever_is_sent_for_kelp_brings_no_more_than_its_limit_allows(string kind)
    {
        using var town = Town.Start(stock: "kelp 12");
        town.Settled().Boat();
        town.Float("kelp 14", (40, 0));
        town.Mark((40, 0), kind);
        town.RunUntil(() => town.Afloat("kelp") <= 10 && town.Stock("kelp") >= 16, maxSeconds: 400);
        town.Run(60);
        Assert.Equal((16, 10), (town.Stock("kelp"), town.Afloat("kelp")));
    }

    [Fact]
    public void Gulls_bring_no_more_kelp_than_its_limit_allows()
    {
        using var town = Town.Start(drifters: 1, stock: "kelp 14, herring 12");
        town.Place("bird_house", at: (7, 0), finished: true);
        town.Float("kelp 8", (120, 0));
        // Four gulls, at 20, 45, 70 and 95, for only two missing kelp. If each looked at the stock
        // alone and not at what the others carry, they would overshoot 16. No buoy is marked, so
        // the birds do the fetching.
        for (var i = 0; i < 4; i++)
            BirdDescriptor.CreateInstance(ActorType.Seagull)!.Spawn<Bird>(town.Community, new(20 + 25 * i, 5, 0));
        town.RunUntil(() => town.Stock("kelp") >= 16, maxSeconds: 400);
        town.Run(60);
        Assert.Equal((16, 6), (town.Stock("kelp"), town.Afloat("kelp")));
    }

    [Fact]
    public void A_swimmer_whose_buoy_is_taken_in_brings_home_what_is_in_its_arms()
    {
        using var town = Town.Start(drifters: 1);
        town.Float("driftwood 5", (30, 0));
        var buoy = town.Mark((30, 0))!;
        // Waits for both arms to be full, so that the buoy goes while the swimmer is loaded but
        // not yet home.
        town.RunUntil(() => town.Drifters[0].Carried(), reaches: 2);
        buoy.Remove();
        town.RunUntil(() => town.Stock("driftwood"), reaches: 2);
        // The other three pieces must be free again: available, and no longer promised to an
        // inventory by the job that was cancelled.
        Assert.Equal(3,
            town.Debris.Single().Inventory.ReturnAllItems().Count(item => item.IsAvailable() && !item.MoveToInventory.Exists()));
        Assert.Empty(town.Community.Markers);
    }

    [Fact]
    public void Whenever_the_game_is_saved_a_whole_patch_comes_home()
    {
        using var town = Town.Start();
        town.Patch("wood_drift", (35, 0));
        var wood = town.Afloat("driftwood");
        town.Mark((35, 0));
        // Saves every 7.3 seconds, so the loads fall at different moments of the swimmers' trips.
        // Items lost or doubled on the way would show in the books or in the final count. Sixty
        // rounds, about 438 seconds, are the upper bound.
        for (var round = 0; town.Stock("driftwood") < wood; round++)
        {
            Assert.True(round < 60, "The patch is never done");
            town.Run(7.3f);
            town.SaveAndLoad();
            town.AssertBooksAreRight();
        }
        Assert.Equal(0, town.Afloat("driftwood"));
    }

    [Fact]
    public void A_buoy_whose_job_is_missing_in_a_save_gets_another()
    {
        using var town = Town.Start(drifters: 1);
        town.Patch("wood_drift", (35, 0));
        // Takes the job out of the queue before saving, so the save holds a buoy without one.
        // Loading must log this exactly once and give the buoy a new job that gets worked.
        town.Community.Projects.Remove(town.Mark((35, 0))!.Project!);
        town.SaveAndLoad();
        Assert.Contains("without its project", Assert.Single(town.TakeLog()).Message);
        town.RunUntil(() => town.Stock("driftwood") > 0);
    }

    [Fact]
    public void A_buoy_keeps_its_place_in_the_world_and_its_swimmers_are_home_when_the_town_leaves_it_behind()
    {
        using var town = Town.Start();
        town.Patch("wood_drift", (60, 0));
        var buoy = town.Mark((60, 0))!;
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.Carried() > 0));
        town.Game.Step(0);
        var count = buoy.AllowedItemsInRadius.Count;

        DebrisTests.Sail(new(20, 0, 0), heading: 90);
        // Sailing 20 along x leaves the buoy 40 ahead, and the turn by 90 degrees brings that from
        // the x axis to the z axis: (60, 0, 0) becomes (0, 0, 40). The debris must move along with
        // it, so the count in the circle stays the same.
        Assert.True(buoy.Transform.Position.IsInRangeXZ(new Vector3(0, 0, 40), 0.01f), $"{buoy.Transform.Position}");
        Assert.Equal(count, buoy.AllowedItemsInRadius.Count);

        DebrisTests.Sail(new(900, 0, 0));
        town.Settled();
        Assert.False(buoy.Exists());
        // Whoever was out with a load when the buoy vanished must be left with empty hands.
        Assert.All(town.Drifters, drifter => Assert.Equal(0, drifter.Carried()));
    }

    [Theory]
    [InlineData(4)]
    [InlineData(40)]
    public void Buoys_that_the_town_sails_away_from_say_so_once_and_not_that_nothing_is_left(float seconds)
    {
        // Without drifters nothing can be gathered, so the buoys can only go because the town
        // leaves them.
        using var town = Town.Start(drifters: 0);
        town.Patch("wood_drift", (60, 0));
        var (wanted, resting) = (town.Mark((60, 0))!, town.Mark((60, 5))!);
        // Copies the keys first, because toggling writes to the dictionary that the loop would
        // otherwise be reading. With all kinds off this buoy has nothing to fetch, and must still
        // not be reported as finished.
        foreach (var kind in resting.ItemFilter.Keys.ToList()) resting.ToggleItemFilter(kind);
        town.OpenChart();
        town.Steer(seconds, Key.Up);
        town.CloseChart();

        Assert.False(wanted.Exists() || resting.Exists());
        var settings = GameSettings.Instance!.UISettings;
        Assert.False(GameManager.UIManager!.NotificationHandler!.WasNotified(settings.SalvageMarkerFinishedNotification));
        // Two buoys are lost but only one notice may appear, whether the trip is short or long.
        Assert.Single(NotificationData.Notifications, notice => notice.Properties == settings.MarkerLeftBehindNotification);
    }

    [Fact]
    public void A_buoy_whose_whole_circle_is_built_over_says_that_it_was_taken_in()
    {
        using var town = Town.Start(drifters: 1);
        town.Run(0.2f);
        town.Patch("wood_drift", (60, 0));
        var buoy = town.Mark((60, 0), size: 0)!;
        // The circle of radius 15 spans 45 to 75 in x and -15 to 15 in z. Walkways from 40 to 80,
        // laid every 2 from -20 to 20, cover it with a margin, so no open water is left inside for
        // the buoy to move to.
        for (var z = -20; z <= 20; z += 2) town.Walkway(town.Heart, (40, z), (80, z), finished: true);
        town.Run(0.2f);
        Assert.False(buoy.Exists());
        var notice = GameSettings.Instance!.UISettings.MarkerLeftBehindNotification;
        Assert.True(GameManager.UIManager!.NotificationHandler!.WasNotified(notice));
    }

    /// <summary>
    /// Single throws unless exactly one icon is active, so each call also checks that the buoy
    /// shows one sign and no more.
    /// </summary>
    static string Sign(Marker buoy) =>
        buoy.GetAllInChildren<WorldIcon>().Single(icon => icon.SceneObject.ActiveSelf).Properties!.Sprite.Name;
}
