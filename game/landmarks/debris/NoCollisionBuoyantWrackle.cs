namespace WrackleGame;

/// <summary>Debris within reach that only rides the waves: the usual kind.</summary>
public sealed class NoCollisionBuoyantWrackle : Wrackle
{
    protected override bool RidesWaves => true;

    protected override void OnLateFrame() => Rider!.Queue();

    public override void Throw(ThrowProperties throwProperties)
    {
        Rider!.Stop();
        base.Throw(throwProperties);
    }
}
