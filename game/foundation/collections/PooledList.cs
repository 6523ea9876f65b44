namespace WrackleGame;

/// <summary>
/// A list that is borrowed with Get and handed back by disposing it, so that work of every frame makes no new lists. Keep no
/// reference to it afterwards. Any thread may borrow; a borrowed list belongs to its borrower.
/// </summary>
public sealed class PooledList<T> : List<T>, IDisposable
{
    static readonly PerProcess<Stack<PooledList<T>>> Free = new(() => new());
    static readonly Lock Lending = new();

    PooledList() { }

    public bool IsPooled { get; private set; }

    /// <summary>The list that was handed back last, or a new one.</summary>
    public static PooledList<T> Get()
    {
        lock (Lending)
        {
            if (!Free.Value.TryPop(out var list)) return [];
            list.IsPooled = false;
            return list;
        }
    }

    public static PooledList<T> Get(int minimumCapacity)
    {
        var list = Get();
        if (list.Capacity < minimumCapacity) list.Capacity = minimumCapacity;
        return list;
    }

    public static PooledList<T> Get(IEnumerable<T> items)
    {
        var list = Get();
        list.AddRange(items);
        return list;
    }

    public new void Add(T item)
    {
        RefuseWhenPooled();
        base.Add(item);
    }

    public new void AddRange(IEnumerable<T> items)
    {
        RefuseWhenPooled();
        base.AddRange(items);
    }

    public void Dispose()
    {
        lock (Lending)
        {
            if (!IsPooled)
            {
                Clear();
                Free.Value.Push(this);
                IsPooled = true;
                return;
            }
        }
        Log.Warning("A PooledList.List that is pooled cannot be pooled again!");
    }

    void RefuseWhenPooled()
    {
        if (IsPooled)
            throw new NotSupportedException($"Adding items to a pooled list of type {typeof(T).FullName} is not support!");
    }
}
