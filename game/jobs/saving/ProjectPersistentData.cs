/*
 * Turns a project into indices and references for a save, and makes a new project from them on
 * loading. TryRestore finds the properties, checks the record against them and against the target,
 * creates the project and then lets each saved assignment attach itself to it. A check that fails
 * logs an error and returns false before a project is made.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A project in a save. Its owner restores it in the second pass, when its target, items and drifters exist.</summary>
[Serializable]
public sealed class ProjectPersistentData : PersistentReference<Project>
{
    public int PropertiesIndex;
    public ProjectTargetPersistentData? Target;
    public ProjectAssignmentPersistentData[]? Assignments;
    public PersistentReference<Item>.Reference[]? GeneralItems;
    public int AgentLimit;
    public VitalType Vital;
    public AssignmentType AdditionlAssignmentTypes;

    public ProjectPersistentData(Project project) : base(project)
    {
        PropertiesIndex = project.Properties.GetIndex();
        Target = new(project.Target, project.Properties.AllowTargetTypeNull);
        GeneralItems = [.. project.GeneralItems.Select(item => new PersistentReference<Item>.Reference(item))];
        AgentLimit = project.AssignmentLimit;
        Vital = project.Vital;
        // The exclusive or keeps only the types that differ from the properties' own: with 001
        // there and 011 in the project, 010 is stored. TryRestore adds these again.
        AdditionlAssignmentTypes = project.AssignmentTypes ^ project.Properties.AssignmentType;
        Assignments = [.. project.Assignments.Select(assignment => new ProjectAssignmentPersistentData(assignment))];
    }

    /// <summary>The target may have got its number only after this record was made.</summary>
    public void PopulateReferences()
    {
        // A target without a number is recorded again, which needs the live project; a record that
        // has its number is left alone.
        if (Target.IsNull() && Instance is { } project) Target = new(project.Target, project.Properties.AllowTargetTypeNull);
    }

    public bool TryRestore([NotNullWhen(true)] out Project? project, bool communityProject)
    {
        if (PersistenceManager.TryReturnPropertiesReference<ProjectProperties>(PropertiesIndex, out var properties))
            return TryRestore(out project, properties, communityProject);
        Log.Error("Unable to find reference to project properties!");
        project = null;
        return false;
    }

    public bool TryRestore([NotNullWhen(true)] out Project? project, ProjectProperties properties, bool communityProject)
    {
        project = null;
        // Instance is set further down when the project is made, so a second call on the same
        // record ends here.
        if (Instance is { } restored)
        {
            Log.Error($"'{restored}' is listed twice, and is somebody's already!");
            return false;
        }
        Restore();
        // The added types count as well: properties without a type of their own still pass if the
        // project was given one.
        if (communityProject && (properties.AssignmentType | AdditionlAssignmentTypes) == AssignmentType.None)
        {
            Log.Error($"Project '{properties}' with assignment type 'NONE' was persisted as part of the communities project " +
                "queue, this should no longer be possible post 0.3.1e5!");
            return false;
        }
        if (!communityProject && properties.AssignmentType != AssignmentType.None)
        {
            Log.Error($"'{properties}' is the town's work, and no drifter's own errand!");
            return false;
        }
        if (Target is null || !Target.TryRestore(out var target, properties.AllowTargetTypeNull))
        {
            Log.Error($"Unable to restore target for project '{properties}'!");
            return false;
        }
        // A single task that doesn't suit the target rejects the whole project; an empty queue
        // passes.
        if (!Array.TrueForAll(properties.TaskQueue, task => task.Suits(target)))
        {
            Log.Error($"There is no '{properties}' to be done at '{target}'!");
            return false;
        }

        // Links that give null are dropped by OfType, and items that the job can't use by the
        // filter, so the project may come back with fewer items than it had.
        var items = (GeneralItems ?? []).Select(link => (Item?)link).OfType<Item>().Where(properties.CanUse);
        Instance = project = new(properties, target, items)
        {
            SalvageTarget = target.OrNull()?.GetInChildren<ISalvageTarget>(),
            AssignmentLimit = AgentLimit,
            Vital = Vital,
        };
        project.AddAssignmentType(AdditionlAssignmentTypes);
        // Assignments come last because they read the project's properties and register with it.
        // One that only logs its failure doesn't undo the project.
        foreach (var assignment in Assignments ?? []) assignment.Restore(project);
        return true;
    }
}
