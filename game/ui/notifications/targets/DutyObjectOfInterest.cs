namespace WrackleGame;

/// <summary>A duty: a click opens the panel where drifters are given it.</summary>
public sealed class DutyObjectOfInterest(AssignmentSetting duty) : INotificationObjectOfInterest
{
    public AssignmentSetting Duty => duty;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => Construction.Townheart.OrNull()?.SceneObject;

    public ObjectType ObjectOfInterestType => ObjectType.Agent;

    public string NotificationReplaceVariables(string text) => text;

    public void NotificationLeftClick() => GameManager.UIManager?.DisplayPanel(PanelID.AssignmentPanel);

    public bool IsMatch(INotificationObjectOfInterest? other) => other is DutyObjectOfInterest listed && listed.Duty == duty;
}
