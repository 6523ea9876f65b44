using System.Globalization;

namespace Keel;

public enum ParameterKind { Bool, Int, Float, Trigger }

public sealed class AnimatorParameter
{
    [Authored] string _name = "";
    [Authored] ParameterKind _kind;
    [Authored] float _default;

    /// <summary>An enumeration of the game, whose names conditions may use for the numbers.</summary>
    [Authored] string _values = "";

    public AnimatorParameter() { }

    public AnimatorParameter(string name, ParameterKind kind, float initial = 0) =>
        (_name, _kind, _default) = (name, kind, initial);

    public string Name => _name;

    public ParameterKind Kind => _kind;

    public float Default => _default;

    /// <summary>A number or one of the enumeration's names; nothing for any other word.</summary>
    internal float? Read(string word)
    {
        if (float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)) return number;
        if (ContentKinds.FindEnumeration(_values) is not { } names || !Enum.TryParse(names, word, out var value)) return null;
        return Convert.ToSingle(value, CultureInfo.InvariantCulture);
    }
}
