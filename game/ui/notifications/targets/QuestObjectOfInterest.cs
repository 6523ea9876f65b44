namespace WrackleGame;

/// <summary>A quest: while it runs, a click opens the chart, where its sign shows the way.</summary>
public sealed class QuestObjectOfInterest(QuestProperties quest) : INotificationObjectOfInterest
{
    public QuestProperties Quest => quest;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => null;

    public ObjectType ObjectOfInterestType => ObjectType.Quest;

    public string NotificationReplaceVariables(string text) =>
        text.Replace("%QUEST%", $"<b>{quest.QuestTitle.Text}</b>", StringComparison.OrdinalIgnoreCase);

    public void NotificationLeftClick()
    {
        if (StoryManager.IsQuestActive(quest)) GameManager.WorldMapManager?.OpenMap();
    }

    public bool IsMatch(INotificationObjectOfInterest? other) => other is QuestObjectOfInterest target && target.Quest == quest;
}
