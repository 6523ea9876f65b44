using System.Collections;
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>Walks to the nearest free research station and works there for as long as there are points to spend.</summary>
public sealed class Research : WorkplaceTask
{
    bool _hasLeftPath;

    public override TaskType Type => TaskType.Research;

    static CommunityResearch TownResearch => Community.PlayerCommunity!.Research;

    public override ProjectBlocker ReturnBlockers(Project project)
    {
        if (!IsWanted(null)) return ProjectBlocker.BuildingNotAvailable;
        return TownResearch.HasAvailableResearchStation() ? ProjectBlocker.None : ProjectBlocker.NoResearch;
    }

    public override bool ReturnCanFinish(Project project) => !TownResearch.IsResearching();

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        // Work that a save restores may find its station closed for the night.
        if (TownResearch.ReturnClosestAvailableResearchStation(agent) is not { } station)
        {
            Log.Info($"Cannot run research task for {agent.Name} as no station was available.");
            yield break;
        }
        station.ReservingAgent = agent;
        yield return MoveAgentCoroutine(station.Get<Target>());
        _hasLeftPath = true;
        if (CanWorkAt(station)) yield return StepTo(station.Slots);
        if (CanWorkAt(station))
        {
            AgentActionEvent.Dispatch(GameEventType.AgentActionStartedWorking, agent, AttributeType.Research);
            station.StartResearch(agent);
            while (!station.Research(agent) && CanWorkAt(station)) yield return null;
            station.FinishResearch();
            AgentActionEvent.Dispatch(GameEventType.AgentActionStoppedWorking, agent, AttributeType.Research);
        }
        else station.ResetReservedAgent();
        yield return StepBack();
    }

    public override void Stop()
    {
        Leave();
        if (_hasLeftPath) ReturnToDeck();
    }

    protected override void Leave() => TownResearch.ReturnReservedResearchStation(_agent)?.StopResearch();

    static bool CanWorkAt(ResearchStation station) => station.ReturnCanRun() && IsWanted(station);

    static bool IsWanted(ResearchStation? own) =>
        TownResearch.RequiresMoreResearchStations(own) && TownResearch.HasPointToResearch(own);
}
