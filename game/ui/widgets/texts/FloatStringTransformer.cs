using System.Globalization;

namespace WrackleGame;

/// <summary>How a kind of number is written.</summary>
public abstract class FloatStringTransformer : Asset
{
    public abstract string ReturnString(float input);
}

public sealed class FloatFormatStringTransformer : FloatStringTransformer
{
    [Authored] string _format = "F0";

    public override string ReturnString(float input) => input.ToString(_format, CultureInfo.InvariantCulture);
}

/// <summary>Large numbers in larger units, as in 1.5k.</summary>
public sealed class FloatAbbreviatedUnitsStringTransformer : FloatStringTransformer
{
    public sealed class Unit
    {
        [Authored] string _unitMark = "";
        [Authored] float _size;
        [Authored] float _divider = 1;
        [Authored] string _format = "F0";

        /// <summary>The least number that is written in it.</summary>
        public float Size => _size;

        public string ToString(float input) => (input / _divider).ToString(_format, CultureInfo.InvariantCulture) + _unitMark;
    }

    /// <summary>From the largest down to one of size 0.</summary>
    [Authored] Unit[] _units = [];

    public override string ReturnString(float input) =>
        Array.Find(_units, unit => unit.Size <= MathF.Abs(input))?.ToString(input)
            ?? input.ToString("F0", CultureInfo.InvariantCulture);
}
