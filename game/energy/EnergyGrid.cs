namespace WrackleGame;

/// <summary>The connectors that cables join, directly or through others.</summary>
public sealed class EnergyGrid
{
    public List<EnergyGridConnector> Links { get; } = [];
    public bool IsTownheartGrid => Links.Exists(connector => connector.IsTownheart);

    /// <summary>
    /// The caller has made sure of the range and of a free slot at both ends. The first one's grid takes in the other's.
    /// </summary>
    public static void Connect(EnergyGridConnector from, EnergyGridConnector to)
    {
        from.Connect(to);
        to.Connect(from);
        if (from.EnergyGrid is { } grid && to.EnergyGrid is { } other) grid.Merge(other);
        new EnergyGridConnectionEvent(GameEventType.EnergyGridConnectionAdded, from, to).Dispatch();
    }

    public static void Disconnect(EnergyGridConnector componentA, EnergyGridConnector componentB)
    {
        componentA.Disconnect(componentB);
        componentB.Disconnect(componentA);
        if (componentA.EnergyGrid != componentB.EnergyGrid) Log.Error("Energy grids did not match.", componentA);
        componentA.EnergyGrid?.UpdateGrids();
        new EnergyGridConnectionEvent(GameEventType.EnergyGridConnectionRemoved, componentA, componentB).Dispatch();
    }

    public void Merge(EnergyGrid other)
    {
        if (other == this) return;
        while (other.Links is [.., var last]) last.SetEnergyGrid(this);
    }

    /// <summary>What is still cabled to the first link stays; every other group gets a grid of its own.</summary>
    public void UpdateGrids()
    {
        HashSet<EnergyGridConnector> visited = [];
        foreach (var connector in Links.ToArray())
        {
            var isFirst = visited.Count == 0;
            List<EnergyGridConnector> group = [];
            connector.PopulateEnergyGridConnections(group, visited);
            if (isFirst || group.Count == 0) continue;
            var grid = new EnergyGrid();
            foreach (var member in group) member.SetEnergyGrid(grid);
        }
    }
}

public sealed class EnergyGridConnectionEvent(GameEventType type, EnergyGridConnector a, EnergyGridConnector b) : GameEvent(type)
{
    public EnergyGridConnector ComponentA => a;
    public EnergyGridConnector ComponentB => b;
}
