namespace WrackleGame;

/// <summary>How many may work on a site at once: on its running project, or else on the next that allows a choice.</summary>
public sealed class CrewLimit
{
    int _next = 1;

    public int Get(Project? running) => AllowsChoice(running) ? running!.AssignmentLimit : _next;

    public void Set(Project? running, int limit)
    {
        if (AllowsChoice(running)) running!.AssignmentLimit = Math.Max(1, limit);
        else _next = Math.Max(1, limit);
    }

    /// <summary>A choice holds for one project.</summary>
    public void HandTo(Project project)
    {
        if (AllowsChoice(project)) (project.AssignmentLimit, _next) = (_next, 1);
    }

    static bool AllowsChoice(Project? project) => project is { Properties.AllowAgentLimitOverride: true };
}
