/*
 * Signals with no, one or two arguments, which call their listeners before returning. A raise
 * walks the snapshot it began with, so listeners may add, remove or raise meanwhile: one removed
 * in mid-call is still called, one whose owner has died by its turn is not.
 */
namespace Keel;

public class Signal : SignalBase<Action>
{
    public void Raise() => Call(Snapshot);

    /// <summary>Calls everyone for the last time. Who is added meanwhile waits for the next call.</summary>
    public void RaiseAndClear()
    {
        var last = Snapshot;
        // Before the calls, or it would also drop what listeners add during them.
        Clear();
        Call(last);
    }

    void Call(ReadOnlySpan<Entry> entries)
    {
        var hasPruned = false;
        foreach (var entry in entries)
        {
            if (!IsHeard(entry, ref hasPruned)) continue;
            try { entry.Listener(); }
            catch (Exception error) { Failed(entry.Listener, error); }
        }
    }
}

public class Signal<T> : SignalBase<Action<T>>
{
    public void Raise(T value)
    {
        var hasPruned = false;
        foreach (var entry in Snapshot)
        {
            if (!IsHeard(entry, ref hasPruned)) continue;
            try { entry.Listener(value); }
            catch (Exception error) { Failed(entry.Listener, error); }
        }
    }
}

public class Signal<T1, T2> : SignalBase<Action<T1, T2>>
{
    public void Raise(T1 first, T2 second)
    {
        // Limits pruning to one copy per raise: if the second and third owners are dead, the
        // second entry removes both and the third is just skipped.
        var hasPruned = false;
        foreach (var entry in Snapshot)
        {
            if (!IsHeard(entry, ref hasPruned)) continue;
            try { entry.Listener(first, second); }
            catch (Exception error) { Failed(entry.Listener, error); }
        }
    }
}
