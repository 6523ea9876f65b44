namespace WrackleGame;

/// <summary>A mast that carries cables: a building of its own, or a decoration on a pontoon. It warns of a weak grid.</summary>
public sealed class EnergyGridPole : EnergyGridExtension, IDecorationExtendable
{
    /// <summary>It has either this or a building.</summary>
    public Decoration? Decoration { get; private set; }

    protected override void OnFrame()
    {
        if (!Connector.Exists() || EnergyGrid is not { } grid) return;
        Connector.Owner.StatusHolder.SetMalfunction(
            BuildableSettings.Current.ErrorInefficientGridProperties, grid.GridEfficiency < 1);
    }

    public void Initialize(Decoration decoration)
    {
        Decoration = decoration;
        JoinConnector();
    }

    public override bool IsEnabled() => Buildable.Exists() ? base.IsEnabled() : Active;

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new EnergyGridPolePersistentData(this);
}

[Serializable]
public sealed class EnergyGridPolePersistentData(EnergyGridPole pole) : BuildableExtendablePersistentData<EnergyGridPole>(pole);
