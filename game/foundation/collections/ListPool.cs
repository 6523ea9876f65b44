namespace WrackleGame;

/// <summary>
/// Lends lists, so that work of every frame makes no new ones. A list is handed back by disposing it; keep no reference to it
/// afterwards. Any thread may borrow; a borrowed list belongs to its borrower.
/// </summary>
public static class ListPool<T>
{
    static readonly PerProcess<Stack<List>> Free = new(() => new());
    static readonly Lock Lending = new();

    /// <summary>The list that was handed back last, or a new one.</summary>
    public static List Get()
    {
        lock (Lending) return Free.Value.TryPop(out var list) ? list.Lend() : [];
    }

    public static List Get(int minimumCapacity)
    {
        var list = Get();
        if (list.Capacity < minimumCapacity) list.Capacity = minimumCapacity;
        return list;
    }

    public static List Get(IEnumerable<T> items)
    {
        var list = Get();
        list.AddRange(items);
        return list;
    }

    /// <summary>Hands back a list that was passed on as a plain one.</summary>
    public static void Add(List<T>? list)
    {
        if (list is List pooled) pooled.Dispose();
        else Log.Warning("Trying to pool a list that is not poolable. This is a memory leak!");
    }

    public sealed class List : List<T>, IDisposable
    {
        public bool IsPooled { get; private set; }

        internal List Lend()
        {
            IsPooled = false;
            return this;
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
}
