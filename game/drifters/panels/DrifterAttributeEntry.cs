namespace WrackleGame;

/// <summary>
/// One attribute of a drifter: its points, a heart for each affinity, and a button while there is a point to spend.
/// </summary>
public sealed class DrifterAttributeEntry : AgentReferenceUIElement
{
    [Authored] DrifterAttributes.AttributeType _type = DrifterAttributes.AttributeType.Construction;
    [Authored] Image _icon = null!;
    [Authored] Label _labelText = null!;
    [Authored] Label _attributeText = null!;
    [Authored] DrifterAttributeExpandedTooltip _attributeTooltip = null!;
    [Authored] GroupPrefabDisplay _affinityDisplay = null!;
    [Authored] Button _levelUpButton = null!;
    [Authored] Label _levelUpText = null!;
    [Authored] DrifterAttributeModifierTooltip _buttonTooltip = null!;
    [Authored] Color _defaultColor = Color.White;
    [Authored] Color _negativeColor = Color.White;
    [Authored] Color _positiveColor = Color.White;

    protected override void OnCreated()
    {
        base.OnCreated();
        _levelUpButton.Clicked.Add(IncreaseLevel);
    }

    public void Initialize(Agent agent, DrifterAttributes.AttributeType type)
    {
        _type = type;
        UpdateAgent(agent);
    }

    public void IncreaseLevel() => Agent.OrNull()?.Attributes.TryLevelAttribute(_type);

    protected override void Subscribe(Agent agent)
    {
        agent.Attributes.AttributesUpdatedEvent.Add(Refresh);
        agent.Attributes.AvailableSpendingPointsUpdatedEvent.Add(Refresh);
        Refresh();
    }

    protected override void Unsubscribe(Agent agent)
    {
        agent.Attributes.AttributesUpdatedEvent.Remove(Refresh);
        agent.Attributes.AvailableSpendingPointsUpdatedEvent.Remove(Refresh);
    }

    void Refresh()
    {
        var sheet = Agent!.Attributes;
        var (points, affinity) = (sheet.ReturnTotalAttributePoints(_type), sheet.ReturnAffinityAmount(_type));
        _icon.Sprite = sheet.ReturnAttribute(_type)?.Icon;
        _labelText.Term = sheet.ReturnAttributeName(_type);
        _attributeText.Text = $"{points:+0;-0;0}";
        _attributeText.Color = points < 0 ? _negativeColor : points > 0 ? _positiveColor : _defaultColor;
        _affinityDisplay.Display(affinity);
        _attributeTooltip.Initialize(Agent, _type);
        _buttonTooltip.SetAttributes(sheet, _type, 1, 0);
        _levelUpText.Text = $"{sheet.ReturnExpertise(_type) + 1}";
        _levelUpButton.SceneObject.SetActive(sheet.IsOffered(_type));
    }
}
