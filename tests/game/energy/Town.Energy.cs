/*
 * Gives energy tests short ways to reach the heart's grid, string cables, put up a pole and add a
 * load of any size to a building. Cables are joined directly between connectors, and TestLoad
 * reports its demand to the same connector.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Cables and poles for tests.</summary>
public sealed partial class Town
{
    /// <summary>
    /// Looked up at each use, so it stays right after cabling or a load.
    /// </summary>
    public EnergyGrid HeartGrid => Heart.Get<EnergyGridConnector>()!.EnergyGrid!;

    /// <summary>Joins each to the next, however far apart they stand.</summary>
    public static void Cable(params Component[] chain)
    {
        for (var i = 1; i < chain.Length; i++)
            EnergyGrid.Connect(chain[i - 1].Get<EnergyGridConnector>()!, chain[i].Get<EnergyGridConnector>()!);
    }

    public static Decoration Pole(Buildable pontoon) => pontoon.Get<DecorationSlots>()!.AddDecoration(
        Assets.Get<DecorationProperties>("deck_pole"), DecorationProperties.Turns.Full, 0, (int[])[0], instantFreeBuild: true)!;
}

/// <summary>Draws what it is told to.</summary>
sealed class TestLoad : Component, IEnergyGridConsumer
{
    public EnergyGridConnector? Connector => Get<EnergyGridConnector>();
    public EnergyGrid? EnergyGrid => Connector.OrNull()?.EnergyGrid;
    public float CurrentEnergyConsumption { get; set; }
    public float EnergyRequirement => CurrentEnergyConsumption;

    /// <summary>
    /// The building needs a connector, with which the load must register before its grid counts the
    /// demand.
    /// </summary>
    public static TestLoad On(Buildable building, float demand)
    {
        var load = building.Add<TestLoad>();
        load.CurrentEnergyConsumption = demand;
        load.Connector!.AddComponent(load);
        return load;
    }
}
