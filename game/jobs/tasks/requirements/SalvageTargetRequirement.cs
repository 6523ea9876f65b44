namespace WrackleGame;

/// <summary>Drifters go out while there is something to fetch, and the project stays open until all of it is fetched.</summary>
public sealed class SalvageTargetRequirement : ProjectRequirementBase
{
    public override ProjectBlocker Blocker => ProjectBlocker.SharableEmptyItemList;

    public override bool EvaluateCanRun(Project project, Agent agent) =>
        project.SalvageTarget?.ReturnHasSalvageableItems(project, agent) ?? false;

    public override bool EvaluateCanFinish(Project project) => project.SalvageTarget?.ReturnIsSalvaged() ?? true;
}
