using System.Numerics;

namespace WrackleGame;

/// <summary>A picture on the guide's paper. Flat signs are white, so they are drawn in ink, and a little smaller.</summary>
public sealed class GuidePicture : UiElement
{
    [Authored] Image _image = null!;
    [Authored] Image? _imageBackground;
    [Authored(Default = "soft_ink")] Ink _signInk = null!;
    [Authored] float _signScale = 0.62f;

    public void Show(Sprite? sprite)
    {
        var isSign = sprite is GlyphIcon;
        (_image.Sprite, _image.Color) = (sprite, isSign ? _signInk.Color : Color.White);
        _image.Transform.LocalScale = new(isSign ? _signScale : 1);
    }

    /// <summary>A colour that is left at its default means no tint.</summary>
    public void ShowBackground(Sprite? sprite, Color color)
    {
        if (!_imageBackground.Exists()) return;
        _imageBackground.Enabled = sprite is not null;
        (_imageBackground.Sprite, _imageBackground.Color) = (sprite, color == default ? Color.White : color);
    }

    public void Resize(Vector2 size)
    {
        var layout = Get<LayoutElement>()!;
        (layout.MinWidth, layout.PreferredWidth, layout.MinHeight, layout.PreferredHeight) = (size.X, size.X, size.Y, size.Y);
    }
}
