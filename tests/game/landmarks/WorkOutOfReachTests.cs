/*
 * Orders work at a landmark 120 away, moves the town off and back, and asserts that neither the
 * order nor a project is left. On the way it compares the landmark's sign on the chart with the
 * same move.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class WorkOutOfReachTests
{
    [Theory]
    [InlineData("castaway_raft", false, -400)]
    [InlineData("castaway_raft", true, -110)]
    [InlineData("ship_wreck", false, -2000)]
    [InlineData("lighthouse", false, -400)]
    public void What_was_ordered_at_a_place_is_called_off_when_the_town_sails_out_of_its_reach(
        string kind, bool isSwim, float distance)
    {
        using var town = Town.Start(drifters: 1);
        town.Boat();
        var place = town.Landmark(kind, (120, 0));
        town.Open(place);
        // Set before the order, so that the trip starts by swimming or by boat. For swimmers a
        // move of 110, to 230 away, is already too far; the boat cases use 400 and more.
        place.Behaviour().UseBoat = !isSwim;
        ILandmarkActionToggleable Order() => place.Behaviour().Actions switch
        {
            var actions when actions.OfType<LandmarkActionRescue>().FirstOrDefault() is { } rescue => rescue.Rescueables[0],
            var actions when actions.OfType<LandmarkActionRevealMap>().FirstOrDefault() is { } lookout => lookout,
            _ => place.Category("timber"),
        };
        town.Tick(place, Order());
        town.Run(5);
        Assert.True(Order().IsToggled);
        var sign = Assert.Single(WorldMapManager.MarkerTargets);
        Assert.True(sign.IsInReachFrom(town.Position));
        // Asks the sign about the spot the town is about to move to, before it moves.
        Assert.False(sign.IsInReachFrom(town.Position + distance * Vector3.UnitX), "Its sign on the chart doesn't tell so");

        town.Shift(distance);
        town.Run(5);
        town.Shift(-distance);
        town.Run(5);
        Assert.Equal((false, false), (Order().IsToggled, place.Behaviour().Actions.Exists(action => action.HasProject)));
    }
}
