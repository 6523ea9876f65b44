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
    [Authored] SoundEvent? _arrowLongerAudio, _arrowShorterAudio;

    WorldMap _worldMap = null!;
    TonalEvent _arrowLongerEvent = null!, _arrowShorterEvent = null!;

    /// <summary>
    /// With a gamepad the view stays with a town that sails, so a press has no place to choose: it is the one that set sail, made
    /// once too often.
    /// </summary>
    bool RidesAlong => WrackleInputManager.HasCrosshair && _worldMap.Townheart.IsMoving && _worldMap.IsLookingAtTown;

    bool BeginsToTryOut => Cancel.GetButtonDown() && !WrackleInputManager.IsJoystick
        && !WrackleInputManager.IsOneButton(Cancel.ActionId, CtlmapConsts.Action.Grab);

    public override void Activate()
    {
        _worldMap = WorldMapManager.WorldMap!;
        (_arrowLongerEvent, _arrowShorterEvent) = (new(_arrowLongerAudio), new(_arrowShorterAudio));
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        // While the view is taken to a place that the story shows, nobody aims at anything.
        if (_worldMap.IsRevealing || !_worldMap.WorldCameraController.TryReturnPointerPosition(out var pointer, out _)) return;
        var isOnChart = !WrackleInputManager.IsPointerOverUI;
        var place = ReturnPlace(pointer, out var point);
        var isChosen = WrackleInputManager.IsJoystick && IsChosen(place, point);
        _worldMap.SetPressHints(plans: !isChosen && !RidesAlong, sails: isChosen && _worldMap.CanSetSail);
        var isPressed = isOnChart && !RidesAlong && Interact.GetButtonDown();
        if (isChosen && isPressed || isOnChart && Interact.GetButtonDoublePressUp()) _worldMap.SetSail();
        else if (isOnChart && BeginsToTryOut || _worldMap.Goal is { IsTrial: true }) TryOut(pointer);
        else
        {
            Cursor = place is WorldMapLandmark ? _overLandmarkCursor : DefaultCursor;
            if (isPressed) _worldMap.Plan(new(point, ReturnBerth(place, point), place));
        }
    }

    public override bool TryToDeactivate(CursorManager cursor) => false;

    public override void DeactivateImmediately()
    {
        _arrowLongerEvent.Dispose();
        _arrowShorterEvent.Dispose();
        if (_worldMap.Exists())
        {
            _worldMap.Plan(null);
            _worldMap.DisableMovementPath();
        }
        // The tool outlives the town.
        _worldMap = null!;
    }

    void TryOut(Vector3 pointer)
    {
        _worldMap.Plan(Cancel.GetButton() ? new(pointer, WorldMap.WithinWorld(pointer), IsTrial: true) : null);
        var course = _worldMap.PlannedCourse;
        PlayArrowAudio(MathF.Round(course?.LengthDifference ?? 0));
        Cursor = course?.EvaluatedState switch
        {
            MapPath.State.DestinationBlocked => _blockedLandmarkCursor,
            MapPath.State.DestinationOutOfRange => _outOfRangeCursor,
            _ => DefaultCursor,
        };
    }

    /// <summary>
    /// The place that is meant under the pointer. A sign stands for its place, and a piece for what it shows. Elsewhere the water
    /// itself is meant.
    /// </summary>
    /// <param name="point">Of the chart, which a press there chooses.</param>
    WorldMapPointOfInterest? ReturnPlace(Vector3 pointer, out Vector3 point)
    {
        var sign = _worldMap.ReturnPlaceBySign();
        var patch = sign is { } place ? _worldMap.FindPatch(place) : _worldMap.ReturnPatchAt(pointer);
        // Its piece lies further out where the town's would cover it.
        point = patch.Exists() ? patch.Transform.Position.Leveled() : sign ?? pointer;
        var isAtLandmark = sign is null && _worldMap.TryReturnPointedLandmark(out var landmark)
            || _worldMap.TryReturnLandmarkInRadius(
                out landmark, point.Vector2TopDown(), GameplaySettings.ReturnConstructionRadius())
            && !patch.Exists() && landmark.Covers(point);
        return isAtLandmark ? landmark : patch;
    }

    /// <summary>The view has moved to a chosen landmark's middle, so the crosshair is elsewhere on it.</summary>
    bool IsChosen(WorldMapPointOfInterest? place, Vector3 point) => _worldMap.Goal is { } goal && (place is WorldMapLandmark
        ? place == goal.Place
        : Vector3.Distance(point, goal.Point) < SamePlace * _worldMap.WorldCameraController.UnitsPerPixel);

    /// <summary>Where the town would lie at a place.</summary>
    Vector3 ReturnBerth(WorldMapPointOfInterest? place, Vector3 point)
    {
        var goal = place switch
        {
            WorldMapLandmark near when near.IsInReachFrom(_worldMap.Townheart.Position) => near.ReturnEntrancePosition(),
            WorldMapLandmark landmark => landmark.SelectAndCalulateEntrancePosition(),
            _ => point,
        };
        return _worldMap.ReturnNearestRoom(goal, place is WorldMapWrackle patch ? patch.Berth : 0);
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
}
