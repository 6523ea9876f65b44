namespace WrackleGame;

// Who is out in a boat.
public sealed partial class WorldMap
{
    [Authored] WorldMapDrifter _worldMapDrifterPrefab = null!;

    readonly HashSet<Agent> _drifters = [];

    /// <summary>Whoever steers a boat for the first time gets a piece, which then comes and goes with him.</summary>
    void UpdateDrifters()
    {
        foreach (var agent in Community.PlayerCommunity!.Agents)
            if (agent.IsCaptain && _drifters.Add(agent)) _worldMapDrifterPrefab.InstantiateOnMap(Transform).Initialize(agent);
    }
}
