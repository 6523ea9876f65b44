namespace Keel;

/// <summary>A field that content fills: bound strictly from authored data, copied with a template, read-only in play.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute(string? name = null) : Attribute
{
    /// <summary>The name in content where it isn't simply the field's.</summary>
    public string? Name => name;

    /// <summary>The id of the asset that is meant where content says nothing.</summary>
    public string? Default { get; init; }
}

/// <summary>Lower runs earlier within a stage; classes without it have 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int value) : Attribute
{
    public int Value => value;
}

/// <summary>What an authored number may be, both ends included. The content check holds authors to it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LimitAttribute(double lower, double upper = double.PositiveInfinity) : Attribute
{
    public bool Allows(double value) => value >= lower && value <= upper;

    public override string ToString() => double.IsPositiveInfinity(upper) ? $"{lower} or more" : $"{lower} to {upper}";
}

/// <summary>Marks what has asked <see cref="Alive.Exists"/> already: its answer may be used with '?.' and '??'.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class OnlyAliveAttribute : Attribute;
