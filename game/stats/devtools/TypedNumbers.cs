/*
 * Parses and prints numbers in the invariant culture, so 2.5 keeps its point whatever the system's
 * language.
 */
using System.Globalization;

namespace WrackleGame;

/// <summary>Numbers in the developer's fields read the same in every language.</summary>
static class TypedNumbers
{
    public static bool TryRead(string text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    /// <summary>
    /// Parsing alone would let NaN and infinities through, hence the second test.
    /// </summary>
    public static bool TryRead(string text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    public static void ShowNumber(this InputField field, float value) =>
        field.SetTextWithoutNotify(value.ToString("0.##", CultureInfo.InvariantCulture));
}
