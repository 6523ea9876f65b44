/*
 * Turns authored content into interactive controls: the [Authored] fields hold what content says,
 * and Build puts graphics, child parts and the control component on the target. Where a control
 * works with parts, Build makes them first, hands them over, and sets the starting state last,
 * through the WithoutNotify setters. Parts are placed by anchors and offsets, so a negative upper
 * offset means inwards from the right or top edge.
 */
using System.Numerics;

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
        // Without a term the box itself draws the icon and no child or layout is made; with one,
        // Fill lays out icon and text as children. With neither, only the styled box remains.
        if (_term.IsEmpty) box.Sprite = _icon;
        else Fill(target);
        Ui.Need<Button>(target);
    }

    void Fill(SceneObject target)
    {
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Padding, row.Align) = (8, new(18, 18, 9, 10), Align.MiddleCenter);
        // No icon means no part at all: an empty one would still hold its 26 and the gap of 8, and
        // push the centred text 17 to the right.
        if (_icon is not null)
        {
            var icon = Ui.AddPart(target, "Icon");
            icon.Size = new(26);
            icon.SceneObject.Add<Image>().Sprite = _icon;
        }
        TextElement.Make(Ui.AddPart(target, "Label").SceneObject, _text, Align.MiddleCenter).Term = _term;
    }
}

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
        // Places only Box and Label, the direct children; Tick hangs below Box and follows its
        // anchors. Without a label the row comes to 28 for the box plus 3 on both sides, so 34.
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Padding, row.Align) = (10, Padding.All(3), Align.MiddleLeft);
        // Lies on the target and not on Box, and becomes the TargetGraphic below, so the row as a
        // whole answers the pointer.
        var ground = Ui.Need<Image>(target);
        ground.Style = _row;
        var box = Ui.AddPart(target, "Box");
        box.Size = new(28);
        box.SceneObject.Add<Image>().Style = _style;
        var tick = Ui.AddPart(box.SceneObject, "Tick");
        tick.Stretch(4);
        var mark = tick.SceneObject.Add<Image>();
        (mark.Sprite, mark.Ink) = (_tick, _ink);
        if (!_term.IsEmpty) TextElement.Make(Ui.AddPart(target, "Label").SceneObject, _text, Align.MiddleLeft).Term = _term;
        var toggle = Ui.Need<Toggle>(target);
        (toggle.TargetGraphic, toggle.Mark, toggle.JoinsGroupAbove) = (ground, mark, true);
        // Comes after Mark is assigned, so the toggle already has the tick that this state shows
        // or hides.
        toggle.SetIsOnWithoutNotify(_isOn);
    }
}

/// <summary><c>choice: house</c>: an icon that stays pressed; of those in one group one at a time, as the tabs of a panel.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class ChoiceElement : Element
{
    [Authored] Sprite? _icon;
    [Authored] bool _isOn;
    [Authored(Default = "button")] BoxStyle _style = null!;
    /// <summary>
    /// Marks the pressed state by a second box style, where ToggleElement gives its toggle a Mark.
    /// </summary>
    [Authored(Default = "active")] BoxStyle _onStyle = null!;

    public override Type Control => typeof(Toggle);

    public override void Build(SceneObject target)
    {
        var box = Ui.Need<Image>(target);
        (box.Style, box.Sprite) = (_style, _icon);
        var toggle = Ui.Need<Toggle>(target);
        (toggle.OnStyle, toggle.JoinsGroupAbove) = (_onStyle, true);
        toggle.SetIsOnWithoutNotify(_isOn);
    }
}

/// <summary><c>slider: 0 100 60</c>: lower and upper limit and value.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class SliderElement : Element
{
    /// <summary>
    /// Used as the knob's width and, halved, as the inset of Room at both ends, so a knob centred
    /// on either end of Room stays inside the control. At 160 wide, Room runs from 10 to 150, and
    /// the knob covers 0 to 20 at one end and 140 to 160 at the other.
    /// </summary>
    const float KnobWidth = 20;

    [Authored] float _min, _max = 1, _value;
    [Authored] bool _wholeNumbers;
    [Authored(Default = "trough")] BoxStyle _trough = null!;
    [Authored(Default = "warm")] BoxStyle _fill = null!;
    [Authored(Default = "knob")] BoxStyle _knob = null!;

    public override Type Control => typeof(Slider);

    public override void Build(SceneObject target)
    {
        var trough = Strip(target, "Trough", 0);
        trough.SceneObject.Add<Image>().Style = _trough;
        // A child of the trough, 1 smaller on each side, so a rim of the trough stays visible
        // around it.
        var fill = Ui.AddPart(trough.SceneObject, "Fill");
        fill.Stretch(1);
        fill.SceneObject.Add<Image>().Style = _fill;
        var room = Ui.AddPart(target, "Room");
        room.Stretch();
        room.SetOffsets(new(KnobWidth / 2, 0), new(-KnobWidth / 2, 0));
        // Both anchors have x = 0, so the width is SizeDelta's 20 alone, while the height follows
        // Room.
        var knob = Ui.AddPart(room.SceneObject, "Knob");
        (knob.AnchorMin, knob.AnchorMax, knob.SizeDelta) = (Vector2.Zero, new(0, 1), new(KnobWidth, 0));
        var image = knob.SceneObject.Add<Image>();
        image.Style = _knob;
        // The target has no graphic of its own, and the trough covers only 14 of the suggested
        // height of 26; this lets the bands of 6 above and below it take the pointer too.
        target.Add<ClickCatcher>();
        var slider = Ui.Need<Slider>(target);
        (slider.Fill, slider.Handle, slider.TargetGraphic) = (fill, knob, image);
        (slider.Min, slider.Max, slider.WholeNumbers) = (_min, _max, _wholeNumbers);
        // Set after the limits, so that the 60 of "0 100 60" meets the range 0 to 100 and not the
        // one the slider starts with.
        slider.SetValueWithoutNotify(_value);
        Ui.SuggestSize(target, 160, 26);
    }

    /// <summary>
    /// Makes a band 14 high across the middle of the target: both anchors lie at half the height,
    /// and the offsets reach 7 down and 7 up. The room is taken off at the left and the right end.
    /// </summary>
    static RectTransform Strip(SceneObject target, string name, float room)
    {
        var strip = Ui.AddPart(target, name);
        (strip.AnchorMin, strip.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        strip.SetOffsets(new(room, -7), new(-room, 7));
        return strip;
    }
}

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
        // Hint and Text share view, alignment and stretch, so typed text begins just where the
        // hint stood. The Mask on the view clips both.
        var hint = TextElement.Make(Ui.AddPart(view.SceneObject, "Hint").SceneObject, _hintText, align);
        hint.RectTransform.Stretch();
        hint.Term = _hint;
        var text = TextElement.Make(Ui.AddPart(view.SceneObject, "Text").SceneObject, _text, align);
        text.RectTransform.Stretch();
        var field = Ui.Need<InputField>(target);
        field.SetParts(text, hint, _lines, _limit);
        Ui.SuggestSize(target, 220, _lines == LineMode.Single ? 38 : 90);
    }
}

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
        // Leaves 34 free on the right: the arrow is 18 wide and 10 from the edge, so it takes up
        // 28, and 6 remain between them.
        caption.RectTransform.SetOffsets(new(12, 0), new(-34, 0));
        caption.Overflow = Overflow.Dots;
        caption.Wraps = false;
        var arrow = Ui.AddPart(target, "Arrow");
        arrow.Pin(new(1, 0.5f), new(-10, 0), new(18));
        var sign = arrow.SceneObject.Add<Image>();
        (sign.Sprite, sign.Ink) = (_arrow, _ink);

        var list = Ui.AddPart(target, "List");
        list.SceneObject.Add<Image>().Style = _list;
        // MakeContent runs first, as its result is the parent of the item. One row is built here,
        // however many options there are.
        var item = MakeItem(MakeContent(list));
        var dropdown = Ui.Need<Dropdown>(target);
        // Parts, then options, then the value, which picks one of those options.
        dropdown.SetParts(caption, list, item);
        dropdown.AddOptions(_options.Select(option => new DropdownOption(option)));
        dropdown.SetValueWithoutNotify(_value);
        // Closed at the start; switched off only once its parts are built and handed over.
        list.SceneObject.SetActive(false);
        Ui.SuggestSize(target, 220, 38);
    }

    static SceneObject MakeContent(RectTransform list)
    {
        var view = Ui.AddPart(list.SceneObject, "View");
        view.Stretch(6);
        view.SceneObject.Add<Mask>();
        var scroll = view.SceneObject.Add<ScrollView>();
        scroll.FollowsSelection = true;
        // Anchored to the upper edge with the pivot there too, so when the fitter changes the
        // height the upper edge stays and the list grows downwards.
        var content = Ui.AddPart(view.SceneObject, "Content");
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new(0, 1), new(1, 1), new(0.5f, 1));
        var column = content.SceneObject.Add<VerticalLayout>();
        (column.ExpandsWidth, column.Spacing) = (true, 2);
        content.SceneObject.Add<ContentFitter>().Height = Fit.Preferred;
        scroll.SetParts(content, null);
        return content.SceneObject;
    }

    DropdownItem MakeItem(SceneObject content)
    {
        var row = Ui.AddPart(content, "Item");
        // Only the height counts here; the column's ExpandsWidth gives the row its width.
        row.SizeDelta = new(0, 34);
        var ground = row.SceneObject.Add<Image>();
        ground.Style = _row;
        var tick = Ui.AddPart(row.SceneObject, "Tick");
        tick.Pin(new(0, 0.5f), new(8, 0), new(16));
        var mark = tick.SceneObject.Add<Image>();
        (mark.Sprite, mark.Ink) = (_tick, _ink);
        var label = TextElement.Make(Ui.AddPart(row.SceneObject, "Label").SceneObject, _text, Align.MiddleLeft);
        label.RectTransform.Stretch();
        // The tick covers 8 to 24 from the left, so the text starts 8 after it, whether the tick
        // shows or not.
        label.RectTransform.SetOffsets(new(32, 0), new(-8, 0));
        var toggle = row.SceneObject.Add<Toggle>();
        (toggle.TargetGraphic, toggle.Mark) = (ground, mark);
        var item = row.SceneObject.Add<DropdownItem>();
        item.SetParts(toggle, label);
        return item;
    }
}
