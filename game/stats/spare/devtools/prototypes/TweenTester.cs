namespace WrackleGame;

/// <summary>Stands on the arc of a throw, as far along as a slider says.</summary>
public sealed class TweenTester : Component
{
    [Authored] Vector3 _startPosition, _targetPosition = Vector3.UnitZ;
    [Authored] float _radius = 1;
    [Authored] Slider _progress = null!;

    protected override void OnFrame() =>
        Transform.Position = AnimationTween.SphericalPositionLerp(_startPosition, _targetPosition, _progress.Value, _radius);
}
