/*
 * Writes a whole number into a label through a format, and skips the work when the number is the
 * one set last.
 */
using System.Globalization;

namespace WrackleGame;

/// <summary>A number within a text, as in "{0} °C".</summary>
public sealed class IntText : UiElement
{
    [Authored] Label? _text;
    [Authored] string _format = "{0}";

    /// <summary>
    /// Null before the first call, so that a first 0 is written too.
    /// </summary>
    int? _value;

    public void SetValue(int value)
    {
        if (_value == value) return;
        _value = value;
        if (!_text.Exists()) _text = Get<Label>();
        if (_text.Exists()) _text.Text = string.Format(CultureInfo.InvariantCulture, _format, value);
    }
}
