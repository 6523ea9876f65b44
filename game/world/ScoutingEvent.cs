namespace WrackleGame;

/// <summary>A region is about to be revealed, or has been.</summary>
public sealed class ScoutingEvent(GameEventType eventType, Agent? agent, IWorldRegion region) : GameEvent(eventType)
{
    public IWorldRegion Region => region;
    public Agent? Agent => agent;

    public static void DispatchScoutRegion(Agent? agent, IWorldRegion region) =>
        new ScoutingEvent(GameEventType.ScoutRegion, agent, region).Dispatch();

    public static void DispatchRegionScouted(Agent? agent, IWorldRegion region) =>
        new ScoutingEvent(GameEventType.RegionScouted, agent, region).Dispatch();
}
