/*
 * Ties a connector to the life of its building: slots come with Initialize, a grid with Finish,
 * and removal cuts the cables before leaving the grid.
 */
namespace WrackleGame;

/// <summary>The connector of a building.</summary>
public sealed class EnergyGridBuildableComponent : EnergyGridConnector, IBuildableExtendable
{
    public Buildable Buildable { get; private set; } = null!;
    public bool Active { get; private set; }

    public void Initialize(Buildable buildable, bool restored = false)
    {
        Buildable = buildable;
        InitializeConnections();
    }

    public void Finish(bool restored = false)
    {
        // A grid set earlier is kept; otherwise the connector joins a new one through its Links.
        if (EnergyGrid is null) SetEnergyGrid(new());
    }

    public void Activate() => Active = true;

    public void Deactivate() => Active = false;

    public void OnDeconstruct() => DisconnectAll();

    public void Upgrade(Buildable buildable) => DisconnectAll();

    public void Remove()
    {
        DisconnectAll();
        ClearEnergyGrid();
    }

    public override bool CanConnect() => Buildable.BuildPhase == BuildPhase.Finished && base.CanConnect();
}
