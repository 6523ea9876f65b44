namespace WrackleGame;

/// <summary>A flat one keeps its depth.</summary>
public sealed class TransformScaleTweener : ITweenPropertyTweener
{
    [Authored] Transform _transform = null!;
    [Authored] Vector3 _to = Vector3.One;
    Vector3 _from, _fromScale, _toScale;

    public TransformScaleTweener() { }

    public TransformScaleTweener(Transform transform, float to, bool is2D = false)
    {
        _transform = transform;
        _from = _fromScale = transform.LocalScale;
        _to = _toScale = new(to, to, is2D ? _from.Z : to);
    }

    public void Initialize(bool invert)
    {
        _fromScale = _transform.LocalScale;
        if (!invert) _from = _fromScale;
        _toScale = invert ? _from : _to;
    }

    public void UpdateProgress(float progress)
    {
        if (_transform.Exists()) _transform.LocalScale = Numbers.Lerp(_fromScale, _toScale, progress);
    }
}
