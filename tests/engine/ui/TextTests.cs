/*
 * Checks how labels turn marked-up text into plain text, lines and glyph quads. Write puts a label
 * into the scene, and tests then read its measurements or filter the canvas's quads by kind, where
 * glyphs come in reading order and a glyph's Up.Y is its letter size, 15 unless something changes
 * it. Tests that need styles or translations load that content before the label uses it.
 */
namespace Wrackle.Tests;

public sealed class TextTests : IDisposable
{
    readonly UiScene _ui = new();

    public void Dispose() => _ui.Dispose();

    Label Write(string text, float width = 400, float height = 100)
    {
        var label = _ui.Add<Label>(new(10, 10, width, height));
        label.Text = text;
        return label;
    }

    /// <summary>
    /// A tag that cannot be read stays as text, be it unknown, without its closing bracket or with
    /// a bad value. A closing tag with nothing to close is dropped, which is why the nonsense
    /// colour keeps its opening but loses its end.
    /// </summary>
    [Theory]
    [InlineData("<b>12</b> planks", "12 planks")]
    [InlineData("a < b and <nothing> here", "a < b and <nothing> here")]
    [InlineData("<color=#ff0000>red</color><size=150%>!</size></b>", "red!")]
    [InlineData("<color=nonsense>kept</color>", "<color=nonsense>kept")]
    [InlineData("one\r\ntwo<br>three", "one\ntwo\nthree")]
    [InlineData("<noparse><b>raw</b></noparse>", "<b>raw</b>")]
    [InlineData("<size=NaN>a", "<size=NaN>a")]
    [InlineData("open <b", "open <b")]
    public void Tags_are_read_and_what_is_none_stays(string text, string plain) => Assert.Equal(plain, Write(text).PlainText);

    /// <summary>
    /// Covers a size that is huge, one that is negative, and two relative ones that nested could
    /// reach 81 times the normal size.
    /// </summary>
    [Theory]
    [InlineData("<size=9999>A")]
    [InlineData("<size=9em><size=9em>A")]
    [InlineData("<size=-99>A")]
    public void No_tag_in_a_name_makes_letters_that_cannot_be_drawn(string name) =>
        Assert.InRange(Write(name).PreferredHeight, 1, 200);

    [Fact]
    public void Tags_change_colour_size_and_indent_of_their_letters_only()
    {
        var label = Write("ab<color=#ff0000>c<size=30>d</color></size><indent=2em>\ne</indent>f");
        _ui.Step();
        var letters = _ui.Canvas.Drawing.Quads.ToArray().Where(quad => quad.Kind == DrawKind.Glyph).ToArray();
        // The mask drops the top byte, and pure red reads as 0xff because red sits in the lowest
        // one. The line break makes no glyph, so the six entries are the letters a to f.
        Assert.Equal([0u, 0, 0xff, 0xff, 0, 0], letters.Select(letter => letter.Tint & 0xffffff));
        Assert.Equal([15f, 15, 15, 30, 15, 15], letters.Select(letter => letter.Up.Y));
        // The indent of 2em is 2 * 15 = 30 units and applies to the line that starts inside the
        // tag.
        Assert.Equal(letters[0].Origin.X + 30, letters[4].Origin.X, 2);
        Assert.True(letters[4].Origin.Y < letters[0].Origin.Y - 15);
    }

    [Fact]
    public void Words_on_a_box_of_their_own_do_without_the_border_that_the_others_need_on_a_picture()
    {
        Content.LoadText("""
            Ink mustard: ebae42
            Ink grey: 93a0a3
            BoxStyle cap: { grain: Plain }
            TextStyle sign: { color: mustard, border: grey, borderWidth: 2 }
            TextStyle key: { size: 0, box: cap }
            """);
        Write("to<style=key>WWW</style>").Style = Assets.Get<TextStyle>("sign");
        _ui.Step();
        // The two letters of "to" are drawn twice, once for the border and once for themselves.
        // The three on the box are drawn once, which makes 7.
        Assert.Equal(2 * 2 + 3, _ui.Canvas.Drawing.Quads.ToArray().Count(quad => quad.Kind == DrawKind.Glyph));
    }

    [Fact]
    public void A_styles_box_lies_behind_its_words_which_are_as_large_as_those_around_them()
    {
        Content.LoadText("""
            Ink mustard: ebae42
            Ink grey: 93a0a3
            BoxStyle cap: { grain: Plain }
            TextStyle key: { font: Bold, size: 0, box: cap }
            """);
        // Size 0 in the style takes over the size around it, here 30.
        Write("<size=30>to <style=key>WW</style> it</size>");
        _ui.Step();
        var quads = _ui.Canvas.Drawing.Quads.ToArray();
        var box = quads.Single(quad => quad.Kind == DrawKind.Box);
        var letters = quads.Where(quad => quad.Kind == DrawKind.Glyph).ToArray();
        Assert.All(letters, letter => Assert.Equal(30, letter.Up.Y));
        var covered = letters.Count(letter => letter.Origin.X >= box.Origin.X && letter.Origin.X < box.Origin.X + box.Across.X);
        // Two letters start within the width of the box, and the box is the first quad of all, so
        // the words are drawn over it.
        Assert.Equal((2, 0), (covered, Array.IndexOf(quads, box)));
    }

    [Fact]
    public void A_click_on_a_link_is_known_and_the_rest_of_the_text_lets_the_pointer_through()
    {
        var below = _ui.AddControl<Button>(new(0, 0, 500, 200));
        var clicks = 0;
        below.Clicked.Add(() => clicks++);
        var label = Write("Read <link=\"guide/fish\">about fish</link> now");
        var links = new List<string>();
        label.LinkClicked.Add(links.Add);
        _ui.Step();
        var letters = _ui.Canvas.Drawing.Quads.ToArray().Where(quad => quad.Kind == DrawKind.Glyph).ToArray();
        // Index 7 lies in "about" and index 1 in "Read", whether or not spaces count as glyphs.
        // The small offset moves the click from the glyph's corner onto the letter.
        _ui.ClickAt(letters[7].Origin + new Vector2(2, 3));
        _ui.ClickAt(letters[1].Origin + new Vector2(2, 3));
        Assert.Equal(["guide/fish"], links);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_text_shrinks_until_it_fits_but_not_below_its_least_size()
    {
        var label = Write("The first drifters of the long summer", 120, 24);
        // Without wrapping, shrinking is the only way to fit the width. The drawing is read with
        // no step in between, so it has to follow each new width on demand.
        label.Wraps = false;
        label.MinSize = 5;
        Assert.InRange(SizeOf(label), 5, 9);
        label.RectTransform.Width = 600;
        Assert.Equal(15, SizeOf(label));
        label.RectTransform.Width = 20;
        Assert.Equal(5, SizeOf(label), 0.2f);

        // With no least size the text is cut instead of shrunk, and the last glyph must be the
        // dots. The label starts at 10 and is 100 wide; half the letter size stands for the width
        // of the dots, with 5 units to spare.
        label.MinSize = 0;
        label.Overflow = Overflow.Dots;
        label.RectTransform.Width = 100;
        var last = GlyphsOf().Last();
        Assert.True(last.Origin.X + last.Up.Y * 0.5f < 10 + 100 + 5);
        Assert.Equal(Fonts.For(FontKind.Text, '…').GlyphOf('…'), last.Glyph);

        // Takes the first glyph on the whole canvas, so it holds only while the scene has a single
        // label.
        float SizeOf(Label _) => GlyphsOf()[0].Up.Y;

        DrawQuad[] GlyphsOf() => _ui.Canvas.Drawing.Quads.ToArray().Where(quad => quad.Kind == DrawKind.Glyph).ToArray();
    }

    [Fact]
    public void Chinese_comes_from_its_own_font_and_breaks_between_signs_but_not_before_a_full_stop()
    {
        // The width has room for six of the seven signs. That would leave the full stop alone at
        // the start of a line, so the sign before it moves down too, giving 5 and 2.
        var label = Write("漂流者们到了。", 15 * 6 + 1);
        _ui.Step();
        var letters = _ui.Canvas.Drawing.Quads.ToArray().Where(quad => quad.Kind == DrawKind.Glyph).ToArray();
        Assert.All(letters, letter => Assert.Same(Fonts.For(FontKind.Text, '漂'), letter.Source));
        Assert.Equal([5, 2], letters.GroupBy(letter => letter.Origin.Y).Select(line => line.Count()));
    }

    [Theory]
    [InlineData("well-", "fed", "well-")]
    [InlineData("weight -", "20%", "weight")]
    public void A_line_may_end_with_a_hyphen_but_not_with_the_sign_of_a_number(string fits, string rest, string firstLine)
    {
        // The width suits the first part but not the whole, which forces a break. After "well-"
        // the hyphen may stay, while the minus goes down with 20% and the space before it is not
        // counted in the width.
        var label = Write(fits + rest, Write(fits).PreferredWidth + 1);
        Assert.Equal(Write(firstLine).PreferredWidth, label.TextRect.Width, 0.1f);
    }

    [Fact]
    public void A_change_of_language_reaches_every_visible_text()
    {
        using var content = new WrittenContent();
        content.Write("texts/languages.yaml", "en: English\nde: Deutsch");
        content.Write("texts/en.yaml", "UI_Day: Day {N}");
        content.Write("texts/de.yaml", "UI_Day: Tag {N}");
        Content.Load();
        var label = Write("");
        // Supplies the 12 for {N} from the label's own object, and is added before the term is
        // set.
        label.SceneObject.Add<Numbered>();
        label.Term = new("UI_Day");
        Assert.Equal("Day 12", label.Text);
        // The label is not touched after this, so the new text has to come from the change of
        // language itself.
        Texts.TrySetLanguage("de");
        Assert.Equal("Tag 12", label.Text);
    }

    sealed class Numbered : Component, ITextParameters
    {
        /// <summary>
        /// Null stands for a name this component does not know.
        /// </summary>
        public string? GetParameterValue(string name) => name == "N" ? "12" : null;
    }
}
