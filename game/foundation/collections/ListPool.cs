namespace WrackleGame;

/// <summary>The pool of lists of one kind.</summary>
public static class ListPool<T>
{
    public static PooledList<T> Get() => PooledList<T>.Get();

    public static PooledList<T> Get(int minimumCapacity) => PooledList<T>.Get(minimumCapacity);

    public static PooledList<T> Get(IEnumerable<T> items) => PooledList<T>.Get(items);

    /// <summary>Hands back a list that was passed on as a plain one.</summary>
    public static void Add(List<T>? list)
    {
        if (list is PooledList<T> pooled) pooled.Dispose();
        else Log.Warning("Trying to pool a list that is not poolable. This is a memory leak!");
    }
}
