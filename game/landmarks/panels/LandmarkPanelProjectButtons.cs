namespace WrackleGame;

/// <summary>
/// Swimming or by boat, and how many go; or why nobody can. The reasons have a place of their own here: among the lines they
/// would push the next box away from under the pointer.
/// </summary>
public sealed class LandmarkPanelProjectButtons : UiElement
{
    [Authored] Toggle _swimToggle = null!, _boatToggle = null!;
    /// <summary>What the chosen one of the two ways wears, and one that can't be gone.</summary>
    [Authored] BoxStyle _chosenStyle = null!, _errorStyle = null!;
    [Authored] CounterBase _drifterCounter = null!;
    [Authored] Label _errorMessage = null!;
    /// <summary>Opens the chart for a place that the town has to sail to first.</summary>
    [Authored] MapUIInteractable _chart = null!;
    /// <summary>Says that an order is still to be given: the lit way and crew alone send nobody.</summary>
    [Authored] SceneObject _orderHint = null!;
    /// <summary>Says why there is no box left to tick, and no tick on the landmark's disc either.</summary>
    [Authored] Label _restHint = null!;
    [Authored] ProjectMalfunctionPanel _projectMalfunctionPanel = null!;
    [Authored] TermRef _swimmingRadiusError, _noBoatError, _boatRadiusError;

    ActionsBehaviour? _landmarkBehaviour;
    TermRef _shownError;

    public ActionsBehaviour? LandmarkBehaviour => _landmarkBehaviour;

    public static bool HasActiveOrCompletedAction(ActionsBehaviour behaviour) =>
        behaviour.Actions.Exists(action => action.State is ILandmarkActionStates.Active or ILandmarkActionStates.Completed);

    bool IsUnderWay => _landmarkBehaviour?.Actions.Exists(action => action.HasProject) == true;

    protected override void OnCreated()
    {
        base.OnCreated();
        _swimToggle.ValueChanged.Add(isOn => ChooseWay(byBoat: !isOn));
        _boatToggle.ValueChanged.Add(isOn => ChooseWay(byBoat: isOn));
        _drifterCounter.OnValueChanged.Add(count => Change(behaviour => behaviour.SetAssignmentLimit(count)));
    }

    // A boat may be finished, or the town may move, while the panel is open.
    protected override void OnLateFrame()
    {
        TryReturnError(out var error);
        if (error != _shownError) UpdateState();
        ShowReasons();
    }

    public void Initialize(ActionsBehaviour behaviour)
    {
        _landmarkBehaviour = behaviour.Actions.Count > 0 && !behaviour.ReturnIsCompleted() ? behaviour : null;
        SceneObject.SetActive(_landmarkBehaviour is not null);
        if (_landmarkBehaviour is not null)
        {
            // What the player chose for the work there stays, unless it leads nowhere by now.
            var keepsWay = HasActiveOrCompletedAction(behaviour) && (IsUnderWay || !TryReturnError(out _));
            if (!keepsWay) behaviour.UseBoat = !behaviour.IsInSwimmingRadius() || behaviour.IsReachableByBoat();
            UpdateState();
        }
        else _shownError = default;
        ShowReasons();
    }

    public bool TryReturnError(out TermRef error)
    {
        error = _landmarkBehaviour is { } behaviour ? ReturnError(behaviour, behaviour.UseBoat) : default;
        return !error.IsEmpty;
    }

    public void UpdateState()
    {
        if (_landmarkBehaviour is not { } behaviour) return;
        var hasError = TryReturnError(out _shownError);
        // Both: while the panel is hidden, their group doesn't switch the other one off.
        (behaviour.UseBoat ? _boatToggle : _swimToggle).SetIsOnWithoutNotify(true);
        (behaviour.UseBoat ? _swimToggle : _boatToggle).SetIsOnWithoutNotify(false);
        _swimToggle.OnStyle = _boatToggle.OnStyle = hasError ? _errorStyle : _chosenStyle;
        _drifterCounter.SceneObject.SetActive(!hasError);
        if (hasError) return;
        behaviour.SetAssignmentLimit(behaviour.AssignmentLimit);
        _drifterCounter.Initialize(behaviour.AssignmentLimitMinimum, behaviour.AssignmentLimitMaximum, behaviour.AssignmentLimit);
    }

    TermRef ReturnError(ActionsBehaviour behaviour, bool byBoat)
    {
        // First of all: nobody should build a boat, or choose one, that wouldn't get there either.
        if (!behaviour.IsInBoatRadius()) return _boatRadiusError;
        if (!byBoat) return behaviour.IsInSwimmingRadius() ? default : _swimmingRadiusError;
        return Community.PlayerCommunity!.ReturnHasBoatWithAssignmentType(AssignmentType.LandmarkInteraction)
            ? default
            : _noBoatError;
    }

    void ChooseWay(bool byBoat)
    {
        if (IsUnderWay && ReturnError(_landmarkBehaviour!, byBoat) is { IsEmpty: false } error)
        {
            // Those who are on the way stay on it.
            var middle = (byBoat ? _boatToggle : _swimToggle).RectTransform.ScreenRect.Center;
            TooltipPanel.DisplayErrorTooltip(this, new(middle.X, middle.Y), error.Text, isPointedAt: false);
            FinalUpdate.RegisterOneShot(UpdateState);
        }
        else Change(behaviour => behaviour.UseBoat = byBoat);
    }

    void ShowReasons()
    {
        _errorMessage.SceneObject.SetActive(!_shownError.IsEmpty);
        _errorMessage.Text = _shownError.Text;
        _chart.Place = _landmarkBehaviour is { } place ? WorldManager.ReturnLocalToWorldPosition(place.LocalPosition) : null;
        _chart.SceneObject.SetActive(_shownError == _boatRadiusError);
        using var report = ListPool<Malfunction>.Get();
        foreach (var action in _landmarkBehaviour?.Actions ?? []) action.Project?.PopulateReport(report);
        _projectMalfunctionPanel.Show(report);
        _orderHint.SetActive(_shownError.IsEmpty && _landmarkBehaviour is { AwaitsOrder: true });
        _restHint.Text = _landmarkBehaviour?.RestTakes ?? "";
        _restHint.SceneObject.SetActive(_restHint.Text != "");
    }

    void Change(Action<ActionsBehaviour> change)
    {
        if (_landmarkBehaviour is not { } behaviour) return;
        change(behaviour);
        FinalUpdate.RegisterOneShot(UpdateState);
    }
}
