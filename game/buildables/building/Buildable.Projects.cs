namespace WrackleGame;

/// <summary>The one project at a time through which drifters work on the building.</summary>
public sealed partial class Buildable
{
    readonly CrewLimit _crewLimit = new();
    Project? _calledOffProject;

    public Project? AssignedProject { get; private set; }

    /// <summary>The project or its drifters have changed.</summary>
    public Signal<Buildable> OnAssignedProjectUpdatedEvent { get; } = new();

    public int AssignmentLimit { get => _crewLimit.Value; set => _crewLimit.Set(value, AssignedProject); }

    public void AssignProject(ProjectProperties projectProperties, List<Item>? items = null)
    {
        if (AssignedProject is { } old)
            Log.Error($"Trying to set Buildable.AssignedProject, but it still has a reference to '{old.Properties}'", this);
        var project = new Project(projectProperties, SceneObject, items);
        ListenTo(project);
        project.AssignmentLimit = AssignmentLimit;
        Community.QueueProject(project);
        OnAssignedProjectUpdatedEvent.Raise(this);
    }

    /// <summary>The community has queued it already.</summary>
    public void RestoreAssignedProject(Project project)
    {
        if (AssignedProject is not null) throw new NotSupportedException($"'{Name}' already has an assigned project");
        ListenTo(project);
        OnProjectAssignmentsUpdated();
    }

    /// <summary>
    /// Its own work of this kind, as its save names it. A damaged one may name another's, which stays with its owner, or none:
    /// the town's queue knows better.
    /// </summary>
    public Project? ReturnOwnProject(Project? saved, ProjectProperties? kind)
    {
        if (saved is not null && IsOwn(saved)) return saved;
        if (Community.PlayerCommunity!.Projects.Find(IsOwn) is { } own) return own;
        // It mistakes its own kind, and would never do what the building waits for.
        if (saved?.Target == SceneObject) saved.Stop(ProjectFlags.BugFix);
        return null;

        bool IsOwn(Project project) => project.Properties == kind && project.Target == SceneObject;
    }

    public void StopDuplicatesOf(Project? own)
    {
        if (own is null) return;
        foreach (var other in Community.Projects.ToArray())
        {
            if (other == own || other.Target != own.Target || other.Properties != own.Properties) continue;
            other.Stop(ProjectFlags.BugFix);
            Log.Error($"Project '{other.Properties}' was stopped by '{Name}', because it was a duplicate!", this);
        }
    }

    public void StopAssignedProject()
    {
        AssignedProject?.Stop(ProjectFlags.BugFix);
        OnAssignedProjectUpdatedEvent.Raise(this);
    }

    public void DetachBuildingAgents() => BuildSlots.DetachAll(GameManager.AgentManager.OrNull()?.AgentParent);

    /// <summary>Those of the assigned project, then those who work in the building.</summary>
    public List<Agent> GetWorkers(List<Agent>? workers = null)
    {
        workers ??= new(8);
        AssignedProject?.ReturnAssignedAgents(workers);
        foreach (var extension in _buildableExtendables) extension.GetWorkers(workers);
        return workers;
    }

    void ListenTo(Project project)
    {
        AssignedProject = project;
        project.ProjectAssignmentsUpdated.Add(OnProjectAssignmentsUpdated);
        project.FinishedEvent.Add(OnAssignedProjectFinished);
    }

    /// <summary>Stops the project so that its end, now or when the last hauler has unloaded, moves no phase on.</summary>
    void CallOffProject(ProjectFlags flags = ProjectFlags.Cancelled)
    {
        _calledOffProject = AssignedProject;
        AssignedProject?.Stop(flags);
    }

    void DismissBuilders()
    {
        var builders = AssignedProject?.ReturnAssignedAgents([]);
        CallOffProject();
        DetachBuildingAgents();
        BuildSlots.ReturnToTown(builders);
    }

    void OnProjectAssignmentsUpdated()
    {
        // A project that lingers after the work is done must not overwrite what the finished building reports.
        if (BuildPhase != BuildPhase.Finished) UpdateBuildPhaseStatus();
        OnAssignedProjectUpdatedEvent.Raise(this);
    }

    void OnAssignedProjectFinished(Project project, bool success)
    {
        project.FinishedEvent.Remove(OnAssignedProjectFinished);
        project.ProjectAssignmentsUpdated.Remove(OnProjectAssignmentsUpdated);
        if (AssignedProject == project) AssignedProject = null;
        if (project == _calledOffProject) _calledOffProject = null;
        else MovePhaseOn();
        OnAssignedProjectUpdatedEvent.Raise(this);
    }

    void MovePhaseOn()
    {
        // The inventory reports the last item only after the frame.
        if (BuildPhase is BuildPhase.Build or BuildPhase.Deconstructing) SetHealth(Inventory.ReturnCompositionProgress());
        switch (BuildPhase)
        {
            case BuildPhase.Build when Health >= 1:
                FinishBuilding();
                break;
            case BuildPhase.Deconstructing when Health <= 0:
                HaulFromBuildable();
                break;
            case BuildPhase.SalvageShutdown:
                TryToSalvage();
                break;
            case BuildPhase.HaulTo when CancelConstructionAfterHaul:
                Salvage();
                break;
            case BuildPhase.HaulTo:
                StartBuildPhase();
                break;
            case BuildPhase.UpgradeHaulTo:
                // The project has released whatever it did not bring.
                ReservedUpgradeItems.Clear();
                StartUpgrade();
                break;
        }
    }
}
