/*
 * Sets a boat aside for a trip in two passes. ReturnBlockers first asks whether a project could
 * start at all and reserves nothing; RunTaskCoroutine later searches anew and records the boat,
 * and in one mode a landing place too, on the shared _assignment, where the embarking and
 * disembarking tasks look for them. Unless the project's target is itself the boat, both passes
 * list candidates through ReturnEmbarMooringPoints, so they use the same test for a boat that is
 * ready. A boat can be gone between the passes, and then GiveUp stops assignment and project.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Keeps the nearest free boat for the drifter, and perhaps a place to land at the end of the trip.</summary>
public sealed class ReserveBoat : TaskBase
{
    [Authored] public bool ReserveMooringPointAtTarget;
    [Authored] public BoatType BoatType;

    /// <summary>The project's target is the boat to take.</summary>
    [Authored] public bool ReserveProjectTarget;

    public override TaskType Type => TaskType.ReserveBoat;
    public override bool DoYieldReturn => false;

    public override ProjectBlocker ReturnBlockers(Project project)
    {
        var blockers = ProjectBlocker.None;
        if (ReserveProjectTarget)
        {
            // Another trip may take the boat before this work is begun.
            var berth = project.Target.OrNull()?.Get<Boat>()?.CurrentMooringPoint;
            // A boat that is adrift has no mooring point, so it counts as locked here, just like
            // one whose berth is reserved or blocked.
            if (!berth.Exists() || berth.IsReserved || berth.IsBlocked) blockers |= ProjectBlocker.Locked;
        }
        else if (!HasBoatFor(project)) blockers |= ProjectBlocker.NoBoatAvailable;
        // Checked in every mode and added to the flags above: with no boat free and a target too
        // far off, the caller gets both reasons.
        if (!project.IsTargetWithin(WorldManager.IsInBoatRadius)) blockers |= ProjectBlocker.BoatOutOfRange;
        return blockers;
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        // A drifter already at the helm keeps that boat; going on would reserve a second one.
        if (agent.IsCaptain) yield break;
        if (ReserveProjectTarget) ReserveTargetBoat();
        else if (!ReserveMooringPointAtTarget)
        {
            if (!TryReserveEmbarkMoorinPoint(agent)) GiveUp("none are available in its community");
        }
        else if (project.NavigationTarget.OrNull() is not { } target) GiveUp("the project.NavigationTarge is NULL!");
        else if (!TryReserveEmbarkAndDisembarkMooringPoint(agent, target))
            GiveUp("none are available in its community or was unable to reserve a mooring point at target "
                + $"'{target.HierarchyPathToString()}'");
    }

    public bool ReturnCommunityHasBoatAvailable(Community community)
    {
        using var berths = ReturnEmbarMooringPoints(community);
        return berths.Count > 0;
    }

    public bool ReturnCommunityHasBoatAvailableForTarget(Community community, Target? target)
    {
        if (!target.Exists()) return false;
        using var berths = ReturnEmbarMooringPoints(community);
        foreach (var berth in berths)
            if (target.TryReturnAvailableMooringPoint(berth.MooredBoat!, out _)) return true;
        return false;
    }

    /// <summary>Where a boat of the wanted type lies ready; for a drifter at work, the nearest first.</summary>
    public ListPool<MooringPoint>.List ReturnEmbarMooringPoints(Community community)
    {
        // The list is borrowed from a pool. Callers hold it with "using" and must not keep it
        // beyond that scope.
        var berths = ListPool<MooringPoint>.Get();
        foreach (var berth in community.ReturnAllMooringPoints(onlyAvailable: false))
            if (berth.ReturnHasAvailableBoat(BoatType)) berths.Add(berth);
        // Compare measures from the drifter, so the sort waits until there is an assignment. For a
        // mere availability check the order doesn't matter.
        if (_assignment is not null) Sorting.SlowSort(berths, Compare);
        return berths;
    }

    bool HasBoatFor(Project project) => ReserveMooringPointAtTarget
        ? ReturnCommunityHasBoatAvailableForTarget(Community.PlayerCommunity!, project.NavigationTarget)
        : ReturnCommunityHasBoatAvailable(Community.PlayerCommunity!);

    bool TryReserveEmbarkMoorinPoint(Agent agent)
    {
        using var berths = ReturnEmbarMooringPoints(agent.Community!);
        if (berths.Count > 0) _assignment.ReserveBoat(berths[0].MooredBoat);
        return berths.Count > 0;
    }

    bool TryReserveEmbarkAndDisembarkMooringPoint(Agent agent, Target target)
    {
        using var berths = ReturnEmbarMooringPoints(agent.Community!);
        // The nearest boat wins only if the target has a landing for it; otherwise the next
        // nearest is tried. Both reservations wait until a landing is found, so a failed search
        // leaves nothing reserved.
        foreach (var berth in berths)
        {
            if (!target.TryReturnAvailableMooringPoint(berth.MooredBoat!, out var landing)) continue;
            _assignment.ReserveBoat(berth.MooredBoat);
            _assignment.ReserveDisembarkMooringPoint(landing);
            return true;
        }
        return false;
    }

    void ReserveTargetBoat()
    {
        if (_project.Target.OrNull()?.Get<Boat>() is not { } boat)
            Log.Error($"'{_agent.Name}' could not reserve boat because project target '{_project.Target}' is not a boat!");
        else if (!boat.CurrentMooringPoint.Exists())
            Log.Warning($"'{_agent.Name}' could not reserve boat for project '{_project.Properties.Name}'!", _agent);
        else _assignment.ReserveBoat(boat);
    }

    // Berths that are about equally near keep the town's order.
    int Compare(MooringPoint x, MooringPoint y)
    {
        var place = _agent.Transform.Position;
        // The cast drops the fraction, so squared distances less than 1 apart compare as equal:
        // 100 and 100.8 give 0, a tie, while 100 and 102 give -2 and put x first. Ties keep their
        // order only as long as the sort is stable.
        return (int)(place.DistanceToLeveledSquared(x.Transform.Position) - place.DistanceToLeveledSquared(y.Transform.Position));
    }

    void GiveUp(string reason)
    {
        // It may be so new that its project doesn't list it yet.
        _assignment.Stop(ProjectFlags.Exception);
        _project.Stop(ProjectFlags.Exception);
        Log.Error($"'{_agent.Name}' assigned to '{_project.Properties}' was unable to reserve a boat of type '{BoatType}' "
            + $"because {reason}", _agent);
    }
}
