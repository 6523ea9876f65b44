using System.Globalization;

namespace WrackleGame;

public enum SignStyle
{
    NegativeOnly = 0,
    /// <summary>0 is +0.</summary>
    NegativeAndPositive = 1,
    NegativeAndPositiveZeroExcluded = 2,
    None = 3,
}

/// <summary>The colour of numbers in a range.</summary>
public sealed class ColorRange
{
    public enum RangeType { Range = 0, SmallerThen = 1, SmallerThenOrEqual = 2, LargerThen = 3, LargerThenOrEqual = 4, Any = 16 }

    [Authored] RangeType _rangeType;
    [Authored] int _from;
    /// <summary>For a range with two ends; both belong to it.</summary>
    [Authored] int _to;
    [Authored] Color _color = Color.White;

    public Color Color => _color;

    public bool Contains(int value) => _rangeType switch
    {
        RangeType.Range => _from <= value && value <= _to,
        RangeType.SmallerThen => value < _from,
        RangeType.SmallerThenOrEqual => value <= _from,
        RangeType.LargerThen => value > _from,
        RangeType.LargerThenOrEqual => value >= _from,
        _ => true,
    };
}

/// <summary>Writes whole numbers with the sign and the colour that an author chose.</summary>
public sealed class IntFormatter
{
    [Authored] SignStyle _signStyle;
    /// <summary>The last that holds the number counts; without one the colour stays.</summary>
    [Authored] ColorRange[] _colorRanges = [];

    public void Format(Label text, int value, bool setActive = false)
    {
        text.Text = _signStyle switch
        {
            SignStyle.NegativeAndPositive when value >= 0 => "+" + Digits(value),
            SignStyle.NegativeAndPositiveZeroExcluded when value > 0 => "+" + Digits(value),
            SignStyle.None => Digits(value).TrimStart('-'),
            _ => Digits(value),
        };
        if (setActive) text.SceneObject.SetActive(true);
        if (Array.FindLast(_colorRanges, range => range.Contains(value)) is { } found) text.Color = found.Color;
    }

    public void Format(Label text, float value, bool setActive = false) => Format(text, (int)Numbers.Round(value), setActive);

    static string Digits(int value) => value.ToString(CultureInfo.InvariantCulture);
}
