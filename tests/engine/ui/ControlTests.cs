namespace Wrackle.Tests;

public sealed class ControlTests : IDisposable
{
    readonly UiScene _ui = new();
    readonly List<string> _heard = [];

    public void Dispose() => _ui.Dispose();

    string Heard()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    Button AddButton(string name, Rect area, Transform? parent = null)
    {
        var button = _ui.AddControl<Button>(area, parent, name);
        button.Clicked.Add(() => _heard.Add(name));
        return button;
    }

    [Fact]
    public void Click_and_submit_are_one_event_only_while_the_button_can_be_used()
    {
        var group = _ui.Add<CanvasGroup>(new(0, 0, 500, 500));
        var button = AddButton("go", new(10, 10, 100, 40), group.Transform);
        _ui.Click(button);
        Assert.Equal("go", Heard());
        _ui.Tap(Key.Enter);
        Assert.Equal("go", Heard());
        _ui.Click(button, MouseButton.Right);

        foreach (var locked in new Action<bool>[]
        {
            on => button.Interactable = on, on => group.Interactable = on, on => button.Enabled = on,
        })
        {
            locked(false);
            _ui.Click(button);
            button.Select();
            _ui.Tap(Key.Enter);
            button.Click();
            Assert.Equal("", Heard());
            locked(true);
        }
        _ui.Click(button);
        Assert.Equal("go", Heard());
    }

    [Fact]
    public void A_window_that_was_locked_or_freed_while_it_was_closed_opens_with_grey_or_lit_buttons()
    {
        var window = _ui.Add<CanvasGroup>(new(0, 0, 500, 500));
        var button = AddButton("go", new(10, 10, 100, 40), window.Transform);
        foreach (var isFree in new[] { false, true })
        {
            window.SceneObject.SetActive(false);
            window.Interactable = isFree;
            window.SceneObject.SetActive(true);
            Assert.Equal(isFree ? Look.Normal : Look.Disabled, button.Look);
        }
    }

    [Fact]
    public void A_repeating_button_clicks_on_while_it_is_held_and_once_for_a_short_press()
    {
        var button = _ui.Author<Button>("{ pin: LowerLeft 10 10, size: 100 40, Image: {}, Button: { repeats: true } }");
        button.Clicked.Add(() => _heard.Add(button.IsRepeating ? "held" : "click"));
        _ui.Click(button);
        Assert.Equal("click", Heard());
        _ui.Press(UiScene.MiddleOf(button));
        for (var step = 0; step < 12; step++) _ui.Step(0.06f);
        Assert.Equal("held held", Heard());
        for (var step = 0; step < 40; step++) _ui.Step(0.05f);
        Assert.InRange(Heard().Split(' ').Length, 20, 40);
        _ui.Release(UiScene.MiddleOf(button));
        for (var step = 0; step < 10; step++) _ui.Step(0.1f);
        Assert.Equal("", Heard());
        _ui.Click(button);
        Assert.Equal("click", Heard());
    }

    [Fact]
    public void A_control_that_appears_under_a_press_does_not_take_it()
    {
        var open = AddButton("open", new(10, 10, 100, 40));
        var late = AddButton("late", new(10, 10, 100, 40));
        late.SceneObject.SetActive(false);
        open.Clicked.Add(() => late.SceneObject.SetActive(true));
        _ui.Press(UiScene.MiddleOf(open));
        _ui.Step();
        late.SceneObject.SetActive(true);
        _ui.Release(UiScene.MiddleOf(open));
        _ui.Step();
        Assert.Equal("", Heard());

        late.SceneObject.SetActive(false);
        open.Clicked.Add(late.Select);
        open.Select();
        _ui.Tap(Key.Enter);
        Assert.Equal("open", Heard());
        _ui.Step();
        _ui.Tap(Key.Enter);
        Assert.Equal("late", Heard());
    }

    [Fact]
    public void A_listener_may_close_or_destroy_its_own_panel()
    {
        var panel = _ui.Add<Image>(new(0, 0, 300, 300));
        var close = AddButton("close", new(10, 10, 100, 40), panel.Transform);
        close.Clicked.Add(() => panel.SceneObject.SetActive(false));
        close.Clicked.Add(() => panel.SceneObject.Destroy());
        _ui.Click(close);
        _ui.Step();
        Assert.Equal("close", Heard());
        Assert.Null(_ui.Events.Selected);
        Assert.False(close.Exists());
    }

    [Fact]
    public void A_toggle_group_switches_the_others_off_and_tells_them()
    {
        var group = new SceneObject("Group", _ui.Canvas.Transform).Add<ToggleGroup>();
        var toggles = Enumerable.Range(0, 3).Select(i =>
        {
            var toggle = _ui.AddControl<Toggle>(new(10, 50 * i, 40, 40));
            toggle.Group = group;
            toggle.ValueChanged.Add(on => _heard.Add(i + (on ? "on" : "off")));
            return toggle;
        }).ToArray();
        toggles[0].IsOn = true;
        _ui.Click(toggles[1]);
        Assert.Equal("0on 0off 1on", Heard());
        _ui.Click(toggles[1]);
        toggles[1].IsOn = true;
        Assert.True(toggles[1].IsOn);
        Assert.Equal("", Heard());

        toggles[2].SetIsOnWithoutNotify(true);
        Assert.Equal((false, true, ""), (toggles[1].IsOn, toggles[2].IsOn, Heard()));
        toggles[2].Group = null;
        toggles[0].IsOn = true;
        Assert.True(toggles[2].IsOn);
        group.AllowsNone = true;
        _ui.Click(toggles[0]);
        Assert.Equal("0on 0off", Heard());
    }

    [Fact]
    public void The_five_looks_follow_pointer_keys_and_lock()
    {
        var first = AddButton("first", new(10, 10, 100, 40));
        var second = AddButton("second", new(10, 60, 100, 40));
        Devices.Post(new MouseMoved(UiScene.MiddleOf(first), new(1, 1)));
        _ui.Step();
        Assert.Equal(Look.Highlighted, first.Look);
        _ui.Press(UiScene.MiddleOf(first));
        _ui.Step();
        Assert.Equal(Look.Pressed, first.Look);
        _ui.Release(UiScene.MiddleOf(first));
        _ui.Step();
        Assert.Equal(Look.Highlighted, first.Look);

        _ui.Tap(Key.Up);
        Assert.Equal((Look.Highlighted, Look.Selected), (first.Look, second.Look));
        second.Interactable = false;
        Assert.Equal(Look.Disabled, second.Look);
        Assert.Null(_ui.Events.Selected);
    }

    [Fact]
    public void Keys_follow_explicit_links_else_the_nearest_control_in_that_direction()
    {
        var left = AddButton("left", new(10, 100, 100, 40));
        var right = AddButton("right", new(150, 100, 100, 40));
        var below = AddButton("below", new(10, 10, 240, 40));
        left.Select();
        string Go(Key key)
        {
            _ui.Tap(key);
            _ui.Step(0.1f);
            return _ui.Events.Selected!.Name;
        }
        Assert.Equal(["right", "below", "below", "left"], [Go(Key.Right), Go(Key.Down), Go(Key.Right), Go(Key.Up)]);
        left.Navigation = new(NavigationMode.Explicit, Right: below);
        Assert.Equal(["below"], [Go(Key.Right)]);
        left.Select();
        Assert.Equal("left", Go(Key.Down));
        right.Navigation = new(NavigationMode.None);
        left.Navigation = new(NavigationMode.Horizontal);
        Assert.Equal("left", Go(Key.Right));
    }

    [Fact]
    public void Right_goes_on_in_its_row_though_another_row_is_nearer()
    {
        AddButton("first", new(10, 100, 30, 30)).Select();
        AddButton("second", new(140, 100, 100, 30));
        AddButton("below", new(45, 65, 30, 30));
        _ui.Tap(Key.Right);
        Assert.Equal("second", _ui.Events.Selected!.Name);
    }

    [Fact]
    public void Keys_stay_in_the_window_that_was_opened_last()
    {
        AddButton("outside", new(10, 10, 100, 40));
        var window = _ui.Add<CanvasGroup>(new(0, 0, 500, 500));
        window.HoldsNavigation = true;
        AddButton("low", new(10, 100, 100, 40), window.Transform);
        AddButton("high", new(10, 200, 100, 40), window.Transform);
        string Go(Key key)
        {
            _ui.Tap(key);
            _ui.Step(0.1f);
            return _ui.Events.Selected!.Name;
        }
        Assert.Equal(["high", "low", "low", "high"], [Go(Key.Down), Go(Key.Down), Go(Key.Down), Go(Key.Up)]);
        window.SceneObject.SetActive(false);
        Assert.Equal("outside", Go(Key.Down));
    }

    [Fact]
    public void Typing_edits_the_text_and_cancel_brings_the_old_one_back()
    {
        var area = _ui.Add<Image>(new(10, 10, 200, 30), name: "Field");
        new SceneObject("Text", area.Transform).Add<Label>().RectTransform.Stretch(4);
        var field = area.SceneObject.Add<InputField>();
        field.CharacterLimit = 12;
        field.ValueChanged.Add(text => _heard.Add("=" + text));
        field.EditEnded.Add(text => _heard.Add("end:" + text));
        field.Submitted.Add(text => _heard.Add("submit:" + text));

        _ui.Click(field);
        Assert.True(field.IsEditing && TextEntry.Area is not null);
        _ui.Type("Dry dock");
        _ui.Tap(Key.Backspace);
        _ui.Tap(Key.Left);
        _ui.Type("ck\n");
        Assert.Equal("=Dry dock =Dry doc =Dry dockc", Heard());
        Devices.Post(new KeyEvent(Key.LeftControl, true));
        _ui.Tap(Key.A);
        _ui.Tap(Key.C);
        _ui.Tap(Key.V);
        _ui.Tap(Key.V);
        Devices.Post(new KeyEvent(Key.LeftControl, false));
        _ui.Step();
        Assert.Equal("=Dry dockcDry", Heard());
        _ui.Tap(Key.Enter);
        Assert.Equal("submit:Dry dockcDry end:Dry dockcDry", Heard());
        Assert.Null(TextEntry.Area);

        _ui.Tap(Key.Enter);
        _ui.Type("x");
        _ui.Tap(Key.Escape);
        Assert.Equal("=x =Dry dockcDry end:Dry dockcDry", Heard());
        field.IsReadOnly = true;
        _ui.Tap(Key.Enter);
        _ui.Type("x");
        field.SetTextWithoutNotify("silent");
        Assert.Equal(("silent", ""), (field.Text, Heard()));
    }
}
