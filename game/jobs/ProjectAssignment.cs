using System.Collections;

namespace WrackleGame;

[Flags]
public enum ProjectAssignmentFlags { None = 0, Salvaging = 1 }

/// <summary>
/// One drifter's part in one project: it runs the project's tasks one after the other, holds what the drifter has claimed for
/// them, and lets go of all that when it ends.
/// </summary>
public sealed partial class ProjectAssignment(Project project, Agent agent, int activeTaskIndex, bool isIdleProject)
{
    const int MostFramesUntilListed = 60;

    Routine? _runCoroutine, _isValidCoroutine;
    TaskBase? _activeTask;
    bool _hasStarted;
    int _itemsCarriedAtStart;

    public ProjectAssignment(Project project, Agent agent, bool isIdleProject) : this(project, agent, 0, isIdleProject) { }

    public Project Project => project;
    public Agent Agent => agent;

    /// <summary>After loading, this task runs again from its beginning.</summary>
    public int ActiveTaskIndex { get; private set; } = activeTaskIndex;
    public ProjectAssignmentFlags Flags { get; private set; }

    /// <summary>It was taken for want of anything better.</summary>
    public bool IsIdleProject => isIdleProject;
    public bool AllowsDeprioritization => project.Properties.AllowDeprioritization || isIdleProject;

    /// <summary>The drifter's score for the project, as of the last frame.</summary>
    public int Priority { get; private set; }

    public bool HasEnded { get; private set; }

    /// <summary>It ended because its last task did, and not because it was stopped.</summary>
    public bool HasCompleted { get; private set; }

    public bool Start()
    {
        if (_hasStarted) return false;
        var former = agent.Assignment == this ? null : agent.Assignment;
        if (former is { AllowsDeprioritization: false }) return false;
        if (!project.IsValid())
        {
            project.Stop(ProjectFlags.InValid);
            return false;
        }
        if (former is not null && !former.Stop(ProjectFlags.Priority | ProjectFlags.DoNotTryGoToTown))
        {
            Log.Error($"Agent '{agent.Name}' is unable to stop idle project '{former.Project.Properties}'", agent);
            return false;
        }
        if (agent.Assignment is { } other && other != this)
        {
            Log.Error($"It seems an exception occured while '{agent.Name}' was starting its assignment for project " +
                $"'{project.Properties}'", agent);
            return false;
        }

        _hasStarted = true;
        _itemsCarriedAtStart = CountCarriedItems(includeReserved: true);
        // Before the first task runs, which may stop the assignment at once.
        if (agent.Assignment is null) agent.Assignment = this;
        _runCoroutine = agent.StartRoutine(Guard(RunCoroutine()));
        if (!HasEnded) _isValidCoroutine = agent.StartRoutine(IsValidCoroutine());
        return true;
    }

    public bool Stop(ProjectFlags flags)
    {
        if (HasEnded) return true;
        if (CountCarriedItems(includeReserved: false) > 0)
        {
            if (flags.HasFlag(ProjectFlags.InventoryMustBeEmpty)) return false;
            if (HasItemsInTransitWithoutReservedStorageSpace())
                Log.Info($"ProjectAssignment for project '{project.Properties}' is being stopped, but '{agent.Name}' has items " +
                    "in its inventory without reserved storage space.", agent);
        }
        HasEnded = true;
        try { _activeTask?.Stop(); }
        catch (Exception error) { Log.Exception(error, agent); }
        Dispose(finished: false);
        // Before the project is told: its owner may send the drifter on another way. A passenger doesn't halt the boat.
        agent.ReturnNavigator(alwaysReturnDrifter: !agent.IsCaptain).StopNavigation(flags);
        project.OnAssignmentFinished(this);

        if ((flags & (ProjectFlags.NonInteractable | ProjectFlags.OutOfBounds)) != 0)
        {
            agent.OrNull()?.ResetToTown(false);
            Boat.OrNull()?.ResetToTown();
        }
        else if (!flags.HasFlag(ProjectFlags.DoNotTryGoToTown)) agent.TryGoToTown(project);
        return true;
    }

    public void Finish()
    {
        if (CountCarriedItems(includeReserved: true) > _itemsCarriedAtStart)
            Log.Error($"'{agent.Name}' finished '{project.Properties}' project, but there are still items in it's inventory",
                agent);
        Dispose(finished: true);
        HasEnded = HasCompleted = true;
        project.OnAssignmentFinished(this);
    }

    /// <summary>At the end of a game: only the items are let go.</summary>
    public void Destroy()
    {
        ReleaseItemsToHaul(finished: false);
        if (ReservedItem is { } item) UnreserveItem(item);
    }

    public void SetFlags(ProjectAssignmentFlags flags) => Flags = flags;

    public void OverrideActiveTaskIndex(int index) => ActiveTaskIndex = index >= 0 && index < project.Properties.TaskQueue.Length
        ? index
        : throw new NotSupportedException("Active task index is out of bounds!");

    /// <summary>It only counts where a keener drifter may take this one's place, or better work may call this one away.</summary>
    public void UpdatePriority() => Priority =
        !isIdleProject && project.Properties is { AllowPrioritization: true } or { AllowDeprioritization: true }
            ? project.ReturnAgentPriority(agent)
            : 0;

    /// <summary>The other project must have been scored for this drifter. Idle work never gives way to idle work.</summary>
    public bool KeepsPriorityOver(Project other, bool idle)
    {
        if (!AllowsDeprioritization || other == project) return true;
        var isOutranked = Priority < other.AgentPriorityScore;
        return !isOutranked || idle && isIdleProject;
    }

    /// <summary>A drifter with a load always sees it through, and needs are no matter of duties.</summary>
    public bool RemainsPriority(bool assignmentPriorityOnly) =>
        _itemsToHaul.Count > 0 || project.Vital != VitalType.None
            || agent.Community!.ProjectRemainsPriority(project, agent, assignmentPriorityOnly);

    IEnumerator RunCoroutine()
    {
        while (LoadingScreen.IsLoading) yield return null;
        for (var tasks = project.Properties.TaskQueue; ActiveTaskIndex < tasks.Length; ActiveTaskIndex++)
        {
            // A copy, so that nothing of this run stays in the definition.
            _activeTask = tasks[ActiveTaskIndex].Copy();
            _activeTask.Initialize(this);
            var steps = _activeTask.RunTaskCoroutine(agent, project);
            if (_activeTask.DoYieldReturn) yield return steps;
            else if (steps.MoveNext())
                Log.Error($"TaskBase.DoYieldReturn == false for task '{_activeTask.Name}', but MoveNext() returns true!", agent);
            if (HasEnded) yield break;
        }
        _activeTask = null;

        // A short queue is through before the project has listed the assignment.
        for (var frames = 0; !project.Assignments.Contains(this); frames++)
        {
            if (frames == MostFramesUntilListed)
            {
                Log.Error($"'{agent.Name}' its assignment to project '{project.Properties}' was never added to the projects " +
                    "assignments list, this is a bug!", agent);
                break;
            }
            yield return null;
        }
        Finish();
    }

    /// <summary>Runs the steps and all that they nest. A fault in any of them ends the work and frees the drifter.</summary>
    IEnumerator Guard(IEnumerator steps)
    {
        var nested = new Stack<IEnumerator>([steps]);
        try
        {
            while (!HasEnded && nested.TryPeek(out var innermost))
            {
                if (!TryStep(innermost)) nested.Pop();
                else if (innermost.Current is IEnumerator inner) nested.Push(inner);
                else yield return innermost.Current;
            }
        }
        finally
        {
            foreach (var unfinished in nested) (unfinished as IDisposable)?.Dispose();
        }
    }

    bool TryStep(IEnumerator steps)
    {
        try { return steps.MoveNext(); }
        catch (Exception error)
        {
            Log.Exception(error, agent);
            Stop(ProjectFlags.Exception);
            return false;
        }
    }

    IEnumerator IsValidCoroutine()
    {
        while (LoadingScreen.IsLoading || project.IsValid()) yield return null;
        project.Stop(ProjectFlags.InValid);
    }

    void Dispose(bool finished)
    {
        if (finished && _itemsToHaul.Count > 0)
            Log.Error($"'{agent.Name}' finished assignment for project '{project.Properties}', but there are still items " +
                $"({ReturnItemsToHaulString()}) left to haul!", agent);
        ReleaseItemsToHaul(finished);
        if (ReservedItem is { } item)
        {
            // One that was loaded and never started has had no task that could let go of it.
            if (_hasStarted)
                Log.Error($"'{agent.Name}' finished assignment for project '{project.Properties}', but there are still " +
                    $"reserved items left! ({item})", agent);
            UnreserveItem(item);
        }
        ReleaseMooringPoints(finished);

        if (agent.Assignment == this) agent.Assignment = null;
        else
            Log.Error($"Unable to clear project '{project.Properties}' its assignment to agent '{agent.Name}'." +
                $"The agent is currently assigned to project '{agent.Assignment?.Project.Properties}'", agent);
        _runCoroutine?.Stop();
        _isValidCoroutine?.Stop();
    }

    int CountCarriedItems(bool includeReserved) => agent.Inventory.ReturnCount(SubInventoryType.Storage, includeReserved);
}
