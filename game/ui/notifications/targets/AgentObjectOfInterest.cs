namespace WrackleGame;

/// <summary>A drifter: a click selects him and leaves the camera where it is.</summary>
public sealed class AgentObjectOfInterest(Agent agent) : INotificationObjectOfInterest
{
    public Agent Agent => agent;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => agent.SceneObject.OrNull();

    public ObjectType ObjectOfInterestType => ObjectType.Agent;

    public string NotificationReplaceVariables(string text) =>
        text.Replace("%NAME%", agent.Name, StringComparison.OrdinalIgnoreCase);

    public void NotificationLeftClick()
    {
        if (SceneObjectOfInterest is { } drifter) Selector.Select(drifter, ObjectType.Agent, playSelectionSound: true);
    }

    public bool IsMatch(INotificationObjectOfInterest? other) => other is AgentObjectOfInterest target && target.Agent == agent;
}
