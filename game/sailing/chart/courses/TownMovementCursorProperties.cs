namespace WrackleGame;

/// <summary>
/// The pointer plans courses: a click chooses a destination, a double click or the chart's button sails there, and the other
/// button tries courses out for as long as it is held. With a gamepad a second press on the same place sails, at any pace.
/// </summary>
public sealed class TownMovementCursorProperties : CursorProperties
{
    /// <summary>Pixels that the crosshair may drift between two presses.</summary>
    const float SamePlace = 16;

    [Authored] CursorState _outOfRangeCursor = CursorState.Unselectable, _blockedLandmarkCursor = CursorState.Unselectable;
    [Authored] CursorState _overLandmarkCursor = CursorState.OverLandmark;
    [Authored] MapPathCalculator _mapPathCalculator = null!;
    [Authored] SoundEvent? _arrowLongerAudio, _arrowShorterAudio;

    WorldMap _worldMap = null!;
    MapPath _planningPath = null!, _movementPath = null!;
    TonalEvent _arrowLongerEvent = null!, _arrowShorterEvent = null!;
    bool _planningPathSet, _isTryingOut;
    Target _chosen;

    /// <summary>Of the planned course: where the town is, or where another course takes it first.</summary>
    Vector3 Start => _worldMap.BoundFor ?? _worldMap.Townheart.Position;

    public override void Activate()
    {
        _worldMap = WorldMapManager.WorldMap!;
        _worldMap.OnMovementPress.Add(MoveTown);
        _worldMap.OnCourseDropped.Add(DropCourse);
        _worldMap.DisablePlanningPath();
        _planningPath = new(_mapPathCalculator, _worldMap.Obstacles, _worldMap.Townheart.Transform);
        _planningPath.AddStateEvaluator(new MapPathOutOfRangeEvaluator(Community.PlayerCommunity!.Engine!));
        _planningPath.AddStateEvaluator(new MapPathBlockedEvaluator(_worldMap, GameplaySettings.ReturnConstructionRadius()));
        _movementPath = new(_mapPathCalculator, _worldMap.Obstacles, _worldMap.Townheart.Transform);
        (_arrowLongerEvent, _arrowShorterEvent) = (new(_arrowLongerAudio), new(_arrowShorterAudio));
        (_planningPathSet, _isTryingOut) = (false, false);
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        if (!_worldMap.WorldCameraController.TryReturnPointerPosition(out var point, out _)) return;
        var isOnChart = !WrackleInputManager.IsPointerOverUI;
        var target = ReturnTarget(point);
        var isChosen = _planningPathSet && WrackleInputManager.IsJoystick && IsChosen(target);
        _worldMap.SetPressHints(plans: !isChosen && !RidesAlong, sails: isChosen && CanSail);
        var isPressed = isOnChart && !RidesAlong && Interact.GetButtonDown();
        if (isChosen && isPressed || isOnChart && Interact.GetButtonDoublePressUp()) MoveTown();
        else if (isOnChart && Cancel.GetButtonDown() && !WrackleInputManager.IsJoystick
            && !WrackleInputManager.IsOneButton(Cancel.ActionId, CtlmapConsts.Action.Grab))
        {
            (_planningPathSet, _isTryingOut) = (false, true);
            _worldMap.EnablePlanningPath();
            UpdatePlannedPath(point);
        }
        else if (_isTryingOut) TryOut(point);
        else Choose(target, isPressed);
    }

    /// <summary>
    /// With a gamepad the view stays with a town that sails, so a press has no place to choose: it is the one that set sail, made
    /// once too often.
    /// </summary>
    bool RidesAlong => WrackleInputManager.HasCrosshair && _worldMap.Townheart.IsMoving && _worldMap.IsLookingAtTown;

    public override bool TryToDeactivate(CursorManager cursor) => false;

    public override void DeactivateImmediately()
    {
        _arrowLongerEvent.Dispose();
        _arrowShorterEvent.Dispose();
        if (_worldMap.Exists())
        {
            _worldMap.DisablePlanningPath();
            _worldMap.DisableMovementPath();
            _worldMap.OnMovementPress.Remove(MoveTown);
            _worldMap.OnCourseDropped.Remove(DropCourse);
        }
        // The tool outlives the town.
        (_worldMap, _planningPath, _movementPath) = (null!, null!, null!);
    }

    void PlanCourse(Vector3 end, WorldMapPointOfInterest? destination)
    {
        _planningPath.CalculatePath(WithinWorld(end));
        _worldMap.SetPlanningPath(_planningPath, destination);
        _planningPathSet = true;
    }

    void DropCourse()
    {
        _planningPathSet = false;
        _worldMap.DisablePlanningPath();
    }

    bool CanSail => _planningPathSet && !_worldMap.IsTownMovementBlocked
        && _planningPath is { EvaluatedState: MapPath.State.Ok, LeadsAway: true };

    void MoveTown()
    {
        if (!CanSail) return;
        _movementPath.CalculatePath(_planningPath.Destination);
        _worldMap.MoveTo(_movementPath);
        _planningPathSet = false;
    }

    void TryOut(Vector3 point)
    {
        _isTryingOut = Cancel.GetButton();
        if (_isTryingOut) UpdatePlannedPath(point);
        else _worldMap.DisablePlanningPath();
        PlayArrowAudio(_isTryingOut ? MathF.Round(_planningPath.LengthDifference) : 0);
        Cursor = _planningPath.EvaluatedState switch
        {
            MapPath.State.DestinationBlocked => _blockedLandmarkCursor,
            MapPath.State.DestinationOutOfRange => _outOfRangeCursor,
            _ => DefaultCursor,
        };
    }

    /// <summary>A sign stands for its place, and a piece for what it shows. Elsewhere the water itself is meant.</summary>
    Target ReturnTarget(Vector3 point)
    {
        var sign = _worldMap.ReturnPlaceBySign();
        var patch = sign is { } place ? _worldMap.FindPatch(place) : _worldMap.ReturnPatchAt(point);
        // Its piece lies further out where the town's would cover it.
        point = patch.Exists() ? patch.Transform.Position.Leveled() : sign ?? point;
        var isAtLandmark = sign is null && _worldMap.TryReturnPointedLandmark(out var landmark)
            || _worldMap.TryReturnLandmarkInRadius(
                out landmark, point.Vector2TopDown(), GameplaySettings.ReturnConstructionRadius())
            && !patch.Exists() && landmark.Covers(point);
        return new(point, isAtLandmark ? landmark : null, patch);
    }

    /// <summary>The view has moved to a chosen landmark's middle, so the crosshair is elsewhere on it.</summary>
    bool IsChosen(Target target) => target.Landmark.Exists()
        ? target.Landmark == _chosen.Landmark
        : Vector3.Distance(target.Point, _chosen.Point) < SamePlace * _worldMap.WorldCameraController.UnitsPerPixel;

    void Choose(Target target, bool isClicked)
    {
        var landmark = target.Landmark.OrNull();
        Cursor = landmark.Exists() ? _overLandmarkCursor : DefaultCursor;
        if (isClicked)
        {
            if (landmark.Exists()) PlanCourse(ReturnApproach(landmark), landmark);
            else PlanCourse(_worldMap.ReturnNearestRoom(target.Point, target.Patch.OrNull()?.Berth ?? 0), target.Patch);
            _chosen = target;
        }
        // It follows the town, and the energy that comes in meanwhile.
        else if (_planningPathSet) UpdatePlannedPath(_planningPath.Destination);
    }

    /// <summary>
    /// The town stays where drifters get there from already: a course would cost energy and bring nothing. One that is under way
    /// isn't there yet.
    /// </summary>
    Vector3 ReturnApproach(WorldMapLandmark landmark) => _worldMap.BoundFor is null && landmark.IsInReachFrom(Start)
        ? Start
        : landmark.SelectAndCalulateEntrancePosition();

    void UpdatePlannedPath(Vector3 destination)
    {
        _planningPath.CalculatePath(WithinWorld(destination));
        _worldMap.UpdatePlanningPath(_planningPath);
    }

    /// <summary>Nothing stops a town on a course, and the world would refuse it on the table.</summary>
    static Vector3 WithinWorld(Vector3 point)
    {
        var room = WorldManager.ReturnWorldBounds().Grow(-GameplaySettings.ReturnConstructionRadius());
        return Vector2.Clamp(point.Vector2TopDown(), room.Min, room.Max).Vector3TopDown(0);
    }

    void PlayArrowAudio(float lengthChange)
    {
        Sound(_arrowLongerEvent, lengthChange > 1);
        Sound(_arrowShorterEvent, lengthChange < -1);

        static void Sound(TonalEvent sound, bool plays)
        {
            if (plays) sound.Unpause(start: true);
            else sound.Pause();
        }
    }

    /// <summary>What a click chooses.</summary>
    /// <param name="Point">On the chart.</param>
    /// <param name="Landmark">At it.</param>
    /// <param name="Patch">Floats there.</param>
    readonly record struct Target(Vector3 Point, WorldMapLandmark? Landmark, WorldMapWrackle? Patch = null);
}
