using System.Text.RegularExpressions;

namespace Wrackle.Tests;

/// <summary>What works, but only tests and showrooms use, lies in folders "spare": readers meet the game first.</summary>
public sealed partial class SpareTests
{
    [Fact]
    public void What_neither_the_content_nor_the_game_uses_lies_in_a_spare_folder_and_nothing_else_does()
    {
        var sources = Read("game", "*.cs").Concat(Read("desktop", "*.cs")).Where(source => !IsShowroom(source.File)).ToList();
        // A name leads to all files of its class.
        var files = sources.SelectMany(source => Declared(source.Text).Select(name => (name, source.File)))
            .ToLookup(declared => declared.name, declared => declared.File);
        var content = Read("content", "*.yaml")
            .Where(source => !IsShowroom(source.File) && !source.File.StartsWith("content/texts/"));
        var named = sources.ToDictionary(source => source.File, source => WordsOf(source.Text));

        var used = new HashSet<string>();
        var open = new Queue<string>(named.Keys.Where(file => file.StartsWith("desktop/")));
        foreach (var word in content.SelectMany(source => WordsOf(source.Text)).Distinct())
            Follow(files[word].Concat(files[$"{char.ToUpperInvariant(word[0])}{word[1..]}Element"]));
        while (open.TryDequeue(out var file))
            if (used.Add(file)) Follow(named[file].SelectMany(word => files[word]));

        var misplaced = named.Keys.Where(file => used.Contains(file) == file.Contains("/spare/")).Order()
            .Select(file => (used.Contains(file) ? "In use, but spare: " : "Spare: ") + file).ToList();
        Assert.True(misplaced.Count == 0, string.Join('\n', misplaced));

        void Follow(IEnumerable<string> found)
        {
            foreach (var file in found.Where(file => !used.Contains(file))) open.Enqueue(file);
        }
    }

    static bool IsShowroom(string file) => file.Contains("/showrooms/");

    static IEnumerable<(string File, string Text)> Read(string folder, string pattern)
    {
        var root = Path.GetFullPath(Path.Combine(Content.Folder, ".."));
        return Directory.EnumerateFiles(Path.Combine(root, folder), pattern, SearchOption.AllDirectories)
            .Select(file => (Path.GetRelativePath(root, file).Replace('\\', '/'),
                Comments().Replace(File.ReadAllText(file), "")));
    }

    static HashSet<string> WordsOf(string source) => [.. Words().Matches(source).Select(word => word.Value)];

    // An extension method is called without its class.
    static IEnumerable<string> Declared(string source) =>
        Types().Matches(source).Concat(Extensions().Matches(source)).Select(declared => declared.Groups["name"].Value);

    [GeneratedRegex(@"//.*|(?<=^|\s)#.*", RegexOptions.Multiline)]
    private static partial Regex Comments();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Words();

    [GeneratedRegex(@"^([a-z]+ )*(class|struct|interface|enum|record|delegate [\w<>?]+) (?<name>\w+)",
        RegexOptions.Multiline | RegexOptions.ExplicitCapture)]
    private static partial Regex Types();

    [GeneratedRegex(@"^(    (?=.*\(\s*this )|        )(public|internal) static [^=(;]*?(?<name>\w+)(<[^(]*>)?\(",
        RegexOptions.Multiline | RegexOptions.ExplicitCapture)]
    private static partial Regex Extensions();
}
