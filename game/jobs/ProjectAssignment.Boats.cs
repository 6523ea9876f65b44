/*
 * Tracks the boat that a drifter sails for its project, and holds a mooring point to leave from
 * and one to land at. A trip from town claims the moored boat together with its point, later
 * claims a free point for the landing, and moors there in the end, which clears the boat and that
 * point. When the assignment ends, ReleaseMooringPoints gives back the points still held. Boat
 * stays set then, since Stop still reads it to put the boat back into the town.
 */
namespace WrackleGame;

/// <summary>The boat that a drifter uses for its work, and the places kept for it at both ends of the trip.</summary>
public sealed partial class ProjectAssignment
{
    public Boat? Boat { get; private set; }
    public MooringPointBase? ReservedEmbarkMooringPoint { get; private set; }
    public MooringPointBase? ReservedDisembarkMooringPoint { get; private set; }

    public void ReserveBoat(Boat? boat)
    {
        var work = $"for project '{project.Properties}'";
        // Each test guards the next and the point is asked last, so Boat and
        // ReservedEmbarkMooringPoint are set together or not at all.
        if (!boat.Exists()) Refuse($"could not reserve boat {work} because it is null!");
        else if (Boat.Exists()) Refuse($"could not reserve a boat '{boat.Name}' {work} because one is already reserved!");
        else if (boat.CurrentMooringPoint.OrNull() is not { } point)
            Refuse($"could not reserve a boat '{boat.Name}' {work} because it is not moored!");
        else if (ReservedEmbarkMooringPoint.Exists())
            Refuse($"could not reserve a embark mooring point {work} because one is already reserved!");
        else if (!point.Reserve(agent, project)) Refuse($"could not reserve embark mooring point {work}");
        else (Boat, ReservedEmbarkMooringPoint) = (boat, point);
    }

    /// <summary>For work that begins at sea: the boat that the drifter already steers.</summary>
    public bool ReserveAgentBoat(Agent captain)
    {
        if (!captain.IsCaptain || !agent.Boat.Exists())
        {
            Log.Error($"Unable to 'Reserve' agent '{agent.Name}' its boat for project '{project.Properties}'! " +
                "The agent is not a captain.", agent);
            return false;
        }
        if (Boat.Exists())
        {
            Log.Error($"Unable to reserve agent '{agent.Name}' its boat for project '{project.Properties}', because a boat is " +
                "already reserved", agent);
            return false;
        }
        // Only the boat is taken: no embark point is claimed along with it.
        Boat = agent.Boat;
        return true;
    }

    public void RestoreBoat(Boat? boat)
    {
        if (!boat.Exists()) return;
        // The boat is kept even when it lies at no mooring point or when its point refuses the
        // reservation, which only logs a warning.
        Boat = boat;
        if (boat.CurrentMooringPoint.OrNull() is not { } point) return;
        if (point.Reserve(agent, project)) ReservedEmbarkMooringPoint = point;
        else Log.Warning($"'{agent.Name}' could not restore embark mooring point reservation for project '{project.Properties}'");
    }

    public bool ReserveDisembarkMooringPoint(MooringPointBase? point)
    {
        var work = $"for project '{project.Properties}'";
        if (!point.Exists()) return Refuse($"could not reserve mooring point {work} because it is null!");
        if (point.MooredBoat.Exists())
            return Refuse($"could not reserve disembark mooring point {work} because a boat is already moored");
        if (ReservedDisembarkMooringPoint.Exists())
            return Refuse($"could not reserve a disembark mooring point {work} because one is already reserved!");
        // An occupied point was refused above, because Disembark has to moor the boat here. Unlike
        // the embark point, this one is reserved without naming the project.
        if (!point.Reserve(agent, null)) return Refuse($"was unable to reserve a mooring point {work}");
        ReservedDisembarkMooringPoint = point;
        return true;
    }

    /// <summary>
    /// True only when a reservation was there and has been given up. A null point, or one that is
    /// no longer reserved, gives false without a call to Unreserve.
    /// </summary>
    public bool UnreserveMoorinPoint(MooringPointBase? point) => point.Exists() && point.IsReserved && point.Unreserve(agent);

    public bool UnreserveEmbarkMooringPoint()
    {
        var wasReserved = UnreserveMoorinPoint(ReservedEmbarkMooringPoint);
        // Forgotten whatever the result, so a second call finds null and returns false.
        ReservedEmbarkMooringPoint = null;
        return wasReserved;
    }

    public bool UnreserveDisembarkMooringPoint()
    {
        var wasReserved = UnreserveMoorinPoint(ReservedDisembarkMooringPoint);
        ReservedDisembarkMooringPoint = null;
        return wasReserved;
    }

    /// <summary>Moors the boat at the place kept for it and lands the drifter.</summary>
    public void Disembark()
    {
        var work = $"for project '{project.Properties}'";
        if (!ReservedDisembarkMooringPoint.Exists())
            Refuse($"is unable to disembark, because not disembark mooring point was reserved {work}");
        else if (!Boat.Exists()) Refuse($"is unable to disembark, because it is not using a boat {work}");
        else if (ReservedDisembarkMooringPoint.MoorBoat(Boat, false))
        {
            // Reached only once the boat is moored; if MoorBoat refuses, boat and point both stay
            // claimed. With the field cleared, ReleaseMooringPoints has no landing point left to
            // report. Boat is cleared last because it is still needed to land the drifter.
            ReservedDisembarkMooringPoint = null;
            Boat.Disembark(agent, false);
            Boat = null;
        }
    }

    void ReleaseMooringPoints(bool finished)
    {
        // Unreserving stands first in the condition, so that it also happens when the work was
        // stopped. Only finished work reports a point that was still held.
        if (UnreserveEmbarkMooringPoint() && finished)
            Refuse($"finished '{project.Properties}' project, but still had an embark mooring point reserved!");
        if (UnreserveDisembarkMooringPoint() && finished)
            Refuse($"finished '{project.Properties}' project, but still had a disembark mooring point reserved!");
    }

    bool Refuse(string fault)
    {
        Log.Error($"'{agent.Name}' {fault}", agent);
        return false;
    }
}
