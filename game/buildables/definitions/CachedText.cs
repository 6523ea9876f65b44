namespace WrackleGame;

/// <summary>A text that is put together once for each language in which it is read, and for each rule on fuel.</summary>
public struct CachedText
{
    string? _text;
    Language? _language;
    bool _speaksOfFuel;

    public string Get<T>(T source, Func<T, string> build)
    {
        var (language, speaksOfFuel) = (Texts.Language, ProducerEnergy.DoStovesBurnFuel);
        if (string.IsNullOrEmpty(_text) || !ReferenceEquals(_language, language) || _speaksOfFuel != speaksOfFuel)
            (_text, _language, _speaksOfFuel) = (build(source), language, speaksOfFuel);
        return _text;
    }
}
