namespace Keel;

/// <summary>A text with a cursor and a selection, as a player edits it. Knows nothing of keys and lines on the screen.</summary>
sealed class TextEditor
{
    string _text = "";

    public string Text
    {
        get => _text;
        set
        {
            _text = value;
            (Cursor, Anchor) = (Math.Min(Cursor, value.Length), Math.Min(Anchor, value.Length));
        }
    }

    public int Cursor { get; private set; }

    /// <summary>Where the selection began; the cursor where nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Cursor, Anchor);

    public int End => Math.Max(Cursor, Anchor);

    public bool HasSelection => Cursor != Anchor;

    public string Selected => _text[Start..End];

    public void MoveTo(int index, bool keepsAnchor)
    {
        Cursor = Math.Clamp(index, 0, _text.Length);
        if (!keepsAnchor) Anchor = Cursor;
    }

    public void SelectAll() => (Anchor, Cursor) = (0, _text.Length);

    public void SelectWord(int index)
    {
        var start = Math.Clamp(index, 0, _text.Length);
        var end = start;
        while (start > 0 && IsWord(_text[start - 1])) start--;
        while (end < _text.Length && IsWord(_text[end])) end++;
        (Anchor, Cursor) = (start, end);
    }

    /// <summary>In place of the selection, as much as the limit leaves room for; 0 is no limit.</summary>
    public void Insert(string typed, int limit)
    {
        var rest = _text.Remove(Start, End - Start);
        if (limit > 0 && rest.Length + typed.Length > limit)
        {
            typed = typed[..Math.Max(0, limit - rest.Length)];
            // Never half of a letter that takes two places.
            if (typed.Length > 0 && char.IsHighSurrogate(typed[^1])) typed = typed[..^1];
        }
        var at = Start;
        _text = rest.Insert(at, typed);
        Cursor = Anchor = at + typed.Length;
    }

    public void Delete(bool forward, bool wholeWord)
    {
        if (!HasSelection) MoveTo(Neighbour(forward, wholeWord), keepsAnchor: true);
        Insert("", 0);
    }

    /// <summary>With a selection that isn't kept, an arrow goes to its end.</summary>
    public void Step(bool forward, bool wholeWord, bool keepsAnchor)
    {
        var next = HasSelection && !keepsAnchor && !wholeWord ? (forward ? End : Start) : Neighbour(forward, wholeWord);
        MoveTo(next, keepsAnchor);
    }

    int Neighbour(bool forward, bool wholeWord)
    {
        var at = Cursor;
        if (!wholeWord)
        {
            at += forward ? 1 : -1;
            if (at > 0 && at < _text.Length && char.IsLowSurrogate(_text[at])) at += forward ? 1 : -1;
            return Math.Clamp(at, 0, _text.Length);
        }
        if (forward)
        {
            while (at < _text.Length && IsWord(_text[at])) at++;
            while (at < _text.Length && !IsWord(_text[at])) at++;
        }
        else
        {
            while (at > 0 && !IsWord(_text[at - 1])) at--;
            while (at > 0 && IsWord(_text[at - 1])) at--;
        }
        return at;
    }

    static bool IsWord(char letter) => char.IsLetterOrDigit(letter) || char.IsSurrogate(letter) || letter == '_';
}
