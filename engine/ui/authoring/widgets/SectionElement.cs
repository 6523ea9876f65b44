/*
 * Makes a row of two parts, a label with the section's term and a thin line that takes the width
 * the label leaves.
 */
namespace Keel;

/// <summary><c>section: UI_Workers</c>: a heading with a line to the edge.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class SectionElement : Element
{
    [Authored] TermRef _term;
    [Authored(Default = "section")] TextStyle _style = null!;
    [Authored(Default = "line")] BoxStyle _line = null!;

    public override void Build(SceneObject target)
    {
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Align) = (10, Align.MiddleLeft);
        TextElement.Make(Ui.AddPart(target, "Label").SceneObject, _style, Align.MiddleLeft).Term = _term;
        var line = Ui.AddPart(target, "Line");
        // Only the thickness counts here: the width of 0 is a start, and the flexible width below
        // stretches it.
        line.SizeDelta = new(0, 1.5f);
        line.SceneObject.Add<Image>().Style = _line;
        line.SceneObject.Add<LayoutElement>().FlexibleWidth = 1;
    }
}
