namespace WrackleGame;

/// <summary>
/// What lies over the chart on the screen: markers, the way to the town, what a course costs, and the buttons to sail it.
/// </summary>
public sealed class WorldMapCanvas : UiElement
{
    [Authored] CtlmapAction[] _planHints = [], _hints = [];
    /// <summary>Stands in place of the hints for planning, while a press on the chart sails the planned course.</summary>
    [Authored] CtlmapAction _sailHint = null!;
    /// <summary>Stands while a gamepad's stick moves the view.</summary>
    [Authored] CtlmapAction _lookHint = null!;
    /// <summary>Stand while a gamepad's stick steers the town.</summary>
    [Authored] CtlmapAction[] _helmHints = [];
    /// <summary>Stands only while the view is elsewhere.</summary>
    [Authored] CtlmapAction _townHint = null!;
    /// <summary>Stands only while the chart can be left.</summary>
    [Authored] CtlmapAction _backHint = null!;
    /// <summary>Stands in place of the hint that leads back to the town, while the town sails a course.</summary>
    [Authored] CtlmapAction _stopHint = null!;
    /// <summary>Stand only while a course is planned.</summary>
    [Authored] CtlmapAction[] _dropHints = [];
    [Authored] CtlmapInteractable _dropKey = null!;
    [Authored] Tracker _townheartTracker = null!;
    [Authored] WorldMapMarker _markerPrefab = null!;
    [Authored] Transform _markerParent = null!;
    /// <summary>Shows what a course costs, at its end.</summary>
    [Authored] Transform _costTooltip = null!;
    [Authored] Label _costTooltipText = null!;
    /// <summary>Shows where a course leads and what it costs, above the button that sails it.</summary>
    [Authored] SceneObject _courseCard = null!, _courseCost = null!;
    [Authored] Label _destinationText = null!, _courseCostText = null!, _refusalText = null!;
    [Authored] TermRef _outOfRange, _beyondStorage, _blocked, _inReach;
    [Authored] Button _movementButton = null!, _dropButton = null!, _stopButton = null!, _nextBiomeButton = null!;

    readonly Dictionary<IWorldMapMarkerTarget, WorldMapMarker> _markers = [];
    CtlmapAction[] _allHints = [];
    bool _canPlan;

    public IEnumerable<IWorldMapMarkerTarget> Targets => _markers.Keys;

    public void Initialize(WorldMap worldMap)
    {
        var view = worldMap.WorldCameraController;
        _townheartTracker.Initialize(view.Camera, view.Transform, worldMap.Townheart.Transform);
        _movementButton.Clicked.Add(worldMap.SetSail);
        _dropButton.Clicked.Add(DropCourse);
        _dropKey.ButtonDownEvent.Add(DropCourse);
        _stopButton.Clicked.Add(worldMap.StopAllMovement);
        foreach (var button in new[] { _movementButton, _dropButton, _stopButton })
            button.Clicked.Add(() => EventSystem.SpendPress());
        _nextBiomeButton.Clicked.Add(worldMap.OpenNextBiomePopup);
        SetPressHints(plans: true, sails: false);
        _allHints =
        [
            .. _planHints, _sailHint, .. _dropHints, _lookHint, .. _helmHints, .. _hints, _townHint, _stopHint, _backHint,
        ];

        void DropCourse() => worldMap.Plan(null);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _nextBiomeButton.SceneObject.SetActive(WorldMap.HasNextBiome);
    }

    protected override void OnDisabled() => CtlmapAction.RemoveFromActionInfoBar(_allHints);

    protected override void OnFrame()
    {
        // A gamepad may be at the notices, too.
        var hasKeys = WrackleInputManager.Front < Front.Window
            && !UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext);
        if (hasKeys) CtlmapAction.AddToActionInfoBar(_allHints);
        else CtlmapAction.RemoveFromActionInfoBar(_allHints);
        _townHint.IsIdle = WorldMapManager.WorldMap is not { IsLookingAtTown: false };
        _backHint.IsIdle = WorldMapManager.WorldMap is not { StaysOpen: false };
        var isCoursePlanned = WorldMapManager.WorldMap is { IsCoursePlanned: true };
        foreach (var hint in _dropHints) hint.IsIdle = !isCoursePlanned;
        // A gamepad's would not all fit beside each other.
        var isFull = isCoursePlanned && WrackleInputManager.IsJoystick;
        foreach (var hint in _hints) hint.IsIdle = isFull;
        var isAtHelm = WrackleInputManager.IsJoystick && WrackleInputManager.MapCameraToTownheartMovementInput;
        // The crosshair stays on the town then.
        foreach (var hint in _planHints) hint.IsIdle = !_canPlan || isAtHelm;
        _lookHint.IsIdle = isFull || isAtHelm;
        foreach (var hint in _helmHints) hint.IsIdle = isFull || !isAtHelm;
        UpdateStopping();
    }

    protected override void OnLateFrame() => ShowCourse(WorldMapManager.WorldMap!);

    public void InstantiateMarker(IWorldMapMarkerTarget target)
    {
        if (!_markers.ContainsKey(target)) (_markers[target] = _markerPrefab.Instantiate(_markerParent)).Target = target;
    }

    public bool TryDestroyMarker(IWorldMapMarkerTarget target)
    {
        if (!_markers.Remove(target, out var marker)) return false;
        marker.OrNull()?.SceneObject.Destroy();
        return true;
    }

    /// <summary>Lets the hints say what a press on the chart would do just now.</summary>
    public void SetPressHints(bool plans, bool sails)
    {
        _canPlan = plans;
        _sailHint.IsIdle = !sails;
    }

    void ShowCourse(WorldMap map)
    {
        _movementButton.SceneObject.SetActive(map.IsCoursePlanned);
        _dropButton.SceneObject.SetActive(map.IsCoursePlanned);
        var (course, place) = (map.PlannedCourse, map.Goal?.Place.OrNull());
        _costTooltip.SceneObject.SetActive(course is not null);
        _courseCard.SetActive(course is not null || place.Exists());
        _destinationText.SceneObject.SetActive(place.Exists());
        if (place.Exists()) _destinationText.Text = $"{place.NameAndNews}\n{(map.IsGoalInReach ? _inReach.Text : "")}".TrimEnd();
        _courseCost.SetActive(course is not null);
        var refusal = course is null ? default : ReturnRefusal(map, course);
        _refusalText.SceneObject.SetActive(!refusal.IsEmpty);
        _refusalText.Text = refusal.Text;
        if (course is null) return;
        _costTooltipText.Text = _courseCostText.Text = $"{map.PlannedCost:F0}";
        _costTooltip.Position = map.WorldCameraController.Camera.WorldToScreen(course.Destination) with { Z = 0 };
    }

    // Energy comes with time, as much as the town can store, but room never does.
    TermRef ReturnRefusal(WorldMap map, MapPath course) =>
        course.HasFault(MapPath.State.DestinationBlocked) ? _blocked
        : course.EvaluatedState != MapPath.State.DestinationOutOfRange ? map.HoldReason
        : map.IsBeyondStorage ? _beyondStorage : _outOfRange;

    /// <summary>
    /// Shows the button that stops the town: a course can be left at any time. With a gamepad the button that else closes the
    /// chart does it.
    /// </summary>
    void UpdateStopping()
    {
        var map = WorldMapManager.WorldMap;
        if (map is { BoundFor: not null } && WrackleInputManager.IsJoystick && WrackleInputManager.GetUICancel(false))
            map.StopAllMovement();
        var isOnCourse = map is { BoundFor: not null };
        _stopHint.IsIdle = !isOnCourse;
        _stopButton.SceneObject.SetActive(isOnCourse);
    }
}
