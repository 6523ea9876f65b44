namespace WrackleGame;

/// <summary>A site waits until something finished joins it to the town.</summary>
public sealed class AttachedToTown : ProjectRequirementBase
{
    public override ProjectBlocker Blocker => ProjectBlocker.ConstructionNotAttachedToTown;

    public override bool EvaluateCanRun(Project project, Agent agent)
    {
        if (project.Target.Exists()) return project.Target.Get<Construction>()?.CanStartBuilding() ?? true;
        Log.Error($"Project.Target is null for '{project.Properties}'");
        return false;
    }
}
