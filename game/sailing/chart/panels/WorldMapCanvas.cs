namespace WrackleGame;

/// <summary>
/// What lies over the chart on the screen: markers, the way to the town, a course's cost and the button to sail it.
/// </summary>
public sealed class WorldMapCanvas : UiElement
{
    /// <summary>In pixels.</summary>
    const float GapToButton = 6, GapToEdge = 8;

    /// <summary>In its widths, the nearest first: it still touches the course's end.</summary>
    static readonly float[] CostAsides = [0, 0.25f, -0.25f, 0.5f, -0.5f];

    [Authored] CtlmapActionInfoBar _ctlmapActionInfoBar = null!;
    [Authored] CtlmapAction[] _planHints = [], _hints = [];
    /// <summary>In place of those for planning, while a press on the chart sails the planned course.</summary>
    [Authored] CtlmapAction _sailHint = null!;
    /// <summary>Stands while a gamepad's stick moves the view.</summary>
    [Authored] CtlmapAction _lookHint = null!;
    /// <summary>Stand while it steers the town.</summary>
    [Authored] CtlmapAction[] _helmHints = [];
    /// <summary>Stands only while the view is elsewhere.</summary>
    [Authored] CtlmapAction _townHint = null!;
    /// <summary>Not while somebody speaks.</summary>
    [Authored] CtlmapAction _noticesHint = null!;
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
    [Authored] Transform _costTooltip = null!;
    [Authored] RectTransform _costBox = null!;
    [Authored] SceneObject _costRow = null!;
    [Authored] Label _costTooltipText = null!, _refusalText = null!, _pausedText = null!, _leftText = null!;
    [Authored] Label _destinationText = null!;
    [Authored] TermRef _outOfRange, _notFilling, _beyondStores, _blocked, _heldUp, _there, _inReach, _landing;
    /// <summary>With %PLACES%.</summary>
    [Authored] TermRef _workStops;
    [Authored] Button _movementButton = null!, _dropButton = null!, _stopButton = null!, _nextBiomeButton = null!;

    readonly Dictionary<IWorldMapMarkerTarget, WorldMapMarker> _markers = [];
    readonly List<PointerHit> _hits = [];
    bool _isEndInSight, _canPlan;

    public IEnumerable<IWorldMapMarkerTarget> Targets => _markers.Keys;

    public CtlmapActionInfoBar Hints => _ctlmapActionInfoBar;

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
        _ctlmapActionInfoBar.AddActions(
            [.. _planHints, _sailHint, .. _dropHints, _lookHint, .. _helmHints, .. _hints, _noticesHint, _townHint, _stopHint]);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _nextBiomeButton.SceneObject.SetActive(WorldMap.HasNextBiome);
    }

    protected override void OnFrame()
    {
        _townHint.IsIdle = WorldMapManager.WorldMap is not { IsLookingAtTown: false };
        if (WorldMapManager.WorldMap is { StaysOpen: false }) _ctlmapActionInfoBar.AddActions(_backHint);
        else _ctlmapActionInfoBar.RemoveActions(_backHint);
        foreach (var hint in _dropHints) hint.IsIdle = !OffersCourse;
        // A gamepad's would not all fit beside each other.
        var isFull = OffersCourse && WrackleInputManager.IsJoystick;
        foreach (var hint in _hints) hint.IsIdle = isFull;
        _noticesHint.IsIdle = isFull || UIManager.HasFlagsSet(PanelContainerFlags.BlockNotificationHandler);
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

    /// <summary>Where those that sail, drop or stop a course stand, on the screen, also while there is none.</summary>
    public Rect CourseButtons => new[] { _movementButton, _dropButton, _stopButton }
        .Select(static button => button.RectTransform.ScreenRect).Aggregate(static (all, area) => all.Include(area));

    public void SetMovementButtonActive(bool active)
    {
        _movementButton.SceneObject.SetActive(active);
        _dropButton.SceneObject.SetActive(active);
    }

    public void SetCostTooltipActive(bool active) => _costTooltip.SceneObject.SetActive(active);

    /// <param name="isHeldUp">The course is fine, but somebody is talking.</param>
    /// <param name="isThere">There is nothing to sail, and so nothing to pay or to refuse.</param>
    public void UpdateCostTooltip(float energyCost, Vector3 screenPosition, MapPath.State state, bool isHeldUp, bool isThere)
    {
        _costTooltipText.Text = $"{energyCost:F0}";
        var isRefused = state != MapPath.State.Ok || isHeldUp;
        _costRow.SetActive(!isThere);
        _refusalText.SceneObject.SetActive(isRefused && !isThere);
        _pausedText.SceneObject.SetActive(!isRefused && !isThere && !GameSpeedManager.IsRunning);
        _refusalText.Text = state switch
        {
            MapPath.State.Ok => _heldUp.Text,
            MapPath.State.DestinationBlocked => _blocked.Text,
            _ => ReturnLackOfEnergy(energyCost),
        };
        _costTooltip.Position = screenPosition with { Z = 0 };
        KeepCostInSight();
    }

    public void SetWorkLeftBehind(Vector3 start, Vector3 end)
    {
        _leftText.Text = DescribeWorkLeftBehind(start, end);
        _leftText.SceneObject.SetActive(_leftText.Text != "");
    }

    /// <summary>
    /// The work that a town leaves behind when it sails from one place to the other, or nothing. What an earlier leg has left
    /// isn't left by this one.
    /// </summary>
    public string DescribeWorkLeftBehind(Vector3 start, Vector3 end)
    {
        var names = string.Join(", ", Targets
            .Where(target => target.IsInReachFrom(start) && !target.IsInReachFrom(end))
            .Select(static target => target.Title)
            .Distinct());
        return names == "" ? "" : _workStops.Text.Replace("%PLACES%", names);
    }

    /// <summary>Waiting helps only where the stores can hold enough, and are empty enough to be filled.</summary>
    string ReturnLackOfEnergy(float needed)
    {
        var grid = Community.PlayerCommunity?.Engine.OrNull()?.EnergyGrid;
        var (stored, capacity) = (grid?.ReturnStorageEnergy() ?? 0, grid?.ReturnStorageCapacity() ?? 0);
        var isFilling = grid?.Producers.Exists(grid.ReturnRequiresEnergyFromProducer) == true;
        var (reason, energy) = needed > capacity ? (_beyondStores, capacity) : (isFilling ? _outOfRange : _notFilling, stored);
        return reason.Text.Replace("%NEEDED%", $"{needed:F0}").Replace("%STORED%", $"{energy:F0}");
    }

    /// <summary>
    /// The cost hangs on the side of the course's end where it doesn't cover the landmark, unless a board or a distance lies
    /// there, and makes way for those to the left or right. Without any room it hangs over the button that sails the course.
    /// </summary>
    /// <param name="isThere">The town lies at it already, and what there is to do there isn't done on the chart.</param>
    /// <param name="isInReach">Drifters get there from where the town lies already.</param>
    /// <param name="hasLanding">The course ends at its landing, which may lie on the far side.</param>
    public void SetDestination(string? name, bool isThere, bool isInReach, bool hasLanding, bool isAboveCourse)
    {
        _destinationText.SceneObject.SetActive(name is not null);
        var remark = isThere ? _there.Text : isInReach ? _inReach.Text : hasLanding ? _landing.Text : "";
        _destinationText.Text = $"{name}\n{remark}".TrimEnd();
        var isBelow = isAboveCourse && _isEndInSight;
        if (FindRoomForCost(isBelow) is var (side, aside))
            (isBelow, _costTooltip.Position) = (side, _costTooltip.Position + Vector3.UnitX * aside);
        else (isBelow, _costTooltip.Position) = (false, _movementButton.Transform.Position);
        var distance = MathF.Abs(_costBox.AnchoredPosition.Y);
        _costBox.Pivot = new(0.5f, isBelow ? 1 : 0);
        _costBox.AnchoredPosition = new(0, isBelow ? -distance : distance);
        KeepCostClearOfButtons();
    }

    /// <summary>The middle, an end or some corner of that part of the screen is covered.</summary>
    public bool IsUnderBoard(Rect area)
    {
        // The hints catch no pointer, but hide what lies below them.
        if (!_ctlmapActionInfoBar.IsEmpty && _ctlmapActionInfoBar.RectTransform.ScreenRect.Overlaps(area)) return true;
        foreach (var x in new[] { area.Center.X, area.Min.X, area.Max.X })
            foreach (var y in new[] { area.Center.Y, area.Min.Y, area.Max.Y })
                if (HasBoardAt(new(x, y))) return true;
        return false;
    }

    /// <summary>Where it stands on the screen what a course costs in all.</summary>
    public Rect? CostArea => _costBox.SceneObject.ActiveInHierarchy ? _costBox.ScreenRect : null;

    public bool HasCostIn(Rect area) => CostArea?.Overlaps(area) == true;

    (bool IsBelow, float Aside)? FindRoomForCost(bool isBelow)
    {
        foreach (var share in CostAsides)
            foreach (var side in new[] { isBelow, !isBelow })
            {
                var area = ReturnCostArea(side);
                var aside = share * area.Width;
                if (HasRoomForCost(area.Move(new(aside, 0)))) return (side, aside);
            }
        return null;
    }

    bool HasRoomForCost(Rect area) => RectTransform.ScreenRect.Contains(area.Center) && !IsUnderBoard(area)
        && !WorldMapManager.WorldMap!.HasDistanceIn(area);

    /// <summary>On the screen, if it hung on that side of the course's end.</summary>
    Rect ReturnCostArea(bool isBelow)
    {
        var area = _costBox.ScreenRect;
        var isThere = isBelow == _costBox.Pivot.Y > 0;
        return isThere ? area : area with { Min = new(area.Min.X, 2 * _costTooltip.Position.Y - area.Max.Y) };
    }

    bool HasBoardAt(Vector2 point)
    {
        EventSystem.RaycastScreen(point, _hits);
        return _hits.Count > 0;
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

    /// <summary>
    /// The cost of a course that ends near the edge of the screen hangs there aside of its end, and of one that ends outside over
    /// the button that sails it.
    /// </summary>
    void KeepCostInSight()
    {
        var (cost, screen, end) = (_costBox.ScreenRect, RectTransform.ScreenRect, _costTooltip.Position);
        _isEndInSight = screen.Contains(new(end.X, end.Y));
        if (!_isEndInSight)
        {
            _costTooltip.Position = _movementButton.Transform.Position;
            return;
        }
        var aside = MathF.Max(0, screen.Min.X + GapToEdge - cost.Min.X) - MathF.Max(0, cost.Max.X + GapToEdge - screen.Max.X);
        _costTooltip.Position += Vector3.UnitX * aside;
    }

    /// <summary>A course may end right under the buttons.</summary>
    void KeepCostClearOfButtons()
    {
        var cost = _costBox.ScreenRect;
        foreach (var button in new[] { _movementButton, _dropButton, _stopButton })
        {
            var area = button.RectTransform.ScreenRect;
            if (!button.IsActiveAndEnabled || !cost.Overlaps(area)) continue;
            _costTooltip.Position += Vector3.UnitY * (area.Max.Y - cost.Min.Y + GapToButton);
            return;
        }
    }
}
