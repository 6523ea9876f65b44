/*
 * Builds a text field: a box, a masked view inside it, and two labels over each other in that
 * view, one for the hint and one for the typed text, both handed to the InputField.
 */
namespace Keel;

/// <summary><c>field: UI_TownName</c>: a text to type; the term shows while it is empty.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class FieldElement : Element
{
    [Authored] TermRef _hint;
    [Authored] int _limit;
    [Authored] LineMode _lines;
    [Authored(Default = "field")] BoxStyle _style = null!;
    [Authored(Default = "label")] TextStyle _text = null!;
    [Authored(Default = "hint")] TextStyle _hintText = null!;

    public override Type Control => typeof(InputField);

    public override void Build(SceneObject target)
    {
        var box = Ui.Need<Image>(target);
        box.Style = _style;
        var align = _lines == LineMode.Single ? Align.MiddleLeft : Align.UpperLeft;
        var view = Ui.AddPart(target, "View");
        view.Stretch(8);
        view.SceneObject.Add<Mask>();
        var hint = TextElement.Make(Ui.AddPart(view.SceneObject, "Hint").SceneObject, _hintText, align);
        hint.RectTransform.Stretch();
        hint.Term = _hint;
        var text = TextElement.Make(Ui.AddPart(view.SceneObject, "Text").SceneObject, _text, align);
        text.RectTransform.Stretch();
        var field = Ui.Need<InputField>(target);
        field.SetParts(text, hint, _lines, _limit);
        // The view is 8 smaller on each side, so the text gets 22 of the 38 for a single line, and
        // 74 of the 90 otherwise.
        Ui.SuggestSize(target, 220, _lines == LineMode.Single ? 38 : 90);
    }
}
