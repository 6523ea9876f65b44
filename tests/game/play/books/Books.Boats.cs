using WrackleGame;

namespace Wrackle.Tests;

// Mooring points, boats and ways.
sealed partial class Books
{
    [Audit]
    public static IEnumerable<string> NoBerthOrSeatIsHeldForNobody()
    {
        foreach (var point in Scenes.FindAll<MooringPointBase>())
        {
            if (point.ReservingAgent.Exists() && point.ReservingAgent.Assignment is null)
                yield return $"{point} is reserved by {point.ReservingAgent.Name}, who has no job";
            if (point.MooredBoat.Exists() && point.MooredBoat.CurrentMooringPoint != point)
                yield return $"{point} holds {point.MooredBoat}, which believes it lies elsewhere";
        }
        foreach (var boat in Scenes.FindAll<Boat>())
            foreach (var passenger in boat.GetWorkers([]))
                if (!passenger.Exists() || passenger.Boat != boat && passenger.Assignment is null)
                    yield return $"{boat} keeps a seat for {passenger}, who won't come";
    }

    [Audit]
    public static IEnumerable<string> NoTargetWatchesForAWayThatNobodyGoes() =>
        from target in Scenes.FindAll<Target>()
        from path in target.TrackedPaths
        where path.Navigator.Path != path && path.Processed
        select $"{target} still tracks a path that {path.Navigator} has left";
}
