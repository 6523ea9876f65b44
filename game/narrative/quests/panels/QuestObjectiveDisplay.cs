namespace WrackleGame;

/// <summary>
/// One objective with its tick, in the objectives display or on a page of the log. When it speaks of a building that stands in
/// the town or is begun there, a click shows that.
/// </summary>
public sealed class QuestObjectiveDisplay : Component
{
    [Authored] Label _objectiveText = null!;
    [Authored] SceneObject _check = null!;
    [Authored] Button _wayToBuilding = null!;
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

    protected override void OnCreated() => _wayToBuilding.Clicked.Add(ShowBuilding);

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
        OfferWay();
    }

    void OfferWay()
    {
        var hasWay = _objective?.Building.Exists() == true;
        if (_wayToBuilding.Enabled == hasWay) return;
        // A gamepad would be stuck on a line that leads nowhere any more.
        if (!hasWay && _wayToBuilding.IsSelected) EventSystem.Current.OrNull()?.Select(null);
        _wayToBuilding.Enabled = hasWay;
        _wayToBuilding.UpdateLook();
    }

    void ShowBuilding()
    {
        if (_objective?.Building is not { } building) return;
        GameManager.UIManager?.ClosePanel(PanelID.QuestLogPanel);
        var target = new BuildableObjectOfInterest(building.SceneObject, building.Properties, selectObjectOfInterest: true);
        WorldMapManager.ShowInTown(target.NotificationLeftClick);
    }
}
