/*
 * Joins a list of texts with a chosen separator and shows the result in a label.
 * LocalizeConcatenator asks for the joined text when enabled and at each language change;
 * ConcatenatedLocalizedString builds it anew unless it is told to cache.
 */
namespace WrackleGame;

public enum Separators { None = 0, Space = 1, CarriageReturn = 2, LineFeed = 3, NewLine = 4, Paragraph = 5 }

/// <summary>Several texts read as one.</summary>
public sealed class ConcatenatedLocalizedString
{
    [Authored] List<TermRef> _localizedStrings = [];
    [Authored] Separators _separator;
    /// <summary>Keeps its first wording for good.</summary>
    [Authored] bool _cache;

    /// <summary>
    /// Rewritten by each ToString while _cache is off. With it on, neither a new language nor a
    /// text added later changes the wording.
    /// </summary>
    string? _cachedTranslation;

    public void AddLocalizedString(TermRef text) => _localizedStrings.Add(text);

    public bool HasText() => _localizedStrings.Exists(text => text.HasText);

    public string ReturnSeparator() => _separator switch
    {
        Separators.Space => " ",
        Separators.CarriageReturn => "\r",
        Separators.LineFeed => "\n",
        Separators.NewLine => "\r\n",
        Separators.Paragraph => "\r\n\r\n",
        _ => "",
    };

    public override string ToString()
    {
        // Empty texts keep their separators: "A", "" and "B" with Space give "A", two spaces and
        // "B".
        if (!_cache || _cachedTranslation is null)
            _cachedTranslation = string.Join(ReturnSeparator(), _localizedStrings.Select(text => text.Text));
        return _cachedTranslation;
    }
}

/// <summary>Shows several texts in one label.</summary>
public sealed class LocalizeConcatenator : SceneBehaviour
{
    [Authored] ConcatenatedLocalizedString _concatenator = new();
    [Authored] Label? _target;

    protected override void OnEnabled()
    {
        Texts.LanguageChanged.Value.Add(Show);
        Show();
    }

    protected override void OnDisabled() => Texts.LanguageChanged.Value.Remove(Show);

    void Show()
    {
        // The authored target goes first; without one, the label on the same object is used.
        var label = _target.Exists() ? _target : Get<Label>();
        if (label.Exists()) label.Text = _concatenator.ToString();
    }
}
