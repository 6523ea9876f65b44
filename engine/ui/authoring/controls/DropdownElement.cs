/*
 * Builds a closed dropdown: a caption and an arrow on the target, and a List part that holds the
 * scrolling rows. Build calls MakeContent for the scrolling column, then MakeItem for a single row
 * in it, and gives caption, list and row to the Dropdown. Options and the chosen value follow, and
 * the list is switched off last.
 */
namespace Keel;

/// <summary><c>dropdown: [UI_Low, UI_High]</c>: one of several texts.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class DropdownElement : Element
{
    [Authored] List<TermRef> _options = [];
    [Authored] int _value;
    [Authored(Default = "field")] BoxStyle _style = null!;
    [Authored(Default = "card")] BoxStyle _list = null!;
    [Authored(Default = "row")] BoxStyle _row = null!;
    [Authored(Default = "label")] TextStyle _text = null!;
    [Authored(Default = "check")] Sprite _tick = null!;
    [Authored(Default = "good")] Ink _ink = null!;
    [Authored(Default = "arrow_down")] Sprite _arrow = null!;

    public override Type Control => typeof(Dropdown);

    public override void Build(SceneObject target)
    {
        Ui.Need<Image>(target).Style = _style;
        var caption = TextElement.Make(Ui.AddPart(target, "Caption").SceneObject, _text, Align.MiddleLeft);
        caption.RectTransform.Stretch();
        caption.RectTransform.SetOffsets(new(12, 0), new(-34, 0));
        // With wrapping off, an option too long for the caption stays on one line and ends in dots
        // before it reaches the arrow.
        caption.Overflow = Overflow.Dots;
        caption.Wraps = false;
        var arrow = Ui.AddPart(target, "Arrow");
        arrow.Pin(new(1, 0.5f), new(-10, 0), new(18));
        var sign = arrow.SceneObject.Add<Image>();
        (sign.Sprite, sign.Ink) = (_arrow, _ink);

        var list = Ui.AddPart(target, "List");
        list.SceneObject.Add<Image>().Style = _list;
        var item = MakeItem(MakeContent(list));
        var dropdown = Ui.Need<Dropdown>(target);
        dropdown.SetParts(caption, list, item);
        // Must come before the value is set, since the value refers to one of these options.
        dropdown.AddOptions(_options.Select(option => new DropdownOption(option)));
        dropdown.SetValueWithoutNotify(_value);
        list.SceneObject.SetActive(false);
        Ui.SuggestSize(target, 220, 38);
    }

    /// <summary>
    /// Nests List, View and Content: the view is 6 smaller on each side and masks what sticks out,
    /// and the content hangs from its upper edge and grows downwards with its rows. Returns the
    /// content, where the rows belong.
    /// </summary>
    static SceneObject MakeContent(RectTransform list)
    {
        var view = Ui.AddPart(list.SceneObject, "View");
        view.Stretch(6);
        view.SceneObject.Add<Mask>();
        // On the whole card, whose border would pass the wheel on to the page behind.
        var scroll = list.SceneObject.Add<ScrollView>();
        scroll.FollowsSelection = true;
        var content = Ui.AddPart(view.SceneObject, "Content");
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new(0, 1), new(1, 1), new(0.5f, 1));
        var column = content.SceneObject.Add<VerticalLayout>();
        (column.ExpandsWidth, column.Spacing) = (true, 2);
        content.SceneObject.Add<ContentFitter>().Height = Fit.Preferred;
        // The view is passed along because the scroll view sits on the list and not on the masked
        // part; null stands where ScrollElement passes its scrollbar.
        scroll.SetParts(content, null, view);
        return content.SceneObject;
    }

    /// <summary>
    /// Makes a row 34 high with the tick 8 from the left and the text from 32 on. Ground and tick
    /// go to the Toggle first, then toggle and label to the DropdownItem.
    /// </summary>
    DropdownItem MakeItem(SceneObject content)
    {
        var row = Ui.AddPart(content, "Item");
        row.SizeDelta = new(0, 34);
        var ground = row.SceneObject.Add<Image>();
        ground.Style = _row;
        var tick = Ui.AddPart(row.SceneObject, "Tick");
        tick.Pin(new(0, 0.5f), new(8, 0), new(16));
        var mark = tick.SceneObject.Add<Image>();
        (mark.Sprite, mark.Ink) = (_tick, _ink);
        var label = TextElement.Make(Ui.AddPart(row.SceneObject, "Label").SceneObject, _text, Align.MiddleLeft);
        label.RectTransform.Stretch();
        label.RectTransform.SetOffsets(new(32, 0), new(-8, 0));
        var toggle = row.SceneObject.Add<Toggle>();
        (toggle.TargetGraphic, toggle.Mark) = (ground, mark);
        var item = row.SceneObject.Add<DropdownItem>();
        item.SetParts(toggle, label);
        return item;
    }
}
