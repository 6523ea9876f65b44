/*
 * Picks one of two wordings by gender for names that begin with GENDER:, and answers null to
 * others.
 */
namespace WrackleGame;

public enum EGender { Female = 0, Male = 1 }

/// <summary>Whoever shows a drifter: "{GENDER:his/her}" in its texts speaks of him or her.</summary>
public interface ILocalizationGenderProvider : ITextParameters
{
    const string Prefix = "GENDER:";

    EGender LocalizationGender { get; }

    string? ITextParameters.GetParameterValue(string name) =>
        name.StartsWith(Prefix, StringComparison.Ordinal) ? SelectGenderedText(name[Prefix.Length..], LocalizationGender) : null;

    static string SelectGenderedText(string values, EGender gender)
    {
        // Only the first slash divides, the male form standing before it: "his/her" gives "his"
        // for Male and "her" for Female. Without a slash the error is logged and the whole value
        // shown.
        var slash = values.IndexOf('/');
        if (slash >= 0) return gender == EGender.Male ? values[..slash] : values[(slash + 1)..];
        Log.Exception(
            new FormatException($"Could not find '/' separator in values of gender localization key! Values are {values}"));
        return values;
    }
}
