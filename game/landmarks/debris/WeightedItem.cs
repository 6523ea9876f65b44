namespace WrackleGame;

/// <summary>One entry of a patch's draw. Content writes it as "driftwood 18": what it is, and its weight.</summary>
public abstract class WeightedItem
{
    public abstract float WeightedChance { get; }

    /// <summary>It is drawn before the others, and never among them.</summary>
    public abstract bool Guaranteed { get; }

    /// <param name="entries">What may be drawn; the same entry can come up many times.</param>
    /// <param name="amount">How many, the guaranteed ones included.</param>
    /// <param name="includeAllGuaranteedItems">Otherwise only one of them is taken.</param>
    public static ListPool<T>.List ReturnItems<T>(List<T> entries, int amount, bool includeAllGuaranteedItems)
        where T : WeightedItem
    {
        using var general = ListPool<T>.Get(entries);
        using var guaranteed = ListPool<T>.Get();
        Sorting.SlowSort(general, static (one, other) => other.WeightedChance.CompareTo(one.WeightedChance));
        guaranteed.AddRangeWhere(general, static entry => entry.Guaranteed);
        general.RemoveAll(static entry => entry.Guaranteed);

        var drawn = ListPool<T>.Get();
        if (includeAllGuaranteedItems) drawn.AddRange(guaranteed);
        else if (guaranteed.Count > 0) drawn.Add(Draw(guaranteed));
        while (general.Count > 0 && drawn.Count < amount) drawn.Add(Draw(general));
        return drawn;
    }

    static T Draw<T>(List<T> entries) where T : WeightedItem =>
        WeightedDraw.Pick(entries, static entry => entry.WeightedChance);
}

public sealed class WeightedItemProperty : WeightedItem
{
    [Authored] public ItemProperties ItemProperties = null!;
    [Authored] float _weightedChance = 1;
    [Authored] bool _guaranteed;

    /// <summary>Drawn, it leaves its place in the patch empty.</summary>
    [Authored] public bool ExcludeFromRespawning;

    public override float WeightedChance => _weightedChance;
    public override bool Guaranteed => _guaranteed;
}

public sealed class WeightedCompositeProperty : WeightedItem
{
    [Authored] public CompositedWrackleProperties CompositedWrackleProperties = null!;
    [Authored] float _weightedChance = 1;
    [Authored] bool _guaranteed;

    public override float WeightedChance => _weightedChance;
    public override bool Guaranteed => _guaranteed;
}
