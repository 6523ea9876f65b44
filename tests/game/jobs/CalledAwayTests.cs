/*
 * Checks that an order of the player's outlives the drifter who works at it. Give sets the scene
 * for one order and returns a function that tells whether it is done; the test waits for a worker,
 * lets some seconds pass, and then kills the workers or takes away all duties. Afterwards the same
 * function has to turn true within the time allowed, whoever finishes the work.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whoever works at an order of the player's is called away from it.</summary>
public sealed class CalledAwayTests
{
    public enum Order { Rescue, RescueByBoat, Climb, Salvage, MoveBoat, ReclaimBoat }

    public enum Incident { DutyOff, Death }

    // From the first steps to the way home.
    public static IEnumerable<object[]> Moments =>
        from order in Enum.GetValues<Order>()
        from incident in Enum.GetValues<Incident>()
        from seconds in (float[])[0.5f, 12, 30]
        select new object[] { order, incident, seconds };

    /// <summary>
    /// Six orders, two incidents and three delays make 36 cases.
    /// </summary>
    [Theory]
    [MemberData(nameof(Moments))]
    public void The_order_waits_for_somebody_else_and_is_carried_out(Order order, Incident incident, float seconds)
    {
        using var town = Town.Start(drifters: 2);
        var isDone = Give(town, order);
        town.RunUntil(() => Workers(town).Count > 0);
        town.Run(seconds);
        // An order may be carried out before the incident is due. Then there is nobody left to
        // call away and the case passes.
        if (isDone()) return;

        if (incident == Incident.Death)
        {
            Workers(town).ForEach(worker => worker.KillAgent());
            // A boat that has lost its captain at sea is fetched first.
            Scenes.FindFirst<Boat>()?.Reclaim();
        }
        else
        {
            // The idle drifter loses its duties too, so nobody can take over during the minute
            // that follows. The order has to last through that and through the save until the
            // loaded drifters get duties again.
            foreach (var drifter in town.Drifters) drifter.SetDuties();
            town.Run(60);
            town.SaveAndLoad();
            foreach (var drifter in town.Drifters)
                drifter.SetDuties((AssignmentType.LandmarkInteraction, AssignmentPriority.Default),
                    (AssignmentType.BuoySalvaging, AssignmentPriority.Default));
        }
        town.RunUntil(isDone, 600);
    }

    /// <summary>
    /// Both conditions must hold, so a drifter with no assignment, or one at perpetual work, is not
    /// taken for a worker on the order.
    /// </summary>
    static List<Agent> Workers(Town town) => town.Drifters.FindAll(drifter =>
        drifter.Assignment is { Project: { IsCommunityProject: true, Properties.Perpetual: false } });

    /// <summary>
    /// The function returned looks up the boat or the landmark at each call, because the town may
    /// have been loaded since the order was given.
    /// </summary>
    static Func<bool> Give(Town town, Order order)
    {
        switch (order)
        {
            case Order.MoveBoat:
                town.Boat().MoveTo(town.Place("mooring_point", at: (0, -7), finished: true).Get<MooringPoint>()!);
                return IsBoatInItsBerth;
            case Order.ReclaimBoat:
                var adrift = town.Boat();
                adrift.CurrentMooringPoint!.UnmoorBoat(moveBoat: true);
                adrift.Abandon(null);
                adrift.Reclaim();
                return IsBoatInItsBerth;
            default:
                // Both rescues give the same order at the same raft; a boat in town is all that
                // sets them apart.
                if (order == Order.RescueByBoat) town.Boat();
                var kind = order switch { Order.Climb => "lighthouse", Order.Salvage => "ship_wreck", _ => "castaway_raft" };
                var place = town.Landmark(kind, (90, 0));
                town.Tick(place, order switch
                {
                    Order.Climb => place.Action<LandmarkActionRevealMap>(),
                    Order.Salvage => place.Category("timber"),
                    _ => place.Action<LandmarkActionRescue>().Rescueables[0],
                });
                return () => order == Order.Salvage
                    ? town.Landmarks[0].Category("timber").IsCompleted
                    : town.Landmarks[0].Behaviour().Actions.Exists(
                        action => action is not LandmarkActionSalvage and { IsCompleted: true });
        }

        // Being moored is not enough: the point has to be the boat's own TownMooringPoint. With no
        // boat, or one that is unmoored, the answer is false.
        static bool IsBoatInItsBerth() =>
            Scenes.FindFirst<Boat>() is { CurrentMooringPoint: { } berth } boat && berth == boat.TownMooringPoint;
    }
}
