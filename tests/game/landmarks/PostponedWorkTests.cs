/*
 * Checks that an order given in a landmark's panel outlives the town sailing off: the drifter
 * drops the work, one notice stands for the place, and the work is finished once it can be reached
 * again. Each test starts its own town, ticks a line of the panel with Tick, moves the town with
 * Shift and lets time pass with Run or RunUntil. Shift moves the town and not the landmark, so a
 * negative x takes it away from places put at a positive x.
 */
using WrackleGame;

namespace Wrackle.Tests;

// The town sails away from what the player has ordered at a place.
public sealed class PostponedWorkTests
{
    /// <summary>
    /// The first match wins: the first person to rescue, else the lookout that reveals the map,
    /// else the timber. The line is looked up from the spawner at each call, so after a load it
    /// must be given the new spawner from town.Landmarks.
    /// </summary>
    static ILandmarkActionToggleable Order(LandmarkSpawner place) => place.Behaviour().Actions switch
    {
        var actions when actions.OfType<LandmarkActionRescue>().FirstOrDefault() is { } rescue => rescue.Rescueables[0],
        var actions when actions.OfType<LandmarkActionRevealMap>().FirstOrDefault() is { } lookout => lookout,
        _ => place.Category("timber"),
    };

    static int Notices() => NotificationData.Notifications.Count(notice =>
        notice.Properties == GameSettings.Instance!.UISettings.WorkPostponedNotification);

    /// <summary>
    /// The place lies 200 off, so it is 600 away after a shift of 400 and 2200 after one of 2000.
    /// The opposite shift brings it back to 200, with or without a load in between.
    /// </summary>
    [Theory]
    [InlineData("castaway_raft", 400, false)]
    [InlineData("castaway_raft", 400, true)]
    [InlineData("castaway_raft", 2000, false)]
    [InlineData("castaway_raft", 2000, true)]
    [InlineData("ship_wreck", 400, true)]
    [InlineData("ship_wreck", 2000, false)]
    [InlineData("lighthouse", 400, false)]
    [InlineData("lighthouse", 2000, true)]
    public void What_was_ordered_waits_out_of_reach_and_is_done_when_the_town_is_back(string kind, float distance, bool isLoaded)
    {
        using var town = Town.Start(drifters: 1);
        town.Boat();
        var place = town.Landmark(kind, (200, 0));
        town.Tick(place, Order(place));
        town.Run(5);

        town.Shift(-distance);
        town.Run(5);
        // The null holds for a drifter without an assignment as well as for one whose project has
        // no target.
        Assert.Equal((1, null), (Notices(), town.Drifters[0].Assignment?.Project.Target));
        if (isLoaded) town.SaveAndLoad();
        town.Shift(distance);

        Assert.True(Order(town.Landmarks[0]).IsToggled);
        town.RunUntil(() => Order(town.Landmarks[0]).IsCompleted, 900);
        Assert.Equal(0, Notices());
    }

    [Fact]
    public void One_notice_tells_of_all_that_waits_at_a_place()
    {
        using var town = Town.Start(drifters: 2);
        town.Boat();
        var raft = town.Landmark("castaway_raft", (200, 0));
        town.Tick(raft, Order(raft));
        town.Tick(raft, "timber");
        town.Run(5);
        town.Shift(-400);
        Assert.Equal(1, Notices());
    }

    [Theory]
    [InlineData("castaway_raft")]
    [InlineData("ship_wreck")]
    [InlineData("lighthouse")]
    public void Waiting_work_can_be_called_off_from_afar(string kind)
    {
        using var town = Town.Start(drifters: 1);
        town.Boat();
        var place = town.Landmark(kind, (200, 0));
        town.Tick(place, Order(place));
        town.Shift(-400);

        // Tick presses a toggle, so the second press on the same line takes the order back while
        // the place is 600 away.
        town.Tick(place, Order(place));
        town.Shift(400);
        town.Run(5);
        Assert.Equal((false, false), (Order(place).IsToggled, place.Behaviour().Actions.Exists(action => action.HasProject)));
    }

    /// <summary>
    /// The raft is 60 off when it is ordered and there is no boat yet. The shift of -600 puts it
    /// 660 away, and the one of 420 leaves it at 240, four times as far as at first.
    /// </summary>
    [Fact]
    public void Who_were_to_swim_there_take_the_boat_when_the_town_comes_back_less_near()
    {
        using var town = Town.Start(drifters: 1);
        var raft = town.Landmark("castaway_raft", (60, 0));
        town.Tick(raft, Order(raft));
        town.Run(2);
        town.Shift(-600);
        town.Boat();
        town.Shift(420);
        town.RunUntil(() => Order(raft).IsCompleted, 300);
    }

    [Theory]
    [InlineData("castaway_raft")]
    [InlineData("green_island")]
    [InlineData("lighthouse")]
    public void What_swimmers_can_get_to_no_longer_waits_for_a_boat(string kind)
    {
        using var town = Town.Start(drifters: 1);
        var place = town.Landmark(kind, (120, 0));
        town.Tick(place, Order(place));
        town.RunUntil(() => town.Drifters[0].Transform.Position.X > 50);

        town.Shift(-110);
        town.Run(5);
        // From 120 the raft or island is now 230 away and there is no boat: the swimmer has given
        // up, yet the line stays ticked.
        Assert.Equal((1, null, true), (Notices(), town.Drifters[0].Assignment?.Project.Target, Order(place).IsToggled));

        town.SaveAndLoad();
        town.Boat();
        town.RunUntil(() => Order(town.Landmarks[0]).IsCompleted, 900);
    }

    [Fact]
    public void The_boat_takes_over_from_swimmers_without_a_word_and_at_the_whole_place()
    {
        using var town = Town.Start(drifters: 1);
        town.Boat();
        var raft = town.Landmark("castaway_raft", (120, 0));
        town.Open(raft);
        // The boat is there but switched off for this place, so the drifter sets out swimming. The
        // shift must switch it on again by itself, and that choice has to survive the load.
        raft.Behaviour().UseBoat = false;
        town.Tick(raft, "timber");
        town.RunUntil(() => town.Drifters[0].Transform.Position.X > 50);
        Assert.Equal(300, raft.Behaviour().Reach);

        town.Shift(-110);
        Assert.Equal((0, true), (Notices(), raft.Behaviour().UseBoat));
        town.Run(10);
        town.SaveAndLoad();
        raft = town.Landmarks[0];
        Assert.True(raft.Behaviour().UseBoat);
        town.RunUntil(() => raft.Category("timber").IsCompleted, 900);
        Assert.False(town.Open(raft).GetInChildren<LandmarkPanelProjectButtons>()!.TryReturnError(out _));
    }
}
