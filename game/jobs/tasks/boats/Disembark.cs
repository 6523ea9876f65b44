using System.Collections;

namespace WrackleGame;

/// <summary>A passenger sits out the trip and steps off where it ends.</summary>
public sealed class Disembark : TaskBase
{
    public override TaskType Type => TaskType.RescueLandmark;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        while (agent.Boat.Exists() && IsYetToLeave(agent.Boat)) yield return null;
        while (agent.Boat.Exists() && IsUnderWay(agent.Boat)) yield return null;
        if (!agent.Boat.Exists()) yield break;
        agent.Boat.Disembark(agent);
        // The captain never came: the drifter looks for a way home anew.
        if (agent.Navigator.Terrain == Navigator.TerrainType.VessaNavMesh) _assignment.Stop(ProjectFlags.Cancelled);
    }

    // A boat that lies in town with no captain coming has arrived: the game was saved in that moment.
    static bool IsYetToLeave(Boat boat) =>
        boat.CurrentMooringPoint.OrNull() is { } berth && (berth.IsInTown ? berth.IsReserved : IsManned(boat, berth));

    static bool IsManned(Boat boat, MooringPointBase landing) => landing.IsReserved || boat.Captain.Exists();

    // From an abandoned boat the passengers swim home like their captain.
    static bool IsUnderWay(Boat boat) => !boat.CurrentMooringPoint.Exists() && boat.Captain.Exists();
}
