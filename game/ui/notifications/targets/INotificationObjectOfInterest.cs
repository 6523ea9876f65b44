namespace WrackleGame;

/// <summary>What a notice or a warning bubble points at.</summary>
public interface INotificationObjectOfInterest
{
    [OnlyAlive] SceneObject? SceneObjectOfInterest { get; }

    ObjectType ObjectOfInterestType { get; }

    /// <summary>It isn't gone: a click has something to show.</summary>
    bool CanBeShown => SceneObjectOfInterest is not null;

    /// <summary>A click shows something in the town, which the chart would hide, and not a window.</summary>
    bool IsSeenInTown => CanBeShown
        && ObjectOfInterestType is not (ObjectType.Day or ObjectType.Research or ObjectType.Tutorial or ObjectType.Quest);

    string NotificationReplaceVariables(string text);

    void NotificationLeftClick();

    /// <summary>Whether the other stands for the same thing.</summary>
    bool IsMatch(INotificationObjectOfInterest? other);
}
