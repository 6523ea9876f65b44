/*
 * Turns a tagged string into a flat list of letters, each pointing to the run that holds its look,
 * which TextFlow then measures and breaks into lines. Read walks the string once: a tag it accepts
 * changes the list of open tags and starts a new run, and anything else becomes letters. A run is
 * rebuilt from the base style and all open tags, so tags may close in any order. Each Read clears
 * the lists, so one instance can serve text after text.
 */
using System.Globalization;
using System.Text;

namespace Keel;

/// <summary>How a stretch of letters looks.</summary>
readonly record struct TextRun(FontKind Font, float Size, Color Color, float LineHeight)
{
    /// <summary>
    /// In the same units as Size. TextFlow takes it from the first letter of a line, so a change in
    /// mid-line shows only on the next one.
    /// </summary>
    public float Indent { get; init; }
    public string? Link { get; init; }
    public Sprite? Sprite { get; init; }
    public BoxStyle? Box { get; init; }
}

/// <param name="Code">The Unicode letter; 0 stands for a picture.</param>
/// <param name="Index">Its place in the text as it was written.</param>
readonly record struct TextLetter(int Code, ushort Run, int Index);

/// <summary>
/// A text whose tags were read: b, color, size, style, indent, line-height, link, sprite, br, noparse. What isn't a known tag
/// stays as it is written.
/// </summary>
sealed class RichText
{
    /// <summary>No letter may outgrow the screen, whatever a text asks for.</summary>
    const float LargestSize = 96;
    /// <summary>Has no width; behind a "&lt;" no tag begins with it.</summary>
    public const char Joiner = '\u2060';

    /// <summary>
    /// Tags in the order they were opened, with unquoted values; StartRun applies them in this
    /// order, so later ones win.
    /// </summary>
    readonly List<(string Name, string Value)> _open = [];

    public readonly List<TextLetter> Letters = [];
    /// <summary>
    /// Holds at least the base run once Read has begun, so Runs[^1] exists. The last run may have
    /// no letters; TextFlow still uses it for the height of an empty last line.
    /// </summary>
    public readonly List<TextRun> Runs = [];

    TextStyle _style = TextStyle.Plain;

    public void Read(string text, TextStyle style, bool hasTags)
    {
        Letters.Clear();
        Runs.Clear();
        _open.Clear();
        _style = style;
        Runs.Add(Base(style));
        for (var at = 0; at < text.Length;)
        {
            if (hasTags && text[at] == '<' && TryReadTag(text, at, out var end))
            {
                at = end;
                continue;
            }
            var status = Rune.DecodeFromUtf16(text.AsSpan(at), out var letter, out var length);
            var isWhole = status == System.Buffers.OperationStatus.Done;
            if (!isWhole) letter = Rune.ReplacementChar;
            // Dropped letters still move the position on, so Index keeps pointing into the string
            // as written, which cursor and link lookups by index depend on.
            if (letter.Value is not ('\r' or Joiner)) Letters.Add(new(letter.Value, (ushort)(Runs.Count - 1), at));
            at += length;
        }
    }

    /// <summary>
    /// On false the caller writes the '&lt;' as a plain letter and goes on right behind it, so
    /// nothing may be added to the lists before a refusal. For "&lt;b&gt;" at 0, end is 3 and the
    /// tag is "b".
    /// </summary>
    bool TryReadTag(string text, int start, out int end)
    {
        end = text.IndexOf('>', start) + 1;
        // Without a '>' IndexOf gives -1, so end is 0. The limit of 128 counts both brackets.
        if (end == 0 || end - start > 128) return false;
        var tag = text.AsSpan(start + 1, end - start - 2);
        // Inside noparse, even br and sprite stay text; only its own closing tag gets through.
        if (IsOpen("noparse") && !tag.SequenceEqual("/noparse")) return false;
        if (tag.StartsWith("/")) return Close(tag[1..].ToString());

        var split = tag.IndexOfAny('=', ' ');
        var name = (split < 0 ? tag : tag[..split]).ToString();
        var value = split < 0 ? "" : tag[(split + 1)..].ToString();
        switch (name)
        {
            case "br":
                Letters.Add(new('\n', (ushort)(Runs.Count - 1), start));
                return true;
            case "sprite":
                return TryAddSprite(value, start);
            // A value is checked before its tag is opened, since StartRun relies on it being
            // readable. Tags i and u are swallowed but change nothing in the run.
            case "b" or "i" or "u" or "noparse":
            case "color" when ReadColor(Unquote(value)) is not null:
            case "size" or "indent" or "line-height" when Measure(value, 1) is not null:
            case "style" when Assets.TryGet<TextStyle>(StyleId(Unquote(value)), out _):
            case "link":
                _open.Add((name, Unquote(value)));
                StartRun();
                return true;
            default:
                return false;
        }
    }

    bool IsOpen(string name) => _open.Exists(tag => tag.Name == name);

    bool Close(string name)
    {
        var last = _open.FindLastIndex(tag => tag.Name == name);
        // A stray closing tag of these names vanishes without effect; one of another name, such as
        // "/noparse", stays as text.
        if (last < 0) return name is "b" or "i" or "u" or "color" or "size" or "indent" or "line-height" or "style" or "link";
        // Takes the innermost tag of that name even if others were opened after it: closing b in
        // "<b><color=red>x</b>" leaves the red on.
        _open.RemoveAt(last);
        StartRun();
        return true;
    }

    /// <summary>
    /// Folds the open tags over the base style. Relative sizes build on the tags before them: "50%"
    /// inside "size=20" gives 10, and an indent of "2em" opened after that gives 20. Bold changes
    /// only the Text font, so headings keep theirs.
    /// </summary>
    void StartRun()
    {
        var run = Base(_style);
        foreach (var (name, value) in _open)
            run = name switch
            {
                "b" => run with { Font = run.Font == FontKind.Text ? FontKind.Bold : run.Font },
                "color" => run with { Color = ReadColor(value)!.Value },
                "size" => run with { Size = Math.Clamp(Measure(value, run.Size)!.Value, 1, LargestSize) },
                "indent" => run with { Indent = Measure(value, run.Size)!.Value },
                "line-height" => run with { LineHeight = Measure(value, 1)!.Value },
                "style" when Assets.TryGet<TextStyle>(StyleId(value), out var style) => run with
                {
                    Font = style.Font, Size = style.Size > 0 ? style.Size : run.Size, Color = style.Color,
                    LineHeight = style.LineHeight, Box = style.Box,
                },
                "link" => run with { Link = value },
                _ => run,
            };
        Runs.Add(run);
    }

    static TextRun Base(TextStyle style) => new(style.Font, style.Size, style.Color, style.LineHeight);

    /// <summary>As in <c>sprite="sheet" name="key"</c>, <c>sprite name="key"</c> or <c>sprite=key</c>.</summary>
    bool TryAddSprite(string value, int index)
    {
        // Everything behind "name=" is taken as the key, so a sheet in front of it is ignored and
        // nothing else may follow it.
        var named = value.IndexOf("name=", StringComparison.Ordinal);
        var name = Unquote(named < 0 ? value : value[(named + 5)..]);
        if (!Assets.TryGet<Sprite>(name, out var sprite)) return false;
        var run = Runs[^1];
        // The picture gets a run of its own, and the old look is added again behind it; otherwise
        // the following letters would be measured as pictures too.
        Runs.Add(run with { Sprite = sprite });
        Letters.Add(new(0, (ushort)(Runs.Count - 1), index));
        Runs.Add(run);
        return true;
    }

    static Color? ReadColor(string value)
    {
        // An Ink asset comes first, so one named "red" replaces the built-in red.
        if (Assets.TryGet<Ink>(value, out var ink)) return ink.Color;
        return value switch
        {
            "white" => Color.White,
            "black" => Color.Black,
            "red" => new(0.57f, 0.17f, 0.11f),
            "green" => new(0.22f, 0.35f, 0.12f),
            _ => Color.TryParse(value, out var color) ? color : null,
        };
    }

    /// <summary>"1.5em" and "150%" are relative, "+2" is added, "20" is meant as it stands.</summary>
    static float? Measure(string value, float size)
    {
        value = Unquote(value);
        var (number, unit) = value.EndsWith("em")
            ? (value[..^2], size)
            : value.EndsWith('%') ? (value[..^1], size / 100) : (value, 1);
        // Whether a result is null depends on the text alone, not on size, so a value accepted
        // with size 1 can also be read in StartRun.
        if (!float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var result)) return null;
        if (!float.IsFinite(result)) return null;
        // A sign makes a plain number relative: at size 20, "-5" gives 15 and "5" gives 5. An
        // empty value has already failed to parse, so value[0] exists.
        return unit == 1 && value[0] is '+' or '-' ? size + result : result * unit;
    }

    // A text may name the style tooltip_name in words: "Tooltip Name".
    static string StyleId(string name) => name.Replace(' ', '_').ToLowerInvariant();

    static string Unquote(string value) => value.Trim().Trim('"', '\'');
}
