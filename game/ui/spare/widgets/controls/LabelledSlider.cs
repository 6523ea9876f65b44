/*
 * Writes Min and Max into two optional labels whenever the slider shows its value, in the
 * invariant culture, whatever the player's language.
 */
using System.Globalization;

namespace WrackleGame;

/// <summary>A slider with its limits written at its ends.</summary>
public sealed class LabelledSlider : Slider
{
    [Authored] Label? _minimumLabel, _maximumLabel;

    protected override void ShowValue()
    {
        base.ShowValue();
        if (_minimumLabel.Exists()) _minimumLabel.Text = Min.ToString(CultureInfo.InvariantCulture);
        if (_maximumLabel.Exists()) _maximumLabel.Text = Max.ToString(CultureInfo.InvariantCulture);
    }
}
