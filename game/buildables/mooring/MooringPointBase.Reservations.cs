/*
 * Keeps one agent, and the project it may be working for, as the holder of a berth. Reserve and
 * Unreserve carry the moored boat along through the agent's ReservedBoat, and each raises a
 * signal. UnreserveForProject cleans up when a project ends while its reservation still stands.
 */
namespace WrackleGame;

// Who may take the boat that lies here, or land one.
public abstract partial class MooringPointBase
{
    public Agent? ReservingAgent { get; private set; }

    /// <summary>None for a captain who comes to land.</summary>
    public Project? ReservingProject { get; private set; }

    public bool IsReserved => ReservingAgent.Exists();

    public Signal<MooringPointBase> MooringPointReserved { get; } = new();

    public Signal<MooringPointBase> MooringPointUnreserved { get; } = new();

    public bool ReturnIsReservedByAgent(Agent agent) => IsReserved && ReservingAgent == agent;

    /// <summary>A boat that lies here is reserved with it.</summary>
    public bool Reserve(Agent agent, Project? project = null)
    {
        if (IsBlocked) return false;
        // Even the holder can't reserve twice: the second call is refused and the first
        // reservation stays as it was.
        if (ReservingAgent.Exists())
        {
            Log.Warning($"MooringPoint could not be reserved by '{agent.Name}' because it is already reserved by "
                + $"'{ReservingAgent.Name}'", this);
            return false;
        }
        (ReservingAgent, ReservingProject) = (agent, project);
        if (MooredBoat.Exists()) agent.ReservedBoat = MooredBoat;
        MooringPointReserved.Raise(this);
        return true;
    }

    public bool Unreserve(Agent agent)
    {
        // A berth that nobody holds brings only a warning and the steps below still run, while one
        // held by another agent is refused.
        if (!ReservingAgent.Exists())
            Log.Warning(
                $"'{agent}' is unreserving a {(IsInTown ? "MooringPoint" : "LandmakrMooringPoint")} that is not reserved!", this);
        else if (ReservingAgent != agent)
            return Refuse(
                $"'{agent.Name}' is trying to unreserve a mooring point that has been reserved by '{ReservingAgent.Name}'");
        // Berth and boat are given up together, so an agent whose reserved boat isn't the one
        // lying here is turned away.
        if (MooredBoat.Exists() && agent.ReservedBoat != MooredBoat)
            return Refuse($"'{agent.Name}' is trying to unreserve a moored boat which it has not reserved!");

        // Raised before the fields are cleared, so listeners can still read who held the berth and
        // for which project.
        MooringPointUnreserved.Raise(this);
        if (ReservingAgent.Exists()) ReservingAgent.ReservedBoat = null;
        (ReservingAgent, ReservingProject) = (null, null);
        return true;
    }

    /// <summary>Clears what a project that has ended left behind. A captain's reservation for landing goes too.</summary>
    public void UnreserveForProject(Project project)
    {
        // Another project's reservation is left standing; one without a project passes this test
        // and is cleared below.
        if (ReservingProject is { } other && other != project)
        {
            Log.Warning(
                $"Project '{project.Properties.Name}' with target at position {PlaceOf(project)} is trying to "
                + $"unreserve a mooring point that is reserved by project '{other.Properties.Name}' with target at "
                + $"position {PlaceOf(other)}.");
            return;
        }
        Log.Warning($"Project '{project.Properties.Name}' was finished while still having a mooringpoint reserved!", this);
        MooringPointUnreserved.Raise(this);
        (ReservingAgent, ReservingProject) = (null, null);
        MooredBoat.OrNull()?.ClearCaptain();

        static string PlaceOf(Project work) => work.Target.Exists() ? $"{work.Target.Transform.Position}" : "Null";
    }
}
