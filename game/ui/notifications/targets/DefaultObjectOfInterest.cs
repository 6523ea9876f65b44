namespace WrackleGame;

/// <summary>Any object: a click takes the camera there and selects it.</summary>
public sealed class DefaultObjectOfInterest(SceneObject? objectOfInterest, ObjectType objectOfInterestType)
    : INotificationObjectOfInterest
{
    [OnlyAlive] public SceneObject? SceneObjectOfInterest => objectOfInterest.OrNull();

    public ObjectType ObjectOfInterestType => objectOfInterestType;

    public string NotificationReplaceVariables(string text) => text;

    public void NotificationLeftClick() { }

    public bool IsMatch(INotificationObjectOfInterest? other) =>
        other?.ObjectOfInterestType == objectOfInterestType && other.SceneObjectOfInterest == SceneObjectOfInterest;
}
