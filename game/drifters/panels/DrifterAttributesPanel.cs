namespace WrackleGame;

/// <summary>A drifter's level, its way to the next, and a row for each attribute.</summary>
public sealed class DrifterAttributesPanel : AgentReferenceUIElement
{
    [Authored] Label _levelText = null!;
    [Authored] FillField _levelBar = null!;
    [Authored] Label _experienceText = null!;
    [Authored] Label _pointsText = null!;
    [Authored] SceneObject _points = null!;
    [Authored] ChildBehaviourCache<DrifterAttributeEntry> _rows = null!;

    protected override void Subscribe(Agent agent)
    {
        _rows.Reset();
        foreach (var type in DrifterAttributes.ReturnAttributeTypes().Skip(1)) _rows.Get(true).Initialize(agent, type);
        _rows.Trim();
        agent.Attributes.LevelIncreasedEvent.Add(Refresh);
        agent.Attributes.AvailableSpendingPointsUpdatedEvent.Add(Refresh);
        GameEventDispatcher.AddListener(GameEventType.AgentExperienceGained, OnExperienceGained);
        Refresh();
    }

    protected override void Unsubscribe(Agent agent)
    {
        agent.Attributes.LevelIncreasedEvent.Remove(Refresh);
        agent.Attributes.AvailableSpendingPointsUpdatedEvent.Remove(Refresh);
        GameEventDispatcher.RemoveListener(GameEventType.AgentExperienceGained, OnExperienceGained);
    }

    void OnExperienceGained(GameEvent? gameEvent)
    {
        if (gameEvent is AgentFloatEvent gain && ReferenceEquals(gain.Agent, Agent)) Refresh();
    }

    void Refresh()
    {
        var sheet = Agent!.Attributes;
        _levelText.Text = $"{sheet.Level}";
        _levelBar.Value = sheet.ReturnNormalizedExperience();
        _experienceText.Text = $"{sheet.Experience:F0}/{ExpertiseManager.ReturnDrifterLevelRequirement(sheet.Level):F0}";
        _pointsText.Text = $"{sheet.SpendablePoints}";
        _points.SetActive(sheet.SpendablePoints > 0);
    }
}
