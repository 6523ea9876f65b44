namespace WrackleGame;

/// <summary>A line for each thing that holds projects up; hidden while nothing does.</summary>
public sealed class ProjectMalfunctionPanel : Component
{
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionIconCache = null!;

    readonly List<Project> _projects = [];

    protected override void OnDestroyed() => Uninitialize(update: false);

    /// <summary>What several of them share shows once.</summary>
    public void Initialize(params IReadOnlyList<Project> projects)
    {
        if (projects.SequenceEqual(_projects)) return;
        Uninitialize(update: false);
        _projects.AddRange(projects);
        foreach (var project in _projects) project.MalfunctionsUpdated.Add(OnMalfunctionsUpdated);
        OnMalfunctionsUpdated();
    }

    public void Uninitialize(bool update)
    {
        foreach (var project in _projects) project.MalfunctionsUpdated.Remove(OnMalfunctionsUpdated);
        _projects.Clear();
        if (update) OnMalfunctionsUpdated();
    }

    void OnMalfunctionsUpdated()
    {
        using var malfunctions = ListPool<Malfunction>.Get();
        foreach (var project in _projects) project.PopulateMalfunctions(malfunctions);
        PlaceableAlertIcon.Fill(_malfunctionIconCache, malfunctions);
        SceneObject.SetActive(malfunctions.Count > 0);
    }
}
