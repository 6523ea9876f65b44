/*
 * Gives several answers to an index outside the list: a failed try, null, the nearest item or
 * counting around. The lookups built on IsValidIndex accept a missing list, while the clamped and
 * wrapped ones go through Filled and throw on a missing or empty one.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Reaching into lists with indices that may lie outside.</summary>
public static partial class Extensions
{
    public static bool IsValidIndex<T>([NotNullWhen(true)] this IReadOnlyList<T>? list, int index) =>
        list is not null && index >= 0 && index < list.Count;

    public static bool TryGetValueAtIndex<T>(this IReadOnlyList<T>? list, int index, [MaybeNullWhen(false)] out T item)
    {
        var isValid = list.IsValidIndex(index);
        item = isValid ? list![index] : default;
        return isValid;
    }

    public static T? GetValueOrNull<T>(this IReadOnlyList<T>? list, int index) where T : class =>
        list.IsValidIndex(index) ? list[index] : null;

    /// <summary>The nearest index that the list has.</summary>
    public static int ClampIndex<T>(this IReadOnlyList<T>? list, int index) => Math.Clamp(index, 0, Filled(list).Count - 1);

    /// <summary>
    /// In a list of three, index 7 gives the item at 2 and index -4 the one at 0.
    /// </summary>
    public static T GetValueClamped<T>(this IReadOnlyList<T>? list, int index) => Filled(list)[list.ClampIndex(index)];

    /// <summary>Counts around the list: -1 is the last item.</summary>
    public static T GetValueWrapped<T>(this IReadOnlyList<T>? list, int index) =>
        Filled(list)[Math.WrapIndex(index, list!.Count)];

    /// <summary>Stays at the end.</summary>
    public static int GetNextIndex<T>(this IReadOnlyList<T> list, int currentIndex) => Math.Min(currentIndex + 1, list.Count - 1);

    /// <summary>Stays at the start.</summary>
    public static int GetPreviousIndex<T>(this IReadOnlyList<T> _, int currentIndex) => Math.Max(currentIndex - 1, 0);

    /// <summary>
    /// Without this check an empty list would give Math.Clamp an upper bound of -1, below its lower
    /// bound of 0, and the error wouldn't mention the list.
    /// </summary>
    static IReadOnlyList<T> Filled<T>(IReadOnlyList<T>? list) =>
        list.IsNullOrEmpty() ? throw new ArgumentException("The list has no items", nameof(list)) : list;
}
