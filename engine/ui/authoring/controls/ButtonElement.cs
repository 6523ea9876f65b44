/*
 * Builds a button in one of two shapes, chosen by whether there is a term: a box that draws the
 * icon itself, or a centred row of children made by Fill.
 */
namespace Keel;

/// <summary><c>button: UI_Quit</c>: a text, an icon or both. As wide as they need unless it says a size.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class ButtonElement : Element
{
    [Authored] TermRef _term;
    [Authored(Default = "button")] BoxStyle _style = null!;
    [Authored] Sprite? _icon;
    [Authored(Default = "button")] TextStyle _text = null!;

    public override Type Control => typeof(Button);

    public override void Build(SceneObject target)
    {
        var box = Ui.Need<Image>(target);
        box.Style = _style;
        if (_term.IsEmpty) box.Sprite = _icon;
        else Fill(target);
        Ui.Need<Button>(target);
    }

    void Fill(SceneObject target)
    {
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Padding, row.Align) = (8, new(18, 18, 9, 10), Align.MiddleCenter);
        // Icon is added before Label, so it stands to the left. It adds 34 to the row, 26 for
        // itself and 8 for the gap.
        if (_icon is not null)
        {
            var icon = Ui.AddPart(target, "Icon");
            icon.Size = new(26);
            icon.SceneObject.Add<Image>().Sprite = _icon;
        }
        TextElement.Make(Ui.AddPart(target, "Label").SceneObject, _text, Align.MiddleCenter).Term = _term;
    }
}
