/*
 * Turns the character run at the cursor into a ContentText that remembers the line and column
 * where it began. ReadText takes plain and quoted texts of one line and ReadLongText takes the
 * rows below "|" or ">"; the other half of the class chooses between them. All of them move the
 * shared cursor `_at` and leave it right behind what they took, so the caller can look there for a
 * colon, comma or line end. Faults are thrown as BrokenText and end the reading of the file.
 */
using System.Globalization;
using System.Text;

namespace Keel;

/// <summary>The texts in a file: plain, in quotes, and long ones over several lines.</summary>
sealed partial class ContentFile
{
    /// <summary>
    /// The cursor must stand on a character, since the first one is read without a look at the end.
    /// </summary>
    ContentText ReadText(bool inFlow)
    {
        var (line, column, start) = (_line, Column, _at);
        switch (_text[_at])
        {
            // `quoted: true` keeps "none" or "~" in quotes a real text; ContentText.IsNone takes
            // only unquoted ones for nothing.
            case '"': return new(_name, line, column, ReadQuoted(), quoted: true);
            case '\'': return new(_name, line, column, ReadSingleQuoted(), quoted: true);
            case '&' or '*' or '!' or '%' or '@' or '`' or '|' or '>' or '[' or ']' or '{' or '}' or ',':
            case '?' or '-' when _at + 1 < _text.Length && _text[_at + 1] == ' ':
                throw Broken($"a text that begins with '{_text[_at]}' needs quotes");
        }
        // A plain text stays on its line. "a#b" is kept whole, while "a #b" ends at the '#' and
        // gives "a" once the blank is trimmed.
        for (; !IsAtEnd; _at++)
        {
            var letter = _text[_at];
            if (letter is '\n' or '\r' || letter == '#' && _at > start && _text[_at - 1] is ' ' or '\t') break;
            // The colon stays unread, because callers ask IsColon next to learn whether this text
            // was a name.
            if (letter == ':' && IsColon(inFlow) || inFlow && letter is ',' or '[' or ']' or '{' or '}') break;
        }
        return new(_name, line, column, _text.AsSpan(start, _at - start).TrimEnd(" \t").ToString(), quoted: false);
    }

    /// <summary>
    /// Backslashes are ordinary letters here. For 'it''s' the first inner quote is stepped over,
    /// the second is appended, and the loop goes on: "it's".
    /// </summary>
    string ReadSingleQuoted()
    {
        var open = (_line, Column);
        var text = new StringBuilder();
        for (_at++; !IsAtEnd && _text[_at] != '\n'; _at++)
        {
            if (_text[_at] == '\'')
            {
                _at++;
                // Two in a row stand for one.
                if (IsAtEnd || _text[_at] != '\'') return text.ToString();
            }
            text.Append(_text[_at]);
        }
        throw NotClosed(open);
    }

    string ReadQuoted()
    {
        var open = (_line, Column);
        var text = new StringBuilder();
        for (_at++; !IsAtEnd && _text[_at] != '\n'; _at++)
        {
            if (_text[_at] == '"')
            {
                _at++;
                return text.ToString();
            }
            // ReadEscape stops on the last letter of the escape, and the loop's own step then
            // leaves it.
            text.Append(_text[_at] == '\\' ? ReadEscape() : _text[_at]);
        }
        throw NotClosed(open);
    }

    char ReadEscape()
    {
        _at++;
        if (IsAtEnd) throw Broken("a letter expected behind '\\'");
        switch (_text[_at])
        {
            case 'n': return '\n';
            case 'r': return '\r';
            case 't': return '\t';
            case '"' or '\\' or '/' or ' ': return _text[_at];
            case 'u' when _at + 4 < _text.Length && TryReadCode(_text.AsSpan(_at + 1, 4), out var code):
                _at += 4;
                return (char)code;
            default: throw Broken($"'\\{_text[_at]}' has no meaning; a plain '\\' is written '\\\\'");
        }
    }

    /// <summary>
    /// AllowHexSpecifier alone admits neither signs nor blanks, and four hex digits fit a ushort.
    /// </summary>
    static bool TryReadCode(ReadOnlySpan<char> digits, out ushort code) =>
        ushort.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out code);

    /// <summary>"|" keeps the lines below as they are, "&gt;" joins them; with "-" the last line end goes too.</summary>
    ContentText ReadLongText(int parentColumn)
    {
        var (line, column) = (_line, Column);
        var joins = _text[_at++] == '>';
        var endsOpen = !IsAtEnd && _text[_at] == '-';
        if (endsOpen) _at++;
        SkipLineEnd();

        var lines = new List<string>();
        var indent = 0;
        while (!IsAtEnd)
        {
            var end = _text.IndexOf('\n', _at);
            // The '\r' of a Windows line end is cut off, so both kinds of line end give the same
            // text.
            var row = _text.AsSpan(_at, (end < 0 ? _text.Length : end) - _at).TrimEnd('\r');
            var depth = row.Length - row.TrimStart(' ').Length;
            if (depth < row.Length)
            {
                // The first row that isn't blank sets the indent, which is cut from all rows; what
                // stands further right keeps its extra spaces.
                if (indent == 0) indent = depth;
                // The cursor still stands at the start of this row, so the caller reads it as the
                // next name or item. `depth` counts from 0 and columns from 1, so a row must stand
                // right of its parent.
                if (depth < indent || depth < parentColumn) break;
                // Where the file ends without a line end, the text gets none either.
                endsOpen |= end < 0;
            }
            lines.Add(indent > 0 && row.Length > indent ? row[indent..].ToString() : "");
            NextLine(end);
        }
        while (lines.Count > 0 && lines[^1].Length == 0) lines.RemoveAt(lines.Count - 1);
        var text = joins ? Join(lines) : string.Join('\n', lines);
        return new(_name, line, column, endsOpen || lines.Count == 0 ? text : text + "\n", quoted: true);
    }

    void SkipLineEnd()
    {
        while (!IsAtEnd && _text[_at] is ' ' or '\r') _at++;
        // Only a comment may follow the sign on its line.
        if (!IsAtEnd && _text[_at] == '#') _at = _text.IndexOf('\n', _at) is var end and >= 0 ? end : _text.Length;
        if (!IsAtEnd && _text[_at] != '\n') throw Broken("a long text begins in the next line");
        NextLine(IsAtEnd ? -1 : _at);
    }

    /// <summary>
    /// Takes the index of a '\n', or -1 for the end of the text. Line number and line start move
    /// together, as Column depends on both.
    /// </summary>
    void NextLine(int lineEnd)
    {
        _at = lineEnd < 0 ? _text.Length : lineEnd + 1;
        if (lineEnd >= 0) (_line, _lineStart) = (_line + 1, _at);
    }

    /// <summary>An empty line separates paragraphs; lines further right stay lines, with all line ends around them.</summary>
    static string Join(List<string> lines)
    {
        var text = new StringBuilder();
        string? before = null;
        var emptyLines = 0;
        foreach (var line in lines)
        {
            if (line.Length == 0)
            {
                emptyLines++;
                continue;
            }
            // The rows "a", "b", "", "c" become "a b\nc", and "a", "  b", "c" stay three lines.
            if (before is not null && (IsIndented(before) || IsIndented(line))) text.Append('\n');
            else if (before is not null && emptyLines == 0) text.Append(' ');
            text.Append('\n', emptyLines).Append(line);
            (before, emptyLines) = (line, 0);
        }
        return text.ToString();

        // Only asked of rows that aren't empty, so there is a first letter.
        static bool IsIndented(string line) => line[0] is ' ' or '\t';
    }
}
