namespace WrackleGame;

/// <summary>A mark that stands so far along its parent, from left to right.</summary>
public sealed class NeedleField : FillField
{
    [Authored] Image _image = null!;

    public override float Value
    {
        get => RectTransform.AnchorMin.X;
        set => RectTransform.AnchorMin = RectTransform.AnchorMax = RectTransform.AnchorMin with { X = value.Clamp01() };
    }

    public override Color Color { get => _image.Color; set => _image.Color = value; }
}
