namespace WrackleGame;

/// <summary>Content and saves store the numbers.</summary>
public enum VitalType { Hunger = 1, Thirst = 2, Rest = 3, Learning = 4, Disease = 5, Pollution = 6, None = 1024 }

/// <summary>One need of a drifter. It may have a project of its own, which isn't the town's: only this drifter runs it.</summary>
public abstract class Vital(Vitals vitals)
{
    readonly List<VitalEffect> _effects = [];

    public Vitals Vitals => vitals;
    public Agent Agent => vitals.Agent;
    public VitalProperties Properties => vitals.Properties;
    public Project? Project { get; private set; }

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<VitalEffect> Effects => _effects;

    public Signal Updated { get; } = new();

    public abstract VitalType VitalType { get; }

    public virtual void Start() { }
    public virtual void LateUpdate() { }
    public virtual void OnDayStarted() { }
    public virtual void Reset() { }

    /// <summary>Every vital hears of every item, and decides whether it is concerned.</summary>
    public virtual void ConsumeItem(Item item) { }

    public virtual bool RetryInstantiateProject() => false;

    public virtual void OnKillAgent() => Project?.Stop(ProjectFlags.Cancelled | ProjectFlags.DoNotTryGoToTown);

    public bool HasProject() => Project is not null;

    public bool AddEffect(VitalEffect effect)
    {
        if (effect.VitalType != VitalType || !_effects.AddUnique(effect)) return false;
        OnEffectsUpdated();
        return true;
    }

    public bool RemoveEffect(VitalEffect effect)
    {
        if (!_effects.Remove(effect)) return false;
        OnEffectsUpdated();
        return true;
    }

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
        if (Project is not { } project || project.ReturnHasAgentAssigned(Agent)) return false;
        // The town clears the blockers of queued work only.
        project.ClearBlockers();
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

    protected virtual void OnEffectsUpdated() => AnnounceChange();

    protected virtual void OnProjectFinished(Project project, bool success)
    {
        project.FinishedEvent.Remove(OnProjectFinished);
        if (project == Project) Project = null;
        else Log.Error("Project mismatch!", Agent);
    }

    protected void AnnounceChange()
    {
        Updated.Raise();
        GameManager.AgentManager?.SendVitalsEvent();
    }
}
