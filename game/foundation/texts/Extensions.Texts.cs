using System.Globalization;
using System.Text.RegularExpressions;

namespace WrackleGame;

/// <summary>Reading and writing small texts.</summary>
public static partial class Extensions
{
    static readonly string[] ByteUnits = ["B", "KB", "MB", "GB", "TB"];

    public static string GetOrDefault(this string? text, string defaultValue) => string.IsNullOrEmpty(text) ? defaultValue : text;

    /// <summary>The translation, or else the fallback with its parameters filled in.</summary>
    public static string GetOrDefault(this TermRef term, string fallback) =>
        term.HasText ? term.Text : InPlaceOfMissing(fallback);

    public static string GetOrDefault(this ConcatenatedLocalizedString text, string fallback) =>
        text.HasText() ? text.ToString() : InPlaceOfMissing(fallback);

    static string InPlaceOfMissing(string fallback)
    {
        var isMarked = GameSettings.Installed is { UISettings.ShowMissingLocalizationWarnings: true };
        return Texts.Fill(fallback) + (isMarked ? " (MISSING LOCALIZATION)" : "");
    }

    /// <summary>
    /// Reads "major.minor", or "major.minor.patch" with any modifier right behind it. A version that fails keeps what was read.
    /// </summary>
    public static bool TryParse(this string value, out GameVersion version)
    {
        version = default;
        var parts = value.Split('.', 3);
        if (!TryReadInt(parts[0], out version.Major)) return false;
        if (parts.Length < 2 || !TryReadInt(parts[1], out version.Minor)) return false;
        if (parts.Length < 3) return true;
        var modifiers = parts[2].AsSpan().TrimStart("0123456789");
        TryReadInt(parts[2].AsSpan(0, parts[2].Length - modifiers.Length), out version.Patch);
        version.AdditionalModifiers = modifiers.ToString();
        return true;
    }

    /// <summary>Whole units, rounded down: 1536 bytes are "1 KB".</summary>
    public static string ToByteString(this ulong bytes)
    {
        var unit = 0;
        for (; bytes >= 1024 && unit < ByteUnits.Length - 1; unit++) bytes /= 1024;
        return $"{bytes} {ByteUnits[unit]}";
    }

    public static string ToByteString(this long bytes) => ((ulong)bytes).ToByteString();

    /// <summary>Puts a plus in front of what a modifier of 0 or more says; a minus comes with the number.</summary>
    public static string AddSign(this string text, float modifier) => modifier >= 0 ? "+" + text : text;

    /// <summary>Adds every part that is a number; others are passed over.</summary>
    public static void SplitInt(this string text, char separator, List<int> integers)
    {
        foreach (var part in text.AsSpan().Split(separator))
            if (TryReadInt(text.AsSpan(part), out var number)) integers.Add(number);
    }

    /// <summary>"HTMLParser" becomes "HTML Parser", "level2" becomes "level 2".</summary>
    public static string SplitCamelCase(this string text) =>
        LowerBeforeOther().Replace(BeforeWord().Replace(text, "$1 $2"), "$1 $2");

    [GeneratedRegex(@"(\P{Ll})(\P{Ll}\p{Ll})")]
    private static partial Regex BeforeWord();

    [GeneratedRegex(@"(\p{Ll})(\P{Ll})")]
    private static partial Regex LowerBeforeOther();

    static bool TryReadInt(ReadOnlySpan<char> text, out int number) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
}
