namespace WrackleGame;

/// <summary>
/// What lies over the chart on the screen: markers, the way to the town, what a course costs, and the buttons to sail it.
/// </summary>
public sealed class WorldMapCanvas : UiElement
{
    [Authored] CtlmapAction[] _planHints = [], _hints = [];
    /// <summary>In place of those for planning, while a press on the chart sails the planned course.</summary>
    [Authored] CtlmapAction _sailHint = null!;
    /// <summary>Stands while a gamepad's stick moves the view.</summary>
    [Authored] CtlmapAction _lookHint = null!;
    /// <summary>Stand while it steers the town.</summary>
    [Authored] CtlmapAction[] _helmHints = [];
    /// <summary>Stands only while the view is elsewhere.</summary>
    [Authored] CtlmapAction _townHint = null!;
    /// <summary>Stands only while the chart can be left.</summary>
    [Authored] CtlmapAction _backHint = null!;
    /// <summary>Takes its place while the town sails a course.</summary>
    [Authored] CtlmapAction _stopHint = null!;
    /// <summary>Stand only while a course is planned.</summary>
    [Authored] CtlmapAction[] _dropHints = [];
    [Authored] CtlmapInteractable _dropKey = null!;
    [Authored] Tracker _townheartTracker = null!;
    [Authored] WorldMapMarker _markerPrefab = null!;
    [Authored] Transform _markerParent = null!;
    /// <summary>At the course's end.</summary>
    [Authored] Transform _costTooltip = null!;
    [Authored] Label _costTooltipText = null!;
    /// <summary>Above the button that sails the course.</summary>
    [Authored] SceneObject _courseCard = null!;
    [Authored] Label _destinationText = null!, _courseCostText = null!, _refusalText = null!;
    [Authored] TermRef _outOfRange, _blocked, _heldUp, _inReach;
    [Authored] Button _movementButton = null!, _dropButton = null!, _stopButton = null!, _nextBiomeButton = null!;

    readonly Dictionary<IWorldMapMarkerTarget, WorldMapMarker> _markers = [];
    CtlmapAction[] _allHints = [];
    bool _canPlan;

    public IEnumerable<IWorldMapMarkerTarget> Targets => _markers.Keys;

    public void Initialize(WorldMap worldMap)
    {
        var view = worldMap.WorldCameraController;
        _townheartTracker.Initialize(view.Camera, view.Transform, worldMap.Townheart.Transform);
        _movementButton.Clicked.Add(worldMap.OnMovementPress.Raise);
        _dropButton.Clicked.Add(worldMap.OnCourseDropped.Raise);
        _dropKey.ButtonDownEvent.Add(worldMap.OnCourseDropped.Raise);
        _stopButton.Clicked.Add(worldMap.StopAllMovement);
        foreach (var button in new[] { _movementButton, _dropButton, _stopButton })
            button.Clicked.Add(() => EventSystem.SpendPress());
        _nextBiomeButton.Clicked.Add(worldMap.OpenNextBiomePopup);
        SetPressHints(plans: true, sails: false);
        _allHints =
        [
            .. _planHints, _sailHint, .. _dropHints, _lookHint, .. _helmHints, .. _hints, _townHint, _stopHint, _backHint,
        ];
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
        foreach (var hint in _dropHints) hint.IsIdle = !OffersCourse;
        // A gamepad's would not all fit beside each other.
        var isFull = OffersCourse && WrackleInputManager.IsJoystick;
        foreach (var hint in _hints) hint.IsIdle = isFull;
        var isAtHelm = WrackleInputManager.IsJoystick && WrackleInputManager.MapCameraToTownheartMovementInput;
        // The crosshair stays on the town then.
        foreach (var hint in _planHints) hint.IsIdle = !_canPlan || isAtHelm;
        _lookHint.IsIdle = isFull || isAtHelm;
        foreach (var hint in _helmHints) hint.IsIdle = isFull || !isAtHelm;
        UpdateStopping();
    }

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

    /// <summary>What a press on the chart would do just now.</summary>
    public void SetPressHints(bool plans, bool sails)
    {
        _canPlan = plans;
        _sailHint.IsIdle = !sails;
    }

    /// <summary>A planned course can be sailed from here, or dropped.</summary>
    public bool OffersCourse => _movementButton.SceneObject.ActiveSelf;

    public void SetMovementButtonActive(bool active)
    {
        _movementButton.SceneObject.SetActive(active);
        _dropButton.SceneObject.SetActive(active);
    }

    public void SetCostTooltipActive(bool active)
    {
        _costTooltip.SceneObject.SetActive(active);
        _courseCard.SetActive(active);
    }

    public void UpdateCostTooltip(float energyCost, Vector3 screenPosition)
    {
        _costTooltip.SceneObject.SetActive(energyCost > 0);
        _costTooltipText.Text = _courseCostText.Text = $"{energyCost:F0}";
        _costTooltip.Position = screenPosition with { Z = 0 };
    }

    /// <param name="path">The planned course.</param>
    /// <param name="destination">The place that it leads to, if any, and what is new there.</param>
    /// <param name="isInReach">Drifters get there from where the town lies already.</param>
    /// <param name="isHeldUp">Somebody is talking.</param>
    public void UpdateCourseCard(MapPath path, string? destination, bool isInReach, bool isHeldUp)
    {
        _destinationText.SceneObject.SetActive(destination is not null);
        _destinationText.Text = $"{destination}\n{(isInReach ? _inReach.Text : "")}".TrimEnd();
        // Energy comes with time, but room never does.
        var refusal = path.HasFault(MapPath.State.DestinationBlocked) ? _blocked
            : path.EvaluatedState == MapPath.State.DestinationOutOfRange ? _outOfRange
            : isHeldUp ? _heldUp
            : default;
        _refusalText.SceneObject.SetActive(path.LeadsAway && !refusal.IsEmpty);
        _refusalText.Text = refusal.Text;
    }

    /// <summary>A course can be left at any time. With a gamepad the button that else closes the chart does it.</summary>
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
