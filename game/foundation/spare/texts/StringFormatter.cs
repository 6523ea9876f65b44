using System.Globalization;
using System.Text;

namespace WrackleGame;

/// <summary>Formats a text that changes often, such as a counter, in one builder that is used again.</summary>
public sealed class StringFormatter(int capacity)
{
    readonly StringBuilder _stringBuilder = new(capacity);

    public string Format(string format, params ReadOnlySpan<object?> args) =>
        _stringBuilder.Clear().AppendFormat(CultureInfo.GetCultureInfo(Texts.Language.Code), format, args).ToString();
}
