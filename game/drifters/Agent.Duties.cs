/*
 * Keeps the drifter's duties, each with a priority and a switch, and offers them sorted for
 * choosing work. ApplyAssignmentTemplate creates or updates them from the town's settings and then
 * lets the drifter's past override one. Priority changes go through SetAssignmentPriority, which
 * marks the sorted copy as stale, may stop the current job and refreshes the hauling priorities.
 * ReturnAssignmentsByPriority sorts again when it is next asked.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The kinds of work that the drifter takes, and how gladly.</summary>
public sealed partial class Agent
{
    /// <summary>
    /// A sorted copy of Assignments, valid while _sortAssignmentsByPriority is false.
    /// </summary>
    readonly List<Assignment> _assignmentsByPriority = [];
    bool _sortAssignmentsByPriority;
    Project? _announcedProject;

    /// <summary>In the order of the town's duty settings; empty until the drifter joins the player's town.</summary>
    public List<Assignment> Assignments { get; } = [];

    public GlobalHaulingPriorities GlobalHaulingPriorities { get; } = new();

    /// <summary>While a newcomer's duties are set by the standing orders and their past, not by the player.</summary>
    public bool IsTakingUpDuties { get; private set; }

    public void ApplyAssignmentTemplate()
    {
        if (!InPlayerCommunity()) return;
        IsTakingUpDuties = true;
        var settings = ProjectSettings.AssignmentSettings;
        var templates = GameManager.AgentManager!.AssignmentPriorityTemplates;
        // Counts down so that earlier settings weigh more: three settings give 3, 2 and 1. A None
        // entry is skipped without using up a weight.
        var orderWeight = settings.Count;
        foreach (var setting in settings)
        {
            if (setting.Type == AssignmentType.None) continue;
            var priority = templates.GetValueOrDefault(setting.Type, AssignmentPriority.Default);
            var isEnabled = Properties.VitalProperties.AssignmentTypes.Contains(setting.Type);
            // A duty the drifter already has gets the new priority but keeps its switch; isEnabled
            // counts for new ones alone.
            if (!TryUpdateAssignmentPriority(setting.Type, priority))
                Assignments.Add(new Assignment(setting, priority, orderWeight, this, isEnabled));
            orderWeight--;
        }
        // Has to follow the loop, since it looks up a duty made there and would log an error
        // without it. Its priority replaces the template's.
        EnableBackgroundDuty();
        IsTakingUpDuties = false;
        GlobalHaulingPriorities.Update(Assignments);
        // Adding to Assignments doesn't mark the order as stale, so it is done here.
        _sortAssignmentsByPriority = true;
    }

    public bool TryReturnAssignment([NotNullWhen(true)] out Assignment? assignment, AssignmentType assignmentType)
    {
        // None never enters the loop and gives null and false.
        for (var i = Assignments.Count - 1; i >= 0 && assignmentType != AssignmentType.None; i--)
        {
            assignment = Assignments[i];
            if (assignment.Type == assignmentType) return true;
        }
        assignment = null;
        return false;
    }

    public bool ReturnAcceptsAssignmentType(AssignmentType assignmentType) =>
        TryReturnAssignment(out var duty, assignmentType) && duty.Enabled;

    /// <summary>The attribute behind an enabled duty.</summary>
    public bool TryReturnAttribute(AssignmentType assignmentType, [NotNullWhen(true)] out DrifterAttributes.Attribute? attribute)
    {
        attribute = null;
        return ReturnAcceptsAssignmentType(assignmentType) && Attributes.TryReturnAttribute(assignmentType, out attribute);
    }

    public AssignmentPriority GetPriority(AssignmentType assignmentType) =>
        TryReturnAssignment(out var duty, assignmentType) ? duty.Priority : AssignmentPriority.None;

    public void SetAssignmentEnabled(AssignmentType assignmentType, bool enabled, AssignmentPriority priority)
    {
        if (!TryReturnDutyToEnable(assignmentType, out var duty)) return;
        // Switched before the priority is set, so that the check on the current job sees the new
        // state.
        duty.SetEnabled(enabled);
        SetAssignmentPriority(duty, priority);
    }

    public void EnableAssignment(AssignmentType assignmentType)
    {
        if (TryReturnDutyToEnable(assignmentType, out var duty)) duty.SetEnabled(true);
    }

    /// <summary>False when the drifter has no such duty.</summary>
    public bool TryUpdateAssignmentPriority(AssignmentType assignmentType, AssignmentPriority newPriority)
    {
        if (!TryReturnAssignment(out var duty, assignmentType)) return false;
        SetAssignmentPriority(duty, newPriority);
        return true;
    }

    /// <summary>A job that other work now outranks is dropped.</summary>
    public void SetAssignmentPriority(Assignment assignment, AssignmentPriority priority)
    {
        var hasChanged = assignment.UpdatePriority(priority);
        // Enabled is the drifter's own, not the duty's. An active drifter's job is checked even if
        // the priority stayed the same, as when a duty was merely switched off.
        if (hasChanged || Enabled)
        {
            _sortAssignmentsByPriority = true;
            // Assignment here is the project that the drifter is working on, not one of the
            // duties.
            if (Assignment is { } job && !job.RemainsPriority(true)) job.Stop(ProjectFlags.Priority);
        }
        GlobalHaulingPriorities.Update(Assignments);
    }

    /// <summary>The highest first; equal ones in the order of the settings.</summary>
    public List<Assignment> ReturnAssignmentsByPriority()
    {
        // Callers get the list itself, and the next sort clears and refills it, so it shouldn't be
        // changed or kept.
        if (!_sortAssignmentsByPriority) return _assignmentsByPriority;
        _assignmentsByPriority.Clear();
        _assignmentsByPriority.AddRange(Assignments);
        Sorting.SlowSort(_assignmentsByPriority);
        _sortAssignmentsByPriority = false;
        return _assignmentsByPriority;
    }

    /// <summary>The drifter sets off with a word, but not on every trip of the same work.</summary>
    internal void Announce(Project project)
    {
        // Just the last project is remembered: A, A, B, A is announced three times.
        if (project == _announcedProject) return;
        _announcedProject = project;
        AgentEvent.Dispatch(GameEventType.AgentStartProject, this);
    }

    void EnableBackgroundDuty()
    {
        if (Descriptor.PastBackground is { } past) SetAssignmentEnabled(past.Assignment, true, past.AssignmentPriority);
    }

    bool TryReturnDutyToEnable(AssignmentType assignmentType, [NotNullWhen(true)] out Assignment? duty)
    {
        if (TryReturnAssignment(out duty, assignmentType)) return true;
        // Asking for None is no error and fails silently.
        if (assignmentType != AssignmentType.None)
            Log.Error($"'{Name}' was unable to enable assignment '{assignmentType}'.", this);
        return false;
    }
}
