using System.Collections;

namespace WrackleGame;

/// <summary>Keeps an idle producer without ingredients for the drifter that brings them, if that one can work it.</summary>
public sealed class ImportLock : TaskBase
{
    public override TaskType Type => TaskType.ImportLock;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (project.Target.OrNull()?.Get<Producer>() is not { IsProducingItems: false, IsBlockedByImport: false } producer)
            yield break;
        if (producer.Properties?.ProductionProject is not { } production) yield break;
        producer.IsBlockedByImport = production.ReturnAssignmentPriority(agent) != AssignmentPriority.None
            && producer.Buildable.Inventory.ReturnCount(SubInventoryType.Import, false) == 0;
    }
}
