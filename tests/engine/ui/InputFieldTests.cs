namespace Wrackle.Tests;

public sealed class InputFieldTests : IDisposable
{
    readonly UiScene _ui = new();

    public InputFieldTests() => UiScene.LoadStyles();

    public void Dispose() => _ui.Dispose();

    void Hold(Key key, Action action)
    {
        Devices.Post(new KeyEvent(key, true));
        action();
        Devices.Post(new KeyEvent(key, false));
        _ui.Step();
    }

    [Fact]
    public void An_input_method_shows_its_offer_in_the_text_and_keeps_the_keys_until_it_is_chosen()
    {
        var field = _ui.Author<InputField>("{ pin: LowerLeft 10 10, size: 300 40, field: {} }");
        _ui.Click(field);
        _ui.Type("我们");
        Devices.Post(new TextComposing("dao", 3));
        _ui.Step();
        Assert.Equal(("我们", "我们dao"), (field.Text, field.TextLabel.Text));
        _ui.Tap(Key.Backspace);
        _ui.Tap(Key.Enter);
        Assert.Equal((true, "我们"), (field.IsEditing, field.Text));
        _ui.Type("到了");
        Assert.Equal(("我们到了", "我们到了"), (field.Text, field.TextLabel.Text));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_click_beside_a_field_ends_the_typing_unless_it_is_the_windows_only_one(bool isOnlyOne)
    {
        var field = _ui.Author<InputField>("{ pin: LowerLeft 50 50, size: 200 40, field: {} }");
        field.KeepsTyping = isOnlyOne;
        _ui.Click(field);
        _ui.Type("Before");
        _ui.ClickAt(new(20, 20));
        _ui.Type(" dusk");
        Assert.Equal(isOnlyOne ? "Before dusk" : "Before", field.Text);
    }

    [Fact]
    public void Tab_ends_the_typing_though_no_field_follows_and_Escape_then_takes_nothing_back()
    {
        var field = _ui.Author<InputField>("{ pin: LowerLeft 10 10, size: 300 40, field: {} }");
        _ui.Click(field);
        _ui.Type("24");
        _ui.Tap(Key.Tab);
        _ui.Tap(Key.Escape);
        Assert.Equal((false, "24"), (field.IsEditing, field.Text));
    }

    [Fact]
    public void Several_lines_are_edited_by_line_and_word_and_a_password_stays_hidden()
    {
        var field = _ui.Author<InputField>("{ pin: LowerLeft 10 10, size: 300 120, field: { lines: MultiNewline } }");
        _ui.Click(field);
        _ui.Type("first line");
        _ui.Tap(Key.Enter);
        _ui.Type("second one");
        _ui.Tap(Key.Up);
        _ui.Tap(Key.Home);
        Hold(Key.LeftControl, () => _ui.Tap(Key.Delete));
        Assert.Equal("line\nsecond one", field.Text);
        _ui.Tap(Key.Down);
        _ui.Tap(Key.End);
        Hold(Key.LeftControl, () => _ui.Tap(Key.Backspace));
        Assert.Equal("line\nsecond ", field.Text);

        field.IsPassword = true;
        Assert.Equal(new('•', 12), field.TextLabel.Text);
        Clipboard.Text = "before";
        Hold(Key.LeftControl, () =>
        {
            _ui.Tap(Key.A);
            _ui.Tap(Key.C);
        });
        Assert.Equal("before", Clipboard.Text);
    }

    [Fact]
    public void A_long_line_slides_so_that_the_cursor_stays_in_view_and_a_click_finds_its_letter()
    {
        var field = _ui.Author<InputField>("{ pin: LowerLeft 10 10, size: 120 40, field: {} }");
        _ui.Click(field);
        _ui.Type("a very long name for a rather small town");
        Assert.InRange(TextEntry.Area!.Value.X, 10, 130);
        _ui.Tap(Key.Home);
        Assert.InRange(TextEntry.Area.Value.X, 10, 130);
        // Later than a double click.
        for (var i = 0; i < 3; i++) _ui.Step(0.2f);
        _ui.ClickAt(new(10 + 8 + 1, 30));
        _ui.Type("It is ");
        Assert.StartsWith("It is a very", field.Text);
    }

    [Fact]
    public void A_short_text_in_the_place_of_a_long_one_shows_from_its_first_letter()
    {
        var field = _ui.Author<InputField>("{ pin: LowerLeft 10 10, size: 120 40, field: {} }");
        var start = field.TextLabel.RectTransform.OffsetMin.X;
        _ui.Click(field);
        _ui.Type("a very long name for a rather small town");
        Assert.True(field.TextLabel.RectTransform.OffsetMin.X < start);
        Hold(Key.LeftControl, () => _ui.Tap(Key.A));
        _ui.Type("P");
        _ui.Type("ony");
        Assert.Equal(start, field.TextLabel.RectTransform.OffsetMin.X);
    }

    [Theory]
    [InlineData(Align.MiddleLeft)]
    [InlineData(Align.MiddleCenter)]
    [InlineData(Align.MiddleRight)]
    public void The_cursor_stands_at_the_letters_wherever_these_are_in_the_field_and_a_click_finds_them(Align align)
    {
        var field = _ui.Author<InputField>(
            $"{{ pin: LowerLeft 10 10, size: 120 40, field: {{}}, at /View/Text: {{ Label: {{ align: {align} }} }} }}");
        _ui.Click(field);
        _ui.Type("150");
        var text = field.TextLabel.TextRect;
        var (first, end) = (OnScreen(text.X), OnScreen(text.Max.X));
        Assert.Equal(end.X, TextEntry.Area!.Value.X, 0.1f);
        _ui.Tap(Key.Home);
        Assert.Equal(first.X, TextEntry.Area.Value.X, 0.1f);
        _ui.Tap(Key.End);
        // Later than a double click.
        _ui.Step(1);
        _ui.ClickAt(first + Vector2.UnitX);
        _ui.Type("a very long name for a rather small town: ");
        Assert.EndsWith("town: 150", field.Text);
        foreach (var edge in new[] { Key.Home, Key.End })
        {
            _ui.Tap(edge);
            Assert.InRange(TextEntry.Area.Value.X, 10, 130);
        }

        Vector2 OnScreen(float x)
        {
            var point = field.TextLabel.Transform.ToWorld(new(x, text.Center.Y, 0));
            return new(point.X, point.Y);
        }
    }
}
