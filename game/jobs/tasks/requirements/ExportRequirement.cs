namespace WrackleGame;

/// <summary>A producer is emptied only when the trip pays: a full load waits, or no more is coming.</summary>
public sealed class ExportRequirement : ProjectRequirementBase
{
    public override ProjectBlocker Blocker => ProjectBlocker.ExportRequirement;

    public override bool EvaluateCanRun(Project project, Agent agent)
    {
        if (project.Target.OrNull()?.Get<Producer>() is not { } producer) return false;
        var waiting = producer.Buildable.Inventory.ReturnCount(SubInventoryType.Export, false);
        return waiting > 0 && (!producer.IsProducingItems || waiting >= agent.Inventory.ReturnStorageCapacity());
    }
}
