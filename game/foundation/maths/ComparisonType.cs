/*
 * Lets authored data pick a test for two values: the extension method orders the left one against
 * the right one and checks that order as the chosen number demands.
 */
namespace WrackleGame;

/// <summary>How an authored condition compares. Content stores the numbers.</summary>
public enum ComparisonType
{
    Equal = 0,
    NotEqual = 1,
    LessThan = 2,
    EqualOrLessThan = 3,
    EqualOrGreaterThan = 4,
    GreaterThan = 5,
}

public static partial class Extensions
{
    public static bool Compare<T>(this T left, ComparisonType comparisonType, T right) where T : IComparable<T>
    {
        // CompareTo promises only a sign, so the cases test against 0; a left 3 and right 5 give a
        // negative order.
        var order = left.CompareTo(right);
        return comparisonType switch
        {
            ComparisonType.Equal => order == 0,
            ComparisonType.NotEqual => order != 0,
            ComparisonType.LessThan => order < 0,
            ComparisonType.EqualOrLessThan => order <= 0,
            ComparisonType.EqualOrGreaterThan => order >= 0,
            ComparisonType.GreaterThan => order > 0,
            _ => throw new NotImplementedException($"Comparison type {comparisonType} not implemented!"),
        };
    }
}
