namespace WrackleGame;

/// <summary>Keeps the town's grids and balances each after every frame.</summary>
public sealed class EnergyGridManager : SceneBehaviour
{
    static readonly PerScene<List<EnergyGrid>> All = new(() => []);

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<EnergyGrid> Grids => All.Value;

    protected override void OnLateFrame()
    {
        // Nothing draws energy while time stands still, and a weak grid would pass for a sound one.
        if (Clock.Delta <= 0) return;
        // By index: a listener of the balance may lay or cut a cable.
        for (var i = 0; i < Grids.Count; i++) Grids[i].CalculateEfficiency(Clock.Delta);
    }

    public static EnergyGrid AddGrid()
    {
        var grid = new EnergyGrid();
        All.Value.Add(grid);
        new EnergyGridEvent(GameEventType.EnergyGridsUpdated, grid).Dispatch();
        return grid;
    }

    public static void RemoveGrid(EnergyGrid grid)
    {
        All.Value.Remove(grid);
        new EnergyGridEvent(GameEventType.EnergyGridsUpdated, grid).Dispatch();
    }

    /// <summary>
    /// After loading: completes every cable that only one of its ends remembers, or cuts it if the other is full.
    /// </summary>
    public static void RestoreReferences()
    {
        foreach (var connector in Grids.SelectMany(grid => grid.Links).ToArray())
            foreach (var other in connector.Connected.Where(other => !other.IsConnected(connector)).ToArray())
            {
                if (other.Connect(connector)) other.EnergyGrid?.Merge(connector.EnergyGrid);
                else EnergyGrid.Disconnect(connector, other);
            }
    }
}
