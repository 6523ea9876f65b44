namespace Keel;

/// <summary>Which part of an axis counts.</summary>
public enum AxisRange { Full, Positive, Negative }

/// <summary>
/// What works an action: "W", "PadLeftY+" for the upper half of a stick's way, and with a minus in front what pushes the action's
/// axis the other way, as in "-MouseWheel".
/// </summary>
public readonly record struct InputBinding(InputElement Element, AxisRange Range = AxisRange.Full, bool IsNegative = false)
{
    public static bool TryParse(string text, out InputBinding binding)
    {
        binding = default;
        if (text.Length == 0) return false;
        var isNegative = text.StartsWith('-');
        var name = text.AsSpan(isNegative ? 1 : 0).TrimEnd("+-").ToString();
        var range = text[^1] switch { '+' => AxisRange.Positive, '-' => AxisRange.Negative, _ => AxisRange.Full };
        var isKnown = InputElement.TryParse(name, out var element);
        binding = new(element, range, isNegative);
        return isKnown && (range == AxisRange.Full || element.IsAxis);
    }

    public override string ToString() =>
        (IsNegative ? "-" : "") + Element + Range switch { AxisRange.Positive => "+", AxisRange.Negative => "-", _ => "" };
}
