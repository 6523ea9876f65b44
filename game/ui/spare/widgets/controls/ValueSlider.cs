using System.Globalization;

namespace WrackleGame;

/// <summary>A slider with its value written beside it.</summary>
public sealed class ValueSlider : Slider
{
    [Authored] Label? _valueText;

    protected override void ShowValue()
    {
        base.ShowValue();
        if (_valueText.Exists()) _valueText.Text = Value.ToString(CultureInfo.InvariantCulture);
    }
}
