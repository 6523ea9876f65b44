/*
 * Sorts in place by insertion; the other overloads lead to the one that takes a comparison.
 */
using System.Runtime.InteropServices;

namespace WrackleGame;

/// <summary>Sorts short lists so that equal items keep their order.</summary>
public static class Sorting
{
    public static void SlowSort<T>(List<T> list) where T : IComparable<T> =>
        SlowSort(list, (placed, item) => placed.CompareTo(item));

    public static void SlowSort<T>(List<T> list, IComparer<T> comparer) => SlowSort(list, comparer.Compare);

    public static void SlowSort<T>(List<T> list, Comparison<T> comparison)
    {
        var items = CollectionsMarshal.AsSpan(list);
        for (var i = 1; i < items.Length; i++)
        {
            var item = items[i];
            var place = 0;
            while (place < i && comparison(items[place], item) <= 0) place++;
            // With 1, 3, 2 and i = 2, place is 1: the 3 moves to slot 2, then the 2 takes slot 1.
            items[place..i].CopyTo(items[(place + 1)..]);
            items[place] = item;
        }
    }
}
