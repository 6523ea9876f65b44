/*
 * Applies the progress of a tween to single properties of UI and scene things, from position and
 * scale to alpha and fill. The start is read from the thing when a tweener is made or initialised,
 * and UpdateProgress writes the mix of start and target, so repeated steps don't add up.
 * Tweener.TweenRoutine calls it frame after frame, the last time with 1. A thing that is gone by
 * then is passed over.
 */
namespace WrackleGame;

/// <summary>Knows one property of one thing and sets it for a progress from 0, where it began, to 1, where it goes.</summary>
public interface IPropertyTweener
{
    void UpdateProgress(float progress);
}

/// <summary>One that an authored <see cref="Tween"/> plays, forwards and back.</summary>
public interface ITweenPropertyTweener : IPropertyTweener
{
    void Initialize(bool invert);
}

/// <summary>Follows an overshooting curve past its target.</summary>
public sealed class RectTransformAnchoredPositionTweener : IPropertyTweener
{
    RectTransform _rectTransform;
    Vector2 _from, _to;

    public RectTransformAnchoredPositionTweener(RectTransform rectTransform, Vector2 to) => Initialize(_rectTransform = rectTransform, to);

    /// <summary>
    /// Takes the present position as the start, so one instance can be sent to a new target midway
    /// without a jump.
    /// </summary>
    public void Initialize(RectTransform rectTransform, Vector2 to) =>
        (_rectTransform, _from, _to) = (rectTransform, rectTransform.AnchoredPosition, to);

    public void UpdateProgress(float progress)
    {
        // Not clamped: from 10 to 20, a progress of 1.1 gives 21.
        if (_rectTransform.Exists()) _rectTransform.AnchoredPosition = _from + (_to - _from) * progress;
    }
}

public sealed class TransformPositionTweener : IPropertyTweener
{
    [Authored] Transform _transform = null!;
    [Authored] Easing _easing = Easing.SineInOut;
    [Authored] float _duration = 1;
    Vector3 _from, _to;

    public Easing Easing => _easing;
    public float Duration => _duration;

    /// <summary>
    /// Has to come before the first step: until then both ends are zero, and the transform would
    /// jump to the origin.
    /// </summary>
    public void Initialize(Vector3 to) => (_from, _to) = (_transform.Position, to);

    public void UpdateProgress(float progress)
    {
        if (_transform.Exists()) _transform.Position = Numbers.Lerp(_from, _to, progress);
    }
}

/// <summary>Follows an overshooting curve past its target.</summary>
public sealed class TransformLocalPositionTweener(Transform transform, Vector3 to) : IPropertyTweener
{
    readonly Vector3 _from = transform.LocalPosition;

    public void UpdateProgress(float progress)
    {
        if (transform.Exists()) transform.LocalPosition = _from + (to - _from) * progress;
    }
}

/// <summary>Turns about one axis, the short way from angles above 180.</summary>
public sealed class TransformLocalEulerAnglesTweener(Transform transform, float to, Axes axis) : IPropertyTweener
{
    readonly int _part = axis switch { Axes.Y => 1, Axes.Z => 2, _ => 0 };
    /// <summary>
    /// The switch stands here again because a field initialiser can't read _part.
    /// </summary>
    readonly float _from = Start(transform.LocalRotation.Euler()[axis switch { Axes.Y => 1, Axes.Z => 2, _ => 0 }]);

    /// <summary>
    /// 350 becomes -10, so a turn to 0 covers 10 degrees and not 350. The target is used as given.
    /// </summary>
    static float Start(float angle) => angle > 180 ? angle - 360 : angle;

    public void UpdateProgress(float progress)
    {
        if (!transform.Exists()) return;
        // The other two angles are read anew at each step, so only the chosen one is driven from
        // here.
        var angles = transform.LocalRotation.Euler();
        angles[_part] = Numbers.Lerp(_from, to, progress);
        transform.LocalRotation = Angles.FromEuler(angles);
    }
}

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

    /// <summary>
    /// Either way starts at the scale of the moment, so turning round midway doesn't jump.
    /// </summary>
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

public sealed class ImageAlphaTweener(Graphic image, float to) : IPropertyTweener
{
    float _from = image.Color.A;
    float _to = to;

    /// <summary>
    /// Starts again from the alpha shown now, so the same tweener can serve for the next fade.
    /// </summary>
    public void Update(float to) => (_from, _to) = (image.Color.A, to);

    public void UpdateProgress(float progress)
    {
        if (image.Exists()) image.Color = image.Color with { A = Numbers.Lerp(_from, _to, progress) };
    }
}

public sealed class ImageFillAmountTweener(Image image, float to) : IPropertyTweener
{
    float _from = image.FillAmount;
    float _to = to;

    public void Update(float to) => (_from, _to) = (image.FillAmount, to);

    public void UpdateProgress(float progress)
    {
        if (image.Exists()) image.FillAmount = Numbers.Lerp(_from, _to, progress);
    }
}

/// <summary>The preferred height of an element in a list that opens and closes.</summary>
public sealed class LayoutElementTweener(LayoutElement element, float to) : IPropertyTweener
{
    /// <summary>
    /// The preferred height as it is set, not the height on the screen; AccordionElement.Move
    /// therefore writes the present height there first.
    /// </summary>
    readonly float _from = element.PreferredHeight;

    public void UpdateProgress(float progress)
    {
        if (element.Exists()) element.PreferredHeight = Numbers.Lerp(_from, to, progress);
    }
}
