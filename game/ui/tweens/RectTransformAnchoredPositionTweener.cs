/*
 * Moves a UI element from the anchored position it had at Initialize towards a target, unclamped,
 * so that a progress of 1.1 lies a tenth of the way beyond.
 */
namespace WrackleGame;

/// <summary>Follows an overshooting curve past its target.</summary>
public sealed class RectTransformAnchoredPositionTweener : IPropertyTweener
{
    RectTransform _rectTransform;
    Vector2 _from, _to;

    /// <summary>
    /// The compiler doesn't look into Initialize, hence the assignment within the argument.
    /// </summary>
    public RectTransformAnchoredPositionTweener(RectTransform rectTransform, Vector2 to) =>
        Initialize(_rectTransform = rectTransform, to);

    public void Initialize(RectTransform rectTransform, Vector2 to) =>
        (_rectTransform, _from, _to) = (rectTransform, rectTransform.AnchoredPosition, to);

    public void UpdateProgress(float progress)
    {
        if (_rectTransform.Exists()) _rectTransform.AnchoredPosition = _from + (_to - _from) * progress;
    }
}
