/*
 * Moves an authored transform from where it stands at Initialize to a target; easing and duration
 * are only held here for whoever starts the tween.
 */
namespace WrackleGame;

public sealed class TransformPositionTweener : IPropertyTweener
{
    [Authored] Transform _transform = null!;
    [Authored] Easing _easing = Easing.SineInOut;
    [Authored] float _duration = 1;
    Vector3 _from, _to;

    public Easing Easing => _easing;
    public float Duration => _duration;

    public void Initialize(Vector3 to) => (_from, _to) = (_transform.Position, to);

    public void UpdateProgress(float progress)
    {
        if (_transform.Exists()) _transform.Position = Numbers.Lerp(_from, _to, progress);
    }
}
