using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Lends objects that are costly to make, to any thread. A capacity above 0 is the most it ever makes. Who takes one resets it.
/// </summary>
public sealed class ObjectPool<T>(Func<T> objectGenerator, int capacity = 0) where T : class
{
    readonly ConcurrentBag<T> _objects = [];
    readonly Func<T> _objectGenerator = objectGenerator ?? throw new ArgumentNullException(nameof(objectGenerator));
    int _count;

    /// <summary>How many it made so far.</summary>
    public int Count => _count;

    /// <summary>Nothing when all are lent and no more may be made.</summary>
    public T? Get() => _objects.TryTake(out var free) ? free : MayMakeOne() ? _objectGenerator() : null;

    public bool TryGet([NotNullWhen(true)] out T? item) => (item = Get()) is not null;

    public bool CanGet() => !_objects.IsEmpty || capacity <= 0 || _count < capacity;

    public void Return(T? item)
    {
        if (item is not null) _objects.Add(item);
    }

    bool MayMakeOne()
    {
        if (Interlocked.Increment(ref _count) <= capacity || capacity <= 0) return true;
        Interlocked.Decrement(ref _count);
        return false;
    }
}
