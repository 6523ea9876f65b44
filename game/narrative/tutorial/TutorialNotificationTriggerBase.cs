namespace WrackleGame;

/// <summary>Points to one help topic, at most once in a game.</summary>
public abstract class TutorialNotificationTriggerBase
{
    [Authored] TutorialID _id;

    public TutorialID ID => _id;
    public bool WasTriggered { get; set; }

    public virtual void Initialize(bool wasTriggered) => WasTriggered = wasTriggered;

    public virtual void Update() { }

    public bool Trigger()
    {
        if (WasTriggered) return false;
        TutorialEvent.Dispatch(GameEventType.TutorialNotification, _id);
        return WasTriggered = true;
    }

    /// <summary>With an event that objectives and scenarios can wait for.</summary>
    protected void Trigger(GameEventType followUp)
    {
        if (Trigger()) GameEvent.Dispatch(followUp);
    }
}
