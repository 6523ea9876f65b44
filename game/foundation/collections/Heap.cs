namespace WrackleGame;

/// <summary>An item that knows its place in a heap. The one that compares greatest stands at the top.</summary>
public abstract class IHeapItem<T>
{
    public int HeapIndex { get; set; }

    public abstract int CompareTo(T other);
}

/// <summary>Keeps the greatest item at hand, as paths do with the most promising place to go on from.</summary>
public sealed class Heap<T>(int maximumHeapSize) where T : IHeapItem<T>
{
    // The children of slot i are 2i + 1 and 2i + 2.
    T[] _items = new T[maximumHeapSize];

    public int Count { get; private set; }

    public ReadOnlySpan<T> Items => _items.AsSpan(0, Count);

    public void Add(T item)
    {
        if (Count == _items.Length) Array.Resize(ref _items, Count * 2);
        SiftUp(item, Count++);
    }

    /// <summary>Takes the top; there must be one.</summary>
    public T RemoveFirst()
    {
        var first = _items[0];
        Remove(first);
        return first;
    }

    public void Remove(T item)
    {
        if (!Contains(item)) return;
        var last = _items[--Count];
        _items[Count] = null!;
        if (ReferenceEquals(last, item)) return;
        // The last item comes from another branch: it may belong higher or lower here.
        SiftUp(last, item.HeapIndex);
        SiftDown(last, last.HeapIndex);
    }

    /// <summary>After the item has become greater.</summary>
    public void UpdateItem(T item) => SiftUp(item, item.HeapIndex);

    public bool Contains(T item) => item.HeapIndex < Count && ReferenceEquals(_items[item.HeapIndex], item);

    public void Clear()
    {
        Array.Clear(_items, 0, Count);
        Count = 0;
    }

    /// <summary>Hands over each item first, say to a pool.</summary>
    public void Clear(Action<T> callback)
    {
        foreach (var item in Items) callback(item);
        Clear();
    }

    void SiftUp(T item, int index)
    {
        while (index > 0)
        {
            var parent = (index - 1) / 2;
            if (item.CompareTo(_items[parent]) <= 0) break;
            Place(_items[parent], index);
            index = parent;
        }
        Place(item, index);
    }

    void SiftDown(T item, int index)
    {
        for (var child = 2 * index + 1; child < Count; child = 2 * index + 1)
        {
            if (child + 1 < Count && _items[child].CompareTo(_items[child + 1]) < 0) child++;
            if (item.CompareTo(_items[child]) >= 0) break;
            Place(_items[child], index);
            index = child;
        }
        Place(item, index);
    }

    void Place(T item, int index)
    {
        _items[index] = item;
        item.HeapIndex = index;
    }
}
