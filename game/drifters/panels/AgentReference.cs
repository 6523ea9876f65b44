namespace WrackleGame;

/// <summary>Stands for one drifter: the drifter itself, or a panel or a row that shows one.</summary>
public interface IAgentReference : IAlive
{
    Agent? AgentReference { get; }

    /// <summary>It stands for another drifter now.</summary>
    Signal OnAgentUpdated { get; }
}

/// <summary>Tells widgets which drifter they show: that of the panel or row on the same object.</summary>
public sealed class AgentReference : Component
{
    IAgentReference? _ref;

    public Agent? Agent => Source.AgentReference;
    public Signal OnAgentUpdated => Source.OnAgentUpdated;

    IAgentReference Source => _ref.Exists() ? _ref : _ref = Get<IAgentReference>()!;
}
