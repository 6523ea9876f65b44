namespace WrackleGame;

/// <summary>Fills a name in braces with another text.</summary>
public sealed class LocalizedStringParameter : ILocalizationParameter
{
    [Authored] string _parameter = "PARAMETER";
    [Authored] TermRef _localizedString;

    public string GetParameterValue(string name) =>
        name == _parameter && !_localizedString.IsEmpty ? _localizedString.Text : name;
}
