using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Raised once, with the project and whether its work was done.</summary>
public sealed class ProjectFinishedEvent : Signal<Project, bool>;

/// <summary>One piece of work on one target. Each drifter that takes part in it has a <see cref="ProjectAssignment"/>.</summary>
public sealed partial class Project : IPersistentReference, IComparable<Project>
{
    readonly ProjectSettings _projectSettings = ProjectSettings.Instance;
    readonly bool _isGlobalHaulingProject;
    readonly bool _needsInventorySpace;
    int _assignmentLimit;

    public Project(ProjectProperties? properties, SceneObject? target)
    {
        Properties = properties ?? throw new ArgumentException("Can't create a new project without giving properties!");
        AssignmentTypes = properties.AssignmentType | properties.SecondaryAssignmentTypes;
        _assignmentLimit = properties.AgentLimit;
        _isGlobalHaulingProject = properties.ReturnIsGlobalHaulingProject();
        _needsInventorySpace = properties.ReturnNeedsInventorySpace();
        Target = target;
        if (target.Exists())
        {
            NavigationTarget = target.GetInChildren<Target>();
            TargetBuildable = target.GetInChildren<Buildable>();
            TargetInventory = target.Get<Inventory>();
        }
        else Log.Warning($"Target for {properties.Name} project is null.");

        if (properties.Shareable && _assignmentLimit == 1)
            Log.Error("A project can not be shareable and have an agent limit of 1!", properties);
        if (!properties.Shareable && _assignmentLimit == -1)
            Log.Error("A project can not have an agent limit of -1 and not be shareable!", properties);
    }

    public Project(ProjectProperties? properties, SceneObject? target, IEnumerable<Item>? items) : this(properties, target) =>
        AddItems(items ?? []);

    public Project(ProjectProperties? properties, SceneObject? target, ISalvageTarget salvageTarget) : this(properties, target) =>
        SalvageTarget = salvageTarget;

    public ProjectProperties Properties { get; }

    /// <summary>Whose work it is first of all; none for what everybody does for himself.</summary>
    public AssignmentSetting? Duty => _projectSettings.ReturnAssignmentSetting(Properties.AssignmentType);

    public SceneObject? Target { get; }
    public Target? NavigationTarget { get; }
    public Buildable? TargetBuildable { get; }
    public Inventory? TargetInventory { get; }
    public ISalvageTarget? SalvageTarget { get; set; }

    /// <summary>The need that it serves; none for ordinary work.</summary>
    public VitalType Vital { get; set; } = VitalType.None;

    /// <summary>In the order in which they were added.</summary>
    public List<ProjectAssignment> Assignments { get; } = [];

    /// <summary>It goes to the end of its community's queue in the next frame.</summary>
    public bool Requeue { get; set; }
    public bool IsFinished { get; private set; }

    /// <summary>Somebody has gone through all its tasks.</summary>
    public bool WasSeenThrough { get; private set; }

    /// <summary>It ended because the town sailed out of its reach.</summary>
    public bool IsLeftBehind { get; private set; }
    public int PersistentIndex { get; set; } = -1;

    public ProjectFinishedEvent FinishedEvent { get; } = new();
    public Signal ProjectAssignmentsUpdated { get; } = new();

    public bool IsCommunityProject => QueuedIn?.IsPlayerCommunity() ?? false;

    /// <summary>-1 for any number. Only some kinds of project let it be changed.</summary>
    public int AssignmentLimit
    {
        get => _assignmentLimit;
        set => _assignmentLimit = Properties.AllowAgentLimitOverride ? value : _assignmentLimit;
    }

    /// <summary>The player has lowered the limit below the number of those at work.</summary>
    public bool IsOverstaffed => _assignmentLimit >= 0 && Assignments.Count > _assignmentLimit;

    internal Community? QueuedIn { get; set; }

    /// <summary>
    /// Whether its place passes the test, if it has one. A landmark does as soon as a corner of it does, wherever a boat then
    /// lies there.
    /// </summary>
    public bool IsTargetWithin(Predicate<Vector3> test)
    {
        if (!Target.Exists()) return true;
        var berth = Target.Get<Boat>()?.CurrentMooringPoint;
        var landmark = berth.Exists() ? berth.GetInParents<Landmark>() : Target.GetInParents<Landmark>();
        return landmark.Exists() ? landmark.IsInRadius(test) : test(Target.Transform.Position);
    }

    public bool IsValid() => Properties.AllowTargetTypeNull || Target.Exists();

    public bool AssignAgent(Agent agent, bool isIdleProject = false) => TryAssignAgent(out _, agent, isIdleProject);

    public bool TryAssignAgent([NotNullWhen(true)] out ProjectAssignment? assignment, Agent agent, bool isIdleProject = false)
    {
        assignment = null;
        if (ReturnHasAgentAssigned(agent)) return false;
        assignment = new(this, agent, isIdleProject);
        if (!assignment.Start()) return false;
        // Its first task may have given up at once.
        if (assignment.HasEnded) return true;

        TryReturnDeprioritizedAssignment(out var displaced);
        Assignments.Add(assignment);
        // Only now: a project whose last drifter leaves may finish.
        displaced?.Stop(ProjectFlags.Priority);
        AgentEvent.Dispatch(GameEventType.AgentStartAssignment, agent);
        ProjectAssignmentsUpdated.Raise();
        Requeue = Properties.RequeueTrigger == ProjectRequeueTrigger.AgentAssigned;
        return true;
    }

    public bool RestoreAssignment(ProjectAssignment assignment)
    {
        if (ReturnHasAgentAssigned(assignment.Agent))
        {
            Log.Error($"Unable to restore '{assignment.Agent.Name}' assignment to project '{Properties.Name}'! " +
                "The agent is already assigned");
            return false;
        }
        Assignments.Add(assignment);
        return true;
    }

    /// <summary>A drifter that leaves the town must have stopped its work before.</summary>
    public void UnassignAgent(Agent agent)
    {
        if (ReturnHasAgentAssigned(agent)) throw new NotSupportedException("Cancel assignment");
    }

    public bool ReturnHasAgentAssigned(Agent agent) => TryReturnAgentAssignment(agent, out _);

    public bool TryReturnAgentAssignment(Agent agent, [NotNullWhen(true)] out ProjectAssignment? assignment) =>
        (assignment = Assignments.Find(other => other.Agent == agent)) is not null;

    /// <summary>Who must make room in a full project: the least keen, and of those the one that came last.</summary>
    public bool TryReturnDeprioritizedAssignment([NotNullWhen(true)] out ProjectAssignment? assignment)
    {
        var isFull = Properties.AllowPrioritization && Assignments.Count == Properties.AgentLimit;
        assignment = isFull ? Enumerable.Reverse(Assignments).MinBy(other => other.Priority) : null;
        return assignment is not null;
    }

    public List<Agent> ReturnAssignedAgents(List<Agent>? agents = null)
    {
        agents ??= [];
        foreach (var assignment in Assignments) agents.AddUnique(assignment.Agent);
        return agents;
    }

    public void OnAssignmentFinished(ProjectAssignment assignment)
    {
        if (Assignments.Remove(assignment)) AgentEvent.Dispatch(GameEventType.AgentFinishAssignment, assignment.Agent);
        WasSeenThrough |= assignment.HasCompleted;
        if (ReturnCanFinish()) Finish(success: assignment.HasCompleted);
        else if (Vital != VitalType.None)
        {
            Log.Info($"'{assignment.Agent.Name}' finished vitals project '{Properties.Name}' unsuccesfully!");
            RemoveAllGeneralItems();
            Finish(success: false);
        }
        else if (QueuedIn is null && Assignments.Count == 0)
        {
            // Nobody else takes up a drifter's own errand: a load that no store had room for waits for the next one.
            ReleaseGeneralItems();
            Finish(success: false);
        }
        ProjectAssignmentsUpdated.Raise();
    }

    /// <summary>A perpetual project never can; it may ask to be requeued instead.</summary>
    public bool ReturnCanFinish()
    {
        var isDone = Assignments.Count == 0
            && Properties.ReturnCanFinish(this)
            && Properties.TaskQueue.All(task => task.ReturnCanFinish(this))
            && GeneralItems.Count == 0;
        if (!isDone || !Properties.Perpetual) return isDone;
        Requeue = Properties.RequeueTrigger == ProjectRequeueTrigger.CanFinish;
        return false;
    }

    public void Finish(bool success)
    {
        // A listener may well stop the project that it hears of.
        if (IsFinished) return;
        IsFinished = true;
        FinishedEvent.Raise(this, success);
        FinishedEvent.Clear();
    }

    public void Stop(ProjectFlags flags)
    {
        // Before its owner hears that it has ended.
        IsLeftBehind |= flags.HasFlag(ProjectFlags.NonInteractable);
        foreach (var assignment in Enumerable.Reverse(Assignments.ToArray())) assignment.Stop(flags);
        ReleaseGeneralItems();

        if (Assignments.Count == 0) Finish(success: false);
        // Those who may unload first end the project when they have.
        else if (!flags.HasFlag(ProjectFlags.InventoryMustBeEmpty))
            Log.Error($"Unable to stop '{Properties}' project, there are still {Assignments.Count} assignments active!");
    }

    /// <summary>At the end of a game: nothing is finished and nobody is told.</summary>
    public void Destroy()
    {
        foreach (var assignment in Assignments) assignment.Destroy();
        Assignments.Clear();
        RemoveAllGeneralItems();
        FinishedEvent.Clear();
        ProjectAssignmentsUpdated.Clear();
    }

    public int CompareTo(Project? other) => other is null ? 1 : Properties.CompareTo(other.Properties);

    public override string ToString() => Target.Exists() ? $"{Properties} at {Target}" : $"{Properties}";
}
