using System.Collections;

namespace WrackleGame;

// The three ways to sail: steered by keys, drawn after the pointer, or along a planned course. Only one runs at a time.
public sealed partial class WorldMap
{
    [Authored] float _movementSpeed = 50, _rotationSpeed = 50;
    [Authored] bool _zoomCloseToLandmarks = true;
    [Authored] float _landmarkZoomRadius = 250, _landmarkZoomSmoothness = 0.65f;
    [Authored] TermRef _heldByTalk, _beingShown;

    readonly List<object> _movementBlockers = [];
    Routine? _movementCoroutine;
    bool _movementWithKeys, _mouseMovementTargetActive;

    /// <summary>The end of the course that is being sailed.</summary>
    public Vector3? BoundFor { get; private set; }

    public bool IsTownMovementBlocked => _movementBlockers.Count > 0;

    /// <summary>What holds the town: somebody talks, or else a place is being shown.</summary>
    public TermRef HoldReason => _movementBlockers.Exists(blocker => blocker is DialoguePanel) ? _heldByTalk
        : IsRevealing ? _beingShown
        : default;

    public float MovementSpeed => EnergyDevTools.ApplyMovementSpeed(_movementSpeed) * _engine.ReturnMovementSpeed();
    public float RotationSpeed => EnergyDevTools.ApplyMovementSpeed(_rotationSpeed) * _engine.ReturnMovementSpeed();

    /// <summary>Holds the town until the blocker is removed. A course that is being sailed goes on.</summary>
    public void AddMovementBlocker(object blocker)
    {
        if (!_movementBlockers.AddUnique(blocker)) return;
        ClearMouseMovementTarget();
        EndKeyMovement();
    }

    public void RemoveMovementBlocker(object blocker) => _movementBlockers.Remove(blocker);

    public void SetMouseMovementTarget(Vector3 target, MouseMovementCursorProperties.Gear gear)
    {
        if (IsTownMovementBlocked) return;
        ForgetMoves();
        _mouseMovementTargetActive = true;
        _townheartPhysics.SetMouseMovementTargetAndDirection(target, gear);
        StartMove();
    }

    public void ClearMouseMovementTarget()
    {
        if (!_mouseMovementTargetActive) return;
        _mouseMovementTargetActive = false;
        _townheartPhysics.StopMouseMovement();
        EndMove();
    }

    public void StopAllMovement()
    {
        ForgetMoves();
        ClearMouseMovementTarget();
        EndMove();
    }

    public void MoveTo(MapPath path)
    {
        if (path.EvaluatedState != MapPath.State.Ok || path.Length == 0 || IsTownMovementBlocked) return;
        ForgetMoves();
        Plan(null);
        SetMovementPath(path);
        BoundFor = path.ReturnLerpedPosition(1).Vector3TopDown(0);
        CenterOnTownheart();
        _movementCoroutine = StartRoutine(MoveAlong(path));
    }

    void StartKeyMovement()
    {
        if (_movementWithKeys) return;
        ForgetMoves();
        // The helm takes the place of the plan, which might lead back by now.
        Plan(null);
        _movementWithKeys = true;
        // Nobody steers what he doesn't see.
        if (!IsTownOnScreen) CenterOnTownheart();
        StartMove();
    }

    void EndKeyMovement()
    {
        if (_movementWithKeys) EndMove();
        _movementWithKeys = false;
    }

    /// <summary>Ends a move without saying so: another kind takes over.</summary>
    void ForgetMoves()
    {
        _movementCoroutine?.Stop();
        (_movementCoroutine, _movementWithKeys, BoundFor) = (null, false, null);
        DisableMovementPath();
    }

    void StartMove()
    {
        if (_townheart.IsMoving) return;
        _townheart.OnStartMove();
        MovementEvent.DispatchStartedMoving();
    }

    void EndMove()
    {
        if (!_townheart.IsMoving) return;
        _townheart.OnEndMove();
        MovementEvent.DispatchStoppedMoving();
    }

    IEnumerator MoveAlong(MapPath path)
    {
        StartMove();
        var heading = Angles.LookRotation(path.ReturnPosition(1).Vector3TopDown(0) - _townheart.Position);
        while (Angles.Between(_townheart.Transform.Rotation, heading) > 0.01f)
        {
            _townheart.Teleport(
                _townheart.Position, Angles.TurnTowards(_townheart.Transform.Rotation, heading, ReturnCourseTurn()));
            yield return null;
        }
        var known = Obstacles.Count;
        for (var goesOn = true; goesOn;)
        {
            // A landmark that comes out of the fog ahead is sailed round like the others.
            if (Obstacles.Skip(known).Any(path.IsCrossedBy)) path.CalculatePath(path.Destination);
            known = Obstacles.Count;
            goesOn = path.ReturnNextPosition(MovementSpeed * GameSpeedManager.PausableUnscaledDeltaTime, out var position);
            var step = position - _townheart.Position;
            // Far out in the world a very short step has no direction to speak of.
            if (step.Length() > 0.2f) heading = Angles.LookRotation(step);
            Pay(step.Length());
            _townheart.Teleport(position, Angles.TurnTowards(_townheart.Transform.Rotation, heading, ReturnCourseTurn()));
            _movementPath.SetPathPositions(path, path.Progress);
            if (_zoomCloseToLandmarks) ZoomNearLandmarks(position);
            yield return null;
        }
        AudioManager.Play(Audio.MapArriveSound);
        StopAllMovement();
    }

    /// <summary>How far a town on a course turns in this frame, in degrees.</summary>
    float ReturnCourseTurn() => RotationSpeed * GameSpeedManager.PausableUnscaledDeltaTime;

    /// <summary>Takes the view nearer beside a landmark. It only ever closes in.</summary>
    void ZoomNearLandmarks(Vector3 position)
    {
        var zoom = _worldCameraController.ZoomController;
        if (zoom.IsPlayerZooming || ReturnClosestWorldmapLandmark(position).OrNull() is not { } landmark) return;
        var distance = Vector3.Distance(landmark.ReturnClosestPolygonPosition(position), position);
        if (distance >= _landmarkZoomRadius) return;
        var share = Numbers.InverseLerp(GameplaySettings.ReturnConstructionRadius(), _landmarkZoomRadius, distance).Clamp01();
        // Never level 0, which would close the chart.
        var level = share * 0.99f + 0.01f;
        if (zoom.CurrentZoomLevel > level) zoom.SetDesiredZoom(level, _landmarkZoomSmoothness);
    }
}
