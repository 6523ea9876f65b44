/*
 * Overrules the sizes that an object's content asks for. LayoutPass.Measure passes the joined
 * sizes of the other elements through Override, while LayoutGroup uses SaysSize and IgnoresLayout
 * to decide how to treat the child.
 */
namespace Keel;

/// <summary>Says itself what a layout should give; what is below 0 is left to the content.</summary>
public class LayoutElement : UiElement
{
    [Authored] float _minWidth = -1, _minHeight = -1;
    [Authored] float _preferredWidth = -1, _preferredHeight = -1;
    [Authored] float _flexibleWidth = -1, _flexibleHeight = -1;
    [Authored] bool _ignoresLayout;

    public float MinWidth { get => _minWidth; set => Set(ref _minWidth, value); }
    public float MinHeight { get => _minHeight; set => Set(ref _minHeight, value); }
    public float PreferredWidth { get => _preferredWidth; set => Set(ref _preferredWidth, value); }
    public float PreferredHeight { get => _preferredHeight; set => Set(ref _preferredHeight, value); }
    public float FlexibleWidth { get => _flexibleWidth; set => Set(ref _flexibleWidth, value); }
    public float FlexibleHeight { get => _flexibleHeight; set => Set(ref _flexibleHeight, value); }

    /// <summary>Stands where its anchors say, though its parent lays out its children.</summary>
    public bool IgnoresLayout
    {
        get => _ignoresLayout;
        set
        {
            if (_ignoresLayout == value) return;
            _ignoresLayout = value;
            // Switching it on frees the rectangle from what its parent gave; switching it off
            // needs only the mark, as the next pass places it again.
            if (value) RectTransform.Release();
            MarkLayout();
        }
    }

    protected internal override void OnEnabled() => MarkLayout();

    protected internal override void OnDisabled() => MarkLayout();

    internal LayoutSizes Override(LayoutSizes asked, int axis)
    {
        var (min, preferred, flexible) = axis == 0
            ? (_minWidth, _preferredWidth, _flexibleWidth)
            : (_minHeight, _preferredHeight, _flexibleHeight);
        // A preferred size alone also lowers the minimum: content with a minimum of 80 and a
        // preferred size of 50 gives a minimum of 50. Otherwise Measure would raise the preferred
        // size back to 80.
        return new(
            min >= 0 ? min : preferred >= 0 ? MathF.Min(asked.Min, preferred) : asked.Min,
            preferred >= 0 ? preferred : asked.Preferred,
            flexible >= 0 ? flexible : asked.Flexible);
    }

    /// <summary>
    /// A flexible size alone doesn't count, so the child's own size still holds then; 0 does count.
    /// </summary>
    internal bool SaysSize(int axis) =>
        (axis == 0 ? MathF.Max(_minWidth, _preferredWidth) : MathF.Max(_minHeight, _preferredHeight)) >= 0;

    void Set(ref float field, float value)
    {
        // An unchanged value marks nothing and so costs no pass.
        if (field == value) return;
        field = value;
        MarkLayout();
    }
}
