namespace WrackleGame;

/// <summary>A finished research: a click opens the tech tree.</summary>
public sealed class ResearchObjectOfInterest(CommunityResearch.Research research) : INotificationObjectOfInterest
{
    readonly SceneObject? _heart = Construction.Townheart?.SceneObject;

    public CommunityResearch.Research Research => research;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => _heart.OrNull();

    public ObjectType ObjectOfInterestType => ObjectType.Research;

    public string NotificationReplaceVariables(string text) =>
        text.Replace("%RESEARCH%", $"<b>{research.Name}</b>", StringComparison.OrdinalIgnoreCase);

    public void NotificationLeftClick() => GameManager.UIManager?.DisplayPanel(PanelID.TechTreePanel);

    public bool IsMatch(INotificationObjectOfInterest? other) =>
        other is ResearchObjectOfInterest target && target.Research == research;
}
