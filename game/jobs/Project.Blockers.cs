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
    /// <summary>Seconds in which somebody may still be on the way.</summary>
    const float Patience = 5;

    readonly Dictionary<ProjectBlocker, PlaceableAlertProperties> _malfunctions = [];
    IBlockingProjectProvider? _blockingProjectProvider;

    /// <summary>Kept until <see cref="ClearBlockers"/>, so that a blocked project is asked once in a frame.</summary>
    ProjectBlocker _blocker;
    float _nextQuestion, _waitingTime;

    /// <summary>As of the last frame.</summary>
    public ProjectBlocker Blockers { get; private set; }
    public bool IsBlocked => Blockers != ProjectBlocker.None;

    /// <summary>It could be begun, but no drifter of the town takes such work. Everybody is asked once a second.</summary>
    public bool IsNobodysDuty { get; private set; }

    /// <summary>It could be begun, but whoever takes such work has been busy with other work, or resting.</summary>
    bool IsAwaitingWorker => IsCommunityProject && _waitingTime > Patience && !IsNobodysDuty;

    /// <summary>Why nobody has come yet, if nothing else holds it up. For what the player looks at: it asks everybody.</summary>
    public PlaceableAlertProperties? WaitAlert =>
        !IsAwaitingWorker ? null
        : ComesSoonerWith(Duty) ? _projectSettings.AwaitingWorkerAlert
        : FindWorkBefore(Duty).Any() ? _projectSettings.WorkersElsewhereAlert
        : _projectSettings.WorkersBusyAlert;

    /// <summary>Seconds without a break.</summary>
    public float BlockedTime { get; private set; }

    public Signal MalfunctionsUpdated { get; } = new();

    /// <summary>Nobody is at it any more, and nobody need set out again: a castaway, for one, has swum over by himself.</summary>
    bool IsCarriedOut => Assignments.Count == 0
        && Array.Exists(Properties.Requirements, one => one is LandmarkOrder order && !order.HasWorkLeft(this));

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
        var wasAwaitingWorker = IsAwaitingWorker;
        _waitingTime = isWaiting ? _waitingTime + Clock.Delta : 0;
        if (IsAwaitingWorker != wasAwaitingWorker) MalfunctionsUpdated.Raise();
    }

    public void ClearBlockers() => _blocker = ProjectBlocker.None;

    public ProjectBlocker ReturnProjectBlockers()
    {
        if (_blocker != ProjectBlocker.None) return _blocker;
        _blocker = ReturnBlocker();
        UpdateMalfunctions();
        return _blocker;
    }

    /// <summary>The first reason why nobody can take it on.</summary>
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

    /// <summary>Every reason why this drifter can't take it on.</summary>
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
        if (_blocker == ProjectBlocker.None && !IsNobodysDuty && _malfunctions.Count == 0) return;
        var hasChanged = false;
        // That there is no second boat is no fault while the first one is out for this very work, or for other work there.
        var faults = _blocker.HasFlag(ProjectBlocker.NoBoatAvailable) && IsSomebodyOnTheWay()
            ? _blocker & ~ProjectBlocker.NoBoatAvailable
            : _blocker;
        if (IsNobodysDuty) faults |= ProjectBlocker.NobodysDuty;
        foreach (var (blocker, alert) in _projectSettings.Malfunctions)
            hasChanged |= (blocker & faults) != 0 ? ShowMalfunction(blocker, alert) : _malfunctions.Remove(blocker);
        if (hasChanged) MalfunctionsUpdated.Raise();
    }

    /// <summary>Whoever does it goes out with any boat of that type.</summary>
    public bool TakesBoat(BoatType type)
    {
        foreach (var task in Properties.TaskQueue)
            if (task is ReserveBoat { ReserveProjectTarget: false } reserve && reserve.BoatType == type) return true;
        return false;
    }

    public void PopulateMalfunctions(List<PlaceableAlertProperties> alerts) => alerts.AddUniqueRange(_malfunctions.Values);

    /// <summary>
    /// What its alert speaks of, if that isn't the work itself: the goods that no store or tank takes, here or off the boat, or
    /// where the boat goes first. None while that isn't what holds it up.
    /// </summary>
    public IEnumerable<string> ReturnTopics(PlaceableAlertProperties alert)
    {
        if (alert == _projectSettings.WorkersElsewhereAlert)
            return WaitAlert == alert ? FindWorkBefore(Duty).Select(work => work.OtherPlaceName) : [];
        if (!_malfunctions.ContainsValue(alert)) return [];
        if (alert == _projectSettings.BoatPromisedAlert) return FindWorkWithBoat().Select(work => work.OtherPlaceName);
        if (alert == _projectSettings.BoatStuckLoadAlert) return FindStuckLoad().Select(item => item.Properties.LocalizedName);
        if (alert != _projectSettings.NoRoomAlert) return [];
        return (SalvageTarget?.WaitingKinds ?? GeneralItems.Select(item => item.Properties)).Select(kind => kind.LocalizedName);
    }

    bool IsSomebodyOnTheWay() =>
        Assignments.Count > 0
        || Target.Exists() && QueuedIn is { } town
            && town.Projects.Exists(other => other.Target == Target && other.Assignments.Count > 0);

    public bool HasTakers()
    {
        var agents = QueuedIn!.Agents;
        foreach (var agent in agents)
            if (ReturnAgentPriority(agent) >= 0) return true;
        return agents.Count == 0;
    }

    /// <summary>Somebody who takes such work has nothing else to do, as after an order given while time stands still.</summary>
    public bool HasFreeTaker => QueuedIn?.Agents.Exists(agent => IsFree(agent) && ReturnAgentPriority(agent) >= 0) is true;

    /// <summary>
    /// The player can raise this duty for somebody who would then come here, and not go to other work of the duty first, or to
    /// bed. Only then is it good advice.
    /// </summary>
    public bool ComesSoonerWith(AssignmentSetting? duty) =>
        IsCommunityProject && TimeManager.ReturnIsDayTime()
        && FindWorkBefore(duty).All(work => work.IsFull)
        && QueuedIn!.Agents.Exists(agent => !agent.IsSleeping && agent.Assignment?.Project.Duty != duty
            && agent.Assignments.Exists(
                own => own.Settings == duty && own is { Enabled: true, Priority: < AssignmentPriority.Highest }));

    /// <summary>Somebody is at it already, and it is no less urgent.</summary>
    IEnumerable<Project> FindWorkBefore(AssignmentSetting? duty) => QueuedIn!.Projects.Where(
        other => other != this && other.Duty == duty && other.Assignments.Count > 0 && other.OwnPriority >= OwnPriority);

    /// <summary>Work that is done there. What is done for the whole town has the heart for its target.</summary>
    public static Project? FindAt(SceneObject workplace, Predicate<Project> isMeant)
    {
        // A workshop's own work is queued long before it stands.
        if (workplace.Get<Buildable>() is { BuildPhase: not BuildPhase.Finished, AssignedProject: { } ofSite })
            return isMeant(ofSite) ? ofSite : null;
        foreach (var work in Community.PlayerCommunity!.Projects)
            if (work.Target == workplace && !work.Properties.AllowTargetTypeNull && isMeant(work)) return work;
        return null;
    }

    /// <summary>
    /// Ends the line on work that waits there for somebody. It leads to the duties only if nobody has the right one. Everybody is
    /// asked, so this is for what the player looks at.
    /// </summary>
    /// <param name="forGoods">It waits for who brings its goods, and not for who works there.</param>
    public static string DescribeWait(SceneObject workplace, bool forGoods)
    {
        var work = FindAt(workplace, static work => !work.BringsGoods);
        var awaited = (forGoods ? FindAt(workplace, static work => work.BringsGoods) : work) ?? work;
        work ??= awaited;
        if (awaited is { Assignments.Count: > 0 }) return Texts.Get("Alert_Wait_Free");
        if (awaited is { LacksDeck: true }) return Texts.Get("Alert_Wait_Deck");
        var (hasTakers, isAnyAwake, isAnyFree) = (false, false, false);
        foreach (var agent in Community.PlayerCommunity!.Agents)
        {
            if (awaited?.ReturnAgentPriority(agent) < 0) continue;
            hasTakers = true;
            isAnyAwake |= !agent.IsSleeping;
            isAnyFree |= IsFree(agent);
        }
        return Texts.Get(!hasTakers ? "Alert_Wait_Duties"
            : isAnyFree ? "Alert_Wait_Free"
            : !isAnyAwake ? "Alert_Wait_Asleep"
            : awaited?.ComesSoonerWith(work?.Duty) is true ? "Alert_Wait_Raise"
            : "Alert_Wait_Busy").Replace("%DUTY%", work?.Duty?.Name.Text, StringComparison.Ordinal);
    }

    bool BringsGoods => Properties == _projectSettings.ImportProperties;

    /// <summary>A site that nothing finished joins to the town yet: however many are free, nobody comes.</summary>
    bool LacksDeck =>
        Array.Exists(Properties.Requirements, static one => one is AttachedToTown)
        && Target.OrNull()?.Get<Construction>() is { } site && !site.IsJoinedToTown();

    static bool IsFree(Agent agent) => agent.Assignment is null or { IsIdleProject: true };

    /// <returns>Whether something else was shown for it before.</returns>
    bool ShowMalfunction(ProjectBlocker blocker, PlaceableAlertProperties alert)
    {
        if (blocker == ProjectBlocker.NoBoatAvailable) alert = WhatHoldsBoats() ?? alert;
        if (_malfunctions.GetValueOrDefault(blocker) == alert) return false;
        _malfunctions[blocker] = alert;
        return true;
    }

    PlaceableAlertProperties? WhatHoldsBoats()
    {
        var town = Community.PlayerCommunity!;
        foreach (var task in Properties.TaskQueue)
        {
            if (task is not ReserveBoat reserve) continue;
            if (FindStuckLoad().Any()) return _projectSettings.BoatStuckLoadAlert;
            if (reserve.FindLoad(town).Any()) return _projectSettings.BoatUnloadingAlert;
            if (reserve.IsBoatClosedIn(town)) return _projectSettings.BoatClosedInAlert;
        }
        if (FindWorkWithBoat().Any()) return _projectSettings.BoatPromisedAlert;
        var isStored = Properties.TaskQueue.OfType<ReserveBoat>().Any(reserve => reserve.IsBoatStored(town));
        return isStored ? _projectSettings.JettyStoredAlert : null;
    }

    /// <summary>What keeps a boat for this at home, because no store or tank takes it.</summary>
    IEnumerable<Item> FindStuckLoad()
    {
        var town = Community.PlayerCommunity!;
        return Properties.TaskQueue.OfType<ReserveBoat>().SelectMany(reserve => reserve.FindLoad(town))
            .Where(item => !town.Inventory.FitsItem(item));
    }

    /// <summary>Other work that a boat for this is kept for, and hasn't cast off to yet.</summary>
    IEnumerable<Project> FindWorkWithBoat() =>
        Properties.TaskQueue.OfType<ReserveBoat>().SelectMany(reserve => reserve.FindWorkWithBoat(Community.PlayerCommunity!));
}
