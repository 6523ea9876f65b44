/*
 * Visits the landmark's rescue spots in turn, starting each spot's own rescue routine and waiting
 * a fixed time before moving on.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Goes to every animal that waits on the landmark. They need no seat.</summary>
public sealed class RescueAnimalLandmark : TaskBase
{
    public override TaskType Type => TaskType.RescueAnimalLandmark;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        var spots = project.Target!.GetAllInChildren<LandmarkRescueable>();
        if (spots.Count == 0) Log.Warning("There is no animal to rescue.", agent);
        foreach (var spot in spots)
        {
            yield return MoveAgentCoroutine(spot.Target);
            // Runs on the spot and isn't awaited, so it doesn't depend on this task going on. The
            // null stands where a boat would be passed.
            spot.StartRoutine(spot.IsRescuedCoroutine(project, null));
            agent.UpdateActivity(Activity.Diving);
            yield return Wait.Seconds(LandmarkRescueable.RescueDuration);
        }
    }
}
