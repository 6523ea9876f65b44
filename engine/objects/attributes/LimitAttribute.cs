namespace Keel;

/// <summary>What an authored number may be, both ends included. The content check holds authors to it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LimitAttribute(double lower, double upper = double.PositiveInfinity) : Attribute
{
    public bool Allows(double value) => value >= lower && value <= upper;

    public override string ToString() => double.IsPositiveInfinity(upper) ? $"{lower} or more" : $"{lower} to {upper}";
}
