namespace WrackleGame;

/// <summary>
/// One objective with its tick, in the objectives display or on a page of the log. A click shows the player where it is done: a
/// place is shown from the town if it lies within reach, and else on the chart.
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

    public static void Fill(ChildBehaviourCache<QuestObjectiveDisplay> lines, Quest? quest)
    {
        List<IQuestObjective> visible = [];
        quest?.PopulateVisibleObjectives(visible);
        lines.Reset();
        foreach (var objective in visible) lines.Get(true).InitializeDisplay(objective);
        lines.Trim();
    }

    protected override void OnCreated() => _way.Clicked.Add(ShowWay);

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
        OfferWay(_objective.Way is not null);
    }

    void OfferWay(bool hasWay)
    {
        if (_way.Enabled == hasWay) return;
        // A gamepad would be stuck on a line that leads nowhere any more.
        if (!hasWay && _way.IsSelected) EventSystem.Current.OrNull()?.Select(null);
        _way.Enabled = hasWay;
        _way.UpdateLook();
    }

    void ShowWay()
    {
        GameManager.UIManager?.ClosePanel(PanelID.QuestLogPanel);
        switch (_objective?.Way)
        {
            case Buildable building: Show(building); break;
            case ISpawner place: Show(place); break;
            case IPanelContext wanted: Open(wanted); break;
        }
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
        return landmark.CanBeShown;
    }
}
