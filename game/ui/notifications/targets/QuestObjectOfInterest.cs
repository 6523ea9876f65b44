namespace WrackleGame;

/// <summary>A quest: while it runs, a click opens its page, over the chart too. Its objectives there lead on.</summary>
public sealed class QuestObjectOfInterest(QuestProperties quest) : INotificationObjectOfInterest
{
    public QuestProperties Quest => quest;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => null;

    public ObjectType ObjectOfInterestType => ObjectType.Quest;

    public bool CanBeShown => StoryManager.IsQuestActive(quest);

    public string NotificationReplaceVariables(string text) =>
        text.Replace("%QUEST%", $"<b>{quest.QuestTitle.Text}</b>", StringComparison.OrdinalIgnoreCase);

    public void NotificationLeftClick()
    {
        if (CanBeShown && StoryManager.TryGetQuest(quest, out var running))
            GameManager.UIManager?.DisplayPanel(PanelID.QuestLogPanel, running);
    }

    public bool IsMatch(INotificationObjectOfInterest? other) => other is QuestObjectOfInterest target && target.Quest == quest;
}
