using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Names work that must be done before its own can go on, as a producer that waits for its ingredients does.</summary>
public interface IBlockingProjectProvider
{
    bool TryReturnBlockingProject([NotNullWhen(true)] out Project? project, Agent agent);
}

/// <summary>What holds a project up, and the alerts that tell the player so.</summary>
public sealed partial class Project
{
    IBlockingProjectProvider? _blockingProjectProvider;

    /// <summary>
    /// What was found to hold the project up, kept until <see cref="ClearBlockers"/>, so that it is asked once in a frame.
    /// </summary>
    ProjectBlocker _blocker;
    float _nextQuestion;

    /// <summary>What held the project up in the last frame.</summary>
    public ProjectBlocker Blockers { get; private set; }
    public bool IsBlocked => Blockers != ProjectBlocker.None;

    /// <summary>
    /// The project could be begun, but no drifter of the town takes such work. Everybody is asked once a second.
    /// </summary>
    public bool IsNobodysDuty { get; private set; }

    /// <summary>Why nobody sets out, in one of the settings' words.</summary>
    public Malfunction? Malfunction { get; private set; }

    /// <summary>The seconds for which the project has been held up without a break.</summary>
    public float BlockedTime { get; private set; }

    public Signal MalfunctionsUpdated { get; } = new();

    /// <summary>The work is done though nobody is at it any more: a castaway, for one, has swum over by himself.</summary>
    bool IsCarriedOut
    {
        get
        {
            if (Assignments.Count > 0) return false;
            foreach (var requirement in Properties.Requirements)
                if (requirement is LandmarkOrder order && !order.HasWorkLeft(this)) return true;
            return false;
        }
    }

    bool IsFull => _assignmentLimit >= 0 && Assignments.Count >= _assignmentLimit;

    public void UpdateBlockedTime()
    {
        if (!IsCommunityProject) return;
        if (IsCarriedOut)
        {
            Finish(success: true);
            return;
        }
        Blockers = ReturnProjectBlockers();
        var isWaiting = !IsBlocked && Assignments.Count == 0 && AssignmentTypes != AssignmentType.None;
        if (!isWaiting) IsNobodysDuty = false;
        else if (Clock.UnscaledNow >= _nextQuestion) (IsNobodysDuty, _nextQuestion) = (!HasTakers(), Clock.UnscaledNow + 1);
        BlockedTime = IsBlocked ? BlockedTime + Clock.Delta : 0;
    }

    public void ClearBlockers() => _blocker = ProjectBlocker.None;

    public ProjectBlocker ReturnProjectBlockers()
    {
        if (_blocker != ProjectBlocker.None) return _blocker;
        _blocker = ReturnBlocker();
        UpdateMalfunctions();
        return _blocker;
    }

    /// <summary>The first reason why nobody can take the project on.</summary>
    public ProjectBlocker ReturnBlocker()
    {
        if (IsFull && !Properties.AllowDeprioritization) return ProjectBlocker.AgentSlotsFull;
        if (SingleConstructionPreviewStrategy.IsTargetParked(this)) return ProjectBlocker.BuildingNotAvailable;
        if (Properties.RequiresGeneralStorageSpace && !Community.PlayerCommunity!.Inventory.ReturnFitsAnyItem(GeneralItems))
            return ProjectBlocker.StorageSpace;
        if (SalvageTarget?.ReturnProjectBlockers(this) is { } ofSalvage and not ProjectBlocker.None) return ofSalvage;
        if (Properties is { Shareable: true, CanHaveEmptyGeneralList: false } && GeneralItems.Count == 0)
            return ProjectBlocker.SharableEmptyItemList;
        foreach (var task in Properties.TaskQueue)
            if (task.ReturnBlockers(this) is var ofTask and not ProjectBlocker.None) return ofTask;
        return ProjectBlocker.None;
    }

    /// <summary>Every reason why a drifter can't take the project on.</summary>
    public ProjectBlocker ReturnAgentBlockers(Agent agent, bool idle)
    {
        var blockers = ProjectBlocker.None;
        if (!agent.IsAlive) blockers |= ProjectBlocker.AgentIsDead;
        if (agent.Assignment?.KeepsPriorityOver(this, idle) ?? false) blockers |= ProjectBlocker.AgentHasAssignment;
        if (!ReturnHasAssignmentSlotsFree(agent)) blockers |= ProjectBlocker.AgentSlotsFull;
        foreach (var requirement in Properties.Requirements)
            if (!requirement.EvaluateCanRun(this, agent)) blockers |= requirement.Blocker;
        foreach (var task in Properties.TaskQueue) blockers |= task.ReturnBlockers(agent);
        if (_needsInventorySpace && agent.ReturnInventory().ReturnIsFull(SubInventoryType.Storage))
            blockers |= ProjectBlocker.InventorySpace;
        return blockers;
    }

    public bool ReturnCanAgentRun(Agent agent, bool idle) => ReturnAgentBlockers(agent, idle) == ProjectBlocker.None;

    public bool ReturnCanRun(Agent agent, ProjectBlocker blockersToIgnore = ProjectBlocker.None) =>
        ReturnCanRun(agent, out _, blockersToIgnore);

    /// <summary>True when exactly the ignored blockers hold, no more and no fewer.</summary>
    public bool ReturnCanRun(Agent agent, out ProjectBlocker blockers, ProjectBlocker blockersToIgnore = ProjectBlocker.None)
    {
        blockers = ReturnProjectBlockers() | ReturnAgentBlockers(agent, idle: false);
        foreach (var task in Properties.TaskQueue) blockers |= task.ReturnBlockers(this);
        return blockers == blockersToIgnore;
    }

    public bool ReturnHasAssignmentSlotsFree(Agent agent)
    {
        if (!IsFull) return true;
        if (!Properties.AllowPrioritization) return false;
        var score = ReturnAgentPriority(agent);
        foreach (var assignment in Assignments)
            if (assignment.Priority < score) return true;
        return false;
    }

    public void SetBlockingProjectProvider(IBlockingProjectProvider? provider) => _blockingProjectProvider = provider;

    public bool TryReturnBlockingProject([NotNullWhen(true)] out Project? project, Agent agent)
    {
        project = null;
        return _blockingProjectProvider?.TryReturnBlockingProject(out project, agent) ?? false;
    }

    public void UpdateMalfunctions()
    {
        var malfunction = FindMalfunction();
        if (malfunction == Malfunction) return;
        Malfunction = malfunction;
        MalfunctionsUpdated.Raise();
        Target.OrNull()?.Get<IConstructible>().OrNull()?.StatusHolder.FlagMalfunctionsUpdated();
    }

    /// <summary>Adds what the project's window says: what holds it up, or else how it goes.</summary>
    public void PopulateReport(List<Malfunction> report)
    {
        if (Malfunction is { } malfunction) report.AddUnique(malfunction);
        else if (ReturnStatus() is { } status) report.AddUnique(new(status));
    }

    PlaceableAlertProperties? ReturnStatus()
    {
        var shared = BuildableSettings.Current;
        if (Assignments.Count > 0) return shared.StatusWorkingProperties;
        if (_assignmentLimit == 0) return shared.StatusInactiveProperties;
        return IsBlocked ? null : shared.StatusWaitingForProducerProperties;
    }

    Malfunction? FindMalfunction()
    {
        var faults = IsNobodysDuty ? _blocker | ProjectBlocker.NobodysDuty : _blocker;
        // While somebody is at it, nothing holds it up, though a second one may find no boat.
        if (faults == ProjectBlocker.None || Assignments.Count > 0) return null;
        foreach (var (blocker, alert) in _projectSettings.Malfunctions)
            if ((blocker & faults) != 0) return new(alert, FindSubject(blocker));
        return null;
    }

    Asset? FindSubject(ProjectBlocker blocker) => blocker switch
    {
        ProjectBlocker.NobodysDuty => Duty,
        ProjectBlocker.StorageSpace =>
            (SalvageTarget?.WaitingKinds ?? GeneralItems.Select(static item => item.Properties)).FirstOrDefault(),
        _ => null,
    };

    public bool HasTakers()
    {
        var agents = QueuedIn!.Agents;
        foreach (var agent in agents)
            if (ReturnAgentPriority(agent) >= 0 && !IsTreatmentOf(agent)) return true;
        return agents.Count == 0;

        // Nobody can treat himself.
        bool IsTreatmentOf(Agent agent) =>
            agent.Vitals.Pollution.CurrentDiseaseMedPod.OrNull() is { } cot && cot.SceneObject == Target;
    }
}
