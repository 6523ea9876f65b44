using System.Collections;

namespace WrackleGame;

/// <summary>Flights of the camera to a new place, and views that a story holds.</summary>
public sealed partial class CameraController
{
    public enum TargetFocusOrientationType
    {
        LookAtTarget = 0, FaceTarget = 1, FollowTarget = 2, TargetRotation = 31, CameraRotation = 32,
    }

    const float CenteringDuration = 1;

    [Authored] Curve _cameraPanCurve = Curve.EaseInOut(0, 0, 1, 1);

    Routine? _centerOnTransformRoutine;
    /// <summary>How the player saw the town before he flew off, and the view that his last flight gave him.</summary>
    (View Home, View There)? _flight;
    bool _isCinematicLocked;

    /// <summary>Where the camera belongs while it isn't flying.</summary>
    Transform Seat => _zoomTransform.OrNull() ?? _swivel;

    View CurrentView => new(Transform.Rotation, DesiredZoomLevel);

    /// <summary>As before the flights. A turn or a zoom that the player has changed since stays his.</summary>
    View ViewAtHome => _flight is not { Home: var home, There: var there } ? CurrentView : new(
        there.Turn.Near(Transform.Rotation) ? home.Turn : Transform.Rotation,
        there.Zoom.Near(DesiredZoomLevel) ? home.Zoom : DesiredZoomLevel);

    public bool IsCentering => _centerOnTransformRoutine is { IsDone: false };

    /// <summary>False while another flight or a story has the camera: the callback will not come then.</summary>
    public bool CenterOnTransform(
        Transform target, float targetZoomLevel, TargetFocusOrientationType orientationType, Action? onCompletedCallback = null)
    {
        if (IsCentering || _isCinematicLocked) return false;
        FlyOff(() => StartCentering(
            target.Position, target.Forward, target.Rotation, targetZoomLevel, orientationType, onCompletedCallback));
        return true;
    }

    /// <param name="leastZoomLevel">Far enough away for all of it to be seen.</param>
    public bool FocusMobileTutorialLandmark(Vector3 position, float leastZoomLevel)
    {
        if (IsCentering || _isCinematicLocked) return false;
        var zoomLevel = MathF.Max(leastZoomLevel, _preset?.ZoomLevel ?? CurrentZoomLevel);
        FlyOff(() => StartCentering(position, default, default, zoomLevel, TargetFocusOrientationType.CameraRotation, null));
        return true;
    }

    /// <summary>Holds a view until the dialogue ends. False, and nothing happens, while the camera is taken.</summary>
    public bool CinematicLock(
        Transform target, float targetZoomLevel, TargetFocusOrientationType orientationType, Action? completedCallback = null)
    {
        if (!CenterOnTransform(target, targetZoomLevel, orientationType, completedCallback)) return false;
        Lock(target, targetZoomLevel);
        UIManager.AddFlagsProvider(this);
        _isCinematicLocked = true;
        _zoomController.SetIsCinematicLocked(true);
        GameEventDispatcher.AddListener(GameEventType.DialogueEnded, OnDialogueEnded);
        return true;
    }

    public void UnlockCinematicLock(bool centerOnTransform)
    {
        if (!_isCinematicLocked) return;
        if (!centerOnTransform || _preset is null) EndCinematicLock();
        else
        {
            _centerOnTransformRoutine?.Stop();
            StartCentering(Transform.Position.Leveled(), _preset.Rotation, default, _preset.ZoomLevel,
                TargetFocusOrientationType.FollowTarget, EndCinematicLock);
        }
    }

    /// <summary>Every flight goes through here, so that the way home brings back the view from before the first.</summary>
    void FlyOff(Action fly)
    {
        var home = ViewAtHome;
        fly();
        _flight = (home, CurrentView);
    }

    void FlyHome()
    {
        var (turn, zoom) = ViewAtHome;
        if (_flight is null) GlideToTownheart();
        else StartCentering(
            Construction.TownheartPosition, default, turn, zoom, TargetFocusOrientationType.TargetRotation, null);
        BackOffFromRoofs();
        _flight = null;
    }

    void EndCinematicLock()
    {
        GameEventDispatcher.RemoveListener(GameEventType.DialogueEnded, OnDialogueEnded);
        UIManager.RemoveFlagsProvider(this);
        _isCinematicLocked = false;
        _zoomController.SetIsCinematicLocked(false);
        Unlock();
    }

    void OnDialogueEnded(GameEvent? gameEvent)
    {
        if (gameEvent is not DialogueGameEvent { IsToBeContinued: false }) return;
        GameEventDispatcher.RemoveListener(GameEventType.DialogueEnded, OnDialogueEnded);
        UnlockCinematicLock(centerOnTransform: true);
    }

    void StartCentering(
        Vector3 position, Vector3 forward, Quaternion rotation, float zoomLevel,
        TargetFocusOrientationType orientationType, Action? callback)
    {
        Unlock();
        StopCoasting();
        var turn = orientationType switch
        {
            TargetFocusOrientationType.LookAtTarget => Angles.LookRotation(position - Transform.Position),
            TargetFocusOrientationType.FaceTarget => Angles.LookRotation(-forward.Leveled()),
            TargetFocusOrientationType.FollowTarget => Angles.FromEuler(forward),
            TargetFocusOrientationType.TargetRotation => rotation,
            _ => Transform.Rotation,
        };
        // A flight that was broken off left the camera on its way, though the rig has arrived.
        var isThere = _camera!.Transform.Parent == Seat && (Transform.Position - WayAside).Near(position)
            && Transform.Rotation.Near(turn) && CurrentZoomLevel == zoomLevel;
        (_visitedPlace, _aside) = (position, WantedAside);
        if (isThere) callback?.Invoke();
        else _centerOnTransformRoutine = StartRoutine(Centering(position, turn, zoomLevel, callback));
    }

    /// <summary>The rig jumps, and the camera alone flies after it.</summary>
    IEnumerator Centering(Vector3 position, Quaternion turn, float zoomLevel, Action? callback)
    {
        var camera = _camera!.Transform;
        var seat = Seat;
        camera.SetParent(null);
        var (startPosition, startRotation) = (camera.Position, camera.Rotation);
        Transform.Position = position;
        Transform.Rotation = turn;
        _zoomController.SetZoom(zoomLevel, overwriteDesiredZoom: true);
        for (var elapsed = 0f; elapsed < CenteringDuration;)
        {
            elapsed = MathF.Min(elapsed + Clock.UnscaledDelta, CenteringDuration);
            var progress = elapsed / CenteringDuration;
            camera.Position = Numbers.Lerp(startPosition, seat.Position, _cameraPanCurve.Evaluate(progress));
            camera.Rotation = Quaternion.Lerp(startRotation, seat.Rotation, progress);
            yield return null;
        }
        camera.SetParent(seat);
        camera.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        _centerOnTransformRoutine = null;
        callback?.Invoke();
    }

    readonly record struct View(Quaternion Turn, float Zoom);
}
