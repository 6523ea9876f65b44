namespace Keel;

/// <summary>
/// A list of listeners, called in the order of adding. A call works on a snapshot; listeners whose owner was destroyed are
/// skipped, and one that fails is logged without stopping the others.
/// </summary>
public abstract class SignalBase<TListener> where TListener : Delegate
{
    // Replaced, never edited: whoever walks it keeps his snapshot without copying.
    TListener[] _listeners = [];

    public int Count => _listeners.Length;

    public void Add(TListener listener) => _listeners = [.. _listeners, listener];

    public bool Remove(TListener listener)
    {
        var index = Array.IndexOf(_listeners, listener);
        if (index < 0) return false;
        _listeners = [.. _listeners.AsSpan(0, index), .. _listeners.AsSpan(index + 1)];
        return true;
    }

    public bool Contains(TListener listener) => Array.IndexOf(_listeners, listener) >= 0;

    public void Clear() => _listeners = [];

    protected ReadOnlySpan<TListener> Snapshot => _listeners;

    protected static bool IsHeard(TListener listener) => listener.Target is not IAlive { IsAlive: false };

    protected static void Failed(TListener listener, Exception error) => Log.Exception(error, listener.Target);
}

public sealed class Signal : SignalBase<Action>
{
    public void Raise()
    {
        foreach (var listener in Snapshot)
        {
            if (!IsHeard(listener)) continue;
            try { listener(); }
            catch (Exception error) { Failed(listener, error); }
        }
    }
}

public sealed class Signal<T> : SignalBase<Action<T>>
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

public sealed class Signal<T1, T2> : SignalBase<Action<T1, T2>>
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
