using System.Collections;

namespace WrackleGame;

/// <summary>A view that a landmark asks for while it tells its story.</summary>
public sealed class CameraControllerCinematicLock
{
    [Authored] Transform? _target;
    [Authored] float _zoomLevel;
    [Authored] CameraController.TargetFocusOrientationType _orientation;
    [Authored] bool _lockCamera;
    [Authored] bool _centerOnTransform;

    bool _isTweening;

    bool TurnsToTarget => _orientation
        is CameraController.TargetFocusOrientationType.LookAtTarget or CameraController.TargetFocusOrientationType.FaceTarget;

    public bool ShouldLock() => _lockCamera || TurnsToTarget;

    public bool ShoudlCenterOnTransform() => _centerOnTransform || TurnsToTarget;

    /// <summary>Ends when the camera has arrived, or at once when it is taken.</summary>
    public IEnumerator LockRoutine()
    {
        if (!_target.Exists() || CameraController.Instance is not { } camera) yield break;
        _isTweening = true;
        if (!(ShouldLock()
            ? camera.CinematicLock(_target, _zoomLevel, _orientation, OnCenterOnTransformCompleted)
            : camera.CenterOnTransform(_target, _zoomLevel, OnCenterOnTransformCompleted)))
            _isTweening = false;
        // A talk that ends meanwhile sends the camera home, and nobody arrives.
        while (_isTweening && camera.Exists() && camera.IsCentering) yield return null;
    }

    public void OnCenterOnTransformCompleted() => _isTweening = false;

    public void Unlock()
    {
        if (_target.Exists() && ShouldLock()) CameraController.Instance?.UnlockCinematicLock(ShoudlCenterOnTransform());
    }
}
