/*
 * Lays out a row with a box, a tick inside it and perhaps a label, then hands the row's own image
 * and the tick to the Toggle. The starting state is set last, without notice, once the mark it
 * concerns is in place.
 */
namespace Keel;

/// <summary><c>toggle: UI_Sound</c>: a box with a tick, and what it is for beside it; the whole row takes the click.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class ToggleElement : Element
{
    [Authored] TermRef _term;
    [Authored] bool _isOn;
    [Authored(Default = "slot")] BoxStyle _style = null!;
    [Authored(Default = "row")] BoxStyle _row = null!;
    [Authored(Default = "check")] Sprite _tick = null!;
    [Authored(Default = "good")] Ink _ink = null!;
    [Authored(Default = "label")] TextStyle _text = null!;

    public override Type Control => typeof(Toggle);

    public override void Build(SceneObject target)
    {
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Padding, row.Align) = (10, Padding.All(3), Align.MiddleLeft);
        var ground = Ui.Need<Image>(target);
        ground.Style = _row;
        var box = Ui.AddPart(target, "Box");
        box.Size = new(28);
        box.SceneObject.Add<Image>().Style = _style;
        var tick = Ui.AddPart(box.SceneObject, "Tick");
        // An inset of 4 on each side leaves a tick of 20 in the box of 28.
        tick.Stretch(4);
        var mark = tick.SceneObject.Add<Image>();
        (mark.Sprite, mark.Ink) = (_tick, _ink);
        // Without a term there is no label object at all, so the row holds the box alone.
        if (!_term.IsEmpty) TextElement.Make(Ui.AddPart(target, "Label").SceneObject, _text, Align.MiddleLeft).Term = _term;
        var toggle = Ui.Need<Toggle>(target);
        (toggle.TargetGraphic, toggle.Mark, toggle.JoinsGroupAbove) = (ground, mark, true);
        toggle.SetIsOnWithoutNotify(_isOn);
    }
}
