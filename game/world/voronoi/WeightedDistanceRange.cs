namespace WrackleGame;

/// <summary>Lengths of a step from the minimum up to the maximum, and how often they are taken beside others.</summary>
public sealed class WeightedDistanceRange
{
    [Authored] public int Minimum, Maximum, Weight;

    public static int Shortest(WeightedDistanceRange[] ranges) =>
        ranges.Length == 0 ? int.MaxValue : ranges.Min(range => range.Minimum);

    /// <summary>None when no range has any weight.</summary>
    public static int? Draw(WeightedDistanceRange[] ranges)
    {
        var lot = Dice.Shared.Range(0, ranges.Sum(range => range.Weight));
        foreach (var range in ranges)
        {
            lot -= range.Weight;
            if (lot < 0) return Dice.Shared.Range(range.Minimum, range.Maximum);
        }
        return null;
    }
}
