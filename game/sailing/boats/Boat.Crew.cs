/*
 * Keeps the captain apart from the passengers, who go through two lists: ReservePassage promises a
 * seat in _passengerManifest, and BoardPassenger then adds the agent to _passengers. Board seats
 * both kinds, and Disembark first puts the agent ashore or into the water and then clears the
 * links. Boarding and leaving raise BoatUpdatedEvent; a reservation alone doesn't.
 */
namespace WrackleGame;

// Who is aboard, and who is still expected.
public sealed partial class Boat
{
    [Authored] Transform _captainPosition = null!;
    /// <summary>In the order of boarding.</summary>
    [Authored] Transform[] _crewPositions = [];

    /// <summary>
    /// Whoever boards stays in the manifest, so it holds those aboard as well as those expected.
    /// </summary>
    readonly List<Agent> _passengerManifest = [], _passengers = [];

    public Agent? Captain { get; private set; }

    /// <summary>
    /// With four seats, one passenger aboard and two expected, one spot remains.
    /// </summary>
    public int NumberOfRemainingCrewSpots => _crewPositions.Length - _passengerManifest.Count;

    public bool IsWaitingForPassengers => _passengers.Count < _passengerManifest.Count;

    public List<Agent> GetWorkers(List<Agent> list)
    {
        // The manifest counts, so those who are still on their way are included, but not the
        // captain as such.
        list.AddUniqueRange(_passengerManifest);
        return list;
    }

    /// <summary>False when it has a captain already.</summary>
    public bool BoardCaptain(Agent agent)
    {
        if (Captain.Exists()) return false;
        Captain = agent;
        agent.IsCaptain = true;
        Board(agent, _captainPosition);
        agent.OnBoatBoard.Raise();
        return true;
    }

    /// <summary>False when every seat is promised.</summary>
    public bool ReservePassage(Agent agent)
    {
        // Asking twice is harmless and takes no second seat, even when the boat is full.
        if (_passengerManifest.Contains(agent)) return true;
        if (NumberOfRemainingCrewSpots == 0) return false;
        _passengerManifest.Add(agent);
        return true;
    }

    public void UnreservePassage(Agent agent) => _passengerManifest.Remove(agent);

    /// <summary>Only with a reserved seat.</summary>
    public void BoardPassenger(Agent agent)
    {
        // A second boarding is ignored too, so nobody is seated twice.
        if (!_passengerManifest.Contains(agent) || !_passengers.AddUnique(agent)) return;
        Board(agent, _crewPositions[_passengers.Count - 1]);
        agent.UpdateActivity(Activity.BoatPassenger);
    }

    /// <summary>Onto the mooring point, or into the water when the boat lies at none.</summary>
    public void Disembark(Agent agent, bool disembarkPassengers = false)
    {
        // A stored boat's jetty is out of the town, so the agent goes to the closest finished
        // construction instead.
        if (IsStored) agent.ReturnClosestConstruction(onlyFinished: true)!.Target.AttachNavigator(agent.Navigator);
        else if (CurrentMooringPoint.Exists()) CurrentMooringPoint.EmbarkTarget.AttachNavigator(agent.Navigator);
        else PutOverboard(agent);

        if (agent == Captain)
        {
            // The captain is in neither list, so only the captaincy is cleared; passengers stay
            // aboard unless asked for.
            ClearCaptain();
            if (disembarkPassengers) DisembarkPassengers();
            return;
        }
        agent.Boat = null;
        _passengerManifest.Remove(agent);
        _passengers.Remove(agent);
        SendUpdatedEvent();
    }

    /// <summary>Who hasn't boarded yet only loses the seat.</summary>
    public void DisembarkPassengers()
    {
        while (_passengers is [.., var last]) Disembark(last);
        _passengerManifest.Clear();
    }

    public void ClearCaptain()
    {
        if (Captain.OrNull() is not { } captain) return;
        captain.Boat = null;
        // Listeners still find IsCaptain set and the agent as this boat's Captain, but the agent's
        // Boat already empty.
        captain.OnBoatLeave.Raise();
        captain.IsCaptain = false;
        Captain = null;
        SendUpdatedEvent();
    }

    void Board(Agent agent, Transform seat)
    {
        agent.Boat = this;
        agent.Navigator.StopIdling();
        agent.Navigator.UpdateTerrain(Navigator.TerrainType.Vessel);
        // As a child of the seat at its zero pose, the agent moves with the boat.
        agent.Transform.SetParent(seat);
        agent.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        SendUpdatedEvent();
    }

    /// <summary>
    /// Both radii and one more unit keep the two apart: radii of 2 and 0.5 put the agent 3.5 away,
    /// along the world's negative X whichever way the boat faces.
    /// </summary>
    void PutOverboard(Agent agent) =>
        agent.Navigator.PlaceAt(Transform.Position - Vector3.UnitX * (Navigator.Radius + agent.Navigator.Radius + 1));
}
