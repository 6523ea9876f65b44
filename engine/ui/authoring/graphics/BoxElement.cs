/*
 * Gives the object's own image a box style and, where one is authored, an icon; no child is made.
 */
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
