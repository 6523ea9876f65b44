using System.Collections;

namespace WrackleGame;

/// <summary>Flights of the camera to a new place, and views that a story holds.</summary>
public sealed partial class CameraController
{
    /// <summary>From where a story shows its scene.</summary>
    public enum TargetFocusOrientationType { LookAtTarget = 0, FaceTarget = 1, TargetRotation = 31, CameraRotation = 32 }

    const float CenteringDuration = 1;

    [Authored] Curve _cameraPanCurve = Curve.EaseInOut(0, 0, 1, 1);

    Routine? _centerOnTransformRoutine;
    Quaternion _turnBeforeLock;
    bool _isCinematicLocked;

    /// <summary>Where the camera belongs while it isn't flying.</summary>
    Transform Seat => _zoomTransform.OrNull() ?? _swivel;

    public bool IsCentering => _centerOnTransformRoutine is { IsDone: false };

    /// <summary>
    /// Moves the view and never turns it. False while another flight or a story has the camera: the callback will not come then.
    /// </summary>
    public bool CenterOnTransform(Transform target, float targetZoomLevel, Action? onCompletedCallback = null)
    {
        if (IsCentering || _isCinematicLocked) return false;
        Fly(() => Lock(target, targetZoomLevel), () =>
        {
            // Meanwhile something else may have been followed.
            if (_lockedTransform == target) Unlock();
            onCompletedCallback?.Invoke();
        });
        return true;
    }

    /// <summary>Holds a view until the dialogue ends. False, and nothing happens, while the camera is taken.</summary>
    public bool CinematicLock(
        Transform target, float targetZoomLevel, TargetFocusOrientationType orientationType, Action? completedCallback = null)
    {
        if (IsCentering || _isCinematicLocked) return false;
        _turnBeforeLock = Transform.Rotation;
        Fly(() =>
        {
            Transform.Rotation = orientationType switch
            {
                TargetFocusOrientationType.LookAtTarget => Angles.LookRotation((target.Position - Transform.Position).Leveled()),
                TargetFocusOrientationType.FaceTarget => Angles.LookRotation(-target.Forward.Leveled()),
                TargetFocusOrientationType.TargetRotation => target.Rotation,
                _ => Transform.Rotation,
            };
            Lock(target, targetZoomLevel);
        }, completedCallback);
        UIManager.AddFlagsProvider(this);
        _isCinematicLocked = true;
        _zoomController.SetIsCinematicLocked(true);
        GameEventDispatcher.AddListener(GameEventType.DialogueEnded, OnDialogueEnded);
        return true;
    }

    /// <param name="centerOnTransform">Flies back to how the player saw the town, and only then lets go.</param>
    public void UnlockCinematicLock(bool centerOnTransform)
    {
        if (!_isCinematicLocked) return;
        if (!centerOnTransform || _preset is null) EndCinematicLock();
        else Fly(() =>
        {
            (Transform.Position, Transform.Rotation) = (Transform.Position.Leveled(), _turnBeforeLock);
            _zoomController.SetZoom(_preset.ZoomLevel, overwriteDesiredZoom: true);
        }, EndCinematicLock);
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

    /// <summary>The rig is there at once, and the camera alone flies after it.</summary>
    void Fly(Action placeRig, Action? arrived)
    {
        _centerOnTransformRoutine?.Stop();
        _camera!.Transform.SetParent(null);
        placeRig();
        _centerOnTransformRoutine = StartRoutine(Centering(arrived));
    }

    IEnumerator Centering(Action? arrived)
    {
        var (camera, seat) = (_camera!.Transform, Seat);
        var (startPosition, startRotation) = (camera.Position, camera.Rotation);
        var duration = startPosition.Near(seat.Position) && startRotation.Near(seat.Rotation) ? 0 : CenteringDuration;
        for (var elapsed = 0f; elapsed < duration;)
        {
            elapsed = MathF.Min(elapsed + Clock.UnscaledDelta, duration);
            var progress = elapsed / duration;
            camera.Position = Numbers.Lerp(startPosition, seat.Position, _cameraPanCurve.Evaluate(progress));
            camera.Rotation = Quaternion.Lerp(startRotation, seat.Rotation, progress);
            yield return null;
        }
        camera.SetParent(seat);
        camera.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        _centerOnTransformRoutine = null;
        arrived?.Invoke();
    }
}
