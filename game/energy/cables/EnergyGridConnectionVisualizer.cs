/*
 * Mirrors the grids' links as cable objects. OnStarted subscribes to the added and removed events,
 * then scans the grids for links that exist already; from then on an event adds or destroys at
 * most one cable. HasConnection matches a pair in either order, so lookups work whichever end is
 * named first.
 */
namespace WrackleGame;

/// <summary>Keeps one cable in the world for each pair of linked connectors.</summary>
public sealed class EnergyGridConnectionVisualizer : SceneBehaviour
{
    [Authored] EnergyGridConnection _connectionPrefab = null!;

    readonly List<EnergyGridConnection> _connections = [];

    // It starts when the game does, so the cables of a loaded town are there by then.
    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.EnergyGridConnectionAdded, OnConnectionChanged);
        GameEventDispatcher.AddListener(GameEventType.EnergyGridConnectionRemoved, OnConnectionChanged);
        foreach (var connector in EnergyGridManager.Grids.SelectMany(grid => grid.Links))
            foreach (var other in connector.Connected) AddConnection(connector, other);
    }

    void OnConnectionChanged(GameEvent? gameEvent)
    {
        if (gameEvent is not EnergyGridConnectionEvent change) return;
        if (change.EventType == GameEventType.EnergyGridConnectionAdded) AddConnection(change.ComponentA, change.ComponentB);
        else RemoveConnection(change.ComponentA, change.ComponentB);
    }

    void AddConnection(EnergyGridConnector a, EnergyGridConnector b)
    {
        // The scan can meet a linked pair from both ends, and the second meeting must add nothing.
        if (_connections.Exists(cable => cable.HasConnection(a, b))) return;
        _connections.Add(_connectionPrefab.Instantiate());
        // Follows at once, since the cable's late frame reads the ends set here.
        _connections[^1].Initialize(a, b);
    }

    void RemoveConnection(EnergyGridConnector a, EnergyGridConnector b)
    {
        var index = _connections.FindIndex(cable => cable.HasConnection(a, b));
        if (index < 0) return;
        _connections[index].SceneObject.Destroy();
        _connections.RemoveAt(index);
    }
}
