namespace WrackleGame;

/// <summary>A lesson: a click opens it.</summary>
public sealed class TutorialObjectOfInterest(TutorialID tutorialID) : INotificationObjectOfInterest, IPanelContext
{
    public TutorialID TutorialID => tutorialID;

    public PanelID PanelID => PanelID.TutorialPanel;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => null;

    public ObjectType ObjectOfInterestType => ObjectType.Tutorial;

    public bool CanBeShown => true;

    public string NotificationReplaceVariables(string text) => $"{text}: {Tutorial.GetTitle(tutorialID).Text}";

    public void NotificationLeftClick() => GameManager.UIManager?.DisplayPanel(this);

    public bool IsMatch(INotificationObjectOfInterest? other) =>
        other is TutorialObjectOfInterest lesson && lesson.TutorialID == tutorialID;
}
