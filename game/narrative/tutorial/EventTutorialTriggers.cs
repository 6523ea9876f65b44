/*
 * Fires tutorial notices in answer to game events. The base listens for one event type, passes
 * events of type T to IsMet, and at the first that meets it stops listening and calls Trigger,
 * which sends the notice and then the follow-up event. The subclasses supply the two event types
 * and the condition.
 */
namespace WrackleGame;

/// <summary>Waits for the first event of a type that meets its condition, and then raises one of its own.</summary>
public abstract class EventTutorialTrigger<T>(GameEventType watched, GameEventType followUp) : TutorialNotificationTriggerBase
    where T : GameEvent
{
    public override void Initialize(bool wasTriggered)
    {
        base.Initialize(wasTriggered);
        if (!wasTriggered) GameEventDispatcher.AddListener(watched, OnEvent);
    }

    protected abstract bool IsMet(T news);

    void OnEvent(GameEvent? gameEvent)
    {
        if (gameEvent is not T news || !IsMet(news)) return;
        GameEventDispatcher.RemoveListener(watched, OnEvent);
        // The topic may have been marked as triggered while this was still listening. Trigger then
        // sends neither the notice nor the follow-up, but the listener is gone all the same.
        Trigger(followUp);
    }
}

public sealed class EnergyManagementTrigger()
    : EventTutorialTrigger<BuildableEvent>(GameEventType.BuildableBuilt, GameEventType.EnergyBuildableBuilt)
{
    // The heart is on a grid too, and is there from the first second.
    protected override bool IsMet(BuildableEvent news) =>
        news.Buildable.OrNull() is { } built && built.TryGet<EnergyGridBuildableComponent>(out _)
        && built != Construction.Townheart.OrNull()?.Buildable;
}

public sealed class ResearchTrigger()
    : EventTutorialTrigger<BuildableEvent>(GameEventType.BuildableBuilt, GameEventType.TechTreeOpened)
{
    protected override bool IsMet(BuildableEvent news) => news.Buildable.OrNull()?.TryGet<ResearchStation>(out _) is true;
}

public sealed class WorkshopsTrigger()
    : EventTutorialTrigger<BuildableEvent>(GameEventType.BuildableSelected, GameEventType.WorkshopSelected)
{
    protected override bool IsMet(BuildableEvent news) =>
        news.Buildable.OrNull()?.Get<Producer>() is { Properties.Type: Producer.Type.Workshop };
}

public sealed class WeightTrigger()
    : EventTutorialTrigger<WeightEvent>(GameEventType.WeightTierUpdated, GameEventType.WeightTierHeavy)
{
    [Authored] WeightTier _weightTierThreshold = null!;

    /// <summary>
    /// An event without a tier compares with null and so is not met. A tier equal to the threshold
    /// is enough.
    /// </summary>
    protected override bool IsMet(WeightEvent news) => news.WeightTier?.EelsPerUnit >= _weightTierThreshold.EelsPerUnit;
}

public sealed class PollutionTrigger()
    : EventTutorialTrigger<AgentEvent>(GameEventType.PollutionUpdated, GameEventType.AgentPollutionThresholdReached)
{
    [Authored] int _agentPollutionThreshold, _pollutedAgentCountThreshold;

    /// <summary>
    /// Either condition will do. With thresholds of 50 and 3, one agent at level 50 fires it, and
    /// so do three agents at level 1. If the event's agent no longer exists, the first comparison
    /// is false and the count alone decides.
    /// </summary>
    protected override bool IsMet(AgentEvent news) =>
        news.Agent.OrNull()?.Vitals.Pollution.Level >= _agentPollutionThreshold
        || Community.PlayerCommunity!.Agents.Count(
            static agent => agent.Vitals.Pollution.Level > 0) >= _pollutedAgentCountThreshold;
}
