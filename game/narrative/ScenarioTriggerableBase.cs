namespace WrackleGame;

/// <summary>Something that the story does when it is triggered: at most once, unless it says otherwise.</summary>
public abstract class ScenarioTriggerableBase
{
    [Authored] bool _isRetriggerable;

    public bool WasTriggered { get; private set; }

    public bool TryTrigger(AgentDescriptor? actor)
    {
        if (WasTriggered || !Trigger(actor)) return false;
        WasTriggered = !_isRetriggerable;
        return true;
    }

    /// <summary>Whether it took place.</summary>
    protected abstract bool Trigger(AgentDescriptor? actor);
}
