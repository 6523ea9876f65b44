namespace Keel;

/// <summary>A piece of an authored file that knows where it stands. Texts stay texts until the field's type is known.</summary>
abstract class ContentNode(string file, int line, int column)
{
    public string File => file;
    public int Line => line;
    public int Column => column;

    /// <summary>Every name and value in order, lists and maps between brackets.</summary>
    public abstract void AddWordsTo(List<string> words);
}

sealed class ContentText(string file, int line, int column, string value, bool quoted) : ContentNode(file, line, column)
{
    public string Value => value;

    /// <summary>Nothing, said on purpose: an empty value, "~" or "none".</summary>
    public bool IsNone => !quoted && value is "" or "~" or "none";

    /// <summary>A part of this text that stands at its own column.</summary>
    public ContentText Part(int start, int length) =>
        new(File, Line, Column + start, value.Substring(start, length), quoted: false);

    public ContentText[] Words()
    {
        var words = new List<ContentText>();
        for (var at = 0; at < value.Length; at++)
        {
            if (value[at] == ' ') continue;
            var end = value.IndexOf(' ', at);
            if (end < 0) end = value.Length;
            words.Add(Part(at, end - at));
            at = end;
        }
        return [.. words];
    }

    public override void AddWordsTo(List<string> words) => words.Add(value);

    public override string ToString() => value;
}

sealed class ContentList(string file, int line, int column) : ContentNode(file, line, column)
{
    public readonly List<ContentNode> Items = [];

    public override void AddWordsTo(List<string> words)
    {
        words.Add("[");
        foreach (var item in Items) item.AddWordsTo(words);
        words.Add("]");
    }
}

sealed class ContentMap(string file, int line, int column) : ContentNode(file, line, column)
{
    public readonly List<(ContentText Key, ContentNode Value)> Entries = [];

    public ContentNode? Find(string key)
    {
        foreach (var (name, value) in Entries)
            if (name.Value == key) return value;
        return null;
    }

    public override void AddWordsTo(List<string> words)
    {
        words.Add("{");
        foreach (var (key, value) in Entries)
        {
            words.Add(key.Value);
            value.AddWordsTo(words);
        }
        words.Add("}");
    }
}
