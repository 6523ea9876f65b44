using System.Collections;

namespace WrackleGame;

/// <summary>Marks the drifter as being in the middle of salvaging, or clears the mark.</summary>
public sealed class SalvageLock : TaskBase
{
    [Authored] public bool Lock;

    public override TaskType Type => TaskType.SalvageLock;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        agent.SalvageLock = Lock;
        yield break;
    }
}
