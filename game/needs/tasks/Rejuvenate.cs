/*
 * Lies the drifter down in the target's Rejuvenator and hands the waiting to that object's own
 * coroutine. The run and Stop share the bed field: Stop sets the stage back to idle, then takes
 * the drifter out.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Sleeps in a bed of the project's target.</summary>
public sealed class Rejuvenate : TaskBase
{
    Rejuvenator? _beds;

    public override TaskType Type => TaskType.Rejuvenate;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        // A drifter marked for death breaks off before the bed is looked up, so there is nothing
        // to undo.
        if (agent.Vitals.IsMarkedForDeath() || !TryReturnTargetBuildableExtendable(project, out _beds)) yield break;
        _beds.AddAgent(agent);
        agent.UpdateActivity(_beds.Properties.Activity);
        _beds.SetCurrentStage(Rejuvenator.Stage.Rejuvenating);
        yield return _beds.RejuvenateCoroutine(agent);
        AgentEvent.Dispatch(GameEventType.AgentSleptInHouse, agent);
        Stop();
    }

    public override void Stop()
    {
        if (!_beds.Exists()) return;
        _beds.SetCurrentStage(Rejuvenator.Stage.Idle);
        _beds.RemoveAgent(_agent, GameManager.AgentManager?.AgentParent);
        _agent.StepOutOf(_beds.Buildable);
    }
}
