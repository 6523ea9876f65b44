/*
 * Lets callers set a share and a colour without knowing what draws them; ImageFillField and
 * SliderField pass both straight to their widgets and keep no copy.
 */
namespace WrackleGame;

/// <summary>A share from 0 to 1 in a colour, however it is drawn.</summary>
public abstract class FillField : UiElement
{
    public abstract float Value { get; set; }

    public abstract Color Color { get; set; }
}

public sealed class ImageFillField : FillField
{
    [Authored] Image _image = null!;

    public override float Value { get => _image.FillAmount; set => _image.FillAmount = value; }

    public override Color Color { get => _image.Color; set => _image.Color = value; }
}

public sealed class SliderField : FillField
{
    [Authored] Slider _slider = null!;
    [Authored] Image? _fillImage;

    public override float Value { get => _slider.Value; set => _slider.Value = value; }

    public override Color Color
    {
        // Without a fill image the colour reads as white, and setting it does nothing.
        get => _fillImage.OrNull()?.Color ?? Color.White;
        set
        {
            if (_fillImage.Exists()) _fillImage.Color = value;
        }
    }
}
