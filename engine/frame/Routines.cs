using System.Collections;

namespace Keel;

/// <summary>
/// Work in steps over frames. An iterator may yield null (next frame), a <see cref="Wait"/>, another <see cref="Routine"/>,
/// an iterator to run inside this one, or any <see cref="IWaited"/>.
/// </summary>
public sealed class Routine
{
    readonly Stack<IEnumerator> _nested = new();
    readonly List<Routine> _waiting = [];

    internal readonly Component? Host;
    internal object? WaitsFor;
    internal int SteppedIn = -1;
    bool _isStepping;

    internal Routine(IEnumerator steps, Component? host)
    {
        Host = host;
        _nested.Push(steps);
    }

    public bool IsDone { get; private set; }

    /// <summary>It may be called from its own step, which then runs on to its next yield.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        if (!_isStepping) DisposeSteps();
    }

    internal void Step()
    {
        SteppedIn = Frame.Number;
        WaitsFor = null;
        _isStepping = true;
        try { RunToYield(); }
        catch (Exception error)
        {
            Log.Exception(error, Host);
            IsDone = true;
        }
        _isStepping = false;
        if (!IsDone) return;
        DisposeSteps();
        // Whoever waits goes on in this very frame.
        foreach (var waiting in _waiting)
            if (!waiting.IsDone) waiting.Step();
        _waiting.Clear();
    }

    void RunToYield()
    {
        while (!IsDone && _nested.TryPeek(out var steps))
        {
            if (!steps.MoveNext())
            {
                _nested.Pop();
                continue;
            }
            if (IsDone) return;
            switch (steps.Current)
            {
                case Routine { IsDone: true }: continue;
                case Routine inner:
                    inner._waiting.Add(this);
                    WaitsFor = inner;
                    return;
                case IEnumerator inner:
                    _nested.Push(inner);
                    continue;
                case var other:
                    WaitsFor = other;
                    return;
            }
        }
        IsDone = true;
    }

    void DisposeSteps()
    {
        while (_nested.TryPop(out var steps))
        {
            try { (steps as IDisposable)?.Dispose(); }
            catch (Exception error) { Log.Exception(error, Host); }
        }
    }
}

/// <summary>Anything a routine can wait for: it is asked once a frame.</summary>
public interface IWaited
{
    bool IsDone { get; }
}

/// <summary>A wait whose work can be done on the spot, for a routine that runs to its end in one call.</summary>
public interface IHurried
{
    void FinishNow();
}

/// <summary>What a routine yields to wait for more than the next frame.</summary>
public abstract class Wait : IWaited
{
    public static readonly object EndOfFrame = new();

    public abstract bool IsDone { get; }

    public static Wait Seconds(float seconds) => new Until(Clock.Now + seconds, real: false);

    public static Wait RealSeconds(float seconds) => new Until(Clock.UnscaledNow + seconds, real: true);

    public static Wait For(Func<bool> isDone) => new Asked(isDone);

    sealed class Until(float time, bool real) : Wait
    {
        public override bool IsDone => (real ? Clock.UnscaledNow : Clock.Now) >= time;
    }

    sealed class Asked(Func<bool> isDone) : Wait
    {
        public override bool IsDone => isDone();
    }
}

public static class Routines
{
    static readonly PerProcess<List<Routine>> Running = new(() => []);

    /// <summary>Without a host it lives on, whatever scene is loaded.</summary>
    public static Routine Start(IEnumerator steps, Component? host = null)
    {
        var routine = new Routine(steps, host);
        if (host is { } owner)
        {
            if (!owner.IsAlive || !owner.SceneObject.ActiveInHierarchy)
            {
                Log.Error($"A routine can't start on '{owner.Name}', which is {(owner.IsAlive ? "inactive" : "destroyed")}",
                    owner);
                routine.Stop();
                return routine;
            }
            owner.SceneObject.HasRoutines = true;
        }
        Running.Value.Add(routine);
        routine.Step();
        return routine;
    }

    /// <summary>Runs an iterator and all it nests to the end in this call; waits don't wait, or finish at once.</summary>
    public static void RunToEnd(IEnumerator steps)
    {
        try
        {
            while (steps.MoveNext())
            {
                if (steps.Current is IEnumerator inner) RunToEnd(inner);
                else if (steps.Current is IHurried wait) wait.FinishNow();
            }
        }
        finally { (steps as IDisposable)?.Dispose(); }
    }

    public static void StopAllOf(Component host)
    {
        if (!host.SceneObject.HasRoutines) return;
        foreach (var routine in Running.Value.ToArray())
            if (ReferenceEquals(routine.Host, host)) routine.Stop();
    }

    internal static void StopAllOn(SceneObject owner)
    {
        owner.HasRoutines = false;
        foreach (var routine in Running.Value.FindAll(running => ReferenceEquals(running.Host?.SceneObject, owner)))
            routine.Stop();
    }

    internal static void RunDue() => Run(endOfFrame: false);

    internal static void RunEndOfFrame() => Run(endOfFrame: true);

    static void Run(bool endOfFrame)
    {
        var routines = Running.Value;
        var count = routines.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = routines[i];
            if (!routine.IsDone && IsDue(routine, endOfFrame)) routine.Step();
        }
        routines.RemoveAll(routine => routine.IsDone);
    }

    static bool IsDue(Routine routine, bool endOfFrame)
    {
        if (ReferenceEquals(routine.WaitsFor, Wait.EndOfFrame)) return endOfFrame;
        if (endOfFrame || routine.SteppedIn == Frame.Number) return false;
        try
        {
            return routine.WaitsFor switch
            {
                Routine inner => inner.IsDone,
                IWaited waited => waited.IsDone,
                _ => true,
            };
        }
        catch (Exception error)
        {
            Log.Exception(error, routine.Host);
            routine.Stop();
            return false;
        }
    }
}
