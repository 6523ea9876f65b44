using YamlDotNet.RepresentationModel;

namespace Wrackle.Tests;

/// <summary>Content is YAML: what we read must be what every YAML reader reads.</summary>
public sealed class ContentFileTests : IDisposable
{
    sealed class Note : Asset
    {
        [Authored] public Dictionary<string, List<string>> Texts = [];
    }

    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("a: [plain, 'it''s', \"a \\\"b\\\"\\n\\u00e9\", with spaces , x:y, a#b] # end")]
    [InlineData("a: [\n  one, # first\n  two,\n]\nb:\n- three\n-   four\n-\n  five\nc: []")]
    [InlineData("a:\n  - http://x.y/z?q=1\n  - -4.5\n  - \"# no comment\" # one\n  - '{braces}'\n  - 100% / 3")]
    [InlineData("a:\n  - >\n    joined\n    lines\n\n    and a\n    second part\n  - |\n    kept\n      as they\n\n    "
        + "are\n\nb: [x]")]
    [InlineData("a:\n  - >-\n    no end\n\n\n    far\n      right\n      lines\n    back\n  - |-\n    x\n")]
    [InlineData("a:\r\n  - one\r\n  - >\r\n    two\r\n    three\r\nb: [four]\r\n")]
    [InlineData("{ a: [x], b: [y, z,], 'c d': [ \"e\" ] }")]
    [InlineData("a:\n  - >\n\n    late\n      right\n\n    back\n\n      right again\n")]
    [InlineData("a:\n  - plain\t# comment\n  - 'quoted' \t# comment")]
    [InlineData("a:\n- |\n one\n two\n- >\n three\n")]
    [InlineData("a:\n  - |\n    last line, never ended")]
    [InlineData("a:\n  - >\n    # no comment\n  # comment\n  - |\n  - x")]
    public void Texts_read_as_in_any_yaml(string yaml)
    {
        Content.LoadText("Note note:\n  texts:\n" + Indent(yaml));

        var stream = new YamlStream();
        stream.Load(new StringReader(yaml));
        var expected = ((YamlMappingNode)stream.Documents[0].RootNode).Children
            .SelectMany(pair => ((YamlSequenceNode)pair.Value).Select(item => $"{pair.Key}={item}"));
        Assert.Equal(expected,
            Assets.Get<Note>("note").Texts.SelectMany(pair => pair.Value.Select(text => $"{pair.Key}={text}")));
    }

    [Fact]
    public void All_of_the_games_content_reads_as_in_any_yaml()
    {
        Assert.All(Directory.GetFiles(Content.Folder, "*.yaml", SearchOption.AllDirectories), file =>
        {
            var text = File.ReadAllText(file);
            var stream = new YamlStream();
            stream.Load(new StringReader(text));
            Assert.Equal(stream.Documents.SelectMany(document => Words(document.RootNode)), Content.ReadWords(text));
        });

        static IEnumerable<string> Words(YamlNode node) => node switch
        {
            YamlSequenceNode list => ["[", .. list.SelectMany(Words), "]"],
            YamlMappingNode map => ["{", .. map.SelectMany(pair => Words(pair.Key).Concat(Words(pair.Value))), "}"],
            _ => [node.ToString()],
        };
    }

    static string Indent(string text) => string.Join('\n', text.Split('\n').Select(line => "    " + line));

    [Theory]
    [InlineData("Note a:\n\ttexts:", "(2,1): a tab")]
    [InlineData("Note a:\n  texts:\n    b: [x]\n   c: [y]", "(4,4): this line stands too far")]
    [InlineData("Note a:\n  texts:\n    b: [x]\n      c: [y]", "(4,7): this line stands too far right")]
    [InlineData("Note a:\n  texts: { b: [x, y }", "(2,21): ',' or ']' expected")]
    [InlineData("Note a:\n  texts: { b: [x, y]\n", "(2,10): this bracket or quote isn't closed")]
    [InlineData("Note a:\n  texts: { b: ['x] }", "(2,16): this bracket or quote isn't closed")]
    [InlineData("Note a:\n  texts: b: c", "(2,11): a text with ': ' in it needs quotes")]
    [InlineData("Note a:\n  texts: { b: [\"\\q\"] }", "(2,18): '\\q' has no meaning")]
    [InlineData("Note a:\n  texts: *b", "(2,10): a text that begins with '*' needs quotes")]
    [InlineData("Note a:\n  texts", "(2,3): a map of String to list of String expected")]
    [InlineData("Note a:\n  texts: - b", "(2,10): a text that begins with '-' needs quotes")]
    [InlineData("Note a:\n  ? texts", "(2,3): a text that begins with '?' needs quotes")]
    [InlineData("- a", "(1,1): a content file is a map")]
    public void Broken_texts_say_where(string yaml, string message)
    {
        var fault = Assert.Single(Assert.Throws<ContentException>(() => Content.LoadText(yaml)).Faults);
        Assert.StartsWith("text" + message, fault.ToString());
    }
}
