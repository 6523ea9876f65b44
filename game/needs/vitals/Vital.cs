namespace WrackleGame;

/// <summary>Content and saves store the numbers.</summary>
public enum VitalType { Hunger = 1, Thirst = 2, Rest = 3, Learning = 4, Disease = 5, Pollution = 6, None = 1024 }

/// <summary>One need of a drifter. It may have a project of its own, which isn't the town's: only this drifter runs it.</summary>
public abstract class Vital(Vitals vitals)
{
    public Vitals Vitals => vitals;
    public Agent Agent => vitals.Agent;
    public VitalProperties Properties => vitals.Properties;
    public Project? Project { get; private set; }

    public Signal Updated { get; } = new();

    public abstract VitalType VitalType { get; }

    public bool HasProject() => Project is not null;

    public virtual void OnDayStarted() { }

    public bool InstantiateProject(ProjectProperties properties, SceneObject target, List<Item>? items = null)
    {
        if (Project is not null)
        {
            Log.Error($"Vital '{VitalType}' is trying to instantiate project '{properties}', " +
                $"but it already has a '{Project.Properties}' project instance!", Agent);
            return false;
        }
        RestoreProjectReference(new Project(properties, target, items) { Vital = VitalType });
        AgentEvent.Dispatch(GameEventType.AgentVitalProjectsUpdated, Agent);
        return true;
    }

    /// <summary>A blocked project stays, and is tried again.</summary>
    public bool StartProject()
    {
        if (Project is not { } project || Agent.Assignment?.Project == project) return false;
        if (project.Target.Exists()) return project.ReturnCanRun(Agent, ProjectBlocker.None) && project.AssignAgent(Agent, false);
        Log.Error($"Vital project '{project.Properties}' for agent '{Agent.Name}' its target == NULL. " +
            "The project is getting destroyed.", Agent);
        project.Destroy();
        OnProjectFinished(project, success: false);
        return false;
    }

    public void RestoreProjectReference(Project project)
    {
        Project = project;
        project.FinishedEvent.Add(OnProjectFinished);
    }

    public virtual void OnKillAgent()
    {
        if (Project is not { } project) return;
        OnProjectFinished(project, success: false);
        project.Stop(ProjectFlags.Cancelled | ProjectFlags.DoNotTryGoToTown);
    }

    void OnProjectFinished(Project project, bool success)
    {
        project.FinishedEvent.Remove(OnProjectFinished);
        if (project == Project) Project = null;
        else Log.Error("Project mismatch!", Agent);
    }
}
