/*
 * Keeps the list of stations and decides from it whether another drifter may start on a point.
 * Nothing is counted in a field: each question goes through the list again and reads the stations'
 * reservations, so the answers follow as drifters come and go. A station must be added before it
 * can be found or counted.
 */
namespace WrackleGame;

/// <summary>Where research is done, and by how many at once: a reserved station counts as one point in the making.</summary>
public sealed partial class CommunityResearch
{
    public List<ResearchStation> ResearchStations { get; } = [];

    public void AddResearchStation(ResearchStation station)
    {
        if (!ResearchStations.AddUnique(station)) Log.Error("Could not add a research station since it already exists.", station);
    }

    public void RemoveResearchStation(ResearchStation station)
    {
        if (!ResearchStations.Remove(station)) Log.Error("Could not delete a research station since it didn't exist", station);
    }

    public int GetActiveResearchStationCount() => ResearchStations.Count(static station => station.IsResearching);

    /// <summary>
    /// A station passes itself as ignoredStation to leave its own reservation out of the count.
    /// </summary>
    public int ReturnGeneratingPoints(ResearchStation? ignoredStation = null)
    {
        var count = 0;
        foreach (var station in ResearchStations)
            if (station != ignoredStation && station.ReservingAgent.Exists()) count++;
        return count;
    }

    /// <summary>
    /// Without current research the cost is 0, so this is false.
    /// </summary>
    public bool RequiresMoreResearchStations(ResearchStation? ignoredStation = null) =>
        CurrentCost > ReturnGeneratingPoints(ignoredStation);

    /// <summary>
    /// Both the cost left and the points in hand set the limit. With 5 to go, 2 points and one
    /// other station reserved, 1 &lt; 2 allows one more; a second reservation ends that.
    /// </summary>
    public bool HasPointToResearch(ResearchStation? ignoredStation = null) =>
        CurrentResearch is { } research
        && ReturnGeneratingPoints(ignoredStation) < Math.Min(research.RemainingCost, ResearchPoints);

    public bool HasBuiltResearchStation() =>
        ResearchStations.Exists(static station => station.Buildable.BuildPhase == BuildPhase.Finished);

    public bool HasAvailableResearchStation() => ResearchStations.Exists(IsAvailable);

    /// <summary>The drifter's own, if it has one that can run.</summary>
    [OnlyAlive]
    public ResearchStation? ReturnClosestAvailableResearchStation(Agent agent) =>
        ReturnReservedResearchStation(agent) is { } own && own.ReturnCanRun()
            ? own
            : ResearchStations.Where(IsAvailable)
                .MinBy(station => Vector3.DistanceSquared(station.Transform.Position, agent.Transform.Position));

    /// <summary>
    /// Null when the drifter holds none; the search for the closest then turns to the free
    /// stations.
    /// </summary>
    [OnlyAlive]
    public ResearchStation? ReturnReservedResearchStation(Agent agent) =>
        ResearchStations.Find(station => station.ReservingAgent == agent);

    static bool IsAvailable(ResearchStation station) => station.ReturnCanRun() && !station.ReservingAgent.Exists();
}
