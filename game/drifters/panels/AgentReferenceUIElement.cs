namespace WrackleGame;

/// <summary>A widget that shows something of one drifter, and listens to that one only, while it is enabled.</summary>
public abstract class AgentReferenceUIElement : SceneBehaviour
{
    /// <summary>Left out, it is the nearest one above.</summary>
    [Authored] AgentReference? _agentReference;

    protected Agent? Agent { get; private set; }

    protected override void OnEnabled()
    {
        if (!_agentReference.Exists()) _agentReference = GetInParents<AgentReference>();
        if (!_agentReference.Exists())
        {
            Log.Error($"Agent reference not set on '{this.HierarchyPathToString()}'", this);
            return;
        }
        _agentReference.OnAgentUpdated.Add(OnAgentUpdated);
        OnAgentUpdated();
    }

    protected override void OnDisabled()
    {
        _agentReference.OrNull()?.OnAgentUpdated.Remove(OnAgentUpdated);
        if (Agent.Exists()) Unsubscribe(Agent);
        Agent = null;
    }

    public virtual void UpdateAgent(Agent agent)
    {
        if (Agent.Exists()) Unsubscribe(Agent);
        Agent = agent;
        Subscribe(agent);
    }

    protected abstract void Subscribe(Agent agent);

    protected abstract void Unsubscribe(Agent agent);

    void OnAgentUpdated()
    {
        if (_agentReference!.Agent.OrNull() is { Initialized: true } agent) UpdateAgent(agent);
    }
}
