using System.Collections;

namespace WrackleGame;

/// <summary>Climbs to the landmark's lookout and charts the town's region and its neighbours from there.</summary>
public sealed class RevealMap : TaskBase
{
    const float Duration = 5;

    public override TaskType Type => TaskType.RevealMap;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (project.Target.OrNull()?.GetInChildren<LandmarkLookout>() is { } lookout)
            yield return MoveAgentCoroutine(lookout.Target);
        agent.UpdateActivity(Activity.Working);
        yield return Wait.Seconds(Duration);
        GameManager.WorldManager?.CurrentRegion?.Scout(agent, true);
    }
}
