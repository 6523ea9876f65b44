namespace WrackleGame;

/// <summary>Laying and cutting cables, and the merging and splitting of grids that follows.</summary>
public sealed partial class EnergyGrid
{
    /// <summary>
    /// The caller has made sure of the range and of a free slot at both ends. The first one's grid takes in the other's.
    /// </summary>
    public static void Connect(EnergyGridConnector from, EnergyGridConnector to)
    {
        from.Connect(to);
        CompleteConnection(from, to);
    }

    public static void ConnectWithIndex(EnergyGridConnector from, uint fromIndex, EnergyGridConnector to)
    {
        from.Connect(to, fromIndex);
        CompleteConnection(from, to);
    }

    public static void Disconnect(EnergyGridConnector componentA, EnergyGridConnector componentB)
    {
        componentA.Disconnect(componentB);
        componentB.Disconnect(componentA);
        if (componentA.EnergyGrid != componentB.EnergyGrid) Log.Error("Energy grids did not match.", componentA);
        componentA.EnergyGrid?.UpdateGrids();
        EnergyGridConnectionEvent.Dispatch(GameEventType.EnergyGridConnectionRemoved, componentA, componentB);
    }

    public static void DisconnectWithIndex(EnergyGridConnector componentA, uint index)
    {
        if (componentA.TryGetConnectedComponent(out var other, index)) Disconnect(componentA, other);
    }

    public void Merge(EnergyGrid? other)
    {
        if (other is null || other == this) return;
        while (other.Links is [.., var last]) last.SetEnergyGrid(this);
        EnergyGridManager.RemoveGrid(other);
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
            var grid = EnergyGridManager.AddGrid();
            foreach (var member in group)
            {
                member.ClearEnergyGrid();
                member.SetEnergyGrid(grid);
            }
        }
    }

    static void CompleteConnection(EnergyGridConnector from, EnergyGridConnector to)
    {
        to.Connect(from);
        from.EnergyGrid?.Merge(to.EnergyGrid);
        EnergyGridConnectionEvent.Dispatch(GameEventType.EnergyGridConnectionAdded, from, to);
    }
}
