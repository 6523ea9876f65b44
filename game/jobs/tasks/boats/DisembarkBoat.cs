using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The captain sails to the place kept for the boat, or else home, ties up and steps off.</summary>
public sealed class DisembarkBoat : TaskBase
{
    const float Swell = 0.5f;

    public override TaskType Type => TaskType.MoorBoat;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (!agent.IsCaptain || agent.Boat.OrNull() is not { } boat) yield break;
        if (boat.CurrentMooringPoint.OrNull() is { } berth)
        {
            // The trip was called off while the captain waited for passengers.
            if (berth.IsInTown)
            {
                boat.Disembark(agent, disembarkPassengers: true);
                yield break;
            }
            berth.UnmoorBoat(moveBoat: true);
        }
        if (!_assignment.ReservedDisembarkMooringPoint.Exists()
            && boat.TownMooringPoint.OrNull() is { IsBlocked: false, IsStored: false } home)
            _assignment.ReserveDisembarkMooringPoint(home);
        if (_assignment.ReservedDisembarkMooringPoint.OrNull() is { } landing)
        {
            agent.Transform.LocalRotation = Quaternion.Identity;
            yield return MoveAgentCoroutine(landing.MooringTarget);
            if (landing.Exists() && HasReached(boat.Navigator, landing.MooringTarget))
            {
                if (boat.Hull is { } hull) yield return hull.Dock(landing.MooringTransform);
                _assignment.Disembark();
                if (!landing.IsInTown) _assignment.ReserveBoat(landing.MooredBoat);
                yield break;
            }
        }
        var wasOutwardBound = _assignment.ReservedDisembarkMooringPoint.OrNull() is { IsInTown: false };
        yield return GetHomeSomehow(boat);
        // The tasks that follow are to be done ashore.
        if (wasOutwardBound && !_assignment.HasEnded) _assignment.Stop(ProjectFlags.Cancelled);
    }

    public override void Stop() => _agent.Boat.OrNull()?.Hull?.Leave();

    /// <summary>The water beside the nearest construction that is wide enough for the boat.</summary>
    public static bool TryReturnGoToTownTarget(Agent agent, Navigator navigator, [NotNullWhen(true)] out ITarget? target)
    {
        target = null;
        if (agent.ReturnClosestConstruction(false).OrNull() is not { } construction) return false;
        var radius = MathF.Ceiling(construction.Get<Obstacle>()!.Polygon.Bounds.Size.Length() / 2 + navigator.PreferredClearance);
        var place = construction.Transform.Position;
        var nearest = GameManager.GraphManager!.WaterSurfaceGraph.ReturnNeighborhood(place.X, place.Z, (int)radius)?
            .Where(node => node is not null && node.CanFitNavigator(navigator))
            .MinBy(node => node!.RootPosition.DistanceToSquared(navigator.Position));
        if (nearest is not null) target = new PathfindingNodeTarget(nearest);
        return target.Exists();
    }

    // It stops at the very edge of the range, and the next wave lifts it or the landmark.
    static bool HasReached(Navigator boat, Target target) =>
        boat.Position.IsInRangeXZ(target.Position, boat.Radius + target.Range + Swell);

    IEnumerator GetHomeSomehow(Boat boat)
    {
        Log.Info($"'{_agent.Name}' is unable to moor boat '{boat.Type}' it is the captain of. It wil return to the town and "
            + "abandon the boat!", _agent);
        _assignment.UnreserveDisembarkMooringPoint();
        var hasBerth = boat.TownMooringPoint.OrNull() is { IsStored: false };
        if (!hasBerth && TryReturnGoToTownTarget(_agent, boat.Navigator, out var nearTown))
            yield return MoveAgentCoroutine(nearTown);
        // Asked again: a stored jetty may have been put down meanwhile.
        if (boat.TownMooringPoint.OrNull() is { IsStored: false } home)
        {
            // Not as an ordinary move: that isn't made twice to one target.
            boat.Navigator.StartNavigation(home.MooringTarget, allowIncompletePath: true);
            while (boat.Navigator.State != NavigatorState.Idling) yield return null;
            if (home.OrNull() is { IsStored: false, IsEmpty: true } && home.MoorBoat(boat, restore: true))
            {
                boat.Disembark(_agent);
                yield break;
            }
        }
        if (boat.TownMooringPoint.OrNull() is { IsStored: true, IsEmpty: true } storedBerth)
        {
            // The crew swims the last stretch, and the boat joins its jetty.
            boat.Disembark(_agent, disembarkPassengers: true);
            storedBerth.MoorBoat(boat, restore: true);
        }
        else boat.Abandon(_agent);
        // Abandoning a boat ends the work of reclaiming it.
        if (!_assignment.HasEnded) yield return MoveAgentCoroutine(ReturnTarget(MoveTarget.NearestCommunityConstruction));
    }
}
