using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The work that waits in a community.</summary>
public sealed partial class Community
{
    ProjectManager? _projectManager;

    /// <summary>Of two projects that a drifter likes equally, it takes the earlier.</summary>
    public List<Project> Projects { get; } = [];
    public List<Marker> Markers { get; } = [];

    ProjectManager Manager => _projectManager.Exists() ? _projectManager : _projectManager = ProjectManager.CreateInstance(this);

    public bool QueueProject(Project project)
    {
        if (project.Properties.IsGlobal && ReturnHasProjectWithProperties(project.Properties))
        {
            Log.Error($"Trying to queue global project '{project.Properties}', however the project is already queued with the " +
                "community!!");
            return false;
        }
        if (!Projects.AddUnique(project)) return false;
        project.QueuedIn = this;
        project.FinishedEvent.Add(OnProjectFinished);
        return true;
    }

    /// <summary>The work that is always to be done, such as carrying things to the stores.</summary>
    public void QueueGlobalProjects(ProjectSettings projectSettings)
    {
        foreach (var properties in projectSettings.GlobalProjects)
        {
            if (ReturnHasProjectWithProperties(properties))
                Log.Info($"Unable to queue global project '{properties}', it is already queued!");
            else QueueProject(new(properties, Construction.Townheart?.SceneObject));
        }
    }

    /// <summary>From now on projects learn what holds them up, also while every drifter is busy and none asks for work.</summary>
    public void WatchProjects() => _ = Manager;

    /// <summary>The drifter asks for work; it is chosen after the frame.</summary>
    public void AssignProject(Agent agent) => Manager.AssignProject(agent);

    public bool ProjectRemainsPriority(Project project, Agent agent, bool assignmentPriorityOnly) =>
        Manager.ProjectRemainsPriority(project, agent, assignmentPriorityOnly);

    /// <summary>Work that the drifter would do, were it not held up by one of these blockers.</summary>
    public bool TryReturnAgentRunableBlockedProject(
        Agent agent, [NotNullWhen(true)] out Project? project, ProjectBlocker acceptedBlockers)
    {
        project = null;
        return _projectManager.Exists()
            && _projectManager.TryReturnAssignmentsPrioritizedBlockedProject(agent, out project, acceptedBlockers);
    }

    public bool TryReturnProjectWithProperties(ProjectProperties properties, [NotNullWhen(true)] out Project? project) =>
        (project = Projects.Find(queued => queued.Properties == properties)) is not null;

    public bool ReturnHasProjectWithProperties(ProjectProperties properties) => TryReturnProjectWithProperties(properties, out _);

    /// <summary>The town has sailed on: work that lies out of its reach now is given up.</summary>
    public void StopNonInteractableProjects(Vector3 townheartPosition, float interactionRadius)
    {
        foreach (var project in Enumerable.Reverse(Projects.ToArray()))
            StopNonInteractableProject(project, townheartPosition, interactionRadius);
        foreach (var agent in Agents)
            foreach (var vital in agent.Vitals)
                StopNonInteractableProject(vital.Project, townheartPosition, interactionRadius);
    }

    public static void StopNonInteractableProject(Project? project, Vector3 townheartPosition, float interactionRadius)
    {
        if (project is not { Properties.StopOnMove: true }) return;
        if (!project.IsTargetWithin(place => WorldManager.IsWithinReachFrom(townheartPosition, place, interactionRadius)))
            project.Stop(ProjectFlags.NonInteractable);
    }

    public int ReturnMarkerCount(MarkerCursorProperties markerCursorProperties) =>
        Markers.Count(marker => marker.MarkerCursorProperties == markerCursorProperties);

    public void ShowMarkerHighlights(bool enabled)
    {
        foreach (var marker in Markers) marker.ShowMarkerHighlight(enabled, selected: false);
    }

    void OnProjectFinished(Project project, bool success)
    {
        project.QueuedIn = null;
        if (!Projects.Remove(project))
            Log.Error($"Can't remove project '{project.Properties}' from community queue as it was not in the queue.");
    }

    void DestroyProjects()
    {
        foreach (var project in Projects.ToArray()) project.Destroy();
        _projectManager.OrNull()?.Dispose();
    }
}
