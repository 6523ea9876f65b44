using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Widgets that show what code tells them.</summary>
public sealed class WidgetTests : IDisposable
{
    readonly UiScene _ui = new();

    public void Dispose() => _ui.Dispose();

    T Author<T>(string text) where T : class
    {
        if (!Assets.TryGet<BoxStyle>("good", out _)) Content.Load();
        return _ui.Author<T>(text);
    }

    [Fact]
    public void A_list_uses_its_rows_again_and_drops_those_that_others_destroyed()
    {
        var cache = Author<RowList>(
            "{ RowList: { rows: { prefab: /Row, parent: /List } }, /Row: { active: false, value: none }, /List: { "
                + "column: 0 } }").Rows;
        string Shown() => string.Concat(cache.Instances.Select(row => row.SceneObject.ActiveSelf ? row.Text : "-"));
        void Fill(string letters)
        {
            cache.Reset();
            foreach (var letter in letters) cache.Get(true).Text = $"{letter}";
            cache.Trim();
        }
        Fill("abcd");
        var first = cache[0];
        Fill("ef");
        Assert.Equal(("ef--", 2, true), (Shown(), cache.Count, ReferenceEquals(first, cache[0])));
        Assert.Throws<ArgumentOutOfRangeException>(() => cache[2]);

        Fill("abcd");
        Assert.True(cache.Remove(cache[1]));
        Assert.Equal(("adc-", 3), (Shown(), cache.Count));
        Assert.False(cache.Remove(cache.Instances[3]));
        cache[1].SceneObject.Destroy();
        cache.Reset();
        Assert.Equal("a", cache.Get().Text);
        cache.Get(out var index).Text = "x";
        Assert.Equal((1, "ax-"), (index, Shown()));
        Assert.False(cache.TryFind(row => row.Text == "d", out _));
    }

    public sealed class RowList : UiElement
    {
        [Authored] ChildBehaviourCache<Label> _rows = null!;

        public ChildBehaviourCache<Label> Rows => _rows;
    }

    [Fact]
    public void A_bar_divides_its_width_by_the_sizes_of_its_parts()
    {
        var bar = Author<ImageThresholdBar>("{ size: 200 20, ImageThresholdBar: { segmentPrefab: share } }");
        float[] Widths() => [.. bar.GetAllInChildren<Image>().Select(part => part.RectTransform.Width)];
        foreach (var size in new[] { 1, 1, 2 }) bar.Add(size);
        _ui.Step();
        Assert.Equal([50, 50, 100], Widths());
        bar.RectTransform.Width = 400;
        _ui.Step();
        Assert.Equal([100, 100, 200], Widths());
        bar.Clear();
        bar.Add(3);
        _ui.Step();
        Assert.Equal([400], Widths());
    }

    [Theory]
    [InlineData(SignStyle.NegativeOnly, -3, "-3")]
    [InlineData(SignStyle.NegativeAndPositive, 0, "+0")]
    [InlineData(SignStyle.NegativeAndPositiveZeroExcluded, 0, "0")]
    [InlineData(SignStyle.NegativeAndPositiveZeroExcluded, 7, "+7")]
    [InlineData(SignStyle.None, -7, "7")]
    public void A_number_is_written_with_the_sign_that_was_chosen(SignStyle style, int value, string expected)
    {
        var field = Author<IntField>($$"""{ value: "", IntField: { text: /, format: { signStyle: {{style}} } } }""");
        field.SetInt(value);
        Assert.Equal(expected, field.Get<Label>()!.Text);
    }

    [Fact]
    public void The_last_range_that_holds_a_number_colours_it_and_halves_round_to_even()
    {
        var field = Author<IntField>("""
            { value: "", IntField: { text: /, format: { colorRanges: [{ rangeType: Range, from: 0, to: 10, color: 00ff00 },
              { rangeType: LargerThen, from: 5, color: ff0000 }] } } }
            """);
        var label = field.Get<Label>()!;
        (string, Color) Show(float value)
        {
            field.SetFloat(value);
            return (label.Text, label.Color);
        }
        Assert.Equal([("2", new(0, 1, 0)), ("7", new(1, 0, 0)), ("-1", new(1, 0, 0))], [Show(2.5f), Show(7), Show(-1)]);
    }

    [Theory]
    [InlineData(1500, "1.5k"), InlineData(999, "999"), InlineData(-2500, "-2.5k")]
    public void Large_numbers_are_written_in_larger_units(float value, string expected)
    {
        Content.Load();
        Assert.Equal(expected, Assets.Get<FloatStringTransformer>("energy_units").ReturnString(value));
    }

    [Fact]
    public void A_counter_stops_at_its_limits_and_while_it_is_locked()
    {
        Content.Load();
        Scenes.Load("Quantities");
        _ui.Step();
        var counter = Scenes.FindFirst<TextBoxCounter>()!;
        var heard = new List<int>();
        counter.OnValueChanged.Add(heard.Add);
        counter.Initialize(10, 2, 9);
        counter.Increase();
        counter.Increase();
        counter.SetCount(-5);
        counter.Lock();
        counter.Increase();
        counter.Unlock();
        counter.Increase();
        Assert.Equal([10, 2, 3], heard);
    }

    [Fact]
    public void A_toggle_flips_what_it_stands_for_and_greys_with_it()
    {
        var task = new Task();
        var toggle = Author<AnimatedToggle>(
            "{ size: 40 40, choice: none, AnimatedToggle: { completedMark: /Done }, /Done: { active: false, box: good } }");
        toggle.Initialize(task);
        Assert.True(toggle.IsOn);
        _ui.Click(toggle);
        Assert.Equal((false, false), (toggle.IsOn, task.IsToggled));
        (task.IsInteractable, task.IsCompleted) = (false, true);
        _ui.Step();
        _ui.Click(toggle);
        Assert.Equal((false, Look.Disabled, true), (toggle.IsOn, toggle.Look, toggle.SceneObject.Find("Done")!.ActiveSelf));
        toggle.Initialize(new Task());
        Assert.False(toggle.SceneObject.Find("Done")!.ActiveSelf);
    }

    sealed class Task : IToggleable
    {
        public bool IsInteractable { get; set; } = true;
        public bool IsCompleted { get; set; }
        public bool IsToggled { get; private set; } = true;
        public void Toggle() => IsToggled = !IsToggled;
    }
}
