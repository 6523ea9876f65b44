namespace WrackleGame;

/// <summary>A building: a click takes the camera there. Its definition names it, also when it no longer stands.</summary>
public sealed class BuildableObjectOfInterest(
    SceneObject? objectOfInterest, BuildableProperties buildableProperties, bool selectObjectOfInterest = false)
    : INotificationObjectOfInterest
{
    public BuildableProperties BuildableProperties => buildableProperties;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => objectOfInterest.OrNull();

    public ObjectType ObjectOfInterestType => ObjectType.Buildable;

    /// <summary>What the architect has put away lies far outside the town.</summary>
    public bool CanBeShown => SceneObjectOfInterest is { ActiveSelf: true };

    public string NotificationReplaceVariables(string text) => TextManager.ReplaceVariables(text, buildableProperties);

    public void NotificationLeftClick()
    {
        if (!CanBeShown) return;
        var building = SceneObjectOfInterest!;
        CameraController.Instance?.Lock(building, zoomLevel: 0);
        if (selectObjectOfInterest) Selector.Select(building, ObjectType.Buildable, playSelectionSound: true);
    }

    public bool IsMatch(INotificationObjectOfInterest? other) => other is BuildableObjectOfInterest target
        && target.SceneObjectOfInterest == SceneObjectOfInterest && target.BuildableProperties == buildableProperties;
}
