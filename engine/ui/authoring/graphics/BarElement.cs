/*
 * Paints the trough on the object's own image and lays a second image over it, inset by 1, whose
 * horizontal fill is the authored amount, so 0.86 shows 86 percent.
 */
namespace Keel;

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
