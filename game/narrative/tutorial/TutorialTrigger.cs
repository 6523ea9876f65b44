namespace WrackleGame;

/// <summary>The moments at which a new player is pointed to a help topic. The story manager runs a copy.</summary>
public sealed class TutorialTrigger : Asset
{
    [Authored] TutorialNotificationTriggerBase[] _triggerActions = [];

    /// <summary>Arms those that have not fired, in a new game and after a load.</summary>
    public void Initialize()
    {
        foreach (var trigger in _triggerActions) trigger.Initialize(trigger.WasTriggered);
    }

    public void Update()
    {
        foreach (var trigger in _triggerActions)
            if (!trigger.WasTriggered) trigger.Update();
    }

    public void Reset()
    {
        foreach (var trigger in _triggerActions) trigger.WasTriggered = false;
    }

    public void PopulateTriggeredTutorials(List<int> ids) =>
        ids.AddRange(_triggerActions.Where(trigger => trigger.WasTriggered).Select(trigger => (int)trigger.ID));

    public void RestoreTriggeredTutorials(List<int> ids)
    {
        foreach (var id in ids) MarkTriggered((TutorialID)id);
    }

    /// <summary>Also without its notice, for who has read the topic by himself.</summary>
    public void MarkTriggered(TutorialID id) =>
        Array.Find(_triggerActions, trigger => trigger.ID == id)?.WasTriggered = true;
}
