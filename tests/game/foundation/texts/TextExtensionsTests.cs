/*
 * Checks the helpers around text: versions, sizes, names, fallbacks for missing translations,
 * lists of numbers and comparisons, and two helpers for folders. The text helpers are tried with
 * odd input, since they are expected to give a usable result and not to throw. The folder tests
 * use a real temporary directory, which they remove themselves.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TextExtensionsTests : HeadlessTest
{
    /// <summary>
    /// Major and minor are required, and a patch that is no number counts as 0 with the rest kept
    /// as modifiers. Null means that nothing followed the minor number, while an empty text means
    /// that a dot did. A failed reading still keeps the numbers found so far.
    /// </summary>
    [Theory]
    [InlineData("1.4.2b", true, 1, 4, 2, "b")]
    [InlineData("0.9.13-beta", true, 0, 9, 13, "-beta")]
    [InlineData("1.4.2.7", true, 1, 4, 2, ".7")]
    [InlineData("1.4.x", true, 1, 4, 0, "x")]
    [InlineData("2.0.", true, 2, 0, 0, "")]
    [InlineData("2.0", true, 2, 0, 0, null)]
    [InlineData("2", false, 2, 0, 0, null)]
    [InlineData("1.a", false, 1, 0, 0, null)]
    [InlineData("", false, 0, 0, 0, null)]
    public void Versions_are_read(string text, bool isVersion, int major, int minor, int patch, string? modifiers)
    {
        Assert.Equal(isVersion, text.TryParse(out var version));
        Assert.Equal((major, minor, patch, modifiers),
            (version.Major, version.Minor, version.Patch, version.AdditionalModifiers));
    }

    /// <summary>
    /// Units are cut off, not rounded: 2047 is one byte short of 2 KB and shows as 1 KB. TB is the
    /// largest unit, so the highest long still ends there.
    /// </summary>
    [Theory]
    [InlineData(0, "0 B")]
    [InlineData(1023, "1023 B")]
    [InlineData(2047, "1 KB")]
    [InlineData(1048576, "1 MB")]
    [InlineData(long.MaxValue, "8388607 TB")]
    public void Sizes_count_whole_units(long bytes, string text) => Assert.Equal(text, bytes.ToByteString());

    /// <summary>
    /// A run of capitals stays together, and its last letter goes to the word that follows: HTML
    /// Parser, not H T M L Parser.
    /// </summary>
    [Theory]
    [InlineData("HTMLParser", "HTML Parser")]
    [InlineData("camelCase", "camel Case")]
    [InlineData("level2", "level 2")]
    public void Names_fall_into_words(string name, string words) => Assert.Equal(words, name.SplitCamelCase());

    sealed class Town : ITextParameters
    {
        public string? GetParameterValue(string name) => name == "TOWN" ? "Driftwood" : null;
    }

    [Fact]
    public void A_missing_text_falls_back_and_says_so_when_asked()
    {
        Texts.AddProvider(new Town());
        // The fallback goes through the parameters as well, so {TOWN} is filled in. This has to
        // run before the warnings are switched on below, or the text would carry the suffix.
        Assert.Equal("Welcome to Driftwood", new TermRef("Missing").GetOrDefault("Welcome to {TOWN}"));
        Content.Load();
        GameSettings.SetInstance(Assets.Get<GameSettings>("game"));
        GameSettings.Instance!.UISettings.ShowMissingLocalizationWarnings = true;
        Assert.Equal("Both (MISSING LOCALIZATION)", new ConcatenatedLocalizedString().GetOrDefault("Both"));
        Assert.Equal("Fallback (MISSING LOCALIZATION)", default(TermRef).GetOrDefault("Fallback"));
    }

    [Fact]
    public void Numbers_are_picked_out_of_a_text()
    {
        // The number already there shows that results are appended and the list is not cleared.
        // Empty and unreadable parts are skipped.
        List<int> numbers = [1];
        "4,,x,7".SplitInt(',', numbers);
        Assert.Equal([1, 4, 7], numbers);
    }

    [Theory]
    [InlineData(2, ComparisonType.LessThan, 3, true)]
    [InlineData(3, ComparisonType.LessThan, 3, false)]
    [InlineData(3, ComparisonType.EqualOrLessThan, 3, true)]
    [InlineData(3, ComparisonType.GreaterThan, 3, false)]
    [InlineData(3, ComparisonType.EqualOrGreaterThan, 3, true)]
    [InlineData(3, ComparisonType.NotEqual, 4, true)]
    public void Conditions_compare(int left, ComparisonType type, int right, bool holds) =>
        Assert.Equal(holds, left.Compare(type, right));

    [Fact]
    public void The_folder_is_one_argument_of_the_file_browser()
    {
        // The space, the quote and the ampersand would break a command line put together by hand.
        // As an entry of ArgumentList the path stays whole, and Arguments must be left empty.
        var start = Extensions.Explorer("Saves/my town\" & calc");
        Assert.Equal(Path.GetFullPath("Saves/my town\" & calc"), Assert.Single(start.ArgumentList));
        Assert.Empty(start.Arguments);
    }

    [Fact]
    public void Only_empty_folders_are_deleted()
    {
        var folder = Directory.CreateTempSubdirectory();
        var town = folder.CreateSubdirectory("town");
        // The order matters: the folder is refused while town is in it, goes once town is gone,
        // and is refused again when it no longer exists.
        Assert.False(folder.FullName.TryDeleteDirectory());
        Assert.True(town.FullName.TryDeleteDirectory());
        Assert.True(folder.FullName.TryDeleteDirectory());
        Assert.False(folder.FullName.TryDeleteDirectory());
    }
}
