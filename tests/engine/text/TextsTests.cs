namespace Wrackle.Tests;

public sealed class TextsTests : IDisposable
{
    readonly Headless _game = new();

    readonly WrittenContent _content = new();

    public TextsTests()
    {
        _content.Write("texts/languages.yaml", "en: English\nde: Deutsch");
        _content.Write("texts/en.yaml", "Day: Day {DAY} of {TOWN}{?}\nItem_Plank: plank\nNeed: '{WHAT} {DAY}'");
        _content.Write("texts/de.yaml", "Day: Tag {DAY}\nItem_Plank: Brett\nNeed: '{WHAT}'");
        Content.Load();
    }

    public void Dispose()
    {
        _content.Dispose();
        _game.Dispose();
    }

    sealed class Answers(string name, string value) : ITextParameters
    {
        public string? GetParameterValue(string asked) => asked == name ? value : null;
    }

    sealed class Notice : Component, ITextParameters
    {
        public string? GetParameterValue(string name) => name == "DAY" ? "today" : null;
    }

    [Fact]
    public void Parameters_are_filled_by_who_shows_the_text_then_by_the_first_provider_that_answers()
    {
        Texts.AddProvider(new Answers("DAY", "12"));
        Texts.AddProvider(new Answers("DAY", "13"));
        Texts.AddProvider(new Answers("WHAT", "Item_Plank"));
        Assert.Equal("Day 12 of {TOWN}{?}", Texts.Get("Day"));
        Assert.Equal("plank 12", new TermRef("Need").Text);

        var panel = new SceneObject("panel").Add<Notice>();
        var label = new SceneObject("label", panel.Transform);
        Assert.Equal("plank today", Texts.Get("Need", label));
        panel.Destroy();
        Assert.Equal("plank 12", Texts.Get("Need", label));
    }

    [Fact]
    public void A_change_of_language_is_heard_and_changes_what_terms_say()
    {
        var shown = "";
        var term = new TermRef("Item_Plank");
        Texts.LanguageChanged.Value.Add(() => shown = term.Text);
        Assert.True(Texts.TrySetLanguage("de"));
        Assert.Equal("Brett", shown);
        Assert.False(Texts.TrySetLanguage("fr"));
        Assert.Equal("de", Texts.Language.Code);
        Assert.Equal(("Item_Fish", false, ""), (Texts.Get("Item_Fish"), new TermRef("Item_Fish").HasText, default(TermRef).Text));
    }
}
