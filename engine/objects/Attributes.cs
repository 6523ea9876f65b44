namespace Keel;

/// <summary>A field that content fills: bound strictly from authored data, copied with a template, read-only in play.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Lower runs earlier within a stage; classes without it have 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int value) : Attribute
{
    public int Value => value;
}
