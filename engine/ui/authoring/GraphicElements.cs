namespace Keel;

/// <summary><c>box: paper</c></summary>
[NeedsTransform(typeof(RectTransform))]
sealed class BoxElement : Element
{
    [Authored] BoxStyle _style = null!;
    [Authored] Sprite? _icon;

    public override void Build(SceneObject target)
    {
        var image = Ui.Need<Image>(target);
        (image.Style, image.Sprite) = (_style, _icon);
    }
}

/// <summary><c>icon: hammer teal</c>: a picture, perhaps tinted.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class IconElement : Element
{
    [Authored] Sprite _picture = null!;
    [Authored] Ink? _ink;

    public override void Build(SceneObject target)
    {
        var image = Ui.Need<Image>(target);
        image.Sprite = _picture;
        image.Ink = _ink;
    }
}

/// <summary><c>text: UI_Workshop title MiddleCenter</c>: a text of the game, its style, where it stands in its box.</summary>
[NeedsTransform(typeof(RectTransform))]
class TextElement : Element
{
    [Authored] TermRef _term;
    [Authored(Default = "body")] TextStyle _style = null!;
    [Authored] Align _align = Align.MiddleLeft;
    [Authored] float _minSize;

    public override void Build(SceneObject target) => Make(target, _style, _align, _minSize).Term = _term;

    internal static Label Make(SceneObject target, TextStyle style, Align align, float minSize = 0)
    {
        var label = target.Add<Label>();
        (label.Style, label.Align, label.MinSize) = (style, align, minSize);
        return label;
    }
}

/// <summary><c>value: 128 stock</c>: what code will write; content shows how much room it takes.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class ValueElement : Element
{
    [Authored] string _text = "";
    [Authored(Default = "value")] TextStyle _style = null!;
    [Authored] Align _align = Align.MiddleLeft;

    public override void Build(SceneObject target)
    {
        var label = TextElement.Make(target, _style, _align);
        (label.Text, label.Wraps) = (_text, false);
    }
}

/// <summary><c>bar: 0.86 good</c>: how full something is, and in which style.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class BarElement : Element
{
    [Authored] float _amount;
    [Authored(Default = "good")] BoxStyle _fill = null!;
    [Authored(Default = "trough")] BoxStyle _trough = null!;

    public override void Build(SceneObject target)
    {
        Ui.Need<Image>(target).Style = _trough;
        var fill = Ui.AddPart(target, "Fill");
        fill.Stretch(1);
        var image = fill.SceneObject.Add<Image>();
        (image.Style, image.Fill, image.FillAmount) = (_fill, FillKind.Horizontal, _amount);
    }
}
