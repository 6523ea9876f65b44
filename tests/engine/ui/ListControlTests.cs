/*
 * Drives sliders, scrolling lists, dropdowns, triggers and fields the way a player would, with
 * posted device events and helper clicks on a scene of its own for each test. The constructor
 * loads the styles before any control is built with Author from a line of content text. Posted
 * input takes effect in the next _ui.Step(), so the order of posts and steps decides what a
 * control sees together. Handlers write to _heard, and Heard() returns and empties that log, so
 * each check covers only what happened since the one before.
 */
namespace Wrackle.Tests;

/// <summary>Controls that are made of several parts, as content makes them.</summary>
public sealed class ListControlTests : IDisposable
{
    readonly UiScene _ui = new();
    readonly List<string> _heard = [];

    public ListControlTests() => UiScene.LoadStyles();

    public void Dispose() => _ui.Dispose();

    string Heard()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    [Fact]
    public void A_slider_clamps_steps_in_whole_numbers_and_follows_pointer_and_keys()
    {
        var slider = _ui.Author<Slider>(
            "{ pin: LowerLeft 100 100, size: 220 26, slider: { max: 10, value: 3, wholeNumbers: true } }");
        slider.ValueChanged.Add(value => _heard.Add($"{value}"));
        slider.DragEnded.Add(value => _heard.Add($"end{value}"));
        // Three silent cases: 3 is the present value, 3.4 rounds back to 3, and
        // SetValueWithoutNotify clamps 99 to 10 without telling anyone. Below, -5 is clamped to 0
        // and reported once, and raising Max leaves both value and log as they are.
        slider.Value = 3;
        slider.Value = 3.4f;
        slider.SetValueWithoutNotify(99);
        Assert.Equal((10, ""), (slider.Value, Heard()));
        slider.Value = -5;
        slider.Max = 20;
        Assert.Equal((0, 0f, "0"), (slider.Value, slider.NormalizedValue, Heard()));

        // The knob, 20 wide, moves within 200 units.
        _ui.Press(new(110 + 50, 113));
        _ui.Step();
        Devices.Post(new MouseMoved(new(110 + 150, 113), default));
        _ui.Release(new(110 + 150, 113));
        _ui.Step();
        // On a scale up to 20, 50 of 200 units make 5 and 150 make 15. The move and the release
        // were posted before the same step and are still handled in order, so the new value is
        // heard before the end of the drag.
        Assert.Equal("5 15 end15", Heard());
        slider.Select();
        _ui.Tap(Key.Right);
        Assert.Equal("16", Heard());
        slider.Interactable = false;
        // The left end would mean 0, so the 16 that stays shows that the locked slider took no
        // notice.
        _ui.ClickAt(new(110, 113));
        Assert.Equal(16, slider.Value);
    }

    [Fact]
    public void A_list_scrolls_by_wheel_bar_and_keys_and_shows_only_what_is_in_view()
    {
        var list = _ui.Author<ScrollView>("{ pin: LowerLeft 0 0, size: 200 100, scroll: 0 }");
        list.FollowsSelection = true;
        var rows = Enumerable.Range(0, 10).Select(i =>
        {
            var row = Ui.AddPart(list.Content!.SceneObject, $"Row {i}");
            row.SizeDelta = new(0, 30);
            row.SceneObject.Add<Image>().Style = new("row", new());
            return row.SceneObject.Add<Button>();
        }).ToArray();
        _ui.Step();
        // Vertical positions run from 1 at the top to 0 at the bottom. Ten rows of 30 in a view of
        // 100 leave 200 units to scroll, and that is the divisor in the checks below.
        Assert.Equal(1, list.NormalizedPosition.Y);
        Assert.Equal(300, list.Content!.Height);
        // Each row has a box, so drawing all would give at least ten. At the top only four rows
        // reach into the view, which keeps the count under the limit.
        Assert.True(CountBoxes() < 8);

        Devices.Post(new MouseWheel(new(0, -1), new(50, 50)));
        _ui.Step();
        // One notch of the wheel moves the list by 60 units, to 0.7, and the bar has to agree with
        // it.
        Assert.Equal(1 - 60 / 200f, list.NormalizedPosition.Y, 3);
        Assert.Equal(1 - 60 / 200f, list.VerticalBar!.Value, 3);
        list.VerticalBar.Value = 0;
        Assert.Equal(0, list.NormalizedPosition.Y);
        // With the list at its end, the last row covers heights 0 to 30, so this click selects row
        // 9. From there nine steps up reach row 0, and FollowsSelection has to bring the list back
        // to the top.
        _ui.ClickAt(new(50, 15));
        Assert.Same(rows[9].SceneObject, _ui.Events.Selected);

        for (var i = 0; i < 9; i++) _ui.Tap(Key.Up);
        Assert.Same(rows[0].SceneObject, _ui.Events.Selected);
        Assert.Equal(1, list.NormalizedPosition.Y, 3);

        // What has just been put on the list is laid out only after it was selected.
        list.NormalizedPosition = default;
        var latest = Ui.AddPart(list.Content!.SceneObject, "Latest");
        latest.SizeDelta = new(0, 30);
        // The list was just sent to its end, and as first sibling the new row stands at the top,
        // so only following the selection can bring the position back to 1.
        latest.SetAsFirstSibling();
        latest.SceneObject.Add<Button>().Select();
        _ui.Step();
        _ui.Step();
        Assert.Equal(1, list.NormalizedPosition.Y, 3);
        latest.SceneObject.SetActive(false);

        // Two rows of 30 are left, less than the view of 100. The bar then hides itself, and the
        // short content stays at the upper edge, at height 100, instead of sinking to the bottom.
        foreach (var row in rows.Skip(2)) row.SceneObject.SetActive(false);
        _ui.Step();
        _ui.Step();
        Assert.False(list.VerticalBar.SceneObject.ActiveSelf);
        Assert.Equal(100, list.Content.ToWorld(new(0, list.Content.Rect.Max.Y, 0)).Y, 3);

        int CountBoxes() => _ui.Canvas.Drawing.Quads.ToArray().Count(quad => quad.Kind == DrawKind.Box);
    }

    [Fact]
    public void A_dropdown_makes_its_items_when_it_opens_and_each_can_be_hidden_or_locked()
    {
        var dropdown = _ui.Author<Dropdown>("{ pin: LowerLeft 100 300, dropdown: {} }");
        dropdown.AddOptions(["Low", "Medium", "High", "Ultra"]);
        dropdown.ValueChanged.Add(value => _heard.Add($"{value}"));
        // Setting the same value twice is heard once, and SetValueWithoutNotify changes the
        // caption to the third option without being heard at all.
        dropdown.Value = 1;
        dropdown.Value = 1;
        dropdown.SetValueWithoutNotify(2);
        Assert.Equal(("High", "1"), (dropdown.Caption!.Text, Heard()));

        _ui.Click(dropdown);
        Assert.True(dropdown.IsExpanded);
        Assert.Same(dropdown.Items[2].Toggle.SceneObject, _ui.Events.Selected);
        dropdown.Items[0].SceneObject.SetActive(false);
        dropdown.Items[3].Toggle.Interactable = false;
        _ui.Step();
        // A click on a locked item neither chooses it nor closes the list.
        _ui.Click(dropdown.Items[3].Toggle);
        Assert.True(dropdown.IsExpanded);
        var chosen = dropdown.Items[1];
        _ui.Click(chosen.Toggle);
        Assert.Equal((false, "1"), (dropdown.IsExpanded, Heard()));
        // Closing destroys the items, so a reference to one is good only while the list is open.
        Assert.False(chosen.Exists());

        // Closing gave the selection back to the dropdown, which is why Enter opens it again.
        // Escape drops the move made with Down; the next round confirms the same move with Enter
        // and so goes from 1 to 2.
        _ui.Tap(Key.Enter);
        _ui.Tap(Key.Down);
        _ui.Tap(Key.Escape);
        Assert.Equal((false, ""), (dropdown.IsExpanded, Heard()));
        Assert.Same(dropdown.SceneObject, _ui.Events.Selected);
        _ui.Tap(Key.Enter);
        _ui.Tap(Key.Down);
        _ui.Tap(Key.Enter);
        Assert.Equal("2", Heard());

        _ui.Click(dropdown);
        // A click beside the list closes it and changes nothing.
        _ui.ClickAt(new(900, 600));
        Assert.Equal((false, ""), (dropdown.IsExpanded, Heard()));
    }

    [Fact]
    public void A_long_dropdown_opens_at_its_chosen_entry()
    {
        var dropdown = _ui.Author<Dropdown>("{ pin: LowerLeft 100 600, dropdown: {} }");
        dropdown.AddOptions(Enumerable.Range(1, 40).Select(number => $"{number}"));
        dropdown.Value = 30;
        _ui.Click(dropdown);
        // Nothing scrolls between opening and this click. Entry 29 stands next to the chosen 30,
        // far below the first entries, so the click reaches it only if the list opened near its
        // chosen entry.
        _ui.Click(dropdown.Items[29].Toggle);
        Assert.Equal((false, 29), (dropdown.IsExpanded, dropdown.Value));
    }

    [Fact]
    public void The_wheel_turns_a_list_wherever_the_pointer_stands_on_it()
    {
        var page = _ui.Author<ScrollView>(
            "{ pin: LowerLeft 0 0, size: 400 700, scroll: 0, at /Content: "
            + "{ /Form: { size: 0 2000, /Choice: { pin: UpperLeft 50 50, dropdown: {} } } } }");
        var dropdown = page.GetInChildren<Dropdown>()!;
        dropdown.AddOptions(Enumerable.Range(1, 20).Select(number => $"{number}"));
        // Locks every second item. The handler has to be added before the dropdown opens, as the
        // items are made only then.
        dropdown.ItemMade.Add(item => item.Toggle.Interactable = item.Index % 2 == 0);
        _ui.Step();
        _ui.Click(dropdown);
        var list = dropdown.GetInChildren<ScrollView>()!;
        var area = list.RectTransform.Rect;
        // Tries the list every 3 units from its lower to its upper edge, so that the wheel is
        // turned over locked items as well as open ones. Going back to the top each time leaves
        // the notch room to move.
        for (var height = area.Min.Y + 1; height < area.Max.Y; height += 3)
        {
            list.GoToTop();
            var place = list.RectTransform.ToWorld(new(area.Center.X, height, 0));
            Devices.Post(new MouseWheel(new(0, -1), new(place.X, place.Y)));
            _ui.Step();
            Assert.True(list.NormalizedPosition.Y < 1, $"The list stood still under {place}");
        }
        // The page is itself a list that could scroll, so this shows that the open dropdown kept
        // the wheel to itself.
        Assert.Equal(1, page.NormalizedPosition.Y);
    }

    [Fact]
    public void Triggers_hear_only_what_they_asked_for_and_leave_the_rest_to_those_above()
    {
        var list = _ui.Author<ScrollView>("{ pin: LowerLeft 0 0, size: 200 100, scroll: 0 }");
        var row = Ui.AddPart(list.Content!.SceneObject, "Row");
        row.SizeDelta = new(0, 500);
        row.SceneObject.Add<Image>();
        var trigger = row.SceneObject.Add<EventTrigger>();
        // A named function rather than a lambda, because Remove below needs a delegate equal to
        // the one that Add was given.
        void Hear(UiEvent e) => _heard.Add($"{((PointerEvent)e).Button}");
        trigger[TriggerKind.PointerClick].Add(Hear);
        _ui.Step();
        _ui.ClickAt(new(50, 50), MouseButton.Right);
        _ui.Press(new(50, 20));
        _ui.Step();
        Devices.Post(new MouseMoved(new(50, 60), new(0, 40)));
        _ui.Step();
        _ui.Release(new(50, 60));
        _ui.Step();
        // The row is 500 high in a view of 100, so a drag of 40 out of 400 leads to 0.9. The
        // trigger asked for clicks only, so the drag went on to the list, and its release added no
        // second click to the log.
        Assert.Equal(1 - 40 / 400f, list.NormalizedPosition.Y, 2);
        Assert.Equal("Right", Heard());
        trigger[TriggerKind.PointerClick].Remove(Hear);
        _ui.ClickAt(new(50, 50));
        Assert.Equal("", Heard());
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(0.5f, false)]
    public void A_finger_throws_a_list_unless_it_rests_before_it_lets_go(float rest, bool isThrown)
    {
        var list = _ui.Author<ScrollView>("{ pin: LowerLeft 0 0, size: 200 100, scroll: 0 }");
        Ui.AddPart(list.Content!.SceneObject, "Long").SizeDelta = new(0, 2000);
        _ui.Step();
        Devices.Post(new TouchEvent(1, TouchPhase.Began, new(50, 10)));
        _ui.Step();
        for (var y = 20; y <= 80; y += 10)
        {
            Devices.Post(new TouchEvent(1, TouchPhase.Moved, new(50, y)));
            _ui.Step();
        }
        // Counts each step as 1/60 second, so 0.5 makes about thirty steps with the finger held
        // still, and 0 makes none.
        for (var passed = 0f; passed < rest; passed += 1 / 60f) _ui.Step();
        Devices.Post(new TouchEvent(1, TouchPhase.Ended, new(50, 80)));
        // Read after the release is posted but before a step handles it, so only movement after
        // the finger has left is measured.
        var before = list.Content.AnchoredPosition.Y;
        for (var i = 0; i < 30; i++) _ui.Step();
        Assert.Equal(isThrown, list.Content.AnchoredPosition.Y - before > 20);
    }

    /// <summary>
    /// The rows are an upright stroke, a stroke that is mostly sideways, and a tap. The touch
    /// starts in the middle of the control, at 0.5 of a slider, so a value still at 0.1 shows that
    /// scrolling left the slider alone. For fields the value column is not read.
    /// </summary>
    [Theory]
    [InlineData("slider: { value: 0.1 }", 0, 40, 0.1f, true)]
    [InlineData("slider: { value: 0.1 }", 80, 5, 0.9f, false)]
    [InlineData("slider: { value: 0.1 }", 0, 0, 0.5f, false)]
    [InlineData("field: { limit: 4 }", 0, 40, 0, true)]
    [InlineData("field: { limit: 4 }", 0, 0, 0, false)]
    public void A_finger_moves_a_list_also_by_its_sliders_and_fields(string control, float x, float y, float value, bool scrolls)
    {
        var list = _ui.Author<ScrollView>(
            $"{{ pin: LowerLeft 0 0, size: 220 100, scroll: 0, at /Content: {{ /Row: {{ size: 200 26, {control} }} }} }}");
        Ui.AddPart(list.Content!.SceneObject, "Long").SizeDelta = new(0, 2000);
        _ui.Step();
        var row = list.Content.SceneObject.Find("Row")!;
        var start = ((RectTransform)row.Transform).ScreenRect.Center;
        Devices.Post(new TouchEvent(1, TouchPhase.Began, start));
        _ui.Step();
        for (var step = 1; step <= 4; step++)
        {
            // The vector is multiplied before it is divided, so the quarters are fractions and no
            // whole-number division takes place.
            Devices.Post(new TouchEvent(1, TouchPhase.Moved, start + new System.Numerics.Vector2(x, y) * step / 4));
            _ui.Step();
        }
        Devices.Post(new TouchEvent(1, TouchPhase.Ended, start + new System.Numerics.Vector2(x, y)));
        _ui.Step();
        // About 1926 units can be scrolled, so a stroke of 40 gives 0.98 and counts, while the 5
        // units of height in the sideways stroke would give 0.997 at most and do not.
        Assert.Equal(scrolls, list.NormalizedPosition.Y < 0.99f);
        // In 200 units of width, 80 from the middle add about 0.4; the tolerance leaves room for
        // the width of the knob. A field instead has to be in editing after a tap and not after a
        // scroll.
        if (row.Get<Slider>() is { } slider) Assert.Equal(value, slider.Value, 0.06f);
        else Assert.Equal(!scrolls, row.Get<InputField>()!.IsEditing);
    }
}
