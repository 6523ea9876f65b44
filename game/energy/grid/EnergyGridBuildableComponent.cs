/*
 * Ties a building to the cable logic of its base class, supplying the building's name, looks and
 * build phase, and passing on its initialization, finishing and upgrade.
 */
namespace WrackleGame;

/// <summary>The connector of a building.</summary>
public sealed class EnergyGridBuildableComponent : EnergyGridConnector, IBuildableExtendable
{
    BuildableVisual? _visual;

    public Buildable Buildable { get; private set; } = null!;
    public override IConstructible Owner => Buildable;

    public override Transform ConnectionTransform =>
        _visual.Exists() ? _visual.ReturnEnergyLinkTransform(base.ConnectionTransform) : base.ConnectionTransform;
    public override string Name => Buildable.Name;
    public override Sprite? IconSprite => Buildable.Properties.IconSprite;
    public override OutlineRendererComponent? OutlineRenderer => Buildable.OutlineRenderer;
    public override ObjectType ObjectType => ObjectType.Buildable;
    public override bool IsFinished => Buildable.OrNull()?.BuildPhase == BuildPhase.Finished;

    public void Initialize(Buildable buildable, bool restored = false)
    {
        Buildable = buildable;
        buildable.OnBuildableVisualRegister.Add(visual => _visual = visual);
        HangCablesOn(buildable.SpawnedVisual);
        // Until this sizes the slot array it is empty, so no cable could find a free slot.
        InitializeConnections();
    }

    /// <summary>
    /// A restored building also starts on a grid of its own, which its saved cables merge later.
    /// </summary>
    void IBuildableExtendable.Finish(bool restored) => Finish();

    /// <summary>
    /// Cuts the cables at both ends, but the connector keeps a grid.
    /// </summary>
    public void Upgrade(Buildable buildable) => DisconnectAll();

    public IBuildableExtendablePersistentData ReturnPersistentData() => new EnergyGridConnectorPersistentData(this);
}
