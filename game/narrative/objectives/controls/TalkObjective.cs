/*
 * Runs in one of two modes. Without an authored profile it waits until some drifter has no message
 * queued any more. With one, it keeps track of that drifter through spawn and death, marks them,
 * and completes when they are selected as a member of the player's town.
 */
namespace WrackleGame;

/// <summary>
/// Select a certain drifter of the town, who bears a message mark until then; or hear out any drifter's message.
/// </summary>
public sealed class TalkObjective : QuestObjectiveBase
{
    [Authored] AgentProfile? _actorToTalkTo;

    Agent? _registeredAgent;

    public override void Initialize()
    {
        if (InitializeIsCompleted()) return;
        if (_actorToTalkTo is null)
        {
            // An event without an agent gives null here, which is not false, so it doesn't
            // complete anything.
            CompleteOn<AgentEvent>(GameEventType.AgentMessageUpdated,
                news => news.Agent.OrNull()?.ReturnHasMessageQueued() == false);
            return;
        }
        Listen(GameEventType.AgentSpawn, OnAgentSpawn);
        Listen(GameEventType.AgentDeath, OnAgentDeath);
        CompleteOn<AgentEvent>(GameEventType.AgentSelected,
            news => _registeredAgent.Exists() && news.Agent == _registeredAgent && _registeredAgent.InPlayerCommunity());
        var wanted = _actorToTalkTo.GetDescriptor();
        // The search covers all communities, so a drifter is marked even before joining the
        // player's town, though selecting them completes nothing until then.
        Register(
            Community.Communities.SelectMany(community => community.Agents).FirstOrDefault(each => each.Descriptor == wanted));
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        // A marked drifter's panel doesn't open.
        Register(null);
    }

    public override string GetNonLocalizedDescription() => $"Talk to {_actorToTalkTo?.Name ?? "any drifter with a message"}";

    /// <summary>
    /// The only place that sets the field, so the old drifter loses the mark before the new one
    /// gets it and at most one bears it.
    /// </summary>
    void Register(Agent? drifter)
    {
        if (drifter == _registeredAgent) return;
        _registeredAgent.OrNull()?.SetHasActiveTalkObjective(false);
        _registeredAgent = drifter;
        drifter.OrNull()?.SetHasActiveTalkObjective(true);
    }

    void OnAgentSpawn(GameEvent? gameEvent)
    {
        if (gameEvent is AgentEvent news && news.AgentDescriptor.AgentProfile == _actorToTalkTo) Register(news.Agent);
    }

    void OnAgentDeath(GameEvent? gameEvent)
    {
        if (gameEvent is AgentEvent news && news.Agent == _registeredAgent) Register(null);
    }
}
