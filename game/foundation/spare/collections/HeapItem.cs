namespace WrackleGame;

/// <summary>Stands in a <see cref="Heap2{THeapItem, T}"/> for a value that knows nothing of heaps.</summary>
public abstract class HeapItem<T> : IHeapItem<HeapItem<T>>
{
    public T Reference { get; set; } = default!;

    /// <summary>Above zero when this one belongs nearer the top than the other value.</summary>
    public abstract int CompareTo(T other);

    public sealed override int CompareTo(HeapItem<T> other) => CompareTo(other.Reference);
}
