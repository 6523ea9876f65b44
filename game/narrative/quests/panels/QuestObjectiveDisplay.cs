namespace WrackleGame;

/// <summary>
/// One objective with its tick, in the objectives display or on a page of the log. When it asks for a building, a click opens the
/// build menu at its card; when it speaks of one that stands in the town or is begun there, a click shows that; when the town
/// must research something first, a click opens the tech tree at it; when it leads to a place, a click shows that from the town
/// if it lies within reach, and else on the chart.
/// </summary>
public sealed class QuestObjectiveDisplay : Component
{
    [Authored] Label _objectiveText = null!;
    [Authored] SceneObject _check = null!;
    [Authored] Button _way = null!;
    [Authored] TextStyle _openStyle = null!, _completedStyle = null!;

    /// <summary>Stands behind the text of an optional objective.</summary>
    [Authored] TermRef _optionalRemark;
    [Authored] QuestTimerHandler? _questTimerHandler;

    IQuestObjective? _objective;
    bool _hasCardIdeaOrPlace;

    public static void Fill(ChildBehaviourCache<QuestObjectiveDisplay> lines, Quest? quest)
    {
        List<IQuestObjective> visible = [];
        quest?.PopulateVisibleObjectives(visible);
        lines.Reset();
        foreach (var objective in visible) lines.Get(true).InitializeDisplay(objective);
        lines.Trim();
    }

    protected override void OnCreated() => _way.Clicked.Add(ShowWay);

    protected override void OnLateFrame() => OfferWay();

    public void InitializeDisplay(IQuestObjective objective)
    {
        _objective = objective;
        UpdateDisplay();
    }

    public void UpdateDisplay()
    {
        if (_objective is null) return;
        var isCompleted = _objective.IsCompleted();
        _objectiveText.Text = _objective.IsOptional ? $"{_objective} {_optionalRemark}" : $"{_objective}";
        _objectiveText.Style = isCompleted ? _completedStyle : _openStyle;
        _check.SetActive(isCompleted);
        _questTimerHandler.OrNull()?.Show(isCompleted ? 0 : _objective.DaysLeft);
        _hasCardIdeaOrPlace = _objective.ToBuild is not null || _objective.ReturnIdeas().Any() || _objective.Place is not null;
        OfferWay();
    }

    void OfferWay()
    {
        var hasWay = _hasCardIdeaOrPlace || _objective?.Building.Exists() == true;
        if (_way.Enabled == hasWay) return;
        // A gamepad would be stuck on a line that leads nowhere any more.
        if (!hasWay && _way.IsSelected) EventSystem.Current.OrNull()?.Select(null);
        _way.Enabled = hasWay;
        _way.UpdateLook();
    }

    void ShowWay()
    {
        GameManager.UIManager?.ClosePanel(PanelID.QuestLogPanel);
        if (_objective?.ToBuild is { } wanted) Open(wanted);
        else if (_objective?.Building is { } building) Show(building);
        else if (_objective?.ReturnIdeas().LastOrDefault() is { } idea) Open(idea);
        else if (_objective?.Place is { } place) Show(place);
    }

    static void Open(IPanelContext wanted) => WorldMapManager.ShowInTown(() => GameManager.UIManager?.DisplayPanel(wanted));

    static void Show(Buildable building)
    {
        var target = new BuildableObjectOfInterest(building.SceneObject, building.Properties, selectObjectOfInterest: true);
        WorldMapManager.ShowInTown(target.NotificationLeftClick);
    }

    static void Show(ISpawner place)
    {
        if (WorldMapManager.WorldMap is not { IsOpen: true } && TryShowFromTown(place)) return;
        if (WorldMapManager.CanOpenMap) WorldMapManager.WorldMap?.OpenToShow(place.WorldPosition);
    }

    static bool TryShowFromTown(ISpawner place)
    {
        if (place is PointOfInterestSpawner { State: ISpawnerState.Interactable, RootTransform: { } patch })
        {
            CameraController.Instance?.CenterOnTransform(patch, targetZoomLevel: 0);
            return true;
        }
        if (place is not LandmarkSpawner { LandmarkBehaviour: { } behaviour } || !behaviour.IsInReach()) return false;
        var landmark = new LandmarkObjectOfInterest(behaviour);
        landmark.NotificationLeftClick();
        return landmark.IsSeenInTown;
    }
}
