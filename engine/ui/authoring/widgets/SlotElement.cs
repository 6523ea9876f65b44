/*
 * Shows the item on the object's own image and writes its amount in a label laid over the whole
 * slot, then suggests a size of 54 by 54.
 */
namespace Keel;

/// <summary><c>slot: planks 14</c>: a place for an item, with its amount in the corner.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class SlotElement : Element
{
    [Authored] Sprite? _icon;
    [Authored] string _count = "";
    [Authored(Default = "slot")] BoxStyle _style = null!;
    [Authored(Default = "count")] TextStyle _text = null!;

    public override void Build(SceneObject target)
    {
        var box = Ui.Need<Image>(target);
        (box.Style, box.Sprite) = (_style, _icon);
        var label = TextElement.Make(Ui.AddPart(target, "Count").SceneObject, _text, Align.LowerRight);
        label.RectTransform.Stretch();
        // Keeps the amount 5 away from the right edge, while the label still covers the slot's
        // full height.
        label.RectTransform.SetOffsets(new(0, 0), new(-5, 0));
        (label.Text, label.Wraps) = (_count, false);
        Ui.SuggestSize(target, 54, 54);
    }
}
