namespace Keel;

/// <summary>
/// A list of listeners, called in the order of adding. A call works on a snapshot; a listener ends with its owner, and one that
/// fails is logged without stopping the others.
/// </summary>
public abstract class SignalBase<TListener> where TListener : Delegate
{
    protected readonly record struct Entry(TListener Listener, IAlive? Owner)
    {
        public bool IsDead => Owner is { IsAlive: false };
    }

    /// <summary>Never edited: whoever walks one keeps his snapshot. New listeners go into the array behind its end.</summary>
    sealed record Listing(Entry[] Array, int Start, int End)
    {
        public static readonly Listing Empty = new([], 0, 0);

        public ReadOnlySpan<Entry> Entries => Array.AsSpan(Start, End - Start);
    }

    Listing _listing = Listing.Empty;

    public int Count => Snapshot.Length;

    protected ReadOnlySpan<Entry> Snapshot => _listing.Entries;

    public void Add(TListener listener)
    {
        if (_listing.End == _listing.Array.Length) CopyLiving();
        var (array, start, end) = _listing;
        array[end] = new(listener, ListenerOwner.Of(listener));
        _listing = new(array, start, end + 1);
    }

    public void AddOnce(TListener listener)
    {
        if (!Contains(listener)) Add(listener);
    }

    /// <summary>Removes the first that is equal: the same method of the same owner.</summary>
    public bool Remove(TListener listener)
    {
        var index = IndexOf(listener);
        if (index < 0) return false;
        if (Count == 1) Clear();
        // Listeners that wait for one event leave in the order in which they are called: that must cost nothing.
        // A short list is copied all the same, since the old array would keep the listener's owner in memory.
        else if (index == 0 && Count > 64) _listing = _listing with { Start = _listing.Start + 1 };
        else _listing = new([.. Snapshot[..index], .. Snapshot[(index + 1)..]], 0, Count - 1);
        return true;
    }

    public void RemoveAll(TListener listener)
    {
        while (Remove(listener)) { }
    }

    public void RemoveWhere(Predicate<TListener> match)
    {
        var kept = Array.FindAll(Snapshot.ToArray(), entry => !match(entry.Listener));
        _listing = new(kept, 0, kept.Length);
    }

    public bool Contains(TListener listener) => IndexOf(listener) >= 0;

    public void Clear() => _listing = Listing.Empty;

    /// <summary>A dead entry that a call meets takes all dead ones off the list.</summary>
    protected bool IsHeard(in Entry entry, ref bool hasPruned)
    {
        if (!entry.IsDead) return true;
        if (!hasPruned) CopyLiving();
        hasPruned = true;
        return false;
    }

    protected virtual void Failed(TListener listener, Exception error) =>
        Log.Exception(error, ListenerOwner.Of(listener) ?? listener.Target);

    int IndexOf(TListener listener)
    {
        var entries = Snapshot;
        for (var i = 0; i < entries.Length; i++)
            if (entries[i].Listener.Equals(listener)) return i;
        return -1;
    }

    /// <summary>Into a new array with room for as many again.</summary>
    void CopyLiving()
    {
        var living = 0;
        foreach (var entry in Snapshot)
            if (!entry.IsDead) living++;
        var (array, count) = (new Entry[Math.Max(4, living * 2)], 0);
        foreach (var entry in Snapshot)
            if (!entry.IsDead) array[count++] = entry;
        _listing = new(array, 0, count);
    }
}
