namespace WrackleGame;

// Who is out in a boat.
public sealed partial class WorldMap
{
    [Authored] WorldMapDrifter _worldMapDrifterPrefab = null!;

    /// <summary>Pixels from the town to the edge of its boats' reach below which their signs would lie in a heap.</summary>
    [Authored] float _roomForBoats = 130;

    readonly Dictionary<Agent, WorldMapDrifter> _drifters = [];

    public bool HasRoomForBoats =>
        GameplaySettings.ReturnInteractionRadius() > _roomForBoats * WorldCameraController.UnitsPerPixel;

    bool IsDrifterPointedAt => _drifters.Values.Any(drifter => drifter.IsPointedAt);

    /// <summary>Whoever steers a boat for the first time gets a piece, which then comes and goes with him.</summary>
    void UpdateDrifters()
    {
        foreach (var agent in Community.PlayerCommunity!.Agents)
            if (agent.IsCaptain && !_drifters.ContainsKey(agent))
                (_drifters[agent] = _worldMapDrifterPrefab.InstantiateOnMap(Transform)).Initialize(agent);
    }
}
