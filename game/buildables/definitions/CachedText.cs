namespace WrackleGame;

/// <summary>A text that is put together once for each language in which it is read.</summary>
public struct CachedText
{
    string? _text;
    Language? _language;

    public string Get<T>(T source, Func<T, string> build)
    {
        if (string.IsNullOrEmpty(_text) || !ReferenceEquals(_language, Texts.Language))
            (_text, _language) = (build(source), Texts.Language);
        return _text;
    }
}
