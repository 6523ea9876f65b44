namespace WrackleGame;

/// <summary>Where cables attach to a building or decoration. A cable takes one slot at each of its ends.</summary>
public class EnergyGridConnector : SceneBehaviour
{
    [Authored] int _connectionsCapacity = 2;
    [Authored] bool _isTownheart;

    public bool IsTownheart => _isTownheart;

    /// <summary>None until its owner is finished.</summary>
    public EnergyGrid? EnergyGrid { get; private set; }

    /// <summary>An empty slot is free.</summary>
    public EnergyGridConnector?[] Connections { get; private set; } = [];

    public void InitializeConnections() => Connections = new EnergyGridConnector?[_connectionsCapacity];

    public virtual bool CanConnect() => IndexOf(null) >= 0;

    public bool IsConnected(EnergyGridConnector component) => IndexOf(component) >= 0;

    /// <summary>This end only.</summary>
    public virtual bool Connect(EnergyGridConnector component) => !IsConnected(component) && Replace(null, component);

    /// <inheritdoc cref="Connect"/>
    public virtual bool Disconnect(EnergyGridConnector component) => Replace(component, null);

    public void DisconnectAll()
    {
        foreach (var other in Connections)
            if (other.Exists()) EnergyGrid.Disconnect(this, other);
    }

    public void SetEnergyGrid(EnergyGrid grid)
    {
        if (!grid.Links.AddUnique(this)) return;
        ClearEnergyGrid();
        EnergyGrid = grid;
    }

    public void ClearEnergyGrid()
    {
        EnergyGrid?.Links.Remove(this);
        EnergyGrid = null;
    }

    /// <summary>Adds itself and all that is cabled to it, unless visited.</summary>
    public void PopulateEnergyGridConnections(List<EnergyGridConnector> group, HashSet<EnergyGridConnector> visited)
    {
        if (!visited.Add(this)) return;
        group.Add(this);
        foreach (var other in Connections) other.OrNull()?.PopulateEnergyGridConnections(group, visited);
    }

    int IndexOf(EnergyGridConnector? component) => Array.IndexOf(Connections, component);

    bool Replace(EnergyGridConnector? old, EnergyGridConnector? fresh)
    {
        var slot = IndexOf(old);
        if (slot >= 0) Connections[slot] = fresh;
        return slot >= 0;
    }
}
