using System.Collections;

namespace WrackleGame;

/// <summary>
/// A sign in the world that is equally large on the screen from near and far, and leaves when it is too far away to matter.
/// </summary>
public class WorldInteractable : OverlayBehaviour
{
    /// <summary>On both sides of the distance: else it would flicker there.</summary>
    const float ClipBand = 2;
    const float AppearTime = 0.3f, DisappearTime = 0.2f;

    [Authored] bool _scaleToCamera = true;
    [Authored] float _height = 38;
    [Authored] bool _clip = true;
    [Authored] float _clipDistance = 50;

    Routine? _runningTween;

    static Camera? TargetCamera => CameraController.MainCamera;

    public void ScaleToCamera()
    {
        if (ReturnScaleOnScreen() is { } scale) Transform.LocalScale = new(scale);
    }

    public void FaceCamera()
    {
        if (!TargetCamera.Exists()) return;
        if (_clip && _runningTween is not { IsDone: false })
        {
            var distance = Vector3.Distance(Transform.Position, TargetCamera.Transform.Position);
            if (distance > _clipDistance + ClipBand && SceneObject.ActiveInHierarchy)
            {
                _runningTween = Tweener.Instance.StartRoutine(DisappearCoroutine());
                return;
            }
            // What an overlay hides stays hidden.
            if (distance < _clipDistance - ClipBand && !SceneObject.ActiveInHierarchy && HasActiveOverlay())
            {
                SceneObject.SetActive(true);
                _runningTween = Tweener.Instance.StartRoutine(AppearCoroutine());
            }
        }
        Transform.Rotation = TargetCamera.Transform.Rotation;
    }

    // It grows to the size that it will keep: after a jump of the camera, a whole metre would fill the screen.
    public IEnumerator AppearCoroutine() => Tweener.TweenRoutine(AppearTime, Easing.SineOut, true,
        new TransformScaleTweener(Transform, ReturnScaleOnScreen() ?? 1, is2D: true));

    public IEnumerator DisappearCoroutine()
    {
        yield return Tweener.TweenRoutine(DisappearTime, Easing.SineIn, true,
            new TransformScaleTweener(Transform, 0, is2D: true));
        if (this.Exists()) SceneObject.SetActive(false);
    }

    float? ReturnScaleOnScreen()
    {
        if (!_scaleToCamera || !TargetCamera.Exists()) return null;
        var place = TargetCamera.WorldToScreen(Transform.Position);
        // Behind the camera it has no place on the screen: it would grow round the camera and catch the pointer everywhere.
        if (place.Z <= 0) return null;
        return Vector3.Distance(Transform.Position, TargetCamera.ScreenToWorld(place + new Vector3(0, _height, 0)));
    }
}
