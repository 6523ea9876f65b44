/*
 * Walks once through a file's text with a single cursor and builds maps, lists and texts by
 * recursive descent, without a token list in between. Read makes one instance for each file and
 * starts ReadBlock, which picks a reader by the first characters; columns decide where a block
 * ends, brackets where a flow ends. The readers share `_at`, `_line` and `_lineStart`, and mostly
 * expect SkipToNext to have brought the cursor to a character. The first fault in the syntax is
 * thrown, caught in Read and added to the faults, so a broken file gives one such fault and no
 * nodes.
 */
namespace Keel;

/// <summary>
/// Reads an authored file's text into nodes: YAML without anchors, tags and several documents. Of our own, since the general
/// parser takes ten times as long and leaves 50 times a file's size in garbage, which players would feel at every start.
/// </summary>
sealed partial class ContentFile
{
    /// <summary>
    /// Unwinds the nested readers at once; Read catches it and adds the file's name.
    /// </summary>
    sealed class BrokenText(int line, int column, string message) : Exception(message)
    {
        public int Line => line;
        public int Column => column;
    }

    readonly string _name;
    readonly string _text;
    /// <summary>
    /// Index of the next unread character.
    /// </summary>
    int _at;
    int _line = 1;
    /// <summary>
    /// Index at which the current line begins. Whoever steps over a '\n' must renew it together
    /// with `_line`, or columns, and with them the nesting, go wrong.
    /// </summary>
    int _lineStart;

    ContentFile(string name, string text) => (_name, _text) = (name, text);

    /// <summary>
    /// Counts from 1, so that 0 can stand for "no parent" in ReadBlock.
    /// </summary>
    int Column => _at - _lineStart + 1;

    bool IsAtEnd => _at >= _text.Length;

    /// <summary>The file's top level; nothing for an empty or broken file.</summary>
    public static ContentMap? Read(string name, string text, ContentFaults faults)
    {
        var file = new ContentFile(name, text);
        try
        {
            file.SkipToNext();
            if (file.IsAtEnd) return null;
            var top = file.ReadBlock(parentColumn: 0);
            file.SkipToNext();
            // Reached, for example, when the first name stands at column 3 and a later one at
            // column 1: the map ends there and nobody takes the rest.
            if (!file.IsAtEnd) throw file.Broken("this line stands too far left or right");
            if (top is ContentMap map) return map;
            faults.Add(top, "a content file is a map of names and values");
        }
        catch (BrokenText error) { faults.Add(new(name, error.Line, error.Column, error.Message)); }
        return null;
    }

    /// <summary>
    /// Names the cursor's present place, so it has to be called before moving on.
    /// </summary>
    BrokenText Broken(string message) => new(_line, Column, message);

    /// <summary>What begins here and may go on in lines at the same column.</summary>
    ContentNode ReadBlock(int parentColumn)
    {
        // Items come first, as ReadText refuses a text that begins with "- ".
        if (IsItem) return ReadItems();
        var column = Column;
        if (_text[_at] is '[' or '{') return ReadFlow();
        if (_text[_at] is '|' or '>') return ReadLongText(parentColumn);
        var text = ReadText(inFlow: false);
        // Only the colon behind it shows that a text was the first name of a map, so the column is
        // noted before reading.
        return IsColon(inFlow: false) ? ReadMap(text, column) : text;
    }

    /// <summary>
    /// Begins with the cursor on the colon behind `key`; each round of the loop restores that. All
    /// names must stand at `column`, and one further left belongs to a map around this one.
    /// </summary>
    ContentMap ReadMap(ContentText key, int column)
    {
        var map = new ContentMap(_name, key.Line, key.Column);
        while (true)
        {
            _at++;
            map.Entries.Add((key, ReadValue(column)));
            SkipToNext();
            if (IsAtEnd || Column < column) break;
            if (Column > column) throw Broken("this line stands too far right; a text over several lines begins with '>' or '|'");
            key = ReadText(inFlow: false);
            if (!IsColon(inFlow: false)) throw Broken("':' expected behind the name");
        }
        RefuseTwins(map);
        return map;
    }

    /// <summary>Behind a name's colon: on the same line, or below it and further right.</summary>
    ContentNode ReadValue(int column)
    {
        // An empty value gets this place, and its line tells whether the value begins further
        // down.
        var behind = (_line, Column);
        SkipToNext();
        if (IsAtEnd) return Nothing(behind);
        // The items of a list may stand right below the name.
        if (_line != behind._line) return Column > column || Column == column && IsItem ? ReadBlock(column) : Nothing(behind);
        ContentNode value = _text[_at] switch
        {
            '[' or '{' => ReadFlow(),
            '|' or '>' => ReadLongText(column),
            _ => ReadText(inFlow: false),
        };
        // In "a: b: c" the value "b" ends at the second colon, which is refused here.
        if (IsColon(inFlow: false)) throw Broken("a text with ': ' in it needs quotes");
        return value;
    }

    /// <summary>
    /// "- 5" is an item, "-5" is a text.
    /// </summary>
    bool IsItem => _text[_at] == '-' && (_at + 1 == _text.Length || _text[_at + 1] is ' ' or '\n' or '\r');

    ContentList ReadItems()
    {
        var column = Column;
        var list = new ContentList(_name, _line, column);
        while (!IsAtEnd && Column == column && IsItem)
        {
            var behind = (_line, Column);
            _at++;
            SkipToNext();
            // In "- a: 1" with "b: 2" below the "a", the item's map has column 3, so both names
            // belong to it. A "-" with nothing further right is an empty item.
            list.Items.Add(!IsAtEnd && Column > column ? ReadBlock(column) : Nothing(behind));
            SkipToNext();
        }
        if (!IsAtEnd && Column > column) throw Broken("this line stands too far right");
        return list;
    }

    /// <summary>"[a, b]" or "{ a: b }", over as many lines as it likes.</summary>
    ContentNode ReadFlow()
    {
        // Texts within brackets also come through here, which lets lists and maps nest freely.
        if (_text[_at] is not ('[' or '{')) return ReadText(inFlow: true);
        var open = (_line, Column);
        var map = _text[_at] == '{' ? new ContentMap(_name, _line, Column) : null;
        var list = map is null ? new ContentList(_name, _line, Column) : null;
        var close = map is null ? ']' : '}';
        _at++;
        while (true)
        {
            SkipToNext();
            if (IsAtEnd) throw NotClosed(open);
            // Looked at again after each comma, so "[a, b,]" has two items.
            if (_text[_at] == close) break;
            if (map is not null) ReadFlowEntry(map, open);
            else list!.Items.Add(ReadFlow());
            SkipToNext();
            if (IsAtEnd) throw NotClosed(open);
            if (_text[_at] == ',') _at++;
            else if (_text[_at] != close) throw Broken($"',' or '{close}' expected");
        }
        _at++;
        if (map is not null) RefuseTwins(map);
        return map ?? (ContentNode)list!;
    }

    void ReadFlowEntry(ContentMap map, (int, int) open)
    {
        var key = ReadText(inFlow: true);
        ContentNode? value = null;
        if (IsColon(inFlow: true))
        {
            _at++;
            SkipToNext();
            if (IsAtEnd) throw NotClosed(open);
            if (_text[_at] is not (',' or '}')) value = ReadFlow();
        }
        // A name without a value counts as empty, as `a` in "{ a, b: 1 }".
        map.Entries.Add((key, value ?? Nothing((_line, Column))));
    }

    /// <summary>
    /// An empty, unquoted text instead of null: IsNone holds for it, and faults can still name its
    /// place.
    /// </summary>
    ContentText Nothing((int Line, int Column) at) => new(_name, at.Line, at.Column, "", quoted: false);

    /// <summary>
    /// Points to the opening sign, since the reader may notice only at the end of the file.
    /// </summary>
    static BrokenText NotClosed((int Line, int Column) at) => new(at.Line, at.Column, "this bracket or quote isn't closed");

    /// <summary>
    /// "10:30" stays one text, because a colon needs a blank, a line end or the end of the file
    /// behind it. Within brackets ',', '}' and ']' will do too.
    /// </summary>
    bool IsColon(bool inFlow) => !IsAtEnd && _text[_at] == ':'
        && (_at + 1 == _text.Length || _text[_at + 1] is ' ' or '\n' or '\r' || inFlow && _text[_at + 1] is ',' or '}' or ']');

    /// <summary>Over spaces, comments and line ends.</summary>
    void SkipToNext()
    {
        for (; !IsAtEnd; _at++)
        {
            switch (_text[_at])
            {
                case ' ' or '\r': break;
                case '\n': (_line, _lineStart) = (_line + 1, _at + 1); break;
                // A tab is let through only if nothing but blanks stands between it and a comment.
                case '\t' when _text.AsSpan(_at).TrimStart(" \t") is ['#', ..]: break;
                case '\t': throw Broken("a tab; use spaces");
                case '#' when _at == _lineStart || _text[_at - 1] is ' ' or '\t':
                    while (!IsAtEnd && _text[_at] != '\n') _at++;
                    // One step back, so that the loop's step lands on the '\n' and the line is
                    // counted.
                    _at--;
                    break;
                default: return;
            }
        }
    }

    /// <summary>
    /// Names are compared by value, with or without quotes. The cursor is already behind the map,
    /// so the fault takes its place from the second name.
    /// </summary>
    static void RefuseTwins(ContentMap map)
    {
        var lines = new Dictionary<string, int>(map.Entries.Count);
        foreach (var (key, _) in map.Entries)
            if (!lines.TryAdd(key.Value, key.Line))
                throw new BrokenText(key.Line, key.Column, $"'{key}' stands here twice; first in line {lines[key.Value]}");
    }
}
