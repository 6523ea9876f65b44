/*
 * Shows the authored sprite on the object's own image; with no ink authored, the image's Ink
 * becomes null.
 */
namespace Keel;

/// <summary><c>icon: hammer teal</c>: a picture, perhaps tinted.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class IconElement : Element
{
    [Authored] Sprite _texture = null!;
    [Authored] Ink? _ink;

    public override void Build(SceneObject target)
    {
        var image = Ui.Need<Image>(target);
        image.Sprite = _texture;
        image.Ink = _ink;
    }
}
