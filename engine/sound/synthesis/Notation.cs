using System.Globalization;

namespace Keel;

/// <summary>A sign of a written line with its place in beats.</summary>
readonly record struct Sign(string Text, float Start, float Length);

/// <summary>
/// Music as text: "e5 - g5 | [d5 c5] a4 ." Bars stand between strokes and their signs share a bar's time evenly.
/// "-" holds the sign before it, "." is silence, and brackets let several signs share one place.
/// </summary>
static class Notation
{
    public static List<Sign> Read(string line, float beats)
    {
        var signs = new List<Sign>();
        var start = 0f;
        foreach (var bar in line.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            Share(bar, start, beats, signs);
            start += beats;
        }
        return signs;
    }

    public static int Bars(string line) =>
        line.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Length;

    static void Share(string text, float start, float length, List<Sign> signs)
    {
        var places = Places(text);
        var each = length / places.Count;
        for (var i = 0; i < places.Count; i++)
        {
            var (place, at) = (places[i], start + i * each);
            if (place.StartsWith('[')) Share(place[1..^1], at, each, signs);
            else if (place != "-") signs.Add(new(place, at, each));
            else if (signs.Count > 0) signs[^1] = signs[^1] with { Length = at + each - signs[^1].Start };
        }
    }

    static List<string> Places(string text)
    {
        var places = new List<string>();
        var (from, depth) = (0, 0);
        for (var i = 0; i <= text.Length; i++)
        {
            if (i < text.Length && text[i] == '[') depth++;
            if (i < text.Length && text[i] == ']') depth--;
            if (i < text.Length && (text[i] != ' ' || depth > 0)) continue;
            if (i > from) places.Add(text[from..i]);
            from = i + 1;
        }
        return places;
    }

    /// <summary>"f#4" as a number of half tones, where a4 is 69.</summary>
    public static bool TryNote(string text, out int note)
    {
        note = 0;
        if (text.Length < 2 || !int.TryParse(text[^1..], CultureInfo.InvariantCulture, out var octave)) return false;
        if (!TryClass(text[..^1], out var pitch)) return false;
        note = pitch + 12 * (octave + 1);
        return true;
    }

    /// <summary>"C", "f#" or "Bb" as half tones above c.</summary>
    public static bool TryClass(string text, out int pitch)
    {
        pitch = text.Length == 0 ? -1 : "c d ef g a b".IndexOf(char.ToLowerInvariant(text[0]));
        if (pitch < 0 || text.Length > 2 || text[0] == ' ') return false;
        if (text.Length == 2 && text[1] is not ('#' or 'b')) return false;
        if (text.Length == 2) pitch += text[1] == '#' ? 1 : -1;
        return true;
    }

    public static float Hertz(int note) => 440 * MathF.Pow(2, (note - 69) / 12f);
}
