namespace WrackleGame;

/// <summary>A day: a click opens its report.</summary>
public sealed class DayObjectOfInterest(int dayIndex) : INotificationObjectOfInterest, DailyReportPanel.Context
{
    public int DayIndex => dayIndex;

    public PanelID PanelID => PanelID.DailyReportPanel;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => Construction.Townheart.OrNull()?.SceneObject;

    public ObjectType ObjectOfInterestType => ObjectType.Day;

    public string NotificationReplaceVariables(string text) =>
        text.Replace("%DAY%", $"{dayIndex + 1}", StringComparison.OrdinalIgnoreCase);

    public void NotificationLeftClick() => GameManager.UIManager?.DisplayPanel(this);

    public bool IsMatch(INotificationObjectOfInterest? other) => other is DayObjectOfInterest day && day.DayIndex == dayIndex;
}
