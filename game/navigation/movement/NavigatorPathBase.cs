using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum NavigatorPathState
{
    None, Queued, Dequeued, Processing, Processed, Navigating, Navigated, Canceled, Interupted, Recalculate,
}

/// <summary>A navigator's request for a way to a target and, once it has been searched, the way itself.</summary>
public abstract class NavigatorPathBase
{
    bool _recalculateOnProcessed;

    protected NavigatorPathBase(Navigator navigator, ITarget target)
    {
        (Navigator, Target) = (navigator, target);
        target.AddQueuedPath(this);
    }

    public Navigator Navigator { get; }

    public ITarget Target { get; }

    public NavigatorPathState State { get; private set; }

    /// <summary>The search has ended, with or without a way.</summary>
    public bool Processed => State > NavigatorPathState.Processing;

    public bool NoPathFound { get; set; }

    /// <summary>The way ends short of the target.</summary>
    public bool IncompletePath { get; set; }

    /// <summary>How it was finished.</summary>
    public ProjectFlags Flags { get; private set; }

    public Action? NavigationFinished { get; set; }

    /// <summary>The nodes or corners that are left.</summary>
    public abstract int Length { get; }

    bool HasEnded => State is NavigatorPathState.Navigated or NavigatorPathState.Canceled;

    /// <summary>A change that isn't part of a path's life is reported, and made all the same.</summary>
    public void SetState(NavigatorPathState state)
    {
        if (state == State) return;
        if (!IsExpected(State, state))
            Log.Error($"'{Navigator}' its {GetType().Name} with target '{Target}' is changing its State from '{State}' to "
                + $"'{state}'. This is unexpected behaviour!", Navigator);
        Enter(state);
        if (!_recalculateOnProcessed || !Processed) return;
        _recalculateOnProcessed = false;
        Recalculate();
    }

    /// <summary>False when the target is gone; the path is then processed without a way.</summary>
    public bool ValidateTarget()
    {
        if (Target.Exists()) return true;
        NoPathFound = true;
        Enter(NavigatorPathState.Processed);
        return false;
    }

    /// <summary>Asks the mover to search again: at once, or as soon as the running search has ended.</summary>
    public void Recalculate()
    {
        // A search that hasn't begun will see the change anyway.
        if (State < NavigatorPathState.Processing || HasEnded) return;
        if (State == NavigatorPathState.Processing)
        {
            _recalculateOnProcessed = true;
            return;
        }
        ClearNodes();
        (NoPathFound, IncompletePath) = (false, false);
        Enter(NavigatorPathState.Recalculate);
    }

    public void FinishPath(ProjectFlags flags)
    {
        Flags = flags;
        End(NavigatorPathState.Navigated);
        NavigationFinished?.Invoke();
    }

    /// <summary>Gives the path up in silence: its target, the queue and the nodes all forget it.</summary>
    public void Drop()
    {
        if (!HasEnded) End(NavigatorPathState.Canceled);
        ClearNodes();
    }

    public abstract void ClearNodes();

    /// <summary>Appends the points that are left, each moved by the offset.</summary>
    public abstract void PopulateLineRenderer(List<Vector3> linePath, Vector3 offset);

    public virtual bool TryGetNextNode<T>([NotNullWhen(true)] out T? nextNode) where T : PathfindingNode
    {
        nextNode = null;
        return false;
    }

    protected abstract bool IsExpected(NavigatorPathState from, NavigatorPathState to);

    protected virtual void OnStateChanged(NavigatorPathState from) { }

    void End(NavigatorPathState state)
    {
        Enter(state);
        Target.RemoveQueuedPath(this);
    }

    void Enter(NavigatorPathState state)
    {
        var from = State;
        State = state;
        OnStateChanged(from);
    }
}
