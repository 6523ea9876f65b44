namespace WrackleGame;

/// <summary>Where gulls live.</summary>
public sealed class BirdHouse : BuildableExtendableBase
{
    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        buildable.Community.AddBirdhouse(this);
    }

    public override void Finish(bool restored = false) => Buildable.Community.BirdhouseFinished();

    public override void Remove() => Buildable.Community.RemoveBirdhouse(this);
}
