namespace WrackleGame;

/// <summary>A duty: a click opens the panel where drifters are given it, at its column.</summary>
public sealed class DutyObjectOfInterest(AssignmentSetting duty) : INotificationObjectOfInterest, IPanelContext
{
    public AssignmentSetting Duty => duty;

    public PanelID PanelID => PanelID.AssignmentPanel;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => Construction.Townheart.OrNull()?.SceneObject;

    public ObjectType ObjectOfInterestType => ObjectType.Agent;

    public string NotificationReplaceVariables(string text) => text;

    public void NotificationLeftClick() => GameManager.UIManager?.DisplayPanel(this);

    public bool IsMatch(INotificationObjectOfInterest? other) => other is DutyObjectOfInterest listed && listed.Duty == duty;
}
