using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A heap of any values: each is wrapped in an item, so one value can be in several heaps at once.</summary>
public sealed class Heap2<THeapItem, T>(int capacity) where THeapItem : HeapItem<T>, new()
{
    readonly Heap<HeapItem<T>> _heap = new(Math.Max(1, capacity));

    public int Count => _heap.Count;

    public ReadOnlySpan<HeapItem<T>> Items => _heap.Items;

    public THeapItem Add(T item)
    {
        var heapItem = new THeapItem { Reference = item };
        _heap.Add(heapItem);
        return heapItem;
    }

    /// <summary>Takes the top; there must be one.</summary>
    public THeapItem RemoveFirst() => (THeapItem)_heap.RemoveFirst();

    public void Remove(THeapItem heapItem) => _heap.Remove(heapItem);

    /// <summary>After the item's value has become greater.</summary>
    public void UpdateItem(THeapItem heapItem) => _heap.UpdateItem(heapItem);

    public bool Contains(THeapItem heapItem) => _heap.Contains(heapItem);

    public bool Contains(T item) => TryReturnExistingHeapItem(item, out _);

    /// <summary>Looks through all items: keep the one that Add returns where that matters.</summary>
    public bool TryReturnExistingHeapItem(T item, [NotNullWhen(true)] out THeapItem? heapItem)
    {
        foreach (var held in Items)
        {
            if (!EqualityComparer<T>.Default.Equals(held.Reference, item)) continue;
            heapItem = (THeapItem)held;
            return true;
        }
        heapItem = null;
        return false;
    }

    public void Clear() => _heap.Clear();
}
