namespace WrackleGame;

/// <summary>Puts one finished building where it stands, whatever it costs and wherever that is.</summary>
public sealed class BuildableTester : Component
{
    [Authored] BuildableProperties _building = null!;

    protected override void OnStarted()
    {
        var buildable = _building.Prefab.Instantiate(Transform.Position, Quaternion.Identity);
        buildable.Initialize(Community.PlayerCommunity!);
        buildable.FinishBuilding();
    }
}
