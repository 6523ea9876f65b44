namespace Keel;

/// <summary>Answers for names in braces inside translations, as in "Day {CURRENTDAY}".</summary>
public interface ITextParameters
{
    /// <summary>Nothing when the name isn't known here: others are asked then.</summary>
    string? GetParameterValue(string name);
}
