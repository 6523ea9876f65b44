using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>What a few drifters can do together: a row for each attribute.</summary>
public sealed class CrewExpertisePanel : UiElement
{
    [Authored] AgentReference[] _agentReferences = [];
    [Authored] ChildBehaviourCache<CrewExpertisePanelEntry> _entries = null!;

    readonly List<Agent> _agents = [];

    protected override void OnDestroyed()
    {
        foreach (var reference in _agentReferences) reference.OrNull()?.OnAgentUpdated.Remove(OnAgentUpdated);
        Unsubscribe();
    }

    public void Initialize()
    {
        foreach (var reference in _agentReferences) reference.OnAgentUpdated.AddOnce(OnAgentUpdated);
        OnAgentUpdated();
    }

    void OnAgentUpdated()
    {
        Unsubscribe();
        foreach (var reference in _agentReferences)
            if (reference.Agent.OrNull() is { Initialized: true } agent) _agents.Add(agent);
        foreach (var agent in _agents) agent.Attributes.AttributesUpdatedEvent.Add(UpdatePanel);
        UpdatePanel();
    }

    void Unsubscribe()
    {
        foreach (var agent in _agents) agent.Attributes.AttributesUpdatedEvent.Remove(UpdatePanel);
        _agents.Clear();
    }

    void UpdatePanel()
    {
        _entries.Reset();
        foreach (var type in ReturnAttributeTypes().Skip(1))
            _entries.Get(true).Initialize(type, _agents.Sum(agent => agent.Attributes.ReturnAttributeExpertise(type)),
                _agents.Sum(agent => agent.Attributes.ReturnAffinityAmount(type)));
        _entries.Trim();
    }
}

public sealed class CrewExpertisePanelEntry : UiElement
{
    [Authored] Label _name = null!;
    [Authored] Label _modifier = null!;
    [Authored] GroupPrefabDisplay _affinity = null!;
    [Authored] Color _positiveColor = Color.Black;
    [Authored] Color _neutralColor = Color.Black;

    public AttributeType Type { get; private set; }

    public void Initialize(AttributeType type, int modifier, int affinity)
    {
        Type = type;
        _name.Term = AgentDescriptor.GetProperties().AttributeProperties.ReturnAttributeName(type);
        (_modifier.Text, _modifier.Color) = ($"{modifier}", modifier != 0 ? _positiveColor : _neutralColor);
        _affinity.Display(affinity);
    }
}
