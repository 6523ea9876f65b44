using System.Collections;

namespace WrackleGame;

/// <summary>Walks, swims or sails to one place.</summary>
public sealed class MoveAgent : TaskBase
{
    [Authored] public MoveTarget AgentMoveTarget;

    public override TaskType Type => TaskType.MoveAgent;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        _assignment.TryReturnItemToHaul(ItemToHaul.HaulState.Pickup, out var next);
        return MoveAgentCoroutine(ReturnTarget(AgentMoveTarget, next?.Item));
    }
}
