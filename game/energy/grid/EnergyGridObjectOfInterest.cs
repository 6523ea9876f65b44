namespace WrackleGame;

/// <summary>A grid in a notice or a warning bubble: a click takes the camera to its first link.</summary>
public sealed class EnergyGridObjectOfInterest(EnergyGrid grid) : INotificationObjectOfInterest
{
    [OnlyAlive] public SceneObject? SceneObjectOfInterest => grid.Links is [var first, ..] ? first.OrNull()?.SceneObject : null;

    public ObjectType ObjectOfInterestType =>
        grid.Links is [EnergyGridDecorationComponent, ..] ? ObjectType.Decoration : ObjectType.Buildable;

    public string NotificationReplaceVariables(string text) => text;

    public void NotificationLeftClick()
    {
        if (SceneObjectOfInterest is not { } link) return;
        CameraController.Instance?.Lock(link, zoomLevel: 0);
        Selector.Select(link, ObjectOfInterestType, playSelectionSound: true);
    }

    public bool IsMatch(INotificationObjectOfInterest? other) =>
        other is EnergyGridObjectOfInterest && other.SceneObjectOfInterest == SceneObjectOfInterest;
}
