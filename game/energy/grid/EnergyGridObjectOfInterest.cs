namespace WrackleGame;

/// <summary>A grid in a notice or a warning bubble: a click takes the camera to its first link.</summary>
public sealed class EnergyGridObjectOfInterest(EnergyGrid grid) : INotificationObjectOfInterest
{
    [OnlyAlive] public SceneObject? SceneObjectOfInterest => grid.Links is [var first, ..] ? first.OrNull()?.SceneObject : null;

    public ObjectType ObjectOfInterestType => grid.Links is [var first, ..] ? first.ObjectType : ObjectType.Buildable;

    public string NotificationReplaceVariables(string text) => text;

    public void NotificationLeftClick()
    {
        if (SceneObjectOfInterest is not { } link) return;
        CameraController.Instance?.Lock(link, zoomLevel: 0);
        Selector.Select(link, ObjectOfInterestType, playSelectionSound: true);
    }

    // Not by the first link: a grid that was merged away has none left, and must still be found to be struck off.
    public bool IsMatch(INotificationObjectOfInterest? other) => other == this;
}
