using System.Globalization;

namespace Keel;

/// <summary>A language that players can choose; its name is written in itself.</summary>
public sealed record Language(string Code, string Name)
{
    public Dictionary<string, string> Terms { get; init; } = [];

    /// <summary>How its readers expect numbers, dates and the order of lists. Never for data.</summary>
    public CultureInfo Culture { get; } = CultureInfo.GetCultureInfo(Code);
}
