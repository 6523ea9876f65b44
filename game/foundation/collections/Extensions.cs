using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Small operations on lists, texts and paths that the standard library doesn't have.</summary>
public static partial class Extensions
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IReadOnlyCollection<T>? collection) =>
        collection is null || collection.Count == 0;

    /// <summary>False for a missing list too.</summary>
    public static bool Contains<T>(this IReadOnlyList<T>? list, T element) => list is not null && list.IndexOf(element) >= 0;

    /// <summary>-1 when it isn't there.</summary>
    public static int IndexOf<T>(this IReadOnlyList<T> list, T element)
    {
        for (var i = 0; i < list.Count; i++)
            if (EqualityComparer<T>.Default.Equals(list[i], element)) return i;
        return -1;
    }

    /// <summary>The first match, or the default value.</summary>
    public static T? Find<T>(this IReadOnlyList<T> list, Predicate<T> match) =>
        list.TryFind(out var found, match) ? found : default;

    public static bool TryFind<T>(this IReadOnlyList<T> list, [MaybeNullWhen(false)] out T foundItem, Predicate<T> match)
    {
        for (var i = 0; i < list.Count; i++)
        {
            foundItem = list[i];
            if (match(foundItem)) return true;
        }
        foundItem = default;
        return false;
    }

    public static int FindCount<T>(this IReadOnlyList<T> list, Predicate<T> match)
    {
        var count = 0;
        for (var i = 0; i < list.Count; i++)
            if (match(list[i])) count++;
        return count;
    }

    /// <summary>The same items in the same order; a missing list equals an empty one.</summary>
    public static bool IsEqual<T>(this IReadOnlyList<T>? a, IReadOnlyList<T>? b) where T : IComparable<T>
    {
        if (a.IsNullOrEmpty() || b.IsNullOrEmpty()) return a.IsNullOrEmpty() && b.IsNullOrEmpty();
        if (a.Count != b.Count) return false;
        for (var i = 0; i < a.Count; i++)
            if (a[i].CompareTo(b[i]) != 0) return false;
        return true;
    }

    /// <summary>False when the list holds it already.</summary>
    public static bool AddUnique<T>(this IList<T> items, T itemToAdd)
    {
        if (items.Contains(itemToAdd)) return false;
        items.Add(itemToAdd);
        return true;
    }

    /// <summary>Whether at least one was new.</summary>
    public static bool AddUniqueRange<T>(this IList<T> items, IEnumerable<T> itemsToAdd)
    {
        var added = false;
        foreach (var item in itemsToAdd) added |= items.AddUnique(item);
        return added;
    }

    public static void AddRangeWhere<T>(this IList<T> list, IEnumerable<T> itemsToAdd, Predicate<T> match)
    {
        foreach (var item in itemsToAdd)
            if (match(item)) list.Add(item);
    }

    /// <summary>Removes the first occurrence of each.</summary>
    public static void RemoveRange<T>(this IList<T> items, IEnumerable<T> itemsToRemove)
    {
        foreach (var item in itemsToRemove) items.Remove(item);
    }

    /// <summary>Removes every occurrence; the others keep their order.</summary>
    public static bool Remove<T>(this Queue<T> queue, T itemToRemove)
    {
        var count = queue.Count;
        for (var left = count; left > 0; left--)
        {
            var item = queue.Dequeue();
            if (!EqualityComparer<T>.Default.Equals(item, itemToRemove)) queue.Enqueue(item);
        }
        return queue.Count < count;
    }

    /// <summary>Replaces what the destination holds; makes one when there is none.</summary>
    public static void CopyTo<T>(this IReadOnlyList<T> list, [NotNull] ref List<T>? destination)
    {
        destination ??= new(list.Count);
        destination.Clear();
        destination.AddRange(list);
    }

    public static List<T> Clone<T>(this IReadOnlyList<T> list) where T : ICloneable => [.. list.Select(item => (T)item.Clone())];

    public static TValue GetOrCreate<TKey, TValue>(this Dictionary<TKey, TValue> dictionary, TKey key)
        where TKey : notnull where TValue : new()
    {
        if (!dictionary.TryGetValue(key, out var value)) dictionary[key] = value = new();
        return value;
    }

    /// <summary>Hands a borrowed list back; any other is left alone.</summary>
    public static void Dispose<T>(this List<T>? listToRelease) => (listToRelease as ListPool<T>.List)?.Dispose();
}
