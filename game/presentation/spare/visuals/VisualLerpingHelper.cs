namespace WrackleGame;

/// <summary>Moves, turns and sizes its object by a progress: the water in a tank, a growing heap.</summary>
public sealed class VisualLerpingHelper : Component
{
    [Authored] bool _hideWhenZero = true;
    [Authored] Vector3 _startPosition, _startRotation, _startScale = Vector3.One;
    [Authored] Vector3 _targetPosition = Vector3.One, _targettRotation = Vector3.One, _targetScale = Vector3.One;

    public void SetProgress(float progress)
    {
        SceneObject.SetActive(progress != 0 || !_hideWhenZero);
        if (!SceneObject.ActiveSelf) return;
        Transform.LocalPosition = Numbers.Lerp(_startPosition, _targetPosition, progress);
        Transform.LocalRotation = Angles.FromEuler(Numbers.Lerp(_startRotation, _targettRotation, progress));
        Transform.LocalScale = Numbers.Lerp(_startScale, _targetScale, progress);
    }

    public void Reset() => SetProgress(0);
}
