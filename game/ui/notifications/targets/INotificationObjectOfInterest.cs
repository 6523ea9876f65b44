namespace WrackleGame;

/// <summary>What a notice or a warning bubble points at.</summary>
public interface INotificationObjectOfInterest
{
    [OnlyAlive] SceneObject? SceneObjectOfInterest { get; }

    ObjectType ObjectOfInterestType { get; }

    string NotificationReplaceVariables(string text);

    void NotificationLeftClick();

    /// <summary>Whether the other stands for the same thing.</summary>
    bool IsMatch(INotificationObjectOfInterest? other);
}
