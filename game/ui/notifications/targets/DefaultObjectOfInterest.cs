namespace WrackleGame;

/// <summary>Any object: a click takes the camera there and selects it.</summary>
public sealed class DefaultObjectOfInterest(
    SceneObject? objectOfInterest, ObjectType objectOfInterestType, string? savedActorName = null) : INotificationObjectOfInterest
{
    // Kept, since a destroyed object no longer gives its components away.
    readonly ActorBehaviour? _actor = objectOfInterest.OrNull()?.Get<ActorBehaviour>();

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => objectOfInterest.OrNull();

    public ObjectType ObjectOfInterestType => objectOfInterestType;

    public bool CanBeShown => SceneObjectOfInterest is { } subject
        && (objectOfInterestType != ObjectType.Buildable || IsPartOfTown(subject));

    /// <summary>Of a drifter or a bird, also when it is gone.</summary>
    public string? ActorName => _actor is { } actor ? actor.Name : savedActorName;

    public string NotificationReplaceVariables(string text)
    {
        if (_actor is { } actor) return TextManager.ReplaceVariables(text, actor);
        return savedActorName is null ? text : TextManager.ReplaceNames(text, savedActorName);
    }

    public void NotificationLeftClick()
    {
        if (!CanBeShown) return;
        if (objectOfInterestType == ObjectType.Research)
        {
            GameManager.UIManager?.DisplayPanel(PanelID.TechTreePanel);
            return;
        }
        var subject = SceneObjectOfInterest!;
        CameraController.Instance?.Lock(subject, zoomLevel: 0);
        Selector.Select(subject, objectOfInterestType, playSelectionSound: true);
    }

    public bool IsMatch(INotificationObjectOfInterest? other) =>
        other?.ObjectOfInterestType == objectOfInterestType && other.SceneObjectOfInterest == SceneObjectOfInterest;

    static bool IsPartOfTown(SceneObject building) =>
        building.TryGet<Construction>(out var construction)
            && Community.PlayerCommunity?.Constructions.Contains(construction) == true;
}
