using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Cables and poles for tests, and the books of the grids.</summary>
public sealed partial class Town
{
    public EnergyGrid HeartGrid => Heart.Get<EnergyGridConnector>()!.EnergyGrid!;

    /// <summary>Joins each to the next, however far apart they stand.</summary>
    public static void Cable(params Component[] chain)
    {
        for (var i = 1; i < chain.Length; i++)
            EnergyGrid.Connect(chain[i - 1].Get<EnergyGridConnector>()!, chain[i].Get<EnergyGridConnector>()!);
    }

    public static Decoration Pole(Buildable pontoon) => pontoon.Get<DecorationSlots>()!.AddDecoration(
        Assets.Get<DecorationProperties>("deck_pole"), DecorationProperties.Turns.Full, 0, (int[])[0], instantFreeBuild: true)!;

    [Audit]
    public IEnumerable<string> EveryGridIsOneGroupOfCables()
    {
        foreach (var grid in EnergyGridManager.Grids)
        {
            List<EnergyGridConnector> group = [];
            if (grid.Links is [var first, ..]) first.PopulateEnergyGridConnections(group, []);
            if (group.Count == 0 || !group.ToHashSet().SetEquals(grid.Links)) yield return "A grid isn't one group of cables";
            if (!grid.Links.SelectMany(link => link.Components).ToHashSet().SetEquals(grid.Components))
                yield return "A grid lists other components than its connectors have";
            foreach (var link in grid.Links)
                if (!link.Exists() || link.EnergyGrid != grid || link.Connected.Any(other => !other.IsConnected(link)))
                    yield return $"{link.Name} is gone, on another grid, or has a cable with one end";
        }
        foreach (var connector in Scenes.FindAll<EnergyGridConnector>())
            if (connector is { EnergyGrid: { } grid, Components.Count: > 0 } && !EnergyGridManager.Grids.Contains(grid))
                yield return $"The grid of {connector.Name} is never balanced";
    }
}

/// <summary>Draws what it is told to.</summary>
sealed class TestLoad : Component, IEnergyGridConsumer
{
    public EnergyGridConnector? Connector => Get<EnergyGridConnector>();
    public EnergyGrid? EnergyGrid => Connector.OrNull()?.EnergyGrid;
    public float CurrentEnergyConsumption { get; set; }
    public float EnergyRequirement => CurrentEnergyConsumption;

    public static TestLoad On(Buildable building, float demand)
    {
        var load = building.Add<TestLoad>();
        load.CurrentEnergyConsumption = demand;
        load.Connector!.AddComponent(load);
        return load;
    }
}
