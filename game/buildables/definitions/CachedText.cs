namespace WrackleGame;

/// <summary>A text that is put together once for each language in which it is read, and for each game's rules.</summary>
public struct CachedText
{
    string? _text;
    Language? _language;
    (bool, bool, bool, bool) _rules;

    public string Get<T>(T source, Func<T, string> build)
    {
        var (language, rules) = (Texts.Language, TextManager.Rules);
        if (string.IsNullOrEmpty(_text) || !ReferenceEquals(_language, language) || _rules != rules)
            (_text, _language, _rules) = (build(source), language, rules);
        return _text;
    }
}
