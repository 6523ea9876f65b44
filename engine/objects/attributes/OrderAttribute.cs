namespace Keel;

/// <summary>Lower runs earlier within a stage; classes without it have 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int value) : Attribute
{
    public int Value => value;
}
