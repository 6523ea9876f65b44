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
        LetGo();
    }

    public virtual void UpdateAgent(Agent agent)
    {
        LetGo();
        Agent = agent;
        Subscribe(agent);
    }

    protected abstract void Subscribe(Agent agent);

    protected abstract void Unsubscribe(Agent agent);

    // One who has died meanwhile, too: part of what is listened to isn't the drifter's own.
    void LetGo()
    {
        if (!ReferenceEquals(Agent, null)) Unsubscribe(Agent!);
        Agent = null;
    }

    void OnAgentUpdated()
    {
        if (_agentReference!.Agent.OrNull() is { Initialized: true } agent) UpdateAgent(agent);
    }
}
