using System.Collections;

namespace WrackleGame;

/// <summary>
/// A routine that tells its listeners when it ended, and in which a failing nested routine is logged and costs only itself.
/// </summary>
public sealed class MBCoroutine
{
    static readonly PerProcess<List<MBCoroutine>> Running = new(() => []);

    readonly Component? _motor;
    Routine? _routine;
    bool _reachedEnd;
    bool _isCompleted;

    MBCoroutine(Component? motor) => _motor = motor;

    /// <summary>Hears the routine and whether it was stopped, by hand or with its owner, before its end.</summary>
    public Signal<MBCoroutine, bool> Completed { get; } = new();

    public static MBCoroutine Start(IEnumerator routine, Component? motor)
    {
        var started = new MBCoroutine(motor.OrNull());
        Running.Value.Add(started);
        started._routine = Routines.Start(started.Run(routine), motor.OrNull() ?? CoroutineMotor.Instance);
        return started;
    }

    public void Stop()
    {
        _routine?.Stop();
        Complete(stopped: true);
    }

    public static void Stop(Component motor)
    {
        foreach (var routine in Running.Value.ToArray())
            if (ReferenceEquals(routine._motor, motor)) routine.Stop();
    }

    public static bool HasActiveCoroutines(Component motor) =>
        Running.Value.Exists(routine => ReferenceEquals(routine._motor, motor));

    /// <summary>Tells the listeners of routines that ended with their owner; the game manager calls it every frame.</summary>
    public static void ValidateCoroutines()
    {
        var running = Running.Value;
        // Listeners may stop other routines.
        for (var i = running.Count - 1; i >= 0; i = Math.Min(i, running.Count) - 1)
            if (running[i]._routine is { IsDone: true }) running[i].Complete(stopped: !running[i]._reachedEnd);
    }

    IEnumerator Run(IEnumerator routine)
    {
        yield return Guard(routine);
        _reachedEnd = true;
        // One that ended within Start has no listeners yet: they hear it at the end of the frame.
        if (_routine is not null) Complete(stopped: false);
    }

    IEnumerator Guard(IEnumerator routine)
    {
        try
        {
            while (true)
            {
                try
                {
                    if (!routine.MoveNext()) yield break;
                }
                catch (Exception error)
                {
                    Log.Exception(new Exception("Coroutine Exception", error), _motor);
                    yield break;
                }
                yield return routine.Current is IEnumerator inner ? Guard(inner) : routine.Current;
            }
        }
        finally { (routine as IDisposable)?.Dispose(); }
    }

    void Complete(bool stopped)
    {
        if (_isCompleted) return;
        _isCompleted = true;
        Completed.Raise(this, stopped);
        Running.Value.Remove(this);
    }
}
