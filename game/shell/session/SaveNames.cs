using System.Text;

namespace WrackleGame;

public enum NameFault
{
    None,
    /// <summary>Nothing is left of it that a file name may hold.</summary>
    Unusable,
    /// <summary>The game or the system keeps this name for itself.</summary>
    Reserved,
}

/// <summary>
/// Names of towns and saves become folders and files. The same few characters hold on every system, so that saves can be
/// carried from one to another and no name leads out of its folder.
/// </summary>
public static class SaveNames
{
    public const int MaxLength = 48;

    const string Punctuation = " -_'!&,()+";

    static readonly string[] Reserved =
    [
        // Old saves of all towns lie there.
        "Autosaves",
        "CON", "PRN", "AUX", "NUL",
        .. Enumerable.Range(1, 9).SelectMany(port => new[] { $"COM{port}", $"LPT{port}" }),
    ];

    /// <summary>What is left of a typed name: no other characters than these, no space at its ends, not too long.</summary>
    public static string Clean(string? text) => DropUnusable(text).Trim();

    /// <summary>For a name that is still being typed: a space at its end may be followed by another word.</summary>
    public static string DropUnusable(string? text)
    {
        var clean = new StringBuilder();
        // A broken half of a character can't be normalised; runes replace it by a sign that isn't a letter.
        foreach (var rune in string.Concat((text ?? "").EnumerateRunes()).Normalize().EnumerateRunes())
            if (IsUsable(rune) && clean.Length + rune.Utf16SequenceLength <= MaxLength)
                clean.Append(rune);
        return clean.ToString();
    }

    public static NameFault Check(string? name)
    {
        var clean = Clean(name);
        if (clean == "") return NameFault.Unusable;
        return Reserved.Contains(clean, StringComparer.OrdinalIgnoreCase) ? NameFault.Reserved : NameFault.None;
    }

    /// <summary>For another save beside the one of that name.</summary>
    public static string Number(string name, int number)
    {
        var ending = $" ({number})";
        return DropUnusable(name[..Math.Min(name.Length, MaxLength - ending.Length)]) + ending;
    }

    /// <summary>Some systems don't tell "Reef" from "reef".</summary>
    public static bool Same(string? name, string? other) => string.Equals(name, other, StringComparison.OrdinalIgnoreCase);

    static bool IsUsable(Rune rune) =>
        Rune.IsLetterOrDigit(rune)
        || Rune.GetUnicodeCategory(rune) is System.Globalization.UnicodeCategory.NonSpacingMark
            or System.Globalization.UnicodeCategory.SpacingCombiningMark
        || rune.IsAscii && Punctuation.Contains((char)rune.Value);
}
