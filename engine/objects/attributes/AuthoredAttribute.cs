namespace Keel;

/// <summary>A field that content fills: bound strictly from authored data, copied with a template, read-only in play.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute(string? name = null) : Attribute
{
    /// <summary>The name in content where it isn't simply the field's.</summary>
    public string? Name => name;

    /// <summary>The id of the asset that is meant where content says nothing.</summary>
    public string? Default { get; init; }

    /// <summary>
    /// On a map of texts: it takes the names that are no field of its record, and under "" a record written as one line.
    /// </summary>
    public bool TakesTheRest { get; init; }
}
