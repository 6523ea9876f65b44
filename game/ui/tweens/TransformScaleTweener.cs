namespace WrackleGame;

/// <summary>A flat one keeps its depth.</summary>
public sealed class TransformScaleTweener : ITweenPropertyTweener
{
    [Authored] Transform _transform = null!;
    [Authored] Vector3 _to = Vector3.One;
    Vector3? _from;
    Vector3 _fromScale, _toScale;

    public TransformScaleTweener() { }

    public TransformScaleTweener(Transform transform, float to, bool is2D = false)
    {
        _transform = transform;
        _from = _fromScale = transform.LocalScale;
        _to = _toScale = new(to, to, is2D ? _fromScale.Z : to);
    }

    public void Initialize(bool invert)
    {
        _fromScale = _transform.LocalScale;
        // The scale before the first play is the one to return to, however often it was played since.
        _from ??= _fromScale;
        _toScale = invert ? _from.Value : _to;
    }

    public void UpdateProgress(float progress)
    {
        if (_transform.Exists()) _transform.LocalScale = Numbers.Lerp(_fromScale, _toScale, progress);
    }
}
