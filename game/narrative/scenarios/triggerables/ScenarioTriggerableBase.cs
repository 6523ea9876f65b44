namespace WrackleGame;

/// <summary>Something that the story does when it is triggered: at most once, unless it says otherwise.</summary>
public abstract class ScenarioTriggerableBase
{
    [Authored] IScenarioTriggerableCondition[] _conditions = [];
    [Authored] bool _isRetriggerable;

    /// <summary>Days for which one that may take place again rests first.</summary>
    [Authored] int _pause;

    public bool IsRetriggerable => _isRetriggerable;

    public bool WasTriggered { get; private set; }

    /// <summary>The last time nothing came of it.</summary>
    public bool WasInVain { get; protected set; }

    /// <summary>The day from which it may take place again.</summary>
    public int RestsUntil { get; private set; }

    public bool IsResting => TimeManager.DayCount < RestsUntil && !WasInVain;

    /// <summary>What tells it from others of its kind; saves know it by that.</summary>
    protected virtual object? Subject => null;

    /// <param name="actor">The drifter that the caller has at hand: a scout, or the giver of a quest.</param>
    public bool TryTrigger(AgentDescriptor? actor)
    {
        if (WasTriggered || IsResting || !ConditionsAreMet() || !Trigger(actor)) return false;
        WasTriggered = !_isRetriggerable;
        RestsUntil = TimeManager.DayCount + _pause;
        return true;
    }

    public bool ConditionsAreMet() => _conditions.AreMet();

    /// <summary>Asks the run whether it has taken place already.</summary>
    public void Initialize() => WasTriggered = !_isRetriggerable && (WasTriggered || GetWasTriggered());

    public void Reset() => WasTriggered = false;

    public virtual void RestoreWasTriggered() => WasTriggered = !_isRetriggerable;

    public void RestoreRest(int until) => RestsUntil = until;

    /// <summary>What is still to be heard of its talk.</summary>
    public virtual InterruptedTalk? GetInterruptedTalk() => null;

    /// <summary>After a load, for the talk that it had then.</summary>
    public virtual void Resume(InterruptedTalk talk) { }

    public sealed override string ToString() => $"{GetType().Name} {Subject}".TrimEnd();

    /// <summary>Whether it took place.</summary>
    protected abstract bool Trigger(AgentDescriptor? actor);

    protected virtual bool GetWasTriggered() => false;
}

public static class ScenarioTriggerables
{
    /// <summary>Tries them in turn, until one takes place.</summary>
    public static bool TryTriggerFirst(this IEnumerable<ScenarioTriggerableBase> triggerables, AgentDescriptor? actor) =>
        triggerables.Any(triggerable => triggerable.TryTrigger(actor));
}
