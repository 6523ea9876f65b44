using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace WrackleGame;

/// <summary>
/// Hands a community's projects to the drifters that asked for work in this frame. A project takes at most one new drifter a
/// frame; who loses it to another asks again in the next. Tasks call back into it while it works, so it walks its lists by index.
/// </summary>
[Order(100)]
public sealed class ProjectManager : SceneBehaviour
{
    static readonly PerScene<SceneObject?> Parent = new(() => null);

    readonly List<Project> _projects = [];
    readonly List<Project> _idleProjects = [];
    readonly List<Project> _requeued = [];
    readonly List<Agent> _assignableAgents = [];
    readonly List<Agent> _unassignableAgents = [];
    readonly OrderedDictionary<Project, Agent> _assignments = [];
    Community _community = null!;

    public static ProjectManager CreateInstance(Community community)
    {
        if (!Parent.Value.Exists()) Parent.Value = new("Project Managers");
        var manager = Parent.Value.Add<ProjectManager>();
        manager._community = community;
        return manager;
    }

    protected override void OnFrame() => UpdateQueue();

    protected override void OnLateFrame() => AssignWaitingAgents();

    /// <summary>Counts how long projects are blocked, and moves those that ask for it behind their equals.</summary>
    public void UpdateQueue()
    {
        var queue = _community.Projects;
        // On a copy: a project may find out that it is pointless, and leave the queue.
        _projects.Clear();
        _projects.AddRange(queue);
        for (var i = 0; i < _projects.Count; i++) _projects[i].UpdateBlockedTime();

        foreach (var project in queue)
            if (project.Requeue) _requeued.Add(project);
        foreach (var project in _requeued)
        {
            project.Requeue = false;
            queue.Remove(project);
            queue.Add(project);
        }
        _requeued.Clear();
    }

    public void AssignWaitingAgents()
    {
        PopulateProjects();
        foreach (var agent in _community.Agents) agent.Assignment?.UpdatePriority();
        try
        {
            ChooseProjects();
            AssignChosenProjects();
            for (var i = 0; i < _unassignableAgents.Count; i++) TryAssignAgentToIdleProject(_unassignableAgents[i]);
        }
        finally
        {
            _assignments.Clear();
            _assignableAgents.Clear();
            _unassignableAgents.Clear();
        }
    }

    public void Dispose()
    {
        Destroy();
        if (!Get<ProjectManager>().Exists()) SceneObject.Destroy();
    }

    public void AssignProject(Agent agent) => _assignableAgents.AddUnique(agent);

    public void CancelAssignProject(Agent agent) => _assignableAgents.Remove(agent);

    /// <summary>Whether nothing better waits for the drifter than the project that it works on.</summary>
    public bool ProjectRemainsPriority(Project project, Agent agent, bool assignmentPriorityOnly)
    {
        project.SetAgentPriority(agent);
        if (project.AgentPriorityScore < 0) return false;
        using var rivals = ListPool<Project>.Get(_community.Projects);
        foreach (var candidate in rivals) candidate.ClearBlockers();
        if (!TryReturnAssignmentsPrioritizedProject(rivals, agent, out var rival, ProjectBlocker.AgentHasAssignment)) return true;
        return assignmentPriorityOnly
            ? project.ReturnAssignmentPriority(agent) >= rival.ReturnAssignmentPriority(agent)
            : project.AgentPriorityScore >= rival.AgentPriorityScore;
    }

    /// <summary>The work of the drifter's dearest duty that one of these blockers holds up.</summary>
    public bool TryReturnAssignmentsPrioritizedBlockedProject(
        Agent agent, [NotNullWhen(true)] out Project? project, ProjectBlocker acceptedBlockers)
    {
        project = null;
        // Somebody idle asks in every frame, and mostly nothing is held up.
        if (!IsAnyProjectBlocked(acceptedBlockers)) return false;
        using var duties = ListPool<Assignment>.Get(agent.Assignments);
        using var projects = ListPool<Project>.Get(_community.Projects);
        Sorting.SlowSort<Assignment>(duties);
        foreach (var duty in duties)
        {
            if (duty.Priority == AssignmentPriority.None) break;
            foreach (var candidate in projects)
            {
                if (!candidate.ReturnContainsAssignmentType(duty.Type) || (candidate.Blockers & acceptedBlockers) == 0) continue;
                project = candidate;
                if (candidate.ReturnCanAgentRun(agent, idle: false)) return true;
            }
        }
        project = null;
        return false;
    }

    public static bool HasAssignmentOrderPriorty(Agent agent, Project project, Project otherProject)
    {
        foreach (var duty in agent.ReturnAssignmentsByPriority())
        {
            if ((duty.Type & project.AssignmentTypes) != 0) return true;
            if ((duty.Type & otherProject.AssignmentTypes) != 0) return false;
        }
        return false;
    }

    bool IsAnyProjectBlocked(ProjectBlocker blockers)
    {
        foreach (var project in _community.Projects)
            if ((project.Blockers & blockers) != 0) return true;
        return false;
    }

    void PopulateProjects()
    {
        _projects.Clear();
        _projects.AddRange(_community.Projects);
        _idleProjects.Clear();
        foreach (var project in _projects)
        {
            project.ClearBlockers();
            if (project.IsIdleProject) _idleProjects.Add(project);
        }
    }

    void ChooseProjects()
    {
        for (var i = 0; i < _assignableAgents.Count; i++)
        {
            var agent = _assignableAgents[i];
            if (!agent.IsAlive || !TryReturnAssignmentsPrioritizedProject(_projects, agent, out var project, ProjectBlocker.None))
                _unassignableAgents.Add(agent);
            else if (!_assignments.TryGetValue(project, out var holder) || IsBetterSuited(agent, holder, project))
                _assignments[project] = agent;
        }
    }

    void AssignChosenProjects()
    {
        var isFirst = true;
        foreach (var (project, agent) in _assignments)
        {
            // It may have ended with the drifter that just left it for another one.
            if (project.IsFinished) continue;
            // A drifter before this one may have sent it aside, or home. Then it asks again.
            if (agent.Assignment is { AllowsDeprioritization: false }) continue;
            // A drifter before this one may just have taken the last boat. Then this one asks again.
            if (!isFirst && project.ReturnBlocker() != ProjectBlocker.None) continue;
            isFirst = false;
            if (project.AssignAgent(agent)) agent.Announce(project);
            else if (!project.IsFinished)
                Log.Error("A project that is available to be run by an agent was unable to assign said agent.", project);
        }
    }

    void TryAssignAgentToIdleProject(Agent agent)
    {
        if (agent.Assignment is not null) return;
        for (var i = 0; i < _idleProjects.Count; i++)
        {
            var project = _idleProjects[i];
            if (project.ReturnAgentPriority(agent) <= 0 || !project.ReturnHasAssignmentSlotsFree(agent)) continue;
            var canRun = project.ReturnCanAgentRun(agent, idle: true)
                && (project.ReturnProjectBlockers() & ~ProjectBlocker.Idle) == ProjectBlocker.None;
            if (canRun) project.AssignAgent(agent, isIdleProject: true);
            else _idleProjects.RemoveAt(i--);
        }
    }

    /// <summary>A project that is blocked for everybody drops out of the list, so that later drifters skip it.</summary>
    static bool TryReturnAssignmentsPrioritizedProject(
        List<Project> projects, Agent agent, [NotNullWhen(true)] out Project? project, ProjectBlocker blockersToIgnore)
    {
        foreach (var candidate in projects) candidate.SetAgentPriority(agent);
        SortProjectsByAgentPriority(projects);
        for (var i = 0; i < projects.Count && projects[i].AgentPriorityScore >= 0; i++)
        {
            var candidate = project = projects[i];
            var blockers = candidate.ReturnProjectBlockers();
            if (blockers != ProjectBlocker.None && blockers != blockersToIgnore) projects.RemoveAt(i--);
            else if ((blockers | candidate.ReturnAgentBlockers(agent, idle: false)) == blockersToIgnore) return true;
            if (TryReturnBlockingProject(out project, candidate, agent, blockersToIgnore)) return true;
        }
        project = null;
        return false;
    }

    static bool TryReturnBlockingProject(
        [NotNullWhen(true)] out Project? blocking, Project project, Agent agent, ProjectBlocker blockersToIgnore)
    {
        for (; project.TryReturnBlockingProject(out blocking, agent); project = blocking)
        {
            if (blocking.ReturnProjectBlockers() != ProjectBlocker.None) continue;
            if (blocking.ReturnAgentBlockers(agent, idle: false) == blockersToIgnore) return true;
        }
        return false;
    }

    /// <summary>Best first, equals in their order. The list comes nearly sorted from the drifter before.</summary>
    static void SortProjectsByAgentPriority(List<Project> list)
    {
        var projects = CollectionsMarshal.AsSpan(list);
        for (var i = 1; i < projects.Length; i++)
        {
            var project = projects[i];
            var place = i;
            while (place > 0 && projects[place - 1].AgentPriorityScore < project.AgentPriorityScore) place--;
            if (place == i) continue;
            projects[place..i].CopyTo(projects[(place + 1)..]);
            projects[place] = project;
        }
    }

    static bool IsBetterSuited(Agent newcomer, Agent holder, Project project)
    {
        var lead = project.ReturnAssignmentPriority(newcomer) - project.ReturnAssignmentPriority(holder);
        return lead == 0 ? ReturnSquaredWay(newcomer, project) < ReturnSquaredWay(holder, project) : lead > 0;
    }

    static float ReturnSquaredWay(Agent agent, Project project) =>
        agent.Transform.Position.DistanceToLeveledSquared(project.ReturnStartPosition(agent));
}
