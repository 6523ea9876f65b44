namespace WrackleGame;

/// <summary>A line for each thing that holds projects up; hidden while nothing does.</summary>
public sealed class ProjectMalfunctionPanel : Component
{
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionIconCache = null!;

    readonly List<PlaceableAlertProperties> _malfunctions = [];
    readonly List<Project> _projects = [];
    string _topics = "";

    // More may be ticked while the alert stays.
    protected override void OnLateFrame()
    {
        if (DescribeTopics() != _topics) OnMalfunctionsUpdated();
    }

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
        var settings = ProjectSettings.Instance;
        _malfunctions.Clear();
        foreach (var project in _projects) project.PopulateMalfunctions(_malfunctions);
        _malfunctions.Remove(settings.NobodysDutyAlert);
        if (_projects.Exists(project => project.WaitAlert == settings.WorkersElsewhereAlert))
            _malfunctions.Add(settings.WorkersElsewhereAlert);
        _malfunctionIconCache.Reset(activateParent: true);
        _topics = DescribeTopics();
        foreach (var alert in _malfunctions) _malfunctionIconCache.Get(active: true).Initialize(alert, Name, ListTopics(alert));
        ShowDuties(settings.NobodysDutyAlert, static project => project.IsNobodysDuty);
        foreach (var alert in (PlaceableAlertProperties[])[settings.AwaitingWorkerAlert, settings.WorkersBusyAlert])
            ShowDuties(alert, project => project.WaitAlert == alert);
        _malfunctionIconCache.Trim();
        SceneObject.SetActive(_malfunctionIconCache.Count > 0);
    }

    /// <summary>A duty may be raised, too, while somebody is waited for.</summary>
    string DescribeTopics() =>
        string.Concat(_malfunctions.Select(ListTopics)) + string.Concat(_projects.Select(project => project.WaitAlert?.Name));

    string ListTopics(PlaceableAlertProperties alert) =>
        ItemHelper.ListNames(_projects.SelectMany(project => project.ReturnTopics(alert)));

    /// <summary>A line for each duty whose drifters are waited for.</summary>
    void ShowDuties(PlaceableAlertProperties alert, Predicate<Project> isWaiting)
    {
        foreach (var duty in _projects.FindAll(isWaiting).Select(project => project.Duty).Distinct())
            _malfunctionIconCache.Get(active: true).Initialize(alert, Name, duty?.Name.Text, duty);
    }
}
