namespace WrackleGame;

/// <summary>A condition that must hold before a drifter takes a project on; it may also keep the project open.</summary>
public abstract class ProjectRequirementBase : PolymorphicPropertyDrawerListItem
{
    public abstract ProjectBlocker Blocker { get; }

    public abstract bool EvaluateCanRun(Project project, Agent agent);

    public virtual bool EvaluateCanFinish(Project project) => true;
}
