namespace Keel;

/// <summary>
/// A list of listeners, called in the order of adding. A call works on a snapshot; listeners whose owner was destroyed are
/// skipped, and one that fails is logged without stopping the others.
/// </summary>
public abstract class SignalBase<TListener> where TListener : Delegate
{
    /// <summary>Never edited: whoever walks one keeps his snapshot. New listeners go into the array behind its end.</summary>
    sealed record Listing(TListener[] Array, int Start, int End)
    {
        public static readonly Listing Empty = new([], 0, 0);

        public ReadOnlySpan<TListener> Listeners => Array.AsSpan(Start, End - Start);
    }

    Listing _listing = Listing.Empty;

    public int Count => _listing.Listeners.Length;

    public void Add(TListener listener)
    {
        var (array, start, end) = _listing;
        if (end == array.Length)
        {
            array = new TListener[Math.Max(4, Count * 2)];
            _listing.Listeners.CopyTo(array);
            (start, end) = (0, Count);
        }
        array[end] = listener;
        _listing = new(array, start, end + 1);
    }

    public void AddOnce(TListener listener)
    {
        if (!Contains(listener)) Add(listener);
    }

    /// <summary>Removes the first that is equal: the same method of the same owner.</summary>
    public bool Remove(TListener listener)
    {
        var (array, start, end) = _listing;
        var index = Array.IndexOf(array, listener, start, end - start);
        if (index < 0) return false;
        if (Count == 1) Clear();
        // Listeners that wait for one event leave in the order in which they are called: that must cost nothing.
        else if (index == start) _listing = new(array, start + 1, end);
        else _listing = new([.. array.AsSpan(start, index - start), .. array.AsSpan(index + 1, end - index - 1)], 0, Count - 1);
        return true;
    }

    public void RemoveAll(TListener listener)
    {
        while (Remove(listener)) { }
    }

    public bool Contains(TListener listener) => Snapshot.Contains(listener);

    public void Clear() => _listing = Listing.Empty;

    protected ReadOnlySpan<TListener> Snapshot => _listing.Listeners;

    protected static bool IsHeard(TListener listener) => listener.Target is not IAlive { IsAlive: false };

    protected virtual void Failed(TListener listener, Exception error) => Log.Exception(error, listener.Target);
}

public class Signal : SignalBase<Action>
{
    public void Raise() => Call(Snapshot);

    /// <summary>Calls everyone for the last time. Who is added meanwhile waits for the next call.</summary>
    public void RaiseAndClear()
    {
        var last = Snapshot;
        Clear();
        Call(last);
    }

    void Call(ReadOnlySpan<Action> listeners)
    {
        foreach (var listener in listeners)
        {
            if (!IsHeard(listener)) continue;
            try { listener(); }
            catch (Exception error) { Failed(listener, error); }
        }
    }
}

public class Signal<T> : SignalBase<Action<T>>
{
    public void Raise(T value)
    {
        foreach (var listener in Snapshot)
        {
            if (!IsHeard(listener)) continue;
            try { listener(value); }
            catch (Exception error) { Failed(listener, error); }
        }
    }
}

public class Signal<T1, T2> : SignalBase<Action<T1, T2>>
{
    public void Raise(T1 first, T2 second)
    {
        foreach (var listener in Snapshot)
        {
            if (!IsHeard(listener)) continue;
            try { listener(first, second); }
            catch (Exception error) { Failed(listener, error); }
        }
    }
}
