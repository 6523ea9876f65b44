namespace Keel;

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
