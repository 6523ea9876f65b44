using System.Globalization;

namespace Keel;

public enum Comparison { Is, IsNot, Above, Below }

/// <summary>Written "Greet", "Pace Above 2" or "Activity Is Eating|Drinking".</summary>
public sealed class AnimatorCondition
{
    [Authored] string _parameter = "";
    [Authored] Comparison _compare;
    [Authored] string _value = "1";
    float[] _numbers = [];

    public AnimatorCondition() { }

    public AnimatorCondition(string parameter, Comparison compare = Comparison.Is, float value = 1) =>
        (_parameter, _compare, _value, _numbers) = (parameter, compare, value.ToString(CultureInfo.InvariantCulture), [value]);

    public string Parameter => _parameter;

    public bool Holds(float actual) => _compare switch
    {
        Comparison.Is => Array.IndexOf(_numbers, actual) >= 0,
        Comparison.IsNot => Array.IndexOf(_numbers, actual) < 0,
        Comparison.Above => actual > _numbers[0],
        _ => actual < _numbers[0],
    };

    /// <summary>Turns the written values into numbers, and answers the words that are none.</summary>
    internal string[] ReadValues(AnimatorParameter parameter)
    {
        var words = _value.Split('|');
        _numbers = [.. words.Select(word => parameter.Read(word) ?? float.NaN)];
        return [.. words.Where((_, i) => float.IsNaN(_numbers[i]))];
    }
}
