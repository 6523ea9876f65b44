namespace Keel;

/// <summary>A language that players can choose; its name is written in itself.</summary>
public sealed record Language(string Code, string Name)
{
    internal Dictionary<string, string> Terms { get; init; } = [];
}
