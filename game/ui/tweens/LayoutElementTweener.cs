/*
 * Sets a layout element's sizes between ends fixed beforehand. InitializeProperty takes up one
 * preferred size, Initialize both least sizes; each adds its flag, and UpdateProgress writes only
 * what is flagged. The element must be set before either is called, since both read its present
 * sizes.
 */
namespace WrackleGame;

/// <summary>
/// The room that an element asks of its layout: preferred sizes from code, least sizes between two authored ends.
/// </summary>
public sealed class LayoutElementTweener : ITweenPropertyTweener
{
    [Flags]
    public enum Properties { None = 0, PreferrredWidth = 4, PreferrredHeight = 8, MinWidthAndMinHeight = int.MinValue }

    [Authored] LayoutElement _layoutElement = null!;
    [Authored] RangedFloat _minWidthRange, _minHeightRange;

    Properties _propertiesToTween;
    RangedFloat _minWidth, _minHeight, _preferredWidth, _preferredHeight;
    bool _invert;

    public LayoutElementTweener() { }

    public LayoutElementTweener(LayoutElement element, Properties property, float to)
    {
        SetTarget(element);
        InitializeProperty(property, to);
    }

    public void SetTarget(LayoutElement element) => _layoutElement = element;

    public void InitializeProperty(Properties property, float to)
    {
        if (property == Properties.PreferrredWidth) _preferredWidth = new(_layoutElement.PreferredWidth, to);
        else if (property == Properties.PreferrredHeight) _preferredHeight = new(_layoutElement.PreferredHeight, to);
        else throw new ArgumentException($"{property} can't be tweened on its own");
        _propertiesToTween |= property;
    }

    public void Initialize(bool invert)
    {
        _invert = invert;
        _propertiesToTween |= Properties.MinWidthAndMinHeight;
        _minWidth = Way(_layoutElement.MinWidth, _minWidthRange);
        _minHeight = Way(_layoutElement.MinHeight, _minHeightRange);

        // The present size is where it begins either way: inverted, it stands as the upper end,
        // and UpdateProgress turns the progress round. With a range of 10 to 50 and 30 now, it
        // goes from 30 to 50, or inverted from 30 to 10.
        RangedFloat Way(float now, RangedFloat range) => invert ? new(range.Minimum, now) : new(now, range.Maximum);
    }

    public void UpdateProgress(float progress)
    {
        if (!_layoutElement.Exists()) return;
        // This turns the preferred sizes round as well: after an inverted Initialize they run from
        // their given end back to the size first read.
        if (_invert) progress = 1 - progress;
        if (Tweens(Properties.PreferrredWidth)) _layoutElement.PreferredWidth = _preferredWidth.Evaluate(progress);
        if (Tweens(Properties.PreferrredHeight)) _layoutElement.PreferredHeight = _preferredHeight.Evaluate(progress);
        if (!Tweens(Properties.MinWidthAndMinHeight)) return;
        _layoutElement.MinWidth = _minWidth.Evaluate(progress);
        _layoutElement.MinHeight = _minHeight.Evaluate(progress);
    }

    bool Tweens(Properties property) => (_propertiesToTween & property) != 0;
}
