using System.Collections;

namespace WrackleGame;

/// <summary>Goes to everybody who waits on the landmark, for as long as the boat has seats.</summary>
public sealed class RescueLandmark : TaskBase
{
    public override TaskType Type => TaskType.RescueLandmark;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        var boat = _assignment.Boat.OrNull();
        foreach (var spot in project.Target!.GetAllInChildren<LandmarkRescueable>())
        {
            if (!spot.IsWaiting || (spot.Agent.Exists() && boat is { NumberOfRemainingCrewSpots: <= 0 })) continue;
            yield return MoveAgentCoroutine(spot.Target);
            // On the spot, not the drifter: once begun, it goes on though the work is called off.
            var rescue = spot.StartRoutine(spot.IsRescuedCoroutine(project, boat));
            agent.UpdateActivity(Activity.Diving);
            yield return rescue;
        }
    }
}
