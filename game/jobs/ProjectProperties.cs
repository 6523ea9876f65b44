namespace WrackleGame;

/// <summary>When a project goes to the end of the queue, so that projects of equal score take turns.</summary>
public enum ProjectRequeueTrigger { Never = 0, AgentAssigned = 1, CanFinish = 2 }

/// <summary>Of two needs, the higher is seen to first.</summary>
public enum VitalProjectPriority { Normal = 16, High = 32 }

/// <summary>One kind of work: whose duty it is, how many may share it, and the tasks that each of them goes through.</summary>
public sealed class ProjectProperties : PersistentProperties, IComparable<ProjectProperties>
{
    [Authored] public AssignmentType AssignmentType;
    [Authored] AssignmentType _secondaryAssignmentTypes;
    [Authored] int _priority;
    [Authored] bool _isGlobal;

    /// <summary>For work outside the town: it is given up when the town sails out of its reach.</summary>
    [Authored] public bool StopOnMove;

    /// <summary>Its items are only taken into the drifter's hands.</summary>
    [Authored] public bool PickupOnly;
    [Authored] public bool CanHaveEmptyGeneralList;
    [Authored] public bool RequiresGeneralStorageSpace;
    [Authored] public bool Shareable;

    /// <summary>-1 for any number of drifters.</summary>
    [Authored, Limit(-1)] public int AgentLimit = 1;
    [Authored] public bool AllowAgentLimitOverride;
    [Authored] bool _allowPrioritization;
    [Authored] bool _allowDeprioritization;
    [Authored] public VitalProjectPriority VitalPriority = VitalProjectPriority.Normal;
    [Authored] public Sprite? Icon;
    [Authored] public bool Perpetual;
    [Authored] public ProjectRequeueTrigger RequeueTrigger;
    [Authored] public TermRef DescriptiveText;
    [Authored] public ProjectRequirementBase[] Requirements = [];
    [Authored] public TaskBase[] TaskQueue = [];
    [Authored] public bool AllowTargetTypeNull = true;

    public override Types Type => Types.ProjectProperties;
    public AssignmentType SecondaryAssignmentTypes => _secondaryAssignmentTypes;
    public int Priority => _priority;

    /// <summary>A community has at most one project of this kind.</summary>
    public bool IsGlobal => _isGlobal;

    /// <summary>A keener drifter may take the place of one that works on it.</summary>
    public bool AllowPrioritization => _allowPrioritization && AgentLimit > 0;

    /// <summary>Its drifters may leave it for work that they like better.</summary>
    public bool AllowDeprioritization => _allowDeprioritization;

    /// <summary>Secondary duties don't count here.</summary>
    public AssignmentPriority ReturnAssignmentPriority(Agent agent) => Project.ReturnHighestPriority(agent, AssignmentType);

    public bool ReturnNeedsInventorySpace() => ReturnHasTaskOfType(TaskQueue, TaskType.ReserveFillInventory);

    public static bool ReturnHasTaskOfType(IEnumerable<TaskBase> tasks, TaskType type) => tasks.Any(task => task.Type == type);

    /// <summary>Whether one of its tasks, from this one on, does something with the items that a drifter has taken on.</summary>
    public bool HandlesItems(int fromTask) => TaskQueue.Skip(fromTask).Any(task => task is ItemHandlingTask or ConsumeItem);

    /// <summary>Nobody eats a rope.</summary>
    public bool CanUse(Item item) =>
        !ReturnHasTaskOfType(TaskQueue, TaskType.ConsumeItem) || ItemSettings.Current.CanBeConsumed(item);

    public bool ReturnIsGlobalHaulingProject() => this == ProjectSettings.Instance.GlobalHaulingProperties;

    public bool ReturnCanRun(Project project, Agent agent) =>
        Requirements.All(requirement => requirement.EvaluateCanRun(project, agent));

    public bool ReturnCanFinish(Project project) => Requirements.All(requirement => requirement.EvaluateCanFinish(project));

    /// <summary>The more urgent need comes first.</summary>
    public int CompareTo(ProjectProperties? other) => other is null ? 1 : other.VitalPriority - VitalPriority;
}
