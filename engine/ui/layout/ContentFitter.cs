/*
 * Sizes a rectangle to its own content, one axis at a time: a change marks the layout, and
 * LayoutPass then calls Fit before the elements are arranged.
 */
namespace Keel;

public enum Fit { None, Min, Preferred }

/// <summary>Makes its rectangle as large as the content asks for.</summary>
public class ContentFitter : UiElement
{
    [Authored] Fit _width, _height;
    [Authored] float _maxWidth;

    public Fit Width { get => _width; set { _width = value; MarkLayout(); } }

    public Fit Height { get => _height; set { _height = value; MarkLayout(); } }

    /// <summary>Above zero it grows no wider: its texts break their lines.</summary>
    public float MaxWidth { get => _maxWidth; set { _maxWidth = value; MarkLayout(); } }

    protected internal override void OnEnabled() => MarkLayout();

    protected internal override void OnDisabled()
    {
        RectTransform.Release();
        MarkLayout();
    }

    internal bool Fits(int axis) => (axis == 0 ? _width : _height) != Keel.Fit.None;

    internal void Fit(int axis)
    {
        var fit = axis == 0 ? _width : _height;
        if (fit == Keel.Fit.None) return;
        var asked = RectTransform.AskedSize(axis);
        var size = fit == Keel.Fit.Min ? asked.Min : asked.Preferred;
        // The cap holds for the width alone: with a MaxWidth of 200, an asked 260 becomes 200 and
        // 120 stays 120.
        RectTransform.GiveSize(axis, axis == 0 && _maxWidth > 0 ? MathF.Min(size, _maxWidth) : size);
    }
}
