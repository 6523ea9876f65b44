namespace WrackleGame;

static class WeightedDraw
{
    /// <summary>
    /// One roll of the dice, each entry with a chance in proportion to its weight; entries of weight 0 take no part. A roll of
    /// exactly the total falls to the last one that does.
    /// </summary>
    public static T Pick<T>(IReadOnlyList<T> entries, Func<T, float> weightOf)
    {
        var total = 0f;
        foreach (var entry in entries) total += weightOf(entry);
        var drawn = Dice.Shared.Range(0, total);

        var reached = 0f;
        var last = -1;
        for (var i = 0; i < entries.Count; i++)
        {
            var weight = weightOf(entries[i]);
            if (weight == 0) continue;
            reached += weight;
            last = i;
            if (drawn < reached) break;
        }
        return last >= 0 ? entries[last] : throw new NotSupportedException("[WeightedList.ReturnRandom] No Object was returned!");
    }
}
