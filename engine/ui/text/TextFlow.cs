using System.Numerics;

namespace Keel;

/// <param name="At">On the base line: x from the line's start, y from the top of the text, +y up.</param>
readonly record struct PlacedLetter(Vector2 At, float Advance, float Size, FontFace? Face, ushort Glyph, ushort Run, int Index);

readonly record struct TextLine(int Start, int End, float Width, float Top, float Height, float BaseLine);

/// <summary>Breaks a text into lines and places its letters. It is the same at every scale, drawn or not.</summary>
sealed class TextFlow
{
    public readonly List<PlacedLetter> Letters = [];
    public readonly List<TextLine> Lines = [];

    RichText _text = null!;
    float _scale;

    public Vector2 Size { get; private set; }

    /// <param name="width">Lines are broken to fit in; infinite for texts that break only where they say.</param>
    /// <param name="scale">Makes all letters smaller or larger.</param>
    public void Place(RichText text, float width, float scale = 1)
    {
        Letters.Clear();
        Lines.Clear();
        (_text, _scale) = (text, scale);
        var letters = text.Letters;
        var widest = 0f;
        float x = 0, top = 0;
        int start = 0, breakAt = -1;
        // Rounding must not break a line whose width was measured a moment ago.
        var limit = width + 0.01f;
        for (var i = 0; i < letters.Count; i++)
        {
            var letter = letters[i];
            if (letter.Code == '\n')
            {
                Letters.Add(new(new(x, 0), 0, text.Runs[letter.Run].Size * scale, null, 0, letter.Run, letter.Index));
                EndLine(i + 1, letter.Run);
                continue;
            }
            if (x == 0 && i == start) x = text.Runs[letter.Run].Indent * scale;
            var placed = Measure(letter, x);
            if (x + placed.Advance > limit && !IsSpace(letter.Code) && i > start)
            {
                var next = breakAt > start ? breakAt : i;
                Letters.RemoveRange(next, Letters.Count - next);
                i = next - 1;
                EndLine(next, letters[next].Run);
                continue;
            }
            Letters.Add(placed);
            x += placed.Advance;
            if (MayBreakAfter(letters, i)) breakAt = i + 1;
        }
        EndLine(letters.Count, (ushort)(text.Runs.Count - 1));
        Size = new(widest, top);

        void EndLine(int end, ushort lastRun)
        {
            var line = Finish(start, end, top, lastRun);
            Lines.Add(line);
            widest = MathF.Max(widest, line.Width);
            top += line.Height;
            (start, breakAt, x) = (end, -1, 0);
        }
    }

    PlacedLetter Measure(TextLetter letter, float x)
    {
        var run = _text.Runs[letter.Run];
        var size = run.Size * _scale;
        if (run.Sprite is { } sprite) return Blank(SpriteHeight * size * sprite.Size.X / MathF.Max(1, sprite.Size.Y));
        if (letter.Code == '\u3000') return Blank(size);
        var code = letter.Code is '\u00a0' or '\t' ? ' ' : letter.Code;
        var face = Fonts.For(run.Font, code);
        var width = face.AdvanceOf(code) * size * (letter.Code == '\t' ? 4 : 1);
        return new(new(x, 0), width, size, face, face.GlyphOf(code), letter.Run, letter.Index);

        PlacedLetter Blank(float width) => new(new(x, 0), width, size, null, 0, letter.Run, letter.Index);
    }

    /// <summary>Of inline pictures, in letter heights.</summary>
    public const float SpriteHeight = 1.2f;

    TextLine Finish(int start, int end, float top, ushort lastRun)
    {
        float ascent = 0, descent = 0;
        for (var i = start; i <= end; i++)
        {
            // An empty line is as high as its letters would be.
            if (i == end && end > start) break;
            var run = _text.Runs[i < end ? _text.Letters[i].Run : lastRun];
            var face = Fonts.Main(run.Font);
            var size = run.Size * _scale;
            var extra = (face.Ascent + face.Descent) * (run.LineHeight - 1) / 2;
            ascent = MathF.Max(ascent, (face.Ascent + extra) * size);
            descent = MathF.Max(descent, (face.Descent + extra) * size);
        }
        var width = 0f;
        for (var i = start; i < end; i++)
        {
            var placed = Letters[i];
            if (!IsSpace(_text.Letters[i].Code)) width = placed.At.X + placed.Advance;
            Letters[i] = placed with { At = new(placed.At.X, -top - ascent) };
        }
        return new(start, end, width, top, ascent + descent, -top - ascent);
    }

    static bool IsSpace(int code) => code is ' ' or '\n' or '\t' or '\u3000';

    static bool MayBreakAfter(List<TextLetter> letters, int i)
    {
        var code = letters[i].Code;
        if (IsSpace(code) || code is '\u200b') return true;
        if (i + 1 >= letters.Count) return false;
        var next = letters[i + 1].Code;
        // A number keeps its sign.
        if (code is '-') return next is < '0' or > '9';
        // Chinese breaks between any two signs, but no line begins with a closing mark or ends with an opening one.
        return (IsIdeograph(code) || IsIdeograph(next)) && !IsClosing(next) && !IsOpening(code) && !IsSpace(next);
    }

    static bool IsIdeograph(int code) =>
        code is >= 0x2e80 and <= 0x9fff or >= 0xf900 and <= 0xfaff or >= 0xff00 and <= 0xffef or >= 0x20000;

    static bool IsClosing(int code) => "，。、；：？！）》」』】〉〕…—,.;:?!)]}%".Contains((char)code);

    static bool IsOpening(int code) => "（《「『【〈〔([{".Contains((char)code);

    /// <summary>The place in the text as written that lies nearest to an x in that line.</summary>
    public int IndexAt(TextLine line, float x, int textLength)
    {
        for (var i = line.Start; i < line.End; i++)
            if (x < Letters[i].At.X + Letters[i].Advance / 2 || _text.Letters[i].Code == '\n') return Letters[i].Index;
        return line.End < Letters.Count ? Letters[line.End].Index : textLength;
    }

    /// <summary>Where a cursor before that letter stands: its x and its line.</summary>
    public (float X, int Line) PlaceOf(int index)
    {
        for (var line = 0; line < Lines.Count; line++)
        {
            var (start, end) = (Lines[line].Start, Lines[line].End);
            for (var i = start; i < end; i++)
                if (Letters[i].Index >= index) return (Letters[i].At.X, line);
        }
        var last = Lines.Count - 1;
        return last >= 0 && Lines[last].End > Lines[last].Start ? (Letters[^1].At.X + Letters[^1].Advance, last) : (0, last);
    }
}
