namespace WrackleGame;

/// <summary>The connector of a building.</summary>
public sealed class EnergyGridBuildableComponent : EnergyGridConnector, IBuildableExtendable
{
    BuildableVisual? _visual;

    public Buildable Buildable { get; private set; } = null!;

    public override Transform ConnectionTransform =>
        _visual.Exists() ? _visual.ReturnEnergyLinkTransform(base.ConnectionTransform) : base.ConnectionTransform;
    public override string Name => Buildable.Name;
    public override Sprite? IconSprite => Buildable.Properties.IconSprite;
    public override OutlineRendererComponent? OutlineRenderer => Buildable.OutlineRenderer;
    public override ObjectType ObjectType => ObjectType.Buildable;
    public override bool IsFinished => Buildable.OrNull()?.BuildPhase == BuildPhase.Finished;

    // Whatever is cabled to bare masts alone stands idle, however ready it looks.
    protected override void OnFrame()
    {
        // On show outside a town.
        if (!Buildable.Exists()) return;
        var alert = BuildableSettings.Current.ErrorCablesEndShortProperties;
        if (Active && NeedsCable && HasConnections() && EnergyGrid is { CanDeliver: false }) AddMalfunction(alert);
        else RemoveMalfunction(alert);
    }

    public void Initialize(Buildable buildable, bool restored = false)
    {
        Buildable = buildable;
        buildable.OnBuildableVisualRegister.Add(visual => _visual = visual);
        HangCablesOn(buildable.SpawnedVisual);
        InitializeConnections();
    }

    void IBuildableExtendable.Finish(bool restored) => Finish();

    public void Upgrade(Buildable buildable) => DisconnectAll();

    public IBuildableExtendablePersistentData ReturnPersistentData() => new EnergyGridConnectorPersistentData(this);

    protected override void MalfunctionAdded(PlaceableAlertProperties properties) => Buildable.AddMalfunction(properties);

    protected override void MalfunctionRemoved(PlaceableAlertProperties properties) => Buildable.RemoveMalfunction(properties);
}
