namespace WrackleGame;

/// <summary>Makes a building removable that does nothing else.</summary>
public sealed class BuildingDeletable : BuildableExtendableBase
{
    public override void Shutdown() => Active = false;
}
