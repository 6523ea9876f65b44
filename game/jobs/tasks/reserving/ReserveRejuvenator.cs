using System.Collections;

namespace WrackleGame;

/// <summary>Tells a bed that its sleeper is on the way.</summary>
public sealed class ReserveRejuvenator : TaskBase
{
    public override TaskType Type => TaskType.ReserveRejuvenator;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        project.Target.OrNull()?.Get<Rejuvenator>()?.SetCurrentStage(Rejuvenator.Stage.WaitingToStart);
        yield return null;
    }
}
