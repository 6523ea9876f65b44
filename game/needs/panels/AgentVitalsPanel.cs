/*
 * Fills the hunger and thirst panels when a drifter is shown and again on every VitalsUpdated
 * event.
 */
namespace WrackleGame;

/// <summary>Keeps the hunger and the thirst tab of a drifter's panel up to date.</summary>
public sealed class AgentVitalsPanel : AgentReferenceUIElement
{
    [Authored] AgentVitalPanel _hungerInfo = null!, _thirstInfo = null!;

    protected override void Subscribe(Agent agent)
    {
        GameEventDispatcher.AddListener(GameEventType.VitalsUpdated, InitializeInfo);
        InitializeInfo(null);
    }

    protected override void Unsubscribe(Agent agent) =>
        GameEventDispatcher.RemoveListener(GameEventType.VitalsUpdated, InitializeInfo);

    void InitializeInfo(GameEvent? gameEvent)
    {
        // The listener sits on the shared dispatcher, not on the drifter, so an event can arrive
        // when there is no drifter to show.
        if (!Agent.Exists()) return;
        _hungerInfo.Initialize(Agent, Agent.Vitals.Hunger);
        _thirstInfo.Initialize(Agent, Agent.Vitals.Thirst);
    }
}
