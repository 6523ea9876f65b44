namespace Keel;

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
