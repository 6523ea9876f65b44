using System.Collections;

namespace WrackleGame;

/// <summary>Lets a producer start again after an <see cref="ImportLock"/>.</summary>
public sealed class ImportUnlock : TaskBase
{
    public override TaskType Type => TaskType.ImportUnlock;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (project.Target.OrNull()?.Get<Producer>() is { } producer) producer.IsBlockedByImport = false;
        yield break;
    }
}
