/*
 * Paints a board on the object and puts two children on it: a paper that lays out its own children
 * in a column, and a title board with a label and a close button. The button is only made here;
 * whoever uses the window has to find it by its path and listen to it.
 */
namespace Keel;

/// <summary>
/// <c>window: UI_Workshop</c>: a wooden board with its title, a button "/Title/Close", and a paper "/Content" that holds the rest
/// in a column.
/// </summary>
[NeedsTransform(typeof(RectTransform))]
sealed class WindowElement : Element
{
    const float TitleHeight = 50, Edge = 12;

    [Authored] TermRef _title;
    [Authored] float _gap = 10;
    [Authored(Default = "board")] BoxStyle _board = null!;
    [Authored(Default = "title_board")] BoxStyle _titleBoard = null!;
    [Authored(Default = "paper")] BoxStyle _paper = null!;
    [Authored(Default = "danger")] BoxStyle _closeStyle = null!;
    [Authored(Default = "title")] TextStyle _titleText = null!;
    [Authored(Default = "close")] Sprite _close = null!;

    public override void Build(SceneObject target)
    {
        Ui.Need<Image>(target).Style = _board;
        var content = Ui.AddPart(target, "Content");
        content.Stretch();
        // The paper keeps 12 from the sides and the bottom, but 54 from the top: the title's 50
        // and a gap of 4.
        content.SetOffsets(new(Edge), new(-Edge, -TitleHeight - 4));
        content.SceneObject.Add<Image>().Style = _paper;
        var column = content.SceneObject.Add<VerticalLayout>();
        (column.Spacing, column.Padding, column.ExpandsWidth) = (_gap, Padding.All(12), true);

        var title = Ui.AddPart(target, "Title");
        (title.AnchorMin, title.AnchorMax) = (new(0, 1), new(1, 1));
        // Hangs from the top edge, from 50 below it to 2 above it, so the title board is 52 high
        // and juts out a little.
        title.SetOffsets(new(Edge, -TitleHeight), new(-Edge, 2));
        title.SceneObject.Add<Image>().Style = _titleBoard;
        var label = TextElement.Make(Ui.AddPart(title.SceneObject, "Label").SceneObject, _titleText,
            Align.MiddleLeft, minSize: 14);
        label.RectTransform.Stretch();
        // The 52 on the right keep the text clear of the close button, which takes 34 and stands 8
        // from the edge, leaving 10 between them.
        label.RectTransform.SetOffsets(new(28, 0), new(-52, 0));
        (label.Term, label.Wraps, label.Overflow) = (_title, false, Overflow.Dots);

        var close = Ui.AddPart(title.SceneObject, "Close");
        close.Pin(new(1, 0.5f), new(-8, 0), new(34));
        var button = close.SceneObject.Add<Image>();
        (button.Style, button.Sprite) = (_closeStyle, _close);
        close.SceneObject.Add<Button>();
    }
}
