namespace Keel;

/// <summary><c>count: planks 128 stock</c>: a picture with a number beside it.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class CountElement : Element
{
    [Authored] Sprite? _icon;
    [Authored] string _text = "";
    [Authored(Default = "value")] TextStyle _style = null!;
    [Authored] float _iconSize;
    [Authored] Ink? _ink;

    public override void Build(SceneObject target)
    {
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Align) = (5, Align.MiddleLeft);
        var icon = Ui.AddPart(target, "Icon");
        // The style's size isn't known while content is being read.
        icon.SizeDelta = new(_iconSize > 0 ? _iconSize : 32);
        var image = icon.SceneObject.Add<Image>();
        (image.Sprite, image.Ink) = (_icon, _ink);
        var label = TextElement.Make(Ui.AddPart(target, "Count").SceneObject, _style, Align.MiddleLeft);
        (label.Text, label.Wraps) = (_text, false);
    }
}
