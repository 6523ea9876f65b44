namespace Wrackle.Tests;

public sealed class ContentCheckTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_games_own_content_has_no_faults()
    {
        var faults = ContentCheck.Run();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void An_icon_written_in_place_is_refused_because_it_would_never_be_painted()
    {
        using var content = new WrittenContent();
        content.Write("texts/languages.yaml", "en: English");
        content.Write("texts/en.yaml", "Item_Plank: Plank");
        content.Write("sign.yaml", "Template sign: { Image: { sprite: { kind: GlyphIcon, path: M0 0 } } }");

        Assert.Contains("a GlyphIcon can't be written in place", Assert.Single(ContentCheck.Run()).ToString());
    }

    [Fact]
    public void All_faults_of_all_files_come_in_one_report()
    {
        using var content = new WrittenContent();
        content.Write("texts/languages.yaml", "en: English\nde: Deutsch");
        content.Write("texts/en.yaml", "Item_Plank: Plank\nItem_Fish: Fish");
        content.Write("texts/de/items.yaml", "Item_Plank: Brett");
        content.Write("items/plank.yaml", "Goody plank: { name: Item_Plnk }");
        content.Write("items/fish.yaml", "kind: Tofu\nfish:\n  name: Item_Fish\n  portion: 3");
        content.Write("broken.yaml", "Template a: {");

        var faults = ContentCheck.Run()
            .Select(fault => fault.ToString()[(content.Name.Length + 1)..].Replace('\\', '/')).ToArray();

        Assert.Collection(faults,
            fault => Assert.StartsWith("broken.yaml(1,13): this bracket", fault),
            fault => Assert.Equal(
                "items/fish.yaml(4,3): Tofu has no 'portion' (did you mean 'portions'?); it has weight, name, portions", fault),
            fault => Assert.Equal("items/plank.yaml(1,22): there is no text 'Item_Plnk' in 'en' (did you mean 'Item_Plank'?)",
                fault),
            fault => Assert.StartsWith("texts/de.yaml(1,1): there is no text 'Item_Fish'", fault));
    }
}
