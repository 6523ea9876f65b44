using System.Collections;

namespace WrackleGame;

/// <summary>For work that may begin at sea: the boat that the drifter steers becomes the work's.</summary>
public sealed class TryReserveCaptainedBoat : TaskBase
{
    public override TaskType Type => TaskType.ReserveBoat;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (agent.IsCaptain) _assignment.ReserveAgentBoat(agent);
        yield break;
    }
}
