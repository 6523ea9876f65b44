namespace WrackleGame;

/// <summary>A mast that carries cables: a building of its own, or a decoration on a pontoon.</summary>
public sealed class EnergyGridPole : BuildableExtendableBase, IDecorationExtendable, IPersistentReference
{
    public int PersistentIndex { get; set; } = -1;

    /// <summary>It has either this or a building.</summary>
    public Decoration? Decoration { get; private set; }
    public EnergyGridConnector? Connector => Get<EnergyGridConnector>();

    public void Initialize(Decoration decoration) => Decoration = decoration;

    public override void Shutdown() => Active = false;

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new EnergyGridPolePersistentData(this);
}

[Serializable]
public sealed class EnergyGridPolePersistentData(EnergyGridPole pole) : BuildableExtendablePersistentData<EnergyGridPole>(pole);
