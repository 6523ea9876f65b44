namespace WrackleGame;

/// <summary>An icon for each thing that holds a project up; hidden while nothing does.</summary>
public sealed class ProjectMalfunctionPanel : Component
{
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionIconCache = null!;

    readonly List<PlaceableAlertProperties> _malfunctions = [];
    Project? _project;

    protected override void OnDestroyed() => Uninitialize(update: false);

    public void Initialize(Project project)
    {
        Uninitialize(update: false);
        _project = project;
        project.MalfunctionsUpdated.Add(OnMalfunctionsUpdated);
        OnMalfunctionsUpdated();
    }

    public void Uninitialize(bool update)
    {
        _project?.MalfunctionsUpdated.Remove(OnMalfunctionsUpdated);
        _project = null;
        if (update) OnMalfunctionsUpdated();
    }

    void OnMalfunctionsUpdated()
    {
        _malfunctions.Clear();
        _project?.PopulateMalfunctions(_malfunctions);
        _malfunctionIconCache.Reset(activateParent: true);
        foreach (var alert in _malfunctions) _malfunctionIconCache.Get(active: true).Initialize(alert, _project!.Properties.Name);
        _malfunctionIconCache.Trim();
        SceneObject.SetActive(_malfunctions.Count > 0);
    }
}
