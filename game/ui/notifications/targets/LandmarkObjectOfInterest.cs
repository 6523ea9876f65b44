namespace WrackleGame;

/// <summary>A landmark: while it is within reach, a click flies the camera there and then selects it.</summary>
public sealed class LandmarkObjectOfInterest(LandmarkBehaviour landmarkBehaviour) : INotificationObjectOfInterest
{
    public LandmarkBehaviour LandmarkBehaviour => landmarkBehaviour;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => landmarkBehaviour.Landmark.OrNull()?.SceneObject;

    public ObjectType ObjectOfInterestType => ObjectType.Landmark;

    public bool CanBeShown => landmarkBehaviour.Landmark.OrNull() is { } landmark
        && WorldManager.IsInInteractionRadius(landmark.Transform.Position);

    /// <summary>A save names only the kind of landmark, so a loaded notice keeps its text and leads nowhere.</summary>
    public LandmarkBehaviour ReturnPersistentLandmarkBehaviour() => landmarkBehaviour.Prefab ?? landmarkBehaviour;

    public string NotificationReplaceVariables(string text)
    {
        if (landmarkBehaviour.Actor.OrNull() is { } visitor) text = TextManager.ReplaceVariables(text, visitor);
        return TextManager.ReplaceVariables(text, landmarkBehaviour);
    }

    public void NotificationLeftClick()
    {
        if (!CanBeShown) return;
        var landmark = landmarkBehaviour.Landmark!;
        CameraController.Instance?.CenterOnTransform(landmark.Transform, landmark.CameraZoomLevel, Select);
    }

    /// <summary>A loaded notice stands for every place of its kind.</summary>
    public bool IsMatch(INotificationObjectOfInterest? other) => other is LandmarkObjectOfInterest target
        && (target.LandmarkBehaviour == landmarkBehaviour || target.LandmarkBehaviour == landmarkBehaviour.Prefab);

    void Select()
    {
        if (SceneObjectOfInterest is { } landmark) Selector.Select(landmark, ObjectType.Landmark, playSelectionSound: true);
    }
}
