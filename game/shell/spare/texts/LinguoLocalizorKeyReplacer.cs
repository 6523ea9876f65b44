using System.Text.RegularExpressions;

namespace WrackleGame;

/// <summary>Puts translations in place of the "%Term%"s that stand in a label's text. What is no term stays.</summary>
public partial class LinguoLocalizorKeyReplacer : Component
{
    [Authored] Label _text = null!;

    protected override void OnEnabled()
    {
        _text.Translated.Add(ReplaceTerms);
        ReplaceTerms();
    }

    protected override void OnDisabled() => _text.Translated.Remove(ReplaceTerms);

    public void ReplaceTerms() => _text.Text = ReturnText();

    protected virtual string ReturnText() =>
        Token().Replace(_text.Text,
            match => Texts.TryFind(match.Value.Trim('%'), out var translation) ? translation : match.Value);

    [GeneratedRegex("%.*?%")]
    private static partial Regex Token();
}
