namespace WrackleGame;

/// <summary>A crow's nest: while one stands, the fog on the chart opens twice as far.</summary>
public sealed class WatchTower : BuildableExtendableBase
{
    static readonly PerScene<List<WatchTower>> Instances = new(() => []);

    public static bool AnyEnabled => Instances.Value.Exists(static tower => tower.Exists() && tower.IsEnabled());

    protected override void OnDestroyed() => Instances.Value.Remove(this);

    public override void Activate()
    {
        base.Activate();
        Instances.Value.AddUnique(this);
    }

    public override void Shutdown() => Deactivate();
}
