namespace WrackleGame;

/// <summary>An authored answer for one name in braces, such as the item that an objective speaks of.</summary>
public interface ILocalizationParameter : ITextParameters;

/// <summary>The answers that belong to one text, asked in their order.</summary>
public sealed class LocalizationParameters(params ILocalizationParameter?[] parameters)
{
    [Authored] ILocalizationParameter?[] _localizationParameters = parameters;

    public LocalizationParameters() : this([]) { }

    /// <summary>The name itself when nobody knows better.</summary>
    public string GetParameterValue(string parameter)
    {
        foreach (var provider in _localizationParameters)
            if (provider?.GetParameterValue(parameter) is { } value && value != parameter) return value;
        return parameter;
    }
}
