using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Picks from the shared dice. How often they roll is a rule: worlds grow from seeds.</summary>
public static partial class Extensions
{
    /// <summary>One roll; the list must not be empty.</summary>
    public static T GetRandom<T>(this IReadOnlyList<T> list) => list[list.GetRandomIndex()];

    public static T GetRandom<T>(this IReadOnlyList<T> list, out int index) => list[index = list.GetRandomIndex()];

    public static int GetRandomIndex<T>(this IReadOnlyList<T> list) => Dice.Shared.Range(0, list.Count);

    /// <summary>One roll, none for a missing or empty list.</summary>
    public static bool TryGetRandom<T>(this IReadOnlyList<T>? list, [MaybeNullWhen(false)] out T item) =>
        list.TryGetRandom(out item, out _);

    public static bool TryGetRandom<T>(this IReadOnlyList<T>? list, [MaybeNullWhen(false)] out T item, out int index)
    {
        var found = list.TryGetRandomIndex(out index);
        item = found ? list![index] : default;
        return found;
    }

    public static bool TryGetRandomIndex<T>(this IReadOnlyList<T>? list, out int index)
    {
        index = list.IsNullOrEmpty() ? -1 : list.GetRandomIndex();
        return index >= 0;
    }

    /// <summary>Takes a random entry out of the bag; an empty bag is filled first.</summary>
    public static T DrawFromBag<T>(this List<T> bag, IEnumerable<T> refill)
    {
        if (bag.Count == 0) bag.AddRange(refill);
        var drawn = bag.GetRandom(out var index);
        bag.RemoveAt(index);
        return drawn;
    }

    /// <summary>One roll for each item, from the last to the first.</summary>
    public static void Shuffle<T>(this IList<T> items)
    {
        for (var last = items.Count - 1; last >= 0; last--)
        {
            var drawn = Dice.Shared.Range(0, last + 1);
            (items[drawn], items[last]) = (items[last], items[drawn]);
        }
    }
}
