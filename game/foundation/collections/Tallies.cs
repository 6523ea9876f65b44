namespace WrackleGame;

/// <summary>Counting in a dictionary.</summary>
public static class Tallies
{
    public static void IncrementCount<T>(this Dictionary<T, int> tally, T key, int amount = 1) where T : notnull =>
        tally[key] = tally.GetValueOrDefault(key) + amount;

    /// <summary>Never below 0, and what was never counted gets no entry.</summary>
    public static void DecrementCount<T>(this Dictionary<T, int> tally, T key) where T : notnull
    {
        if (tally.GetValueOrDefault(key) > 0) tally[key]--;
    }

    public static int SumWhere<T>(this IReadOnlyDictionary<T, int> tally, Predicate<T> match) =>
        tally.Sum(entry => match(entry.Key) ? entry.Value : 0);
}
