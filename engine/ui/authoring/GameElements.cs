/*
 * Builds the display pieces of game screens: an amount with its picture, an item slot, a heading
 * and a window frame. Each Build reads its authored fields and adds images, labels and layouts to
 * the target; none of them names a Control. Amounts are set as plain Text, while headings and
 * titles go in as a Term. CountElement and SectionElement leave placing to a row layout;
 * SlotElement and WindowElement place their parts by anchors and offsets.
 */
using System.Numerics;

namespace Keel;

/// <summary><c>count: planks 128 stock</c>: a picture with a number beside it.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class CountElement : Element
{
    [Authored] Sprite? _icon;
    [Authored] string _text = "";
    [Authored(Default = "value")] TextStyle _style = null!;
    /// <summary>
    /// Zero or less stands for 32, so leaving it out gives an icon of 32 by 32.
    /// </summary>
    [Authored] float _iconSize;
    [Authored] Ink? _ink;

    public override void Build(SceneObject target)
    {
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Align) = (5, Align.MiddleLeft);
        var icon = Ui.AddPart(target, "Icon");
        // The style's size isn't known while content is being read.
        icon.SizeDelta = new(_iconSize > 0 ? _iconSize : 32);
        var image = icon.SceneObject.Add<Image>();
        (image.Sprite, image.Ink) = (_icon, _ink);
        var label = TextElement.Make(Ui.AddPart(target, "Count").SceneObject, _style, Align.MiddleLeft);
        (label.Text, label.Wraps) = (_text, false);
    }
}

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
        // Box and item share one Image, so a slot without an icon still shows its box.
        var box = Ui.Need<Image>(target);
        (box.Style, box.Sprite) = (_style, _icon);
        var label = TextElement.Make(Ui.AddPart(target, "Count").SceneObject, _text, Align.LowerRight);
        label.RectTransform.Stretch();
        // Keeps the amount 5 away from the right edge, but lets it sit right on the lower one.
        label.RectTransform.SetOffsets(new(0, 0), new(-5, 0));
        (label.Text, label.Wraps) = (_count, false);
        Ui.SuggestSize(target, 54, 54);
    }
}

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
        // Starts with no width and gets it from FlexibleWidth below, the only share given out in
        // this row. In a section 300 wide with a heading of 90, the line takes 300 - 90 - 10 =
        // 200.
        line.SizeDelta = new(0, 1.5f);
        line.SceneObject.Add<Image>().Style = _line;
        line.SceneObject.Add<LayoutElement>().FlexibleWidth = 1;
    }
}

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
        // Leaves 12 at the left, right and bottom, and 54 at the top, which is 4 more than the
        // title reaches down. A window of 400 by 300 has a paper of 376 by 234, and the column's
        // padding leaves its rows 352 of that width.
        content.SetOffsets(new(Edge), new(-Edge, -TitleHeight - 4));
        content.SceneObject.Add<Image>().Style = _paper;
        var column = content.SceneObject.Add<VerticalLayout>();
        (column.Spacing, column.Padding, column.ExpandsWidth) = (_gap, Padding.All(12), true);

        var title = Ui.AddPart(target, "Title");
        (title.AnchorMin, title.AnchorMax) = (new(0, 1), new(1, 1));
        // Reaches from 50 below the board's upper edge to 2 above it, so the title board is 52
        // high and sticks out a little.
        title.SetOffsets(new(Edge, -TitleHeight), new(-Edge, 2));
        title.SceneObject.Add<Image>().Style = _titleBoard;
        var label = TextElement.Make(Ui.AddPart(title.SceneObject, "Label").SceneObject, _titleText, Align.MiddleLeft, minSize: 14);
        label.RectTransform.Stretch();
        // The close button is 34 wide and 8 from the edge, so it takes up 42; ending the text at
        // 52 keeps 10 between them.
        label.RectTransform.SetOffsets(new(28, 0), new(-52, 0));
        (label.Term, label.Wraps) = (_title, false);

        // A child of Title, which gives it the path "/Title/Close"; no action is attached to it
        // here.
        var close = Ui.AddPart(title.SceneObject, "Close");
        close.Pin(new(1, 0.5f), new(-8, 0), new(34));
        var button = close.SceneObject.Add<Image>();
        (button.Style, button.Sprite) = (_closeStyle, _close);
        close.SceneObject.Add<Button>();
    }
}
